/*
 * Turns SVG path data into a `CGPath`. `PathReader::read` takes one command after another from the
 * scanner, `follow` draws it from the current point, and arcs become cubic curves through
 * `aroundCenter` and `addCurves`. A missing number or flag clears `m_isSound` in `required`; the
 * command at hand still runs to its end, then `read` stops and gives none. `m_previous` changes
 * after `follow`, which needs to know the command before.
 */
#include "VireruzuDaduRuvodu/SVG/Attributes.h"
#include "VireruzuDaduRuvodu/SVG/NumberScanner.h"

#include <QtMath>
#include <numbers>

namespace VireruzuDaduRuvodu::SVG {

namespace {

using std::numbers::pi;

/// Part of an ellipse between two points, as path data give it.
struct Arc {
    CGPoint from;
    CGSize radii;
    double rotation;
    bool isLarge;
    bool sweepsForward;
    CGPoint to;
};

/// The same as a part of the unit circle, which `toEllipse` puts in its place.
struct UnitArc {
    CGAffineTransform toEllipse;
    double start;
    double sweep;
};

UnitArc aroundCenter(const Arc& arc)
{
    auto toEllipse
        = CGAffineTransform::rotation(arc.rotation).scaled(std::abs(arc.radii.width), std::abs(arc.radii.height));
    // Half the chord, where the ellipse is the unit circle. Radii that are too small grow until it fits.
    CGPoint half = CGAffineTransform::rotation(-arc.rotation).apply((arc.from - arc.to) * 0.5);
    half = {half.x / std::abs(arc.radii.width), half.y / std::abs(arc.radii.height)};
    const double growth = std::max(1.0, half.distance({}));
    toEllipse = toEllipse.scaled(growth, growth);
    half = half * (1 / growth);

    const double square = half.x * half.x + half.y * half.y;
    // How far the centre lies from the chord's middle, in half chords. Radii of 5 and a chord of 6
    // give a half chord of 0.6 and a reach of sqrt(0.64 / 0.36) = 4/3, so the centre is 0.8 away
    // on the unit circle and 4 in the drawing.
    const double reach = square == 0 || growth > 1 ? 0 : std::sqrt(std::max(0.0, (1 - square) / square));
    const CGPoint center = CGPoint{half.y, -half.x} * (arc.isLarge == arc.sweepsForward ? -reach : reach);
    const CGPoint u = half - center;
    const CGPoint v = half * -1 - center;
    double sweep = std::atan2(u.x * v.y - u.y * v.x, u.x * v.x + u.y * v.y);
    // `atan2` gives the shorter way round. If that runs against the flag, the arc takes the rest
    // of the circle: -90 degrees become 270 when sweeping forward.
    if (arc.sweepsForward ? sweep < 0 : sweep > 0)
        sweep += arc.sweepsForward ? 2 * pi : -2 * pi;

    const CGPoint middle = (arc.from + arc.to) * 0.5;
    // `center` is in units of the circle, so it acts before the ellipse's stretching and turning,
    // and the chord's middle after them.
    toEllipse = toEllipse.translated(center.x, center.y).then(CGAffineTransform::translation(middle.x, middle.y));
    return {toEllipse, std::atan2(u.y, u.x), sweep};
}

/// As curves of at most a quarter turn each.
void addCurves(CGPath& path, const UnitArc& arc)
{
    // A half turn takes two curves. The small deduction keeps a rounding error above a quarter
    // turn from adding another.
    const int count = std::max(1, int(std::ceil(std::abs(arc.sweep) / (pi / 2) - 1e-9)));
    const double step = arc.sweep / count;
    const double handle = 4.0 / 3 * std::tan(step / 4);
    const auto at = [&](int joint, double alongTangent) {
        return arc.toEllipse.rotated(arc.start + joint * step).apply(CGPoint{1, alongTangent});
    };
    for (int i = 0; i < count; ++i)
        path.cubicTo(at(i, handle), at(i + 1, -handle), at(i + 1, 0));
}

class PathReader {
public:
    explicit PathReader(std::string_view text)
        : m_scanner(text)
    {
    }

    std::optional<CGPath> read()
    {
        while (m_isSound && !m_scanner.atEnd()) {
            const char letter = m_scanner.oneOf("MmLlHhVvCcSsQqTtAaZz").value_or(repeatedLetter());
            m_isRelative = letter >= 'a';
            const char command = m_isRelative ? char(letter - 'a' + 'A') : letter;
            // The first command must be a move, and after a Z there must be a letter. Elsewhere a
            // stray character fails later, when it is read as a number.
            if (!command || (!m_previous && command != 'M'))
                return {};
            follow(command);
            m_previous = command;
        }
        return m_isSound ? std::optional(m_path) : std::nullopt;
    }

private:
    /// What numbers without a letter before them mean; 0 where none may stand.
    char repeatedLetter() const
    {
        if (!m_previous || m_previous == 'Z')
            return 0;
        // "m1 1 2 0" moves to (1, 1) and draws a line to (3, 1).
        const char command = m_previous == 'M' ? 'L' : m_previous;
        return m_isRelative ? char(command - 'A' + 'a') : command;
    }

    void follow(char command)
    {
        switch (command) {
        case 'M':
            m_path.moveTo(m_current = m_start = point());
            break;
        case 'L':
            m_path.lineTo(m_current = point());
            break;
        case 'H':
            m_current.x = origin().x + number();
            m_path.lineTo(m_current);
            break;
        case 'V':
            m_current.y = origin().y + number();
            m_path.lineTo(m_current);
            break;
        case 'C':
        case 'S': {
            // `m_current` stays put until the last point is read, since relative points of the
            // whole curve count from its start. The mirrored control is worked out before
            // `m_control` changes.
            const CGPoint first = command == 'C' ? point() : controlMirroredAfter("CS");
            m_control = point();
            m_current = point();
            m_path.cubicTo(first, m_control, m_current);
            break;
        }
        case 'Q':
        case 'T':
            m_control = command == 'Q' ? point() : controlMirroredAfter("QT");
            m_current = point();
            m_path.quadTo(m_control, m_current);
            break;
        case 'A':
            // Braces evaluate their parts from left to right, as the text has them; arguments in
            // parentheses would promise no order.
            addArc({m_current, {number(), number()}, qDegreesToRadians(number()), flag(), flag(), point()});
            break;
        case 'Z':
            m_path.close();
            m_current = m_start;
            break;
        }
    }

    void addArc(const Arc& arc)
    {
        if (arc.to == arc.from)
            return;
        if (arc.radii.width != 0 && arc.radii.height != 0) {
            const UnitArc unit = aroundCenter(arc);
            // The sum is infinite or not a number as soon as one of the three is.
            m_isSound &= std::isfinite(unit.sweep + unit.toEllipse.tx + unit.toEllipse.ty);
            if (m_isSound)
                addCurves(m_path, unit);
        }
        m_path.lineTo(m_current = arc.to); // after curves, this takes up their rounding
    }

    CGPoint controlMirroredAfter(std::string_view commands) const
    {
        // After a control at (4, 2) and an end at (10, 0), the next control is at (16, -2). After
        // another kind of command it is the current point.
        return commands.find(m_previous) == std::string_view::npos ? m_current : m_current * 2 - m_control;
    }

    template <class T> T required(std::optional<T> value)
    {
        m_isSound &= value.has_value();
        return value.value_or(T{});
    }
    double number() { return required(m_scanner.number()); }
    // A flag is a single digit, so "0110" gives 0 and 1 and leaves 10 for x.
    bool flag() { return required(m_scanner.oneOf("01")) == '1'; }
    CGPoint point() { return origin() + CGPoint{number(), number()}; }
    CGPoint origin() const { return m_isRelative ? m_current : CGPoint{}; }

    NumberScanner m_scanner;
    CGPath m_path;
    CGPoint m_current;
    CGPoint m_start; ///< of the subpath
    CGPoint m_control; ///< the last one of the last curve
    char m_previous = 0; ///< the last command, as a capital
    bool m_isRelative = false;
    bool m_isSound = true;
};

}

std::optional<CGPath> path(std::string_view text)
{
    return PathReader(text).read();
}

}
