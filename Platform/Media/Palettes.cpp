/*
 * Finds up to 256 colours for a picture and writes it as indices into them. `histogram` gathers
 * the pixels in bins of similar colour, `divide` groups the bins in boxes, and the mean of each
 * box becomes an entry of the palette. The boxes are spans of one vector of bins, which is
 * reordered in place and has to outlive them without growing.
 */
#include "Media/Palettes.h"

#include <algorithm>
#include <array>
#include <span>
#include <vector>

namespace Platform {

namespace {

constexpr int paletteSize = 256;

/// Colours are told apart by six bits a channel.
int binOf(QRgb color)
{
    // The result has 18 bits, hence the tables of `1 << 18`. Red 255, green 128 and blue 3 give 63
    // · 4096 + 32 · 64 + 0 = 260096.
    return qRed(color) >> 2 << 12 | qGreen(color) >> 2 << 6 | qBlue(color) >> 2;
}

struct Bin {
    int number;
    double count = 0;
    std::array<double, 3> sum{};

    double mean(int channel) const { return sum[channel] / count; }
};

/// The bins that one colour of the palette stands for.
struct Box {
    std::span<Bin> bins;
    std::array<double, 3> mean{};
    int widest = 0; ///< the channel that errs most, and
    double error = 0; ///< its sum of squares

    explicit Box(std::span<Bin> bins)
        : bins(bins)
    {
        for (int channel = 0; channel < 3; ++channel) {
            double count = 0, sum = 0, squares = 0;
            for (const Bin& bin : bins) {
                count += bin.count;
                sum += bin.sum[channel];
            }
            mean[channel] = sum / count;
            // Bins weigh by their pixels: three of value 10 and one of 50 have the mean 20 and the
            // error 3 · 100 + 900 = 1200.
            for (const Bin& bin : bins)
                squares += bin.count * std::pow(bin.mean(channel) - mean[channel], 2);
            if (squares > error)
                std::tie(widest, error) = std::pair(channel, squares);
        }
    }
    QRgb color() const { return qRgb(qRound(mean[0]), qRound(mean[1]), qRound(mean[2])); }
};

std::span<const QRgb> rowOf(const QImage& picture, int y)
{
    return {reinterpret_cast<const QRgb*>(picture.constScanLine(y)), std::size_t(picture.width())};
}

/// The bins that are not empty.
std::vector<Bin> histogram(const QImage& picture)
{
    std::vector<Bin> bins;
    // Holds indices, because the bins move when their vector grows; -1 stands for a colour not yet
    // met.
    std::vector<int> places(1 << 18, -1);
    for (int y = 0; y < picture.height(); ++y) {
        for (const QRgb color : rowOf(picture, y)) {
            int& place = places[binOf(color)];
            if (place < 0) {
                place = int(bins.size());
                bins.push_back({binOf(color)});
            }
            Bin& bin = bins[place];
            ++bin.count;
            bin.sum = {bin.sum[0] + qRed(color), bin.sum[1] + qGreen(color), bin.sum[2] + qBlue(color)};
        }
    }
    return bins;
}

/// Splits the box of the largest error at its mean, again and again.
std::vector<Box> divide(std::span<Bin> bins)
{
    std::vector<Box> boxes{Box(bins)};
    // Different bins differ in the mean of some channel. So while there are fewer boxes than bins,
    // the worst box has an error above 0 and bins on both sides of its mean, and neither half is
    // empty.
    while (boxes.size() < std::min<std::size_t>(paletteSize, bins.size())) {
        Box& worst = *std::ranges::max_element(boxes, {}, &Box::error);
        const auto isLow = [&](const Bin& bin) { return bin.mean(worst.widest) <= worst.mean[worst.widest]; };
        const std::span<Bin> high = std::ranges::partition(worst.bins, isLow);
        worst = Box(worst.bins.first(worst.bins.size() - high.size()));
        // This may move all boxes, so `worst` must not be used after it.
        boxes.emplace_back(high);
    }
    return boxes;
}

}

QImage withOwnPalette(const QImage& picture)
{
    std::vector<Bin> bins = histogram(picture);
    QList<QRgb> palette;
    std::vector<uchar> entries(1 << 18);
    for (const Box& box : divide(bins)) {
        // The palette's size before its colour is added is that colour's index, at most 255.
        for (const Bin& bin : box.bins)
            entries[bin.number] = uchar(palette.size());
        palette += box.color();
    }
    QImage result(picture.size(), QImage::Format_Indexed8);
    result.setColorTable(palette);
    for (int y = 0; y < picture.height(); ++y)
        std::ranges::transform(
            rowOf(picture, y), result.scanLine(y), [&](QRgb color) { return entries[binOf(color)]; });
    return result;
}

}
