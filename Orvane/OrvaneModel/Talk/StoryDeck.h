#pragma once

#include "OrvaneModel/Slide.h"

/// The talk that this program gives. Its words stand in this folder: the slides in a file for each chapter, and what is
/// said at them in another of the same name below Notes/.
namespace Orvane::StoryDeck {

inline constexpr char talkTitle[] = "From Dots to a Graph";
inline constexpr char author[] = "Wrenlow";

const std::vector<Slide>& slides(); // 68, in order
const std::vector<Slide>& slidesWithoutBackup();

}
