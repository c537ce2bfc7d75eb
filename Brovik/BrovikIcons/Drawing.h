#pragma once

#include "BrovikIconsModel/Entry.h"
#include "BrovikIconsModel/File/Picture.h"
#include "BrovikIconsModel/Folder/Picture.h"
#include "BrovikIconsModel/Language/Picture.h"
#include "BrovikIconsModel/Look.h"
#include "Graphics/CGContext.h"

/// Icons are drawn into the square from (0, 0) to (side, side) of a context whose y runs down. Usable from any thread.
namespace BrovikKit::Icons {

/// In the colours that all icons of a look share.
void draw(const Entry& entry, const LookScheme& scheme, CGContext& context, double side);

/// In the picture's own colours.
void draw(const File::Picture& picture, CGContext& context, double side);
void draw(const Folder::Picture& picture, CGContext& context, double side);
void draw(const Language::Picture& picture, CGContext& context, double side);

/// What `draw` draws into a context, as a square picture of so many pixels. None where there can be no such bitmap.
template <typename Draw> CGImage squarePicture(int pixels, const Draw& draw)
{
    constexpr int most = 8192; // takes 256 MB
    if (pixels < 1 || pixels > most)
        return {};
    return CGContext::picture({double(pixels), double(pixels)}, 1, draw, true);
}

CGImage render(const Entry& entry, const LookScheme& scheme, int pixels);

template <typename Picture> CGImage render(const Picture& picture, int pixels)
{
    return squarePicture(pixels, [&](CGContext& context) { draw(picture, context, pixels); });
}

}
