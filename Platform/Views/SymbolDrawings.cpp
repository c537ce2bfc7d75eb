#include "Views/SymbolDrawings.h"

#include <numbers>

namespace Platform {

namespace {

/// Symbols are drawn on a grid of 16 × 16 with y up. At 16 points its lines fill whole pixels: keep straight ones on
/// halves.
constexpr double grid = 16;
constexpr double weight = 1.25;
constexpr double fineWeight = 1; ///< inside a circle or a bubble

Symbol operator+(Symbol below, const Symbol& above)
{
    below.shapes.insert(below.shapes.end(), above.shapes.begin(), above.shapes.end());
    return below;
}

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

CGPath arc(CGPoint center, double radius, double middle, double halfAngle)
{
    const double degree = std::numbers::pi / 180;
    return CGPath().addArc(center, radius, (middle - halfAngle) * degree, (middle + halfAngle) * degree);
}

Symbol chevron(double angle)
{
    const CGPath right = CGPath::lines(std::vector<CGPoint>{{-2.5, 5}, {2.5, 0}, {-2.5, -5}});
    const double radians = angle * std::numbers::pi / 180;
    return line(right.transformed(CGAffineTransform::rotation(radians).then(CGAffineTransform::translation(8, 8))));
}

Symbol letterA(double left, double width, double height, double lineWidth = weight)
{
    const double base = 2.75;
    const auto leg = [&](double part) { return CGPoint(left + width / 2 * part, base + height * part); };
    return line({leg(0), leg(1), {left + width, base}}, lineWidth)
        + line({leg(0.34), {left + width - width / 2 * 0.34, base + height * 0.34}}, lineWidth);
}

Symbol row(double y, double left, double right = 14)
{
    return line({{left, y}, {right, y}});
}

Symbol bulletRow(double y, double left)
{
    return filled(CGPath::circle({left, y}, 1)) + row(y, left + 3.25);
}

Symbol page()
{
    return line(rounded({{9, 14.5}, {3.5, 14.5}, {3.5, 1.5}, {12.5, 1.5}, {12.5, 11}, {9, 14.5}}, 1.25))
        + line({{9, 14.5}, {9, 11}, {12.5, 11}});
}

/// The mouth of the speaker lies at `mouth`, and the waves go out from it.
CGPath speakerBody(CGPoint mouth, double size)
{
    const auto at = [&](double x, double y) { return CGPoint(mouth.x + x * size, mouth.y + y * size); };
    return rounded({at(-6, -2), at(-6, 2), at(-3.5, 2), at(0, 5), at(0, -5), at(-3.5, -2)}, 0.5 * size, true);
}

Symbol waves(CGPoint mouth, int count, double first, double distance, double width = weight)
{
    Symbol symbol;
    for (int i = 0; i < count; ++i)
        symbol = symbol + line(arc({mouth.x - 0.75, mouth.y}, first + i * distance, 0, 40 + 3 * i), width);
    return symbol;
}

Symbol smallSpeaker(CGPoint center)
{
    const CGPoint mouth{center.x - 0.5, center.y};
    return filled(speakerBody(mouth, 0.6)) + waves(mouth, 2, 2.5, 1.9, fineWeight);
}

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
    const CGAffineTransform turned = CGAffineTransform::translation(-8, -7.5)
                                         .then(CGAffineTransform::rotation(-std::numbers::pi / 4))
                                         .then(CGAffineTransform::translation(8, 8));
    return filled(CGPath().add(half, turned).add(half, other.then(turned)));
}

}

std::map<QString, Symbol> drawSymbols()
{
    const CGPath disc = CGPath::circle({8, 8}, 6.75);
    const CGPoint mouth{7.25, 8};
    const CGPath speaker = speakerBody(mouth, 1);
    const CGPath screen = CGPath::roundedRect({1.5, 3.5, 13, 9}, 1.75);
    const Symbol eye = line(CGPath().moveTo({1, 8}).quadTo({8, 16}, {15, 8}).quadTo({8, 0}, {1, 8}).close())
        + line(CGPath::circle({8, 8}, 2));
    return {
        {"arrow.left", line({{13.5, 8}, {2.5, 8}}) + line({{7, 12.5}, {2.5, 8}, {7, 3.5}})},
        {"arrow.right", line({{2.5, 8}, {13.5, 8}}) + line({{9, 12.5}, {13.5, 8}, {9, 3.5}})},
        {"arrow.up.left.and.arrow.down.right",
            line({{7, 9}, {2.5, 13.5}}) + line({{2.5, 9.5}, {2.5, 13.5}, {6.5, 13.5}}) + line({{9, 7}, {13.5, 2.5}})
                + line({{13.5, 6.5}, {13.5, 2.5}, {9.5, 2.5}})},
        {"checkmark", line({{2.75, 7.5}, {6.25, 4}, {13.25, 12}})},
        {"chevron.down", chevron(-90)},
        {"chevron.left", chevron(180)},
        {"chevron.right", chevron(0)},
        {"chevron.up", chevron(90)},
        {"doc.richtext",
            page() + filled(CGPath::roundedRect({5.75, 6.25, 4.5, 3}, 0.5))
                + line({{6, 4.25}, {10, 4.25}}, fineWeight)},
        {"doc.text", page() + line({{6, 7.5}, {10, 7.5}}, fineWeight) + line({{6, 4.5}, {10, 4.5}}, fineWeight)},
        {"eye.slash", slashed(eye)},
        {"iphone.radiowaves.left.and.right",
            line(phone(5, 11)) + line(arc({8, 8}, 4.9, 0, 32)) + line(arc({8, 8}, 7.1, 0, 34))
                + line(arc({8, 8}, 4.9, 180, 32)) + line(arc({8, 8}, 7.1, 180, 34))},
        {"iphone.slash", slashed(line(phone(7, 13)))},
        {"list.bullet", bulletRow(12.5, 2.5) + bulletRow(8.5, 2.5) + bulletRow(4.5, 2.5)},
        {"list.bullet.indent", bulletRow(12.5, 2.5) + bulletRow(8.5, 5.5) + bulletRow(4.5, 5.5)},
        {"pause.fill", filled(CGPath::roundedRect({4, 3, 3, 10}, 1)) + filled(CGPath::roundedRect({9, 3, 3, 10}, 1))},
        {"play.fill", filled(rounded({{4, 2}, {4, 14}, {14, 8}}, 1, true))},
        {"rectangle.split.2x1", line(screen) + line({{8, 3.5}, {8, 12.5}})},
        {"speaker.slash", slashed(solid(speaker) + waves(mouth, 2, 3.5, 2.5))},
        {"speaker.wave.2", line(speaker) + waves(mouth, 2, 3.5, 2.5)},
        {"speaker.wave.2.bubble", line(bubble()) + smallSpeaker({8, 9.5})},
        {"speaker.wave.2.bubble.fill", solid(bubble()) + cut(smallSpeaker({8, 9.5}))},
        {"speaker.wave.2.circle", line(disc) + smallSpeaker({8, 8})},
        {"speaker.wave.2.circle.fill", solid(disc) + cut(smallSpeaker({8, 8}))},
        {"speaker.wave.2.fill", solid(speaker) + waves(mouth, 2, 3.5, 2.5)},
        {"speaker.wave.3", line(speaker) + waves(mouth, 3, 3.5, 2.4)},
        {"square.and.arrow.down", tray() + line({{8, 14.5}, {8, 5.5}}) + line({{5, 8.5}, {8, 5.5}, {11, 8.5}})},
        {"square.and.arrow.up", tray() + line({{8, 5.5}, {8, 14.5}}) + line({{5, 11.5}, {8, 14.5}, {11, 11.5}})},
        {"square.and.pencil", line(rounded({{8.5, 13}, {2.5, 13}, {2.5, 2}, {13.5, 2}, {13.5, 8}}, 2)) + pencil()},
        {"swift", swift()},
        {"text.justify.left", row(12.5, 2) + row(9.5, 2) + row(6.5, 2) + row(3.5, 2, 9)},
        {"textformat.size", letterA(0.75, 4.5, 6, fineWeight) + letterA(7, 8.25, 10.5)},
        {"textformat.size.larger",
            letterA(1, 8.5, 10.5) + line({{10.5, 10.5}, {14.5, 10.5}}) + line({{12.5, 8.5}, {12.5, 12.5}})},
        {"textformat.size.smaller", letterA(1, 8.5, 10.5) + line({{10.5, 10.5}, {14.5, 10.5}})},
        {"xmark.circle.fill", solid(disc) + cut(line({{5.5, 5.5}, {10.5, 10.5}}) + line({{5.5, 10.5}, {10.5, 5.5}}))},
    };
}

}
