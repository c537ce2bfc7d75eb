#pragma once

#include "BrovikEditorTheme/Theme.h"
#include "BrovikSyntax/Document.h"
#include "BrovikText/TextView/ForegroundRuns.h"

/// A role of the two built-in themes, as a colour that follows the appearance.
BrovikKit::Color themeColor(BrovikKit::Editor::Theme::Role role);

/// Keeps a view's text in the colours of a language. It scans as far as the view has been scrolled, and colours only
/// the lines that show.
class Highlighter {
public:
    Highlighter(Platform::TextView& view, BrovikKit::Syntax::LanguagePtr language);

    /// Its lines are the paragraphs of the text.
    const BrovikKit::Syntax::Document& document() const { return m_document; }
    bool isInStringOrComment(qsizetype offset);
    /// Colours the beginning of a line that need not show.
    void colorLineFrom(qsizetype start, qsizetype length);

private:
    void follow(Platform::TextRange edited);
    void colorVisibleLines();
    void colorLine(Platform::TextRange line, Platform::TextRange part);
    const BrovikKit::Syntax::Line& scannedLine(qsizetype offset);

    Platform::TextView& m_view;
    BrovikKit::Syntax::Document m_document;
    std::vector<Platform::NotificationCenter::Token> m_observations;
};
