/*
 * Translates between Qt's input method events and a client that holds the text. An event first
 * inserts its finished text, then shows what is still being composed. Queries are answered from
 * the client's surroundings, so their offsets count from the start of those. A composition is
 * ended through the input method while the widget has focus, and a flag keeps the reply to a reset
 * from arriving as new input.
 */
#include "TextSystem/TextInput.h"

#include <QGuiApplication>
#include <QInputMethodEvent>
#include <QScopedValueRollback>
#include <QTextFormat>
#include <QWidget>

namespace Platform {

namespace {

/// Within the marked text: the clause that is being converted, which input methods give a background; or their caret.
TextRange selectionOf(const QInputMethodEvent& event)
{
    // A clause with a background wins over the caret, whichever comes first. With five marked
    // characters, a caret attribute at 2 gives {2, 0}, a background over two characters from 1
    // gives {1, 2}, and neither gives {5, 0}.
    const qsizetype length = event.preeditString().size();
    qsizetype caret = length;
    for (const auto& attribute : event.attributes()) {
        const TextRange range = TextRange{attribute.start, attribute.length}.clamped(length);
        if (attribute.type == QInputMethodEvent::Cursor)
            caret = range.start;
        else if (attribute.type == QInputMethodEvent::TextFormat && range.length > 0
            && attribute.value.value<QTextFormat>().background().style() != Qt::NoBrush)
            return range;
    }
    return {caret, 0};
}

}

TextInput::TextInput(QWidget& widget, TextInputClient& client)
    : m_widget(widget)
    , m_client(client)
{
}

void TextInput::inputMethodEvent(const QInputMethodEvent& event)
{
    if (m_isDiscarding || !m_client.acceptsInput())
        return;
    std::optional<TextRange> replaced;
    // Qt counts the start from the caret: with the caret at 5, a start of -2 and a length of 2
    // give {3, 2} of the surroundings.
    if (event.replacementLength() > 0) {
        const auto around = m_client.inputSurroundings();
        replaced
            = TextRange{around.caret + event.replacementStart(), event.replacementLength()}.clamped(around.text.size());
    }
    // A replacement without text still deletes. An event with neither must not get through, since
    // an insertion takes the place of the selection.
    if (replaced || !event.commitString().isEmpty())
        m_client.insertInput(event.commitString(), replaced);

    const QString& marked = event.preeditString();
    // An empty text is passed on only to drop a composition that exists.
    if (!marked.isEmpty() || m_client.hasMarkedText())
        m_client.setMarkedText(marked, selectionOf(event));
}

QVariant TextInput::inputMethodQuery(Qt::InputMethodQuery query) const
{
    switch (query) {
    case Qt::ImEnabled:
        return m_client.acceptsInput();
    case Qt::ImReadOnly:
        return !m_client.acceptsInput();
    case Qt::ImHints:
        return int(m_widget.inputMethodHints());
    case Qt::ImCursorRectangle:
    case Qt::ImAnchorRectangle:
        return QRectF(m_client.inputCaretRect());
    case Qt::ImInputItemClipRectangle:
        return QRectF(m_widget.rect());
    default:
        break;
    }
    const auto [text, anchor, caret] = m_client.inputSurroundings();
    switch (query) {
    case Qt::ImSurroundingText:
        return text;
    case Qt::ImCursorPosition:
    case Qt::ImAbsolutePosition:
        return int(caret);
    case Qt::ImAnchorPosition:
        return int(anchor);
    case Qt::ImCurrentSelection:
        return text.mid(std::min(anchor, caret), std::abs(anchor - caret));
    case Qt::ImTextBeforeCursor:
        return text.left(caret);
    case Qt::ImTextAfterCursor:
        return text.mid(caret);
    default:
        return {};
    }
}

void TextInput::commit()
{
    if (!m_client.hasMarkedText())
        return;
    // The application's input method serves whichever widget has focus; without this check, a
    // composition elsewhere would be ended.
    if (m_widget.hasFocus())
        QGuiApplication::inputMethod()->commit();
    if (m_client.hasMarkedText()) { // not every input method answers
        m_client.unmarkText();
        discard();
    }
}

void TextInput::discard()
{
    const QScopedValueRollback discarding(m_isDiscarding, true); // some input methods answer by committing
    if (m_widget.hasFocus())
        QGuiApplication::inputMethod()->reset();
}

void TextInput::update()
{
    if (m_widget.hasFocus())
        QGuiApplication::inputMethod()->update(Qt::ImQueryInput | Qt::ImEnabled);
}

}
