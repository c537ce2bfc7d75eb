#pragma once

#include "BrovikSearch/Finder.h"

namespace BrovikKit::Search {

/// Searches a text in UTF-8 while it is read, and decodes only the lines that may hold a match. The hits are those that
/// the finder has in the whole text, without its byte order mark. The finder has to outlive the excerpt.
class Excerpt {
public:
    explicit Excerpt(const Finder& finder);

    /// The next piece of the text. All but the last end in a line feed.
    void add(QByteArrayView piece, bool isLast);
    /// Whether single lines do not tell. Then the excerpt is of no use, and the whole text has to be searched.
    bool needsWholeText() const { return m_needsWholeText; }
    Found<Hit> hits() const;

private:
    const Finder& m_finder;
    bool m_needsWholeText;
    Utf8::Place m_place; // of what comes next
    QByteArray m_lines; // each behind a line feed
    std::vector<Utf8::Place> m_starts; // of the lines, in the whole text
};

}
