#pragma once

#include "Core/Characters.h"

#include <QPointer>
#include <QUndoStack>

namespace Platform {

class TextView;

/// Puts the edits of a view on an undo stack: its own, or that of a host.
class TextHistory {
public:
    struct Step {
        qsizetype start = 0;
        QString oldText;
        QString newText;
        TextRange selectionBefore;
    };

    explicit TextHistory(TextView& view);

    QUndoStack& stack();
    /// Of an edit that has been made. Typing joins the typing before it.
    void record(Step step, const QString& title, bool isTyping);
    /// The next key begins a new step.
    void endTyping() { ++m_typingRun; }
    /// The text has changed otherwise, and the steps so far fit it no more. In a host's stack they do nothing now.
    void forget();

private:
    class Command;

    void replace(TextRange range, const QString& text, TextRange selectionAfter);

    TextView& m_view;
    QUndoStack m_ownStack;
    QPointer<QUndoStack> m_lastStack;
    std::shared_ptr<TextHistory*> m_era; ///< steps work for as long as theirs lasts
    int m_typingRun = 0;
};

}
