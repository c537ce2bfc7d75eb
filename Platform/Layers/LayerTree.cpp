/*
 * Ties a root layer to the trees of the current clock, commits it, and makes frames from the last
 * commit. Construction and destruction pair the entry in the clock's list with begin and end on
 * the root. Changes to layers reach a frame only through a commit.
 */
#include "Layers/LayerTree.h"

#include "Layers/Commit/LayerCommit.h"
#include "Layers/Commit/TreesOfClock.h"
#include "Layers/Painting/PaintedRows.h"

namespace Platform {

LayerTree::LayerTree(CALayerPtr root, CGSize size, double scale)
    : m_root(std::move(root))
    , m_size(size)
    , m_scale(scale)
    , m_peers(TreesOfClock::current())
    , m_rows(std::make_shared<PaintedRows>())
{
    m_peers->trees.push_back(this);
    LayerCommit::begin(*m_root);
}

LayerTree::~LayerTree()
{
    LayerCommit::end(*m_root);
    std::erase(m_peers->trees, this);
}

void LayerTree::resize(CGSize size, double scale)
{
    m_size = size;
    m_scale = scale;
}

void LayerTree::commit()
{
    commit(m_peers->now());
}

void LayerTree::commit(double time)
{
    // Holding the last node keeps its address from being used again, so comparing the pointers
    // tells reliably whether the commit made another one.
    const LayerNodePtr last = m_committed;
    m_committed = LayerCommit(time, dropsFinished).commit(*m_root);
    if (m_committed != last && onChange)
        onChange();
}

Frame LayerTree::frame(double time, Pace pace) const
{
    return Frame(m_committed, time, m_size, m_scale, m_rows, pace);
}

QImage LayerTree::picture()
{
    commit();
    return frame(m_peers->now()).picture();
}

double LayerTree::nextChange(double time) const
{
    return m_committed ? Platform::nextChange(*m_committed, time) : std::numeric_limits<double>::infinity();
}

}
