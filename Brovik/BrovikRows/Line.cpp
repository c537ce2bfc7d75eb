#include "BrovikRows/Line.h"

#include "Graphics/CGContext.h"
#include "Graphics/Typesetting/TextGlyphs.h"

namespace BrovikKit::Rows {

// As a size for the layout it sets no width at which the text would wrap.
constexpr double endless = std::numeric_limits<double>::infinity();

Line::Line(const Platform::StyledText& text)
    : m_layout(Platform::layoutText(text, {endless, endless}))
{
}

double Line::width() const
{
    if (isEmpty())
        return 0;
    const Platform::TextCluster& last = m_layout.glyphs().clustersOf(0).back();
    return last.x + last.width;
}

double Line::x(qsizetype column) const
{
    return isEmpty() ? 0 : m_layout.xOf(0, column);
}

qsizetype Line::column(double x) const
{
    return m_layout.offsetAt({std::clamp(x, 0.0, width()), 0});
}

std::vector<CGRect> Line::boxes(Range columns, double height) const
{
    if (isEmpty() || columns.isEmpty())
        return {};
    if (m_layout.glyphs().isInTextOrder)
        return {CGRect::between({x(columns.start), 0}, {x(columns.end()), height})};
    std::vector<CGRect> boxes;
    bool wasWithin = false;
    for (const Platform::TextCluster& cluster : m_layout.glyphs().clustersOf(0)) {
        const bool isWithin = columns.contains(cluster.start);
        // A cluster counts when its first unit is within the columns. Neighbours on screen share a
        // box; a gap starts a new one.
        if (isWithin && !wasWithin)
            boxes.emplace_back(cluster.x, 0, 0, height);
        if (isWithin)
            boxes.back().size.width += cluster.width;
        wasWithin = isWithin;
    }
    return boxes;
}

void Line::draw(CGContext& context, CGPoint baseline) const
{
    // With the baseline at 20 and the layout's own at 12, the layout's top goes to 8.
    if (!isEmpty())
        context.draw(m_layout, {{baseline.x, baseline.y - m_layout.lines().front().baseline}, m_layout.size()});
}

}
