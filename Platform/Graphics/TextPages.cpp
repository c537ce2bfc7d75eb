/*
 * Draws a finished layout with Cairo. showText() moves the target to the box's corner, fills the
 * bars behind the text and then goes run by run: wordedGlyphs() gathers the places of the glyphs
 * and their UTF-8 words, cairoFace() gives the font, and the surface decides whether the glyphs
 * are shown with their words or filled as paths. The strokes come last, above the letters. Opened
 * Cairo faces are shared between threads behind a lock; the other data belongs to the call.
 */
#include "Graphics/TextGlyphs.h"

#include <QHash>
#include <QMutex>
#include <cairo-ft.h>

namespace Platform {

namespace {

/// The face as Cairo draws it: from the same file, so with the same glyph numbers.
cairo_font_face_t* cairoFace(const FontFace& face)
{
    // The lock covers the opening of a face as well as the table, because FreeType wants faces of
    // one library opened by one thread at a time.
    static QMutex mutex;
    static QHash<const FontFace*, cairo_font_face_t*> faces;
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    const QMutexLocker lock(&mutex);
    cairo_font_face_t*& made = faces[&face];
    if (!made) {
        const QByteArray data = face.data();
        FT_Face opened = nullptr;
        FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(data.constData()), data.size(), 0, &opened);
        made = cairo_ft_font_face_create_for_ft_face(opened, FT_LOAD_NO_HINTING);
    }
    return made;
}

void setSource(cairo_t* target, const CGColor& color)
{
    cairo_set_source_rgba(target, color.red, color.green, color.blue, color.alpha);
}

void fillBars(cairo_t* target, const std::vector<TextBar>& bars)
{
    for (const TextBar& bar : bars) {
        setSource(target, bar.color);
        cairo_rectangle(target, bar.rect.minX(), bar.rect.minY(), bar.rect.width(), bar.rect.height());
        cairo_fill(target);
    }
}

/// The glyphs of a run with the words that they stand for, both in the order of the text.
struct WordedGlyphs {
    // Cairo checks the three against each other: the byte counts of the clusters must add up to
    // the length of `words`, and their glyph counts to the number of `glyphs`.
    std::vector<cairo_glyph_t> glyphs;
    std::vector<cairo_text_cluster_t> clusters;
    QByteArray words;
};

WordedGlyphs wordedGlyphs(const TextLayout::Glyphs& text, const GlyphRun& run, CGPoint origin)
{
    WordedGlyphs all;
    const auto add = [&](const TextCluster& cluster) {
        const QByteArray word = text.text.text().mid(cluster.start, cluster.length).toUtf8();
        all.words += word;
        // Counted in bytes of UTF-8, not in the layout's UTF-16 units: "é" is one unit but two
        // bytes.
        all.clusters.push_back({int(word.size()), cluster.glyphCount});
        text.forEachGlyph(cluster, [&](std::uint32_t glyph, CGPoint place) {
            all.glyphs.push_back({glyph, origin.x + place.x, origin.y + place.y});
        });
    };
    // A right-to-left run is walked from its last cluster back, so that its words still come in
    // the order of the text. The run must hold at least one cluster, since the first tells the
    // direction.
    if (run.clusters.front().isRightToLeft())
        std::for_each(run.clusters.rbegin(), run.clusters.rend(), add);
    else
        std::ranges::for_each(run.clusters, add);
    return all;
}

/// The same point on the next whole pixel above or below, where horizontal strokes are sharpest.
CGPoint onWholePixel(cairo_t* target, CGPoint point)
{
    cairo_matrix_t matrix;
    cairo_get_matrix(target, &matrix);
    // When turned or skewed, a baseline does not follow a row of pixels, so the point stays.
    // Otherwise only y moves: a baseline at 20.5 in a box at 10.3, unscaled, is 30.8 on the
    // device, becomes 31 and comes back as 20.7.
    if (matrix.xy == 0 && matrix.yx == 0) {
        cairo_user_to_device(target, &point.x, &point.y);
        point.y = std::round(point.y);
        cairo_device_to_user(target, &point.x, &point.y);
    }
    return point;
}

}

void showText(cairo_t* target, const TextLayout& text, CGPoint topLeft)
{
    cairo_save(target);
    cairo_translate(target, topLeft.x, topLeft.y);
    // cairo_save() does not cover the path: one left by the caller would be filled along with the
    // first bar or glyph.
    cairo_new_path(target);
    cairo_font_options_t* const options = cairo_font_options_create();
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    cairo_set_font_options(target, options);
    cairo_font_options_destroy(options);

    const bool keepsWords = cairo_surface_has_show_text_glyphs(cairo_get_group_target(target));
    fillBars(target, text.glyphs().backgrounds());
    for (const GlyphRun& run : text.glyphs().runs()) {
        const WordedGlyphs all
            = wordedGlyphs(text.glyphs(), run, keepsWords ? run.origin() : onWholePixel(target, run.origin()));
        setSource(target, run.style.color);
        cairo_set_font_face(target, cairoFace(run.face));
        cairo_set_font_size(target, run.style.font.size);
        if (keepsWords) {
            cairo_show_text_glyphs(target, all.words.constData(), int(all.words.size()), all.glyphs.data(),
                int(all.glyphs.size()), all.clusters.data(), int(all.clusters.size()), {});
        } else { // as glyphs, they would be moved to whole pixels
            cairo_glyph_path(target, all.glyphs.data(), int(all.glyphs.size()));
            cairo_fill(target);
        }
    }
    fillBars(target, text.glyphs().strokes());
    cairo_restore(target);
}

}
