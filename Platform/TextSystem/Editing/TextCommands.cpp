/*
 * Maps key presses to commands on a TextView and carries out the caret movements and deletions
 * among them. commandFor only returns a function, so a caller can learn whether a key means
 * something before anything happens. Movements run through move, which asks target for an offset,
 * selects and scrolls; edits end in the view's deleteText, typeText or its own actions. The
 * functions refer to this object and the view, and some keep the caret of the moment they were
 * made, so they should run before the text or caret changes.
 */
#include "TextSystem/Editing/TextCommands.h"

#include "TextSystem/Editing/Words.h"
#include "TextSystem/TextView.h"

#include <QKeyEvent>

namespace Platform {

std::function<void()> TextCommands::commandFor(const QKeyEvent& key)
{
    using Key = QKeySequence;
    static constexpr std::tuple<Motion, Key::StandardKey, Key::StandardKey> motions[]{
        {Motion::right, Key::MoveToNextChar, Key::SelectNextChar},
        {Motion::left, Key::MoveToPreviousChar, Key::SelectPreviousChar},
        {Motion::wordRight, Key::MoveToNextWord, Key::SelectNextWord},
        {Motion::wordLeft, Key::MoveToPreviousWord, Key::SelectPreviousWord},
        {Motion::down, Key::MoveToNextLine, Key::SelectNextLine},
        {Motion::up, Key::MoveToPreviousLine, Key::SelectPreviousLine},
        {Motion::pageDown, Key::MoveToNextPage, Key::SelectNextPage},
        {Motion::pageUp, Key::MoveToPreviousPage, Key::SelectPreviousPage},
        {Motion::lineStart, Key::MoveToStartOfLine, Key::SelectStartOfLine},
        {Motion::lineEnd, Key::MoveToEndOfLine, Key::SelectEndOfLine},
        {Motion::paragraphStart, Key::MoveToStartOfBlock, Key::SelectStartOfBlock},
        {Motion::paragraphEnd, Key::MoveToEndOfBlock, Key::SelectEndOfBlock},
        {Motion::textStart, Key::MoveToStartOfDocument, Key::SelectStartOfDocument},
        {Motion::textEnd, Key::MoveToEndOfDocument, Key::SelectEndOfDocument},
    };
    for (const auto& [motion, moving, selecting] : motions) {
        // One test settles both the motion and whether it extends: Shift+Right usually matches
        // SelectNextChar, so extends is true, while Right alone falls to the second test and
        // leaves it false.
        if (const bool extends = key.matches(selecting); extends || key.matches(moving))
            return std::bind_front(&TextCommands::move, this, motion, extends);
    }
    if (key.matches(Key::SelectAll))
        return [this] { m_view.selectAll(); };
    if (key.matches(Key::Copy))
        return [this] { m_view.copy(); };
    // Whatever follows changes the text. Moving, selecting and copying are settled above, so they
    // work in a view that is not editable.
    return m_view.isEditable() ? editFor(key) : nullptr;
}

std::function<void()> TextCommands::editFor(const QKeyEvent& key)
{
    using Key = QKeySequence;
    static constexpr std::pair<Key::StandardKey, void (TextView::*)()> actions[]{{Key::Cut, &TextView::cut},
        {Key::Paste, &TextView::paste}, {Key::Undo, &TextView::undo}, {Key::Redo, &TextView::redo}};
    for (const auto& [standard, action] : actions) {
        if (key.matches(standard))
            return std::bind_front(action, &m_view);
    }

    const TextStorage& text = m_view.storage();
    const qsizetype caret = m_view.caret();
    // Shift and the keypad flag are let through, so Shift+Backspace deletes like Backspace and the
    // keypad's Enter breaks the line.
    const bool isPlain = !(key.modifiers() & ~(Qt::ShiftModifier | Qt::KeypadModifier));
    if (key.matches(Key::DeleteStartOfWord))
        return [this, &text, caret] { deleteTo(Words::previousStart(text, caret)); };
    if (key.matches(Key::DeleteEndOfWord))
        return [this, &text, caret] { deleteTo(Words::nextEnd(text, caret)); };
    if (key.matches(Key::DeleteEndOfLine))
        return [this, &text, caret] {
            // Goes to the end of the paragraph, not of a wrapped line. In "ab\ncd", caret 1 gives
            // 2 and deletes the b; caret 2 already stands before the break, so the maximum is 3
            // and the break goes instead.
            deleteTo(std::max(beforeBreak(text.paragraphRange(caret)), text.characterRange(caret).end()));
        };
    if (key.matches(Key::Delete))
        return [this, &text, caret] { deleteCharacter(text.characterRange(caret).end()); };
    if (key.key() == Qt::Key_Backspace && isPlain)
        return [this, &text, caret] { deleteCharacter(text.characterRange(caret - 1).start); };
    if ((key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter) && isPlain)
        return [this] { m_view.typeText(lineBreak()); };
    if (key.key() == Qt::Key_Tab && key.modifiers() == Qt::NoModifier)
        return [this] { m_view.typeText("\t"); };
    // The typed text is copied into the function, since the key press ends with this scope.
    if (const auto press = KeyPress::from(key); press && !press->typed.isEmpty())
        return [this, typed = press->typed] { m_view.typeText(typed); };
    return {};
}

void TextCommands::move(Motion motion, bool extends)
{
    // Relies on the order of Motion: down, up, pageDown and pageUp must stay together, in this
    // range.
    const bool keepsX = motion >= Motion::down && motion <= Motion::pageUp;
    // The x is measured anew only if the caret is not where the last vertical move left it. Going
    // down from x 200 through a short line thus comes back to 200 in the next long one. An empty
    // goal differs from every caret, so the first move measures.
    if (keepsX && m_goalCaret != m_view.caret())
        m_goalX = m_view.layoutManager().caretRect(m_view.caret()).minX();
    const qsizetype caret = target(motion, extends);
    m_view.select(extends ? m_view.anchor() : caret, caret);
    // The caret is read back from the view, so the comparison holds even if select has put it
    // elsewhere.
    m_goalCaret = keepsX ? std::optional(m_view.caret()) : std::nullopt;
    m_view.scrollToCaret();
}

qsizetype TextCommands::target(Motion motion, bool extends)
{
    const TextStorage& text = m_view.storage();
    switch (motion) {
    case Motion::down:
    case Motion::up:
        return lineBeside(motion == Motion::down);
    case Motion::pageDown:
    case Motion::pageUp:
        return pageBeside(motion == Motion::pageDown);
    case Motion::lineStart:
        return lineStart();
    case Motion::lineEnd:
        return lineEnd();
    case Motion::paragraphStart:
        return text.paragraphRange(m_view.caret()).start;
    case Motion::paragraphEnd:
        return beforeBreak(text.paragraphRange(m_view.caret()));
    case Motion::textStart:
        return 0;
    case Motion::textEnd:
        return text.length();
    default:
        return sideways(motion, extends);
    }
}

/// In the order of the text, which in a right-to-left paragraph the left arrow follows.
qsizetype TextCommands::sideways(Motion motion, bool extends) const
{
    const TextStorage& text = m_view.storage();
    LayoutManager& layout = m_view.layoutManager();
    const qsizetype caret = m_view.caret();
    const auto line = layout.fragmentAt(caret);
    // The inequality flips the direction in a right-to-left line: there, right gives true != true,
    // which is backward. Without a line, the text counts as left-to-right.
    const bool isForward = (motion == Motion::right || motion == Motion::wordRight) != (line && line->isRightToLeft);

    qsizetype offset = isForward ? text.characterRange(caret).end() : text.characterRange(caret - 1).start;
    // Word motions start from the caret even when something is selected. A plain arrow instead
    // collapses the selection to its side: with 3 to 8 selected, forward gives 8 and backward 3.
    if (motion == Motion::wordRight || motion == Motion::wordLeft)
        offset = isForward ? Words::nextEnd(text, caret) : Words::previousStart(text, caret);
    else if (const TextRange selection = m_view.selection(); !extends && selection.length > 0)
        return isForward ? selection.end() : selection.start;

    // A selection takes hidden text in, and gives it back, in one step.
    if (extends && layout.delegate()) {
        // Only a range that begins before the offset has it inside. With 5 to 9 hidden, going
        // forward from 5 reaches 6 and jumps to 9, and going back from 9 reaches 8 and jumps to 5;
        // an offset of 5 itself stays.
        for (const TextRange hidden : layout.delegate()->hiddenRanges({offset, 1})) {
            if (hidden.start < offset)
                return isForward ? hidden.end() : hidden.start;
        }
    }
    return offset;
}

CGRect TextCommands::lineRect() const
{
    const auto line = m_view.layoutManager().fragmentAt(m_view.caret());
    return line ? line->rect : m_view.layoutManager().caretRect(m_view.caret());
}

qsizetype TextCommands::lineBeside(bool isDown) const
{
    LayoutManager& layout = m_view.layoutManager();
    if (isDown)
        return layout.offsetAt({m_goalX, lineRect().maxY()});
    // Nothing lies above a line that starts at the inset, so up goes to the start of the text.
    if (lineRect().minY() <= m_view.inset().height)
        return 0;
    layout.fragments(CGRect{0, lineRect().minY() - 1, 0, 1}); // the height above may have been an estimate
    // The rectangle is asked for again, because laying out the strip above may have moved the
    // caret's line.
    return layout.offsetAt({m_goalX, lineRect().minY() - 1});
}

/// Scrolls too, so that the caret keeps its place on the screen.
qsizetype TextCommands::pageBeside(bool isDown) const
{
    LayoutManager& layout = m_view.layoutManager();
    // A page is the whole lines that fit, less one for context, but at least one: a height of 505
    // with lines of 20 gives 24 lines, or 480.
    const double page = std::max(std::floor(m_view.height() / layout.lineHeight()) - 1, 1.0) * layout.lineHeight();
    const double distance = isDown ? page : -page;
    m_view.scrollBy(0, distance);
    // The caret has not moved yet, as move selects only afterwards. Its middle is used to stay
    // clear of the borders between lines.
    const double y = layout.caretRect(m_view.caret()).midY() + distance;
    return y < 0 ? 0 : layout.offsetAt({m_goalX, y});
}

qsizetype TextCommands::lineStart() const
{
    const auto line = m_view.layoutManager().fragmentAt(m_view.caret());
    // Hidden text at the start of the line is skipped, so the caret lands before the first visible
    // part.
    return line && line->range.length > 0 ? m_view.layoutManager().visibleRanges(line->range).front().start
                                          : m_view.caret();
}

/// The place behind a wrapped line lies in the next one, so the caret stays before its last character.
qsizetype TextCommands::lineEnd() const
{
    const auto line = m_view.layoutManager().fragmentAt(m_view.caret());
    if (!line)
        return m_view.caret();
    // For a wrapped line from 0 to 10, this gives the start of the character that holds 9.
    return line->isLast ? beforeBreak(line->range) : m_view.storage().characterRange(line->range.end() - 1).start;
}

qsizetype TextCommands::beforeBreak(TextRange range) const
{
    const TextStorage& text = m_view.storage();
    const bool hasBreak = range.length > 0 && isParagraphBreak(text.at(range.end() - 1));
    // Steps back over the whole character that the last unit belongs to, as a break may have two
    // units. For "ab\n" the result is 2; a last paragraph without a break gives its end.
    return hasBreak ? text.characterRange(range.end() - 1).start : range.end();
}

/// Or the selection, when there is one.
void TextCommands::deleteTo(qsizetype offset)
{
    const TextRange selection = m_view.selection();
    // The offset may lie on either side of the caret: before it for the start of a word, behind it
    // for the end.
    m_view.deleteText(selection.length > 0 ? selection : TextRange::between(m_view.caret(), offset));
}

/// The same, but a single character counts as typing.
void TextCommands::deleteCharacter(qsizetype farSide)
{
    if (m_view.selection().length > 0)
        return deleteTo(farSide);
    m_view.typeText({}, TextRange::between(m_view.caret(), farSide));
}

/// A text whose lines end with CR LF, or with CR, stays such a text.
QString TextCommands::lineBreak() const
{
    const TextStorage& text = m_view.storage();
    const TextRange paragraph = text.paragraphRange(m_view.caret());
    // Picks the break to imitate: the one that ends this paragraph or, in a last paragraph without
    // one, the one before it. In "ab\r\ncd" with the caret at 5, end is 4 and the units before it
    // are CR LF. A text without breaks gives 0, so text.at must cope with negative places.
    const qsizetype end = beforeBreak(paragraph) < paragraph.end() ? paragraph.end() : paragraph.start;
    // Where breaks are mixed, a lone CR or LF could become one with its neighbour.
    const TextRange replaced = m_view.selection();
    // A lone CR put right before an LF would merge with it and add no line, so both units are
    // inserted.
    if (text.at(end - 1) == u'\r')
        return text.at(replaced.end()) == u'\n' ? "\r\n" : "\r";
    const bool endsWithBoth = text.at(end - 2) == u'\r' && text.at(end - 1) == u'\n';
    // Likewise, an LF right behind a CR would only complete that break.
    return endsWithBoth || text.at(replaced.start - 1) == u'\r' ? "\r\n" : "\n";
}

}
