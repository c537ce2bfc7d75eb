#pragma once

#include "BrovikStudioHierarchy/Hierarchy.h"

/// The ranks of the texts on a card.
namespace BrovikKit::Studio::CardLadder {

enum class Level { paneLabel, title, section, content, finePrint };
inline constexpr std::array allLevels{Level::paneLabel, Level::title, Level::section, Level::content, Level::finePrint};
/// Those that have to be told apart at a glance.
inline constexpr std::array pairs{std::pair(Level::title, Level::section), std::pair(Level::section, Level::content)};

const Hierarchy::Spec& spec(Level level);
double rowHeight(Level level);

}
