/*
 * Draws shapes, pictures, gradients and text through Cairo. Setters change the top entry of a
 * stack of settings, while transforms and clips go to Cairo at once. A drawing call works out a
 * box in the current coordinates and hands it with a lambda to `State::put`, which casts the
 * shadow, sets blend mode and antialiasing, and runs the lambda between a Cairo save and restore.
 * The settings and Cairo's own stack must move in step, so `save` and `restore` touch both.
 * `State::drawn` gathers the boxes in pixels, from which `asOne` learns how far its group reaches.
 */
#include "Graphics/CGContext.h"

#include "Core/Fatal.h"
#include "Graphics/CairoImage.h"
#include "Graphics/SoftBlur.h"
#include "Graphics/Typesetting/TextGlyphs.h"

#include <QCryptographicHash>
#include <QRegion>
#include <cairo.h>

namespace {

// Offset and blur stay in base units; `castShadow` turns them into pixels with `base` alone, so
// the current transform does not change them.
struct Shadow {
    CGSize offset;
    double blur = 0;
    std::optional<CGColor> color;
};

// One level of what `save` copies and `restore` drops. The clip is not here, because Cairo keeps
// it in its own saved state.
struct Settings {
    // Leads to the coordinates at the beginning, without `base`. It may be collapsed, in which
    // case Cairo still has an earlier matrix.
    CGAffineTransform transform{};
    CGColor fill = CGColor::black();
    CGColor stroke = CGColor::black();
    LineStyle line{};
    double alpha = 1;
    BlendMode blendMode = BlendMode::normal;
    bool antialias = true;
    Interpolation interpolation = Interpolation::high;
    Shadow shadow{};
};

// Cairo's fields stand in the order xx, yx, xy, yy, x0, y0, which matches a, b, c, d, tx, ty one
// for one.
cairo_matrix_t toCairo(const CGAffineTransform& t)
{
    return {t.a, t.b, t.c, t.d, t.tx, t.ty};
}
CGAffineTransform fromCairo(const cairo_matrix_t& m)
{
    return {m.xx, m.yx, m.xy, m.yy, m.x0, m.y0};
}

cairo_operator_t toCairo(BlendMode mode)
{
    switch (mode) {
    case BlendMode::normal:
        return CAIRO_OPERATOR_OVER;
    case BlendMode::multiply:
        return CAIRO_OPERATOR_MULTIPLY;
    case BlendMode::screen:
        return CAIRO_OPERATOR_SCREEN;
    case BlendMode::overlay:
        return CAIRO_OPERATOR_OVERLAY;
    case BlendMode::darken:
        return CAIRO_OPERATOR_DARKEN;
    case BlendMode::lighten:
        return CAIRO_OPERATOR_LIGHTEN;
    case BlendMode::plusLighter:
        return CAIRO_OPERATOR_ADD;
    case BlendMode::copy:
        return CAIRO_OPERATOR_SOURCE;
    case BlendMode::clear:
        return CAIRO_OPERATOR_CLEAR;
    case BlendMode::sourceAtop:
        return CAIRO_OPERATOR_ATOP;
    case BlendMode::destinationIn:
        return CAIRO_OPERATOR_DEST_IN;
    }
    // Reached only with a value outside the enumeration, which then draws as normal.
    return CAIRO_OPERATOR_OVER;
}

void trace(cairo_t* cairo, const CGPath& path)
{
    // Cairo's path is not part of what `cairo_save` keeps, so whatever was left over must go
    // first.
    cairo_new_path(cairo);
    CGPoint current;
    for (std::size_t i = 0; i < path.count(); ++i) {
        const auto [verb, p] = path.element(i);
        switch (verb) {
        case CGPath::Verb::move:
            cairo_move_to(cairo, p[0].x, p[0].y);
            break;
        case CGPath::Verb::line:
            cairo_line_to(cairo, p[0].x, p[0].y);
            break;
        case CGPath::Verb::quad: {
            // Cairo knows only cubic curves. The same curve has its control points two thirds of
            // the way from each end to the single one: from (0, 0) by (3, 3) to (6, 0) they are
            // (2, 2) and (4, 2).
            const CGPoint a = current + (p[0] - current) * (2 / 3.0);
            const CGPoint b = p[1] + (p[0] - p[1]) * (2 / 3.0);
            cairo_curve_to(cairo, a.x, a.y, b.x, b.y, p[1].x, p[1].y);
            break;
        }
        case CGPath::Verb::cubic:
            cairo_curve_to(cairo, p[0].x, p[0].y, p[1].x, p[1].y, p[2].x, p[2].y);
            break;
        case CGPath::Verb::close:
            cairo_close_path(cairo);
            // Closing returns to the start of the subpath. A quad that follows directly would bend
            // from the wrong point if `current` stayed at the last segment's end.
            cairo_get_current_point(cairo, &current.x, &current.y);
            continue;
        }
        current = p.back();
    }
}

void setFillRule(cairo_t* cairo, FillRule rule)
{
    cairo_set_fill_rule(cairo, rule == FillRule::evenOdd ? CAIRO_FILL_RULE_EVEN_ODD : CAIRO_FILL_RULE_WINDING);
}

void setLineStyle(cairo_t* cairo, const LineStyle& style)
{
    // Cairo measures the width in the coordinates set when it strokes, so a scaled transform also
    // scales the pen.
    cairo_set_line_width(cairo, style.width);
    cairo_set_line_cap(cairo,
        style.cap == LineCap::butt        ? CAIRO_LINE_CAP_BUTT
            : style.cap == LineCap::round ? CAIRO_LINE_CAP_ROUND
                                          : CAIRO_LINE_CAP_SQUARE);
    cairo_set_line_join(cairo,
        style.join == LineJoin::miter       ? CAIRO_LINE_JOIN_MITER
            : style.join == LineJoin::round ? CAIRO_LINE_JOIN_ROUND
                                            : CAIRO_LINE_JOIN_BEVEL);
    cairo_set_miter_limit(cairo, style.miterLimit);
    if (style.isDashed())
        cairo_set_dash(cairo, style.dashes.data(), int(style.dashes.size()), style.dashPhase);
    else
        cairo_set_dash(cairo, nullptr, 0, 0);
}

// Cairo takes colours that are not premultiplied, as CGColor holds them, so the two alphas simply
// multiply: 0.5 and 0.5 give 0.25.
void setSource(cairo_t* cairo, const CGColor& color, double alpha)
{
    cairo_set_source_rgba(cairo, color.red, color.green, color.blue, color.alpha * alpha);
}

/// The picture as Cairo draws it; the pixels live as long as the surface.
cairo_surface_t* toCairo(const CGImage& image, bool forPage)
{
    // Cairo compares the key by its address, so it has to be one static object.
    static const cairo_user_data_key_t keep{};
    const QImage& pixels = image.pixels();
    // Cairo reads the image's memory in place, hence the cast; the surface serves only as a
    // source. ARGB32 means premultiplied to Cairo, and RGB24 also takes four bytes a pixel.
    cairo_surface_t* const surface = cairo_image_surface_create_for_data(const_cast<uchar*>(pixels.constBits()),
        pixels.hasAlphaChannel() ? CAIRO_FORMAT_ARGB32 : CAIRO_FORMAT_RGB24, pixels.width(), pixels.height(),
        int(pixels.bytesPerLine()));
    // This copy holds on to the pixels until Cairo lets go of the surface, which can be later than
    // the caller's own destroy.
    cairo_surface_set_user_data(
        surface, &keep, new CGImage(image), [](void* kept) { delete static_cast<CGImage*>(kept); });
    // The data below matter only to targets that write files; for bitmaps, hashing all the pixels
    // would be wasted work.
    if (!forPage)
        return surface;

    // Cairo does not copy the bytes, so they stay in a byte array on the heap that the callback
    // deletes.
    const auto attach = [surface](const char* type, const QByteArray& data) {
        auto* const kept = new QByteArray(data);
        cairo_surface_set_mime_data(
            surface, type, reinterpret_cast<const uchar*>(kept->constData()), ulong(kept->size()),
            [](void* kept) { delete static_cast<QByteArray*>(kept); }, kept);
    };
    const QByteArray jpeg = image.jpegSource();
    if (!jpeg.isEmpty())
        attach(CAIRO_MIME_TYPE_JPEG, jpeg);
    // A file holds a picture once, however many pages show it.
    const QByteArrayView bytes = jpeg.isEmpty() ? QByteArrayView(pixels.constBits(), pixels.sizeInBytes()) : jpeg;
    // The hash depends on content alone, so separate surfaces made from equal bytes get the same
    // name.
    attach(CAIRO_MIME_TYPE_UNIQUE_ID, QCryptographicHash::hash(bytes, QCryptographicHash::Md5));
    return surface;
}

}

struct CGContext::State {
    // Borrowed: the context saves and restores it but does not destroy it.
    cairo_t* cairo;
    CGSize size;
    bool isFlipped;
    bool isPage;
    CGAffineTransform base; ///< from the coordinates at the beginning to the target's pixels
    // Holds at least one entry, since `restore` refuses to drop the last; `now` relies on that.
    std::vector<Settings> settings{1};
    CGRect drawn = CGRect::null(); ///< box in pixels of what was drawn since the last `asOne` began

    // The reference is good only until the next `save` or `restore`, as the vector may move its
    // entries.
    Settings& now() { return settings.back(); }

    CGAffineTransform toPixels() const { return settings.back().transform.then(base); }

    /// Nothing shows once everything is squeezed into a line, and Cairo would refuse to go on.
    bool isCollapsed() const
    {
        const CGAffineTransform& t = settings.back().transform;
        const double area = t.a * t.d - t.b * t.c;
        return area == 0 || !std::isfinite(area);
    }

    /// Draws with `draw`, which covers at most `box`, in the way that is set: with shadow and blend mode.
    void put(const CGRect& box, const std::function<void(cairo_t*)>& draw)
    {
        // A null box means that there is nothing to draw, as with an empty path.
        if (isCollapsed() || box.isNull())
            return;
        // Recorded in pixels because the transform may change before `asOne` reads it.
        // `castShadow` adds its own area.
        drawn = drawn.united(toPixels().apply(box));
        // The shadow comes first so that the shape covers it.
        if (now().shadow.color && now().shadow.color->alpha > 0)
            castShadow(box, draw);
        cairo_save(cairo);
        if (now().blendMode == BlendMode::destinationIn) { // Cairo would also clear all around
            cairo_new_path(cairo);
            cairo_rectangle(cairo, box.minX(), box.minY(), box.width(), box.height());
            cairo_clip(cairo);
        }
        cairo_set_operator(cairo, toCairo(now().blendMode));
        cairo_set_antialias(cairo, now().antialias ? CAIRO_ANTIALIAS_DEFAULT : CAIRO_ANTIALIAS_NONE);
        // What the lambda sets, such as source, line style, clip or matrix, is undone by the
        // restore below, so it need not clean up.
        draw(cairo);
        cairo_restore(cairo);
    }

    // In the coordinates of the matrix that Cairo has at the moment, which is what `put` expects
    // of a box.
    CGRect clipBox() const
    {
        double left = 0;
        double top = 0;
        double right = 0;
        double bottom = 0;
        cairo_clip_extents(cairo, &left, &top, &right, &bottom);
        return {left, top, right - left, bottom - top};
    }

    // Draws the shape into a mask of coverage, blurs that and paints the shadow's colour through
    // it. Only the alpha of what is drawn counts, so a fill at half alpha casts a shadow half as
    // strong.
    void castShadow(const CGRect& box, const std::function<void(cairo_t*)>& draw)
    {
        const Shadow& shadow = now().shadow;
        // The determinant is the factor for areas, so its root is that for lengths: a scale of 2
        // with y flipped gives −4, hence 2.
        const double pixelsPerPoint = std::sqrt(std::abs(base.a * base.d - base.b * base.c));
        // A blur of 10 at 2 pixels a point gives a sigma of 10 pixels and a reach of 31. Three
        // sigmas hold nearly all of a Gaussian.
        const double sigma = shadow.blur / 2 * pixelsPerPoint;
        const double reach = std::ceil(3 * sigma) + 1;
        // Shadow offsets count y upwards, so a flipped context turns the sign. An offset of (0,
        // −3) at scale 2 ends as 6 pixels down either way, because `base` does the turning when y
        // runs up.
        const double up = isFlipped ? -1 : 1;
        const CGPoint offset
            = base.apply(CGPoint{shadow.offset.width, up * shadow.offset.height}) - base.apply(CGPoint{});

        // The clip moved back by the offset and widened by the reach: what lies outside casts no
        // shadow that could be seen. This keeps the mask small even for a huge box.
        const CGRect visible = toPixels().apply(clipBox()).offset(-offset.x, -offset.y).inset(-reach);
        // The second widening gives the blur room to spread, and whole pixels keep the mask
        // aligned with the target.
        const CGRect area = toPixels().apply(box).intersected(visible).inset(-reach).integral();
        if (area.isEmpty())
            return;
        drawn = drawn.united(area.offset(offset.x, offset.y));
        // On a page, where a point counts as a pixel, soft shadows need few pixels and hard ones many.
        const double density = isPage ? std::clamp(6 / std::max(sigma, 0.1), 1.0, 4.0) : 1;
        QImage mask(
            int(std::ceil(area.width() * density)), int(std::ceil(area.height() * density)), QImage::Format_Alpha8);
        // Without memory for the mask the shape is still drawn, just without its shadow.
        if (mask.isNull())
            return;
        mask.fill(0);
        cairo_surface_t* const surface = cairo_image_surface_create_for_data(
            mask.bits(), CAIRO_FORMAT_A8, mask.width(), mask.height(), int(mask.bytesPerLine()));
        // Moves the area's corner to the mask's origin before scaling; the other way round, the
        // shift would have to be multiplied by the density.
        const CGAffineTransform toArea = CGAffineTransform::translation(-area.minX(), -area.minY())
                                             .then(CGAffineTransform::scale(density, density));
        const cairo_matrix_t matrix = toCairo(toPixels().then(toArea));
        cairo_t* const painter = cairo_create(surface);
        cairo_set_matrix(painter, &matrix);
        // The lambda runs here and again in `put`, so it must draw on the context it is handed and
        // set path and source itself.
        draw(painter);
        cairo_destroy(painter);
        // Cairo has to finish its writing before the blur touches the bytes, and must be told
        // afterwards that they changed.
        cairo_surface_flush(surface);
        // Sigma is in target pixels, but the mask has `density` of its own for each of them.
        Platform::softBlur(mask, sigma * density);
        cairo_surface_mark_dirty(surface);

        cairo_save(cairo);
        // Area and offset are already in pixels, so the current transform must not act on them
        // again.
        cairo_identity_matrix(cairo);
        cairo_translate(cairo, area.minX() + offset.x, area.minY() + offset.y);
        cairo_scale(cairo, 1 / density, 1 / density);
        cairo_set_operator(cairo, toCairo(now().blendMode));
        // The alpha set for drawing is in the mask already, so it is not applied a second time.
        setSource(cairo, *shadow.color, 1);
        cairo_mask_surface(cairo, surface, 0, 0);
        cairo_restore(cairo);
        // The surface borrows the memory of `mask`, which goes away at the end of this method, so
        // it must be finished before then.
        cairo_surface_finish(surface); // a page that still needs the mask copies it now
        cairo_surface_destroy(surface);
    }

    // Takes over `pattern` and destroys it at the end. A gradient has no outline of its own, so it
    // paints all of the clip.
    void paintGradient(const CGGradient& gradient, GradientExtend extend, cairo_pattern_t* pattern)
    {
        Platform::require(!gradient.colors.empty(), "A gradient needs colours");
        const auto addStop = [&](double location, const CGColor& color, double alpha) {
            cairo_pattern_add_color_stop_rgba(
                pattern, location, color.red, color.green, color.blue, color.alpha * alpha);
        };
        // Cairo goes on at both ends or at none. Where only one does, the other ends in a clear colour; that needs a
        // little room, or pages show the colour beside it.
        constexpr double room = 0.0002;
        // With only `after` set, locations 0 and 1 become a clear stop at 0, the first colour at
        // 0.0002 and the last at 1. Padding then carries on clear before the start and coloured
        // beyond the end.
        const bool clearBefore = extend.after && !extend.before;
        const bool clearAfter = extend.before && !extend.after;
        const std::vector<double> locations = gradient.resolvedLocations();
        if (clearBefore)
            addStop(0, gradient.colors.front(), 0);
        // The clear stops repeat the colour at their end with alpha 0, so the short step between
        // them brings in no other tint. There must be a colour for each location.
        for (std::size_t i = 0; i < locations.size(); ++i)
            addStop(std::clamp(locations[i], clearBefore ? room : 0, clearAfter ? 1 - room : 1), gradient.colors[i],
                now().alpha);
        if (clearAfter)
            addStop(1, gradient.colors.back(), 0);
        cairo_pattern_set_extend(pattern, extend.before || extend.after ? CAIRO_EXTEND_PAD : CAIRO_EXTEND_NONE);
        put(clipBox(), [&](cairo_t* cairo) {
            cairo_set_source(cairo, pattern);
            cairo_paint(cairo);
        });
        cairo_pattern_destroy(pattern);
    }

    // Lays the lines out downwards from `topLeft`, whichever way y runs. Without lines the box
    // stays null and nothing is drawn.
    void show(const Platform::TextLayout& text, CGPoint topLeft)
    {
        const double down = isFlipped ? 1 : -1;
        CGRect box = CGRect::null();
        for (const Platform::TextLayout::Line& line : text.lines()) {
            // Glyphs may stick out of their line, so the baseline is widened on each side by the
            // full line height: ascent 12 and descent 4 give 16.
            const double overhang = line.ascent + line.descent;
            const CGPoint start{topLeft.x + line.x, topLeft.y + down * line.baseline};
            box = box.united(CGRect(start, {line.width, 0}).inset(-overhang));
        }
        put(box, [&](cairo_t* cairo) {
            // `showText` is given no alpha. The text is drawn whole into a group and faded once,
            // so overlapping glyphs do not show through each other.
            if (now().alpha < 1)
                cairo_push_group(cairo);
            cairo_translate(cairo, topLeft.x, topLeft.y);
            // The layout counts y downwards; where y runs up, this turns the glyphs upright again.
            cairo_scale(cairo, 1, down);
            Platform::showText(cairo, text, {});
            if (now().alpha < 1) {
                // Popping the group also undoes the move and scale made since the push, so the
                // paint below happens in the outer coordinates.
                cairo_pop_group_to_source(cairo);
                cairo_paint_with_alpha(cairo, now().alpha);
            }
        });
    }

    /// A box around a line along what `box` holds.
    CGRect aroundLine(const CGRect& box) const
    {
        const LineStyle& line = settings.back().line;
        // A square cap's corner lies √2 half widths from the line's end, which 1.5 covers. A
        // mitre's tip can lie `miterLimit` half widths away: width 2 and limit 10 reach 10.
        const double reach = line.width / 2 * std::max(1.5, line.join == LineJoin::miter ? line.miterLimit : 0);
        return box.isNull()
            ? box
            : CGRect(box.minX() - reach, box.minY() - reach, box.width() + 2 * reach, box.height() + 2 * reach);
    }
};

static QSize pixelSize(CGSize size, double scale)
{
    // The small deduction absorbs rounding: 100 × 1.1 comes out a trifle above 110 and would
    // otherwise give 111 pixels. A real fraction still rounds up, as 20.4 does to 21.
    const auto pixels = [scale](double length) { return int(std::ceil(length * scale - 1e-6)); };
    return {pixels(size.width), pixels(size.height)};
}

CGImage CGContext::picture(CGSize size, double scale, const std::function<void(CGContext&)>& draw, bool flipped)
{
    if (size.isEmpty() || scale <= 0)
        return {};
    QImage image(pixelSize(size, scale), QImage::Format_ARGB32_Premultiplied);
    Platform::require(!image.isNull(), "A picture is too large for the memory");
    // A new QImage holds arbitrary bytes until it is filled.
    image.fill(Qt::transparent);
    Platform::withCairoOn(image, [&](cairo_t* cairo) {
        // Must come before the context is made, because the constructor reads the matrix as its
        // `base`.
        cairo_scale(cairo, scale, scale);
        CGContext context(cairo, size, flipped);
        draw(context);
    });
    return CGImage(std::move(image));
}

void CGContext::drawInto(QImage& pixels, const QRegion& clip, QPoint corner, CGSize size, double scale,
    const std::function<void(CGContext&)>& draw)
{
    Platform::withCairoOn(pixels, [&](cairo_t* cairo) {
        // The clip is in raw pixels, so it is set before the move and scale. All parts go into one
        // path, since clipping to them one by one would leave only what they share.
        for (const QRect& part : clip)
            cairo_rectangle(cairo, part.x(), part.y(), part.width(), part.height());
        cairo_clip(cairo);
        cairo_translate(cairo, corner.x(), corner.y());
        cairo_scale(cairo, scale, scale);
        CGContext context(cairo, size, true);
        draw(context);
    });
}

CGImage CGContext::latePicture(CGSize size, double scale, std::function<void(CGContext&)> draw, bool flipped)
{
    if (size.isEmpty() || scale <= 0)
        return {};
    // The size is settled now, by the same rounding that `picture` uses later, so the promised
    // size and the drawn one agree.
    const QSize pixels = pixelSize(size, scale);
    // The lambda holds copies of the arguments, but whatever `draw` itself refers to must still be
    // alive when the pixels are asked for.
    return CGImage::late(pixels.width(), pixels.height(),
        [=, draw = std::move(draw)] { return picture(size, scale, draw, flipped).pixels(); });
}

CGContext::CGContext(cairo_t* target, CGSize size, bool flipped)
    : m_state(std::make_unique<State>(State{.cairo = target, .size = size, .isFlipped = flipped}))
{
    // Paired with the restore in the destructor, so the target gets its matrix and clip back.
    cairo_save(target);
    if (!flipped) {
        // Turns y around within the height: with height 100, a point at y 10 lands 90 below the
        // top.
        cairo_translate(target, 0, size.height);
        cairo_scale(target, 1, -1);
    }
    cairo_matrix_t matrix;
    cairo_get_matrix(target, &matrix);
    // Read after the flip, so `base` contains that as well as any scale the maker of the target
    // had set.
    m_state->base = fromCairo(matrix);
    m_state->isPage = cairo_surface_get_type(cairo_get_target(target)) != CAIRO_SURFACE_TYPE_IMAGE;
}

CGContext::~CGContext()
{
    // Levels left open are closed first; otherwise the last `cairo_restore` would match the wrong
    // save.
    while (m_state->settings.size() > 1)
        restore();
    cairo_restore(m_state->cairo);
}

CGSize CGContext::size() const
{
    return m_state->size;
}
bool CGContext::isFlipped() const
{
    return m_state->isFlipped;
}
CGAffineTransform CGContext::transform() const
{
    return m_state->now().transform;
}

void CGContext::save()
{
    cairo_save(m_state->cairo);
    m_state->settings.push_back(m_state->now());
}

void CGContext::restore()
{
    // The bottom entry belongs to the constructor's own `cairo_save`, not to a `save` of the
    // caller.
    Platform::require(m_state->settings.size() > 1, "CGContext: restore without save");
    m_state->settings.pop_back();
    // Brings back matrix and clip, which Cairo holds; the pop above brought back the rest.
    cairo_restore(m_state->cairo);
}

void CGContext::concat(const CGAffineTransform& transform)
{
    // The new transform acts first, on the coordinates used from now on, and then the earlier ones
    // follow.
    m_state->now().transform = transform.then(m_state->now().transform);
    // A matrix without an inverse would put Cairo into an error state that it does not leave. It
    // keeps the last usable one, and `put` draws nothing while the collapse lasts.
    if (m_state->isCollapsed())
        return;
    const cairo_matrix_t matrix = toCairo(m_state->now().transform.then(m_state->base));
    cairo_set_matrix(m_state->cairo, &matrix);
}

// Like the other setters, this only notes the value; Cairo hears of it when something is drawn.
void CGContext::setFill(const CGColor& color)
{
    m_state->now().fill = color;
}
void CGContext::setStroke(const CGColor& color)
{
    m_state->now().stroke = color;
}
void CGContext::setLine(const LineStyle& style)
{
    m_state->now().line = style;
}
void CGContext::setAlpha(double alpha)
{
    m_state->now().alpha = alpha;
}
void CGContext::setBlendMode(BlendMode mode)
{
    m_state->now().blendMode = mode;
}
void CGContext::setAntialias(bool on)
{
    m_state->now().antialias = on;
}
void CGContext::setInterpolation(Interpolation quality)
{
    m_state->now().interpolation = quality;
}
void CGContext::setShadow(CGSize offset, double blur, std::optional<CGColor> color)
{
    m_state->now().shadow = {offset, blur, color};
}

void CGContext::fill(const CGPath& path, FillRule rule)
{
    const Settings& now = m_state->now();
    // A curve stays within the hull of its control points, so this box may be too large but not
    // too small.
    m_state->put(path.controlBox(), [&](cairo_t* cairo) {
        trace(cairo, path);
        setFillRule(cairo, rule);
        setSource(cairo, now.fill, now.alpha);
        cairo_fill(cairo);
    });
}

void CGContext::fill(const CGRect& rect)
{
    fill(CGPath::rect(rect));
}
void CGContext::fillEllipse(const CGRect& rect)
{
    fill(CGPath::ellipse(rect));
}

void CGContext::stroke(const CGPath& path)
{
    const Settings& now = m_state->now();
    // The line reaches beyond the path by half its width and more at corners, so the bare box
    // would cut the shadow and the recorded area short.
    m_state->put(m_state->aroundLine(path.controlBox()), [&](cairo_t* cairo) {
        trace(cairo, path);
        setLineStyle(cairo, now.line);
        setSource(cairo, now.stroke, now.alpha);
        cairo_stroke(cairo);
    });
}

void CGContext::stroke(const CGRect& rect)
{
    stroke(CGPath::rect(rect));
}
void CGContext::strokeEllipse(const CGRect& rect)
{
    stroke(CGPath::ellipse(rect));
}
void CGContext::strokeLine(CGPoint from, CGPoint to)
{
    stroke(CGPath::line(from, to));
}

void CGContext::clear(const CGRect& rect)
{
    save();
    // A cleared area must not cast a shadow; `restore` brings the caller's shadow and blend mode
    // back.
    setShadow({}, 0, {});
    setBlendMode(BlendMode::clear);
    fill(rect);
    restore();
}

// Goes straight to Cairo and narrows the clip that is there. It can be widened again only by
// `restore`.
void CGContext::clip(const CGPath& path, FillRule rule)
{
    trace(m_state->cairo, path);
    setFillRule(m_state->cairo, rule);
    cairo_clip(m_state->cairo);
}

void CGContext::clip(const CGRect& rect)
{
    clip(CGPath::rect(rect));
}

CGRect CGContext::clipBox() const
{
    return m_state->clipBox();
}

void CGContext::drawLinearGradient(const CGGradient& gradient, CGPoint from, CGPoint to, GradientExtend extend)
{
    // The pattern passes to `paintGradient`, which destroys it. Its points are in the current
    // coordinates, as Cairo ties a pattern to the matrix in force when it becomes the source.
    m_state->paintGradient(gradient, extend, cairo_pattern_create_linear(from.x, from.y, to.x, to.y));
}

void CGContext::drawRadialGradient(
    const CGGradient& gradient, CGPoint from, double fromRadius, CGPoint to, double toRadius, GradientExtend extend)
{
    m_state->paintGradient(
        gradient, extend, cairo_pattern_create_radial(from.x, from.y, fromRadius, to.x, to.y, toRadius));
}

void CGContext::draw(const CGImage& image, const CGRect& rect)
{
    if (!image || rect.isEmpty())
        return;
    const Settings& now = m_state->now();
    cairo_surface_t* const surface = toCairo(image, m_state->isPage);
    cairo_pattern_t* const pattern = cairo_pattern_create_for_surface(surface);
    const double up = m_state->isFlipped ? 1 : -1;
    // Maps the image's pixels, whose rows run down, into `rect`. An image of 100 × 50 in (10, 20,
    // 200, 100) with y up gets factors 2 and −2 and starts at y 120, so row 0 lies at the top and
    // row 50 at y 20.
    const CGAffineTransform place{rect.width() / image.width(), 0, 0, up * rect.height() / image.height(), rect.minX(),
        m_state->isFlipped ? rect.minY() : rect.maxY()};
    // Cairo wants the way from the drawing's coordinates to the pattern's, hence the inverse.
    const cairo_matrix_t matrix = toCairo(place.inverted());
    cairo_pattern_set_matrix(pattern, &matrix);
    cairo_pattern_set_filter(pattern,
        now.interpolation == Interpolation::none         ? CAIRO_FILTER_NEAREST
            : now.interpolation == Interpolation::linear ? CAIRO_FILTER_BILINEAR
                                                         : CAIRO_FILTER_GOOD);
    // On bitmaps the edge would fade out; a page would have to store a larger picture.
    cairo_pattern_set_extend(pattern, m_state->isPage ? CAIRO_EXTEND_NONE : CAIRO_EXTEND_PAD);
    m_state->put(rect, [&](cairo_t* cairo) {
        cairo_new_path(cairo);
        cairo_rectangle(cairo, rect.minX(), rect.minY(), rect.width(), rect.height());
        // Painting fills the whole clip, and a padded pattern goes on beyond the picture, so it is
        // held to `rect`.
        cairo_clip(cairo);
        cairo_set_source(cairo, pattern);
        cairo_paint_with_alpha(cairo, now.alpha);
    });
    // This gives up only our own references; a page may keep the surface, and the pixels with it,
    // for longer.
    cairo_pattern_destroy(pattern);
    cairo_surface_destroy(surface);
}

void CGContext::draw(const Platform::StyledText& line, CGPoint baseline)
{
    constexpr double endless = std::numeric_limits<double>::infinity();
    // Boundless width and height, so that the line is neither wrapped nor cut.
    const Platform::TextLayout text = Platform::layoutText(line, {endless, endless});
    if (text.lines().empty())
        return;
    const Platform::TextLayout::Line& first = text.lines().front();
    const double up = m_state->isFlipped ? -1 : 1;
    // `show` wants the top left corner, so the first line's own position is taken off: with y up
    // and its baseline 12 below the top, the corner lies 12 above `baseline`.
    m_state->show(text, {baseline.x - first.x, baseline.y + up * first.baseline});
}

void CGContext::draw(const Platform::TextLayout& text, const CGRect& box)
{
    // The top edge is the smaller y when y runs down and the larger one when it runs up.
    m_state->show(text, {box.minX(), isFlipped() ? box.minY() : box.maxY()});
}

void CGContext::asOne(const std::function<void()>& draw)
{
    if (m_state->isCollapsed())
        return;
    // Sets the outer box aside so that only this group's drawing is gathered; groups may therefore
    // lie within each other.
    const CGRect before = std::exchange(m_state->drawn, CGRect::null());
    save();
    // Inside the group these start neutral; the values set outside are applied once, when the
    // group is put down.
    m_state->now().alpha = 1;
    m_state->now().blendMode = BlendMode::normal;
    m_state->now().shadow = {};
    cairo_push_group(m_state->cairo);
    draw();
    // Pops before `restore`, the reverse of the order above, because groups and saves share one
    // stack in Cairo. So `draw` must close each `save` it makes.
    cairo_pattern_t* const group = cairo_pop_group(m_state->cairo);
    restore();
    const CGRect drawn = std::exchange(m_state->drawn, before);
    // The gathered box is in pixels, while `put` wants current coordinates. It also adds the group
    // to the outer box, and skips it if nothing was drawn.
    m_state->put(m_state->toPixels().inverted().apply(drawn), [&](cairo_t* cairo) {
        cairo_set_source(cairo, group);
        cairo_paint_with_alpha(cairo, m_state->now().alpha);
    });
    cairo_pattern_destroy(group);
}
