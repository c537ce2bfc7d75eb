#pragma once

#include "BrovikCore/Drawing/Colors.h"
#include "BrovikEditorConfiguration/Options/EditorOptions.h"
#include "TextSystem/TextView.h"

namespace BrovikKit::Text {

using EditorDisplay::WhitespaceMarkers;

/// The locations of the characters that cannot be seen, each list ascending.
struct WhitespaceMarks {
    std::vector<qsizetype> spaces{}, tabs{}, lineEnds{}, hidden{};

    bool operator==(const WhitespaceMarks&) const = default;

    static constexpr double dotSize = 2;

    /// Controls, and what only steers direction, joining or byte order.
    static bool isHidden(char16_t unit);
    /// CR LF is one line end, at the CR.
    static WhitespaceMarks scan(QStringView text, Platform::TextRange range, WhitespaceMarkers markers);

    /// The boxes of such characters, y down.
    struct Boxes {
        std::vector<CGRect> spaces{}, tabs{}, lineEnds{}, hidden{};
    };
    /// A dot, an arrow, a return arrow, a small box.
    static void draw(const Boxes& boxes, const CGColor& color, CGContext& context);
};

}

namespace BrovikKit::Native::TextView {

Text::WhitespaceMarkers whitespaceMarkers(const Platform::TextView& view);
void setWhitespaceMarkers(Platform::TextView& view, Text::WhitespaceMarkers markers, const Color& color);

}
