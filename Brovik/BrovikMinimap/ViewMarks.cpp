/*
 * Derives the wash and the ticks from the nodes and the two sets of ids. The setters redraw only
 * when the new value differs from the old, and `layoutHook` redraws for another size or line
 * count. Both marks lie in content coordinates and slide with the miniature.
 */
#include "BrovikMinimap/View.h"

#include "Layers/CAShapeLayer.h"
#include "Layers/CATransaction.h"

namespace BrovikKit::Minimap {

void View::setNodes(std::vector<Node> nodes)
{
    if (std::exchange(m_nodes, std::move(nodes)) != m_nodes)
        redrawMarks();
}

void View::setTrail(QSet<qint64> trail)
{
    if (std::exchange(m_trail, std::move(trail)) != m_trail)
        redrawMarks();
}

void View::setFindings(QSet<qint64> findings)
{
    if (std::exchange(m_findings, std::move(findings)) != m_findings)
        redrawMarks();
}

bool View::isInText(const Node& node) const
{
    // Only the start has to lie in the text; `bandRect` cuts off an end beyond it.
    return !node.lines.isEmpty() && Range{0, m_lineCount}.contains(node.lines.start);
}

std::optional<Range> View::focusLines() const
{
    const auto rank = [](const Node& node) { return std::pair(node.depth, node.lines.start); };
    const Node* focus = nullptr;
    for (const Node& node : m_nodes) {
        if (m_trail.contains(node.id) && isInText(node) && (!focus || rank(node) > rank(*focus)))
            focus = &node;
    }
    return focus ? std::optional(focus->lines) : std::nullopt;
}

std::vector<qsizetype> View::findingLines() const
{
    std::set<qsizetype> lines;
    for (const Node& node : m_nodes) {
        if (m_findings.contains(node.id) && isInText(node))
            lines.insert(node.lines.start);
    }
    return {lines.begin(), lines.end()};
}

void View::redrawMarks()
{
    const BrovikMinimapGeometry geometry = minimapGeometry();
    CGPath ticks;
    qsizetype lastRow = -1;
    for (const qsizetype line : findingLines()) {
        // Lines ascend, so those of one row follow each other and share a tick: at 4 lines to a
        // row, 8 and 10 both fall in row 2.
        if (const qsizetype row = geometry.row(line).index; std::exchange(lastRow, row) != row)
            ticks.add(CGPath::rect(geometry.tickRect(line)));
    }
    const std::optional<Range> focus = focusLines();

    const CATransaction quiet{{.disableActions = true}};
    m_wash->setFrame(focus ? geometry.bandRect(*focus) : CGRect());
    m_wash->setHidden(!focus);
    m_ticks->setFrame({0, 0, geometry.width, geometry.contentHeight()});
    m_ticks->setPath(ticks);
}

}
