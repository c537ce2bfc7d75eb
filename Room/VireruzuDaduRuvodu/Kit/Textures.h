#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/CGImage.h"

/// Pictures that give the room its surfaces. Sizes are pixels; the same size gives the same picture.
namespace VireruzuDaduRuvodu::Kit {

/// Small black blotches on a clear ground.
CGImage wallTexture(int width, int height);
/// Large soft stains on a clear ground.
CGImage floorTexture(int width, int height);
/// Each pixel a grey of its own.
CGImage filmGrain(int width, int height);

/// Rings and wedges of five colours, broken into shards.
CGImage stainedGlassImage(int side);

inline constexpr CGColor qrPaper{0.97, 0.94, 0.85};
/// `text` as a QR code on `paper`, with a margin of four modules; none when it is too long for one.
CGImage qrImage(const QString& text, int pixelsPerModule, const CGColor& paper = qrPaper);

}
