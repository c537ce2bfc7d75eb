#pragma once

#include "Layers/LayerTree.h"

#include <QTimer>
#include <QWidget>

namespace Platform {

/// Shows a tree of layers: it paints when something changed or moves, in step with the display and at most 60 times a
/// second, and costs nothing at rest. A tree that covers the whole view is painted fastest; say so with
/// `setAttribute(Qt::WA_OpaquePaintEvent)`.
class LayerView : public QWidget {
public:
    explicit LayerView(CALayerPtr root = std::make_shared<CALayer>(), QWidget* parent = nullptr);
    ~LayerView() override;

    const CALayerPtr& root() const { return m_root; }

protected:
    /// Called when the view is first shown, and whenever its size or the number of pixels a point changes. The root
    /// fills the view unless this is overridden.
    virtual void layoutLayers(CGSize size, double scale);

    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    bool event(QEvent* event) override;

private:
    void followSize();
    QSize pixelSize() const;
    void pictureChanged();
    const QImage& stillAt(double time, double nextChange);
    void paintFrame(double time, QImage& target);

    CALayerPtr m_root;
    CGSize m_size;
    double m_scale = 0;
    std::unique_ptr<LayerTree> m_tree; ///< since the view was first shown
    QTimer m_wake; ///< for a motion that begins later
    QImage m_still; ///< for paintings of parts of the view
    double m_stillUntil = 0;
};

}
