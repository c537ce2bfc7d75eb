/*
 * Feeds small snippets to the SVG reader and compares what comes out: path data, numbers, arcs,
 * transforms, colours and whole documents. Paths are spelled back as absolute commands, so that
 * the cases compare text with text. Broken path data or markup gives no result at all, while
 * unusable entries in a transform list and elements that cannot be drawn are passed over.
 */
#include "VireruzuDaduRuvodu/SVG/SVG.h"
#include "VireruzuDaduRuvodu/SVG/Attributes.h"

#include <QStringList>
#include <gmock/gmock.h>

using namespace VireruzuDaduRuvodu;
using testing::ElementsAre;

namespace {

/// In absolute commands, with numbers rounded to two places; "none" for no path.
std::string spelled(const std::optional<CGPath>& path)
{
    if (!path)
        return "none";
    // Adding 0.0 turns a negative zero, which would print as -0, into a plain one.
    const auto rounded = [](double value) { return std::round(value * 100) / 100 + 0.0; };
    QString text;
    for (std::size_t i = 0; i < path->count(); ++i) {
        const auto [verb, points] = path->element(i);
        // The lookup relies on the verbs being numbered in the order move, line, quadratic, cubic,
        // close.
        text += QString(" ") + "MLQCZ"[int(verb)];
        for (const CGPoint point : points)
            text += QString(" %1,%2").arg(rounded(point.x)).arg(rounded(point.y));
    }
    return text.trimmed().toStdString();
}

TEST(SVG, readsPathData)
{
    // Further pairs after a move are lines: m1 2 3 4 draws to (4, 6). Closing returns to the
    // start, so m1 1 after z lands at (2, 2). A smooth curve mirrors the last control point only
    // after a curve of its own kind: T after Q1 1 2 0 takes (3, -1), but S there takes the current
    // point (2, 0).
    const std::pair<const char*, const char*> cases[]{
        {"", ""},
        {"M10-5", "M 10,-5"},
        {"M.5.5 +1e1,\t5.", "M 0.5,0.5 L 10,5"},
        {"m1 2 3 4 h2 v-1 H0 V0", "M 1,2 L 4,6 L 6,6 L 6,5 L 0,5 L 0,0"},
        {"M1 1 l2 0 z m1 1", "M 1,1 L 3,1 Z M 2,2"},
        {"M1 1 c1 0 2 0 2 1 s1 1 2 0", "M 1,1 C 2,1 3,1 3,2 C 3,3 4,3 5,2"},
        {"M0 0 Q1 1 2 0 T4 0 6 0", "M 0,0 Q 1,1 2,0 Q 3,-1 4,0 Q 5,1 6,0"},
        {"M0 0 Q1 1 2 0 S3 1 4 0 T6 0", "M 0,0 Q 1,1 2,0 C 2,0 3,1 4,0 Q 4,0 6,0"},
        {"L1 1", "none"},
        {"1 1", "none"},
        {"M0 0Z 5 5", "none"},
        {"M0 0 L1", "none"},
        {"M0 0 L--1 1", "none"},
        {"M0 0 Linf 1", "none"},
        {"M0 0 L1e 1", "none"},
    };
    for (const auto& [data, expected] : cases)
        EXPECT_EQ(spelled(SVG::path(data)), expected) << data;
}

TEST(SVG, takesNumbersOutOfRangeForZeroOrInfinity)
{
    const std::string zeros(400, '0');
    EXPECT_THAT(
        SVG::numbers("1e-999 0." + zeros + "1 -1e999 1" + zeros + "e-5 7"), ElementsAre(0, 0, -INFINITY, INFINITY, 7));
}

TEST(SVG, turnsArcsIntoCurves)
{
    const char* halfTurn = "M 0,0 C 0,-5.52 4.48,-10 10,-10 C 15.52,-10 20,-5.52 20,0 L 20,0";
    // The control points of a quarter circle lie 0.5523 radii along the tangents, hence 5.52 for
    // 10 and 11.05 for 20. Radii too small for the distance grow, so 1 becomes 10 for a chord of
    // 20. Flags are single digits: 0110 10 reads as 0, 1, 10, 10.
    const std::pair<const char*, const char*> cases[]{
        {"M0 0 A10 10 0 0 1 20 0", halfTurn},
        {"M0 0 A1 -1 0 0 1 20 0", halfTurn},
        {"M0 0 a10 10 0 0110 10", "M 0,0 C 5.52,0 10,4.48 10,10 L 10,10"},
        {"M0 0 a10 10 0 0010 10", "M 0,0 C 0,5.52 4.48,10 10,10 L 10,10"},
        {"M0 0 A10 20 90 0 1 20 10", "M 0,0 C 11.05,0 20,4.48 20,10 L 20,10"},
        {"M1 1 A5 5 0 0 1 1 1", "M 1,1"},
        {"M0 0 A0 5 0 0 1 3 4", "M 0,0 L 3,4"},
        {"M0 0 A5 5 0 2 1 3 4", "none"},
        {"M0 0 A5 5 0 0 1 1e999 4", "none"},
    };
    for (const auto& [data, expected] : cases)
        EXPECT_EQ(spelled(SVG::path(data)), expected) << data;

    // Three quarters of the circle about (10, 0) touch its four extremes, so the box is that of
    // the whole circle.
    const CGRect longWay = SVG::path("M0 0 A10 10 0 1 1 10 10")->boundingBox();
    EXPECT_EQ(spelled(CGPath::line(longWay.origin, longWay.center())), "M 0,-10 L 10,0");
}

TEST(SVG, appliesTheLastTransformOfAListFirst)
{
    // In the first case (20, 10) is doubled to (40, 20) before it moves to (50, 20). In the last
    // one only translate(1) is usable, which gives (21, 10).
    const std::pair<const char*, CGPoint> cases[]{
        {"translate(10) scale(2)", {50, 20}},
        {" scale(1,-1),\ntranslate(1 2)", {21, -12}},
        {"rotate(90 10 10)", {10, 20}},
        {"rotate(90 10)", {-10, 20}},
        {"matrix(1 2 3 4 5 6)", {55, 86}},
        {"skewX(45)", {30, 10}},
        {"skewY(45)", {20, 30}},
        {"matrix(1 2) Scale(3) scale() translate(1) scale(9", {21, 10}},
    };
    for (const auto& [list, expected] : cases)
        EXPECT_LT(SVG::transform(list).apply(CGPoint{20, 10}).distance(expected), 1e-9) << list;
}

TEST(SVG, readsOnlyHexColours)
{
    EXPECT_EQ(SVG::color("#ABc"), CGColor::hex(0xaabbcc));
    EXPECT_EQ(SVG::color("#01e8C5"), CGColor::hex(0x01e8c5));
    for (const char* text : {"", "none", "red", "#abcd", "#12g", "#-12", "url(#a)"})
        EXPECT_EQ(SVG::color(text), std::nullopt) << text;
}

TEST(SVG, handsStylesDownAndPassesOverTheRest)
{
    const auto picture = SVG::Picture::parse(R"svg(
        <svg viewBox="1 2 30 40">
            <defs><g fill="#f00"><mask/><path d="M9 9"/></g></defs>
            <g fill="none" fill-rule="evenodd" transform="translate(10)">
                <a><path d="M1 1" transform="scale(2)"/></a>
                <path d="L1 1"/> <path/> <circle r="5"/>
                <svg viewBox="1 2 3" fill="#00f" transform="scale(9)"><path d="M1 1" fill-rule="nonzero"/></svg>
            </g>
            <path d="M1 1"/>
        </svg>)svg");
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->viewBox, CGRect(1, 2, 30, 40));
    std::vector<std::tuple<std::string, std::optional<CGColor>, bool>> shapes;
    for (const SVG::Shape& shape : picture->shapes)
        shapes.emplace_back(spelled(shape.path), shape.fill, shape.evenOdd);
    // The first path is scaled to (2, 2) and then moved to (12, 2). The nested svg hands down its
    // fill, but its transform has no effect, so its path ends at (11, 1). Outside the group the
    // fill is black and the rule nonzero again.
    EXPECT_THAT(shapes,
        ElementsAre(std::tuple("M 12,2", std::nullopt, true), std::tuple("M 11,1", CGColor::hex(0x0000ff), false),
            std::tuple("M 1,1", CGColor::hex(0), false)));

    for (const char* broken : {"", "<svg><path d='M1 1'/>", "<svg><g></svg>", "<svg><defs><g></svg>", "</g>"})
        EXPECT_FALSE(SVG::Picture::parse(broken)) << broken;
}

TEST(SVG, cutsAPathAtItsMoves)
{
    const std::vector<CGPath> parts = SVG::subpaths(*SVG::path("M0 0 Q1 1 2 0 Z M5 5 L6 6 C1 2 3 4 5 6"));
    ASSERT_EQ(parts.size(), 2u);
    EXPECT_EQ(spelled(parts[0]), "M 0,0 Q 1,1 2,0 Z");
    EXPECT_EQ(spelled(parts[1]), "M 5,5 L 6,6 C 1,2 3,4 5,6");
}

}
