#pragma once

#include "Graphics/CGContext.h"
#include "Views/InputEvents.h"

class QAccessibleInterface;

namespace Platform {

class TextView;

/// Something that a text view shows besides its text: a caret, guides, annotations. It is no widget. The view owns it
/// (`TextView::addAid`), and is still whole when it goes, unless the aid's own answer to a press has ended the view.
/// Points and rectangles are document coordinates.
class TextAid : public std::enable_shared_from_this<TextAid> {
public:
    /// Aids are drawn in this order, and those of one level as they were added. The topmost is asked first.
    enum class Level { marks, annotations, caret };

    explicit TextAid(TextView& view, Level level = Level::marks)
        : m_view(view)
        , m_level(level)
    {
    }
    virtual ~TextAid() = default;
    TextAid(const TextAid&) = delete;
    TextAid& operator=(const TextAid&) = delete;

    TextView& view() const { return m_view; }
    Level level() const { return m_level; }

    // The context is flipped, and clipped to `rect`, which lies within what shows. An aid asks for a redraw with
    // `TextView::redraw`; after an edit, a scroll and a change of the selection the view redraws everything anyway.

    /// Behind the selection and the glyphs, and only within the width of the text container.
    virtual void drawBehind(CGContext&, const CGRect& /*rect*/) { }
    /// Over the glyphs.
    virtual void draw(CGContext&, const CGRect& /*rect*/) { }

    /// A press of the left button. True claims it: the view leaves its selection alone, and the release comes here.
    virtual bool pointerPressed(const PointerEvent&) { return false; }
    virtual void pointerReleased(const PointerEvent&) { }
    /// While no button is held; none when the pointer has left.
    virtual void pointerMoved(const std::optional<PointerEvent>&) { }
    /// The pointer's shape, where the aid wants another than the view's. It is asked after each move, and by
    /// `TextView::updatePointerShape`.
    virtual std::optional<Qt::CursorShape> pointerShape() const { return {}; }
    /// Plain text; empty for none.
    virtual QString toolTip(CGPoint) { return {}; }

    /// The view's palette has changed.
    virtual void appearanceChanged() { }
    /// The view was shown or hidden.
    virtual void windowChanged() { }

    /// The view's children for a screen reader, in the order in which they are read. Asked at each query; the aid keeps
    /// their objects alive.
    virtual std::vector<QAccessibleInterface*> accessibleElements() { return {}; }

private:
    TextView& m_view;
    Level m_level;
};

}
