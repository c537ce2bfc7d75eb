#pragma once

#include <algorithm>
#include <optional>
#include <unordered_set>
#include <utility>
#include <vector>

namespace BrovikKit::CanvasValues {

/// What a gesture of one contact is to do now.
enum class ContactAction {
    ignore,
    begin,
    cancel, ///< a second finger came down
    replace, ///< a pencil took over
    move,
    end,
    system, ///< the desktop took the contact away
};

/// Chooses the one contact that a gesture follows: a single finger, or a pencil, whatever else rests on the screen.
/// After a second finger, no finger counts until all have left.
template <class Identity> class ContactTracker {
public:
    using Contacts = std::vector<Identity>;

    const std::optional<Identity>& followed() const { return m_followed; }
    bool followedIsPencil() const { return m_followedIsPencil; }
    bool isMulti() const { return m_isMulti; }

    /// `touchCount` is the number of all that are down, `touches` included.
    ContactAction began(const Contacts& touches, int touchCount, const std::unordered_set<Identity>& pencils)
    {
        using enum ContactAction;
        const auto pencil
            = std::ranges::find_if(touches, [&](const Identity& touch) { return pencils.contains(touch); });
        if (pencil != touches.end()) {
            const std::optional<Identity> before = std::exchange(m_followed, *pencil);
            m_followedIsPencil = true;
            m_isMulti = m_isMulti || touchCount >= 2;
            return !before || before == m_followed ? begin : replace;
        }
        if (m_followedIsPencil)
            return ignore;
        if (!m_followed && !m_isMulti && touchCount == 1 && !touches.empty()) {
            m_followed = touches.front();
            return begin;
        }
        m_isMulti = true;
        if (!m_followed || follows(touches))
            return ignore;
        m_followed.reset();
        return cancel;
    }

    ContactAction moved(const Contacts& touches) const
    {
        return follows(touches) ? ContactAction::move : ContactAction::ignore;
    }

    /// `remaining` is the number of those that are still down.
    ContactAction ended(const Contacts& touches, bool cancelled, int remaining)
    {
        m_isMulti = m_isMulti && remaining != 0;
        if (!follows(touches))
            return ContactAction::ignore;
        m_followed.reset();
        m_followedIsPencil = false;
        return cancelled ? ContactAction::system : ContactAction::end;
    }

private:
    bool follows(const Contacts& touches) const
    {
        return m_followed && std::ranges::find(touches, *m_followed) != touches.end();
    }

    std::optional<Identity> m_followed;
    bool m_followedIsPencil = false;
    bool m_isMulti = false;
};

}
