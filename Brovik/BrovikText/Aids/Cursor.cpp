/*
 * Draws a caret of its own over a text view, whose caret is made transparent for as long as this
 * one exists. The aid holds the look, the phase of the blink and who drives it. Its timer and the
 * host's steps go through the same step(), and drawing asks for the phase, the focus and an empty
 * selection each time. The colour of the view's caret is saved at the start, and must be given
 * back before the aid goes.
 */
#include "BrovikText/Aids/Cursor.h"

using namespace BrovikKit;
using Platform::TextView;
using Text::CursorShape;

CGRect EditorDisplay::rect(CursorShape shape, const CGRect& slot)
{
    switch (shape) {
    case CursorShape::bar:
        return {slot.minX(), slot.minY(), cursorThickness, slot.height()};
    case CursorShape::underline:
        // The underline lies inside the slot: if that ends at 20, the line goes from 18 to 20.
        return {slot.minX(), slot.maxY() - cursorThickness, slot.width(), cursorThickness};
    default:
        return slot;
    }
}

namespace {

constexpr double blinkPhase = 0.5;

/// Gives the colour before.
Color exchangeCaretColor(TextView& view, const Color& color)
{
    TextView::Colors colors = view.colors();
    const Color before = std::exchange(colors.caret, color);
    view.setColors(colors);
    return before;
}

class BrovikCursorView final : public Platform::TextAid {
public:
    // The view's colour is taken and cleared in one go. A change of the selection turns the phase
    // on, so that a caret that moves is seen at once, but the timer keeps its beat.
    explicit BrovikCursorView(TextView& view)
        : TextAid(view, Level::caret)
        , previousInsertionPointColor(exchangeCaretColor(view, CGColor::clear()))
        , m_selectionObservation(view.observe(TextView::Notice::selectionChanged, [this] { m_phaseOn = true; }))
    {
        restartBlink();
    }

    const Color previousInsertionPointColor;

    void setLook(CursorShape shape, bool blinks, const Color& color)
    {
        m_shape = shape;
        m_blinks = blinks;
        m_color = color;
        // A new look shows at once, even in the dark half of a blink.
        m_phaseOn = true;
        view().redraw();
    }

    bool isVisible() const { return hasPlace() && m_phaseOn; }
    bool isBlinking() const { return m_timer.isRunning(); }
    bool isDrivenByHost() const { return m_isDrivenByHost; }
    void setDrivenByHost(bool isDriven)
    {
        // Only a change restarts the timer, so a host may repeat its call without disturbing the
        // blink.
        if (std::exchange(m_isDrivenByHost, isDriven) != isDriven)
            restartBlink();
    }

    void step()
    {
        // Without blinking the result is true whatever it was before, so the caret stays on.
        m_phaseOn = !m_blinks || !m_phaseOn;
        // Only the place of the caret is drawn again, with a margin of 1 on each side.
        if (m_blinks && hasPlace() && view().isCaretInSight())
            view().redraw(caretRect().inset(-1));
    }

    // The timer depends on whether the view is visible, which may change with its window.
    void windowChanged() override { restartBlink(); }

    void draw(CGContext& context, const CGRect&) override
    {
        if (!isVisible() || !view().isCaretInSight())
            return;
        context.setAntialias(false);
        context.setAlpha(alpha(m_shape));
        context.setFill(m_color.in(view().palette()));
        context.fill(caretRect());
    }

private:
    bool hasPlace() const
    {
        return view().isVisible() && view().window()->focusWidget() == &view() && view().selection().isEmpty();
    }

    /// A bar stands at the character's front. The other shapes take its box, or that of a blank at a line's end.
    CGRect caretRect() const
    {
        Platform::LayoutManager& layout = view().layoutManager();
        const qsizetype caret = view().caret();
        CGRect slot = m_shape == CursorShape::bar ? layout.caretRect(caret)
                                                  : layout.box(view().storage().characterRange(caret));
        // At the end of a line there is no character to cover. From right to left the blank lies
        // to the left: at x = 100 and 8 wide, it goes from 92 to 100. The width must be set first,
        // because the shift uses it.
        if (m_shape != CursorShape::bar && slot.width() == 0) {
            const auto line = layout.fragmentAt(caret);
            slot.size.width = layout.spaceWidth();
            slot.origin.x -= line && line->isRightToLeft ? slot.width() : 0;
        }
        return rect(m_shape, slot);
    }

    // Each beat sets up the next. Whether the caret blinks is not asked here, so the timer also
    // runs for a steady one, and isBlinking() is then true as well.
    void restartBlink()
    {
        m_timer = {};
        if (view().isVisible() && !m_isDrivenByHost) {
            m_timer = Platform::after(blinkPhase, [this] {
                step();
                restartBlink();
            });
        }
    }

    CursorShape m_shape = CursorShape::bar;
    bool m_blinks = true;
    Color m_color = CGColor::black();
    bool m_phaseOn = true;
    bool m_isDrivenByHost = false;
    Platform::NotificationCenter::Token m_selectionObservation;
    Platform::TaskHolder m_timer;
};

// Takes the question as a member pointer, so that the test for a missing caret stands in one
// place.
bool ask(const TextView& view, bool (BrovikCursorView::*question)() const)
{
    const auto* const cursor = view.aid<BrovikCursorView>();
    return cursor && (cursor->*question)();
}

}

namespace BrovikKit::Native::TextView {

bool showCursor(Platform::TextView& view, CursorShape shape, bool blinks, const Color& color)
{
    // The view's colour is saved only when the aid is made. A further call changes the look alone,
    // and does not save the transparent colour over the real one.
    view.requireAid<BrovikCursorView>().setLook(shape, blinks, color);
    return true;
}

void removeCursor(Platform::TextView& view)
{
    if (const auto* const cursor = view.aid<BrovikCursorView>()) {
        // The saved colour lives in the aid, so it is read before the aid is removed.
        exchangeCaretColor(view, cursor->previousInsertionPointColor);
        view.removeAid(cursor);
    }
}

bool isCursorVisible(const Platform::TextView& view)
{
    return ask(view, &BrovikCursorView::isVisible);
}

bool isCursorBlinking(const Platform::TextView& view)
{
    return ask(view, &BrovikCursorView::isBlinking);
}

bool cursorDrivenByHost(const Platform::TextView& view)
{
    return ask(view, &BrovikCursorView::isDrivenByHost);
}

void setCursorDrivenByHost(Platform::TextView& view, bool isDriven)
{
    if (auto* const cursor = view.aid<BrovikCursorView>())
        cursor->setDrivenByHost(isDriven);
}

void stepCursorBlink(Platform::TextView& view)
{
    // This does not ask who drives: while the timer runs too, a step from here comes on top of its
    // beats.
    if (auto* const cursor = view.aid<BrovikCursorView>())
        cursor->step();
}

}
