/*
 * Keeps the annotations in step with the view, its text and the desktop. The constructor
 * subscribes to their changes: an edit moves every stored place, while scrolling and resizing end
 * the hover and check the right edge. What affects layout is copied into `room`, the layout's
 * delegate, and laid out anew only where it differs from before; the rest needs just `redraw`.
 */
#include "BrovikText/Annotations/Overlay.h"

#include "BrovikText/Annotations/AnnotationLayoutManager.h"
#include "TextSystem/TextScrollView.h"
#include "Views/DesktopSettings.h"

using namespace Platform;
using namespace BrovikKit::Text;
namespace Studio = BrovikKit::Studio;

BrovikTextAnnotationOverlay::BrovikTextAnnotationOverlay(TextView& view)
    : TextAid(view, Level::annotations)
    , room(view.storage())
{
    m_observations = {
        NotificationCenter::standard().observe(DesktopSettings::changed, [this](auto&) { redraw(); }),
        view.observe(TextView::Notice::scrolled, [this] { viewMoved(); }),
        view.observe(TextView::Notice::resized, [this] { viewMoved(); }),
        view.storage().observeWillProcess([this](const TextEdit& edit) {
            // A change of attributes alone moves no characters.
            if (edit.changesCharacters)
                moveAnnotations(Edit::of(edit.range, edit.changeInLength));
        }),
    };
}

BrovikTextAnnotationOverlay::~BrovikTextAnnotationOverlay()
{
    // The view may be gone already, so that is asked first. The room dies with the overlay and
    // must not stay behind as delegate, but another delegate is left in place.
    if (m_livingView && view().layoutManager().delegate() == &room)
        view().layoutManager().setDelegate(nullptr);
}

LayoutManager& BrovikTextAnnotationOverlay::layoutWithRoom()
{
    // The constructor sets no delegate; it is set here, once the room has something to change.
    view().layoutManager().setDelegate(&room);
    return view().layoutManager();
}

CGRect BrovikTextAnnotationOverlay::strip(double y) const
{
    const CGRect visible = view().visibleRect();
    return {visible.minX(), y, visible.width(), 1};
}

const Studio::Palette& BrovikTextAnnotationOverlay::studioPalette() const
{
    return Studio::Palette::resolve(isDark(view().palette()) ? Studio::Appearance::dark : Studio::Appearance::light,
        increasedContrast.value_or(DesktopSettings::current().increasesContrast));
}

void BrovikTextAnnotationOverlay::redraw()
{
    // Washes are handed on with their colours resolved, so a new palette or contrast reaches them
    // only through this call.
    handOnWashes();
    view().redraw();
    if (const TextScrollView* scrollView = view().scrollView(); scrollView && scrollView->ruler())
        scrollView->ruler()->update();
}

void BrovikTextAnnotationOverlay::handOnWashes()
{
    // With a layout manager in place, an empty list must still go through to clear the old washes.
    if (washes.empty() && !view().aid<BrovikTextAnnotationLayoutManager>())
        return;
    auto& colored = BrovikKit::Native::TextView::annotationLayoutManager(view()).washes;
    const Studio::Palette& palette = studioPalette();
    colored.clear();
    for (const RangeWash& wash : washes)
        colored.push_back({wash.range, fill(wash.tone, palette).cgColor()});
}

void BrovikTextAnnotationOverlay::viewMoved()
{
    setHovered({});
    updateRightEdge();
}

void BrovikTextAnnotationOverlay::updateGhostAnchors()
{
    std::vector<qsizetype> anchors;
    std::ranges::transform(ghosts, std::back_inserter(anchors), &GhostLine::characterIndex);
    std::ranges::sort(anchors);
    std::vector<qsizetype> changed;
    // Needs both lists sorted. From 10, 40 to 10, 40, 40 only 40 differs, so one paragraph is laid
    // out anew; a removed anchor differs too, which closes its room.
    std::ranges::set_symmetric_difference(anchors, room.anchors, std::back_inserter(changed));
    if (changed.empty())
        return;
    room.anchors = std::move(anchors);
    for (const qsizetype anchor : changed)
        layoutWithRoom().invalidate(view().storage().paragraphRange(anchor));
    view().layoutVisibleText();
}

void BrovikTextAnnotationOverlay::updateRightEdge()
{
    std::optional<double> edge;
    if (placesRightToLeftLinesAtTheEdge) {
        const double margin = view().inset().width;
        // A width of 500 with a margin of 20 gives 480. A view no wider than both margins keeps
        // the edge it had, which spares a layout of the whole text.
        edge = view().width() > 2 * margin ? view().width() - margin : room.rightEdge;
    }
    if (std::exchange(room.rightEdge, edge) == edge)
        return;
    layoutWithRoom().invalidate({0, view().storage().length()});
    view().layoutVisibleText();
    redraw();
}

void BrovikTextAnnotationOverlay::moveAnnotations(const Edit& edit)
{
    const auto move = [&edit](qsizetype& index) { index = edit.adjustedLocation(index); };
    std::ranges::for_each(chips, move, &Chip::characterIndex);
    std::ranges::for_each(ghosts, move, &GhostLine::characterIndex);
    // The room's copies move along with the ghosts, so that `updateGhostAnchors` later finds only
    // what the host has changed.
    std::ranges::for_each(room.anchors, move);
    for (LineMark& mark : marks) {
        move(mark.characterIndex);
        if (mark.underline)
            mark.underline = edit.adjusted(*mark.underline);
    }
    for (RangeWash& wash : washes)
        wash.range = edit.adjusted(wash.range);
    moveFolds(edit);
    // Comes last because it hands on the ranges of the washes, which must have moved by then.
    redraw();
}
