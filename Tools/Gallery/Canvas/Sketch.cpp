/*
 * Runs a small editor on top of a canvas widget. Four coroutines read the canvas's streams and
 * hand each value to the take() for its type. A press goes through begin(), drag() and finish():
 * until the end the surface only previews a matrix kept in m_drag, and changeSelection() then
 * writes it into the document. After a change to the document or selection, showScene() sends the
 * items and overlay to the surface again. Changes of the view meet in moveView(), which also
 * renews what depends on the viewport.
 */
#include "Canvas/Sketch.h"

#include <QEvent>

namespace Gallery {

using namespace BrovikKit::CanvasValues;
using namespace CAControls::Canvas;

namespace {

constexpr ID knobMark = allFrameHandles.size(); ///< the handles' marks have their numbers
constexpr double snapReach = 6; ///< points
constexpr double notch = 40; ///< points
constexpr double leastScale = 0.05, mostScale = 64;

/// In the document.
CGPath outlineOf(const Item& item)
{
    // The middle of the bounds goes to the origin, then the item's own transform applies, then the
    // move to its position, so items turn and scale about their middle. The sample's picture, with
    // bounds of 220 × 150, has its middle (110, 75) put on (170, 355). Anything but a vector
    // counts as its rectangle.
    const auto* const vector = std::get_if<Vector>(&item.content);
    const CGPoint middle = item.bounds.center();
    return (vector ? vector->path : CGPath::rect(item.bounds))
        .transformed(item.transform.translated(-middle.x, -middle.y)
                         .then(CGAffineTransform::translation(item.position.x, item.position.y)));
}

// Areas other than a handle or the rotating one give the arrow, which hover() reads as "the frame
// does not claim this place".
Cursor cursorOver(const FrameHit& hit)
{
    if (const auto* const handle = std::get_if<FrameHandle>(&hit))
        return cursor(*handle);
    return hit == FrameHit(FrameArea::rotate) ? Cursor::rotate : Cursor::arrow;
}

}

// Members are built in the order of their declaration, so the canvas and its surface exist before
// the readers ask for streams. The readers are declared last and so are destroyed first, while all
// that take() uses is still there.
Sketch::Sketch(Drawing drawing, Squares squares)
    : m_drawing(std::move(drawing))
    , m_squares(squares)
    , m_readers{follow(m_canvas->samples()), follow(m_canvas->navigation()), follow(m_canvas->keys()),
          follow(m_canvas->elementActions())}
{
    m_canvas->setAttribute(Qt::WA_OpaquePaintEvent); // the stage covers it
    m_canvas->setAccessibleName("Drawing");
    setFocusProxy(m_canvas);
    m_surface.imageProvider = samplePicture;
    showScene();
}

/// Its holder cancels it before the sketch goes.
template <class Value> Platform::Task Sketch::follow(Platform::Stream<Value> stream)
{
    while (true) {
        // An empty value means that the stream has ended. Values of one stream are taken in turn,
        // as the next is asked for only after take() has returned.
        const std::optional<Value> value = co_await stream.next();
        if (!value)
            co_return;
        take(*value);
    }
}

void Sketch::resizeEvent(QResizeEvent*)
{
    m_canvas->setFrameSize(size());
    // A view that people have moved keeps its viewport when resized; a fitted one is fitted anew.
    if (m_fits)
        fit();
}

void Sketch::changeEvent(QEvent* event)
{
    // The surface was given finished colours, so both the stage and the overlay have to be sent
    // again.
    if (event->type() == QEvent::PaletteChange) {
        showStage();
        showScene();
    }
}

// The pointer

void Sketch::take(const Sample& sample)
{
    // A change of modifiers runs through drag() like a move, so pressing Shift takes effect while
    // the pointer rests.
    switch (sample.phase) {
    case Phase::began:
        return begin(sample);
    case Phase::moved:
    case Phase::modifiersChanged:
    case Phase::hovered:
        return m_drag ? drag(sample) : hover(sample);
    case Phase::ended:
    case Phase::cancelled:
        return finish(sample);
    }
}

void Sketch::hover(const Sample& sample)
{
    const FrameHit hit = frameHit(sample);
    const Cursor cursor = cursorOver(hit);
    const std::vector<ID> marks = m_surface.markHits(sample.location);
    // Space changes only the cursor shown. The local `cursor` still tells whether the frame is
    // hit, and a frame hit wins over the item under it: then a mark lights up and no item is
    // outlined.
    m_canvas->setCursor(m_canvas->isSpaceHeld() ? Cursor::openHand : cursor);
    m_surface.setHighlightedMark(
        marks.empty() || cursor == Cursor::arrow ? std::nullopt : std::optional(marks.front()));
    if (const Item* const item = itemAt(sample.location); item && cursor == Cursor::arrow)
        m_surface.showHover(outlineOf(*item), accent(), 2);
    else
        m_surface.hideHover();
}

void Sketch::begin(const Sample& sample)
{
    using enum Drag::Kind;
    // The order of the cases below is their priority: gradient, handle, rotation, then items. The
    // hit is tested before the selection changes, so it concerns the frame that was on screen at
    // the press.
    const FrameHit hit = frameHit(sample);
    const Item* const item = sample.modifiers & Modifier::marquee ? nullptr : itemAt(sample.location);
    Drag drag{item ? move : marquee, inDocument(sample.location)};
    if (m_canvas->isTildeHeld() && !m_selection.empty()) {
        drag.kind = gradient;
    } else if (const auto* const handle = std::get_if<FrameHandle>(&hit)) {
        drag = {scale, drag.from, *handle};
    } else if (hit == FrameHit(FrameArea::rotate)) {
        // Pressing an item that is already selected falls through all cases and keeps the
        // selection, so that several items can be moved together. Other presses replace the
        // selection, or with Shift add to it; a press on nothing clears it unless Shift is held.
        drag.kind = rotate;
    } else if (!item || !m_selection.contains(item->id)) {
        if (!(sample.modifiers & Modifier::shift))
            m_selection.clear();
        if (item)
            m_selection.insert(item->id);
    }
    m_drag = drag;
    m_surface.hideHover();
    m_surface.setOverlay(overlay());
}

void Sketch::drag(const Sample& sample)
{
    // Every step is worked out from the press and the unchanged document, not from the step
    // before. So rounding does not add up, and going back to the start undoes the drag.
    const CGPoint from = m_drag->from, to = inDocument(sample.location);
    const bool hasShift = sample.modifiers.testFlag(Modifier::shift);
    const CGRect frame = selectionFrame();
    switch (m_drag->kind) {
    case Drag::Kind::marquee:
        return m_surface.showLive(
            CGPath::rect(CGRect::between(from, to)), accent(), accent().withAlpha(0.1), {4, 4}, 1);
    case Drag::Kind::gradient: {
        // A preview only: the drag's matrix stays the identity, so finish() leaves the items as
        // they are.
        LiveGradient gradient{{}, from, to, CGColor::hex(0xFFD25A), accent(), hasShift};
        for (const Item& item : selectedItems())
            gradient.path.add(outlineOf(item));
        return m_surface.showLiveGradient(gradient, m_selection);
    }
    case Drag::Kind::move:
        dragMove(MoveDrag::constrained(to - from, hasShift), sample.modifiers);
        break;
    case Drag::Kind::scale:
        m_drag->matrix
            = FrameDrag::scaling(m_drag->handle, FrameConstraint::of(sample.modifiers), frame, from, to).transform();
        break;
    case Drag::Kind::rotate:
        m_drag->matrix = FrameDrag::rotationTransform(
            FrameDrag::rotation(frame.center(), from, to, hasShift ? 15 : 0), frame.center());
        break;
    }
    // When copying, no item follows the matrix: the originals stay in place and the surface shows
    // the copies that dragMove() gave it.
    m_surface.setLiveMatrix(m_drag->copies ? IDs() : m_selection, m_drag->matrix);
    m_surface.setOverlay(overlay());
}

/// The selection's middle snaps to the lines through that of the page.
void Sketch::dragMove(CGPoint way, Modifiers modifiers)
{
    // `toMiddle` is the way that would put the selection's middle on the page's. With the middle
    // at x 140 on a page 720 wide it is 220; at scale 2 a way of 218 is 4 points off and becomes
    // 220, with a guide at 360, while 216 is 8 points off and stays.
    const CGPoint middle = CGRect({}, m_drawing.size).center(), toMiddle = middle - selectionFrame().center();
    const auto snap = [&](double CGPoint::*axis) {
        if (std::abs(way.*axis - toMiddle.*axis) * m_surface.viewport.scale > snapReach)
            return std::vector<double>();
        way.*axis = toMiddle.*axis;
        return std::vector{middle.*axis};
    };
    // snap() changes `way`, so it has to run before the matrix is made from it.
    m_surface.showGuides(snap(&CGPoint::x), snap(&CGPoint::y), CGColor::hex(0xFF2D87), 1);
    m_drag->matrix = CGAffineTransform::translation(way.x, way.y);
    m_drag->copies = modifiers.testFlag(Modifier::option);
    if (m_drag->copies)
        m_surface.showCopy(selectedItems(), way);
    else
        m_surface.hideCopy();
}

void Sketch::finish(const Sample& sample)
{
    // The drag is taken out first, so that overlay() in showScene() uses the identity. With the
    // old matrix it would move the frame a second time, after the items have already moved.
    const std::optional<Drag> drag = std::exchange(m_drag, {});
    m_surface.endLive();
    // A cancelled drag changes no item, but the selection made by begin() stays.
    if (drag && sample.phase == Phase::ended) {
        changeSelection(drag->matrix, drag->copies);
        const CGRect band = CGRect::between(drag->from, inDocument(sample.location));
        for (const Item& item : m_drawing.items) {
            // Touching the band is enough, and it is the upright bounding box that counts, so a
            // turned item can be caught by an empty corner of its box.
            if (drag->kind == Drag::Kind::marquee && outlineOf(item).boundingBox().intersects(band))
                m_selection.insert(item.id);
        }
    }
    showScene();
}

void Sketch::changeSelection(const CGAffineTransform& matrix, bool copies)
{
    if (copies) {
        // The selection passes to the copies, so the loop below moves these and leaves the
        // originals. They go to the end of the document in their old order.
        std::vector<Item> originals = selectedItems();
        m_selection.clear();
        for (Item& copy : originals) {
            renumber(copy);
            m_selection.insert(copy.id);
            m_drawing.items.push_back(copy);
        }
    }
    for (Item& item : m_drawing.items) {
        if (m_selection.contains(item.id)) {
            item.position = matrix.apply(item.position);
            // Only the linear part goes into the transform, because the position has already taken
            // the translation. Scaling by 2 about (100, 100) moves an item from (140, 130) to
            // (180, 160) and doubles its transform.
            item.transform = item.transform.then({matrix.a, matrix.b, matrix.c, matrix.d});
        }
    }
}

void Sketch::renumber(Item& item)
{
    // The name is looked up before the ID changes; adding to a std::map leaves the iterator valid.
    // New numbers start at 2^32, beyond any that the drawings give out, and children get their own
    // too.
    if (const auto name = m_drawing.names.find(item.id); name != m_drawing.names.end())
        m_drawing.names[m_nextID] = name->second;
    item.id = m_nextID++;
    for (Item& child : item.children)
        renumber(child);
}

// Keys and screen readers

void Sketch::take(const Key& key)
{
    const bool hasShift = key.modifiers.testFlag(Modifier::shift);
    if (key.kind == KeyKind(NamedKey::space))
        return m_canvas->setCursor(key.isDown ? Cursor::openHand : Cursor::arrow);
    // During a drag, other keys are dropped, since they could change the items or the selection
    // that the drag is working on.
    if (m_drag) {
        if (key.kind == KeyKind(NamedKey::escape))
            finish({.phase = Phase::cancelled});
        return;
    }
    if (const auto* const arrow = std::get_if<ArrowDirection>(&key.kind)) {
        // The table is indexed by the arrow's number, so its rows must keep the order of
        // ArrowDirection. Steps are in document units: at scale 2, one step shows as 2 points.
        const CGPoint way
            = std::array<CGPoint, 4>{{{-1, 0}, {1, 0}, {0, -1}, {0, 1}}}[int(*arrow)] * (hasShift ? 10 : 1);
        changeSelection(CGAffineTransform::translation(way.x, way.y), false);
    } else if (key.kind == KeyKind(NamedKey::deleteKey)) {
        // Erasing the ID both answers whether the item goes and takes it out of the selection, so
        // no ID of a deleted item is left there.
        std::erase_if(m_drawing.items, [this](const Item& item) { return m_selection.erase(item.id) > 0; });
    } else if (key.kind == KeyKind(NamedKey::escape)) {
        m_selection.clear();
    } else if (key.kind == KeyKind(NamedKey::tab)) {
        selectNext(hasShift);
    } else if (key.kind == KeyKind(NamedKey::returnKey)) {
        fit();
    }
    m_surface.hideHover();
    showScene();
}

/// After the last item, the keyboard goes on to the next view.
void Sketch::selectNext(bool backward)
{
    const std::vector<Item>& items = m_drawing.items;
    const auto current
        = std::ranges::find_if(items, [this](const Item& item) { return m_selection.contains(item.id); });
    const std::ptrdiff_t first = backward ? std::ssize(items) - 1 : 0;
    // With several items selected, the first in document order counts. With none, the walk starts
    // at either end; in an empty document both starts are out of range, and the focus moves on at
    // once.
    const std::ptrdiff_t next = current == items.end() ? first : current - items.begin() + (backward ? -1 : 1);
    m_selection.clear();
    if (next < 0 || next >= std::ssize(items))
        return m_canvas->moveKeyFocus(backward);
    m_selection.insert(items[next].id);
    // The nodes must be up to date before one is announced, and the caller's showScene() comes
    // only later. Items without a name have no node and are not announced.
    describeItems();
    for (const auto& node : m_canvas->elementNodes()) {
        if (node->element().id == items[next].id)
            BrovikKit::Accessibility::focusChanged(*node);
    }
}

void Sketch::take(const ElementAction& action)
{
    if (m_selection.erase(action.id) == 0)
        m_selection.insert(action.id);
    showScene();
}

void Sketch::describeItems()
{
    std::vector<Element> elements;
    for (const Item& item : m_drawing.items) {
        if (const auto name = m_drawing.names.find(item.id); name != m_drawing.names.end()) {
            // Elements lie in the view and not in the document, so their frames go stale when the
            // viewport changes; moveView() has them made again.
            const CGRect frame = outlineOf(item).transformed(m_surface.viewport.transform()).boundingBox();
            elements.push_back(
                {item.id, frame, name->second, m_selection.contains(item.id) ? "1" : "0", ElementRole::toggle});
        }
    }
    m_canvas->setElements(std::move(elements));
}

// The view

void Sketch::take(const Navigation& navigation)
{
    const auto zoom = [this](double factor, CGPoint about) {
        const double scale = m_surface.viewport.scale;
        // The resulting scale is limited, not the factor: at scale 40 a factor of 2 would give 80,
        // is held at 64 and becomes 1.6. At a limit the factor is 1 and the view stays put.
        factor = std::clamp(scale * factor, leastScale, mostScale) / scale;
        moveView(CGAffineTransform::scale(factor, factor), about);
    };
    m_fits = false;
    if (const auto* const scroll = std::get_if<Scroll>(&navigation)) {
        const CGPoint way = CGPoint{scroll->dx, scroll->dy} * (scroll->precise ? 1 : notch);
        // One notch of a plain wheel zooms by 2^(1/4), about 1.19, so four notches double the
        // scale.
        if (scroll->zooms)
            zoom(std::exp2(way.y / notch / 4), scroll->at);
        else
            moveView(CGAffineTransform::translation(way.x, way.y), {});
    } else if (const auto* const pinch = std::get_if<Pinch>(&navigation)) {
        zoom(pinch->factor, pinch->at);
    } else if (const auto* const turn = std::get_if<Turn>(&navigation)) {
        moveView({turn->cosine, turn->sine, -turn->sine, turn->cosine}, turn->at);
    } else if (std::holds_alternative<SettleTurn>(navigation)) { // back upright, where the handles are right
        moveView(CGAffineTransform::rotation(-std::atan2(m_surface.viewport.sine, m_surface.viewport.cosine)),
            {width() / 2.0, height() / 2.0});
    } else {
        fit();
    }
}

void Sketch::fit()
{
    constexpr double margin = 40;
    m_fits = true;
    // The tighter direction decides: a view of 800 × 600 allows 1 across and 1.04 down for a page
    // of 720 × 500, and 1 is taken. In a view smaller than both margins the result would be
    // negative, which the lower limit catches.
    look(std::max(leastScale,
        std::min((width() - 2 * margin) / m_drawing.size.width, (height() - 2 * margin) / m_drawing.size.height)));
    m_surface.rerenderBitmaps();
}

void Sketch::look(double scale, CGPoint offset)
{
    const CGPoint middle{width() / 2.0, height() / 2.0};
    // At scale 1, a page of 720 × 500 in a view of 800 × 600 gets its corner at (40, 50). The
    // identity passed to moveView() then sends this viewport through the same steps as any other
    // change.
    m_surface.viewport = {scale, middle + offset - CGRect({}, m_drawing.size * scale).center()};
    moveView({}, {});
}

void Sketch::moveView(const CGAffineTransform& change, CGPoint about)
{
    const CGAffineTransform t = m_surface.viewport.transform()
                                    .then(change.translated(-about.x, -about.y))
                                    .then(CGAffineTransform::translation(about.x, about.y));
    // Scale and angle are read back from one column of the matrix. That holds only while changes
    // are moves, turns and even scaling; a skew or a mirroring would be lost.
    const double scale = std::hypot(t.a, t.b);
    m_surface.setViewport({scale, {t.tx, t.ty}, t.a / scale, t.b / scale});
    m_surface.setOverlay(overlay()); // the knob keeps its distance
    showStage();
    // Bitmaps and the elements' frames are renewed after a delay, so during a movement they may
    // lag behind the view.
    m_settling = Platform::after(0.2, [this] {
        m_surface.rerenderBitmaps();
        describeItems();
    });
}

void Sketch::showStage()
{
    const BrovikKit::Studio::Palette& colors = m_canvas->studioPalette();
    // The stage is given in the view's points, so the page is scaled here by hand: at scale 2 it
    // is 1440 × 1000 with corners of 24. The names unpack the viewport in the order of its fields.
    const auto& [scale, offset, cosine, sine] = m_surface.viewport;
    const bool isDark = m_canvas->isDarkAppearance();
    m_surface.setStage(Stage{
        .background = colors.backdrop.over(colors.surface).cgColor(),
        .checker = Checker{CGColor::gray(isDark ? 1 : 0, 0.035), m_squares.ofStage, offset},
        .page = Page{CGColor::gray(isDark ? 0.86 : 1), offset, m_drawing.size * scale, 12 * scale,
            CAControls::Canvas::Squares{CGColor::black(0.04), m_squares.ofPage}, cosine, sine},
    });
}

void Sketch::showScene()
{
    m_surface.apply(m_drawing.items, overlay(), m_surface.viewport);
    describeItems();
}

Overlay Sketch::overlay() const
{
    if (m_selection.empty())
        return {};
    const CGRect frame = selectionFrame();
    // During a drag the document still holds the old places, so the matrix carries the frame and
    // its marks along with the preview.
    const CGAffineTransform matrix = m_drag ? m_drag->matrix : CGAffineTransform();
    Overlay overlay{
        .bands{{.space = BandSpace::document, .path = CGPath::rect(frame).transformed(matrix), .stroke = accent()}}};
    const auto mark = [&](ID id, CGPoint point, MarkShape shape) {
        overlay.marks.push_back({id, matrix.apply(point), 8, shape, CGColor::white(), accent(), true});
    };
    for (const FrameHandle handle : allFrameHandles)
        mark(ID(handle), position(handle, frame), MarkShape::square);
    // Marks are placed in the document, so the knob's distance is divided by the scale: 20 points
    // on screen are 5 units at scale 4.
    const CGPoint toKnob = FrameReach::of(Device::mouse).knob({}) * (1 / m_surface.viewport.scale);
    mark(knobMark, position(FrameHandle::top, frame) + toKnob, MarkShape::circle);
    return overlay;
}

// What is where

CGPoint Sketch::inDocument(CGPoint point) const
{
    return m_surface.viewport.transform().inverted().apply(point);
}

/// A group is taken as a whole.
const Item* Sketch::itemAt(CGPoint point) const
{
    // An ID that is not at the top level is passed over and the next hit tried. The result points
    // into m_drawing.items and is good only until that vector changes.
    for (const ID id : m_surface.itemHits(point)) {
        if (const auto found = std::ranges::find(m_drawing.items, id, &Item::id); found != m_drawing.items.end())
            return &*found;
    }
    return nullptr;
}

FrameHit Sketch::frameHit(const Sample& sample) const
{
    if (m_selection.empty())
        return FrameArea::none;
    return FrameHit::test(sample.location, selectionFrame(), m_surface.viewport, sample.device);
}

std::vector<Item> Sketch::selectedItems() const
{
    std::vector<Item> selected;
    std::ranges::copy_if(m_drawing.items, std::back_inserter(selected),
        [this](const Item& item) { return m_selection.contains(item.id); });
    return selected;
}

CGRect Sketch::selectionFrame() const
{
    // The null rectangle adds nothing to a union. An empty one at the origin would stretch the
    // frame to there.
    CGRect frame = CGRect::null();
    for (const Item& item : selectedItems())
        frame = frame.united(outlineOf(item).boundingBox());
    return frame;
}

CGColor Sketch::accent() const
{
    return m_canvas->studioPalette().accent.cgColor();
}

}
