/*
 * Follows the pointer and the command key over a text view, to report clicks on links and show the
 * hand. A private aid in the view passes on presses and moves, and an event monitor passes on
 * modifier keys. Both lead to `updateHover`, while presses and the host's taps lead to `report`.
 * The view may go first, so it is checked before use.
 */
#include "BrovikText/Observers/ViewClickObserver.h"

#include <QKeyEvent>

namespace BrovikKit::Text {

using Platform::PointerEvent;

/// Topmost, so that it sees a press before any annotation does.
class ViewClickObserver::Aid final : public Platform::TextAid {
public:
    Aid(Platform::TextView& view, ViewClickObserver& observer)
        : TextAid(view, Level::caret)
        , m_observer(observer)
    {
    }

    bool pointerPressed(const PointerEvent& event) override
    {
        return m_observer.click(event.modifiers.command, event.location);
    }
    void pointerMoved(const std::optional<PointerEvent>& event) override
    {
        // Kept in widget coordinates, so that after a scroll `updateHover` still finds the text
        // that is now under the pointer.
        m_observer.m_pointer = event ? std::optional(view().toWidget({event->location, {}}).origin) : std::nullopt;
        m_observer.updateHover(event && event->modifiers.command);
    }
    std::optional<Qt::CursorShape> pointerShape() const override
    {
        return m_observer.showsHand() ? std::optional(Qt::PointingHandCursor) : std::nullopt;
    }

private:
    ViewClickObserver& m_observer;
};

ViewClickObserver::ViewClickObserver(Platform::TextView& view, Taps taps, IsLink isLink, Handler handler)
    : m_view(&view)
    , m_taps(taps)
    , m_isLink(std::move(isLink))
    , m_handler(std::move(handler))
    , m_aid(view.addAid<Aid>(*this).weak_from_this())
    , m_modifiers({QEvent::KeyPress, QEvent::KeyRelease}, [this](QEvent& event) {
        // Pressing or releasing command changes the hand even while the pointer rests. The event
        // is passed on either way.
        if (const auto change = Platform::ModifiersEvent::from(static_cast<QKeyEvent&>(event)))
            updateHover(change->modifiers.command);
        return &event;
    })
{
}

ViewClickObserver::~ViewClickObserver()
{
    if (const auto aid = m_aid.lock(); aid && m_view) { // following a link may have closed the view
        m_view->removeAid(aid.get());
        m_view->updatePointerShape();
    }
}

bool ViewClickObserver::report(Taps taps, bool commandHeld, CGPoint point) const
{
    if (!m_view)
        return false;
    const qsizetype index = m_view->layoutManager().offsetAt(point);
    if (!accepts(taps, commandHeld, m_isLink(index)))
        return false;
    // The copy keeps the function alive while it runs. No member may be touched after the call.
    const Handler handler = m_handler; // it may end this observer
    handler(index);
    return true;
}

bool ViewClickObserver::click(bool commandHeld, CGPoint point) const
{
    // `m_taps` plays no part here: a press without command, or off a link, is left to the view.
    return commandHeld && report(Taps::withCommand, commandHeld, point);
}

bool ViewClickObserver::tap(bool commandHeld, CGPoint point) const
{
    // With `Taps::all`, a plain tap on ordinary text is reported too.
    return report(m_taps, commandHeld, point);
}

bool ViewClickObserver::wouldFollowLink(bool commandHeld, CGPoint point) const
{
    return commandHeld && m_view && m_isLink(m_view->layoutManager().offsetAt(point));
}

// With links at 5 to 8, both 6 and 9 give 5 to 9, as the walk back also starts from just behind a
// link. An index beyond the text starts at its end, and links that touch count as one.
Platform::TextRange ViewClickObserver::linkRange(qsizetype index) const
{
    const qsizetype length = m_view ? m_view->storage().length() : 0;
    qsizetype start = std::min(index, length), end = start;
    while (start > 0 && m_isLink(start - 1))
        --start;
    while (end < length && m_isLink(end))
        ++end;
    return Platform::TextRange::between(start, end);
}

void ViewClickObserver::updateHover(bool commandHeld)
{
    if (!m_view)
        return;
    m_showsHand = m_pointer && wouldFollowLink(commandHeld, m_view->toDocument(*m_pointer));
    m_view->updatePointerShape();
}

}
