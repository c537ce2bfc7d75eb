#pragma once

#include "Core/JsonRecord.h"

/// Narrow columns beside an editor's text, such as a picture of the whole file.
namespace BrovikKit::EditorMaps {

enum class Side { leading, trailing };
constexpr auto caseNames(Side)
{
    return std::array{"leading", "trailing"};
}

struct Placement {
    QString id;
    Side side = Side::trailing;
    double width = 90;
    bool isVisible = true;

    static constexpr auto fields()
    {
        using Platform::Field;
        return std::tuple{
            Field{"id", &Placement::id, true},
            Field{"side", &Placement::side},
            Field{"width", &Placement::width},
            Field{"isVisible", &Placement::isVisible},
        };
    }
    bool operator==(const Placement&) const = default;
};

/// Where the text and the visible maps stand, measured from the leading edge. They cover the width without gaps.
struct Layout {
    struct Extent {
        QString id;
        double x;
        double width;

        bool operator==(const Extent&) const = default;
    };

    double textX = 0;
    double textWidth = 0;
    std::vector<Extent> maps; ///< those of the leading side first

    /// Maps get their widths in the order of the list, and the text what is left. On each side the first map stands
    /// next to the text.
    Layout(double totalWidth, const std::vector<Placement>& placements);

    bool operator==(const Layout&) const = default;
};

size_t qHash(const Placement& placement, size_t seed = 0);

}
