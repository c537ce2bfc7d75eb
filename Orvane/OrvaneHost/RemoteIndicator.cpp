/*
 * Puts the state of the remote into words, a symbol and a flag; the empty state gives empty
 * strings and asks for no attention.
 */
#include "OrvaneHost/RemoteIndicator.h"

namespace Orvane {

QString RemoteIndicator::text() const
{
    if (const auto* waiting = std::get_if<Waiting>(&state))
        return "Remote: waiting for a phone or watch. Code " + waiting->code;
    if (const auto* paired = std::get_if<Paired>(&state))
        return paired->count == 1 ? QStringLiteral("Remote: paired")
                                  : QStringLiteral("Remote: %1 paired").arg(paired->count);
    if (const auto* off = std::get_if<Off>(&state))
        return "Remote off: " + off->reason;
    return {};
}

QString RemoteIndicator::symbolName() const
{
    // Has to come first, as the choice below would give the empty state the same symbol as a
    // paired remote.
    if (std::holds_alternative<std::monostate>(state))
        return {};
    return std::holds_alternative<Off>(state) ? QStringLiteral("iphone.slash")
                                              : QStringLiteral("iphone.radiowaves.left.and.right");
}

bool RemoteIndicator::needsAttention() const
{
    return std::holds_alternative<Waiting>(state) || std::holds_alternative<Off>(state);
}

}
