/*
 * Makes one grey picture of a run in device pixels, without its colour. runPicture() turns the
 * transform into a Key, rounds the place of each glyph to quarters or whole pixels, fetches the
 * glyph pictures from the thread's own Pictures and lays them into one image with add(). Pictures
 * draws a glyph with FreeType when its key is new and otherwise gives the kept one.
 */
#include "Graphics/Typesetting/GlyphPictures.h"

#include <QHash>
#include <array>
#include <ft2build.h>
#include FT_OUTLINE_H

namespace Platform {

namespace {

struct GlyphPicture {
    QPoint corner; ///< from the pixel that holds the glyph's origin
    QImage coverage;
};

/// What a glyph's picture depends on.
struct Key {
    const FontFace* face;
    std::array<int, 4> scale; ///< from units to 1/64 pixels, y up, in 1/65536
    std::uint32_t glyph;
    // Each from 0 to 3. The whole pixels are left out, so that one picture serves the same glyph
    // all over the page.
    QPoint quarters; ///< of a pixel, that the origin lies right and below of its corner
    bool smooth;

    bool operator==(const Key&) const = default;
};

std::size_t qHash(const Key& key, std::size_t seed)
{
    const auto& [xx, xy, yx, yy] = key.scale;
    // Takes in the same fields that the comparison does; a field added to Key belongs here too.
    return qHashMulti(seed, key.face, xx, xy, yx, yy, key.glyph, key.quarters.x(), key.quarters.y(), key.smooth);
}

/// FreeType's own objects serve one thread at a time, so each thread has a set.
class Pictures {
public:
    Pictures() { FT_Init_FreeType(&m_library); }
    // Also closes the faces opened with this library, so `m_faces` needs no clearing of its own.
    ~Pictures() { FT_Done_FreeType(m_library); }
    Pictures(const Pictures&) = delete;
    Pictures& operator=(const Pictures&) = delete;

    GlyphPicture get(const Key& key)
    {
        constexpr std::size_t enough = 8 << 20;
        if (const auto found = m_pictures.constFind(key); found != m_pictures.constEnd())
            return *found;
        // Past 8 MiB the store is emptied whole. Pictures handed out before live on, since QImage
        // shares its data by counting references.
        if (m_bytes > enough) {
            m_pictures.clear();
            m_bytes = 0;
        }
        const GlyphPicture made = make(key);
        m_pictures.insert(key, made);
        // The fixed share counts the entry itself, so that blanks, which have no pixels, fill the
        // store as well.
        m_bytes += std::size_t(made.coverage.sizeInBytes()) + 300;
        return made;
    }

private:
    FT_Face opened(const FontFace& face)
    {
        FT_Face& made = m_faces[&face];
        if (!made)
            made = face.open(m_library);
        return made;
    }

    GlyphPicture make(const Key& key)
    {
        constexpr int pixel = 64;
        const FT_Face face = opened(*key.face);
        // Loaded in units of the file, unhinted, so that the one matrix below does all scaling and
        // turning.
        if (FT_Load_Glyph(face, key.glyph, FT_LOAD_NO_SCALE) || face->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
            return {};
        FT_Outline& outline = face->glyph->outline;
        const FT_Matrix scale{key.scale[0], key.scale[1], key.scale[2], key.scale[3]};
        FT_Outline_Transform(&outline, &scale);
        // Three quarters are 48 of 64 parts. The minus is there because FreeType's y runs up and
        // the key's runs down.
        FT_Outline_Translate(&outline, key.quarters.x() * pixel / 4, -key.quarters.y() * pixel / 4);
        FT_BBox box;
        FT_Outline_Get_CBox(&outline, &box);
        const QPoint low(int(box.xMin >> 6), int(box.yMin >> 6));
        // Low edges are rounded down and high ones up, also below zero: a box from -10 to 70 goes
        // from pixel -1 to 2 and is 3 pixels wide.
        const QPoint high(int((box.xMax + pixel - 1) >> 6), int((box.yMax + pixel - 1) >> 6));
        FT_Outline_Translate(&outline, -low.x() * pixel, -low.y() * pixel);

        const QPoint size = high - low;
        QImage image(size.x(), size.y(), key.smooth ? QImage::Format_Grayscale8 : QImage::Format_Mono);
        if (image.isNull())
            return {};
        // FreeType draws into the bitmap it is given without clearing it first.
        image.fill(0);
        FT_Bitmap bitmap{};
        bitmap.width = image.width();
        bitmap.rows = image.height();
        bitmap.pitch = int(image.bytesPerLine());
        bitmap.buffer = image.bits();
        bitmap.num_grays = 256;
        bitmap.pixel_mode = key.smooth ? FT_PIXEL_MODE_GRAY : FT_PIXEL_MODE_MONO;
        FT_Outline_Get_Bitmap(m_library, &outline, &bitmap);
        if (!key.smooth) {
            // With black and white as its two colours, the conversion yields coverages of 0 and
            // 255.
            image.setColorTable({0xFF000000, 0xFFFFFFFF});
            image.convertTo(QImage::Format_Grayscale8);
        }
        // The first row of the picture is the highest one, hence `high`, turned over because y
        // runs down here.
        return {{low.x(), -high.y()}, image};
    }

    FT_Library m_library = nullptr;
    QHash<const FontFace*, FT_Face> m_faces;
    QHash<Key, GlyphPicture> m_pictures;
    std::size_t m_bytes = 0;
};

/// Puts the darker of both pictures on `all`.
void add(const GlyphPicture& glyph, QPoint corner, QImage& all)
{
    if (glyph.coverage.isNull()) // a blank, whose corner may lie anywhere
        return;
    uchar* to = all.bits() + corner.y() * all.bytesPerLine() + corner.x();
    for (int y = 0; y < glyph.coverage.height(); ++y, to += all.bytesPerLine()) {
        const uchar* const from = glyph.coverage.constScanLine(y);
        // With the larger value, overlapping glyphs join without a darker seam. The glyph must lie
        // wholly within `all`, as nothing is clipped.
        std::transform(from, from + glyph.coverage.width(), to, to, [](uchar a, uchar b) { return std::max(a, b); });
    }
}

}

std::optional<RunPicture> runPicture(
    const TextLayout::Glyphs& text, const GlyphRun& run, CGPoint origin, const QTransform& toPixels, bool smooth)
{
    constexpr double largest = 256; // pixels an em
    const double size = run.style.font.size;
    const double scale
        = std::max(std::hypot(toPixels.m11(), toPixels.m12()), std::hypot(toPixels.m21(), toPixels.m22()));
    // None sends the caller to outlines: for perspective, for coloured faces and for large text.
    // Size 100 at scale 3 makes 300 pixels an em, which is too large.
    if (!toPixels.isAffine() || size * scale > largest || run.face.isColored())
        return {};

    static thread_local Pictures pictures;
    const auto fixed
        = [&](double value) { return int(std::lround(value * size / run.face.unitsPerEm() * 64 * 65536)); };
    // At size 16 and 2048 units an em, unscaled, the factor is 32768, or one half: 2048 units
    // become 1024 parts of 1/64, which is 16 pixels. The mixed terms change sign because y is
    // turned over on both sides.
    Key key{&run.face, {fixed(toPixels.m11()), fixed(-toPixels.m21()), fixed(-toPixels.m12()), fixed(toPixels.m22())}};
    key.smooth = smooth;
    // Upright text stands on whole pixels, which keeps its strokes sharp.
    const int stepX = smooth ? 1 : 4;
    const int stepY = smooth && (toPixels.m12() != 0 || toPixels.m21() != 0) ? 1 : 4;
    // The result counts quarter pixels. 10.3 gives 41 at step 1, so pixel 10 and quarter 1; at
    // step 4 it gives 40, so pixel 10 and quarter 0. Rounding down keeps this right below zero:
    // -0.3 gives -1, so pixel -1 and quarter 3.
    const auto quarters = [](double pixels, int step) { return step * int(std::floor(pixels * 4 / step + 0.5)); };

    std::vector<GlyphPicture> glyphs;
    QRect box;
    text.forEachGlyph(run, [&](std::uint32_t glyph, CGPoint place) {
        const QPointF point = toPixels.map(QPointF(origin + run.origin() + place));
        const QPoint at(quarters(point.x(), stepX), quarters(point.y(), stepY));
        key.glyph = glyph;
        key.quarters = {at.x() & 3, at.y() & 3};
        glyphs.push_back(pictures.get(key));
        // Moves the copy only; the stored picture keeps its corner relative to the origin.
        glyphs.back().corner += QPoint(at.x() >> 2, at.y() >> 2);
        // A blank has an empty rectangle, which does not widen the box. A run of nothing but
        // blanks ends as a null image, not as none, so no outlines are tried for it.
        box |= QRect(glyphs.back().corner, glyphs.back().coverage.size());
    });
    RunPicture all{box.topLeft(), QImage(box.size(), QImage::Format_Grayscale8)};
    all.coverage.fill(0);
    for (const GlyphPicture& glyph : glyphs)
        add(glyph, glyph.corner - all.corner, all.coverage);
    return all;
}

}
