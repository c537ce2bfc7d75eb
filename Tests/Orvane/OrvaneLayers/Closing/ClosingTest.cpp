/*
 * Checks the closing slide's two demos: the drawing of the deck's own layer tree, and the card
 * with a link and its QR code. The first is tested on small trees built by hand, whose printed
 * lines and computed places are compared whole. The card is read partly through its layers and
 * partly through its rendered pixels, where the QR code is sampled module by module and compared
 * with the generated one.
 */
#include "../SceneOnTrial.h"
#include "Graphics/QRCode.h"
#include "OrvaneLayers/Closing/ClosingCard.h"
#include "OrvaneLayers/Closing/LayerTreeReveal.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

// The default argument is evaluated anew at each call, so each call without a layer adds a fresh
// one.
CALayerPtr addNamed(CALayer& parent, const QString& name, CALayerPtr layer = plainLayer({}))
{
    layer->setName(name);
    return addTo(parent, layer);
}

// Collects the texts depth first, parents before children, whatever their opacity.
QStringList textsIn(const CALayer& layer)
{
    QStringList texts;
    if (const auto* text = dynamic_cast<const TextLayer*>(&layer))
        texts << text->text();
    for (const CALayerPtr& child : layer.sublayers())
        texts << textsIn(*child);
    return texts;
}

/// The card of `link` at rest; it is 230 points wide and begins at (670, 10).
QImage cardPicture(const QString& link)
{
    const CGSize size{1000, 250};
    return Platform::LayerTree(ClosingCard::make(link, size, {Hue::orange, Hue::silver, 1}).layer, size, 1).picture();
}

}

TEST(LayerTreeReveal, drawsTheDeckAsItIsATurnLaterWithoutOpeningItselfOrTheNotes)
{
    const auto deck = plainLayer({});
    const auto slide = addNamed(*deck, "slide:reveal");
    addNamed(*slide, "title", Labels{1}("Words", Face::bold, 10, Hue::blue, {}));
    DemoContext context = SceneOnTrial::context();
    context.deckRoot = deck;
    SceneOnTrial scene{LayerTreeReveal::makeDemo, context};
    // The demo's layer joins the tree it is going to draw. The expected text therefore has a
    // "demo" line with nothing under it.
    addNamed(*slide, "demo", scene.demo.layer);

    scene.demo.start();
    // The notes are added after start() and still expected in the drawing, which shows that the
    // tree is read later than the call. They are folded into "+2" for their two descendants, yet
    // those are counted: deck, slide, title, demo, notes, text and line make 7.
    const auto notes = addNamed(*deck, "notes");
    addNamed(*addNamed(*notes, "text"), "line");
    scene.wait(0.1);
    EXPECT_EQ(textsIn(*scene.demo.layer).join('|').toStdString(),
        "CALayer|CALayer  reveal|TextLayer  title|CALayer  demo|CALayer  notes +2|"
        "7 layers on screen right now.   6 CALayer   1 TextLayer");
}

TEST(LayerTreeReveal, stopsSixLevelsDownAndPutsParentsBetweenTheirChildren)
{
    const auto root = plainLayer({});
    CALayerPtr deepest = root;
    // Eight levels are built, two more than the walk keeps.
    for (int depth = 1; depth <= 8; ++depth)
        deepest = addNamed(*deepest, "chain");
    const auto fork = addNamed(*root, "fork");
    addNamed(*fork, "hidden")->setHidden(true);
    addNamed(*fork, "shown");
    // The places come in walk order: the root, six chain levels, then fork, hidden and shown.
    // Leaves take 0, 1 and 2, the hidden one included; fork lies midway between 1 and 2 at 1.5,
    // and the root midway between 0 and 1.5 at 0.75.
    EXPECT_EQ(LayerTreeReveal::layout(LayerTreeReveal::walk(*root, CALayer())),
        (std::vector<double>{0.75, 0, 0, 0, 0, 0, 0, 1.5, 1, 2}));
}

TEST(ClosingCard, showsALinkWithoutItsSchemeAndClosingSlashes)
{
    const std::pair<const char*, const char*> cases[]{{"https://example.org/a//", "example.org/a"},
        {"example.org", "example.org"}, {"https://http://example.org", "example.org"}, {"http:///", ""}};
    for (const auto& [link, shown] : cases)
        EXPECT_EQ(ClosingCard::displayLink(link).toStdString(), shown);
}

TEST(ClosingCard, onlyTheLinkShrinksFarWhenItIsLong)
{
    const auto card = ClosingCard::make(QString(78, 'x'), {1000, 250}, {Hue::orange, Hue::silver, 1}).layer;
    const auto& caption = dynamic_cast<const TextLayer&>(*card->sublayers()[2]);
    // Pins down that sublayer 2 is the caption before its height is judged.
    ASSERT_EQ(caption.text(), "READ MORE ON MY BLOG");
    EXPECT_GT(caption.bounds().height(), 24);
}

TEST(ClosingCard, carriesTheCodeUprightOrNoneWhereTheLinkIsTooLong)
{
    const QString link = "https://example.org/talk";
    const Platform::QRModules code = Platform::qrModules(link, Platform::QRLevel::quartile);
    const auto read = [count = code.size()](const QImage& picture) {
        // Finds the pixel at the centre of a module: the code fills the middle 82% of the 230
        // point card after a margin of 9%. With 25 modules a side, index 0 gives 230 * (0.09 +
        // 0.0164) = 24.5, cut to 24.
        const auto middle = [&](std::size_t index) { return int(230 * (0.09 + 0.82 * (index + 0.5) / count)); };
        Platform::QRModules modules(count);
        // Rows run downwards and columns to the right, so a code drawn flipped would not match.
        for (std::size_t i = 0; i < count * count; ++i)
            modules[i / count].push_back(qGray(picture.pixel(670 + middle(i % count), 10 + middle(i / count))) < 128);
        return modules;
    };
    EXPECT_EQ(read(cardPicture(link)), code);
    // With a link too long for a code, the same sampling must find no dark pixel at all.
    EXPECT_EQ(read(cardPicture(QString(2000, 'x'))), Platform::QRModules(code.size(), std::vector(code.size(), false)));
}
