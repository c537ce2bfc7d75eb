#include "Filters/FilterRecipe.h"
#include "Filters/Pixels.h"

#include <array>

/// The filters that give all pixels of a cell one colour.
namespace Platform {

/// In pixels; the sums of a channel then fit in 32 bits.
constexpr double largestCell = 4096;

/// The mean colour of the part of a rectangle that lies inside the picture.
static QRgb meanColor(const QImage& image, int left, int top, int right, int bottom)
{
    left = std::clamp(left, 0, image.width() - 1);
    top = std::clamp(top, 0, image.height() - 1);
    right = std::clamp(right, left + 1, image.width());
    bottom = std::clamp(bottom, top + 1, image.height());
    quint64 redAndBlue = 0, alphaAndGreen = 0; // each in its half
    for (int y = top; y < bottom; ++y) {
        const QRgb* row = rowOf(image, y);
        for (int x = left; x < right; ++x) {
            redAndBlue += (quint64(row[x] & 0xFF0000) << 16) | (row[x] & 0xFF);
            alphaAndGreen += (quint64(row[x] & 0xFF000000) << 8) | (row[x] >> 8 & 0xFF);
        }
    }
    const quint64 count = quint64(right - left) * (bottom - top);
    const auto mean = [count](quint64 sum) { return int((sum + count / 2) / count); };
    return qRgba(mean(redAndBlue >> 32), mean(alphaAndGreen & 0xFFFFFFFF), mean(redAndBlue & 0xFFFFFFFF),
        mean(alphaAndGreen >> 32));
}

/// Where the squares of `size` pixels begin that cover `length` pixels, one of them at `from`; the last one is the end.
static std::vector<int> edges(double from, double size, int length)
{
    std::vector<int> all{0};
    for (double i = std::floor(-from / size) + 1; all.back() < length; ++i) {
        if (const int edge = std::min(qRound(from + i * size), length); edge > all.back())
            all.push_back(edge);
    }
    return all;
}

QImage pixellate(const FilterInputs& inputs)
{
    const double size = std::clamp(inputs.number("inputScale", 8), 1.0, largestCell);
    const QImage& source = inputs.image;
    const CGPoint center = inputs.center();
    const std::vector<int> columns = edges(center.x, size, source.width()),
                           rows = edges(center.y, size, source.height());
    QImage image(source.size(), source.format());
    uchar* const bits = image.bits();
    inParallel(int(rows.size()) - 1, [&](int i) {
        const auto row = [&](int y) { return reinterpret_cast<QRgb*>(bits + y * image.bytesPerLine()); };
        const int top = rows[i], bottom = rows[i + 1];
        for (std::size_t k = 0; k + 1 < columns.size(); ++k)
            std::fill(row(top) + columns[k], row(top) + columns[k + 1],
                meanColor(source, columns[k], top, columns[k + 1], bottom));
        for (int y = top + 1; y < bottom; ++y)
            std::copy_n(row(top), source.width(), row(y));
    });
    return image;
}

namespace {

/// A crystal grows from its seed until it meets the others.
struct Seed {
    float x, y;
    QRgb color;
};

float square(float x)
{
    return x * x;
}

/// Numbers from 0 to 1 that look like chance, and are the same at every visit.
float chance(int x, int y, int kind)
{
    quint32 n = quint32(x) * 0x9E3779B1u ^ quint32(y) * 0x85EBCA77u ^ quint32(kind) * 0xC2B2AE3Du;
    n = (n ^ n >> 15) * 0x2C1B3C6Du;
    n = (n ^ n >> 12) * 0x297A2D39u;
    return float((n ^ n >> 15) >> 8) / (1 << 24);
}

}

QImage crystallize(const FilterInputs& inputs)
{
    const QImage& source = inputs.image;
    const double size = std::clamp(1.5 * inputs.number("inputRadius", 20), 1.0, largestCell);
    const CGPoint center = inputs.center();

    // One seed somewhere in each square of a grid, and squares all around the picture.
    const int left = int(std::floor(-center.x / size)) - 1, top = int(std::floor(-center.y / size)) - 1;
    const int columns = int(std::ceil((source.width() - center.x) / size)) + 1 - left;
    const int rows = int(std::ceil((source.height() - center.y) / size)) + 1 - top;
    std::vector<Seed> seeds(std::size_t(columns) * rows);
    inParallel(rows, [&](int row) {
        for (int column = 0; column < columns; ++column) {
            const auto place
                = [&](int square, int kind) { return square + 0.1 + 0.8 * chance(left + column, top + row, kind); };
            const double x = center.x + place(left + column, 0) * size, y = center.y + place(top + row, 1) * size;
            const double reach = std::max(0.5, size * 0.4);
            seeds[std::size_t(row) * columns + column] = {float(x), float(y),
                meanColor(source, qRound(x - reach), qRound(y - reach), qRound(x + reach), qRound(y + reach))};
        }
    });

    return pictureByRows(source, [&, width = source.width()](int y, QRgb* pixels) {
        const float py = y + 0.5f;
        const int row = int(std::floor((py - center.y) / size)) - top;
        for (int x = 0; x < width; ++x) {
            const float px = x + 0.5f;
            const int column = int(std::floor((px - center.x) / size)) - left;
            const Seed *nearest = nullptr, *second = nullptr;
            float least = 1e30f, next = 1e30f; // squares of their distances
            for (int r = row - 1; r <= row + 1; ++r) {
                const Seed* seed = &seeds[std::size_t(r) * columns + column - 1];
                for (const Seed* end = seed + 3; seed != end; ++seed) {
                    const float distance = square(seed->x - px) + square(seed->y - py);
                    if (distance < least) {
                        second = nearest;
                        next = least;
                        nearest = seed;
                        least = distance;
                    } else if (distance < next) {
                        second = seed;
                        next = distance;
                    }
                }
            }
            pixels[x] = nearest->color;
            // Smooth edges: twice the way to the border between the two crystals is this, over their distance.
            const float apart = square(second->x - nearest->x) + square(second->y - nearest->y);
            if (square(next - least) < apart)
                pixels[x]
                    = mixed(nearest->color, second->color, unsigned(128 * (1 - (next - least) / std::sqrt(apart))));
        }
    });
}

}
