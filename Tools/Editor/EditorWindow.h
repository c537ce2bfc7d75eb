#pragma once

#include "FoldKeeper.h"
#include "Highlighter.h"

#include "BrovikEditorModel/LineNumbers.h"
#include "BrovikText/Aids/Landing.h"
#include "BrovikText/Observers/ViewDelegates.h"
#include "BrovikText/TextView/Services.h"

/// A code editor as a host puts it together, through public calls only.
class EditorWindow : public QWidget {
public:
    struct Options {
        QString fileName; ///< tells the language
        QString text;
        QSize size{900, 640};
        bool wraps = false;
        bool isReadOnly = false;
        bool hasFolds = true;
        bool isBare = false; ///< line numbers only: no colours, aids, folds or annotations
    };

    explicit EditorWindow(const Options& options);

    BrovikCodeTextView& textView() const { return m_editor.textView; }
    /// The ruler keeps them up to date.
    const BrovikKit::Text::LineNumbers& lines() const;

    /// Counted from 1. Puts the caret there, and shows where it has landed.
    void goToLine(qsizetype line);
    /// False where no fold begins on that line.
    bool toggleFoldAt(qsizetype line) { return m_folds && m_folds->toggle(line); }

private:
    void addAids(const Options& options);
    void selectionChanged();

    BrovikKit::Native::TextView::ScrollingCodeTextView m_editor;
    std::unique_ptr<BrovikKit::Text::ViewSelectionObserver> m_selection;
    std::optional<Highlighter> m_highlighter;
    std::optional<FoldKeeper> m_folds;
    Platform::NotificationCenter::Token m_spanEdits;
    BrovikKit::Text::Landing::Mark m_landing;
};

/// So many lines of C++, the last one without a break.
QString sampleCode(qsizetype lineCount);
