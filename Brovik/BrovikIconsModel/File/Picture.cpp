/*
 * Gives each kind its sheet and glyph; make passes both through the surroundings, while sheetTone
 * and glyph return them unadjusted.
 */
#include "BrovikIconsModel/File/Picture.h"

namespace BrovikKit::Icons::File {

Picture Picture::make(Kind kind, const Surroundings& surroundings)
{
    // Surroundings come first because they are the base of the aggregate.
    return {
        surroundings, kind, surroundings.strengthened(sheetTone(kind)), surroundings.strengthened(File::glyph(kind))};
}

Tone sheetTone(Kind kind)
{
    return Tone::hex(kind == Kind::packageManifest ? 0x8A5A2B : 0xE44D35);
}

Glyph glyph(Kind kind)
{
    if (kind != Kind::packageManifest)
        return {.lineWidth = 0.13, .symbol = "swift"};
    return {{Glyph::Path::rectangle({0.1, 0.25, 0.8, 0.65}), Glyph::Path::polyline({{0.1, 0.5}, {0.9, 0.5}})}, 0.13};
}

}
