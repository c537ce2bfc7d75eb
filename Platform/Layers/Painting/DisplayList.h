#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/CGImage.h"
#include "Layers/Painting/Outline.h"
#include "Layers/Painting/Rows/ColorTable.h"
#include "Layers/Painting/Rows/Pixels.h"

#include <optional>
#include <variant>

namespace Platform {

struct DisplayList;

struct GradientPaint {
    std::shared_ptr<const ColorTable> colors{};
    /// From the list's pixels to where a linear gradient runs from x = 0 to 1, and a radial one from the centre to the
    /// circle of radius 1.
    QTransform toGradient{};
    bool isRadial = false;

    bool operator==(const GradientPaint&) const = default;
};

struct PicturePaint {
    CGImage picture{};
    CGImage smaller{}; ///< the same at half the size, of which `share` is mixed in; or none
    double share = 0;
    QTransform toPicture{}; ///< from the list's pixels to those of `picture`
    bool isSmooth = true;
    CGColor tint = CGColor::white(); ///< multiplied with the picture

    bool operator==(const PicturePaint&) const = default;
};

struct CheckerPaint {
    CGColor color{};
    QTransform toSquares{}; ///< from the list's pixels to where a square of the colour runs from (0, 0) to (1, 1)

    bool operator==(const CheckerPaint&) const = default;
};

using Paint = std::variant<CGColor, GradientPaint, PicturePaint, CheckerPaint>;

/// An area filled with something.
struct PaintedShape {
    Outline outline{};
    Paint paint{};
    double opacity = 1;
    Pixels::Blend blend = Pixels::Blend::over;
    /// Moved by less than a pixel, so that its box begins on a whole one.
    bool isOnWholePixels = false;

    bool operator==(const PaintedShape&) const = default;
    /// Whether it hides what lies inside its outline, behind one colour.
    bool isSolid() const;
};

/// Things that belong together. With an opacity, a clip or a mask they become one picture first, unless that looks the
/// same.
struct PaintedGroup {
    std::shared_ptr<const DisplayList> content{};
    CGPoint origin{}; ///< where the content's origin lies in the list that holds the group
    double opacity = 1;
    std::optional<Outline> clip{}; ///< in the content's coordinates
    std::shared_ptr<const DisplayList> mask{}; ///< whose alpha counts; in the content's coordinates too
    bool fadesInParts = false;
    bool isMixture = false; ///< each item adds itself to those below instead of covering them

    bool operator==(const PaintedGroup& other) const;
    /// The part of `area` in which something of it may show, with its content at `placement`.
    PixelRect visiblePart(const Placement& placement, const PixelRect& area) const;
};

/// Pictures that fly about, each around its own middle.
struct PaintedParticles {
    struct Particle {
        CGPoint center{};
        CGPoint acrossPicture{}; ///< from its left edge to its right one
        CGPoint downPicture{};
        CGColor tint{};

        bool operator==(const Particle&) const = default;
    };
    std::vector<CGImage> sizes{}; ///< the picture, and smaller ones as far as they are needed, each half the one before
    std::vector<Particle> particles{};
    Pixels::Blend blend = Pixels::Blend::over;

    bool operator==(const PaintedParticles&) const = default;
};

/// What a frame consists of: things to paint, one above the other, in pixels with y down. Depends on no layer.
struct DisplayList {
    struct Item {
        CGRect box{};
        std::variant<PaintedShape, PaintedGroup, PaintedParticles> what{};

        bool operator==(const Item&) const = default;
        /// Whether it covers all of `area` with one opaque colour.
        bool coversAll(const Placement& placement, const PixelRect& area) const;
    };
    std::vector<Item> items{};
    CGRect box = CGRect::null();

    bool operator==(const DisplayList&) const = default;
    void add(PaintedShape shape);
    void add(PaintedGroup group);
    void add(PaintedParticles particles);
    /// Whether nothing in it lies above anything else, so that it fades the same in parts and as one picture.
    bool isFlat() const;
};

/// Pixels in memory that stand for the part `area` of a picture.
struct Canvas {
    QRgb* pixels = nullptr;
    std::ptrdiff_t stride = 0; ///< in pixels
    PixelRect area{};

    /// The whole of `image`, which has 32 bits a pixel, as `area` of something.
    Canvas(QImage& image, const PixelRect& area);
    Canvas(QRgb* pixels, std::ptrdiff_t stride, const PixelRect& area)
        : pixels(pixels)
        , stride(stride)
        , area(area)
    {
    }
    Canvas part(const PixelRect& rect) const { return {at(rect.left, rect.top), stride, rect}; }
    QRgb* at(int x, int y) const { return pixels + (y - area.top) * stride + (x - area.left); }
    /// `color` is opaque, or 0.
    void clear(QRgb color) const;
};

/// How things go down on a canvas.
struct Ink {
    double opacity = 1;
    Pixels::Blend blend = Pixels::Blend::over;

    /// The same for one of several things.
    Ink with(double part, Pixels::Blend own = Pixels::Blend::over) const
    {
        return {opacity * part, blend == Pixels::Blend::over ? own : blend};
    }
};

/// The late pictures in `area` that nobody has looked at yet.
void findLatePictures(
    const DisplayList& list, const Placement& placement, const PixelRect& area, std::vector<CGImage>& pictures);

/// Paints each item with `ink` on the calling thread, over what `canvas` holds.
void paint(const DisplayList& list, const Placement& placement, const Canvas& canvas, Ink ink = {});
void paint(const DisplayList::Item& item, const Placement& placement, const Canvas& canvas, Ink ink = {});

}
