/*
 * Sets up the gallery page for the canvas: a Sketch, and beside it a sidebar with key hints and a
 * curve editor. canvasPage() describes the page and its options, make() builds it from the
 * arguments, and panAndZoom() moves the view by the number of the frame. With "frames" set, make()
 * returns the bare sketch, which panAndZoom() depends on.
 */
#include "Page.h"

#include "BrovikCore/Views/InteractiveView.h"
#include "BrovikCore/Views/ViewFactory.h"
#include "BrovikStudioTokens/Measures.h"
#include "CABezier/EditorLayer.h"
#include "Canvas/Sketch.h"

#include <QGridLayout>
#include <QLabel>
#include <QPushButton>

namespace Gallery {

using namespace BrovikKit;
using namespace BrovikKit::Views;
using namespace CAControls;

namespace {

constexpr int curveSide = 248;

/// The curve editor on a white card, since its curve is black.
class CurveView final : public Controls::InteractiveView {
public:
    CurveView()
    {
        setFixedSize(curveSide, curveSide);
        Accessibility::markAsImage(*this);
        Accessibility::setLabel(*this, "Curve");
        m_editor->setFrame({0, 0, curveSide, curveSide});
        m_editor->setBackgroundColor(CGColor::white());
        m_editor->setCornerRadius(Studio::Grid::smallCornerRadius);
        m_editor->setBorder(1, CGColor::black(0.15));
        m_editor->curve->setLineWidth(2);
        m_editor->curve->animatesPointChanges = true;
        backingLayer()->addSublayer(m_editor);
        reset();
    }

    void reset()
    {
        // Indexed by the number of the Bezier::Point, so the order here must match that enum. The
        // handles are laid out once all points are in place.
        constexpr CGPoint ease[]{{28, 220}, {130, 210}, {110, 38}, {220, 28}};
        for (const Bezier::Point point : Bezier::allPoints)
            m_editor->curve->setPoint(point, ease[int(point)]);
        m_editor->layoutHandles();
    }

private:
    // The press decides which point later drags move; while none is selected, a drag does nothing.
    void pointerPressed(CGPoint location) override { m_editor->setSelected(m_editor->pointNear(location)); }
    void pointerDragged(CGPoint location) override
    {
        // Keeps points 8 from each edge, so between 8 and 240: a drag to x 300 stops at 240.
        const auto inside = [](double place) { return std::clamp<double>(place, 8, curveSide - 8); };
        if (const auto point = m_editor->selected())
            m_editor->setPoint(*point, {inside(location.x), inside(location.y)});
    }

    const std::shared_ptr<Bezier::EditorLayer> m_editor = std::make_shared<Bezier::EditorLayer>();
};

QLayout* hints()
{
    static constexpr std::pair<const char*, const char*> rows[]{
        {"Drag", "Move, scale or turn"},
        {"Shift", "Keep line, shape or angle"},
        {"Alt", "Copy; scale from the middle"},
        {"X", "Select an area over items"},
        {"Tilde", "Preview a gradient"},
        {"Tab", "Select the next item"},
        {"Arrows", "Nudge"},
        {"Space", "Pan"},
        {"Ctrl+wheel", "Zoom"},
        {"Return", "Show the whole page"},
    };
    auto* const grid = new QGridLayout;
    grid->setVerticalSpacing(6);
    // The row is counted up only in the second addWidget(), after both labels have used it.
    for (int row = 0; const auto& [key, meaning] : rows) {
        grid->addWidget(
            Factory::label(key, {.size = 12, .weight = QFont::DemiBold}).release(), row, 0, Qt::AlignLeading);
        grid->addWidget(Factory::label(meaning, {.color = Colors::secondaryLabel(), .size = 12}).release(), row++, 1,
            Qt::AlignLeading);
    }
    return grid;
}

QLayout* sidebar()
{
    // The layout has no widget yet, so what is added here gets its parent only when make() puts
    // the column into the page.
    auto* const column = new QVBoxLayout;
    const auto addHeading = [column](const QString& title) {
        column->addWidget(
            Factory::label(title, {.size = Studio::TypeScale::heading, .weight = QFont::DemiBold}).release(), 0,
            Qt::AlignLeading);
    };
    column->setContentsMargins(20, 20, 20, 20);
    column->setSpacing(10);
    addHeading("Canvas");
    column->addLayout(hints());
    column->addSpacing(12);
    addHeading("Curve editor");
    auto* const curve = new CurveView;
    column->addWidget(curve);
    // The button and the curve end up as children of the same page, so the plain pointer in the
    // handler is enough.
    column->addWidget(Factory::button("Reset", [curve] { curve->reset(); }).release(), 0, Qt::AlignLeading);
    column->addStretch();
    return column;
}

std::unique_ptr<QWidget> make(const QCommandLineParser& arguments)
{
    // Text that is no number reads as 0: no shapes at all for the items, and no squares for the
    // two sides.
    auto sketch = std::make_unique<Sketch>(
        arguments.isSet("items") ? crowdedDrawing(arguments.value("items").toInt()) : sampleDrawing(),
        Sketch::Squares{arguments.value("stage-squares").toDouble(), arguments.value("page-squares").toDouble()});
    // panAndZoom() casts the page to Sketch without a check, so here the sketch must not be
    // wrapped in another widget.
    if (arguments.isSet("frames"))
        return sketch;
    auto page = std::make_unique<QWidget>();
    auto* const row = new QHBoxLayout(page.get());
    row->setContentsMargins({});
    row->setSpacing(0);
    row->addWidget(sketch.release(), 1);
    row->addLayout(sidebar());
    return page;
}

/// Round and round, in and out; nearly all items show in every frame.
void panAndZoom(QWidget& page, int frame)
{
    // A full circle of radius 40 takes about 126 frames. The scale swings between 0.9 and 1.1 at
    // 1.3 times that pace, so the same places come back at other scales.
    const double angle = frame * 0.05;
    static_cast<Sketch&>(page).look(1 + 0.1 * std::sin(angle * 1.3), CGPoint{std::cos(angle), std::sin(angle)} * 40);
}

}

Page canvasPage()
{
    return {
        .name = "canvas",
        .size = {1160, 720},
        .options{
            {"items", "Canvas: so many shapes in place of the sample.", "count"},
            {"stage-squares", "Canvas: the side of the stage's squares.", "points", "24"},
            {"page-squares", "Canvas: the side of the page's squares.", "points", "8"},
        },
        .make = make,
        .move = panAndZoom,
    };
}

}
