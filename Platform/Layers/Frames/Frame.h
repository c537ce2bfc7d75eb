#pragma once

#include "Graphics/CGGeometry.h"

#include <QImage>
#include <memory>

namespace Platform {

class PaintedRows;
struct DisplayList;
struct LayerNode;

/// What a tree shows at one moment, as a list of things to paint: transforms and clips applied, groups settled. It
/// never changes and needs no layer.
class Frame {
public:
    Frame() = default;
    /// Walks the tree once. The picture has size × scale pixels, rounded up. Frames that follow each other are painted
    /// faster when they share their `rows`.
    Frame(const std::shared_ptr<const LayerNode>& root, double time, CGSize size, double scale,
        std::shared_ptr<PaintedRows> rows = nullptr);

    QSize size() const { return m_size; }
    /// Paints over the whole of `target` (premultiplied ARGB32 or RGB32, of the frame's size) on all cores, in `bands`
    /// parts or as many as are good. The pixels do not depend on it.
    void paint(QImage& target, int bands = 0) const;
    /// A new picture of it; transparent where nothing shows.
    QImage picture() const;

private:
    std::shared_ptr<const DisplayList> m_list;
    std::shared_ptr<PaintedRows> m_rows;
    QSize m_size;
};

}
