#pragma once

#include "Graphics/CGGeometry.h"

#include <QImage>
#include <memory>

namespace Platform {

class PaintedRows;
struct DisplayList;
struct LayerNode;

/// What a frame does about a picture that is not ready yet, as that of a clip may be.
enum class Pace {
    exact, ///< waits for it: stills, films and pages
    live, ///< makes do with an older one: windows
};

/// What a tree shows at one moment, as a list of things to paint: transforms and clips applied, groups settled. It
/// never changes and needs no layer.
class Frame {
public:
    Frame() = default;
    /// Walks the tree once. The picture has size × scale pixels, rounded up. Frames that follow each other are painted
    /// faster when they share their `rows`.
    Frame(const std::shared_ptr<const LayerNode>& root, double time, CGSize size, double scale,
        std::shared_ptr<PaintedRows> rows = nullptr, Pace pace = Pace::exact);

    QSize size() const { return m_size; }
    /// Whether it made do with an older picture, so that another frame has to follow even if nothing moves.
    bool isBehind() const { return m_isBehind; }
    /// Paints over the whole of `target` (premultiplied ARGB32 or RGB32, of the frame's size) on all cores, in `bands`
    /// parts or as many as are good. The pixels do not depend on it.
    void paint(QImage& target, int bands = 0) const;
    /// A new picture of it; transparent where nothing shows.
    QImage picture() const;

private:
    std::shared_ptr<const DisplayList> m_list;
    std::shared_ptr<PaintedRows> m_rows;
    QSize m_size;
    bool m_isBehind = false;
};

}
