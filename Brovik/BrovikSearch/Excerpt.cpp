/*
 * Takes a text piece by piece and copies out only the lines that hold a clue, noting where each
 * one starts in the whole text. The finder then searches the copy, and its hits are moved back to
 * those starts. The place is counted on from piece to piece, so the pieces have to come in order.
 * Once a clue turns up whose match may leave its line, later pieces are ignored.
 */
#include "BrovikSearch/Excerpt.h"

namespace BrovikKit::Search {

namespace {

/// Goes through the clues in some bytes. Each kind is looked for again only when the way has passed it.
class Clues {
public:
    // A kind that the clue lacks starts at the end, so `next` neither looks for it nor touches the
    // missing needle.
    Clues(const Clue& clue, QByteArrayView bytes)
        : m_clue(clue)
        , m_bytes(bytes)
        , m_needle(clue.needle ? -1 : bytes.size())
        , m_beyondAscii(clue.isAnyBeyondAscii ? -1 : bytes.size())
    {
    }

    /// The first at `from` or later; the size of the bytes when there is none.
    qsizetype next(qsizetype from)
    {
        if (m_needle < from)
            m_needle = from + m_clue.needle->placeIn(m_bytes.sliced(from));
        if (m_beyondAscii < from)
            m_beyondAscii = from + Utf8::asciiLength(m_bytes.sliced(from));
        return std::min(m_needle, m_beyondAscii);
    }

private:
    const Clue& m_clue;
    QByteArrayView m_bytes;
    qsizetype m_needle, m_beyondAscii;
};

TextRange lineAround(QByteArrayView bytes, qsizetype place)
{
    const auto isBreak = [](char byte) { return byte == '\n' || byte == '\r'; };
    const char* at = bytes.begin() + place;
    const char* start = std::find_if(std::reverse_iterator(at), bytes.rend(), isBreak).base();
    return {start - bytes.begin(), std::find_if(at, bytes.end(), isBreak) - start};
}

}

Excerpt::Excerpt(const Finder& finder)
    : m_finder(finder)
    , m_needsWholeText(!finder.clue())
{
}

void Excerpt::add(QByteArrayView piece, bool isLast)
{
    if (m_needsWholeText)
        return;
    constexpr QByteArrayView byteOrderMark = "\xEF\xBB\xBF";
    if (m_place.unit == 0 && piece.startsWith(byteOrderMark))
        piece = piece.sliced(byteOrderMark.size());
    Clues clues(*m_finder.clue(), piece);
    TextRange line;
    for (qsizetype clue; (clue = clues.next(line.end())) < piece.size();) {
        if (!m_finder.clue()->staysInLine) {
            m_needsWholeText = true;
            return;
        }
        // Counts on from the start of the line taken before, so that no stretch is counted twice.
        const qsizetype counted = std::exchange(line, lineAround(piece, clue)).start;
        m_place = Utf8::placeAfter(piece.sliced(counted, line.start - counted), m_place);
        m_starts.push_back(m_place);
        m_lines.append('\n').append(piece.sliced(line.start, line.length));
    }
    if (!isLast)
        m_place = Utf8::placeAfter(piece.sliced(line.start), m_place);
}

Found<Hit> Excerpt::hits() const
{
    if (m_starts.empty())
        return {};
    Found<Hit> found = m_finder.hits(QString::fromUtf8(m_lines));
    for (Hit& hit : found.list) {
        const Utf8::Place& start = m_starts[hit.line - 1];
        hit.range.start = start.unit + hit.rangeInLine.start;
        hit.line = start.line;
    }
    return found;
}

}
