/*
 * Does the work of Pixels, and reads gradients and pictures, eight pixels at a time with AVX2.
 * Each function passes its work to alongRow, which calls it from left to right with pieces that
 * know how to read and write themselves, so that the end of a row needs no loop of its own.
 * Channels are widened to 16 bits, multiplied and packed again. For pictures, Spots turns a course
 * into pixels and parts, and readPicture picks the quickest of three ways that mix in the same
 * order.
 */
#include "Layers/Painting/Rows/Wide.h"

#ifdef __x86_64__

#include <immintrin.h>

bool Platform::Wide::isOn = (__builtin_cpu_init(), __builtin_cpu_supports("avx2"));

#pragma GCC target("avx2")

namespace Platform::Wide {

namespace {

/// Eight pixels, or a number for each. Channels are worked on as 16 bits, the even ones and the odd ones apart.
using Eight = __m256i;

Eight each(int number)
{
    return _mm256_set1_epi32(number);
}

Eight load(const QRgb* pixels)
{
    return _mm256_loadu_si256(reinterpret_cast<const Eight*>(pixels));
}

/// The pixels at eight places, and those to their right.
struct Neighbours {
    Eight left;
    Eight right;
};

/// Loading them in pairs is much quicker than gathering them.
[[gnu::always_inline]] inline Neighbours neighbours(const QRgb* pixels, Eight places)
{
    // Two pixels are read at each place, so a place must never be the last pixel of the memory.
    alignas(Eight) int at[lanes];
    _mm256_store_si256(reinterpret_cast<Eight*>(at), places);
    const auto pair = [&](int i) { return _mm_loadu_si64(pixels + at[i]); };
    const auto twoPairs = [&](int i) { return _mm_castsi128_ps(_mm_unpacklo_epi64(pair(i), pair(i + 1))); };
    // The shuffles below work within each half of 128 bits. With pairs 0, 1, 4, 5 in one and 2, 3,
    // 6, 7 in the other, the results come out in order from 0 to 7.
    const __m256 first = _mm256_setr_m128(twoPairs(0), twoPairs(4)),
                 second = _mm256_setr_m128(twoPairs(2), twoPairs(6));
    return {_mm256_castps_si256(_mm256_shuffle_ps(first, second, _MM_SHUFFLE(2, 0, 2, 0))),
        _mm256_castps_si256(_mm256_shuffle_ps(first, second, _MM_SHUFFLE(3, 1, 3, 1)))};
}

/// Eight pixels of a row, and the fewer ones at its end.
struct Whole {
    std::ptrdiff_t start;

    Eight read(const QRgb* row) const { return load(row + start); }
    void write(QRgb* row, Eight pixels) const { _mm256_storeu_si256(reinterpret_cast<Eight*>(row + start), pixels); }
};
struct Rest {
    std::ptrdiff_t start;
    // All bits set in each lane that belongs to the row. The other lanes are read as 0 and their
    // memory is left alone.
    Eight isInside;

    Eight read(const QRgb* row) const
    {
        return _mm256_maskload_epi32(reinterpret_cast<const int*>(row + start), isInside);
    }
    void write(QRgb* row, Eight pixels) const
    {
        _mm256_maskstore_epi32(reinterpret_cast<int*>(row + start), isInside, pixels);
    }
};

template <class Work> [[gnu::always_inline]] inline void alongRow(std::ptrdiff_t count, const Work& work)
{
    std::ptrdiff_t start = 0;
    // A count of 19 gives whole pieces at 0 and 8 and a rest at 16 with lanes 0 to 2 inside.
    // Callers that carry sums or places from piece to piece rely on this order.
    for (; start + lanes <= count; start += lanes)
        work(Whole{start});
    if (start < count)
        work(Rest{start, _mm256_cmpgt_epi32(each(int(count - start)), _mm256_setr_epi32(0, 1, 2, 3, 4, 5, 6, 7))});
}

/// So is most of a text.
bool isClear(Eight pixels)
{
    return _mm256_testz_si256(pixels, pixels);
}

Eight even(Eight pixels)
{
    // Blue and red; odd gives green and alpha.
    return pixels & _mm256_set1_epi16(255);
}

Eight odd(Eight pixels)
{
    return _mm256_srli_epi16(pixels, 8);
}

/// A number for each pixel, as one for each of its channels.
Eight forChannels(Eight numbers)
{
    // The numbers must fit in 16 bits: 5 becomes 0x00050005.
    return numbers | _mm256_slli_epi32(numbers, 16);
}

Eight alphas(Eight pixels)
{
    // An index with its top bit set yields 0, so each alpha stands alone in 16 bits, once for the
    // even and once for the odd channel.
    constexpr char none = -1;
    return _mm256_shuffle_epi8(pixels,
        _mm256_broadcastsi128_si256(
            _mm_setr_epi8(3, none, 3, none, 7, none, 7, none, 11, none, 11, none, 15, none, 15, none)));
}

Eight product(Eight a, Eight b)
{
    // The same as Pixels::product, since multiplying by 257 and dropping 16 bits equals (both +
    // (both >> 8)) >> 8. The largest value, 255 * 255 + 128 = 65153, fits only without a sign,
    // hence the unsigned multiplication. For 200 and 128 the result is 100.
    const Eight both = _mm256_add_epi16(_mm256_mullo_epi16(a, b), _mm256_set1_epi16(128));
    return _mm256_mulhi_epu16(both, _mm256_set1_epi16(257));
}

Eight scaled(Eight pixels, Eight evenParts, Eight oddParts)
{
    return product(even(pixels), evenParts) | _mm256_slli_epi16(product(odd(pixels), oddParts), 8);
}

Eight scaled(Eight pixels, Eight parts)
{
    return scaled(pixels, parts, parts);
}

Eight blended(Eight top, Eight below, Pixels::Blend blend)
{
    // Inverting top turns its alpha into 255 - alpha. Adding whole pixels carries nothing into the
    // next channel as long as both are premultiplied.
    return blend == Pixels::Blend::add ? _mm256_adds_epu8(top, below)
                                       : _mm256_add_epi32(top, scaled(below, alphas(~top)));
}

Eight mixed(Eight from, Eight to, Eight parts)
{
    // Parts go from 0 to 256, both included, and 255 * 256 still fits in 16 bits. A quarter of the
    // way from 100 to 200 is (100 * 192 + 200 * 64) >> 8 = 125.
    const Eight rest = _mm256_sub_epi16(_mm256_set1_epi16(256), parts);
    const Eight evens = _mm256_add_epi16(_mm256_mullo_epi16(even(from), rest), _mm256_mullo_epi16(even(to), parts));
    const Eight odds = _mm256_add_epi16(_mm256_mullo_epi16(odd(from), rest), _mm256_mullo_epi16(odd(to), parts));
    return odd(evens) | (odds & _mm256_set1_epi16(short(0xff00)));
}

/// Places along one axis of a picture, eight after eight.
class Spots {
public:
    // Places have 32 bits of fraction and need 64 bits each, so the even and the odd lanes are
    // kept in two vectors. The last pixel that may be read is given by last.
    Spots(PictureReader::Course course, int last)
        : m_evens(_mm256_setr_epi64x(course.at(0), course.at(2), course.at(4), course.at(6)))
        , m_odds(_mm256_add_epi64(m_evens, _mm256_set1_epi64x(course.step)))
        , m_step(_mm256_set1_epi64x(lanes * course.step))
        , m_last(last)
    {
    }

    struct Next {
        Eight pixels; ///< at or before the places
        Eight parts; ///< of 256, from there to the next, for each channel
    };
    Next next()
    {
        // Keeps bits 24 to 55 of each place, which is 8 bits of fraction, and interleaves both
        // vectors into the order 0 to 7. Negative places keep their sign.
        Eight places = _mm256_blend_epi32(_mm256_srli_epi64(m_evens, 24), _mm256_slli_epi64(m_odds, 8), 0xaa);
        places = _mm256_min_epi32(_mm256_max_epi32(places, Eight{}), each(m_last << 8));
        m_evens = _mm256_add_epi64(m_evens, m_step);
        m_odds = _mm256_add_epi64(m_odds, m_step);
        // Stops one pixel early so that the next one still exists. With a last pixel of 9, place 9
        // becomes pixel 8 and part 256, which is wholly pixel 9.
        const Eight pixels = _mm256_min_epi32(_mm256_srli_epi32(places, 8), each(m_last - 1));
        return {pixels, forChannels(_mm256_sub_epi32(places, _mm256_slli_epi32(pixels, 8)))};
    }

private:
    // Stepped at full precision; rounding to 256ths happens only in what next returns, so it does
    // not add up.
    Eight m_evens;
    Eight m_odds;
    Eight m_step;
    int m_last;
};

// Bounds the buffer in readEnlarged, so readPicture checks the length of a row before it goes
// there.
constexpr int longestEnlarged = 256;

/// Along a line of the picture, in steps so short that eight places lie between eight neighbours. The two rows are
/// mixed first, for they have fewer pixels.
void readEnlarged(const PictureReader::Source& source, PictureReader::Course x, Spots::Next row, std::span<QRgb> colors)
{
    const auto columnAt = [&](std::ptrdiff_t i) { return std::clamp(int(x.at(i) >> 32), 0, source.right - 1); };
    // All pixels from the first left neighbour to the last right one. Eight places from 2 on in
    // steps of 0.5 end at 5.5, so columns 2 to 6 are needed, 5 + 2 - 2 = 5 of them.
    const int first = columnAt(0), count = columnAt(std::ssize(colors) - 1) + 2 - first;
    const QRgb* const upper = source.pixels + _mm256_cvtsi256_si32(row.pixels) * source.stride + first;
    const QRgb* const lower = upper + source.stride;
    // The extra lanes make room for full eights that are written and loaded past the end of the
    // line.
    QRgb line[longestEnlarged + 2 * lanes];
    Eight any{};
    alongRow(count, [&](auto piece) {
        const Eight both = mixed(piece.read(upper), piece.read(lower), row.parts);
        Whole{piece.start}.write(line, both);
        any |= both;
    });
    if (isClear(any)) {
        std::memset(colors.data(), 0, colors.size_bytes());
        return;
    }

    Spots columns(x, source.right);
    QRgb* const result = colors.data();
    alongRow(std::ssize(colors), [&](auto piece) {
        const auto [pixels, across] = columns.next();
        const int from = _mm256_cvtsi256_si32(pixels);
        // As steps are never negative, the first place has the leftmost pixel. The eight places
        // span at most 6 pixels, so left is at most 6 and right at most 7, both within near.
        const Eight near = load(line + (from - first));
        const Eight left = _mm256_sub_epi32(pixels, each(from)), right = _mm256_add_epi32(left, each(1));
        piece.write(
            result, mixed(_mm256_permutevar8x32_epi32(near, left), _mm256_permutevar8x32_epi32(near, right), across));
    });
}

/// The same for a picture at its own size that lies between pixels: a shadow or a text in motion. `next` is 1, or 0
/// where only rows have to be mixed.
void readShifted(const QRgb* upper, const QRgb* lower, int next, Eight across, Eight down, std::span<QRgb> colors)
{
    // Without next, the column to the right is not touched: a row may end exactly on the last
    // column, where there is none.
    alongRow(std::ssize(colors), [&](auto piece) {
        const Eight left = mixed(piece.read(upper), piece.read(lower), down);
        piece.write(colors.data(),
            next ? mixed(left, mixed(piece.read(upper + 1), piece.read(lower + 1), down), across) : left);
    });
}

}

void fill(QRgb* row, int count, QRgb color, Pixels::Blend blend)
{
    const Eight top = each(int(color));
    if (blend == Pixels::Blend::over && qAlpha(color) == 255)
        alongRow(count, [&](auto piece) { piece.write(row, top); });
    else
        alongRow(count, [&](auto piece) { piece.write(row, blended(top, piece.read(row), blend)); });
}

void cover(QRgb* row, std::span<float> steps, QRgb color, Pixels::Blend blend)
{
    constexpr int one = 1 << Pixels::stepBits;
    // The steps are read as plain bits so that the pieces can be used for them. Lanes past the end
    // come as 0, which is 0 as a float too.
    QRgb* const bits = reinterpret_cast<QRgb*>(steps.data());
    Eight before = each(0);
    alongRow(std::ssize(steps), [&](auto eight) {
        Eight sums = _mm256_cvtps_epi32(_mm256_castsi256_ps(eight.read(bits)) * float(one));
        eight.write(bits, each(0));
        // Eight steps of 1 become 1, 2, 2, 2 in each half, and 1, 2, 3, 4 after the next line.
        sums = _mm256_add_epi32(sums, _mm256_slli_si256(sums, 4)); // within each half
        sums = _mm256_add_epi32(sums, _mm256_slli_si256(sums, 8));
        // The last sum of each half in all its lanes. The permutation below moves that of the
        // lower half to the upper one and puts 0 in the lower, so 1, 2, 3, 4 there becomes 5, 6,
        // 7, 8.
        const Eight halves = _mm256_shuffle_epi32(sums, 0xff);
        sums = _mm256_add_epi32(_mm256_add_epi32(sums, _mm256_permute2x128_si256(halves, halves, 0x08)), before);
        // Carries the sum up to here into the next eight pixels.
        before = _mm256_permutevar8x32_epi32(sums, each(lanes - 1));
        const Eight covered = _mm256_min_epu32(_mm256_abs_epi32(sums), each(one));
        const Eight parts = _mm256_srli_epi32(
            _mm256_add_epi32(_mm256_mullo_epi32(covered, each(255)), each(one / 2)), Pixels::stepBits);
        eight.write(row, blended(scaled(each(color), forChannels(parts)), eight.read(row), blend));
    });
}

void draw(QRgb* row, std::span<const QRgb> top, unsigned part, Pixels::Blend blend)
{
    const Eight parts = _mm256_set1_epi16(short(part));
    alongRow(std::ssize(top), [&](auto piece) {
        const Eight pixels = piece.read(top.data());
        // A pixel that is all 0 changes nothing in either blend, so the row is neither read nor
        // written.
        if (!isClear(pixels))
            piece.write(row, blended(part == 255 ? pixels : scaled(pixels, parts), piece.read(row), blend));
    });
}

void mask(QRgb* row, std::span<const QRgb> mask)
{
    alongRow(std::ssize(mask),
        [&](auto piece) { piece.write(row, scaled(piece.read(row), alphas(piece.read(mask.data())))); });
}

void tint(std::span<QRgb> row, QRgb color)
{
    // The factors differ by channel: blue and red for the even ones, green and alpha for the odd
    // ones.
    const Eight evens = even(each(int(color))), odds = odd(each(int(color)));
    alongRow(
        std::ssize(row), [&](auto piece) { piece.write(row.data(), scaled(piece.read(row.data()), evens, odds)); });
}

void mix(std::span<QRgb> row, const QRgb* others, unsigned part)
{
    const Eight parts = _mm256_set1_epi16(short(part));
    alongRow(std::ssize(row),
        [&](auto piece) { piece.write(row.data(), mixed(piece.read(row.data()), piece.read(others), parts)); });
}

void readGradient(GradientRows::Line line, std::span<const QRgb> table, int x, std::span<QRgb> colors)
{
    const float last = table.size() - 1;
    alongRow(std::ssize(colors), [&](auto piece) {
        // Taken at the centres of the pixels.
        const __m256 place = _mm256_setr_ps(0, 1, 2, 3, 4, 5, 6, 7) + (float(x + piece.start) + 0.5f);
        __m256 way = line.startX + line.stepX * place;
        if (line.isRadial) {
            const __m256 down = line.startY + line.stepY * place;
            way = _mm256_sqrt_ps(way * way + down * down);
        }
        // The divisor is kept from falling below the horizon.
        if (!line.isAffine)
            way /= _mm256_max_ps(line.startW + line.stepW * place, _mm256_set1_ps(line.horizon));
        // Rounds to the nearest entry: with 256 entries, 0.25 gives 64.25 and so entry 64. Zero
        // must stay the second operand of the maximum, which is what comes out if the first is not
        // a number.
        way = _mm256_min_ps(_mm256_max_ps(way * last + 0.5f, __m256{}), _mm256_set1_ps(last));
        // The places in the table are stored in the colours themselves for now, and the loop below
        // replaces them.
        piece.write(colors.data(), _mm256_cvttps_epi32(way));
    });
#pragma GCC unroll 8
    for (QRgb& place : colors) // one by one is faster than the instruction that gathers
        place = table[place];
}

void readPicture(
    const PictureReader::Source& source, PictureReader::Course x, PictureReader::Course y, std::span<QRgb> colors)
{
    constexpr auto pixel = PictureReader::Part(PictureReader::one);
    Spots columns(x, source.right), rows(y, source.bottom);
    // One pixel per step, along one row and within the picture: all columns share the same parts,
    // so whole pieces can be loaded without looking up places.
    if (y.step == 0 && x.step == pixel && x.start >= 0 && x.at(std::ssize(colors) - 1) <= source.right * pixel) {
        const Spots::Next row = rows.next();
        const QRgb* const upper = source.pixels + _mm256_cvtsi256_si32(row.pixels) * source.stride + x.start / pixel;
        // The fraction in 256ths: a start at 5.25 gives 64.
        const int across = x.start % pixel >> 24;
        return readShifted(upper, upper + source.stride, across > 0, _mm256_set1_epi16(across), row.parts, colors);
    }
    // Seven steps may cover no more than six pixels, so that left and right neighbours fit in one
    // load of eight.
    if (y.step == 0 && x.step >= 0 && x.step * (lanes - 1) <= (lanes - 2) * pixel
        && std::ssize(colors) <= longestEnlarged)
        return readEnlarged(source, x, rows.next(), colors);

    alongRow(std::ssize(colors), [&](auto piece) {
        const auto [column, across] = columns.next();
        const auto [row, down] = rows.next();
        // The stride counts pixels, not bytes. The place is a 32-bit number, so the whole picture
        // has to fit in that.
        const Eight at = _mm256_add_epi32(_mm256_mullo_epi32(row, each(int(source.stride))), column);
        const Neighbours upper = neighbours(source.pixels, at), lower = neighbours(source.pixels + source.stride, at);
        if (isClear(upper.left | upper.right | lower.left | lower.right))
            return piece.write(colors.data(), Eight{});
        // Down first, then across, as in the two quicker ways. Each mixing drops a fraction, so
        // another order could give other colours.
        piece.write(
            colors.data(), mixed(mixed(upper.left, lower.left, down), mixed(upper.right, lower.right, down), across));
    });
}

}

#endif
