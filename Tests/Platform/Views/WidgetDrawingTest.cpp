/*
 * Paints a child widget through drawOnWidget and reads the window's pixels to check that the
 * drawing is clipped to the widget and to the region being repainted.
 */
#include "Views/WidgetDrawing.h"

#include <QBackingStore>
#include <QTest>
#include <QWidget>
#include <gtest/gtest.h>

using namespace Platform;

namespace {

struct Filled : QWidget {
    using QWidget::QWidget;
    void paintEvent(QPaintEvent* event) override
    {
        drawOnWidget(*this, *event, [this](CGContext& context) {
            asked = context.clipBox();
            context.setFill(color);
            context.fill(CGRect(-100, 10, 1000, 1000));
        });
    }
    CGColor color = CGColor::rgb(1, 0, 0);
    CGRect asked;
};

TEST(WidgetDrawing, staysWithinWhatHasToBePainted)
{
    QWidget window;
    window.setPalette(Qt::white);
    window.resize(100, 100);
    Filled view(&window);
    view.setGeometry(20, 30, 50, 50);
    window.show();
    ASSERT_TRUE(QTest::qWaitForWindowExposed(&window));
    const auto buffer = [&] { return static_cast<QImage*>(window.backingStore()->paintDevice())->copy(); };
    for (const QImage& picture : {buffer(), window.grab().toImage()}) {
        // The fill starts 10 rows down a view placed at (20, 30), so red covers columns 20 to 69
        // and rows 40 to 79 of the window, however far the rectangle reaches.
        EXPECT_EQ(picture.pixelColor(20, 40), Qt::red);
        EXPECT_EQ(picture.pixelColor(69, 79), Qt::red);
        for (const QPoint outside : {QPoint(19, 40), {20, 39}, {70, 79}, {69, 80}})
            EXPECT_EQ(picture.pixelColor(outside), Qt::white);
    }

    view.color = CGColor::rgb(0, 0, 1);
    view.repaint(QRegion(0, 10, 5, 5) + QRegion(20, 30, 5, 5));
    // The clip box spans both squares, yet the point (10, 20) of the view lies in neither and has
    // to stay red.
    EXPECT_EQ(view.asked, CGRect(0, 10, 25, 25));
    EXPECT_EQ(buffer().pixelColor(42, 62), Qt::blue);
    EXPECT_EQ(buffer().pixelColor(30, 50), Qt::red) << "between the two";
}

}
