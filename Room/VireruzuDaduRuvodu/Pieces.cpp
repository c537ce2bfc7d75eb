/*
 * Turns the room's items into drawn pieces. `make` takes the items in order and hands each, with
 * the shared palette and portrait style, to `makePiece`, which picks the builder by the item's id.
 */
#include "VireruzuDaduRuvodu/Pieces.h"

#include "Core/Fatal.h"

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
    // Has no `default`, so that a compiler which checks enum switches can point out an id without
    // a case.
    switch (slot.item.id) {
    case Item::ID::sign:
        return sign(slot);
    case Item::ID::screens:
        return screens(slot);
    case Item::ID::neon:
        return neon(slot);
    case Item::ID::blog:
        return blog(slot);
    case Item::ID::windowSeaward:
        return windowSeaward(slot);
    case Item::ID::stickies:
        return stickies(slot);
    case Item::ID::whiteboard:
        return whiteboard(slot);
    case Item::ID::plaque:
        return plaque(slot);
    case Item::ID::windowTressil:
        return windowTressil(slot);
    case Item::ID::pinboard:
        return pinboard(slot);
    case Item::ID::tv:
        return tv(slot);
    case Item::ID::pennants:
        return pennants(slot);
    case Item::ID::studio:
        return studio(slot);
    case Item::ID::oracle:
        return oracle(slot);
    case Item::ID::internalDrive:
        return internalDrive(slot);
    case Item::ID::fiveMacs:
        return fiveMacs(slot);
    case Item::ID::ava:
        return ava(slot);
    case Item::ID::books:
        return books(slot);
    case Item::ID::spring:
        return spring(slot);
    case Item::ID::layers:
        return layers(slot);
    case Item::ID::mail:
        return mail(slot);
    }
    // Reached only by an id that has no case above. There is no piece to return here, so `fatal`
    // must not come back.
    Platform::fatal("An item of the room has no builder");
}

}
