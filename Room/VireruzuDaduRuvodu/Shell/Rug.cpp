/*
 * Draws an elliptical rug with two inner rings and a band of text between them. The text is first
 * laid round a true circle and then squashed with the rug, so the letters look as if they lie on
 * the floor. makeRug draws from the rug's own corner, while rugOutline answers in world points;
 * both start from rugFrame.
 */
#include "VireruzuDaduRuvodu/Shell/Rug.h"

#include "VireruzuDaduRuvodu/Kit/Kit.h"

namespace VireruzuDaduRuvodu {

/// Letters that stand on a circle about the origin, clockwise from its top, and are spaced to go round exactly once.
static CGPath ringOfLetters(const QString& text, const Font& font, double radius)
{
    double length = 0;
    for (const QChar letter : text)
        length += glyphAdvance(letter.unicode(), font);
    // Spreads what is left of the circumference evenly over the letters; it turns negative, and
    // tightens them, when the text is too long.
    const double kern = (2 * pi * radius - length) / text.size();

    CGPath ring;
    double along = 0;
    for (const QChar letter : text) {
        const double advance = glyphAdvance(letter.unicode(), font);
        // The letter is first moved up to the circle and centred, then turned clockwise by the
        // angle to its middle.
        ring.add(lineOutline(letter, font),
            CGAffineTransform::rotation(-(along + advance / 2) / radius).translated(-advance / 2, radius));
        along += advance + kern;
    }
    return ring;
}

constexpr CGRect rugFrame{240, 22.5, 1120, 270};

CGPath rugOutline()
{
    // Wider by half of the 3-point rim, which straddles the ellipse.
    return CGPath::ellipse(rugFrame.inset(-1.5));
}

CALayerPtr makeRug(const Palette& palette)
{
    auto rug = plainLayer(rugFrame);
    const CGRect area = rug->bounds();
    rug->addSublayer(Kit::outline(CGPath::ellipse(area), palette.trim, 3, CGColor{0.24, 0.03, 0.08}));
    for (const double inset : {0.05, 0.15}) {
        const CGPath ring = CGPath::ellipse(area.inset(inset * area.width(), inset * area.height()));
        rug->addSublayer(Kit::outline(ring, palette.trim.withAlpha(0.7), 2));
    }
    const QString rules = "SPEC • TRIP • PROOF • LITERATE • ORACLE FIRST • MEASURE, DON'T GUESS • ";
    const CGPath letters = ringOfLetters(rules.repeated(3), fontNamed(Face::didot, 24), 0.41 * area.width());
    // The baseline radius of 0.41 widths falls between the rings at 0.45 and 0.35. Scaling comes
    // before the move to the centre.
    const auto lyingFlat
        = CGAffineTransform::translation(area.midX(), area.midY()).scaled(1, area.height() / area.width());
    rug->addSublayer(filled(Kit::straightened(letters.transformed(lyingFlat), 0.05), palette.trim.withAlpha(0.85)));
    return rug;
}

}
