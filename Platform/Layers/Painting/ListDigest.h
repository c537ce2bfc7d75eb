#pragma once

#include "Layers/Painting/DisplayList.h"

namespace Platform {

/// A number of 128 bits that stands for a list: equal lists have the same one, and others practically never do. It
/// keeps nothing of the list alive.
struct ListDigest {
    std::uint64_t high = 0x9e3779b97f4a7c15;
    std::uint64_t low = 0xd1b54a32d192ed03;

    explicit ListDigest(const DisplayList& list);
    bool operator==(const ListDigest&) const = default;

private:
    void add(std::uint64_t word);
    void add(double number);
    void add(const CGColor& color);
    void add(const QTransform& transform);
    void add(const Outline& outline);
    void add(const PaintedShape& shape);
    void add(const PaintedGroup& group);
    void add(const PaintedParticles& particles);
    void add(const DisplayList& list);
};

}
