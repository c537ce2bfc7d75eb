#pragma once

#include "Graphics/CGGeometry.h"

#include <QImage>
#include <memory>

struct LayerNode;

/// What a tree shows at one moment, as a list of things to paint: transforms and clips applied, groups settled. It
/// never changes and needs no layer.
class Frame {
public:
    Frame() = default;
    /// Walks the tree once. The picture has size × scale pixels, rounded up.
    Frame(const std::shared_ptr<const LayerNode>& root, double time, CGSize size, double scale);

    /// Paints over the whole of `target` (premultiplied ARGB32 or RGB32, of the frame's size) on all cores.
    void paint(QImage& target) const;
    /// A new picture of it; transparent where nothing shows.
    QImage picture() const;

    struct List;

private:
    std::shared_ptr<const List> m_list;
};
