/*
 * Turns Qt mouse, wheel and tooltip events into selections, scrolling and calls to the view's
 * aids. handle() sorts the events; a press goes to the aids first and starts a drag when none of
 * them takes it. From then on drag() works out the selection anew from m_drag after a move, a
 * scroll or an autoscroll beat, until release() or hover() drops m_drag. The drag keeps its
 * location in widget coordinates, so an unmoved pointer finds new text once the view has scrolled.
 */
#include "TextSystem/Editing/TextPointer.h"

#include "TextSystem/Editing/Words.h"
#include "TextSystem/TextView.h"
#include "Views/PlainText.h"

#include <QApplication>
#include <QMouseEvent>
#include <QToolTip>
#include <ranges>

namespace Platform {

namespace {

/// While a drag is held outside the view, the text moves by this part of the distance at each beat.
constexpr double autoscrollPart = 0.5;
constexpr double autoscrollBeat = 1.0 / 30;

// How far a value lies outside 0 to limit, with its sign: for a limit of 100, -10 gives -10, 50
// gives 0 and 130 gives 30.
double beyond(double value, double limit)
{
    return value - std::clamp(value, 0.0, limit);
}

}

TextPointer::TextPointer(TextView& view)
    : m_view(view)
    , m_reader(view, YAxis::down)
{
}

bool TextPointer::handle(QEvent& event)
{
    const auto mouse = [&]() -> const QMouseEvent& { return static_cast<QMouseEvent&>(event); };
    switch (event.type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
        if (mouse().button() != Qt::LeftButton)
            return false;
        press(m_reader.read(mouse()));
        return true;
    case QEvent::MouseButtonRelease:
        if (mouse().button() != Qt::LeftButton)
            return false;
        release(m_reader.read(mouse()));
        return true;
    case QEvent::MouseMove:
        if (mouse().buttons() == Qt::NoButton) {
            hover(inDocument(m_reader.read(mouse())));
        } else if (m_drag) {
            m_drag->location = m_reader.read(mouse()).location;
            drag();
        }
        return true;
    case QEvent::Leave:
        hover({});
        return false;
    case QEvent::Wheel:
        scroll(m_reader.readScroll(static_cast<QWheelEvent&>(event)));
        event.accept();
        return true;
    case QEvent::ToolTip:
        return showToolTip(static_cast<QHelpEvent&>(event));
    default:
        return false;
    }
}

PointerEvent TextPointer::inDocument(PointerEvent event) const
{
    event.location = m_view.toDocument(event.location);
    return event;
}

void TextPointer::press(const PointerEvent& event)
{
    m_view.m_input.commit();
    const auto aids = m_view.aids();
    // The last aid is asked first, and the one that takes the press stays in m_claimant to be told
    // of the release. The pointer is weak, so an aid that is gone by then is skipped.
    for (const auto& aid : aids | std::views::reverse) {
        m_claimant = aid;
        if (aid->pointerPressed(inDocument(event)))
            return;
    }
    m_claimant.reset();
    // Shift keeps the old anchor for a single click only; a double or triple click starts afresh
    // with its own word or paragraph.
    const bool extends = event.modifiers.shift && event.clicks == 1;
    const TextRange origin = extends ? TextRange{m_view.anchor(), 0} : unitAt(inDocument(event).location, event.clicks);
    m_drag = {event.clicks, origin, event.location};
    drag();
}

void TextPointer::release(const PointerEvent& event)
{
    m_drag.reset();
    m_autoscroll.cancel();
    if (const auto claimant = std::exchange(m_claimant, {}).lock())
        claimant->pointerReleased(inDocument(event));
}

void TextPointer::hover(const std::optional<PointerEvent>& event)
{
    // An autoscroll beat that is still pending finds no drag and ends there.
    m_drag.reset(); // its release may have gone to a menu or a dialog
    for (const auto& aid : m_view.aids())
        aid->pointerMoved(event);
    m_view.updatePointerShape();
}

void TextPointer::drag()
{
    if (!m_drag)
        return;
    const TextView::Operation operation(m_view);
    const auto [clicks, origin, location] = *m_drag;
    const CGPoint outside{beyond(location.x, m_view.width()), beyond(location.y, m_view.height())};
    // Moves that arrive while a beat is pending do not scroll, so the speed depends on the
    // distance and not on how often the mouse reports. 30 beyond the edge scrolls by 15 a beat.
    if (outside != CGPoint{} && !m_autoscroll.isRunning()) {
        m_view.scrollBy(outside.x * autoscrollPart, outside.y * autoscrollPart);
        m_autoscroll = after(autoscrollBeat, [this] {
            // Emptied first, so that drag() finds no beat running and can start the next one.
            m_autoscroll = {};
            drag();
        });
    }
    const TextRange unit = unitAt(m_view.toDocument(location - outside), clicks);
    // The origin stays selected whichever way the drag goes. With a word at 10 to 15 as origin,
    // dragging to a word at 4 to 8 gives anchor 15 and caret 4; dragging to one at 20 to 24 gives
    // anchor 10 and caret 24.
    if (unit.start < origin.start)
        m_view.select(origin.end(), unit.start);
    else
        m_view.select(origin.start, std::max(unit.end(), origin.end()));
}

TextRange TextPointer::unitAt(CGPoint point, int clicks) const
{
    LayoutManager& layout = m_view.layoutManager();
    const qsizetype offset = layout.offsetAt(point);
    // offsetAt() may answer with the place behind the character under the pointer, which can
    // belong to the next word, so the character itself is preferred.
    if (clicks == 2)
        return Words::at(m_view.storage(), layout.characterAt(point).value_or(offset));
    return clicks == 3 ? m_view.storage().paragraphRange(offset) : TextRange{offset, 0};
}

void TextPointer::scroll(const ScrollEvent& event)
{
    const double notch = QApplication::wheelScrollLines() * m_view.layoutManager().lineHeight();
    auto [dx, dy] = event.delta * (event.isPrecise ? -1 : -notch);
    if (event.modifiers.shift && dx == 0)
        std::swap(dx, dy);
    m_view.scrollBy(dx, dy);
    // The text has moved under a pointer that may be held down, so the selection is brought up to
    // date; without a drag this does nothing.
    drag();
}

bool TextPointer::showToolTip(const QHelpEvent& event)
{
    const CGPoint point = m_view.toDocument({double(event.x()), double(event.y())});
    const auto aids = m_view.aids();
    for (const auto& aid : aids | std::views::reverse) {
        if (const QString text = aid->toolTip(point); !text.isEmpty()) {
            QToolTip::showText(event.globalPos(), plainToolTip(text), &m_view);
            return true;
        }
    }
    QToolTip::hideText();
    return false;
}

}
