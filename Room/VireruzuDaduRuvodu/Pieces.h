#pragma once

#include "VireruzuDaduRuvodu/Slot.h"

#include <span>

/// The builders of all that can be touched in the room. Each call draws new layers and starts their ambient motion.
namespace VireruzuDaduRuvodu::Pieces {

/// One piece for each item, in the same order.
std::vector<Piece> make(const Palette& palette, std::span<const Item> items, PortraitStyle portrait);
/// Calls the builder of the slot's item.
Piece makePiece(const Slot& slot);

// On the back wall
Piece sign(const Slot& slot);
Piece screens(const Slot& slot);
Piece neon(const Slot& slot);
Piece blog(const Slot& slot);

// On the left wall
Piece windowSeaward(const Slot& slot);
Piece stickies(const Slot& slot);
Piece whiteboard(const Slot& slot);
Piece plaque(const Slot& slot);

// On the right wall
Piece windowTressil(const Slot& slot);
Piece pinboard(const Slot& slot);
Piece tv(const Slot& slot);
Piece pennants(const Slot& slot);

// On the floor
Piece studio(const Slot& slot);
Piece oracle(const Slot& slot);
Piece internalDrive(const Slot& slot);
Piece fiveMacs(const Slot& slot);
Piece ava(const Slot& slot);
Piece books(const Slot& slot);
Piece layers(const Slot& slot);
Piece mail(const Slot& slot);

// From the ceiling
Piece spring(const Slot& slot);

}
