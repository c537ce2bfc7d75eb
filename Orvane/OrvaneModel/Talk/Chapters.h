#pragma once

#include "OrvaneModel/Slide.h"

/// The slides of the talk, chapter by chapter, without their notes.
namespace Orvane::Talk {

std::vector<Slide> opening();
std::vector<Slide> dots();
std::vector<Slide> curves();
std::vector<Slide> glass();
std::vector<Slide> layers();
std::vector<Slide> motion();
std::vector<Slide> graph();
std::vector<Slide> closing();

/// The slide with which a chapter begins.
Slide chapterEntry(Period period);

}
