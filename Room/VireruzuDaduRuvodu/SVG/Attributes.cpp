/*
 * Turns the text of SVG attributes into numbers, transforms and colours. `transform` cuts its list
 * at the brackets, then leaves the name to `namedTransform` and the arguments to `numbers`. Text
 * that is not understood yields an identity, a shorter list or no colour.
 */
#include "VireruzuDaduRuvodu/SVG/Attributes.h"

#include "VireruzuDaduRuvodu/SVG/NumberScanner.h"

#include <QtMath>
#include <charconv>

namespace VireruzuDaduRuvodu::SVG {

namespace {

std::string_view trimmed(std::string_view text)
{
    // Commas count as padding because they may part the transforms of a list. If nothing but
    // padding is there, `find_last_not_of` gives npos, and npos + 1 wraps to 0 for an empty
    // result.
    constexpr std::string_view padding = " \t\n\r\f\v,";
    text.remove_prefix(std::min(text.find_first_not_of(padding), text.size()));
    return text.substr(0, text.find_last_not_of(padding) + 1);
}

CGAffineTransform namedTransform(std::string_view name, const std::vector<double>& n)
{
    if (n.empty())
        return {};
    const double angle = qDegreesToRadians(n[0]);
    if (name == "matrix" && n.size() == 6)
        return {n[0], n[1], n[2], n[3], n[4], n[5]};
    if (name == "translate")
        return CGAffineTransform::translation(n[0], n.size() > 1 ? n[1] : 0);
    if (name == "scale")
        return CGAffineTransform::scale(n[0], n.size() > 1 ? n[1] : n[0]);
    // Moves the centre to the origin, turns, and moves it back: "rotate(90 10 10)" leaves (10, 10)
    // in place.
    if (name == "rotate" && n.size() == 3)
        return CGAffineTransform::translation(n[1], n[2]).rotated(angle).translated(-n[1], -n[2]);
    if (name == "rotate")
        return CGAffineTransform::rotation(angle);
    if (name == "skewX" && n.size() == 1)
        return {.c = std::tan(angle)};
    if (name == "skewY" && n.size() == 1)
        return {.b = std::tan(angle)};
    return {};
}

}

std::vector<double> numbers(std::string_view text)
{
    NumberScanner scanner(text);
    std::vector<double> found;
    while (const auto number = scanner.number())
        found.push_back(*number);
    return found;
}

CGAffineTransform transform(std::string_view text)
{
    CGAffineTransform whole;
    while (true) {
        const std::size_t open = text.find('(');
        // Without a "(", `open` is npos, so this search finds nothing either and the loop ends.
        const std::size_t close = text.find(')', open);
        if (close == std::string_view::npos)
            return whole;
        const std::string_view arguments = text.substr(open + 1, close - open - 1);
        // Under "translate(10) scale(2)", (1, 0) becomes (2, 0) and then (12, 0).
        whole = namedTransform(trimmed(text.substr(0, open)), numbers(arguments)).then(whole);
        text.remove_prefix(close + 1);
    }
}

std::optional<CGColor> color(std::string_view text)
{
    if (!text.starts_with('#') || (text.size() != 4 && text.size() != 7))
        return {};
    unsigned value = 0;
    const char* end = text.data() + text.size();
    if (std::from_chars(text.data() + 1, end, value, 16).ptr != end)
        return {};
    // Spreads the digits, then doubles each: 0xabc becomes 0x0a0b0c, and times 0x11 that is
    // 0xaabbcc.
    if (text.size() == 4)
        value = ((value & 0xF00) << 8 | (value & 0x0F0) << 4 | (value & 0x00F)) * 0x11;
    return CGColor::hex(value);
}

}
