#pragma once

#include "OrvaneModel/Slide.h"

namespace Orvane {

/// The slides that one window shows, in their order; never empty.
struct Deck {
    std::vector<Slide> slides;

    /// None without slides.
    static std::optional<Deck> make(std::vector<Slide> slides);
    std::optional<Deck> presenterVersion() const; // without the backup slides
    std::optional<Deck> publicVersion() const; // what is for everyone
    bool operator==(const Deck&) const = default;
};

/// The place in a deck. It never leaves the deck: moves beyond an end stay at that end.
class DeckCursor {
public:
    DeckCursor(int count, int index); // `count` is at least 1

    int count() const { return m_count; }
    int index() const { return m_index; }
    bool isFirst() const { return m_index == 0; }
    bool isLast() const { return m_index == m_count - 1; }

    void forward() { jump(m_index + 1); }
    void back() { jump(m_index - 1); }
    void jump(int index);
    bool operator==(const DeckCursor&) const = default;

private:
    int m_count;
    int m_index = 0;
};

}
