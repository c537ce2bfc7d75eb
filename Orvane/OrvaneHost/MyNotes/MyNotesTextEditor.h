#pragma once

#include "OrvaneHost/MyNotes/MyNotesSession.h"

#include <QPlainTextEdit>

namespace Orvane {

/// Shows the session's current page, and hands each change to the session, for the page on which it was made.
/// Another window may show the same page, so it saves when its window is left, and reads the page again on return.
class MyNotesTextEditor final : public QPlainTextEdit {
public:
    explicit MyNotesTextEditor(MyNotesSession& notes);

    /// Turns to the current page and takes the keyboard. Cursor and undo stay when the page shows already.
    void loadPage();
    void clearText();

private:
    void readPage();
    QString typedText() const;
    void textDidChange();
    bool event(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

    MyNotesSession& m_notes;
    QString m_page; ///< may differ from the session's, until the next turn
    QString m_known; ///< the text as it was loaded, or handed over last
};

}
