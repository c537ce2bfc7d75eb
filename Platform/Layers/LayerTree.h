#pragma once

#include "Layers/CALayer.h"
#include "Layers/Commit/LayerNode.h"
#include "Layers/Frames/Frame.h"

namespace Platform {

class PaintedRows;
class TreesOfClock;

/// A root layer that is shown: in a window, or in pictures made off screen. As long as one lives, its layers are
/// committed at the end of each turn of the clock that was current when it was made.
class LayerTree {
public:
    /// `scale` is the number of pixels a point.
    LayerTree(CALayerPtr root, CGSize size, double scale);
    ~LayerTree();
    LayerTree(const LayerTree&) = delete;
    LayerTree& operator=(const LayerTree&) = delete;

    const CALayerPtr& root() const { return m_root; }
    void resize(CGSize size, double scale);

    /// Commits this tree alone, at the clock's present time.
    void commit();
    const LayerNodePtr& committed() const { return m_committed; }
    /// What shows at `time`, ready to be painted; any moment from the last commit on, in any order.
    Frame frame(double time, Pace pace = Pace::exact) const;
    /// Commits, and makes the picture at the clock's present time.
    QImage picture();

    /// When the picture changes next by itself, from `time` on: `time` while something moves, infinity at rest.
    double nextChange(double time) const;
    /// Called after each commit that changed something.
    std::function<void()> onChange;
    /// Lets go of animations some time after their end. For trees that stay in a window for long.
    bool dropsFinished = false;

private:
    friend class TreesOfClock;
    void commit(double time);

    CALayerPtr m_root;
    CGSize m_size;
    double m_scale;
    std::shared_ptr<TreesOfClock> m_peers;
    LayerNodePtr m_committed;
    std::shared_ptr<PaintedRows> m_rows; ///< of the frame painted last
};

}
