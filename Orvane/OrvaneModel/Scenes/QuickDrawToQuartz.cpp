/*
 * Supplies two constant tables: one sets QuickDraw beside Quartz, the other lists ways to bring an
 * old program across. Each entry carries its own source. Both tables are built on first use and
 * returned by reference.
 */
#include "OrvaneModel/Scenes/QuickDrawToQuartz.h"

namespace Orvane {

namespace {

// Sources that several entries cite, kept once so that their wording stays the same. As plain
// pointers to literals they are set before any code runs, even if a table is asked for during
// static initialization.
const char* const bothBooks = "Inside Macintosh, Imaging With QuickDraw; Apple's Quartz 2D Programming Guide.";
const char* const guide = "Apple's Quartz Programming Guide for QuickDraw Developers.";

}

const std::vector<QuickDrawToQuartz::Row>& QuickDrawToQuartz::rows()
{
    // The columns are label, QuickDraw, Quartz and source. All are strings, so two swapped columns
    // would still compile.
    static const std::vector<Row> all{
        {"Unit", "Pixels. A fixed resolution.", "Points. Any resolution.", bothBooks},
        {"Origin", "Top left. Y grows down.", "Bottom left. Y grows up.", guide},
        {"Colour", "Little colour. No alpha.", "Alpha. Anti-aliasing.", bothBooks},
        {"Model", "Pixel oriented.", "Paths, from PostScript and PDF.", bothBooks},
        {"Context", "A GrafPort.", "A CGContext.", guide},
        {"Saved drawing", "A PICT file.", "A PDF.", guide},
        {"Offscreen", "A GWorld and CopyBits.", "A bitmap context, a CGImage, a CGLayer.", guide},
    };
    return all;
}

const std::vector<QuickDrawToQuartz::Way>& QuickDrawToQuartz::ways()
{
    static const std::vector<Way> all{
        {"Keep it", "Carbon ran old QuickDraw programs on Mac OS X.", "Apple's documentation of Carbon."},
        {"Mix it", "Draw old PICTs into a Quartz context. Make a CGImage from a GWorld.", guide},
        {"Port it", "Flip the Quartz axes so the old coordinates still work. Images and text may come out upside down.",
            guide},
        {"Retire it", "Apple deprecated QuickDraw in Mac OS X 10.4 Tiger.", "Apple's release notes for Mac OS X 10.4."},
    };
    return all;
}

}
