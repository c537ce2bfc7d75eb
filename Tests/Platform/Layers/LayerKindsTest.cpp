/*
 * Checks layer kinds that make their own picture: from a drawing function, a stroked path,
 * repeated copies or text. Most tests add a layer to the root and compare the result with letters,
 * one for each pixel, the top row first, while y runs upwards. Where time matters they commit
 * first and then ask the tree for a frame at a later time, without advancing the clock. The text
 * tests compare the committed record or the box of inked pixels instead.
 */
#include "Layers/CADrawnLayer.h"
#include "Layers/CAReplicatorLayer.h"
#include "Layers/CAShapeLayer.h"
#include "Layers/CATextLayer.h"
#include "PicturesAsText.h"

using namespace Platform;

namespace {

/// Shows `phase` as the width of a red bar.
class BarLayer : public CADrawnLayer {
public:
    static const LayerProperty<double> phaseKey;

    // The drawing function keeps a reference to `draws`, so the number must live for as long as
    // the layer may draw.
    explicit BarLayer(int& draws)
        : CADrawnLayer([&draws](CGContext& context, const LayerValues& shown) {
            ++draws;
            context.setFill(red);
            context.fill(CGRect(0, 0, shown.get(phaseKey), 1));
        })
    {
    }
};

// Starts at 1. With `OnChange::redraw` a new value renews the drawing without a call of
// `setNeedsDisplay`.
const LayerProperty<double> BarLayer::phaseKey{"phase of a bar", 1, OnChange::redraw};

class LayerKinds : public PicturesAsText { };

}

TEST_F(LayerKinds, strokePartOfAllSubpaths)
{
    const auto shape = std::make_shared<CAShapeLayer>();
    CGPath path = CGPath::line({0, 2.5}, {6, 2.5});
    path.add(CGPath::line({0, 0.5}, {4, 0.5}));
    shape->setPath(path);
    shape->setFill({});
    shape->setStroke(red);
    root->addSublayer(shape);
    // The subpaths count as one line of length 10 in the order of adding: 6 along the top row,
    // then 4 along the bottom. So 0.5 to 0.8 is 5 to 8, the last pixel above and the first two
    // below. An end of 7 counts as 1.
    const struct {
        double start, end;
        const char* picture;
    } cases[]{
        {0, 1, "RRRRRR ...... RRRR.."},
        {0, 0.3, "RRR... ...... ......"},
        {0.5, 0.8, ".....R ...... RR...."},
        {0.8, 7, "...... ...... ..RR.."},
        {-1, 0, "...... ...... ......"},
    };
    for (const auto& [start, end, picture] : cases) {
        shape->setStrokeStart(start);
        shape->setStrokeEnd(end);
        EXPECT_EQ(drawn({6, 3}), picture) << start << " to " << end;
    }
    // The last case, -1 to 0, is still set, and a part without length must leave no round dots.
    shape->setLine({.width = 3, .cap = LineCap::round});
    EXPECT_EQ(drawn({6, 3}), "...... ...... ......") << "no caps either";
}

TEST_F(LayerKinds, replicateWithLaterAndPalerCopies)
{
    const auto copies = std::make_shared<CAReplicatorLayer>();
    copies->setFrame({0, 0, 4, 2});
    copies->setInstanceCount(3);
    copies->setInstanceTransform(CATransform3D::translation(1, 0));
    copies->setInstanceColor(red);
    // Added to red, green, blue and alpha from copy to copy: red goes 1, 0.5, 0 and blue 0, 0.5,
    // 1. The copy in the middle is a mix that shows as a question mark.
    copies->setInstanceOffsets(-0.5, 0, 0.5, 0);
    const auto dot = box({0, 0, 1, 1}, CGColor::white());
    copies->addSublayer(dot);
    root->addSublayer(copies);
    EXPECT_EQ(drawn({4, 2}), ".... R?B.");

    copies->setInstanceOffsets(0, 0, 0, 0);
    copies->setInstanceDelay(1);
    // Lifts the dot by one row for a second. Each copy follows a second after the one before, so
    // the gap in the bottom row wanders to the right.
    dot->add(
        CABasicAnimation{.keyPath = "position.y", .fromValue = 1.5, .toValue = 1.5, .timing{.duration = 1}}, "jump");
    tree.commit();
    const double start = clock->now();
    for (const auto& [after, picture] :
        {std::pair{0.5, "R... .RR."}, {1.5, ".R.. R.R."}, {2.5, "..R. RR.."}, {3.5, ".... RRR."}})
        EXPECT_EQ(letters(tree.frame(start + after).picture()), picture) << after;
    // The dot's own animation ended at 1, but the third copy runs it from 2 to 3.
    EXPECT_EQ(tree.nextChange(start + 2.5), start + 2.5) << "the last copy still moves";
}

TEST_F(LayerKinds, drawAnewOnlyWhenMarked)
{
    int draws = 0;
    const auto bar = std::make_shared<BarLayer>(draws);
    bar->setFrame({0, 0, 4, 1});
    root->addSublayer(bar);
    EXPECT_EQ(drawn({4, 1}), "....") << "nobody asked for a picture";
    bar->setNeedsDisplay();
    EXPECT_EQ(drawn({4, 1}), "R...");
    bar->setPosition({3, 0.5});
    EXPECT_EQ(drawn({4, 1}), ".R..");
    bar->setBounds({0, 0, 6, 1});
    drawn({4, 1});
    EXPECT_EQ(draws, 1);

    bar->setNeedsDisplayOnBoundsChange(true);
    bar->setFrame({0, 0, 4, 1});
    EXPECT_EQ(drawn({4, 1}), "R...");
    EXPECT_EQ(draws, 2);
    bar->set(BarLayer::phaseKey, 2.0);
    EXPECT_EQ(drawn({4, 1}), "RR..");
    bar->add(
        CABasicAnimation{.keyPath = BarLayer::phaseKey, .fromValue = 0, .toValue = 4, .timing{.duration = 4}}, "grow");
    tree.commit();
    // Three quarters of the way from 0 to 4 is 3: the drawing gets the animated value, not the 2
    // of the model.
    EXPECT_EQ(letters(tree.frame(clock->now() + 3).picture()), "RRR.");
}

TEST_F(LayerKinds, drawInTheirOwnCoordinatesWhereverYRuns)
{
    const auto drawing = std::make_shared<CADrawnLayer>([](CGContext& context, const LayerValues&) {
        context.setFill(red);
        context.fill(CGRect(5, 5, 1, 1));
    });
    // The bounds begin at {5, 5}, so the unit square drawn there fills the lower left pixel, and
    // the upper left one once the root is flipped.
    drawing->setBounds({5, 5, 2, 2});
    drawing->setPosition({1, 1});
    drawing->setNeedsDisplay();
    root->addSublayer(drawing);
    EXPECT_EQ(drawn({2, 2}), ".. R.");
    root->setGeometryFlipped(true);
    drawing->setNeedsDisplay();
    EXPECT_EQ(drawn({2, 2}), "R. ..");
}

TEST_F(LayerKinds, setTextAnewOnlyWhenItChanges)
{
    const Platform::Font font = Platform::fontNamed("HelveticaNeue", 20);
    const auto text = std::make_shared<CATextLayer>(Platform::StyledText("Two words", font, blue));
    text->setFrame({10, 10, 200, 30});
    root->addSublayer(text);
    const auto record = [&] {
        tree.commit();
        return tree.committed()->children.front()->record;
    };
    const auto first = record();
    text->setPosition({90, 90});
    text->setOpacity(0.5);
    EXPECT_EQ(record(), first);
    // A new width can break the lines elsewhere, so the text is set again, unlike after a new
    // position or opacity.
    text->setBounds({0, 0, 60, 30});
    const auto second = record();
    EXPECT_NE(second, first);
    text->setString(Platform::StyledText("Two more", font, blue));
    EXPECT_NE(record(), second);
}

TEST_F(LayerKinds, showTheFirstLineOfATextWhateverItsSize)
{
    const Platform::Font font = Platform::fontNamed("HelveticaNeue-Bold", 20);
    const auto text
        = std::make_shared<CATextLayer>(Platform::StyledText("wide open", font, blue, Platform::TextAlignment::center));
    root->addSublayer(text);
    /// The box around all that shows.
    const auto inked = [&](const CGRect& frame) {
        text->setFrame(frame);
        drawn({200, 100});
        const QImage picture = tree.picture();
        // A null box adds nothing to a union, so it grows from the first inked pixel and stays
        // null if nothing shows.
        QRect box;
        for (int y = 0; y < picture.height(); ++y) {
            for (int x = 0; x < picture.width(); ++x) {
                if (qAlpha(picture.pixel(x, y)) > 0)
                    box |= QRect(x, y, 1, 1);
            }
        }
        return box;
    };
    const QRect roomy = inked({0, 20, 200, 60});
    EXPECT_NEAR(roomy.center().x(), 100, 2);
    EXPECT_NEAR(roomy.width(), Platform::lineWidth("wide open", font), 4);
    text->setTruncated(true);
    const QRect cut = inked({0, 20, 70, 60});
    EXPECT_NEAR(cut.width(), Platform::lineWidth("wide…", font), 4);
    EXPECT_LT(cut.height(), font.lineHeight());
    text->setTruncated(false);
    // Both frames have their top edge at 80. This one is only 10 high, less than the font size,
    // and still cuts nothing off.
    EXPECT_EQ(inked({0, 70, 200, 10}), roomy) << "it hangs from the top edge";
    EXPECT_LT(inked({70, 20, 60, 60}).width(), 60) << "wrapped";
    text->setWrapped(false);
    EXPECT_EQ(inked({70, 20, 60, 60}), roomy) << "past both ends of its box";
}
