/*
 * Turns laid out text into paths. HarfBuzz walks the outline of a glyph and calls the functions
 * made here, which send each point through an `OutlinePen` into the path. `addOutline` does this
 * for one run, and `textOutlines` collects the runs of a layout into one path for each colour,
 * with y up.
 */
#include "Graphics/Typesetting/TextGlyphs.h"

#include <hb.h>

namespace Platform {

namespace {

/// Adds outlines in the units of a font file to a path.
struct OutlinePen {
    CGPath& path;
    CGAffineTransform place;

    // HarfBuzz hands the pen through as untyped data, so what is passed when drawing must be an
    // `OutlinePen`.
    static const OutlinePen& of(void* data) { return *static_cast<const OutlinePen*>(data); }
    CGPoint operator()(float x, float y) const { return place.apply({x, y}); }
};

hb_draw_funcs_t* makeOutlineFunctions()
{
    hb_draw_funcs_t* const functions = hb_draw_funcs_create();
    const auto move = [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float x, float y, void*) {
        const OutlinePen& pen = OutlinePen::of(data);
        pen.path.moveTo(pen(x, y));
    };
    const auto line = [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float x, float y, void*) {
        const OutlinePen& pen = OutlinePen::of(data);
        pen.path.lineTo(pen(x, y));
    };
    const auto quad = [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float x1, float y1, float x, float y, void*) {
        const OutlinePen& pen = OutlinePen::of(data);
        pen.path.quadTo(pen(x1, y1), pen(x, y));
    };
    const auto cubic = [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, float x1, float y1, float x2, float y2,
                           float x, float y, void*) {
        const OutlinePen& pen = OutlinePen::of(data);
        pen.path.cubicTo(pen(x1, y1), pen(x2, y2), pen(x, y));
    };
    const auto close = [](hb_draw_funcs_t*, void* data, hb_draw_state_t*, void*) { OutlinePen::of(data).path.close(); };
    hb_draw_funcs_set_move_to_func(functions, move, nullptr, nullptr);
    hb_draw_funcs_set_line_to_func(functions, line, nullptr, nullptr);
    hb_draw_funcs_set_quadratic_to_func(functions, quad, nullptr, nullptr);
    hb_draw_funcs_set_cubic_to_func(functions, cubic, nullptr, nullptr);
    hb_draw_funcs_set_close_path_func(functions, close, nullptr, nullptr);
    hb_draw_funcs_make_immutable(functions);
    return functions;
}

}

void addOutline(CGPath& path, const TextLayout::Glyphs& text, const GlyphRun& run, const CGAffineTransform& place)
{
    // Made once and kept for good; being immutable, the functions can serve several threads, as
    // the state is in the pen.
    static hb_draw_funcs_t* const functions = makeOutlineFunctions();
    const double scale = run.style.font.size / run.face.unitsPerEm();
    text.forEachGlyph(run, [&](std::uint32_t glyph, CGPoint at) {
        const CGPoint origin = run.origin() + at;
        // Font units have y up and the box has y down, hence the negative scale. At size 12 and
        // 1000 units per em, the point (500, 700) lies 6 to the right of the glyph's origin and
        // 8.4 above it, before `place` is applied.
        OutlinePen pen{path, CGAffineTransform{scale, 0, 0, -scale, origin.x, origin.y}.then(place)};
#if HB_VERSION_ATLEAST(7, 0, 0)
        hb_font_draw_glyph(run.face.shaper(), glyph, functions, &pen);
#else
        hb_font_get_glyph_shape(run.face.shaper(), glyph, functions, &pen);
#endif
    });
}

std::vector<TextOutline> textOutlines(const TextLayout& text, double height)
{
    std::vector<TextOutline> outlines;
    for (const GlyphRun& run : text.glyphs().runs()) {
        auto outline = std::ranges::find(outlines, run.style.color, &TextOutline::color);
        if (outline == outlines.end())
            outline = outlines.insert(outline, {{}, run.style.color});
        // Turns y over within `height`: with 100, what lies 30 below the top comes to 70.
        addOutline(outline->path, text.glyphs(), run, {1, 0, 0, -1, 0, height});
    }
    return outlines;
}

CGPath lineOutline(const QString& text, const Font& font)
{
    constexpr double any = std::numeric_limits<double>::infinity();
    const TextLayout line = layoutText({text, font, CGColor::black()}, {any, any});
    const auto outlines = textOutlines(line, font.ascent());
    // The text has a single colour, so the first outline holds all of it. Without any run there is
    // none, and the path is empty.
    return outlines.empty() ? CGPath() : outlines.front().path;
}

double glyphAdvance(char32_t character, const Font& font)
{
    const FontFace& face = faceWith(QString::fromUcs4(&character, 1), faceNamed(font.name), font.usesDesktopFonts);
    // Stays 0 if the face lacks the character, and the advance is then that of the font's glyph
    // for missing ones. No shaping takes place, so neighbours have no influence.
    hb_codepoint_t glyph = 0;
    hb_font_get_nominal_glyph(face.shaper(), character, &glyph);
    return hb_font_get_glyph_h_advance(face.shaper(), glyph) / face.unitsPerEm() * font.size;
}

}
