/*
 * Shows the sample sheet in a window and fits it again at each layout. The sheet keeps its own
 * size and is only scaled and centred, while its text layers get a new pixel density to match.
 */
#include "Command.h"

#include "Layers/CATextLayer.h"
#include "Layers/CATransaction.h"
#include "Samples/SampleSheet.h"
#include "Views/LayerView.h"

#include <QApplication>
#include <QScreen>
#include <QShortcut>

namespace {

/// The sheet, as large as the window allows.
class SheetView final : public Platform::LayerView {
public:
    SheetView()
        : m_sheet(makeSampleSheet())
    {
        setAttribute(Qt::WA_OpaquePaintEvent);
        // The root takes the sheet's colour so that the margins beside the fitted sheet do not
        // stand out.
        root()->setBackgroundColor(m_sheet->get(CALayer::backgroundColorKey));
        root()->addSublayer(m_sheet);
    }

private:
    void layoutLayers(CGSize size, double scale) override
    {
        LayerView::layoutLayers(size, scale);
        // Keeps the new transform and position from starting animations of their own during a
        // resize.
        const CATransaction quiet{{.disableActions = true}};
        const CGSize whole = m_sheet->bounds().size;
        // The smaller ratio wins, so the whole sheet stays visible.
        const double fit = std::min(size.width / whole.width, size.height / whole.height);
        m_sheet->setTransform(CATransform3D::scale(fit, fit));
        m_sheet->setPosition({size.width / 2, size.height / 2});
        // Only the change since the last layout is passed on. Going from 2 pixels a point to 1
        // gives a factor of 0.5; a second layout at the same size gives 1 and changes nothing.
        sharpen(*m_sheet, fit * scale / std::exchange(m_pixels, fit * scale));
    }

    /// Text keeps a number of pixels a point of its own; this multiplies it.
    static void sharpen(CALayer& layer, double factor)
    {
        if (dynamic_cast<CATextLayer*>(&layer))
            layer.setContentsScale(layer.contentsScale() * factor);
        for (const CALayerPtr& sublayer : layer.sublayers())
            sharpen(*sublayer, factor);
    }

    CALayerPtr m_sheet;
    double m_pixels = 2; ///< a point, for which the sheet is made
};

}

void showCommand(const QStringList& arguments)
{
    QCommandLineParser parser;
    readArguments(parser, arguments, 0, 0);
    SheetView view;
    view.setWindowTitle("Orvane: what layers do");
    view.resize(view.screen()->availableSize() * 0.9);
    // The view owns the shortcut. Closing this last window also ends exec below.
    QObject::connect(new QShortcut(Qt::Key_Escape, &view), &QShortcut::activated, &view, &QWidget::close);
    view.show();
    QApplication::exec();
}
