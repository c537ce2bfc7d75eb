/*
 * Serves Qt's accessibility interfaces for a text by turning their int offsets into ranges for a
 * view's virtual methods. Offsets that come in are resolved and clamped by rangeOf or unitAt
 * before a view sees them. Reading then ends in textIn, a change of selection in select, and an
 * edit in replace. In the other direction, the static functions send a view's changes out as
 * events.
 */
#include "TextSystem/AccessibleText.h"

#include <QTextBoundaryFinder>
#include <QWidget>

namespace Platform {

namespace {

/// The ends of a word or a sentence are looked for this far to either side.
constexpr qsizetype boundaryReach = 1000;

// What readers say in place of an offset.
constexpr int atEnd = -1;
// Only unitAt understands this one. For rangeOf it is a negative number like others, left to the
// clamping.
constexpr int atCaret = -2;

void send(QAccessibleEvent&& event)
{
    QAccessible::updateAccessibility(&event);
}

}

AccessibleText::AccessibleText(QWidget& widget)
    : m_widget(widget)
{
}

void* AccessibleText::interfaceOfType(QAccessible::InterfaceType type)
{
    if (type == QAccessible::TextInterface)
        return static_cast<QAccessibleTextInterface*>(this);
    return type == QAccessible::EditableTextInterface ? static_cast<QAccessibleEditableTextInterface*>(this) : nullptr;
}

void AccessibleText::tellReplaced(QWidget& widget, qsizetype offset, const QString& removed, const QString& inserted)
{
    // The removal goes first because both events name the same offset: the insertion is told for a
    // text from which the old part has gone. A pure insertion or removal sends one event.
    if (QAccessible::isActive() && !removed.isEmpty())
        send(QAccessibleTextRemoveEvent(&widget, int(offset), removed));
    if (QAccessible::isActive() && !inserted.isEmpty())
        send(QAccessibleTextInsertEvent(&widget, int(offset), inserted));
}

void AccessibleText::tellSelection(QWidget& widget, TextRange selection, qsizetype caret, bool hadSelection)
{
    if (!QAccessible::isActive())
        return;
    // A selection that has just collapsed is told too, or readers would go on believing in the old
    // one. Plain caret movement sends the cursor event alone.
    if (selection.length > 0 || hadSelection)
        send(QAccessibleTextSelectionEvent(&widget, int(selection.start), int(selection.end())));
    send(QAccessibleTextCursorEvent(&widget, int(caret)));
}

TextRange AccessibleText::rangeOf(int start, int end) const
{
    // Only the end may be given as atEnd. With 10 characters, 4 and -1 give 4 to 10.
    const qsizetype last = end == atEnd ? length() : end;
    return TextRange::between(start, last).clamped(length());
}

// Reading

int AccessibleText::characterCount() const
{
    return int(length());
}

QString AccessibleText::text(int start, int end) const
{
    return textIn(rangeOf(start, end));
}

TextRange AccessibleText::unitAt(qsizetype offset, QAccessible::TextBoundaryType unit) const
{
    offset = offset == atCaret ? caret() : offset == atEnd ? length() : std::clamp<qsizetype>(offset, 0, length());
    if (unit == QAccessible::NoBoundary)
        return {0, length()};
    if (unit == QAccessible::LineBoundary)
        return lineAt(offset);
    if (unit == QAccessible::ParagraphBoundary)
        return paragraphAt(offset);
    // No character follows the end, so the finder would have no next boundary. Lines and
    // paragraphs are answered above, for a view can name one there as well.
    if (offset == length())
        return {offset, 0};

    // Bounds the work in a huge paragraph: offset 5000 looks at 4000 to 6000 at most, so a longer
    // unit is cut there.
    const TextRange around = paragraphAt(offset).intersected({offset - boundaryReach, 2 * boundaryReach});
    const auto kind = unit == QAccessible::CharBoundary ? QTextBoundaryFinder::Grapheme
        : unit == QAccessible::WordBoundary             ? QTextBoundaryFinder::Word
                                                        : QTextBoundaryFinder::Sentence;
    QTextBoundaryFinder finder(kind, textIn(around));
    finder.setPosition(offset - around.start);
    // Forward first, then back, so that an offset on a boundary gets the unit that begins there.
    // In "one two", word offsets 4 and 5 both go to 7 and back to 4.
    const qsizetype end = finder.toNextBoundary();
    return TextRange::between(around.start + finder.toPreviousBoundary(), around.start + end);
}

QString AccessibleText::answer(std::optional<TextRange> range, int* start, int* end) const
{
    *start = range ? int(range->start) : -1;
    *end = range ? int(range->end()) : -1;
    return range ? textIn(*range) : QString();
}

QString AccessibleText::textAtOffset(int offset, QAccessible::TextBoundaryType unit, int* start, int* end) const
{
    return answer(unitAt(offset, unit), start, end);
}

QString AccessibleText::textBeforeOffset(int offset, QAccessible::TextBoundaryType unit, int* start, int* end) const
{
    // In "one two", offset 5 lies in the word 4 to 7, so 3 is asked about and the space is the
    // answer. The check for a negative place matters: unitAt would take -1 for the end of the
    // text.
    const qsizetype before = unitAt(offset, unit).start - 1;
    return answer(before >= 0 ? std::optional(unitAt(before, unit)) : std::nullopt, start, end);
}

QString AccessibleText::textAfterOffset(int offset, QAccessible::TextBoundaryType unit, int* start, int* end) const
{
    const qsizetype behind = unitAt(offset, unit).end();
    return answer(behind < length() ? std::optional(unitAt(behind, unit)) : std::nullopt, start, end);
}

QString AccessibleText::attributes(int, int* start, int* end) const
{
    *start = 0;
    *end = characterCount();
    return {};
}

// The selection

int AccessibleText::selectionCount() const
{
    return selectedRange().length > 0 ? 1 : 0;
}

void AccessibleText::selection(int index, int* start, int* end) const
{
    // With nothing selected, index 0 still yields the place of the empty range, though the count
    // is 0.
    const TextRange range = index == 0 ? selectedRange() : TextRange{};
    *start = int(range.start);
    *end = int(range.end());
}

void AccessibleText::addSelection(int start, int end)
{
    // There is one selection at most, so adding one replaces it.
    select(rangeOf(start, end));
}

void AccessibleText::setSelection(int index, int start, int end)
{
    if (index == 0)
        select(rangeOf(start, end));
}

void AccessibleText::removeSelection(int index)
{
    if (index == 0)
        select({caret(), 0});
}

int AccessibleText::cursorPosition() const
{
    return int(caret());
}

void AccessibleText::setCursorPosition(int offset)
{
    // The end of the range is taken, not its start, so that -1 means the end of the text: with 10
    // characters, -1 gives 0 to 10 and so 10, while 4 gives 4 and 25 gives 10.
    select({rangeOf(offset, offset).end(), 0});
    reveal({caret(), 0});
}

// Places

QRect AccessibleText::characterRect(int offset) const
{
    const QRect box = QRectF(boxAt(rangeOf(offset, offset).end())).toAlignedRect();
    return {m_widget.mapToGlobal(box.topLeft()), box.size()};
}

int AccessibleText::offsetAtPoint(const QPoint& point) const
{
    const QPoint local = m_widget.mapFromGlobal(point);
    // The result is -1 both outside the widget and where the view finds no character.
    return m_widget.rect().contains(local) ? int(characterAt({double(local.x()), double(local.y())}).value_or(-1)) : -1;
}

void AccessibleText::scrollToSubstring(int start, int end)
{
    reveal(rangeOf(start, end));
}

// Editing

void AccessibleText::insertText(int offset, const QString& text)
{
    replace({rangeOf(offset, offset).end(), 0}, text);
}

void AccessibleText::deleteText(int start, int end)
{
    replace(rangeOf(start, end), {});
}

void AccessibleText::replaceText(int start, int end, const QString& text)
{
    replace(rangeOf(start, end), text);
}

}
