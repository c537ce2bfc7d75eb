#pragma once

/// The rules by which a remote looks for the deck, connects and pairs. The deck itself does not need them.
namespace Orvane::RemoteLinkPolicy {

enum class Stage { scanning, connecting, pairing, settled };
enum class Link { none, connected, other };

// Seconds. A settled remote waits for nothing.
inline constexpr double scanningTimeout = 8;
inline constexpr double connectingTimeout = 10;
inline constexpr double pairingTimeout = 10;

constexpr bool hasTimedOut(Stage stage, double seconds)
{
    switch (stage) {
    case Stage::scanning:
        return seconds >= scanningTimeout;
    case Stage::connecting:
        return seconds >= connectingTimeout;
    case Stage::pairing:
        return seconds >= pairingTimeout;
    case Stage::settled:
        break;
    }
    return false;
}

/// True until the remote has settled; after that, when it is asked for and the link is gone.
constexpr bool stageDecision(Stage stage, bool flag, Link link)
{
    return stage != Stage::settled || (flag && link != Link::connected);
}

constexpr bool flagDecision(bool first, bool second, bool veto)
{
    return first && second && !veto;
}

}
