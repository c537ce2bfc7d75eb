#include "Graphics/CGPath.h"

#include <gtest/gtest.h>
#include <numbers>
#include <thread>

using std::numbers::pi;

namespace {

/// "M0,0 L10,0 Q… C… Z": the elements with their points, to one decimal.
std::string words(const CGPath& path)
{
    std::string result;
    for (std::size_t i = 0; i < path.count(); ++i) {
        const auto [verb, points] = path.element(i);
        result += (i ? " " : "") + std::string(1, "MLQCZ"[int(verb)]);
        for (std::size_t k = 0; k < points.size(); ++k) {
            const auto number
                = [](double value) { return QString::number(std::round(value * 10) / 10 + 0.0).toStdString(); };
            result += (k ? " " : "") + number(points[k].x) + "," + number(points[k].y);
        }
    }
    return result;
}

std::string words(const CGRect& rect)
{
    return QString("%1 %2 %3 %4").arg(rect.minX()).arg(rect.minY()).arg(rect.width()).arg(rect.height()).toStdString();
}

/// A square of side 10 and, apart from it, a line of length 20.
CGPath squareAndLine()
{
    return CGPath::rect({0, 0, 10, 10}).moveTo({100, 0}).lineTo({120, 0});
}

}

TEST(CGPath, shapesStartAndRunAsTheyAlwaysDo)
{
    const std::pair<CGPath, const char*> cases[]{
        {CGPath::rect({1, 2, 10, 20}), "M1,2 L11,2 L11,22 L1,22 Z"},
        {CGPath::ellipse({0, 0, 20, 10}),
            "M20,5 C20,7.8 15.5,10 10,10 C4.5,10 0,7.8 0,5 C0,2.2 4.5,0 10,0 C15.5,0 20,2.2 20,5 Z"},
        {CGPath::roundedRect({0, 0, 40, 20}, 100, 5),
            "M40,10 L40,15 C40,17.8 31,20 20,20 L20,20 C9,20 0,17.8 0,15 L0,5 C0,2.2 9,0 20,0 L20,0 "
            "C31,0 40,2.2 40,5 Z"},
        {CGPath().moveTo({0, 0}).addArcTo({10, 0}, {10, 10}, 4).lineTo({10, 10}),
            "M0,0 L6,0 C8.2,0 10,1.8 10,4 L10,10"},
        {CGPath().addArc({}, 10, pi / 2, 0, true), "M0,10 C5.5,10 10,5.5 10,0"},
        {CGPath().lineTo({3, 4}).close().quadTo({5, 5}, {6, 0}), "M3,4 L3,4 Z Q5,5 6,0"},
    };
    for (const auto& [path, expected] : cases)
        EXPECT_EQ(words(path), expected);
    EXPECT_EQ(CGPath::roundedRect({0, 0, 9, 9}, 0).count(), CGPath::roundedRect({0, 0, 9, 9}, 3).count());
}

TEST(CGPath, boxesOfTheOutlineAndOfItsPoints)
{
    const CGPath arch = CGPath().moveTo({0, 0}).cubicTo({0, 40}, {40, 40}, {40, 0});
    EXPECT_EQ(words(arch.boundingBox()), "0 0 40 30");
    EXPECT_EQ(words(arch.controlBox()), "0 0 40 40");
    EXPECT_EQ(words(CGPath().moveTo({0, 0}).quadTo({20, 20}, {40, 0}).boundingBox()), "0 0 40 10");
    EXPECT_EQ(words(CGPath::line({5, 1}, {5, 9}).boundingBox()), "5 1 0 8");
    EXPECT_TRUE(CGPath().boundingBox().isNull());
}

TEST(CGPath, holdsPointsByBothRules)
{
    const CGPath ring = CGPath::circle({0, 0}, 10).add(CGPath::circle({0, 0}, 5));
    const CGPath openCorner = CGPath().moveTo({0, 0}).lineTo({10, 0}).lineTo({10, 10});
    const CGPath square = CGPath::rect({0, 0, 10, 10});
    const struct {
        const CGPath& path;
        CGPoint point;
        bool winding;
        bool evenOdd;
    } cases[]{
        {ring, {0, 0}, true, false},
        {ring, {7, 0}, true, true},
        {ring, {7.2, 7.2}, false, false},
        {ring, {7, 7}, true, true},
        {openCorner, {8, 2}, true, true},
        {openCorner, {2, 8}, false, false},
        {square, {0, 0}, true, true},
        {square, {10, 5}, false, false},
        {square, {5, 10}, false, false},
    };
    for (const auto& [path, point, winding, evenOdd] : cases) {
        EXPECT_EQ(path.contains(point), winding) << point.x << " " << point.y;
        EXPECT_EQ(path.contains(point, FillRule::evenOdd), evenOdd) << point.x << " " << point.y;
    }
}

TEST(CGPath, isWalkedOverAllSubpathsInTheirOrder)
{
    const CGPath path = squareAndLine();
    EXPECT_DOUBLE_EQ(path.length(), 60);
    const struct {
        double start;
        double end;
        const char* expected;
    } cases[]{
        {-1, 2, "M0,0 L10,0 L10,10 L0,10 Z M100,0 L120,0"},
        {0, 0.25, "M0,0 L10,0 L10,5"},
        {0, 0.5, "M0,0 L10,0 L10,10 L0,10"},
        {0.1, 5.0 / 6, "M6,0 L10,0 L10,10 L0,10 L0,0 M100,0 L110,0"},
        {0, 5.0 / 6, "M0,0 L10,0 L10,10 L0,10 Z M100,0 L110,0"},
        {0, 0, ""},
        {0.7, 0.4, ""},
    };
    for (const auto& [start, end, expected] : cases)
        EXPECT_EQ(words(path.trimmed(start, end)), expected) << start << " to " << end;

    const CGPath::Spot corner = path.spotAt(0.25);
    EXPECT_EQ(corner.point, (CGPoint{10, 5}));
    EXPECT_NEAR(corner.angle, pi / 2, 1e-9);
    EXPECT_EQ(path.spotAt(1).point.x, 120);
    const CGPath::Spot top = CGPath::circle({0, 0}, 10).spotAt(0.25);
    EXPECT_NEAR(top.point.y, 10, 1e-3);
    EXPECT_NEAR(std::abs(top.angle), pi, 1e-2);
}

TEST(CGPath, partsOfCurvesKeepTheirKindAndShape)
{
    const CGPath quad = CGPath().moveTo({0, 0}).quadTo({20, 20}, {40, 0});
    EXPECT_EQ(words(quad.trimmed(0, 0.5)), "M0,0 Q10,10 20,10");
    const CGPath circle = CGPath::circle({0, 0}, 10);
    EXPECT_NEAR(circle.length(), 20 * pi, 0.02);
    EXPECT_EQ(words(circle.trimmed(0.25, 0.75)), "M0,10 C-5.5,10 -10,5.5 -10,0 C-10,-5.5 -5.5,-10 0,-10");
}

TEST(CGPath, dashesStartAnewWithEachSubpathAndJoinWhereAClosedOneEnds)
{
    const CGPath line = CGPath::line({0, 0}, {20, 0});
    const struct {
        CGPath path;
        std::vector<double> dashes;
        double phase;
        const char* expected;
    } cases[]{
        {line, {8, 4}, 0, "M0,0 L8,0 M12,0 L20,0"},
        {line, {8, 4}, 10, "M2,0 L10,0 M14,0 L20,0"},
        {line, {8, 4}, -2, "M2,0 L10,0 M14,0 L20,0"},
        {line, {6}, 0, "M0,0 L6,0 M12,0 L18,0"},
        {line, {0, 15}, 0, "M0,0 L0,0 M15,0 L15,0"},
        {CGPath::rect({5, 5, 4, 4}), {2, 14 - 1e-14}, 0, "M5,5 L7,5"},
        {line, {0, 0}, 0, "M0,0 L20,0"},
        {squareAndLine(), {15, 5}, 5, "M0,5 L0,0 L10,0 M10,5 L10,10 L0,10 M100,0 L110,0 M115,0 L120,0"},
        {CGPath::rect({0, 0, 10, 10}), {50, 5}, 0, "M0,0 L10,0 L10,10 L0,10 Z"},
    };
    for (const auto& [path, dashes, phase, expected] : cases)
        EXPECT_EQ(words(path.dashed(dashes, phase)), expected);
}

TEST(CGPath, strokedOutlineCoversWhatTheLineCovers)
{
    const CGPath corner = CGPath().moveTo({0, 0}).lineTo({20, 0}).lineTo({20, 20});
    const auto covers = [&](const LineStyle& style, CGPoint p) { return corner.stroked(style).contains(p); };
    const CGPoint behindStart{-1.5, 1.5};
    const CGPoint atCorner{21.8, -1.8};
    EXPECT_FALSE(covers({.width = 4}, behindStart));
    EXPECT_TRUE(covers({.width = 4, .cap = LineCap::square}, behindStart));
    EXPECT_TRUE(covers({.width = 4}, atCorner));
    EXPECT_FALSE(covers({.width = 4, .join = LineJoin::round}, atCorner));
    EXPECT_FALSE(covers({.width = 4, .miterLimit = 1.3}, atCorner)); // a right angle needs 1.41
    EXPECT_TRUE(covers({.width = 4, .miterLimit = 1.5}, atCorner));
    EXPECT_FALSE(covers({.width = 4, .dashes = {5, 5}}, {7, 0}));
}

TEST(CGPath, mixesPointByPointOrNotAtAll)
{
    const CGPath small = CGPath::rect({0, 0, 10, 10});
    const CGPath large = CGPath::rect({0, 0, 20, 40});
    EXPECT_EQ(words(CGPath::mixed(small, large, 0.5)), "M0,0 L15,0 L15,25 L0,25 Z");
    const CGPath other = CGPath::circle({}, 1);
    EXPECT_EQ(CGPath::mixed(small, other, 0.49), small);
    EXPECT_EQ(CGPath::mixed(small, other, 0.5), other);
}

TEST(CGPath, copiesKeepTheirElementsAndMeasures)
{
    CGPath path = CGPath::line({0, 0}, {10, 0});
    const CGPath before = path;
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([copy = path] { EXPECT_EQ(copy.length(), 10); });
    for (std::thread& thread : threads)
        thread.join();
    path.lineTo({10, 5});
    EXPECT_EQ(path.length(), 15);
    EXPECT_EQ(words(before), "M0,0 L10,0");
    EXPECT_NE(path.identity(), before.identity());
    path.add(path, CGAffineTransform::translation(1, 1));
    EXPECT_EQ(words(path), "M0,0 L10,0 L10,5 M1,1 L11,1 L11,6");
}
