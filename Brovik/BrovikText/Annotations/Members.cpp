/*
 * Lets a host read and set a view's annotations, which are kept as fields of the view's overlay.
 * Getters hand a pointer to a field to `read` and setters hand one to `store`, so a view without
 * an overlay reads as empty, and setting nothing leaves it without one. Ghost lines and the right
 * edge also change the layout, so their setters follow `store` with an update that compares the
 * new field with what the layout has.
 */
#include "BrovikText/Annotations/Members.h"

#include "BrovikText/Annotations/Overlay.h"

namespace BrovikKit::Native::TextView {

using Overlay = BrovikTextAnnotationOverlay;

namespace {

template <class Value> Value read(const Platform::TextView& view, Value Overlay::*field)
{
    const Overlay* const overlay = annotationOverlay(view);
    // The fallback matches the defaults of the overlay's fields: an empty list, no value, or
    // false.
    return overlay ? overlay->*field : Value{};
}

/// A view gets no overlay just to be told that there is nothing to show.
template <class Value> void store(Platform::TextView& view, Value Overlay::*field, Value& value, bool isNothing)
{
    // Once there is an overlay, nothing is stored like any other value, since an empty list has to
    // replace the one that shows.
    if (isNothing && !annotationOverlay(view))
        return;
    Overlay& overlay = view.requireAid<Overlay>();
    overlay.*field = std::move(value);
    overlay.redraw();
}

}

Overlay* annotationOverlay(const Platform::TextView& view)
{
    return view.aid<Overlay>();
}

std::vector<Text::Chip> annotationChips(const Platform::TextView& view)
{
    return read(view, &Overlay::chips);
}

void setAnnotationChips(Platform::TextView& view, std::vector<Text::Chip> chips)
{
    store(view, &Overlay::chips, chips, chips.empty());
}

std::vector<Text::LineMark> lineMarks(const Platform::TextView& view)
{
    return read(view, &Overlay::marks);
}

void setLineMarks(Platform::TextView& view, std::vector<Text::LineMark> marks)
{
    store(view, &Overlay::marks, marks, marks.empty());
}

std::vector<Text::RangeWash> rangeWashes(const Platform::TextView& view)
{
    return read(view, &Overlay::washes);
}

void setRangeWashes(Platform::TextView& view, std::vector<Text::RangeWash> washes)
{
    store(view, &Overlay::washes, washes, washes.empty());
}

std::vector<Text::GhostLine> ghostLines(const Platform::TextView& view)
{
    return read(view, &Overlay::ghosts);
}

void setGhostLines(Platform::TextView& view, std::vector<Text::GhostLine> ghosts)
{
    store(view, &Overlay::ghosts, ghosts, ghosts.empty());
    // Still null when an empty list met a view without an overlay.
    if (Overlay* const overlay = annotationOverlay(view))
        overlay->updateGhostAnchors();
}

std::optional<bool> annotationIncreasedContrast(const Platform::TextView& view)
{
    return read(view, &Overlay::increasedContrast);
}

void setAnnotationIncreasedContrast(Platform::TextView& view, std::optional<bool> increased)
{
    // False is a value too: it overrides the desktop, so it gives the view an overlay, while none
    // does not.
    store(view, &Overlay::increasedContrast, increased, !increased.has_value());
}

bool placesRightToLeftLinesAtTheEdge(const Platform::TextView& view)
{
    return read(view, &Overlay::placesRightToLeftLinesAtTheEdge);
}

void setPlacesRightToLeftLinesAtTheEdge(Platform::TextView& view, bool places)
{
    store(view, &Overlay::placesRightToLeftLinesAtTheEdge, places, !places);
    if (Overlay* const overlay = annotationOverlay(view))
        overlay->updateRightEdge();
}

bool activateAnnotation(Platform::TextView& view, CGPoint point)
{
    Overlay* const overlay = annotationOverlay(view);
    const auto target = overlay ? overlay->target(point) : std::nullopt;
    // The action may close the document, so the answer comes from the local `target` and nothing
    // touches view or overlay afterwards.
    if (target)
        overlay->activate(*target);
    return target.has_value();
}

std::optional<CGRect> annotationChipFrame(const Platform::TextView& view, qsizetype index)
{
    const Overlay* const overlay = annotationOverlay(view);
    return overlay ? overlay->chipFrame(index) : std::nullopt;
}

}
