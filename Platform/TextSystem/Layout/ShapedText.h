#pragma once

#include "Graphics/CGContext.h"
#include "TextSystem/LayoutDelegate.h"

namespace Platform {

struct TextCluster;

/// The visible characters of one stretch, set into lines. Offsets count from the stretch's start and heights from its
/// top, so it stays right wherever edits move the stretch. The x is the document's.
class ShapedText {
public:
    struct Frame {
        qsizetype length = 0; ///< with what is hidden
        double left = 0; ///< of the lines
        double lineHeight = 0;
        double baseline = 0;
        bool wraps = true;
        bool endsParagraph = true;
        bool isRightToLeft = false;
    };
    using Adjust = std::function<LayoutDelegate::Adjustment(const LineFragment&)>;

    /// `text` holds the characters of `parts`, and is not empty.
    ShapedText(TextLayout text, std::vector<TextRange> parts, const Frame& frame, const Adjust& adjust);

    /// Their rectangles have no x and no width yet.
    const std::vector<LineFragment>& fragments() const { return m_fragments; }
    double height() const { return m_fragments.back().rect.maxY(); }
    double widestLine() const { return m_widestLine; }

    const LineFragment& fragmentAt(qsizetype offset) const { return m_fragments[lineOf(indexOf(offset))]; }
    const LineFragment& fragmentAtHeight(double y) const { return m_fragments[lineAt(y)]; }
    CGRect caretRect(qsizetype offset) const;
    std::vector<CGRect> boxes(TextRange range) const;
    qsizetype offsetAt(CGPoint point) const;
    std::optional<qsizetype> characterAt(CGPoint point) const;

    void draw(CGContext& context, double top, const CGRect& rect) const;

private:
    // An *index* counts the visible characters only.
    qsizetype indexOf(qsizetype offset) const;
    qsizetype offsetOf(qsizetype index) const;
    std::size_t lineOf(qsizetype index) const;
    std::size_t lineAt(double y) const;
    const TextCluster& clusterOf(std::size_t line, qsizetype index) const;
    const TextCluster& clusterAt(std::size_t line, double x) const;
    CGRect boxIn(std::size_t line, double from, double to) const;

    TextLayout m_text;
    std::vector<TextRange> m_parts;
    std::vector<LineFragment> m_fragments;
    std::vector<double> m_lineStarts; ///< the x from which the clusters of each line count
    double m_widestLine = 0;
    bool m_isLeftToRight = true; ///< throughout: the clusters are in the order of the text
};

}
