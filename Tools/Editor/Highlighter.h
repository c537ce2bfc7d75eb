#pragma once

#include "LineScanner.h"

#include "BrovikEditorTheme/Theme.h"
#include "BrovikText/TextView/ForegroundRuns.h"

/// A role of the two built-in themes, as a colour that follows the appearance.
BrovikKit::Color themeColor(BrovikKit::Editor::Theme::Role role);

/// Keeps a view's text in the colours of a language. It colours only the lines that show.
class Highlighter {
public:
    Highlighter(Platform::TextView& view, BrovikKit::Syntax::LanguagePtr language);

    bool isInStringOrComment(qsizetype offset);
    /// Colours the beginning of a line that need not show.
    void colorLineFrom(qsizetype start, qsizetype length);

    /// The colours that such lines have been given were guesses: they can have the right ones now.
    std::function<void()> onBetterColors;

private:
    void colorVisibleLines();
    void colorLine(Platform::TextRange line, Platform::TextRange part);

    Platform::TextView& m_view;
    LineScanner m_scanner;
    std::vector<Platform::NotificationCenter::Token> m_observations;
};
