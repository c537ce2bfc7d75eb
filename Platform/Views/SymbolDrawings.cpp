/*
 * Builds the table of symbols by name out of small drawing functions. Paths are laid out on the
 * grid, shape brings them and their line widths into the unit square that Symbol::draw expects,
 * and + stacks the results. The order of a sum is the order of painting: a cut takes away only
 * from what stands before it, and what is added after it stays whole. Functions that take a path
 * work in grid units, while moved and those built on it take finished symbols and work in the unit
 * square. drawSymbols joins its own drawings with those of files and letters.
 */
#include "Views/SymbolDrawings.h"

#include <numbers>

namespace Platform {

namespace {

/// Symbols are drawn on a grid of 16 × 16 with y up. At 16 points its lines fill whole pixels: keep straight ones on
/// halves.
constexpr double grid = 16;
constexpr double weight = 1.25;
constexpr double fineWeight = 1; ///< inside a circle or a bubble

// The shapes of `below` come first and are painted first. It is taken by value, so symbols that
// are used in several sums stay as they are.
Symbol operator+(Symbol below, const Symbol& above)
{
    below.shapes.insert(below.shapes.end(), above.shapes.begin(), above.shapes.end());
    return below;
}

// Divides by the grid: the point (8, 4) becomes (0.5, 0.25), and a width of 1.25 about 0.078. A
// width of 0 stays 0, which Symbol::draw takes as filled.
Symbol shape(const CGPath& path, double width)
{
    return {{{path.transformed(CGAffineTransform::scale(1 / grid, 1 / grid)), width / grid}}};
}

Symbol line(const CGPath& path, double width = weight)
{
    return shape(path, width);
}

Symbol line(std::initializer_list<CGPoint> points, double width = weight)
{
    return shape(CGPath::lines(std::vector(points)), width);
}

Symbol filled(const CGPath& path)
{
    return shape(path, 0);
}

/// As large as its outline drawn as a line.
Symbol solid(const CGPath& path)
{
    // A line reaches half its width beyond the path, 0.625 here, and the filling alone would look
    // smaller than the outlined symbol by that much on each side.
    return line(path) + filled(path);
}

/// Takes away instead of adding.
Symbol cut(Symbol symbol)
{
    for (Symbol::Shape& shape : symbol.shapes)
        shape.cuts = true;
    return symbol;
}

/// With round corners between the first and the last point; a closed path begins in the middle of its first side.
CGPath rounded(std::vector<CGPoint> points, double radius, bool closed = false)
{
    if (closed) {
        // Points A, B, C become M, B, C, A, M, with M halfway between A and B. Each corner then
        // lies between two others and gets its arc; a path that began at A would keep a sharp
        // corner there.
        const CGPoint middle = (points[0] + points[1]) * 0.5;
        std::rotate(points.begin(), points.begin() + 1, points.end());
        points.push_back(middle);
        points.insert(points.begin(), middle);
    }
    CGPath path;
    path.moveTo(points.front());
    for (std::size_t i = 1; i + 1 < points.size(); ++i)
        path.addArcTo(points[i], points[i + 1], radius);
    path.lineTo(points.back());
    return closed ? path.close() : path;
}

// The angles are in degrees, counter-clockwise from the right. A middle of 180 with a half angle
// of 135 runs from 45 to 315, and leaves a quarter open at the right, as in the letter C.
CGPath arc(CGPoint center, double radius, double middle, double halfAngle)
{
    const double degree = std::numbers::pi / 180;
    return CGPath().addArc(center, radius, (middle - halfAngle) * degree, (middle + halfAngle) * degree);
}

// The tip points right at 0 and up at 90. It is drawn about the origin and turned before it moves
// to (8, 8); the other way round it would swing about the corner of the grid.
Symbol chevron(double angle)
{
    const CGPath right = CGPath::lines(std::vector<CGPoint>{{-2.5, 5}, {2.5, 0}, {-2.5, -5}});
    const double radians = angle * std::numbers::pi / 180;
    return line(right.transformed(CGAffineTransform::rotation(radians).then(CGAffineTransform::translation(8, 8))));
}

Symbol letterA(double left, double width, double height, double lineWidth = weight)
{
    const double base = 2.75;
    // A point on the left leg, from the foot at 0 to the top at 1. The bar joins both legs at 0.34
    // of the height: with a left of 1, a width of 8.5 and a height of 10.5 it runs from about 2.4
    // to 8.1, at 6.3.
    const auto leg = [&](double part) { return CGPoint(left + width / 2 * part, base + height * part); };
    return line({leg(0), leg(1), {left + width, base}}, lineWidth)
        + line({leg(0.34), {left + width - width / 2 * 0.34, base + height * 0.34}}, lineWidth);
}

Symbol row(double y, double left, double right = 14)
{
    return line({{left, y}, {right, y}});
}

// `left` is the middle of the dot, and the line starts 3.25 after it: for 2.5 at 5.75. Lines end
// at 14 whatever the indent.
Symbol bulletRow(double y, double left)
{
    return filled(CGPath::circle({left, y}, 1)) + row(y, left + 3.25);
}

// Begins and ends at the corner (9, 14.5), which therefore stays sharp for the fold, while the
// four between are rounded.
CGPath pageOutline()
{
    return rounded({{9, 14.5}, {3.5, 14.5}, {3.5, 1.5}, {12.5, 1.5}, {12.5, 11}, {9, 14.5}}, 1.25);
}

Symbol page()
{
    return line(pageOutline()) + line({{9, 14.5}, {9, 11}, {12.5, 11}});
}

/// The mouth of the speaker lies at `mouth`, and the waves go out from it.
CGPath speakerBody(CGPoint mouth, double size)
{
    // In units of `size` from the mouth, so that the whole body, its round corners included, grows
    // with it. With a mouth at (7.25, 8) and a size of 1 it spans 1.25 to 7.25 across and 3 to 13
    // in height.
    const auto at = [&](double x, double y) { return CGPoint(mouth.x + x * size, mouth.y + y * size); };
    return rounded({at(-6, -2), at(-6, 2), at(-3.5, 2), at(0, 5), at(0, -5), at(-3.5, -2)}, 0.5 * size, true);
}

Symbol waves(CGPoint mouth, int count, double first, double distance, double width = weight)
{
    Symbol symbol;
    // Each wave is larger and a little longer than the one before. With 3.5 and 2.5 the radii are
    // 3.5 and 6, the angles 40 and 43 degrees to each side. Their centre lies 0.75 behind the
    // mouth.
    for (int i = 0; i < count; ++i)
        symbol = symbol + line(arc({mouth.x - 0.75, mouth.y}, first + i * distance, 0, 40 + 3 * i), width);
    return symbol;
}

Symbol smallSpeaker(CGPoint center)
{
    const CGPoint mouth{center.x - 0.5, center.y};
    return filled(speakerBody(mouth, 0.6)) + waves(mouth, 2, 2.5, 1.9, fineWeight);
}

// Begins in the middle of the upper side, so that the four corners are round and only the tail
// keeps sharp ones. The body without the tail has its middle at 9.5 in height, which is where a
// speaker inside belongs.
CGPath bubble()
{
    CGPath path;
    path.moveTo({8, 14.5}).addArcTo({14.5, 14.5}, {14.5, 4.5}, 2).addArcTo({14.5, 4.5}, {8, 4.5}, 2);
    path.lineTo({7.5, 4.5}).lineTo({4.5, 1.5}).lineTo({4.5, 4.5});
    return path.addArcTo({1.5, 4.5}, {1.5, 14.5}, 2).addArcTo({1.5, 14.5}, {8, 14.5}, 2).close();
}

CGPath phone(double width, double height)
{
    return CGPath::roundedRect({8 - width / 2, 8 - height / 2, width, height}, 1.5);
}

Symbol slashed(const Symbol& symbol)
{
    const std::initializer_list<CGPoint> slash{{2.5, 13.5}, {13.5, 2.5}};
    // The wide cut comes between symbol and line: 3.5 less 1.25 leaves a gap of 1.125 on each side
    // of the slash.
    return symbol + cut(line(slash, 3.5)) + line(slash);
}

/// A box that is open above, for an arrow into or out of it.
Symbol tray()
{
    return line(rounded({{2.5, 7.5}, {2.5, 1.5}, {13.5, 1.5}, {13.5, 7.5}}, 2));
}

Symbol pencil()
{
    return filled(rounded({{8.4, 6.5}, {6, 6}, {6.5, 8.4}, {13, 14.9}, {14.9, 13}}, 0.5, true));
}

/// A bird on long wings, seen from below, that flies up to the right.
Symbol swift()
{
    const CGPath half = CGPath()
                            .moveTo({8, 14.5})
                            .quadTo({9.6, 14}, {9.8, 11.8})
                            .quadTo({14.6, 10.8}, {16.5, 3.4})
                            .quadTo({13.2, 7.4}, {9.6, 7.2})
                            .quadTo({9.2, 4.6}, {10.6, 0.8})
                            .lineTo({8, 3.2});
    const CGAffineTransform other{-1, 0, 0, 1, 16, 0};
    // Turns about (8, 7.5) by 45 degrees clockwise and brings that point to the middle of the
    // grid. The left half is mirrored first, by x to 16 − x, as the axis is upright only before
    // the turn.
    const CGAffineTransform turned = CGAffineTransform::translation(-8, -7.5)
                                         .then(CGAffineTransform::rotation(-std::numbers::pi / 4))
                                         .then(CGAffineTransform::translation(8, 8));
    return filled(CGPath().add(half, turned).add(half, other.then(turned)));
}

/// With a transform about the middle of the grid.
Symbol moved(Symbol symbol, const CGAffineTransform& transform)
{
    // The middle is 0.5 here because the shapes are in the unit square already. Line widths stay
    // as they are, which suits turns and mirrors but not a change of size.
    for (Symbol::Shape& shape : symbol.shapes)
        shape.path = shape.path.transformed(
            CGAffineTransform::translation(-0.5, -0.5).then(transform).then(CGAffineTransform::translation(0.5, 0.5)));
    return symbol;
}

Symbol mirrored(const Symbol& symbol)
{
    return moved(symbol, CGAffineTransform::scale(-1, 1));
}

/// Counter-clockwise.
Symbol turned(const Symbol& symbol, double degrees)
{
    return moved(symbol, CGAffineTransform::rotation(degrees * std::numbers::pi / 180));
}

/// `count` times around the middle.
Symbol around(const Symbol& symbol, int count)
{
    Symbol all;
    for (int i = 0; i < count; ++i)
        all = all + turned(symbol, 360.0 * i / count);
    return all;
}

Symbol dot(CGPoint center, double radius)
{
    return filled(CGPath::circle(center, radius));
}

CGPath square()
{
    return CGPath::roundedRect({2.5, 2.5, 11, 11}, 2.25);
}

Symbol smallCheckmark()
{
    return line({{5.4, 7.9}, {7.25, 5.9}, {10.6, 10.2}});
}

/// Runs clockwise along a circle, and ends at its top.
Symbol circlingArrow(double degrees)
{
    // The arc covers `degrees` from the top on, counter-clockwise; the head sits on the top and
    // points right. With 305 a gap of 55 degrees is left for it.
    return line(arc({8, 8}, 5.5, 90 + degrees / 2, degrees / 2))
        + filled(rounded({{7.5, 16.2}, {11.6, 13.3}, {7.5, 10.6}}, 0.4, true));
}

/// Sets out to the right below, and comes back above.
Symbol returningArrow()
{
    // The two corners are 8 apart, so their arcs of radius 4 meet and make a half circle. The line
    // ends in the tip of the head.
    return line(rounded({{7, 2.5}, {13.5, 2.5}, {13.5, 10.5}, {2.5, 10.5}}, 4)) + line({{6, 14}, {2.5, 10.5}, {6, 7}});
}

Symbol keyboard()
{
    Symbol symbol = line(CGPath::roundedRect({1.5, 6.5, 13, 8}, 1.5)) + line({{6, 9.25}, {10, 9.25}}, fineWeight);
    for (const double x : {4.4, 6.8, 9.2, 11.6})
        symbol = symbol + dot({x, 11.75}, 0.7);
    return symbol;
}

Symbol fastForward()
{
    // The triangles are 6.75 apart but 7.5 long. Rounding shortens the tip by about 0.6, so the
    // first just reaches the second.
    const auto triangle = [](double x) { return filled(rounded({{x, 3.25}, {x, 12.75}, {x + 7.5, 8}}, 0.7, true)); };
    return triangle(1.25) + triangle(8);
}

Symbol leftAlignedRows()
{
    return row(12.5, 2) + row(9.5, 2, 9.5) + row(6.5, 2) + row(3.5, 2, 9.5);
}

/// An outline that swings `count` times about a circle; `steepness` makes teeth of the waves.
CGPath wavyCircle(int count, double radius, double depth, double steepness)
{
    // Sixteen points make one wave, starting with a crest at the top and going clockwise. A
    // steepness above 1 has the clamp flatten crests and hollows: with 1.8 and a depth of 0.9
    // about a radius of 5.9, the outline rests at 6.8 and at 5.
    const int steps = 16 * count;
    std::vector<CGPoint> points;
    for (int i = 0; i < steps; ++i) {
        const double angle = 2 * std::numbers::pi * i / steps;
        const double reach = radius + depth * std::clamp(steepness * std::cos(count * angle), -1.0, 1.0);
        points.emplace_back(8 + reach * std::sin(angle), 8 + reach * std::cos(angle));
    }
    return CGPath::lines(points).close();
}

/// Mountains under the sun.
Symbol photo(const CGRect& frame)
{
    const auto at = [&](double x, double y) { return frame.origin + CGPoint(x * frame.width(), y * frame.height()); };
    return line(CGPath::roundedRect(frame, 1.75)) + dot(at(0.29, 0.68), frame.height() / 9)
        + filled(
            rounded({at(0, 0.02), at(0, 0.15), at(0.27, 0.42), at(0.42, 0.28), at(0.66, 0.6), at(1, 0.22), at(1, 0.02)},
                0.4, true));
}

/// Capital letters in a square.
std::map<QString, Symbol> drawLetters()
{
    const auto stroke = [](std::initializer_list<CGPoint> points) { return line(points, 1.15); };
    const CGPath j = CGPath().moveTo({9.5, 10.75}).lineTo({9.5, 7}).cubicTo({9.5, 4.6}, {6.2, 4.6}, {6.1, 6.7});
    const CGPath p = CGPath()
                         .moveTo({6.25, 5.25})
                         .lineTo({6.25, 10.75})
                         .addArcTo({10.25, 10.75}, {10.25, 7.25}, 1.75)
                         .addArcTo({10.25, 7.25}, {6.25, 7.25}, 1.75)
                         .lineTo({6.25, 7.25});
    const Symbol frame = line(square());
    return {
        {"c.square", frame + line(arc({8.2, 8}, 2.75, 180, 135), 1.15)},
        {"h.square",
            frame + stroke({{6, 5.25}, {6, 10.75}}) + stroke({{10, 5.25}, {10, 10.75}}) + stroke({{6, 8}, {10, 8}})},
        {"j.square", frame + line(j, 1.15)},
        {"m.square", frame + stroke({{5.5, 5.25}, {5.5, 10.75}, {8, 6.5}, {10.5, 10.75}, {10.5, 5.25}})},
        {"p.square", frame + line(p, 1.15)},
        {"t.square", frame + stroke({{5.75, 10.5}, {10.25, 10.5}}) + stroke({{8, 10.5}, {8, 5.25}})},
    };
}

/// For the kinds of files and folders.
std::map<QString, Symbol> drawFiles()
{
    const auto fine = [](std::initializer_list<CGPoint> points) { return line(points, fineWeight); };
    const CGPath folder
        = rounded({{14.5, 2.5}, {1.5, 2.5}, {1.5, 13.5}, {6, 13.5}, {7.5, 11.5}, {14.5, 11.5}}, 1.4, true);
    const CGPath cube = rounded({{8, 14.75}, {14, 11.5}, {14, 4.5}, {8, 1.25}, {2, 4.5}, {2, 11.5}}, 0.75, true);
    const Symbol edges = fine({{2.25, 11.35}, {8, 8.25}, {13.75, 11.35}}) + fine({{8, 8.25}, {8, 1.5}});
    const Symbol tape = fine({{5, 13.1}, {11, 9.9}, {11, 7.5}});
    const CGPath head = rounded({{3.25, 14}, {10, 14}, {13.5, 10.25}, {3.25, 10.25}}, 0.7, true);
    const CGPath handle = CGPath::roundedRect({6.75, 0, 2.5, 10.25}, 1);
    const Symbol brace = line(CGPath()
                                  .moveTo({6, 13.5})
                                  .cubicTo({1.75, 13.75}, {5.75, 8.25}, {2, 8})
                                  .cubicTo({5.75, 7.75}, {1.75, 2.25}, {6, 2.5}));
    const Symbol angle = line({{4.5, 11.5}, {1, 8}, {4.5, 4.5}});
    const CGPath shield = CGPath()
                              .moveTo({8, 14.6})
                              .lineTo({13.5, 12.6})
                              .lineTo({13.5, 7.5})
                              .quadTo({13.5, 3.8}, {8, 1.3})
                              .quadTo({2.5, 3.8}, {2.5, 7.5})
                              .lineTo({2.5, 12.6})
                              .close();
    // The left page ends at 7.25 and its mirror image starts at 8.75, which leaves 1.5 for the
    // spine.
    const CGPath leaf = CGPath()
                            .moveTo({7.25, 12.25})
                            .quadTo({4.5, 14.5}, {1, 13})
                            .lineTo({1, 3})
                            .quadTo({4.5, 4.5}, {7.25, 2.25})
                            .close();
    const CGPath window = CGPath::roundedRect({1.5, 2.5, 13, 11}, 1.75);
    // Pins stand on the upper side only; around repeats them on the other three.
    const auto pin = [&](double x) { return fine({{x, 12.5}, {x, 14.75}}); };
    const auto listed = [&](double y) { return dot({4.6, y}, 0.8) + fine({{7, y}, {12, y}}); };
    const auto plate = [](double y) { return rounded({{8, y + 4}, {15.25, y}, {8, y - 4}, {0.75, y}}, 0.6, true); };
    // The cut clears a rim of 1 around the plate, half the width of its line, from the plates
    // below, and the filling then covers its inner half. Plates must therefore be added from the
    // bottom up.
    const auto plateAbove = [&](double y) { return cut(line(plate(y), 2)) + filled(plate(y)); };
    // One arm with the stem at x = 8; the mirror image brings the other arm and falls on the same
    // stem.
    const Symbol branch = line(CGPath().moveTo({8, 1.5}).lineTo({8, 5.5}).quadTo({8, 8.5}, {12, 12}))
        + filled(rounded({{14.25, 14.25}, {13.4, 9.4}, {9.4, 13.4}}, 0.4, true));
    const Symbol brush = line(CGPath::roundedRect({4.25, 5.5, 7.5, 3}, 0.5))
        + line(rounded({{6.9, 8.5}, {6.6, 16}, {9.4, 16}, {9.1, 8.5}}, 1.2))
        + solid(rounded({{4.25, 5.5}, {11.75, 5.5}, {12.25, 2}, {3.75, 2}}, 0.3, true));
    // Cuts are drawn beyond the outline where they are to open its edge: the seam of the filled
    // folder runs from 0 to 16, though the folder's path ends at 1.5 and 14.5.
    return {
        {"app.fill", solid(CGPath::roundedRect({2.5, 2.5, 11, 11}, 3))},
        {"arrow.triangle.branch", branch + mirrored(branch)},
        {"book.fill", filled(leaf) + mirrored(filled(leaf))},
        {"checkmark.seal", line(wavyCircle(8, 6.3, 0.5, 1)) + smallCheckmark()},
        {"checkmark.shield", line(shield) + smallCheckmark()},
        {"chevron.left.forwardslash.chevron.right", angle + mirrored(angle) + line({{6.6, 3}, {9.4, 13}})},
        {"cpu",
            line(CGPath::roundedRect({3.5, 3.5, 9, 9}, 1.5)) + filled(CGPath::roundedRect({6, 6, 4, 4}, 0.5))
                + around(pin(5.5) + pin(8) + pin(10.5), 4)},
        {"cube", line(cube) + edges},
        {"curlybraces", brace + mirrored(brace)},
        {"doc", page()},
        {"doc.fill",
            solid(pageOutline()) + cut(line(rounded({{8.5, 15.5}, {8.5, 10.5}, {13.5, 10.5}}, 1), fineWeight))},
        {"doc.plaintext",
            line(CGPath::roundedRect({3.5, 1.5, 9, 13}, 1.25)) + fine({{6, 11.5}, {10, 11.5}})
                + fine({{6, 9.5}, {10, 9.5}}) + fine({{6, 7.5}, {8, 7.5}})},
        {"doc.zipper",
            page() + dot({6.5, 12.25}, 0.7) + dot({6.5, 10.25}, 0.7) + dot({6.5, 8.25}, 0.7)
                + filled(CGPath::roundedRect({5.25, 3.5, 2.5, 3.5}, 1))},
        {"folder", line(folder) + fine({{1.5, 9}, {14.5, 9}})},
        {"folder.fill", solid(folder) + cut(fine({{0, 9.5}, {16, 9.5}}))},
        {"gearshape", line(wavyCircle(8, 5.9, 0.9, 1.8), 1.1) + line(CGPath::circle({8, 8}, 2.1), 1.1)},
        {"hammer", turned(line(head, 1.1) + line(handle, 1.1), -45)},
        {"hammer.fill", turned(solid(head) + filled(handle), -45)},
        {"list.bullet.rectangle", line(window) + listed(10.5) + listed(8) + listed(5.5)},
        {"paintbrush", turned(brush, -45)},
        {"photo", photo({1.5, 2.5, 13, 11})},
        {"photo.on.rectangle",
            line(rounded({{2.25, 5.5}, {1, 5.5}, {1, 13.5}, {11.5, 13.5}, {11.5, 12.75}}, 1.2))
                + photo({4.5, 2.5, 10.5, 8})},
        {"shippingbox", line(cube) + edges + tape},
        {"shippingbox.fill", solid(cube) + cut(edges + tape)},
        {"square.stack.3d.up.fill", filled(plate(4.75)) + plateAbove(8) + plateAbove(11.25)},
        {"terminal", line(window) + line({{4.25, 10.5}, {6.5, 8.5}, {4.25, 6.5}}) + line({{8.25, 6.5}, {11, 6.5}})},
    };
}

}

std::map<QString, Symbol> drawSymbols()
{
    const CGPath disc = CGPath::circle({8, 8}, 6.75);
    const CGPoint mouth{7.25, 8};
    const CGPath speaker = speakerBody(mouth, 1);
    const CGPath screen = CGPath::roundedRect({1.5, 3.5, 13, 9}, 1.75);
    // A quadratic curve goes only halfway to its control point: with that at 16 the upper lid
    // rises to 12, and the lower falls to 4.
    const Symbol eye = line(CGPath().moveTo({1, 8}).quadTo({8, 16}, {15, 8}).quadTo({8, 0}, {1, 8}).close())
        + line(CGPath::circle({8, 8}, 2));
    // The filled variants put the mark as a cut on a solid shape, so that what is behind the
    // symbol shows through it.
    std::map<QString, Symbol> symbols{
        {"arrow.left", line({{13.5, 8}, {2.5, 8}}) + line({{7, 12.5}, {2.5, 8}, {7, 3.5}})},
        {"arrow.right", line({{2.5, 8}, {13.5, 8}}) + line({{9, 12.5}, {13.5, 8}, {9, 3.5}})},
        {"arrow.right.to.line",
            line({{2, 8}, {11, 8}}) + line({{7, 12}, {11, 8}, {7, 4}}) + line({{13.5, 12.5}, {13.5, 3.5}})},
        {"arrow.triangle.2.circlepath", around(turned(circlingArrow(115), -50), 2)},
        {"arrow.up.left.and.arrow.down.right",
            line({{7, 9}, {2.5, 13.5}}) + line({{2.5, 9.5}, {2.5, 13.5}, {6.5, 13.5}}) + line({{9, 7}, {13.5, 2.5}})
                + line({{13.5, 6.5}, {13.5, 2.5}, {9.5, 2.5}})},
        {"arrow.uturn.backward", returningArrow()},
        {"arrow.uturn.forward", mirrored(returningArrow())},
        {"backward.fill", mirrored(fastForward())},
        {"checkmark", line({{2.75, 7.5}, {6.25, 4}, {13.25, 12}})},
        {"checkmark.square.fill", solid(square()) + cut(smallCheckmark())},
        {"chevron.down", chevron(-90)},
        {"chevron.forward", chevron(0)},
        {"chevron.left", chevron(180)},
        {"chevron.right", chevron(0)},
        {"chevron.up", chevron(90)},
        {"doc.richtext",
            page() + filled(CGPath::roundedRect({5.75, 6.25, 4.5, 3}, 0.5))
                + line({{6, 4.25}, {10, 4.25}}, fineWeight)},
        {"doc.text", page() + line({{6, 7.5}, {10, 7.5}}, fineWeight) + line({{6, 4.5}, {10, 4.5}}, fineWeight)},
        {"ellipsis", dot({3, 8}, 1.4) + dot({8, 8}, 1.4) + dot({13, 8}, 1.4)},
        {"ellipsis.circle", line(disc) + dot({4.9, 8}, 1) + dot({8, 8}, 1) + dot({11.1, 8}, 1)},
        {"eye.slash", slashed(eye)},
        {"forward.fill", fastForward()},
        {"gobackward", mirrored(circlingArrow(305))},
        {"goforward", circlingArrow(305)},
        {"iphone.radiowaves.left.and.right",
            line(phone(5, 11)) + line(arc({8, 8}, 4.9, 0, 32)) + line(arc({8, 8}, 7.1, 0, 34))
                + line(arc({8, 8}, 4.9, 180, 32)) + line(arc({8, 8}, 7.1, 180, 34))},
        {"iphone.slash", slashed(line(phone(7, 13)))},
        {"keyboard.chevron.compact.down", keyboard() + line({{5, 3.5}, {8, 1.75}, {11, 3.5}})},
        {"list.bullet", bulletRow(12.5, 2.5) + bulletRow(8.5, 2.5) + bulletRow(4.5, 2.5)},
        {"list.bullet.indent", bulletRow(12.5, 2.5) + bulletRow(8.5, 5.5) + bulletRow(4.5, 5.5)},
        {"minus.square.fill", solid(square()) + cut(line({{5.25, 8}, {10.75, 8}}, 1.5))},
        {"pause.fill", filled(CGPath::roundedRect({4, 3, 3, 10}, 1)) + filled(CGPath::roundedRect({9, 3, 3, 10}, 1))},
        {"play.fill", filled(rounded({{4, 2}, {4, 14}, {14, 8}}, 1, true))},
        {"rectangle.split.2x1", line(screen) + line({{8, 3.5}, {8, 12.5}})},
        {"speaker.slash", slashed(solid(speaker) + waves(mouth, 2, 3.5, 2.5))},
        {"speaker.wave.1", line(speaker) + waves(mouth, 1, 3.5, 2.5)},
        {"speaker.wave.2", line(speaker) + waves(mouth, 2, 3.5, 2.5)},
        {"speaker.wave.2.bubble", line(bubble()) + smallSpeaker({8, 9.5})},
        {"speaker.wave.2.bubble.fill", solid(bubble()) + cut(smallSpeaker({8, 9.5}))},
        {"speaker.wave.2.circle", line(disc) + smallSpeaker({8, 8})},
        {"speaker.wave.2.circle.fill", solid(disc) + cut(smallSpeaker({8, 8}))},
        {"speaker.wave.2.fill", solid(speaker) + waves(mouth, 2, 3.5, 2.5)},
        {"speaker.wave.3", line(speaker) + waves(mouth, 3, 3.5, 2.4)},
        {"square", line(square())},
        {"square.and.arrow.down", tray() + line({{8, 14.5}, {8, 5.5}}) + line({{5, 8.5}, {8, 5.5}, {11, 8.5}})},
        {"square.and.arrow.up", tray() + line({{8, 5.5}, {8, 14.5}}) + line({{5, 11.5}, {8, 14.5}, {11, 11.5}})},
        {"square.and.pencil", line(rounded({{8.5, 13}, {2.5, 13}, {2.5, 2}, {13.5, 2}, {13.5, 8}}, 2)) + pencil()},
        {"stop.fill", filled(CGPath::roundedRect({3, 3, 10, 10}, 1.5))},
        {"swift", swift()},
        {"text.alignleft", leftAlignedRows()},
        {"text.alignright", mirrored(leftAlignedRows())},
        {"text.justify.left", row(12.5, 2) + row(9.5, 2) + row(6.5, 2) + row(3.5, 2, 9)},
        {"textformat.size", letterA(0.75, 4.5, 6, fineWeight) + letterA(7, 8.25, 10.5)},
        {"textformat.size.larger",
            letterA(1, 8.5, 10.5) + line({{10.5, 10.5}, {14.5, 10.5}}) + line({{12.5, 8.5}, {12.5, 12.5}})},
        {"textformat.size.smaller", letterA(1, 8.5, 10.5) + line({{10.5, 10.5}, {14.5, 10.5}})},
        {"xmark.circle.fill", solid(disc) + cut(line({{5.5, 5.5}, {10.5, 10.5}}) + line({{5.5, 10.5}, {10.5, 5.5}}))},
    };
    // merge adds the names that are not there yet; one that is already in the table keeps its
    // drawing.
    symbols.merge(drawFiles());
    symbols.merge(drawLetters());
    return symbols;
}

}
