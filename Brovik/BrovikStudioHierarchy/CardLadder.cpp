/*
 * Looks up the type style and row height for each rank of text on a card.
 */
#include "BrovikStudioHierarchy/CardLadder.h"

namespace BrovikKit::Studio::CardLadder {

const Hierarchy::Spec& spec(Level level)
{
    using namespace Hierarchy;
    // The rank's number is the index here and in `heights`, so both tables have to keep the order
    // of Level and grow with it.
    static constexpr Spec specs[]{
        {12, Weight::semibold, Ink::quiet, false, Container::plain, Glyph::mark, 0},
        {20, Weight::semibold, Ink::text, false, Container::plain, Glyph::none, 0},
        {13, Weight::semibold, Ink::dim, false, Container::plain, Glyph::chevron, 24},
        {13, Weight::regular, Ink::text, false, Container::plain, Glyph::none, 4},
        {12, Weight::regular, Ink::quiet, false, Container::plain, Glyph::none, 4},
    };
    return specs[int(level)];
}

double rowHeight(Level level)
{
    static constexpr double heights[]{36, 24, 24, 18, 16};
    return heights[int(level)];
}

}
