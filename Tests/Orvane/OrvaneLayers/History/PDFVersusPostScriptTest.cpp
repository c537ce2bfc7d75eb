/*
 * Tests when the page sought lights up in the PostScript row and in the PDF row, by looking at one
 * pixel of each in the rendered slide.
 */
#include "OrvaneLayers/History/PDFVersusPostScript.h"
#include "../SceneOnTrial.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(PDFVersusPostScript, findsThePageAtOnceInPDFAndAfterTheRunInPostScript)
{
    SceneOnTrial scene(PDFVersusPostScript::makeDemo);
    const CGRect slide = scene.demo.layer->superlayer()->bounds();
    const CGRect area = scene.demo.layer->frame();
    const auto isLit = [&](double row) {
        const double x = area.minX() + (0.2 + 0.77 * 0.985) * area.width();
        // Layers count y upwards and pictures downwards, hence the subtraction from the height of
        // the slide. The larger row, 0.75, therefore lies above 0.34.
        const double y = slide.height() - area.minY() - row * area.height();
        const QColor color = scene.picture().pixelColor(int(x), int(y));
        return color.green() > 150 && color.red() < 120;
    };
    const auto lit = [&] { return std::pair(isLit(0.75), isLit(0.34)); };
    using Lit = std::pair<bool, bool>; // PostScript, PDF

    EXPECT_EQ(lit(), Lit(false, false));
    scene.go(1).wait(2.5);
    EXPECT_EQ(lit(), Lit(false, false));
    scene.wait(0.5);
    EXPECT_EQ(lit(), Lit(true, false));
    scene.go(2).wait(0.5);
    EXPECT_EQ(lit(), Lit(false, true)) << "PostScript runs once more";
    scene.wait(2.5);
    EXPECT_EQ(lit(), Lit(true, true));
    scene.go(2).wait(0.5);
    // Going back without animation in the middle of the run must show the end of step 1 at once,
    // with PostScript found and PDF dark.
    scene.go(1, false);
    EXPECT_EQ(lit(), Lit(true, false));
}
