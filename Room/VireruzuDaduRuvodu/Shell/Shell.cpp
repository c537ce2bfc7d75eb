#include "VireruzuDaduRuvodu/Shell/Shell.h"

#include "Graphics/CGContext.h"
#include "Graphics/SoftBlur.h"
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Shell/Lights.h"
#include "VireruzuDaduRuvodu/Shell/Rug.h"

namespace VireruzuDaduRuvodu {

namespace {

using namespace WrenlowsRoomModel::Room;

constexpr CGRect backWall{
    backLeft * width, backBottom* height, (backRight - backLeft) * width, (backTop - backBottom) * height};

constexpr CGRect floorBox{0, 0, width, backWall.origin.y};

/// Where the walls meet the floor or the ceiling, from the left to the right.
using Edge = std::array<CGPoint, 4>;
constexpr Edge edge(double side, double back)
{
    return {{{0, side * height}, {backLeft * width, back * height}, {backRight * width, back * height},
        {width, side * height}}};
}
constexpr Edge floorEdge = edge(sideFloor, backBottom);
constexpr Edge ceilingEdge = edge(sideCeiling, backTop);

/// All between `edge` and the line across the world at `y`.
CGPath beyond(const Edge& edge, double y)
{
    return CGPath::lines(edge).lineTo({width, y}).lineTo({0, y}).close();
}

CGPath sideWall(int near, int far)
{
    return Kit::polygon({floorEdge[near], floorEdge[far], ceilingEdge[far], ceilingEdge[near]});
}

CGPath allWalls()
{
    CGPath walls = CGPath::lines(floorEdge);
    for (int i = 3; i >= 0; --i)
        walls.lineTo(ceilingEdge[i]);
    return walls.close();
}

/// `picture` stretched over `frame`, as far as it lies within `path`. Both are in the points of the world.
CALayerPtr pictureWithin(const CGPath& path, const CGRect& frame, const CGImage& picture)
{
    auto layer = pictureLayer(frame, picture);
    layer->setBounds(frame);
    return maskedBy(path, layer);
}

CALayerPtr ceiling(const Palette& palette)
{
    auto ceiling = plainLayer(worldBounds, palette.ceiling);
    const double top = backWall.maxY();
    for (int beam = 0; beam < 5; ++beam) {
        const double back = backWall.minX() + beam * 160;
        const double front = -240 + beam * 520;
        const CGPath path
            = Kit::polygon({{back - 9, top}, {back + 9, top}, {front + 34, height}, {front - 34, height}});
        ceiling->addSublayer(Kit::outline(path, palette.trim.withAlpha(0.25), 1, palette.wood.withAlpha(0.8)));
    }
    return maskedBy(beyond(ceilingEdge, height), ceiling);
}

CALayerPtr wallpaper(const Palette& palette)
{
    constexpr int columns = 36;
    constexpr int rows = 14;
    const CGPath motif = Kit::polygon({{22, 6}, {30, 30}, {22, 54}, {14, 30}})
                             .add(CGPath::line({22, 24}, {22, 36}))
                             .add(CGPath::line({16, 30}, {28, 30}));
    auto column = replicatorLayer({0, 0, width / columns, height}, rows, CATransform3D::translation(0, height / rows));
    column->addSublayer(stroked(motif, palette.trim.withAlpha(0.16), {.width = 1.2}));
    auto pattern = replicatorLayer(worldBounds, columns, CATransform3D::translation(width / columns, 0));
    pattern->addSublayer(column);
    return pattern;
}

/// The paper runs on beneath the ceiling and the floor, which is cheaper than cutting it.
CALayerPtr walls(const Palette& palette)
{
    auto mottle = pictureWithin(allWalls(), worldBounds, Kit::wallTexture(800, 450));
    mottle->setOpacity(0.32);
    auto walls = plainLayer(worldBounds);
    Kit::addAll(*walls,
        {Kit::downward({palette.wallBack, palette.wallLeft}, backWall), filled(sideWall(0, 1), palette.wallLeft),
            filled(sideWall(3, 2), palette.wallRight), wallpaper(palette), mottle});
    return walls;
}

/// Every other tile of a chessboard that begins at the back wall and runs towards the viewer.
CGPath tiles(int parity)
{
    constexpr int columns = 12;
    constexpr int rows = 9;
    constexpr double rowDepth = 0.07; // of the way from the back wall to the eye
    const auto corner = [](int column, int row) {
        // Each joint runs away from the same point as the foot of the side walls does.
        const double scale = 1 / (1 - rowDepth * row);
        const double x = backWall.minX() + column * backWall.width() / columns;
        const double spread = (scale - 1) * backWall.width() / 2;
        return CGPoint{
            width / 2 + (x - width / 2) * scale, std::lerp(floorEdge[1].y, floorEdge[0].y, spread / backWall.minX())};
    };
    CGPath path;
    for (int row = 0; row < rows; ++row) {
        for (int column = (row + parity) % 2; column < columns; column += 2)
            path.add(Kit::polygon(
                {corner(column, row), corner(column + 1, row), corner(column + 1, row + 1), corner(column, row + 1)}));
    }
    return path;
}

CALayerPtr floor(const Palette& palette)
{
    constexpr CGColor joint{0.2, 0.18, 0.2};
    const CGPath ground = beyond(floorEdge, 0), lightTiles = tiles(0);
    auto floor = plainLayer(worldBounds);
    Kit::addAll(*floor,
        {
            filled(ground, palette.floorNear),
            Kit::outline(lightTiles, joint, 1.5, CGColor{0.4, 0.38, 0.42}),
            Kit::outline(tiles(1), joint, 1.5, CGColor{0.07, 0.06, 0.08}),
            pictureWithin(lightTiles, lightTiles.boundingBox(), Kit::floorTexture(800, 200)),
            maskedBy(ground, Kit::downward({CGColor::black(0), CGColor::black(0.45)}, floorBox)),
        });
    return floor;
}

/// Falls on the floor around the rug. It comes after all that lies still, which then need not be painted again.
CALayerPtr windowLight()
{
    constexpr CGColor warm{1, 0.7, 0.35};
    const auto inBox = [](double x, double y) { return CGPoint{x / floorBox.width(), y / floorBox.height()}; };
    auto light = radialGradientLayer(
        floorBox, {{warm.withAlpha(0.24), warm.withAlpha(0)}}, inBox(800, 157.5), inBox(1440, 405));
    auto bareFloor = filled(beyond(floorEdge, 0).add(rugOutline()), CGColor::black());
    bareFloor->setFillRule(FillRule::evenOdd);
    light->setMask(bareFloor);
    Kit::ambient(*light, Kit::sway("opacity", 0.7, 1, 2.1));
    return light;
}

/// The glow is a picture. As a shadow, one as large as the room, it would be blurred anew for each step of the camera.
CALayerPtr trimLines(const Palette& palette)
{
    constexpr double lineWidth = 4, glowRadius = 8, pixelsPerPoint = 0.25;
    const CGPath edges = CGPath::lines(floorEdge).add(CGPath::lines(ceilingEdge));
    const CGRect area = worldBounds.inset(-4 * glowRadius);
    QImage glow = CGContext::picture(area.size, pixelsPerPoint, [&](CGContext& context) {
        context.translate(-area.minX(), -area.minY());
        context.setFill(palette.amber.withAlpha(0.6));
        context.fill(edges.stroked({.width = lineWidth}));
    }).pixels();
    softBlur(glow, glowRadius * pixelsPerPoint);
    auto lines = plainLayer(worldBounds);
    Kit::addAll(*lines,
        {pictureWithin(edges.stroked({.width = 6 * glowRadius}), area, CGImage(glow)),
            stroked(edges, palette.trim, {.width = lineWidth})});
    return lines;
}

CALayerPtr cobweb(CGPoint corner, double direction)
{
    return Kit::outline(Kit::webPath(corner, 120, direction), {0.9, 0.88, 0.95, 0.28}, 1);
}

}

CALayerPtr makeShell(const Palette& palette)
{
    auto shell = plainLayer(worldBounds);
    Kit::addAll(*shell,
        {
            walls(palette),
            ceiling(palette),
            floor(palette),
            makeRug(palette),
            trimLines(palette),
            cobweb(ceilingEdge[1], 1),
            cobweb(ceilingEdge[2], -1),
            windowLight(),
            Kit::birdLayer(palette, {1048, 657}, 0.62),
            makeChandelier(palette, {320, 810}, 0),
            makeChandelier(palette, {1280, 810}, 0.6),
            makeCandelabrum(palette, {192, 99}, 150, 0.2),
            makeCandelabrum(palette, {1008, 193.5}, 120, 0.9),
        });
    return shell;
}

}
