/*
 * Draws the pictures of files, languages and folders from the places and tones they bring along.
 * Files and languages go through one template and differ in ink and accents; a folder is built
 * from a back, a front and a lip. Each drawing scales the context to the unit square and restores
 * it at the end. Later layers cover earlier ones, so the order of the calls matters.
 */
#include "BrovikIcons/Drawing.h"

#include "BrovikIcons/Shapes.h"

namespace BrovikKit::Icons {

namespace {

/// Files and languages are pages: accents lie beneath the glyph.
template <typename Picture>
void drawPage(const Picture& picture, const Tone& ink, const std::vector<Language::Picture::Accent>& accents,
    CGContext& context, double side)
{
    constexpr CGRect page = File::Picture::page;
    const CGPoint foldStart{page.maxX() - File::Picture::foldSize, page.minY()};
    const CGPoint foldEnd{page.maxX(), page.minY() + File::Picture::foldSize};
    const CGPoint corners[]{page.origin, foldStart, foldEnd, {page.maxX(), page.maxY()}, {page.minX(), page.maxY()}};
    const CGPath outline = CGPath::lines(corners, true);
    const CGPoint fold[]{foldStart, {foldStart.x, foldEnd.y}, foldEnd};

    const Saved saved(context);
    context.setAntialias(true);
    context.scale(side, side);
    fill(context, outline, picture.sheet);
    // Needs no clip, because the corners are sharp and the triangle's long side lies exactly on
    // the slanted edge of the page.
    fill(context, CGPath::lines(fold, true), picture.fold());
    for (const auto& [glyph, tone] : accents)
        draw(context, glyph, File::Picture::glyphBox, tone);
    draw(context, picture.glyph, File::Picture::glyphBox, ink);
    // Comes last so that neither the fold nor the glyph covers the inner half of the line.
    if (const std::optional<Tone> edge = picture.edge())
        stroke(context, outline, *edge, picture.edgeWidth());
}

// Expects a context already scaled to the unit square.
void drawLock(CGContext& context, double lineWidth)
{
    using Folder::Picture;
    constexpr CGRect box = Picture::lockBox;
    const CGRect body{box.minX(), box.minY() + 0.4 * box.height(), box.width(), 0.6 * box.height()};
    const double left = box.minX() + 0.26 * box.width();
    const double right = box.minX() + 0.74 * box.width();
    const double shoulder = box.minY() + 0.2 * box.height();
    // Both control points lie at the top of the box, so the curve itself peaks 0.05 of the height
    // below it.
    const CGPath shackle = CGPath()
                               .moveTo({left, body.minY()})
                               .lineTo({left, shoulder})
                               .cubicTo({left, box.minY()}, {right, box.minY()}, {right, shoulder})
                               .lineTo({right, body.minY()});
    stroke(context, shackle, Picture::lockInkTone, lineWidth);
    // Inset by half the line, so the stroke ends at the edge of the body. Painted after the
    // shackle, it covers the round ends of its legs.
    const CGPath outline = CGPath::roundedRect(body.inset(lineWidth / 2), 0.14 * box.width());
    fill(context, outline, Picture::lockBodyTone);
    stroke(context, outline, Picture::lockInkTone, lineWidth);
}

}

void draw(const File::Picture& picture, CGContext& context, double side)
{
    drawPage(picture, File::Picture::ink, {}, context, side);
}

void draw(const Language::Picture& picture, CGContext& context, double side)
{
    drawPage(picture, picture.ink, picture.accents, context, side);
}

void draw(const Folder::Picture& picture, CGContext& context, double side)
{
    using Folder::Picture;
    const Saved saved(context);
    context.setAntialias(true);
    context.scale(side, side);
    const CGPath back = roundedPolygon(Picture::outline, Picture::cornerRadius);
    fill(context, back, picture.backTone());
    fill(context, CGPath::roundedRect(Picture::frontBox, Picture::cornerRadius), Picture::frontBox, picture.frontTone(),
        picture.tone);
    fill(context, CGPath::roundedRect(Picture::lipBox, Picture::lipBox.height() / 2), picture.lipTone());
    draw(context, picture.glyph, Picture::glyphBox, Picture::ink);
    if (const std::optional<Tone> edge = picture.edge())
        stroke(context, back, *edge, picture.edgeWidth());
    // Inside the scaled context and above the edge; more contrast widens the lines from 2.56 to
    // 3.2 pixels at a side of 64.
    if (picture.isLocked)
        drawLock(context, picture.increasesContrast ? 0.05 : 0.04);
}

}
