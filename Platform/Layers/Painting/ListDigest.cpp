/*
 * Boils a display list down to two 64-bit numbers by feeding all it visits, word by word, into one
 * running state. The overloads of `add` break each value into smaller ones until only words
 * remain, and groups lead back to the overload for lists, so nesting is followed to its end. The
 * order of the calls is part of the result.
 */
#include "Layers/Painting/ListDigest.h"

#include <bit>

namespace Platform {

ListDigest::ListDigest(const DisplayList& list)
{
    add(list);
}

void ListDigest::add(std::uint64_t word)
{
    // Multiplying carries bits only upwards, so the shift afterwards brings the high ones down
    // again. The two halves take in the word differently, one by xor and one by sum, so that they
    // don't collide together.
    high = (high ^ word) * 0xff51afd7ed558ccd;
    high ^= high >> 32;
    low = (low + word) * 0xc4ceb9fe1a85ec53;
    low ^= low >> 29;
}

void ListDigest::add(double number)
{
    add(std::bit_cast<std::uint64_t>(number));
}

void ListDigest::add(const CGColor& color)
{
    for (const double part : {color.red, color.green, color.blue, color.alpha})
        add(part);
}

void ListDigest::add(const QTransform& t)
{
    for (const double part : {t.m11(), t.m12(), t.m13(), t.m21(), t.m22(), t.m23(), t.m31(), t.m32(), t.m33()})
        add(part);
}

void ListDigest::add(const Outline& outline)
{
    add(std::uint64_t(outline.rule));
    add(std::uint64_t(outline.edges.size()));
    for (const Outline::Edge& edge : outline.edges) {
        // Four floats are 16 bytes, so an edge fits exactly into two words.
        const auto [from, to] = std::bit_cast<std::array<std::uint64_t, 2>>(edge);
        add(from);
        add(to);
    }
}

void ListDigest::add(const PaintedShape& shape)
{
    add(shape.outline);
    add(shape.opacity);
    // The shift frees the lowest bit for the flag. The cast is needed as well: a plain int would
    // fit the overloads for words and for doubles equally, and not compile.
    add(std::uint64_t(shape.blend) << 1 | shape.isOnWholePixels);
    if (const auto* color = std::get_if<CGColor>(&shape.paint)) {
        add(*color);
    } else if (const auto* gradient = std::get_if<GradientPaint>(&shape.paint)) {
        add(gradient->toGradient);
        add(std::uint64_t(gradient->isRadial));
        // Taken from the colours themselves and not from the pointer, so that tables made
        // separately with the same colours agree.
        add(std::uint64_t(qHashBits(gradient->colors->data(), gradient->colors->size() * sizeof(QRgb), 1)));
    } else if (const auto* checker = std::get_if<CheckerPaint>(&shape.paint)) {
        add(checker->color);
        add(checker->toSquares);
    } else {
        const auto& picture = std::get<PicturePaint>(shape.paint);
        add(picture.picture.identity());
        add(picture.smaller.identity());
        add(picture.share);
        add(picture.toPicture);
        add(std::uint64_t(picture.isSmooth));
        add(picture.tint);
    }
}

void ListDigest::add(const PaintedGroup& group)
{
    add(group.origin.x);
    add(group.origin.y);
    add(group.opacity);
    add(std::uint64_t(group.fadesInParts) << 1 | group.isMixture);
    if (group.clip)
        add(*group.clip);
    if (group.mask)
        add(*group.mask);
    // Goes back to the overload for lists, and so do masks; `content` must not be null.
    add(*group.content);
}

void ListDigest::add(const PaintedParticles& particles)
{
    // The first size stands for the smaller ones made from it, so `sizes` must not be empty.
    add(particles.sizes.front().identity());
    add(std::uint64_t(particles.blend));
    for (const auto& [center, across, down, tint] : particles.particles) {
        for (const CGPoint& point : {center, across, down}) {
            add(point.x);
            add(point.y);
        }
        add(tint);
    }
}

void ListDigest::add(const DisplayList& list)
{
    add(std::uint64_t(list.items.size()));
    for (const DisplayList::Item& item : list.items) {
        add(std::uint64_t(item.what.index()));
        std::visit([this](const auto& what) { add(what); }, item.what);
    }
}

}
