#pragma once

#include "Graphics/CGContext.h"
#include "Graphics/Faces.h"

namespace Pictures {

namespace Face = Platform::Face;

/// How words are set: one line, placed by its middle height.
struct Lettering {
    double size;
    CGColor color;
    Platform::TextAlignment alignment = Platform::TextAlignment::left;
    QString face = Face::medium;
};
inline constexpr auto centered = Platform::TextAlignment::center;
inline constexpr auto flushRight = Platform::TextAlignment::right;

/// Draws a shape with one call. The origin lies at the top left, and y runs down.
class Pen {
public:
    using Drawing = std::function<void(Pen&)>;

    /// What `drawing` makes of a clear sheet.
    static CGImage picture(CGSize size, const Drawing& drawing, double scale = 1);

    CGContext& context;
    const CGRect sheet;

    void fill(const CGPath& path, const CGColor& color);
    void fill(const CGRect& rect, const CGColor& color, double radius = 0);
    void stroke(const CGPath& path, const CGColor& color, double width);
    /// From the top of the path to its bottom.
    void shade(const CGPath& path, const CGGradient& gradient);
    /// A light that fades toward `radius`.
    void glow(CGPoint center, double radius, const CGColor& color);
    /// A filled path that floats `height` above the sheet.
    void raise(const CGPath& path, const CGColor& color, double height);
    void within(const CGPath& path, const std::function<void()>& draw);

    void write(const QString& text, CGPoint at, const Lettering& lettering);
    /// Bars of uneven lengths that stand for lines of text.
    void greek(const CGRect& column, int lines, const CGColor& color);
    /// The same for a row of single words, as in a menu bar.
    void greekWords(const CGRect& row, int words, const CGColor& color);
    /// Says on a dark pill, `height` high, that this is no photo of a screen.
    void stamp(CGPoint center, double height);
};

/// The word that every still carries.
inline const QString drawingMark = QStringLiteral("Drawing");

/// One of a dozen plain signs (a ring, a star, a drop …) that fills a square; they repeat.
CGPath sign(int number, const CGRect& square);

/// One cell of `area`, counted along the rows.
CGRect cell(const CGRect& area, int index, int columns, int rows);

/// Cheerful colours that go well side by side; they repeat.
CGColor brightColor(int number);

/// Hills under a sun, in shades of one colour: stands for a photo.
void drawLandscape(Pen& pen, const CGRect& rect, const CGColor& color);

}
