/*
 * Lines up a row of computers, one for each entry in machineNames, with name plates below them.
 * One computer is built and a replicator repeats it, while the plates are added to the face one by
 * one because their texts differ. The row's delay between copies staggers what is animated inside
 * the computer: the shimmer of the display at rest, and the squash when revealed. outlineOfRow
 * gives the slot the silhouette of the row, and starts from the same frame as the computer itself.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"
#include "WrenlowsRoomModel/Owner.h"

namespace VireruzuDaduRuvodu {

namespace {

CALayerPtr makeDisplay(const CGRect& frame, double cornerRadius)
{
    const auto [w, h] = frame.size;
    const CGGradient blue{{rgb(0.62, 0.96, 1), rgb(0.14, 0.48, 0.78), rgb(0.03, 0.07, 0.2)}, {0, 0.45, 1}};
    const auto display = radialGradientLayer(frame, blue, {0.5, 0.55}, {1, 1.05});
    display->setCornerRadius(cornerRadius);
    display->setMasksToBounds(true);
    // Four lines of text, each 0.17h below the last: at 0.76h, 0.59h, 0.42h and 0.25h.
    const auto text = addTo(*display, replicatorLayer(display->bounds(), 4, CATransform3D::translation(0, -0.17 * h)));
    text->addSublayer(plainLayer({0.12 * w, 0.76 * h, 0.58 * w, 2}, CGColor::white(0.55)));
    display->addSublayer(
        Kit::radialGlow({CGColor::white(0.42), CGColor::white(0)}, {-0.1 * w, 0.3 * h, 0.8 * w, 0.8 * h}));
    Kit::ambient(*display, Kit::sway("opacity", 0.78, 1, 1.7));
    return display;
}

using WrenlowsRoomModel::Owner::machineNames;
constexpr int count = std::size(machineNames);

/// Where the first one stands.
CGRect placeOfComputer(const CGRect& face)
{
    // In a face 500 wide with five names the pitch is 100: the first computer starts at 8 and is
    // 84 wide, which leaves 8 on either side.
    const double pitch = face.width() / count;
    return {0.08 * pitch, 0.26 * face.height(), 0.84 * pitch, 0.7 * face.height()};
}

/// Case and stand, as closely as a shadow tells.
CGPath outlineOfComputer(const CGRect& frame)
{
    // Drawn in a unit square and then stretched to the frame. Its corners repeat fractions used in
    // makeComputer, such as 0.92 and 0.99 for the far corner, so the two must change together.
    const CGPath unit = Kit::polygon({{0.14, 0}, {0.66, 0}, {0.47, 0.12}, {0.47, 0.3}, {0.8, 0.3}, {0.92, 0.37},
        {0.92, 0.99}, {0.16, 0.99}, {0.04, 0.92}, {0.04, 0.3}, {0.33, 0.3}, {0.33, 0.12}});
    return unit.transformed({.a = frame.width(), .d = frame.height(), .tx = frame.minX(), .ty = frame.minY()});
}

CGPath outlineOfRow(const CGRect& face)
{
    CGPath row;
    for (int i = 0; i < count; ++i)
        row.add(outlineOfComputer(placeOfComputer(face).offset(i * face.width() / count, 0)));
    return row;
}

/// On a plate, for the lettering of the rug runs behind it.
CALayerPtr makeName(const QString& name, const CGRect& frame, const Palette& palette)
{
    const auto plate = plainLayer(frame, palette.woodDark, 3);
    plate->setBorder(0.8, palette.brassDark);
    const Font font = fontNamed(Face::baskervilleBold, frame.height() / 1.3);
    plate->addSublayer(Kit::label(name, font, palette.paper, plate->bounds().offset(0, -1.5)));
    return plate;
}

/// A monitor on its stand, seen from above and from the right.
CALayerPtr makeComputer(const CGRect& frame, const Palette& palette)
{
    constexpr CGColor standShade = rgb(0.25, 0.26, 0.32), caseShade = rgb(0.3, 0.31, 0.38);
    const auto [w, h] = frame.size;
    const CGRect front{0.04 * w, 0.3 * h, 0.76 * w, 0.62 * h};
    const CGPoint nearCorner{0.8 * w, 0.92 * h}, farCorner{0.92 * w, 0.99 * h};
    const CGPath side = Kit::polygon({{0.8 * w, 0.3 * h + 4}, {0.92 * w, 0.37 * h}, farCorner, nearCorner});
    const CGPath top = Kit::polygon({{0.04 * w + 4, 0.92 * h}, nearCorner, farCorner, {0.16 * w, 0.99 * h}});

    const auto bezel
        = radialGradientLayer(front, {{rgb(0.93, 0.94, 0.98), palette.steel, caseShade}}, {0.28, 0.78}, {1.15, -0.05});
    bezel->setCornerRadius(0.06 * w);
    bezel->setBorder(1, CGColor::white(0.35));
    const CGRect glass = front.inset(0.07 * front.width(), 0.11 * front.height()).offset(0, 0.01 * front.height());

    const auto computer = plainLayer(frame);
    computer->setShadow(rgb(0.03, 0, 0.05), 0.55, 4, {4, -5});
    // In the computer's own coordinates, hence bounds and not frame. With a path given, the shadow
    // need not be worked out from the sublayers.
    computer->setShadowPath(outlineOfComputer(computer->bounds()));
    // Back to front: the bezel covers the upper end of the stand, and the display lies on the
    // bezel.
    Kit::addAll(*computer,
        {
            Kit::contactShadow({-0.05 * w, -0.07 * h, 1.1 * w, 0.16 * h}, 0.6),
            Kit::shadedOval({palette.steelLight, palette.steel, standShade}, {0.14 * w, 0, 0.52 * w, 0.11 * h}),
            Kit::across(
                {rgb(0.22, 0.23, 0.3), palette.steelLight, standShade}, {0.33 * w, 0.07 * h, 0.14 * w, 0.27 * h}),
            filled(side, caseShade),
            filled(top, rgb(0.86, 0.88, 0.94)),
            bezel,
            makeDisplay(glass, 0.035 * w),
        });
    return computer;
}

}

/// One computer shown five times, each with a name of its own.
Piece Pieces::fiveMacs(const Slot& slot)
{
    const auto [outer, face, w, h] = slot.container(outlineOfRow);
    const double pitch = w / count;

    // At rest the copies lag by 0.35 seconds: with five, the last is 1.4 seconds behind the first.
    const auto row = addTo(*face, replicatorLayer(face->bounds(), count, CATransform3D::translation(pitch, 0), 0.35));
    const auto computer = addTo(*row, makeComputer(placeOfComputer(face->bounds()), slot.palette));
    // A plate takes up 0.04 to 0.84 of its pitch and ends at 0.25h, just below the computer's
    // frame, which starts at 0.26h.
    for (int i = 0; i < count; ++i)
        face->addSublayer(makeName(machineNames[i], {(i + 0.04) * pitch, 0, 0.8 * pitch, 0.25 * h}, slot.palette));

    const auto fiveMacsReveal = [row, computer] {
        row->setInstanceDelay(0.12); // the squash runs down the row at this pace, and the shimmer keeps it
        Kit::squash(*computer, 0, 1.3);
    };
    return {slot.item.id, outer, fiveMacsReveal};
}

}
