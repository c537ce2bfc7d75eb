#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/CGGradient.h"
#include "Graphics/CGImage.h"
#include "Graphics/CGPath.h"
#include "Graphics/Text.h"

#include <functional>
#include <memory>
#include <optional>

class QRegion;
typedef struct _cairo cairo_t;

/// `sourceAtop` colours only what is there; `destinationIn` keeps of that only what lies under the new.
enum class BlendMode {
    normal,
    multiply,
    screen,
    overlay,
    darken,
    lighten,
    plusLighter,
    copy,
    clear,
    sourceAtop,
    destinationIn
};
enum class Interpolation { none, linear, high };

/// Whether a gradient's first and last colour go on beyond its ends.
struct GradientExtend {
    bool before = false;
    bool after = false;
};

/// Draws into a bitmap or a page; what draws does not know which. The origin lies at the bottom left with y up, unless
/// the target says otherwise, and pictures and text stand upright either way. Colours, lines and the rest keep their
/// setting until `restore` brings back that of the last `save`.
class CGContext {
public:
    /// Draws with `draw` into a transparent bitmap of `size` points at `scale` pixels a point (sizes rounded up).
    static CGImage picture(
        CGSize size, double scale, const std::function<void(CGContext&)>& draw, bool flipped = false);
    /// The same, drawn when somebody first looks at the pixels, and on their thread.
    static CGImage latePicture(CGSize size, double scale, std::function<void(CGContext&)> draw, bool flipped = false);

    /// Draws with y down into pixels that are there already, premultiplied or opaque, and only within `clip`. The
    /// context's origin lies at pixel `corner`.
    static void drawInto(QImage& pixels, const QRegion& clip, QPoint corner, CGSize size, double scale,
        const std::function<void(CGContext&)>& draw);

    /// For the makers of targets: draws on `target`, whose user space lies at the top left with y down, over `size`.
    CGContext(cairo_t* target, CGSize size, bool flipped = false);
    ~CGContext();
    CGContext(const CGContext&) = delete;
    CGContext& operator=(const CGContext&) = delete;

    CGSize size() const;
    /// Whether y runs down, as in views of the framework.
    bool isFlipped() const;
    /// From the current coordinates to those at the beginning.
    CGAffineTransform transform() const;

    void save();
    void restore();
    void concat(const CGAffineTransform& transform);
    void translate(double x, double y) { concat(CGAffineTransform::translation(x, y)); }
    void scale(double x, double y) { concat(CGAffineTransform::scale(x, y)); }
    void rotate(double angle) { concat(CGAffineTransform::rotation(angle)); }

    void setFill(const CGColor& color);
    void setStroke(const CGColor& color);
    void setLine(const LineStyle& style);
    void setAlpha(double alpha);
    void setBlendMode(BlendMode mode);
    void setAntialias(bool on);
    void setInterpolation(Interpolation quality);
    /// Of all that is drawn from now on. Offset and blur are in the base space (y up), whatever the transform; the blur
    /// reaches about as far as `blur`. No colour turns it off.
    void setShadow(CGSize offset, double blur, std::optional<CGColor> color);

    void fill(const CGPath& path, FillRule rule = FillRule::winding);
    void fill(const CGRect& rect);
    void fillEllipse(const CGRect& rect);
    void stroke(const CGPath& path);
    void stroke(const CGRect& rect);
    void strokeEllipse(const CGRect& rect);
    void strokeLine(CGPoint from, CGPoint to);
    void clear(const CGRect& rect);

    void clip(const CGPath& path, FillRule rule = FillRule::winding);
    void clip(const CGRect& rect);
    /// Around all that can still be drawn on, in the current coordinates.
    CGRect clipBox() const;

    void drawLinearGradient(const CGGradient& gradient, CGPoint from, CGPoint to, GradientExtend extend = {});
    void drawRadialGradient(const CGGradient& gradient, CGPoint from, double fromRadius, CGPoint to, double toRadius,
        GradientExtend extend = {});

    void draw(const CGImage& image, const CGRect& rect);
    /// One line of text, its baseline starting at `baseline`.
    void draw(const Platform::StyledText& line, CGPoint baseline);
    /// Text wrapped into `box` from its top edge; see `layoutText`.
    void draw(const Platform::TextLayout& text, const CGRect& box);

    /// What `draw` draws is put down as one picture, with the alpha, shadow and blend mode that are set now.
    void asOne(const std::function<void()>& draw);

private:
    struct State;
    std::unique_ptr<State> m_state;
};
