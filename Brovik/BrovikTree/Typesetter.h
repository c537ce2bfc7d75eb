#pragma once

#include "BrovikTree/Row.h"

#include <QHash>

namespace BrovikKit::Tree {

/// With "⏎" for each unit that breaks a line.
QString onOneLine(QString text);

/// The text on one line, with its marks in bold and underlined. Marks that reach outside it are left out.
Platform::StyledText attributedTitle(
    const QString& text, const Platform::Font& font, const CGColor& color, const QList<TextRange>& marks);

/// From the top of a row to the baseline of text that stands in its middle, in whole points.
double baselineIn(double height, const Platform::Font& font);

/// Sets the lines and draws the symbols of rows. It keeps the latest, since scrolling shows them again and again.
class Typesetter {
public:
    struct Line {
        Platform::StyledText text; ///< as it shows: it may end in "…"
        Platform::TextLayout layout;
        double width() const { return layout.size().width; }
    };
    Line line(const Platform::StyledText& text, double width = std::numeric_limits<double>::infinity());

    /// At the left of `rect` and in the middle of its height, cut to its width.
    void draw(CGContext& context, const Platform::StyledText& text, const CGRect& rect, const Platform::Font& font);
    /// In the middle of `rect`, to go with text of that size. `scale` is the number of pixels a point.
    void drawSymbol(
        CGContext& context, const QString& name, const CGRect& rect, const CGColor& color, double size, double scale);

private:
    /// What was made of a text in different ways.
    template <class Way, class Made> class Kept {
    public:
        template <class Make> Made get(const QString& text, const Way& way, Make make);

    private:
        QMultiHash<QString, std::pair<Way, Made>> m_made;
    };

    Kept<std::pair<Platform::StyledText, double>, Line> m_lines; ///< by look and width
    Kept<std::pair<CGColor, double>, CGImage> m_symbols; ///< by colour and pixels
};

}
