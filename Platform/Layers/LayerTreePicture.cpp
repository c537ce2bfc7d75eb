/*
 * Makes frames and pictures of a tree from what was committed last.
 */
#include "Layers/LayerTree.h"
#include "Layers/TreesOfClock.h"

Frame LayerTree::frame(double time) const
{
    return Frame(m_committed, time, m_size, m_scale);
}

QImage LayerTree::picture()
{
    return frame(m_peers->now()).picture();
}
