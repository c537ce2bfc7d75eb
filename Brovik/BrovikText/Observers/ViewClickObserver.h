#pragma once

#include "BrovikCore/Input/Observations.h"
#include "TextSystem/TextView.h"

namespace BrovikKit::Text {

/// Reports command-clicks on links, which the view then never sees, and shows the pointing hand over a link while
/// command is held. It works for as long as the host keeps it. Points are document coordinates.
class ViewClickObserver {
public:
    /// Which of the taps that the host hands to `tap` are reported.
    enum class Taps { all, withCommand };
    using IsLink = std::function<bool(qsizetype index)>;
    using Handler = std::function<void(qsizetype index)>;

    ViewClickObserver(Platform::TextView& view, Taps taps, IsLink isLink, Handler handler);
    ~ViewClickObserver();

    // For a host that detects clicks or taps itself. The first two answer whether they have reported it.
    bool click(bool commandHeld, CGPoint point) const;
    bool tap(bool commandHeld, CGPoint point) const;
    bool wouldFollowLink(bool commandHeld, CGPoint point) const;

    bool showsHand() const { return m_showsHand; }
    /// The link characters around `index`.
    Platform::TextRange linkRange(qsizetype index) const;

private:
    class Aid;

    bool report(Taps taps, bool commandHeld, CGPoint point) const;
    void updateHover(bool commandHeld);

    QPointer<Platform::TextView> m_view;
    Taps m_taps;
    IsLink m_isLink;
    Handler m_handler;
    std::weak_ptr<Platform::TextAid> m_aid;
    BrovikEventMonitor m_modifiers;
    std::optional<CGPoint> m_pointer; ///< in the widget, while it is over it
    bool m_showsHand = false;
};

constexpr bool accepts(ViewClickObserver::Taps taps, bool commandHeld, bool isLink)
{
    return taps == ViewClickObserver::Taps::all || (commandHeld && isLink);
}

}

namespace BrovikKit::Native::TextView {

[[nodiscard]] inline std::unique_ptr<Text::ViewClickObserver> observeClicks(Platform::TextView& view,
    Text::ViewClickObserver::Taps taps, Text::ViewClickObserver::IsLink isLink,
    Text::ViewClickObserver::Handler handler)
{
    return std::make_unique<Text::ViewClickObserver>(view, taps, std::move(isLink), std::move(handler));
}

}
