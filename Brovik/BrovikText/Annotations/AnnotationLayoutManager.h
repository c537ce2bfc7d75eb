#pragma once

#include "BrovikEditorModel/Spans.h"
#include "TextSystem/TextView.h"

/// Paints behind the glyphs of a text view: washes over whole lines, then spans over single characters.
class BrovikTextAnnotationLayoutManager final : public Platform::TextAid {
public:
    using TextAid::TextAid;

    struct Wash {
        Platform::TextRange range;
        CGColor color;
    };
    std::vector<Wash> washes; ///< later ones lie on earlier ones
    BrovikKit::Text::Spans spans;
    std::optional<Platform::Color> spanColor;
    std::optional<Platform::Color> spanBorder;

    /// Fills the lines of the washes, as far as they meet the heights of `rect`, across its whole width.
    void drawWashes(CGContext& context, const CGRect& rect) const;
    void drawBehind(CGContext& context, const CGRect& rect) override;

private:
    void drawSpans(CGContext& context, const CGRect& rect) const;
};

namespace BrovikKit::Text {

/// The boxes of the spans' characters within `range`, line by line. Folded text has none.
std::vector<CGRect> spanRects(Platform::LayoutManager& layout, const Spans& spans, TextRange range);

}

namespace BrovikKit::Native::TextView {

/// Gives the view one when it has none.
BrovikTextAnnotationLayoutManager& annotationLayoutManager(Platform::TextView& view);

/// Washes the characters of the spans, with a thin border if one is given. Without a colour there are no spans. They
/// stay where they are when the text is edited: see `Spans::adjusted`.
void setSpanWashes(Platform::TextView& view, Text::Spans spans, const std::optional<Platform::Color>& color,
    const std::optional<Platform::Color>& border = {});
const Text::Spans& spanWashes(const Platform::TextView& view);
/// Of the lines that show, in document coordinates.
std::vector<CGRect> visibleSpanRects(Platform::TextView& view);

}
