/*
 * Turns an entry into a picture. render makes a square of pixels and calls draw, which scales the
 * context so that one unit is the whole side, then visits the entry with an EntryDrawing. Folders
 * and pages differ in outline but share drawBody for shadow, gradient and gloss; the scheme gives
 * the colours and decides which of these effects appear. Coordinates are parts of the side, and
 * the side itself is passed along for lengths that depend on pixels.
 */
#include "BrovikIcons/Drawing.h"

#include "BrovikIcons/Shapes.h"

namespace BrovikKit::Icons {

namespace {

/// Draws one entry in the unit square, y down.
class EntryDrawing {
public:
    // Keeps references to the scheme and the context, so it must not outlive the call to draw that
    // makes it.
    EntryDrawing(const LookScheme& scheme, CGContext& context, double side)
        : m_scheme(scheme)
        , m_context(context)
        , m_side(side)
    {
    }

    void operator()(const FolderEntry& entry) const
    {
        constexpr CGRect box{0.05, 0.15, 0.9, 0.72};
        const double slope = 0.16 * box.height();
        const double tab = box.minX() + 0.42 * box.width();
        const CGPoint corners[]{box.origin, {tab, box.minY()}, {tab + 0.7 * slope, box.minY() + slope},
            {box.maxX(), box.minY() + slope}, {box.maxX(), box.maxY()}, {box.minX(), box.maxY()}};
        // The corners of the slope get less than they ask for: with a radius of 0.2 each wants
        // 0.104 of an edge 0.141 long, so both shrink to about 0.135.
        const CGPath outline = roundedPolygon(corners, m_scheme.highlight > 0 ? 0.2 : 0.12);
        drawBody(outline, box, m_scheme.folderTop, m_scheme.folderBottom, m_scheme.highlight);
        stroke(m_context, outline, m_scheme.edge, m_scheme.edgeWidth);

        // This box ends at (0.40, 0.50), 0.356 from the centre of the repository mark, whose
        // radius is 0.32, so the disc does not cover it.
        constexpr CGRect besideMark{0.12, 0.24, 0.28, 0.26};
        constexpr CGRect alone{0.27, 0.4, 0.46, 0.4};
        draw(m_context, glyph(entry.kind), entry.isRepository ? besideMark : alone, m_scheme.folderGlyph);
        if (entry.isRepository)
            drawRepositoryMark();
    }

    void operator()(File::Kind kind) const { drawPage(File::glyph(kind), File::sheetTone(kind)); }

    // Takes the glyph and the sheet from the language's picture; its accents and its own ink are
    // left out here.
    void operator()(Language::Kind kind) const
    {
        const Language::Picture picture = Language::Picture::make(kind);
        drawPage(picture.glyph, picture.sheet);
    }

private:
    void drawBody(const CGPath& outline, const CGRect& box, const Tone& top, const Tone& bottom, double gloss) const
    {
        // The shadow needs a flat fill of its own, since the gradient below is clipped to the
        // outline and would cut it off. Saved ends the shadow before anything else is painted.
        if (m_scheme.shadow > 0) {
            const Saved saved(m_context);
            // Given in pixels, not in parts of the side: 0.02 at 64 pixels falls 1.28 pixels.
            const double distance = m_scheme.shadow * m_side;
            m_context.setShadow({0, -distance}, 1.6 * distance, CGColor::black(0.35)); // falls down
            fill(m_context, outline, bottom);
        }
        fill(m_context, outline, box, top, bottom);
        if (gloss > 0) {
            const Saved saved(m_context);
            m_context.clip(outline);
            // The ellipse starts 0.35 of the height above the box and is 0.85 high, so the gloss
            // ends at the middle: at 0.51 for a folder.
            fill(m_context,
                CGPath::ellipse({box.minX() - 0.1 * box.width(), box.minY() - 0.35 * box.height(), 1.2 * box.width(),
                    0.85 * box.height()}),
                white.withAlpha(gloss));
        }
    }

    void drawPage(const File::Glyph& glyph, const Tone& sheet) const
    {
        constexpr CGRect box{0.14, 0.04, 0.72, 0.92};
        constexpr double fold = 0.2;
        const CGPoint foldStart{box.maxX() - fold, box.minY()};
        const CGPoint foldEnd{box.maxX(), box.minY() + fold};
        const CGPoint corners[]{box.origin, foldStart, foldEnd, {box.maxX(), box.maxY()}, {box.minX(), box.maxY()}};
        const CGPath outline = roundedPolygon(corners, m_scheme.highlight > 0 ? 0.14 : 0.1);
        drawBody(outline, box, m_scheme.pageTop, m_scheme.pageBottom, 1.5 * m_scheme.highlight);
        {
            const Saved saved(m_context);
            m_context.clip(outline); // whose corners are rounder
            const CGPoint triangle[]{foldStart, {foldStart.x, foldEnd.y}, foldEnd};
            fill(m_context, CGPath::lines(triangle, true), m_scheme.fold);
        }
        stroke(m_context, outline, m_scheme.edge, m_scheme.edgeWidth);

        fill(m_context, CGPath::roundedRect({0.22, 0.36, 0.56, 0.5}, 0.1), m_scheme.plateTone(sheet));
        draw(m_context, glyph, {0.27, 0.4, 0.46, 0.42}, File::Picture::ink);
    }

    /// A branch on a disc in the lower right corner.
    void drawRepositoryMark() const
    {
        constexpr double radius = 0.32;
        constexpr CGPoint center{0.68, 0.68};
        constexpr double unit = radius / 1.5;
        // One pixel in the unit square. It is the least width of the branch: at 16 pixels the line
        // is 0.0625 wide instead of 0.03, which would be half a pixel.
        const double pixel = 1 / m_side;
        fill(m_context, CGPath::circle(center, radius), m_scheme.markDisc);

        const auto at = [&](double x, double y) { return center + CGPoint{x, y} * unit; };
        CGPath branch = CGPath::line(at(-0.6, -0.95), at(-0.6, 0.95));
        branch.moveTo(at(-0.6, 0.35)).quadTo(at(-0.6, -0.2), at(0.75, -0.2));
        stroke(m_context, branch, m_scheme.markInk, std::max(0.03, pixel));
        for (const CGPoint end : {at(-0.6, -0.95), at(-0.6, 0.95), at(0.75, -0.2)})
            fill(m_context, CGPath::circle(end, 1.3 * std::max(0.045, pixel)), m_scheme.markInk);
    }

    const LookScheme& m_scheme;
    CGContext& m_context;
    double m_side;
};

}

void draw(const Entry& entry, const LookScheme& scheme, CGContext& context, double side)
{
    // Undoes the scale afterwards, so the caller can go on drawing in its own units.
    const Saved saved(context);
    context.setAntialias(true);
    context.scale(side, side);
    std::visit(EntryDrawing(scheme, context, side), entry);
}

CGImage render(const Entry& entry, const LookScheme& scheme, int pixels)
{
    return squarePicture(pixels, [&](CGContext& context) { draw(entry, scheme, context, pixels); });
}

}
