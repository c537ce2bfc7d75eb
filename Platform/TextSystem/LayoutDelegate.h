#pragma once

#include "Core/Characters.h"
#include "Graphics/CGGeometry.h"

namespace Platform {

/// One line as it stands on the screen, in document coordinates.
struct LineFragment {
    /// With its break, and with hidden characters among its own. Empty for the extra fragment alone.
    TextRange range;
    /// Of a last fragment: its paragraph, or all those that hidden breaks have joined.
    TextRange paragraphs;
    /// As wide as the text container, and with the room that a delegate has opened below the text.
    CGRect rect;
    /// Around the characters: without the container's padding, and `textHeight` high.
    CGRect usedRect;
    double baseline = 0; ///< below the top of `rect`
    double textHeight = 0; ///< the text's share of `rect`, from its top
    bool isLast = true; ///< or else its paragraph goes on in the next one
    bool isRightToLeft = false; ///< whether its paragraph runs so, by attribute or by nature

    bool operator==(const LineFragment&) const = default;
};

/// Changes how a text is laid out, without touching it. Whoever changes its answers invalidates the layout. It may read
/// the text, but not ask the layout.
class LayoutDelegate {
public:
    virtual ~LayoutDelegate() = default;

    /// The hidden ranges that share a character with `range`: in order, none touching the next. They may reach beyond
    /// it. The layout is that of the text with them taken out.
    virtual std::vector<TextRange> hiddenRanges(TextRange range) const = 0;

    struct Adjustment {
        double shift = 0; ///< to the right
        double roomBelow = 0;
    };
    /// How a fragment, also the extra one, is to be moved or made taller. Its y is not settled yet.
    virtual Adjustment adjustment(const LineFragment& fragment) const = 0;
};

}
