#pragma once

#include "Layers/Painting/Rows/GradientRows.h"
#include "Layers/Painting/Rows/PictureReader.h"

/// The painter's work on rows, eight pixels at a time, for processors with AVX2. Each function gives the very bytes of
/// the plain one of its name, which calls it while `isOn`.
namespace Platform::Wide {

#ifdef __x86_64__
extern bool isOn; ///< only a test turns it off
#else
inline constexpr bool isOn = false;
#endif

constexpr int lanes = 8;

void fill(QRgb* row, int count, QRgb color, Pixels::Blend blend);
void cover(QRgb* row, std::span<float> steps, QRgb color, Pixels::Blend blend);
void draw(QRgb* row, std::span<const QRgb> top, unsigned part, Pixels::Blend blend);
void mask(QRgb* row, std::span<const QRgb> mask);
void tint(std::span<QRgb> row, QRgb color);
void mix(std::span<QRgb> row, const QRgb* others, unsigned part);
void readGradient(GradientRows::Line line, std::span<const QRgb> table, int x, std::span<QRgb> colors);
/// For places that stay within 2^21 pixels of the picture.
void readPicture(
    const PictureReader::Source& source, PictureReader::Course x, PictureReader::Course y, std::span<QRgb> colors);

}
