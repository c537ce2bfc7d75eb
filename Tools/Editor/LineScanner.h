#pragma once

#include "BrovikSyntax/Highlighting.h"
#include "Core/BackgroundWork.h"
#include "TextSystem/TextStorage.h"

#include <map>

/// Knows the syntax of any paragraph of a text, without ever making people wait for those above it.
///
/// It keeps only the state in which each paragraph starts, as far down as somebody has asked. A long way there is
/// scanned on another thread; until then the answers are guesses, which are wrong only within a long comment or string.
class LineScanner {
public:
    /// `knowsBetter` is called when guesses have given way to certainty.
    LineScanner(
        const Platform::TextStorage& text, BrovikKit::Syntax::LanguagePtr language, std::function<void()> knowsBetter);

    /// Of the paragraph that holds `offset`. Valid until the next call.
    const BrovikKit::Syntax::Line& lineAt(qsizetype offset);
    /// Call it after each change of characters, with the new ones.
    void follow(Platform::TextRange edited);

private:
    using State = BrovikKit::Syntax::State;

    /// The paragraphs from the first one whose end is not known, up to `offset` or about a helping of them.
    Platform::TextRange nextHelping(qsizetype offset) const;
    void take(Platform::TextRange helping, const std::vector<State>& ends);
    void scanUpTo(qsizetype offset);
    void scanOn();
    State startOf(qsizetype number) const;

    const Platform::TextStorage& m_text;
    BrovikKit::Syntax::LanguagePtr m_language;
    std::function<void()> m_knowsBetter;

    std::vector<State> m_starts{State::initial}; ///< of the first paragraphs
    qsizetype m_known = 0; ///< where the last of those begins
    qsizetype m_length; ///< of the text, and the number of its last paragraph, before an edit
    qsizetype m_lastNumber;
    std::map<qsizetype, BrovikKit::Syntax::Line> m_recent; ///< by their numbers

    qsizetype m_wanted = 0; ///< how far the other thread is to go
    Platform::BackgroundWork m_scanning;
};
