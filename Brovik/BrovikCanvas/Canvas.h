#pragma once

#include "BrovikCanvas/ContactTracker.h"
#include "BrovikCanvas/Elements.h"
#include "BrovikCanvas/FrameHandles.h"
#include "BrovikCore/Views/TopLeftView.h"
#include "CACanvas/Surface.h"
#include "Core/Stream.h"
#include "Views/InputEvents.h"

namespace BrovikKit {

namespace CanvasValues {

struct MarkHit {
    std::uint64_t id;

    bool operator==(const MarkHit&) const = default;
};
struct ItemsHit {
    std::vector<std::uint64_t> ids; ///< the frontmost first; never empty

    bool operator==(const ItemsHit&) const = default;
};
using Hit = std::variant<std::monostate, MarkHit, ItemsHit>;

/// None for the arrow.
std::optional<QCursor> platformCursor(Cursor cursor);

}

/// The view of a canvas. It shows a surface and tells what people do, and decides nothing: its host reads the streams,
/// each in a task of its own, and drives the surface. `Tools/Gallery/Canvas/` is a small host.
///
/// The streams keep all values until they are read, and are finished when the view goes.
class Canvas final : public Controls::TopLeftView {
public:
    // From Input.h
    using ArrowDirection = CanvasValues::ArrowDirection;
    using Command = CanvasValues::Command;
    using Contact = CanvasValues::Contact;
    using Cursor = CanvasValues::Cursor;
    using Device = CanvasValues::Device;
    using Key = CanvasValues::Key;
    using KeyKind = CanvasValues::KeyKind;
    using Modifiers = CanvasValues::Modifiers;
    using Navigation = CanvasValues::Navigation;
    using Phase = CanvasValues::Phase;
    using Sample = CanvasValues::Sample;
    // From ContactTracker.h and FrameHandles.h
    template <class Identity> using ContactTracker = CanvasValues::ContactTracker<Identity>;
    using ContactAction = CanvasValues::ContactAction;
    using FrameConstraint = CanvasValues::FrameConstraint;
    using FrameDrag = CanvasValues::FrameDrag;
    using FrameHandle = CanvasValues::FrameHandle;
    using FrameHit = CanvasValues::FrameHit;
    using FrameReach = CanvasValues::FrameReach;
    using FrameScaling = CanvasValues::FrameScaling;
    using MoveDrag = CanvasValues::MoveDrag;
    using Hit = CanvasValues::Hit;
    // From Elements.h
    using Element = CanvasValues::Element;
    using ElementAction = CanvasValues::ElementAction;
    using ElementActionKind = CanvasValues::ElementActionKind;
    using ElementNode = CanvasValues::ElementNode;
    using ElementRole = CanvasValues::ElementRole;

    explicit Canvas(QWidget* parent = nullptr);
    ~Canvas() override;

    /// As large as the view, and at the scale of its screen.
    CAControls::Canvas::Surface& surface() const { return *m_surface; }
    /// The nearest mark, or else the items.
    Hit hit(CGPoint point) const;

    QSize sizeHint() const override { return {480, 320}; }

    /// The left button, pen or finger. Every `began` is followed by an `ended` or a `cancelled`.
    Platform::Stream<Sample> samples() const { return m_samples.stream(); }
    /// The wheel and gestures; and as `Scroll`, drags with the middle button or with the space bar held.
    Platform::Stream<Navigation> navigation() const { return m_navigation.stream(); }
    /// Tab too: call `moveKeyFocus` when it means nothing else.
    Platform::Stream<Key> keys() const { return m_keys.stream(); }
    /// For taps of several fingers, which this view does not tell: it stays empty.
    Platform::Stream<Command> commands() const { return m_commands.stream(); }
    Platform::Stream<ElementAction> elementActions() const { return m_elementActions.stream(); }
    /// For a host that follows fingers itself; the view leaves it alone.
    ContactTracker<const void*> tracker;

    Cursor cursor() const { return m_cursor; }
    void setCursor(Cursor cursor);

    bool isSpaceHeld() const { return m_isSpaceHeld; }
    bool isTildeHeld() const { return m_isTildeHeld; }
    bool isMarqueeHeld() const { return m_isMarqueeHeld; }
    /// Modifiers that count as held in all samples, such as those of buttons on the screen.
    Modifiers heldModifiers() const { return m_heldModifiers; }
    void setHeldModifiers(Modifiers modifiers);
    void moveKeyFocus(bool backward);

    /// What screen readers find on the canvas.
    const std::vector<Element>& elements() const { return m_elements; }
    void setElements(std::vector<Element> elements);
    const std::vector<std::shared_ptr<ElementNode>>& elementNodes() const { return m_elementNodes; }

    static constexpr Platform::KeyPosition marqueeKeyCode = Platform::KeyPosition::x;
    static Contact contact(const Platform::PointerEvent& event);
    static Modifiers modifiers(const Platform::Modifiers& held);
    static std::optional<KeyKind> keyKind(const Platform::KeyPress& key);

protected:
    void layoutHook() override;
    void appearanceHook() override;
    bool event(QEvent* event) override;

private:
    void syncDisplayScale();

    // Each answers whether the event was for the canvas.
    bool take(const Platform::PointerEvent& event);
    bool take(const Platform::ScrollEvent& event);
    bool take(const Platform::GestureEvent& event);
    bool take(const Platform::ModifiersEvent& event);
    bool takeKey(const QKeyEvent& event);
    bool keyDown(const Platform::KeyPress& key);
    bool keyUp(const Platform::KeyPress& key);

    Modifiers withCapsLock(const Platform::Modifiers& held) const;
    Modifiers modifiersOf(const Platform::KeyPress& key) const;
    Modifiers combined(Modifiers platform) const;
    void emitSample(Phase phase, const Contact& contact, Modifiers platform);
    void updateModifiers(Modifiers platform, double timestamp);
    void cancelPress();
    void setMarqueeHeld(bool isHeld, double timestamp);
    void releaseSpace(Modifiers modifiers);
    void releaseTilde(Modifiers modifiers);
    void releaseKeys();

    void rebuildElementNodes();
    bool deliver(ElementAction action);

    const std::shared_ptr<CAControls::Canvas::Surface> m_surface = std::make_shared<CAControls::Canvas::Surface>();
    Platform::PointerReader m_reader{*this, Platform::YAxis::down};
    Cursor m_cursor = Cursor::arrow;

    Platform::Stream<Sample>::Continuation m_samples;
    Platform::Stream<Navigation>::Continuation m_navigation;
    Platform::Stream<Key>::Continuation m_keys;
    Platform::Stream<Command>::Continuation m_commands;
    Platform::Stream<ElementAction>::Continuation m_elementActions;

    std::vector<Element> m_elements;
    std::vector<std::shared_ptr<ElementNode>> m_elementNodes;

    bool m_isSpaceHeld = false;
    bool m_isTildeHeld = false;
    bool m_isMarqueeHeld = false;
    bool m_hasCapsLock = false; ///< only keys tell
    Modifiers m_heldModifiers;
    Modifiers m_lastModifiers; ///< as last sent
    Modifiers m_lastPlatformModifiers;
    CGPoint m_lastLocation;
    std::optional<CGPoint> m_panAnchor; ///< where the pointer was last, during a pan
    std::optional<std::pair<Contact, Modifiers>> m_lastDown; ///< during a press
};

}
