/*
 * Draws laid-out text on a Cairo context. `showText` moves the origin to the text's corner, asks
 * for the runs within the clip, and paints in layers: backgrounds, glyphs, then strokes over them.
 * `showRun` draws one run in the first way that fits: glyphs with their words where the surface
 * can keep them, a ready coverage picture, coloured glyphs, or filled outlines. Places are in the
 * text's own coordinates, so the context has to be translated before a run is shown.
 */
#include "Graphics/Typesetting/GlyphPictures.h"

#include <QHash>
#include <QMutex>
#include <cairo-ft.h>

namespace Platform {

namespace {

/// The face as Cairo draws it: from the same file, so with the same glyph numbers.
cairo_font_face_t* cairoFace(const FontFace& face)
{
    static QMutex mutex;
    // Keyed by address: a `FontFace` must stay where it is for as long as text is drawn with it.
    // Entries are not removed.
    static QHash<const FontFace*, cairo_font_face_t*> faces;
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    // Held over both lookup and creation, since `made` refers into the table and another insertion
    // could move it.
    const QMutexLocker lock(&mutex);
    cairo_font_face_t*& made = faces[&face];
    if (!made)
        made = cairo_ft_font_face_create_for_ft_face(face.open(library), FT_LOAD_NO_HINTING);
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
    std::vector<cairo_glyph_t> glyphs;
    std::vector<cairo_text_cluster_t> clusters;
    QByteArray words;
};

WordedGlyphs wordedGlyphs(const TextLayout::Glyphs& text, const GlyphRun& run)
{
    WordedGlyphs all;
    const auto add = [&](const TextCluster& cluster) {
        const QByteArray word = text.text.text().mid(cluster.start, cluster.length).toUtf8();
        all.words += word;
        // Cairo counts a cluster's words in UTF-8 bytes, not in characters: an "é" with one glyph
        // gives {2, 1}. The sums over all clusters must match the sizes of `words` and `glyphs`.
        all.clusters.push_back({int(word.size()), cluster.glyphCount});
        text.forEachGlyph(cluster, [&](std::uint32_t glyph, CGPoint place) {
            all.glyphs.push_back({glyph, run.line.x + place.x, run.line.baseline + place.y});
        });
    };
    // Clusters of a right-to-left run lie in the order of the line, so they are walked from the
    // back to get the order of the text.
    if (run.clusters.front().isRightToLeft())
        std::for_each(run.clusters.rbegin(), run.clusters.rend(), add);
    else
        std::ranges::for_each(run.clusters, add);
    return all;
}

/// Whether there is a picture for the run; else nothing is drawn.
bool drawPicture(cairo_t* target, const TextLayout::Glyphs& text, const GlyphRun& run)
{
    cairo_matrix_t m;
    cairo_get_matrix(target, &m);
    const bool smooth = cairo_get_antialias(target) != CAIRO_ANTIALIAS_NONE;
    auto picture = runPicture(text, run, {}, QTransform(m.xx, m.yx, m.xy, m.yy, m.x0, m.y0), smooth);
    if (!picture)
        return false;
    QImage& coverage = picture->coverage;
    // An empty picture counts as drawn; false would send the run on to be drawn as glyphs.
    if (coverage.isNull())
        return true;
    // The surface borrows the pixels of `coverage`, so it is destroyed while `picture` still
    // lives.
    cairo_surface_t* const mask = cairo_image_surface_create_for_data(
        coverage.bits(), CAIRO_FORMAT_A8, coverage.width(), coverage.height(), int(coverage.bytesPerLine()));
    // The coverage is already in device pixels, so the matrix must not act on it again. The mask
    // lets through the source that `showRun` has set.
    cairo_identity_matrix(target);
    cairo_mask_surface(target, mask, picture->corner.x(), picture->corner.y());
    cairo_set_matrix(target, &m);
    cairo_surface_destroy(mask);
    return true;
}

}

void showRun(cairo_t* target, const TextLayout::Glyphs& text, const GlyphRun& run)
{
    const bool keepsWords = cairo_surface_has_show_text_glyphs(cairo_get_group_target(target));
    setSource(target, run.style.color);
    if (!keepsWords && drawPicture(target, text, run))
        return;

    cairo_font_options_t* const options = cairo_font_options_create();
    // Without hinting the glyphs keep the shapes and advances that the layout reckoned with, at
    // any scale.
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    cairo_set_font_options(target, options);
    cairo_font_options_destroy(options);
    cairo_set_font_face(target, cairoFace(run.face));
    cairo_set_font_size(target, run.style.font.size);

    const WordedGlyphs all = wordedGlyphs(text, run);
    if (keepsWords) {
        cairo_show_text_glyphs(target, all.words.constData(), int(all.words.size()), all.glyphs.data(),
            int(all.glyphs.size()), all.clusters.data(), int(all.clusters.size()), {});
    } else if (run.face.isColored()) {
        cairo_show_glyphs(target, all.glyphs.data(), int(all.glyphs.size()));
    } else {
        cairo_glyph_path(target, all.glyphs.data(), int(all.glyphs.size()));
        cairo_fill(target);
    }
}

void showText(cairo_t* target, const TextLayout& text, CGPoint topLeft)
{
    cairo_save(target);
    cairo_translate(target, topLeft.x, topLeft.y);
    // `cairo_save` does not cover the path: one left by the caller would be filled along with the
    // first bar.
    cairo_new_path(target);
    CGPoint low, high;
    // Read after the translation, so the extents are in the text's coordinates.
    cairo_clip_extents(target, &low.x, &low.y, &high.x, &high.y);
    const std::vector<GlyphRun> runs = text.glyphs().runs(CGRect::between(low, high));
    fillBars(target, backgroundsOf(runs));
    for (const GlyphRun& run : runs)
        showRun(target, text.glyphs(), run);
    fillBars(target, strokesOf(runs));
    cairo_restore(target);
}

}
