#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/CGPath.h"
#include "Graphics/Faces.h"

#include <QString>
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <vector>

class QPainter;

/// The one road of text: measuring, drawing, outlines, hit tests and pages all go through these functions, so what was
/// measured is what is drawn. Ranges and offsets are UTF-16 units. Usable from any thread.
namespace Platform {

/// One of the program's fonts at a size, by PostScript name ("HelveticaNeue-Bold", "Menlo-Regular", …).
struct Font {
    QString name;
    double size = 12;
    bool tabularDigits = false; ///< digits of equal width, where the font has them
    /// For people's own text: scripts and emoji that the program's fonts lack come from those of the desktop. Such text
    /// may look different on another machine.
    bool usesDesktopFonts = false;

    bool operator==(const Font&) const = default;
    double ascent() const;
    double descent() const; ///< positive
    double lineGap() const;
    double lineHeight() const { return ascent() + descent(); }
    double capHeight() const;
};

/// Names beginning with "System" stand for the desktop's own face: "System", "System-Medium", "System-Semibold",
/// "System-Bold", and the same weights of "SystemMono". An unknown name gives the system face.
Font fontNamed(const QString& name, double size);
/// A font of a family that is installed on this desktop ("Fira Code"); none when it is not.
std::optional<Font> desktopFont(const QString& family, double size, bool isBold = false);

enum class TextAlignment : std::uint8_t { left, right, center, justified, natural };
/// The way a paragraph runs. The natural one is that of its first letter.
enum class TextDirection : std::uint8_t { natural, leftToRight, rightToLeft };

/// The look of characters from `start` up to the next style.
struct TextStyle {
    Font font;
    CGColor color = CGColor::black();
    double kern = 0; ///< added after each character
    bool underlined = false;
    bool struckOut = false;
    std::optional<CGColor> background{};

    bool operator==(const TextStyle&) const = default;
};

/// How the lines of one paragraph are set. Measures are points.
struct ParagraphStyle {
    TextAlignment alignment = TextAlignment::left;
    double spacingBefore = 0; ///< not above the first line of a box
    double lineSpacing = 0; ///< added between lines
    double firstIndent = 0;
    double indent = 0;
    double tabInterval = 28;
    TextDirection direction = TextDirection::natural;

    bool operator==(const ParagraphStyle&) const = default;
};

/// Text with its look.
class StyledText {
public:
    StyledText() = default;
    StyledText(const QString& text, const TextStyle& style, const ParagraphStyle& paragraph = {});
    StyledText(
        const QString& text, const Font& font, const CGColor& color, TextAlignment alignment = TextAlignment::left);

    const QString& text() const { return m_text; }
    bool isEmpty() const { return m_text.isEmpty(); }
    void append(const StyledText& other);
    /// Keeps the first `length` units.
    void truncate(qsizetype length);
    /// Changes the look of a range; parts outside the text are left out.
    void restyle(qsizetype start, qsizetype length, const std::function<void(TextStyle&)>& change);
    void setColor(qsizetype start, qsizetype length, const CGColor& color);

    struct Run {
        qsizetype start;
        TextStyle style;
        bool operator==(const Run&) const = default;
    };
    struct Paragraph {
        qsizetype start;
        ParagraphStyle style;
        bool operator==(const Paragraph&) const = default;
    };
    const std::vector<Run>& runs() const { return m_runs; }
    const std::vector<Paragraph>& paragraphs() const { return m_paragraphs; }
    bool operator==(const StyledText&) const = default;

private:
    QString m_text;
    std::vector<Run> m_runs;
    std::vector<Paragraph> m_paragraphs;
};

/// Text broken into lines. Points count from the top left corner of the box, y down. A value: copies are cheap.
class TextLayout {
public:
    struct Line {
        qsizetype start = 0;
        qsizetype length = 0; ///< with the line break and blanks at its end
        double x = 0; ///< where the line starts
        double baseline = 0;
        double width = 0; ///< without the blanks at its end
        double ascent = 0;
        double descent = 0;
        double top() const { return baseline - ascent; }
        double bottom() const { return baseline + descent; }
    };

    TextLayout();
    const std::vector<Line>& lines() const;
    /// The offset behind the last line that was laid out.
    qsizetype end() const;
    /// From the top of the box to the bottom of the last line, and the widest line.
    CGSize size() const;

    /// The distance from the start of its line to the front of the character at `offset`.
    double xOf(qsizetype line, qsizetype offset) const;
    /// The offset whose front lies nearest to the point.
    qsizetype offsetAt(CGPoint point) const;

    struct Glyphs;
    const Glyphs& glyphs() const; ///< for those who paint: see TextGlyphs.h

private:
    friend class TextSetter;
    std::shared_ptr<const Glyphs> m_glyphs;
};

/// Breaks text into lines from offset `from`, hanging from the top edge of a box of `size` and wrapping at its width. A
/// line that does not fit whole is left out, except for the first when `firstLineAlways`. An infinite size breaks at
/// line breaks only, or never stops.
TextLayout layoutText(const StyledText& text, CGSize size, qsizetype from = 0, bool firstLineAlways = false);

/// The size of all lines when wrapped at `width`, rounded up to whole points.
CGSize measureText(const StyledText& text, double width = std::numeric_limits<double>::infinity());
CGSize measureText(const QString& text, const Font& font, double width = std::numeric_limits<double>::infinity());
/// The exact width of a single line, with the blanks at its end.
double lineWidth(const QString& text, const Font& font);
/// The text as one line no wider than `width`: where more would follow, it ends in "…". Empty when not even that fits.
StyledText truncated(const StyledText& text, double width);

/// Paints lines onto a picture whose y runs down, with the box's top left corner at `origin`.
void drawText(QPainter& painter, const TextLayout& text, CGPoint origin);

/// The outlines of the glyphs with y up: the box's bottom left corner is the origin for `height` of the box.
struct TextOutline {
    CGPath path;
    CGColor color;
};
/// One entry for each colour, in the order of their first appearance.
std::vector<TextOutline> textOutlines(const TextLayout& text, double height);
/// One line with its baseline on y = 0, starting at x = 0, y up.
CGPath lineOutline(const QString& text, const Font& font);
/// The advance of one character without kerning, and its outline.
double glyphAdvance(char32_t character, const Font& font);

}
