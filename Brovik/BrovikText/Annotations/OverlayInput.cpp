/*
 * Turns points in the document into presses, hovers and tooltips of annotations. Between events
 * only the pressed and the hovered target are remembered: `target` places the annotations at a
 * point's height anew and tests them. A press is stored, and its release activates it if the same
 * target is still under the pointer. Actions may change the lists they stand in, so they run from
 * copies.
 */
#include "BrovikText/Annotations/Overlay.h"

using namespace Platform;
using namespace BrovikKit::Text;
using Placement = BrovikTextAnnotationPlacement;
using Kind = BrovikTextAnnotationOverlay::Target::Kind;

namespace {

bool holds(const std::optional<CGRect>& rect, CGPoint point)
{
    return rect && rect->contains(point);
}

bool isOnLabelOrDot(const Placement::Mark& mark, CGPoint point)
{
    return holds(mark.label, point) || holds(mark.dot, point);
}

/// Takes a copy, since an action may replace the list that it stands in.
void run(std::function<void()> action)
{
    if (action)
        action();
}

}

// Where annotations overlap, chips win over fold chips, and those over marks. Chips and marks
// without an action are passed over, so that a press can reach what lies beneath them.
auto BrovikTextAnnotationOverlay::target(CGPoint point) const -> std::optional<Target>
{
    const Placement placed = placement(strip(point.y));
    for (const Placement::Chip& chip : placed.chips) {
        if (chip.rect.contains(point) && chips[chip.index].isPressable())
            return Target{Kind::chip, chip.index};
    }
    for (const Placement::Fold& fold : placed.folds) {
        if (holds(fold.chip, point))
            return Target{Kind::foldChip, fold.index};
    }
    for (const Placement::Mark& mark : placed.marks) {
        if (isOnLabelOrDot(mark, point) && marks[mark.index].action)
            return Target{Kind::mark, mark.index};
    }
    return {};
}

void BrovikTextAnnotationOverlay::activate(Target target)
{
    if (target.kind == Kind::foldChip || target.kind == Kind::chevron) {
        handleFoldRequest(ToggleFold{target.index});
    } else if (target.kind == Kind::mark) {
        // An index that is no longer in the list is ignored.
        if (target.index >= 0 && target.index < std::ssize(marks))
            run(marks[target.index].action);
    } else if (const auto frame = chipFrame(target.index)) {
        // Copied whole, with the frame found beforehand, since the first action may change the
        // chips while the second is still to run.
        const Chip chip = chips[target.index];
        run(chip.action);
        if (chip.anchoredAction)
            chip.anchoredAction(*frame);
    }
}

// Looks only at what is visible: a chip that is scrolled away has no frame, and `activate` then
// does nothing for it.
std::optional<CGRect> BrovikTextAnnotationOverlay::chipFrame(qsizetype index) const
{
    const Placement placed = placement(view().visibleRect());
    const auto chip = std::ranges::find(placed.chips, index, &Placement::Chip::index);
    return chip != placed.chips.end() ? std::optional(chip->rect) : std::nullopt;
}

bool BrovikTextAnnotationOverlay::performMarkActionAtY(double y)
{
    const std::vector<MarkRow> rows = markRows(strip(y));
    // Rows come least severe first, so searching from the back finds the most severe mark with an
    // action. With rows at 0 to 18 and 18 to 36, a `y` of 18 belongs to the second.
    const auto hit = std::find_if(rows.rbegin(), rows.rend(),
        [&](const MarkRow& mark) { return mark.row.minY() <= y && y < mark.row.maxY() && marks[mark.index].action; });
    if (hit == rows.rend())
        return false;
    run(marks[hit->index].action);
    return true;
}

bool BrovikTextAnnotationOverlay::pointerPressed(const PointerEvent& event)
{
    m_pressed = target(event.location);
    if (m_pressed)
        view().redraw();
    return m_pressed.has_value();
}

void BrovikTextAnnotationOverlay::pointerReleased(const PointerEvent& event)
{
    const auto pressed = std::exchange(m_pressed, {});
    view().redraw();
    // Two empty targets compare equal, so the first test must guard the dereference.
    if (pressed && pressed == target(event.location))
        activate(*pressed);
}

void BrovikTextAnnotationOverlay::pointerMoved(const std::optional<PointerEvent>& event)
{
    setHovered(event ? target(event->location) : std::nullopt);
}

void BrovikTextAnnotationOverlay::setHovered(std::optional<Target> target)
{
    if (std::exchange(m_hovered, target) == target)
        return;
    view().redraw();
    view().updatePointerShape();
}

std::optional<Qt::CursorShape> BrovikTextAnnotationOverlay::pointerShape() const
{
    return m_hovered ? std::optional(Qt::PointingHandCursor) : std::nullopt;
}

// Unlike a press, this needs no action and also answers over underlined characters. The first mark
// in list order that has a text wins.
QString BrovikTextAnnotationOverlay::toolTip(CGPoint point)
{
    const auto isUnderlined = [point](const Placement::Underline& line) { return line.characters.contains(point); };
    for (const Placement::Mark& mark : placement(strip(point.y)).marks) {
        const QString& text = marks[mark.index].toolTip;
        if (!text.isEmpty() && (isOnLabelOrDot(mark, point) || std::ranges::any_of(mark.underlines, isUnderlined)))
            return text;
    }
    return {};
}
