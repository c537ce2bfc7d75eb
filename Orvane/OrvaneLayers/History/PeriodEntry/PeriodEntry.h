#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The slides that open the chapters. Each sets its chapter's name as one large word, made the way the chapter is
/// about, and lets its years and its summary rise into place below.
namespace Orvane::PeriodEntry {

DemoLayer makeDots(const DemoContext& context); ///< coarse pixels that grow sharp
DemoLayer makeCurves(const DemoContext& context); ///< outlines, drawn and then filled
DemoLayer makeGlass(const DemoContext& context); ///< a pane before coloured discs, coming into focus
DemoLayer makeLayers(const DemoContext& context); ///< cards in space
DemoLayer makeMotion(const DemoContext& context); ///< letters that fall on springs
DemoLayer makeGraph(const DemoContext& context); ///< nodes and edges beside the word

}
