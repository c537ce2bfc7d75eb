#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

std::vector<Piece> Pieces::make(const Palette& palette, std::span<const Item> items, PortraitStyle portrait)
{
    std::vector<Piece> pieces;
    for (const Item& item : items)
        pieces.push_back(makePiece({item, palette, portrait}));
    return pieces;
}

Piece Pieces::makePiece(const Slot& slot)
{
    switch (slot.item.id) {
    default:
        return {slot.item.id, slot.container().outer, [] {}};
    }
}

}
