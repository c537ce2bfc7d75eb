#pragma once

#include <QString>
#include <variant>

namespace Orvane {

/// How the remote control of a deck window is doing, as its presenter sees it.
struct RemoteIndicator {
    struct Waiting {
        QString code; ///< to type on the phone or watch
        bool operator==(const Waiting&) const = default;
    };
    struct Paired {
        int count = 0;
        bool operator==(const Paired&) const = default;
    };
    struct Off {
        QString reason;
        bool operator==(const Off&) const = default;
    };
    std::variant<std::monostate, Waiting, Paired, Off> state{}; ///< empty: this window has no remote

    QString text() const;
    QString symbolName() const; ///< empty without a remote
    /// Whether the presenter can do something about it: pair a device, or turn Bluetooth on.
    bool needsAttention() const;
    bool operator==(const RemoteIndicator&) const = default;
};

}
