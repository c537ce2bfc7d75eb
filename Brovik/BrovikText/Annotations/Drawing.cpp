/*
 * Draws the annotations that lie over the text: ghost lines, wavy underlines, labels, chips and
 * severity glyphs. The overlay first works out the placement for the dirty rectangle, whose
 * entries hold frames and an index into the overlay's own lists of marks, ghosts, chips and folds.
 * A painter made for this one pass then draws them kind by kind, and the order decides what covers
 * what. Grounds are painted in two coats, the view's background and then the tint, so that they
 * hide the text beneath.
 */
#include "BrovikText/Annotations/Drawing.h"

#include "BrovikText/Annotations/AnnotationLayoutManager.h"
#include "BrovikText/Annotations/Overlay.h"
#include "BrovikText/Ruler/LineNumberRuler.h"

using namespace Platform;
using namespace BrovikKit::Text;
using Placement = BrovikTextAnnotationPlacement;
namespace Studio = BrovikKit::Studio;

void BrovikKit::Text::drawMarkGlyph(
    CGContext& context, MarkSeverity severity, const CGRect& square, const Studio::Palette& palette)
{
    const CGColor color = ink(tone(severity), palette).cgColor();
    context.setFill(color);
    if (severity == MarkSeverity::error) {
        context.fillEllipse(square);
    } else if (severity == MarkSeverity::warning) {
        const CGPoint corners[]{
            {square.midX(), square.minY()}, {square.maxX(), square.maxY()}, {square.minX(), square.maxY()}};
        context.fill(CGPath::lines(corners, true));
    } else {
        // The ring is stroked half its width further in, so it stays within the square: a square
        // of 10 gets a stroke of 2, inset by 1. Small squares keep a stroke of at least 1.
        const double width = std::max(1.0, square.width() / 5);
        context.setStroke(color);
        context.setLine({.width = width});
        context.strokeEllipse(square.inset(width / 2));
    }
}

namespace {

CGPath capsule(const CGRect& rect)
{
    return CGPath::roundedRect(rect, std::min(rect.width(), rect.height()) / 2);
}

/// Bends up first. Its last bend may reach beyond the band.
CGPath wave(const CGRect& band)
{
    // One bend is as long as the band is high. A band 10 wide and 4 high gets bends from 0, 4 and
    // 8, the last ending at 12. The lower limit of 1 keeps the loop moving when the band has no
    // height.
    const double step = std::max(1.0, band.height());
    CGPath path;
    path.moveTo({band.minX(), band.midY()});
    for (double x = band.minX(), bend = -step / 2; x < band.maxX(); x += step, bend = -bend)
        path.quadTo({x + step / 2, band.midY() + bend}, {x + step, band.midY()});
    return path;
}

/// Draws single annotations, in the colours and sizes of one view.
struct Painter {
    // References into the view and the palette, so a painter must not outlive the drawing pass it
    // was made for.
    CGContext& context;
    const TextView& view;
    const Studio::Palette& palette;
    const AnnotationMetrics metrics{view.textFont()};

    CGColor color(AnnotationTone tone) const { return ink(tone, palette).cgColor(); }

    /// The tints are translucent, and text must not shine through them.
    void fillGround(const CGPath& shape, AnnotationTone tone) const
    {
        for (const CGColor& color : {view.colors().background.in(view.palette()), fill(tone, palette).cgColor()}) {
            context.setFill(color);
            context.fill(shape);
        }
    }

    void drawGhostLine(const GhostLine& ghost, const Placement::Ghost& placed, const CGRect& drawn) const
    {
        // The ground spans the drawn width, but the text starts at the view's own left inset, so a
        // partial redraw puts it in the same place.
        const CGRect row(drawn.minX(), placed.row.minY(), drawn.width(), placed.row.height());
        fillGround(CGPath::rect(row), tone(ghost.kind));
        const TextStyle style{view.textFont(), color(tone(ghost.kind))};
        const CGPoint start{view.inset().width + LayoutManager::padding, row.minY() + placed.baseline};
        const StyledText text(ghost.text, style, {.tabInterval = view.tabInterval()});
        context.draw(text, start);
        if (!ghost.note.isEmpty()) {
            context.draw(StyledText(ghost.note, metrics.font, style.color),
                {start.x + measureText(text).width + metrics.gapAfterText, centeredBaseline(metrics.font, row)});
        }
        // Without line numbers the sign stands in the left margin, centred between the view's edge
        // and the text: with the text at 20 and a sign 8 wide, it starts at 6.
        if (!BrovikKit::Native::TextView::showsLineNumbers(view)) {
            const QString mark = sign(ghost.kind);
            context.draw(StyledText(mark, style), {(start.x - lineWidth(mark, style.font)) / 2, start.y});
        }
    }

    void drawWave(const CGRect& band, AnnotationTone tone) const
    {
        context.save();
        // The clip cuts off the bend that overshoots the right end, and is a stroke's width taller
        // on both sides so that the crests keep their full thickness.
        context.clip(band.inset(0, -metrics.strokeWidth));
        stroke(wave(band), tone);
        context.restore();
    }

    void drawLabel(const CGRect& rect, const QString& text, AnnotationTone tone) const
    {
        // A radius above half of either side would not fit, so small labels get a smaller one.
        fillGround(
            CGPath::roundedRect(rect, std::min({metrics.labelRadius, rect.width() / 2, rect.height() / 2})), tone);
        context.draw(truncated(StyledText(text, metrics.font, color(tone)), rect.width() - 2 * metrics.labelPadding),
            {rect.minX() + metrics.labelPadding, centeredBaseline(metrics.font, rect)});
    }

    void drawChip(const CGRect& rect, const QString& text, AnnotationTone tone, bool hasBorder) const
    {
        fillGround(capsule(rect), tone);
        context.draw(StyledText(text, metrics.font, color(tone)),
            {rect.midX() - lineWidth(text, metrics.font) / 2, centeredBaseline(metrics.font, rect)});
        // Inset by half the stroke, which keeps the border within the chip's frame.
        if (hasBorder)
            stroke(capsule(rect.inset(metrics.strokeWidth / 2)), tone);
    }

    void stroke(const CGPath& path, AnnotationTone tone) const
    {
        context.setStroke(color(tone));
        context.setLine({.width = metrics.strokeWidth});
        context.stroke(path);
    }
};

}

// Carries the line washes on into the strips left and right of the text container. Each strip is
// passed on its own because drawWashes fills the full width of the rectangle it is given.
void BrovikTextAnnotationOverlay::drawWashMargins(CGContext& context, const CGRect& rect) const
{
    const auto* const manager = view().aid<BrovikTextAnnotationLayoutManager>();
    if (!manager)
        return;
    const CGRect container = view().layoutManager().containerRect();
    const double right = container.maxX();
    manager->drawWashes(context, {rect.minX(), rect.minY(), container.minX() - rect.minX(), rect.height()});
    manager->drawWashes(context, {right, rect.minY(), rect.maxX() - right, rect.height()});
}

void BrovikTextAnnotationOverlay::draw(CGContext& context, const CGRect& rect)
{
    drawWashMargins(context, rect);
    Placement placed = placement(rect);
    // Marks with a higher severity value are drawn later and so lie on top where they overlap;
    // equal ones keep their order. Sorting moves only the placements, whose indices still point
    // into the unsorted marks.
    std::ranges::stable_sort(placed.marks, {}, [this](const auto& mark) { return marks[mark.index].severity; });
    const Painter painter{context, view(), studioPalette()};
    const auto isLit = [this](Target target) { return m_hovered == target || m_pressed == target; };

    // Ghost lines come first, since their opaque ground runs across the whole width and would
    // cover what was drawn before.
    for (const Placement::Ghost& ghost : placed.ghosts)
        painter.drawGhostLine(ghosts[ghost.index], ghost, rect);
    for (const Placement::Mark& mark : placed.marks) {
        for (const Placement::Underline& underline : mark.underlines)
            painter.drawWave(underline.wave, tone(marks[mark.index].severity));
    }
    // A loop of its own, so that no underline runs over a label.
    for (const Placement::Mark& mark : placed.marks) {
        if (mark.label)
            painter.drawLabel(*mark.label, marks[mark.index].label, tone(marks[mark.index].severity));
    }
    for (const auto& [index, frame] : placed.chips)
        painter.drawChip(frame, chips[index].text, chips[index].tone, isLit({Target::Kind::chip, index}));
    for (const Placement::Fold& fold : placed.folds) {
        if (fold.chip) {
            painter.drawChip(*fold.chip, foldWords(fold.index).chipText, AnnotationTone::neutral,
                isLit({Target::Kind::foldChip, fold.index}));
        }
    }
    // The glyphs come last and stay uncovered by labels and chips.
    for (const Placement::Mark& mark : placed.marks) {
        if (mark.dot)
            drawMarkGlyph(context, marks[mark.index].severity, *mark.dot, painter.palette);
    }
}
