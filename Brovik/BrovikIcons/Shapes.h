#pragma once

#include "BrovikIconsModel/Surroundings.h"
#include "Graphics/CGContext.h"

/// What the drawings of icons have in common.
namespace BrovikKit::Icons {

/// Restores the context's settings when it goes.
class Saved {
public:
    explicit Saved(CGContext& context)
        : m_context(context)
    {
        m_context.save();
    }
    ~Saved() { m_context.restore(); }
    Saved(const Saved&) = delete;
    Saved& operator=(const Saved&) = delete;

private:
    CGContext& m_context;
};

void fill(CGContext& context, const CGPath& path, const Tone& tone);
void stroke(CGContext& context, const CGPath& path, const Tone& tone, double width);
/// From the top to the bottom of `box`, within `path`.
void fill(CGContext& context, const CGPath& path, const CGRect& box, const Tone& top, const Tone& bottom);

/// A closed shape with round corners. Where neighbours leave too little of the edge between them, both are smaller.
CGPath roundedPolygon(std::span<const CGPoint> corners, double radius);

/// The glyph's unit square becomes `box`.
void draw(CGContext& context, const File::Glyph& glyph, const CGRect& box, const Tone& ink);

}
