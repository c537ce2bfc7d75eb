/*
 * Keeps a text in slices of shared strings, with paragraphs, colors and directions in lists of
 * their own that follow each edit. A replacement calls followers while the old text still stands,
 * changes the characters before the paragraphs that are read from them, and then announces the
 * edit in fixed steps. Attribute changes are gathered into one range, which is told at once, or
 * when the outermost group closes or the running edit is done.
 */
#include "TextSystem/TextStorage.h"

#include "Core/Fatal.h"

namespace Platform {

namespace {

constexpr qsizetype sliceLength = 4000;
/// No character as people see it is taken to be longer.
constexpr qsizetype characterReach = 64;

const QString willProcess = QStringLiteral("TextStorageWillProcessEditing");
const QString didProcess = QStringLiteral("TextStorageDidProcessEditing");

}

QChar TextStorage::at(qsizetype offset) const
{
    // Reads close to each other mostly stay in one slice and skip the search.
    if (offset < m_lastSliceStart || offset >= m_lastSliceStart + m_lastSlice.size()) {
        if (offset < 0 || offset >= length())
            return {};
        const auto slice = m_slices.at(offset);
        m_lastSlice = QStringView(slice->value.characters).sliced(slice->value.start, slice->length);
        m_lastSliceStart = slice.start;
    }
    return m_lastSlice[offset - m_lastSliceStart];
}

void TextStorage::forEachPiece(TextRange range, const std::function<void(QStringView)>& call) const
{
    // `part` counts in the document, the value's `start` in its string: for a slice at 100 whose
    // value starts at 4000, a range from 130 on is read from 4030.
    for (auto slice = m_slices.at(range.start); slice && slice.start < range.end(); ++slice) {
        const TextRange part = slice.range().intersected(range);
        if (part.length > 0)
            call(QStringView(slice->value.characters)
                     .sliced(slice->value.start + part.start - slice.start, part.length));
    }
}

QString TextStorage::text(TextRange range) const
{
    range = range.clamped(length());
    QString text;
    text.reserve(range.length);
    forEachPiece(range, [&](QStringView piece) { text += piece; });
    return text;
}

TextRange TextStorage::paragraphRange(qsizetype offset) const
{
    // "a\n" at 2 gives {2, 0}, the empty paragraph behind the break, while "ab" at 2 gives {0, 2}.
    // An empty text has no run to find and gives {0, 0}.
    if (offset >= length() && endsWithEmptyParagraph())
        return {length(), 0};
    const auto paragraph = m_paragraphs.at(std::min(offset, length() - 1));
    return paragraph ? paragraph.range() : TextRange{};
}

TextRange TextStorage::paragraphRange(TextRange range) const
{
    range = range.clamped(length());
    const TextRange first = paragraphRange(range.start);
    // The last character decides, not the end: in "a\nb" the range {0, 2} stays within the first
    // paragraph, and {0, 3} takes both.
    return range.end() <= first.end() ? first : TextRange::between(first.start, paragraphRange(range.end() - 1).end());
}

qsizetype TextStorage::paragraphNumber(qsizetype offset) const
{
    // The empty paragraph at the end has no run. Its start finds the end of the list, whose number
    // is the count of the runs before it, so numbering goes on without a gap.
    return m_paragraphs.at(paragraphRange(offset).start).number;
}

TextRange TextStorage::characterRange(qsizetype offset) const
{
    if (offset < 0 || offset >= length())
        return {std::clamp<qsizetype>(offset, 0, length()), 0};
    const QChar before = at(offset - 1), here = at(offset), behind = at(offset + 1);
    if (here == u'\r' && behind == u'\n')
        return {offset, 2};
    if (before == u'\r' && here == u'\n')
        return {offset - 1, 2};
    constexpr char16_t firstMark = 0x300;
    // Below U+0300 nothing combines with its neighbors except the pair handled above, so plain
    // text gets by without the costlier search.
    if (std::max({before, here, behind}) < firstMark)
        return {offset, 1};
    // Flags pair up from the start of their row, which the window has to hold.
    qsizetype start = std::max<qsizetype>(offset - characterReach, 0);
    // The bound keeps a long row of emoji from being read back to its start for a single
    // character.
    while (start > 0 && at(start - 1).isSurrogate() && offset - start < sliceLength)
        --start;
    const TextRange found = composedRange(text(TextRange::between(start, offset + characterReach)), offset - start);
    return {start + found.start, found.length};
}

void TextStorage::replace(TextRange range, const QString& text)
{
    require(!m_edit, "A text storage's characters were changed while it was processing an edit");
    // Gathered attribute changes are in the old offsets, so they have to go out before characters
    // move, even while a group is open.
    tellAttributes();
    range = range.clamped(length());
    if (range.length == 0 && text.isEmpty() && length() > 0) // an empty text in the place of another is a new one
        return;
    // Five characters at 10 replaced by three give the range {10, 3} and a change in length of -2.
    const TextEdit edit{{range.start, text.size()}, text.size() - range.length, true};
    callFollowers(&Follower::beforeChange, edit);
    replaceCharacters(range, text);
    replaceParagraphs(range, text.size());
    m_colors.replace(range, text.size());
    m_directions.replace(range, text.size());
    tell(edit);
}

/// A short text joins what is left of the slices around it; a long one is shared, not copied.
void TextStorage::replaceCharacters(TextRange range, const QString& text)
{
    // Takes in the slices on both sides even when the range only touches their edges, so that
    // typing at an edge leaves no tiny slices. With a start of 0, the offset -1 still finds the
    // first slice.
    const auto last = m_slices.at(range.end());
    const TextRange touched = TextRange::between(m_slices.at(range.start - 1).start, last ? last.end() : length());
    const QString head = this->text(TextRange::between(touched.start, range.start));
    const QString tail = this->text(TextRange::between(range.end(), touched.end()));

    RunList<Slice>::Runs slices;
    for (const QString& part :
        text.size() < sliceLength ? QStringList{head + text + tail} : QStringList{head, text, tail}) {
        for (qsizetype start = 0; start < part.size(); start += slices.last()->length) {
            const qsizetype rest = part.size() - start;
            // A rest below 8000 stays whole, so cutting never leaves a piece shorter than 4000:
            // 9000 becomes 4000 and 5000. An empty part adds no slice, as a run must not be empty.
            slices.append({.length = rest < 2 * sliceLength ? rest : sliceLength, .value = {part, start}});
        }
    }
    m_slices.replace(touched, std::move(slices));
    // The view may point into a string that is gone with its slice.
    m_lastSlice = {};
}

/// Reads the new characters and the one before them, however long their paragraphs are.
void TextStorage::replaceParagraphs(TextRange range, qsizetype newLength)
{
    // The paragraphs on both sides are rebuilt, since removing a break joins them. Offsets in this
    // list are still those before the edit.
    const auto last = m_paragraphs.at(range.end());
    const TextRange touched
        = TextRange::between(m_paragraphs.at(range.start - 1).start, last ? last.end() : range.end());

    Paragraphs::Runs paragraphs;
    qsizetype start = touched.start;
    const auto endAt = [&](qsizetype end) { paragraphs.append({.length = end - std::exchange(start, end)}); };
    // The character before may be a `\r`, whose own break goes when a `\n` now follows it, and
    // comes back when that `\n` is removed.
    qsizetype offset = std::max<qsizetype>(range.start - 1, 0);
    forEachPiece(TextRange::between(offset, range.start + newLength), [&](QStringView piece) {
        const auto mayBreak = [](QChar c) { return c <= u'\r' || c >= u'\x85'; };
        for (auto c = piece.begin(); (c = std::find_if(c, piece.end(), mayBreak)) != piece.end(); ++c) {
            const qsizetype behind = offset + (c - piece.begin()) + 1;
            // `at` can look past the new characters, where an old `\n` may complete the pair.
            if (isParagraphBreak(*c) && !(*c == u'\r' && at(behind) == u'\n'))
                endAt(behind);
        }
        offset += piece.size();
    });
    // Old text behind the new characters can hold a break only at its very end, so it is not read.
    // A break typed into the middle of "abcd" ends one paragraph at 3, and this adds the other, of
    // length 2.
    if (const qsizetype end = touched.end() + newLength - range.length; start < end)
        endAt(end);
    m_paragraphs.replace(touched, std::move(paragraphs));
}

void TextStorage::setColor(TextRange range, const std::optional<Color>& color)
{
    m_colors.set(range, color);
    attributesChanged(range);
}

void TextStorage::setColors(const std::optional<Color>& base, std::span<const ColorRun> runs)
{
    m_colors.assign(base, runs);
    attributesChanged({0, length()});
}

void TextStorage::setDirection(TextRange range, const std::optional<ParagraphDirection>& direction)
{
    m_directions.set(range, direction);
    attributesChanged(range);
}

void TextStorage::endEditing()
{
    require(m_openGroups > 0, "endEditing without beginEditing");
    if (--m_openGroups == 0)
        tellAttributes();
}

void TextStorage::attributesChanged(TextRange range)
{
    range = range.clamped(length());
    if (range.length == 0)
        return;
    const TextRange known = m_untoldAttributes.value_or(range);
    // One range covers everything, with what lies between: {0, 5} and {20, 5} become {0, 25}.
    m_untoldAttributes = TextRange::between(std::min(known.start, range.start), std::max(known.end(), range.end()));
    if (m_openGroups == 0)
        tellAttributes();
}

void TextStorage::tellAttributes()
{
    // During an edit the range waits, and `tell` comes back for it. It is cleared before it is
    // told, so that nothing tells it twice.
    if (m_untoldAttributes && !m_edit)
        tell({.range = *std::exchange(m_untoldAttributes, {})});
}

void TextStorage::tell(const TextEdit& edit)
{
    // While this is set, observers get the edit from it, and `replace` refuses to run.
    m_edit = edit;
    callFollowers(&Follower::beforeWill, edit);
    NotificationCenter::standard().post({willProcess, this});
    callFollowers(&Follower::beforeDid, edit);
    NotificationCenter::standard().post({didProcess, this});
    // From here on characters may change again, so a follower can edit in its last step.
    // Attributes changed during the notices are told completely before that step, unless a group
    // is open.
    m_edit.reset();
    if (m_openGroups == 0)
        tellAttributes();
    callFollowers(&Follower::afterDid, edit);
}

void TextStorage::callFollowers(EditHandler Follower::*step, const TextEdit& edit) const
{
    for (const Follower& follower : m_followers) {
        if (follower.*step)
            (follower.*step)(edit);
    }
}

NotificationCenter::Token TextStorage::observeWillProcess(EditHandler handler) const
{
    // The notice itself carries no edit; `m_edit` holds it for as long as `tell` is posting.
    return NotificationCenter::standard().observe(
        willProcess, [this, handler](auto&) { handler(*m_edit); }, this);
}

NotificationCenter::Token TextStorage::observeDidProcess(EditHandler handler) const
{
    return NotificationCenter::standard().observe(
        didProcess, [this, handler](auto&) { handler(*m_edit); }, this);
}

}
