/*
 * Finds font sizes by measuring text with TextLayer::measure and shrinking the size until the text
 * fits its room. The fitting functions meet in `shrunk`: for unwrapped lines directly, for wrapped
 * text after a first pass that settles the longest word. The two label functions pass the size
 * found on to `Labels::centered`. `tallest` works the other way round: the size is fixed and the
 * height is the answer.
 */
#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane {

namespace {

// Goes down 3 percent at a time, 20, 19.4, 18.8 and so on, and measures anew at each size. The
// loop ends once the size is 2 or less, so text that still does not fit comes back at about 2 and
// overflows.
double shrunk(const QString& text, const QString& font, double size, CGSize room, double wrapWidth)
{
    constexpr double smallest = 2;
    constexpr double step = 0.97;
    for (; size > smallest; size *= step) {
        const CGSize needed = TextLayer::measure(text, font, size, wrapWidth);
        if (needed.width <= room.width && needed.height <= std::ceil(room.height))
            break;
    }
    return size;
}

}

double fittingSize(const QString& text, const QString& font, double size, CGSize room)
{
    // One word per line and no limit in height make the first pass look at the longest word alone.
    // The second pass then starts from a size at which no word is wider than a line.
    const QString words = text.simplified().replace(' ', '\n');
    const double wholeWords = fittingLineSize(words, font, size, {room.width, std::numeric_limits<double>::infinity()});
    return shrunk(text, font, wholeWords, {std::ceil(room.width), room.height}, room.width);
}

double fittingSize(const QStringList& texts, const QString& font, double size, CGSize room)
{
    // Each text starts from the size that the one before it left, so the size can only fall. An
    // empty list returns `size` as it came.
    for (const QString& text : texts)
        size = fittingSize(text, font, size, room);
    return size;
}

double fittingLineSize(const QString& text, const QString& font, double size, CGSize room)
{
    return shrunk(text, font, size, room, std::numeric_limits<double>::infinity());
}

TextLayerPtr fittedLabel(const Labels& label, const QString& text, const QString& font, double size,
    const CGColor& color, const CGRect& frame, Platform::TextAlignment alignment)
{
    auto layer = label.centered(text, font, fittingLineSize(text, font, size, frame.size), color, frame);
    layer->setAlignment(alignment);
    return layer;
}

TextLayerPtr wrappedLabel(const Labels& label, const QString& text, const QString& font, double size,
    const CGColor& color, const CGRect& frame)
{
    return label.centered(text, font, fittingSize(text, font, size, frame.size), color, frame);
}

double tallest(const QStringList& texts, const QString& font, double size, double width)
{
    // Starting from the font size keeps the height above zero when there are no texts.
    double height = size;
    for (const QString& text : texts)
        height = std::max(height, TextLayer::measure(text, font, size, width).height);
    return height;
}

}
