/*
 * Paints a layer tree into a widget, and works out after each painting when the next is due.
 * Resizes, changes of screen and paintings go through followSize, which lays out the root and then
 * makes the tree or resizes it, so that a painting finds a tree of the right size. A frame goes
 * straight into the window's buffer where that can be done, else through a kept image. Changes to
 * the tree, the timer and frames that are behind meet in pictureChanged, which discards the kept
 * image and asks for an update.
 */
#include "Views/LayerView.h"

#include "Core/MediaClock.h"
#include "Layers/CATransaction.h"
#include "Views/DisplayBeat.h"
#include "Views/WidgetDrawing.h"

#include <QPaintEvent>
#include <QPainter>

namespace Platform {

namespace {

/// The part of the window's own buffer that `size` pixels from the painter's origin on cover; a null image when it
/// cannot be written to directly. On Wayland the buffer may keep a scale that the screen no longer has.
QImage bufferBelow(const QPainter& painter, QSize size, double scale)
{
    const QTransform toPixels = painter.deviceTransform();
    if (!qFuzzyCompare(toPixels.m11(), scale) || !qFuzzyCompare(toPixels.m22(), scale))
        return {};
    QImage buffer = pixelsBelow(painter);
    const QPointF origin = toPixels.map(QPointF());
    // An origin between two pixels, such as 10.5, rounds to 11 and no longer matches, so the
    // painter has to place the picture.
    const QRect place(origin.toPoint(), size);
    if (origin != place.topLeft() || !buffer.rect().contains(place))
        return {};
    // The image made from this pointer borrows the buffer's memory, at four bytes a pixel, and
    // must not be used after the buffer is gone.
    uchar* const first = buffer.scanLine(place.y()) + 4 * place.x();
    return QImage(first, size.width(), size.height(), buffer.bytesPerLine(), buffer.format());
}

}

LayerView::LayerView(CALayerPtr root, QWidget* parent)
    : QWidget(parent)
    , m_root(std::move(root))
{
    m_wake.setSingleShot(true);
    m_wake.setTimerType(Qt::PreciseTimer);
    connect(&m_wake, &QTimer::timeout, this, [this] { pictureChanged(); });
}

LayerView::~LayerView() = default;

void LayerView::layoutLayers(CGSize size, double)
{
    const CATransaction quiet{{.disableActions = true}};
    m_root->setFrame({{}, size});
}

void LayerView::resizeEvent(QResizeEvent*)
{
    followSize();
}

bool LayerView::event(QEvent* event)
{
    const bool isHandled = QWidget::event(event);
    if (event->type() == QEvent::ScreenChangeInternal && m_tree)
        followSize();
    return isHandled;
}

void LayerView::followSize()
{
    const CGSize size{double(width()), double(height())};
    const double scale = devicePixelRatioF();
    if (m_tree && size == m_size && scale == m_scale)
        return;
    m_size = size;
    m_scale = scale;
    layoutLayers(size, scale);
    if (m_tree) {
        m_tree->resize(size, scale);
    } else {
        m_tree = std::make_unique<LayerTree>(m_root, size, scale);
        m_tree->onChange = [this] { pictureChanged(); };
        m_tree->dropsFinished = true;
    }
    pictureChanged();
}

QSize LayerView::pixelSize() const
{
    return {int(std::ceil(m_size.width * m_scale)), int(std::ceil(m_size.height * m_scale))};
}

void LayerView::pictureChanged()
{
    m_stillUntil = 0;
    DisplayBeat::updateAtNext(*this);
}

void LayerView::paintEvent(QPaintEvent* event)
{
    followSize(); // some changes of the scale are announced by nothing else
    CATransaction::flush();
    const double now = CACurrentMediaTime();
    const double next = m_tree->nextChange(now);

    QPainter painter(this);
    const bool isWhole = QRegion(rect()).subtracted(event->region()).isEmpty();
    QImage buffer;
    if (isWhole && testAttribute(Qt::WA_OpaquePaintEvent))
        buffer = bufferBelow(painter, pixelSize(), m_scale);
    if (buffer.isNull())
        painter.drawImage(0, 0, stillAt(now, next));
    else
        paintFrame(now, buffer);

    // A tree that moves now is painted again at the next beat. A later change waits for the timer,
    // rounded up so that it does not fire early: 0.0123 s gives 13 ms. The cap keeps the number
    // within an int, and an infinite time sets no timer.
    if (next <= now)
        DisplayBeat::updateAtNext(*this);
    else if (std::isfinite(next))
        m_wake.start(int(std::min(std::ceil((next - now) * 1000), 1e9)));
}

const QImage& LayerView::stillAt(double time, double nextChange)
{
    if (time < m_stillUntil)
        return m_still;
    if (m_still.size() != pixelSize())
        m_still = QImage(pixelSize(), QImage::Format_ARGB32_Premultiplied);
    m_still.setDevicePixelRatio(m_scale);
    // Set before the painting: a frame that is behind calls pictureChanged, whose 0 has to stay,
    // or the image would be kept too long.
    m_stillUntil = nextChange;
    paintFrame(time, m_still);
    return m_still;
}

void LayerView::paintFrame(double time, QImage& target)
{
    const Frame frame = m_tree->frame(time, Pace::live);
    frame.paint(target);
    if (frame.isBehind())
        pictureChanged();
}

}
