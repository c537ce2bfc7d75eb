#include "OrvaneHost/MyNotes/MyNotesTextEditor.h"

#include <QGuiApplication>
#include <QInputMethod>
#include <QKeyEvent>

namespace Orvane {

MyNotesTextEditor::MyNotesTextEditor(MyNotesSession& notes)
    : m_notes(notes)
{
    connect(this, &QPlainTextEdit::textChanged, this, [this] { textDidChange(); });
}

void MyNotesTextEditor::loadPage()
{
    if (hasFocus())
        QGuiApplication::inputMethod()->commit(); // what is being composed belongs to the page before
    readPage();
    setFocus();
}

void MyNotesTextEditor::readPage()
{
    const QString page = m_notes.pageKey();
    const QString text = m_notes.currentText();
    if (page != m_page || text != m_known) {
        const QSignalBlocker quiet(this);
        m_page = page;
        setPlainText(text);
        moveCursor(QTextCursor::End);
        m_known = typedText(); // line ends may have changed
    }
}

void MyNotesTextEditor::clearText()
{
    QTextCursor all(document());
    all.select(QTextCursor::Document);
    all.removeSelectedText(); // can be undone
}

/// As it was typed: `toPlainText` would change some blanks.
QString MyNotesTextEditor::typedText() const
{
    return document()->toRawText().replace(QChar::ParagraphSeparator, u'\n');
}

/// Also called while a character is being composed, when nothing has changed yet.
void MyNotesTextEditor::textDidChange()
{
    const QString text = typedText();
    if (text == m_known)
        return;
    m_known = text;
    m_notes.saveText(text, m_page);
}

bool MyNotesTextEditor::event(QEvent* event)
{
    if (event->type() == QEvent::WindowDeactivate)
        m_notes.saveNow();
    else if (event->type() == QEvent::WindowActivate) // the window that was left hears of it only afterwards
        QTimer::singleShot(0, this, [this] { readPage(); });
    return QPlainTextEdit::event(event);
}

void MyNotesTextEditor::keyPressEvent(QKeyEvent* event)
{
    if (event->matches(QKeySequence::InsertLineSeparator))
        textCursor().insertBlock(); // few programs know the separator
    else
        QPlainTextEdit::keyPressEvent(event);
}

}
