#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

/// Knocks the books aside one after the other, to the right and to the left in turn.
static void booksReveal(std::span<const CALayerPtr> books)
{
    for (std::size_t i = 0; i < books.size(); ++i) {
        const double x = books[i]->position().x;
        Kit::reveal(*books[i], Kit::spring("position.x", i % 2 ? x - 14 : x + 14, x, 120, 4, 0.06 * i));
    }
}

/// Rounds the spine, and gives it gilt bands and a label.
static void tool(CALayer& book, const Palette& palette)
{
    const auto [w, h] = book.bounds().size;
    CGPath bands;
    for (const double x : {0.08, 0.11, 0.89, 0.92})
        bands.add(CGPath::rect({x * w - 0.6, 0, 1.2, h}));
    bands.add(CGPath::rect(book.bounds().inset(0.34 * w, 0.25 * h)));
    Kit::addAll(book,
        {filled(bands, palette.paper.withAlpha(0.75)),
            Kit::downward({CGColor::white(0.2), CGColor::clear(), CGColor::black(0.4)}, book.bounds().inset(0.4))});
}

/// An untidy stack. The higher a book lies, the more it rocks.
Piece Pieces::books(const Slot& slot)
{
    const auto [outer, face, w, h] = slot.container();
    const Palette& palette = slot.palette;
    const CGColor covers[]{
        palette.red, palette.cyan, palette.green, palette.amber, palette.pink, palette.brassDark, palette.steel};
    const double thickness = h / 7.4;

    for (int i = 0; i < std::ssize(covers); ++i) {
        const CGRect frame{3.0 * (i % 3), 1.05 * thickness * i, w - 10 - 5 * i % 6, thickness};
        const auto book = addTo(*face, plainLayer(frame, covers[i], 1.5));
        book->setBorder(0.8, palette.ink);
        tool(*book, palette);
        Kit::ambient(*book, Kit::sway("transform.rotation.z", -0.004 * i, 0.004 * i, 2.4 + 0.3 * i, 0.2 * i));
    }
    return {slot.item.id, outer, [stack = face->sublayers()] { booksReveal(stack); }};
}

}
