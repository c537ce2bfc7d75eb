/*
 * Builds decks, filters them by audience and keeps a cursor within a slide count.
 */
#include "OrvaneModel/Deck.h"

#include "Core/Fatal.h"

namespace Orvane {

std::optional<Deck> Deck::make(std::vector<Slide> slides)
{
    if (slides.empty())
        return {};
    return Deck{std::move(slides)};
}

// Goes through make again, so a deck of nothing but backup slides gives none and not an empty
// deck.
std::optional<Deck> Deck::presenterVersion() const
{
    auto kept = slides;
    std::erase_if(kept, [](const Slide& slide) { return slide.audience == Audience::backup; });
    return make(std::move(kept));
}

std::optional<Deck> Deck::publicVersion() const
{
    auto kept = slides;
    std::erase_if(kept, [](const Slide& slide) { return slide.audience != Audience::everyone; });
    return make(std::move(kept));
}

DeckCursor::DeckCursor(int count, int index)
    : m_count(count)
{
    // With a count of 0 the clamp in jump would get an upper bound below its lower one, which is
    // undefined.
    Platform::require(count >= 1, "a deck cursor needs a slide");
    jump(index);
}

void DeckCursor::jump(int index)
{
    m_index = std::clamp(index, 0, m_count - 1);
}

}
