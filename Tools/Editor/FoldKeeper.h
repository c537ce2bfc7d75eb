#pragma once

#include "BrovikEditorModel/LineNumbers.h"
#include "BrovikSyntax/Catalog.h"
#include "BrovikText/Annotations/Folding.h"
#include "Core/BackgroundWork.h"
#include "TextSystem/TextView.h"

/// Gives a view the folds of its language. The view carries them across edits; when typing pauses they are found anew,
/// on another thread, and what was folded stays so. A very long text gets none.
class FoldKeeper {
public:
    /// Whoever owns `lines` keeps them up to date.
    FoldKeeper(Platform::TextView& view, const BrovikKit::Text::LineNumbers& lines,
        const BrovikKit::Syntax::Catalog::Entry& language);

    /// Folds or opens what begins on a line, counted from 1; false where nothing does.
    bool toggle(qsizetype line);

private:
    class Words;

    void find();
    void show(std::vector<BrovikKit::Text::Fold> found);
    void keepCaretOutOf(BrovikKit::Text::TextRange hidden);

    Platform::TextView& m_view;
    const BrovikKit::Text::LineNumbers& m_lines;
    const BrovikKit::Syntax::Catalog::Entry& m_language;
    std::shared_ptr<const Words> m_words;
    Platform::TaskHolder m_pause;
    Platform::BackgroundWork m_finding;
    Platform::NotificationCenter::Token m_edits;
};
