#pragma once

#include "BrovikRows/Row.h"
#include "Graphics/Text.h"

class CGContext;

namespace BrovikKit::Rows {

/// A text shaped as one line, for drawing and measuring alike. An x counts from its left end; columns outside the text
/// stand for its ends.
class Line {
public:
    explicit Line(const Platform::StyledText& text);

    /// With the blanks at its end.
    double width() const;
    /// Where a caret stands before the character at `column`.
    double x(qsizetype column) const;
    /// The nearest place for a caret.
    qsizetype column(double x) const;
    /// What the characters cover, from left to right: several boxes where the text changes direction.
    std::vector<CGRect> boxes(Range columns, double height) const;

    void draw(CGContext& context, CGPoint baseline) const;

private:
    bool isEmpty() const { return m_layout.lines().empty(); }

    Platform::TextLayout m_layout;
};

}
