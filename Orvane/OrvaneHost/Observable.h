#pragma once

#include "Core/Notifications.h"

#include <QTimer>

namespace Orvane {

/// Something that views show. They hear of its changes once, on the next turn of the event loop, however many there
/// were; a value set to what it is already is no change.
class Observable {
public:
    using Token = Platform::NotificationCenter::Token;

    Observable()
    {
        m_turn.setSingleShot(true);
        m_turn.callOnTimeout([this] { m_center.post({}); });
    }

    /// Calls `refresh` after changes for as long as the token lives.
    [[nodiscard]] Token observe(std::function<void()> refresh)
    {
        return m_center.observe({}, [refresh = std::move(refresh)](const auto&) { refresh(); });
    }

protected:
    ~Observable() = default;

    template <class Value> void set(Value& stored, std::type_identity_t<Value> value)
    {
        if (stored == value)
            return;
        stored = std::move(value);
        m_turn.start(0);
    }

private:
    Platform::NotificationCenter m_center;
    QTimer m_turn;
};

}
