/*
 * Styles strings for rows, lays them out on one line, and paints text and symbols into a context.
 * Lines and symbol pictures go through Kept, which files each result under its string together
 * with the way it was made, so a way has to hold whatever else the result depends on.
 */
#include "BrovikTree/Typesetter.h"

#include "Graphics/BoldFont.h"
#include "Views/Symbol.h"

namespace BrovikKit::Tree {

using Platform::Font;
using Platform::StyledText;

QString onOneLine(QString text)
{
    // Each break gives way to a single unit, so the length stays and ranges into the text still
    // fit: "a\r\nb" becomes "a⏎⏎b", still 4 units.
    for (const QChar lineBreak : QStringView(u"\n\v\f\r\u0085\u2028\u2029"))
        text.replace(lineBreak, u'⏎');
    return text;
}

StyledText attributedTitle(const QString& text, const Font& font, const CGColor& color, const QList<TextRange>& marks)
{
    StyledText title(onOneLine(text), font, color);
    for (const TextRange& mark : marks) {
        if (mark.isEmpty() || mark.clamped(text.size()) != mark)
            continue;
        title.restyle(mark.start, mark.length, [&](Platform::TextStyle& style) {
            style.font = bold(font);
            style.underlined = true;
        });
    }
    return title;
}

double baselineIn(double height, const Font& font)
{
    // A row of 28 with a line height of 16 and an ascent of 12 gives 6 + 12 = 18.
    return std::round((height - font.lineHeight()) / 2 + font.ascent());
}

template <class Way, class Made>
template <class Make>
Made Typesetter::Kept<Way, Made>::get(const QString& text, const Way& way, Make make)
{
    constexpr int capacity = 1000; // several screens
    for (auto [known, end] = m_made.equal_range(text); known != end; ++known) {
        if (known->first == way)
            return known->second;
    }
    // At the limit everything goes at once. Results are returned by value, so a caller's copy
    // outlives this.
    if (m_made.size() >= capacity)
        m_made.clear();
    return m_made.insert(text, {way, make()})->second;
}

Typesetter::Line Typesetter::line(const StyledText& text, double width)
{
    constexpr double any = std::numeric_limits<double>::infinity();
    const auto set = [](const StyledText& shown) { return Line{shown, layoutText(shown, {any, any})}; };
    const Line whole = m_lines.get(text.text(), {text, any}, [&] { return set(text); });
    if (whole.width() <= width && whole.layout.lines().size() <= 1)
        return whole;
    // The smaller width keeps this key apart from that of the whole line: a text of two lines, 80
    // wide, asked for at infinite width is filed under 80, not under infinity, where the uncut
    // layout lies.
    return m_lines.get(
        text.text(), {text, std::min(width, whole.width())}, [&] { return set(truncated(text, width)); });
}

void Typesetter::draw(CGContext& context, const StyledText& text, const CGRect& rect, const Font& font)
{
    if (rect.width() <= 0)
        return;
    const Platform::TextLayout layout = line(text, rect.width()).layout;
    if (layout.lines().empty())
        return;
    const Platform::TextLayout::Line& first = layout.lines().front();
    context.save();
    context.clip(rect.integral());
    // Takes out the layout's own offsets: with the baseline wanted at 18 and the layout's at 12,
    // it moves down by 6.
    context.draw(layout, rect.offset(-first.x, baselineIn(rect.height(), font) - first.baseline));
    context.restore();
}

void Typesetter::drawSymbol(
    CGContext& context, const QString& name, const CGRect& rect, const CGColor& color, double size, double scale)
{
    constexpr double overshoot = 1.2; // the square of a symbol has margins
    const Platform::Symbol* const symbol = Platform::Symbol::named(name);
    const double pixels = std::round(size * overshoot * scale);
    if (!symbol || pixels < 1)
        return;
    const CGImage picture = m_symbols.get(name, {color, pixels}, [&] {
        const CGRect whole(0, 0, pixels, pixels);
        return CGContext::picture(whole.size, 1, [&](CGContext& inner) { symbol->draw(inner, whole, color); });
    });
    // Snaps the left or top edge to a pixel, so the picture maps one to one: 31 pixels around 20
    // at scale 2 start at round(40 - 15.5) / 2 = 12.5.
    const auto onPixel = [=](double middle) { return std::round(middle * scale - pixels / 2) / scale; };
    context.draw(picture, {onPixel(rect.midX()), onPixel(rect.midY()), pixels / scale, pixels / scale});
}

}
