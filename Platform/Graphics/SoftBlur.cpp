#include "Graphics/SoftBlur.h"

#include "Core/Fatal.h"
#include "Core/Parallel.h"
#include "Core/WithAVX2.h"

#include <cstdint>
#include <cstring>
#include <vector>

namespace Platform {

namespace {

typedef std::uint32_t Words __attribute__((vector_size(16)));
typedef std::int32_t Numbers __attribute__((vector_size(16)));
typedef float Floats __attribute__((vector_size(16)));

/// Sixteen channels that are blurred at once: four pixels of colour or sixteen of alpha, side by side across the line.
/// Part k holds every fourth byte from byte k on.
struct Lanes {
    Floats parts[4];

    void read(Words bytes)
    {
#pragma GCC unroll 4
        for (int k = 0; k < 4; ++k)
            parts[k] = __builtin_convertvector(Numbers(bytes >> 8 * k & 255), Floats);
    }
    Words bytes() const
    {
        Words bytes{};
#pragma GCC unroll 4
        for (int k = 0; k < 4; ++k)
            bytes |= Words(__builtin_convertvector(parts[k] + 0.5f, Numbers)) << 8 * k;
        return bytes;
    }
};

/// A box whose outermost two pixels count only in part, so that its width, and with it the blur, has no steps.
struct Box {
    int radius; ///< of the pixels that count whole
    float inner;
    float edge;

    /// Three boxes of a third of its variance come close to a Gaussian.
    explicit Box(double sigma)
    {
        const double variance = sigma * sigma / 3;
        radius = int((std::sqrt(12 * variance + 1) - 1) / 2);
        const double whole = 2 * radius + 1;
        const double outer = (radius + 1) * (radius + 1);
        const double part = whole * (variance - radius * (radius + 1) / 3.0) / (2 * (outer - variance));
        inner = float(1 / (whole + 2 * part));
        edge = float(part) * inner;
    }
    int reach() const { return radius + 1; }

    void pass(const Lanes* from, Lanes* to, int begin, int end) const
    {
        Floats sum[4]{};
        for (int i = begin - radius; i <= begin + radius; ++i)
            for (int k = 0; k < 4; ++k)
                sum[k] += from[i].parts[k];
        for (int i = begin; i < end; ++i) {
#pragma GCC unroll 4
            for (int k = 0; k < 4; ++k) {
                const Floats next = from[i + radius + 1].parts[k];
                to[i].parts[k] = sum[k] * inner + (from[i - radius - 1].parts[k] + next) * edge;
                sum[k] += next - from[i - radius].parts[k];
            }
        }
    }
};

/// Up to sixteen neighbouring lines of channels. At each of `count` places, `step` bytes apart, they are `groups`
/// groups of `size` bytes that lie `across` bytes apart.
template <int size> struct Strip {
    uchar* first;
    int count;
    qsizetype step;
    int groups;
    qsizetype across;

    void read(int i, Lanes& lanes) const
    {
        Words bytes{};
        for (int k = 0; k < groups; ++k)
            std::memcpy(reinterpret_cast<uchar*>(&bytes) + k * size, first + i * step + k * across, size);
        lanes.read(bytes);
    }
    void write(int i, const Lanes& lanes) const
    {
        const Words bytes = lanes.bytes();
        for (int k = 0; k < groups; ++k)
            std::memcpy(first + i * step + k * across, reinterpret_cast<const uchar*>(&bytes) + k * size, size);
    }
};

template <int size> WITH_AVX2 void blur(const Strip<size>& strip, const Box& box)
{
    const int reach = box.reach();
    const int margin = 3 * reach;
    thread_local std::vector<Lanes> buffers[2];
    for (auto& buffer : buffers)
        buffer.assign(strip.count + 2 * margin, {});
    Lanes* const a = buffers[0].data() + margin;
    Lanes* const b = buffers[1].data() + margin;

    for (int i = 0; i < strip.count; ++i)
        strip.read(i, a[i]);
    box.pass(a, b, -2 * reach, strip.count + 2 * reach);
    box.pass(b, a, -reach, strip.count + reach);
    box.pass(a, b, 0, strip.count);
    for (int i = 0; i < strip.count; ++i)
        strip.write(i, b[i]);
}

}

void softBlur(QImage& image, double sigma)
{
    const bool alphaOnly = image.format() == QImage::Format_Alpha8;
    require(alphaOnly || image.format() == QImage::Format_ARGB32_Premultiplied, "softBlur: unknown picture format");
    if (image.isNull() || sigma <= 0.05)
        return;

    const Box box(sigma);
    uchar* const bits = image.bits();
    const qsizetype line = image.bytesPerLine();

    const bool small = image.width() * image.height() < 256 * 256;
    const auto forEachStrip = [small](int lines, int linesAtOnce, const std::function<void(int, int)>& blurLines) {
        const int strips = (lines + linesAtOnce - 1) / linesAtOnce;
        const auto part = [&](int i) { blurLines(i * linesAtOnce, std::min(linesAtOnce, lines - i * linesAtOnce)); };
        if (!small)
            return inParallel(strips, part);
        for (int i = 0; i < strips; ++i)
            part(i);
    };
    forEachStrip(image.height(), alphaOnly ? 16 : 4, [&](int y, int count) {
        uchar* const first = bits + y * line;
        if (alphaOnly)
            blur(Strip<1>{first, image.width(), 1, count, line}, box);
        else
            blur(Strip<4>{first, image.width(), 4, count, line}, box);
    });
    forEachStrip(image.width() * (alphaOnly ? 1 : 4), 16, [&](int x, int count) {
        if (count == 16)
            blur(Strip<16>{bits + x, image.height(), line, 1, 0}, box);
        else
            blur(Strip<1>{bits + x, image.height(), line, count, 1}, box);
    });
}

}
