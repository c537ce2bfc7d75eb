#pragma once

#include "Core/NamedCases.h"
#include "WrenlowsRoomModel/Region.h"

#include <variant>

namespace WrenlowsRoomModel {

struct ComposeMail {
    QString address;

    bool operator==(const ComposeMail&) const = default;
};

/// What a second tap on a focused item does.
using Action = std::variant<ComposeMail>;

/// One thing in the room that can be touched, and what its caption says.
struct Item {
    enum class ID {
        sign,
        screens,
        neon,
        blog,
        windowSeaward,
        stickies,
        whiteboard,
        plaque,
        windowTressil,
        pinboard,
        tv,
        pennants,
        studio,
        oracle,
        internalDrive,
        fiveMacs,
        ava,
        books,
        spring,
        layers,
        mail
    };
    /// What it stands on or hangs from.
    enum class Surface { back, left, right, floor, ceiling };

    ID id;
    Surface surface;
    QString title;
    QString detail;
    QString source; ///< whose rule, request or reference it is
    Region region;
    std::optional<Action> action{};

    bool operator==(const Item&) const = default;
};

constexpr auto caseNames(Item::ID)
{
    return std::array{"sign", "screens", "neon", "blog", "windowSeaward", "stickies", "whiteboard", "plaque",
        "windowTressil", "pinboard", "tv", "pennants", "studio", "oracle", "internalDrive", "fiveMacs", "ava", "books",
        "spring", "layers", "mail"};
}

}
