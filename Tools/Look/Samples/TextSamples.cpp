/*
 * Scenes about text: typefaces, alignment and wrapping, and styles within one text. faces() uses
 * the shared label(), while the others build a StyledText themselves and hand it to addText(),
 * which draws the frame around it too. textSamples() joins the scenes to their texts.
 */
#include "Layers/CADrawnLayer.h"
#include "Layers/CATextLayer.h"
#include "Samples/Pieces.h"

using namespace Pieces;
using namespace Platform;

namespace {

void faces(CALayer& stage)
{
    const QStringList names = {Platform::Face::regular, Platform::Face::medium, Platform::Face::bold,
        Platform::Face::italic, Platform::Face::thin, Platform::Face::helvetica, Platform::Face::helveticaBold,
        Platform::Face::code, Platform::Face::condensedHeavy, Platform::Face::condensed, Platform::Face::didot,
        Platform::Face::didotBold, Platform::Face::baskerville, Platform::Face::baskervilleItalic,
        Platform::Face::systemSemibold, Platform::Face::systemMono};
    for (int i = 0; i < names.size(); ++i) {
        const CGRect line(4 + i / 8 * 140, 131 - i % 8 * 18, 140, 18);
        stage.addSublayer(label(names[i] + " 123", line, 9.5, ink, TextAlignment::left, names[i]));
    }
}

void addText(CALayer& stage, const StyledText& text, const CGRect& frame)
{
    auto layer = std::make_shared<CATextLayer>(text, 2);
    layer->setFrame(frame);
    // The outline goes in first and so lies below the text. It shows the box that the text has to
    // keep to.
    stage.addSublayer(outline(CGPath::rect(frame), faint));
    stage.addSublayer(layer);
}

void wrapping(CALayer& stage)
{
    const QString words = "Lines hang from the top edge and wrap at the width. What does not fit is left out.";
    double x = 4;
    for (const auto alignment :
        {TextAlignment::left, TextAlignment::center, TextAlignment::right, TextAlignment::justified}) {
        addText(stage, StyledText(words, fontNamed(Platform::Face::regular, 9), ink, alignment), {x, 92, 64, 56});
        x += 69;
    }
    // The font size of 20 is more than the box's height of 16, so not even one line fits. This is
    // the exception to leaving out what does not fit.
    addText(
        stage, StyledText("A first line always shows.", fontNamed(Platform::Face::regular, 20), ink), {4, 58, 272, 16});
    const StyledText measured("Measured text fits its frame.", fontNamed(Platform::Face::bold, 15.496), blue);
    // The text that is measured is the very one that is shown. Measured with another font or size,
    // the frame would be loose or lose words.
    addText(stage, measured, {{4, 14}, measureText(measured)});
}

void looks(CALayer& stage)
{
    StyledText text("A highlight on of in an office, a link, a mistake, code() -> here, and H",
        fontNamed(Platform::Face::regular, 16), ink);
    const auto restyle = [&](const QString& part, const std::function<void(TextStyle&)>& change) {
        // Changes only the first place where `part` occurs, so `part` must be in the text. "of" is
        // found at 15, the single word, and the one inside "office" keeps its colour.
        text.restyle(text.text().indexOf(part), part.size(), change);
    };
    restyle("of", [](TextStyle& style) { style.color = red; });
    // Three letters inside a word, which a font may draw as a single sign. The colour must still
    // not spread to the letters around them.
    restyle("ffi", [](TextStyle& style) { style.color = orange; });
    restyle("a link", [](TextStyle& style) { style.underlined = true; });
    restyle("a mistake", [](TextStyle& style) { style.struckOut = true; });
    restyle("code() ->", [](TextStyle& style) {
        style.font = fontNamed(Platform::Face::code, 14);
        style.background = CGColor::hex(0xfbe6c8);
    });
    // The formula is made of three pieces: the H that ends the first text, a 2 of size 10 instead
    // of 16, and the O that begins the next.
    text.append(StyledText("2", fontNamed(Platform::Face::regular, 10), ink));
    text.append(StyledText("O. Also → ✓ ü ß ½ Ω Я", fontNamed(Platform::Face::regular, 16), ink));
    addText(stage, text, {6, 66, 268, 80});
    auto turned = label("Turned and still sharp", {60, 12, 200, 24}, 16, blue);
    // Turned after label() has set the frame, so it turns about the middle of that frame, by 0.1
    // radians or nearly 6 degrees.
    turned->setTransform(CATransform3D::rotation(0.1));
    stage.addSublayer(turned);
}

}

std::vector<Sample> textSamples()
{
    return {
        {"Faces", "Each line names its own face.", faces},
        {"Text in a box",
            "Four alignments. A line too high for its box still shows when it is the first. The last box "
            "closes tightly around its words.",
            wrapping},
        {"Looks of text", "Only the letters meant are coloured; lines lie below and through; H₂O has a small 2.",
            looks},
    };
}
