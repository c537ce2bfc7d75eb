/*
 * Paints small layer trees and checks the pixels. Most tests compare text in which each pixel is a
 * letter, rows run from the top down and blanks part them: a capital is a full colour, a small
 * letter about half of it, a dot nothing, a question mark some other mixture. They change the tree
 * between calls of drawn(), or ask the tree for a frame at a later time once the change is
 * committed. The Frame tests instead build crowded trees from a seed and demand equal images from
 * different ways of painting them.
 */
#include "Layers/CADrawnLayer.h"
#include "Layers/CAGradientLayer.h"
#include "Layers/CAReplicatorLayer.h"
#include "Layers/CAShapeLayer.h"
#include "Layers/CATransformLayer.h"
#include "Layers/Painting/Rows/Wide.h"
#include "PicturesAsText.h"

#include <numbers>
#include <random>

using namespace Platform;

using PainterTest = PicturesAsText;

TEST_F(PainterTest, drawsByDepthThenPlaceWithTheBorderOnTop)
{
    const auto panel = box({0, 0, 4, 4}, blue);
    panel->setBorder(1, CGColor::black());
    // This one is added before the green box and would lie under it, but its higher z wins the
    // pixel they share, column 1 of the second row. The panel's border then covers the outer ring
    // of both.
    const auto near = box({0, 2, 2, 2}, red);
    near->setZPosition(1);
    panel->addSublayer(near);
    panel->addSublayer(box({1, 1, 2, 2}, green)); // y up: it reaches below the red one
    root->addSublayer(panel);
    EXPECT_EQ(drawn({4, 4}), "KKKK KRGK KGGK KKKK");
}

TEST_F(PainterTest, fadesASubtreeAsOnePicture)
{
    const auto both = box({});
    both->addSublayer(box({0, 0, 2, 1}, red));
    both->addSublayer(box({1, 0, 2, 1}, blue));
    both->setOpacity(0.5);
    root->addSublayer(both);
    // The boxes overlap in the second pixel. As one picture, blue hides red there before the whole
    // is halved; without the group each box is halved by itself and red shines through, hence the
    // question mark below.
    EXPECT_EQ(drawn({4, 1}), "rbb.");
    both->set(CALayer::allowsGroupOpacityKey, false);
    EXPECT_EQ(drawn({4, 1}), "r?b.");
}

TEST_F(PainterTest, clipsOnlyWhenToldSo)
{
    const auto window = box({1, 1, 2, 2});
    // In the root this box covers 0 to 2 both ways and the window 1 to 3, so clipping leaves the
    // single pixel at (1, 1).
    window->addSublayer(box({-1, -1, 2, 2}, red));
    root->addSublayer(window);
    EXPECT_EQ(drawn({4, 3}), ".... RR.. RR..");
    window->setMasksToBounds(true);
    EXPECT_EQ(drawn({4, 3}), ".... .R.. ....");

    const auto empty = box({3, 0, 0, 0}); // a layer without a size shows what it holds
    empty->addSublayer(box({0, 0, 1, 1}, green));
    root->addSublayer(empty);
    EXPECT_EQ(drawn({4, 3}), ".... .R.. ...G");
}

TEST_F(PainterTest, masksWithTheMovingAlphaOfASubtree)
{
    const auto picture = box({0, 0, 4, 1}, red);
    const auto mask = box({0, 0, 1, 1});
    mask->addSublayer(box({0, 0, 1, 1}, CGColor::white()));
    // Only the alpha of a mask counts: white and black both let red through, and half the alpha
    // lets half of it through. Where the mask has nothing, the picture vanishes.
    mask->addSublayer(box({1, 0, 1, 1}, CGColor::black(0.5)));
    picture->setMask(mask);
    root->addSublayer(picture);
    EXPECT_EQ(drawn({4, 1}), "Rr..");
    mask->add(CABasicAnimation{.keyPath = "position.x", .fromValue = 0.5, .toValue = 4.5, .timing = {.duration = 4}},
        "slide");
    tree.commit();
    // Halfway, x has gone from 0.5 to 2.5, so the mask lies two pixels to the right while the
    // picture under it stays.
    EXPECT_EQ(letters(tree.frame(clock->now() + 2).picture()), "..Rr");
}

TEST_F(PainterTest, showsOnlyWhatBothALayerAndItsSolidMaskCover)
{
    // Masks are placed in the coordinates of the picture, which starts at 1 and ends at 5. The
    // mask {2, 0, 4, 1} thus covers 3 to 7, and 3 to 5 is left; the last one begins just where the
    // picture ends and leaves nothing.
    const std::pair<CGRect, const char*> cases[]{
        {{1, 0, 2, 1}, "..RR.."}, {{2, 0, 4, 1}, "...RR."}, {{-1, 0, 6, 1}, ".RRRR."}, {{4, 0, 1, 1}, "......"}};
    const auto picture = box({1, 0, 4, 1}, red);
    root->addSublayer(picture);
    for (const auto& [mask, expected] : cases) {
        picture->setMask(box(mask, CGColor::black()));
        EXPECT_EQ(drawn({6, 1}), expected);
    }
}

TEST_F(PainterTest, throwsShadowsOfTheWholeSubtree)
{
    const auto holder = box({1, 2, 1, 1});
    holder->addSublayer(box({0, 0, 1, 1}, red));
    holder->addSublayer(box({2, 0, 1, 1}, red));
    // The holder paints nothing itself, so its shadow takes the shape of its children, gap
    // included, one row lower.
    holder->setShadow(CGColor::black(), 1, 0, {0, -1});
    root->addSublayer(holder);
    EXPECT_EQ(drawn({5, 3}), ".R.R. .K.K. .....");
    // A shadow path replaces the shape of the subtree, so the gap between the children is filled
    // too.
    holder->setShadowPath(CGPath::rect({0, 0, 3, 1}));
    EXPECT_EQ(drawn({5, 3}), ".R.R. .KKK. .....");
    // The bounds are a single pixel: the second child falls away, and so does the shadow, which
    // lies wholly below them.
    holder->setMasksToBounds(true);
    EXPECT_EQ(drawn({5, 3}), ".R... ..... .....");
}

TEST_F(PainterTest, standsPicturesUprightWhereverYRuns)
{
    QImage pixels(2, 2, QImage::Format_RGB32);
    pixels.fill(Qt::red);
    // One green corner, the top left, shows whether the picture was turned over. Flipping the root
    // moves the box from the bottom to the top, but green must stay in the upper row.
    pixels.setPixel(0, 0, 0xff00ff00);
    const auto picture = box({0, 0, 2, 2});
    picture->setContents(CGImage(pixels));
    root->addSublayer(picture);
    EXPECT_EQ(drawn({3, 3}), "... GR. RR.");
    root->setGeometryFlipped(true);
    EXPECT_EQ(drawn({3, 3}), "GR. RR. ...");
}

TEST_F(PainterTest, keepsDrawingsOnWholePixelsWhileTheyStandStill)
{
    const auto drawing = std::make_shared<CADrawnLayer>([](CGContext& context, const LayerValues&) {
        context.setFill(red);
        context.fill({0, 0, 2, 1});
    });
    drawing->setFrame({1.4, 0, 2, 1});
    drawing->setNeedsDisplay();
    root->addSublayer(drawing);
    // At rest the left edge at 1.4 moves to the whole pixel 1, and the drawing stays sharp.
    EXPECT_EQ(drawn({5, 1}), ".RR..");
    // No time has passed when this is drawn, so the place is still 1.4; yet the running animation
    // ends the rounding, and the drawing covers 0.6 of pixel 1, all of pixel 2 and 0.4 of pixel 3.
    drawing->add(CABasicAnimation{.keyPath = "position.x", .byValue = 1.0, .timing = {.duration = 10}}, "glide");
    EXPECT_EQ(drawn({5, 1}), ".?R?.");
}

TEST_F(PainterTest, makesLatePicturesOnlyWhenTheyShow)
{
    QStringList made;
    const auto late = [&made](const QString& name) {
        // The name is captured by value because the picture is made long after late() has
        // returned.
        return CGImage::late(1, 1, [&made, name] {
            made += name;
            QImage pixel(1, 1, QImage::Format_RGB32);
            pixel.fill(Qt::red);
            return pixel;
        });
    };
    const std::pair<const char*, CGRect> pictures[]{
        {"seen", {0, 0, 1, 1}}, {"beside", {2, 0, 1, 1}}, {"hidden", {0, 0, 1, 1}}};
    // Of the three, "beside" begins at x = 2, just outside the window of two pixels, and "hidden"
    // gets an opacity of 0 below; neither may be made.
    for (const auto& [name, frame] : pictures) {
        root->addSublayer(box(frame));
        root->sublayers().back()->setContents(late(name));
    }
    root->sublayers().back()->setOpacity(0);
    EXPECT_EQ(drawn({2, 1}), "R.");
    EXPECT_EQ(made, QStringList("seen"));
}

TEST_F(PainterTest, showsThePixelsOfARasterizedLayer)
{
    const auto slope = std::make_shared<CAShapeLayer>();
    slope->setBounds({0, 0, 2, 2});
    slope->setPosition({4, 4});
    const CGPoint corners[]{{0, 0}, {2, 0}, {0, 2}};
    slope->setPath(CGPath::lines(corners, true));
    // The triangle of 2 x 2 points fills 8 x 8 pixels, with its slope from the top left to the
    // bottom right. The first two rows are enough to tell a smooth slope from a coarse one.
    slope->setTransform(CATransform3D::scale(4, 4));
    root->addSublayer(slope);
    EXPECT_EQ(drawn({8, 8}).substr(0, 17), "k....... Kk......");
    // At scale 1 the layer is first painted into 2 x 2 pixels: two halves on the slope, one full,
    // one empty. Each is then blown up to a block of 4 x 4. At scale 4 the kept picture has 8 x 8
    // pixels, as many as the screen shows, and the slope is smooth again.
    slope->setShouldRasterize(true, 1);
    const std::string halves = "kkkk.... kkkk.... kkkk.... kkkk.... ", whole = "KKKKkkkk KKKKkkkk KKKKkkkk KKKKkkkk";
    EXPECT_EQ(drawn({8, 8}), halves + whole);
    slope->setShouldRasterize(true, 4);
    EXPECT_EQ(drawn({8, 8}).substr(0, 17), "k....... Kk......");
}

TEST_F(PainterTest, blendsWhatWasThereWithWhatComes)
{
    using Type = CATransition::Type;
    using From = CATransition::From;
    const struct {
        Type type;
        From from;
        const char* halfway;
    } cases[]{
        {Type::push, From::right, "GW KW"},
        {Type::push, From::left, "WR WB"},
        {Type::push, From::top, "WW RG"},
        {Type::push, From::bottom, "BK WW"},
        {Type::fade, From::right, "?? ??"},
    };
    for (const auto& [type, from, halfway] : cases) {
        const auto stage = box({0, 0, 2, 2});
        const auto old = box({});
        const std::pair<CGPoint, CGColor> pixels[]{
            {{0, 1}, red}, {{1, 1}, green}, {{0, 0}, blue}, {{1, 0}, CGColor::black()}};
        for (const auto& [place, color] : pixels)
            old->addSublayer(box({place, {1, 1}}, color));
        stage->addSublayer(old);
        root->removeAllSublayers();
        root->addSublayer(stage);
        // The old layers have to be shown once before they go, for the transition starts from what
        // was shown.
        EXPECT_EQ(drawn({2, 2}), "RG BK");

        // The old layers go in the same turn in which the transition comes.
        stage->removeAllSublayers();
        stage->addSublayer(box({0, 0, 2, 2}, CGColor::white()));
        stage->add(CATransition{type, from, {.duration = 2}}, "change");
        EXPECT_EQ(drawn({2, 2}), "RG BK");
        EXPECT_EQ(letters(tree.frame(clock->now() + 1).picture()), halfway);
        EXPECT_EQ(letters(tree.frame(clock->now() + 2).picture()), "WW WW");
        // Frames may be asked for in any order: after the end, the start must still give the old
        // picture.
        EXPECT_EQ(letters(tree.frame(clock->now()).picture()), "RG BK");
    }
}

TEST_F(PainterTest, weighsBothSidesOfAFade)
{
    const auto stage = box({0, 0, 1, 1}, red);
    root->addSublayer(stage);
    EXPECT_EQ(drawn({2, 1}), "R.");
    stage->setBackgroundColor({});
    // The new box lies beside the old colour and outside the stage's bounds, so each pixel has
    // something on one side of the fade only. Both must be at half strength in the middle.
    stage->addSublayer(box({1, 0, 1, 1}, green));
    stage->add(CATransition{.timing = {.duration = 2}}, "change");
    tree.commit();
    EXPECT_EQ(letters(tree.frame(clock->now() + 1).picture()), "rg");
}

TEST_F(PainterTest, paintsPlanesInSpaceBackToFront)
{
    const auto stage = box({0, 0, 6, 6});
    stage->set(CALayer::sublayerTransformKey, CATransform3D::perspective(20));
    const auto space = std::make_shared<CATransformLayer>();
    space->setFrame({0, 0, 6, 6});
    stage->addSublayer(space);
    root->addSublayer(stage);
    const auto front = box({2, 2, 2, 2}, red), back = box({2, 2, 2, 2}, blue);
    // The perspective enlarges by 20 / (20 - z): blue at 10 doubles to 4 x 4 pixels, red at -10
    // shrinks to two thirds and is hidden. Red is added last, so going by the order of the layers
    // would wrongly put it on top.
    front->setTransform(CATransform3D::translation(0, 0, -10));
    back->setTransform(CATransform3D::translation(0, 0, 10));
    space->addSublayer(back);
    space->addSublayer(front);
    // Ten points before the plane things look twice as large, and the far ones lie hidden.
    EXPECT_EQ(drawn({6, 6}), "...... .BBBB. .BBBB. .BBBB. .BBBB. ......");
    // Half a turn about the upright axis swaps the depths, and red is now the near one.
    space->setTransform(CATransform3D::rotation(std::numbers::pi, 0, 1, 0));
    EXPECT_EQ(drawn({6, 6}), "...... .RRRR. .RRRR. .RRRR. .RRRR. ......");
}

/// Everything that a list can hold, in no order.
CALayerPtr manyThings(unsigned seed)
{
    // The same seed gives the same tree again within a run, which the tests rely on when they
    // build it twice. Any draw added or moved changes everything that follows it.
    std::mt19937 random(seed);
    // The divisor is 2 to the power of 32, one more than the generator's highest number, so the
    // fraction stays below 1.
    const auto number = [&random](double low, double high) { return low + (high - low) * (random() / 4294967296.0); };
    const auto color = [&] { return CGColor::rgb(number(0, 1), number(0, 1), number(0, 1), number(0.3, 1)); };
    QImage pixels(17, 13, QImage::Format_ARGB32_Premultiplied);
    for (int i = 0; i < 17 * 13; ++i)
        pixels.setPixelColor(i % 17, i / 17, color().toQColor());
    const auto root = box({0, 0, 300, 200}, CGColor::white());
    CALayerPtr parent = root;
    for (int i = 0; i < 150; ++i) {
        const auto layer = std::make_shared<CAShapeLayer>();
        layer->setBounds({0, 0, number(5, 120), number(5, 90)});
        layer->setPosition({number(0, 300), number(0, 200)});
        layer->setTransform(CATransform3D::rotation(number(0, 6), number(-0.3, 0.3), number(-0.3, 0.3), 1));
        layer->setFill(color());
        layer->setStroke(color());
        layer->setPath(CGPath::ellipse(layer->bounds().inset(number(0, 2))));
        // Three in four of these draws exceed 1, and a third of the corner radii below are
        // negative, so values beyond the usual range are tried as well.
        layer->setOpacity(number(0, 4));
        layer->setCornerRadius(number(-5, 10));
        layer->setMasksToBounds(random() % 3 == 0);
        if (random() % 4 == 0)
            layer->setContents(CGImage(pixels));
        if (random() % 4 == 0)
            layer->setShadow(color(), number(0, 1), number(0, 12), {number(-5, 5), number(-5, 5)});
        if (random() % 8 == 0)
            layer->setMask(box({5, 5, 50, 60}, CGColor::black(0.7)));
        if (random() % 8 == 0)
            layer->setShouldRasterize(true, number(0.5, 2));
        if (random() % 5 == 0) {
            const auto gradient = std::make_shared<CAGradientLayer>();
            gradient->setFrame(layer->bounds());
            gradient->setColors({color(), color(), color()});
            gradient->set(CAGradientLayer::typeKey, GradientType(random() % 2));
            gradient->set(CAGradientLayer::endPointKey, {1, number(0, 1)});
            layer->addSublayer(gradient);
        }
        if (random() % 3 == 0)
            layer->setTransform({});
        parent->addSublayer(layer);
        // One layer in three becomes the parent of the next, so some nest several levels deep;
        // after the others it goes on at the root.
        parent = random() % 3 == 0 ? layer : root;
    }
    return root;
}

TEST(Frame, isTheSameInAnyNumberOfBands)
{
    const auto clock = std::make_shared<Platform::HandClock>();
    const Platform::ClockScope scope(clock);
    for (unsigned seed = 1; seed <= 4; ++seed) {
        LayerTree tree(manyThings(seed), {300, 200}, 1.37);
        tree.commit();
        const Frame frame = tree.frame(clock->now());
        QImage whole(frame.size(), QImage::Format_RGB32);
        frame.paint(whole, 1);
        // 200 points at a scale of 1.37 make 274 rows, so the last case cuts the image into bands
        // of a single row.
        for (const int bands : {0, 2, 7, 274}) {
            QImage cut(frame.size(), QImage::Format_RGB32);
            frame.paint(cut, bands);
            EXPECT_EQ(whole, cut) << seed << " in " << bands;
        }
    }
}

TEST(Frame, isTheSameWhateverWasPaintedBefore)
{
    const auto clock = std::make_shared<Platform::HandClock>();
    const Platform::ClockScope scope(clock);
    const auto root = manyThings(5);
    for (std::size_t i = 0; i < root->sublayers().size(); i += 12) {
        // The moves start 3 seconds apart and last 2, which leaves a second of rest between them.
        root->sublayers()[i]->add(CABasicAnimation{.keyPath = "position.y",
                                      .byValue = 60.0,
                                      .timing = {.beginTime = clock->now() + double(i) / 4, .duration = 2}},
            "move");
    }
    LayerTree tree(root, {300, 200}, 1);
    tree.commit();
    QImage shown(300, 200, QImage::Format_RGB32), fresh = shown.copy();
    // The times jump forward and back, so that what was painted before seldom fits. Some runs have
    // everything at rest, as at 20.0, and the one from 8.7 passes from rest into the move that
    // begins at 9.
    for (const double start : {0.0, 3.5, 0.2, 20.0, 8.7, 0.0}) {
        for (int i = 0; i < 10; ++i) { // long enough for what lies still to be kept
            const Frame frame = tree.frame(clock->now() + start + i * 0.05);
            frame.paint(shown);
            frame.paint(fresh, 1);
            ASSERT_EQ(shown, fresh) << start << " + " << i;
        }
    }
}

TEST_F(PainterTest, keepsTheOrderOfACrowdAndFadesItAsOne)
{
    const auto crowd = box({0, 0, 4, 1});
    crowd->setOpacity(0.5);
    root->addSublayer(crowd);
    for (int i = 0; i < 2000; ++i)
        crowd->addSublayer(box({double(i % 2 + i / 1000), 0, 1, 1}, i == 998 ? green : i < 1000 ? red : blue));
    // Number 1 is red and lies on pixel 1, where the later blues would cover it if it were not
    // raised.
    crowd->sublayers()[1]->setZPosition(1);
    EXPECT_EQ(drawn({4, 1}), "grb.");
}

TEST(Frame, isTheSameInACrowdAndInSmallGroups)
{
    const ClockScope scope(std::make_shared<HandClock>());
    const auto groups = box({0, 0, 300, 200}), crowd = box({0, 0, 300, 200});
    for (unsigned seed = 1; seed <= 8; ++seed) {
        groups->addSublayer(box({}));
        // The things are built anew for each parent from the same seed, so both trees get equal
        // layers but share none. The list is copied since it is moved out of a root that nobody
        // holds on to.
        for (const CALayerPtr& parent : {groups->sublayers().back(), crowd}) {
            const std::vector<CALayerPtr> things = manyThings(seed)->sublayers();
            if (seed == 4)
                things.back()->add(CABasicAnimation{"position.x", 10, 200}, "slide");
            for (const CALayerPtr& thing : things)
                parent->addSublayer(thing);
        }
    }
    // About two thirds of the 150 layers of a seed stand right under its root, near 800 for eight
    // seeds; this makes sure that the crowd really is a large one.
    ASSERT_GE(crowd->sublayers().size(), 512u);
    EXPECT_EQ(LayerTree(crowd, {300, 200}, 0.5).picture(), LayerTree(groups, {300, 200}, 0.5).picture());
}

#ifdef __x86_64__
TEST(Frame, isTheSameInWideAndPlainRows)
{
    if (!Wide::isOn)
        GTEST_SKIP() << "this processor has only the plain way";
    const ClockScope scope(std::make_shared<HandClock>());
    for (unsigned seed = 1; seed <= 4; ++seed) {
        const QImage wide = LayerTree(manyThings(seed), {300, 200}, seed * 0.5).picture();
        Wide::isOn = false;
        // A failed EXPECT_EQ lets the test go on, so the switch, which is shared by the whole
        // program, is turned on again for the next seed and the tests that follow.
        EXPECT_EQ(LayerTree(manyThings(seed), {300, 200}, seed * 0.5).picture(), wide) << seed;
        Wide::isOn = true;
    }
}
#endif

TEST_F(PainterTest, keepsTheAngleOfALineThatComesFromFarAway)
{
    const auto below = std::make_shared<CAShapeLayer>();
    constexpr double far = 1e8;
    // The long side runs through (0, 0) and (6, 3), rising one row in two pixels, with its ends
    // 200 million points away. Only the pixels that it does not touch are checked: the first four
    // of the top row, two in the middle, the last four at the bottom.
    below->setPath(CGPath::lines(std::vector<CGPoint>{{-2 * far, -far}, {2 * far, far}, {2 * far, -far}}, true));
    below->setFill(red);
    root->addSublayer(below);
    const QString rows = QString::fromStdString(drawn({6, 3}));
    EXPECT_TRUE(rows.startsWith("....") && rows.endsWith("RRRR") && rows.mid(7, 2) == "..") << qPrintable(rows);
}

TEST_F(PainterTest, standsGradientPointsThatAreNoNumbers)
{
    const auto gradient = std::make_shared<CAGradientLayer>();
    gradient->setFrame({0, 0, 2, 1});
    // With two equal colours the result is red at whatever place along the gradient a pixel is
    // reckoned to lie.
    gradient->setColors({red, red});
    root->addSublayer(gradient);
    for (const double x : {std::nan(""), std::numeric_limits<double>::infinity()}) {
        gradient->setRadial({x, 0}, {1, x});
        EXPECT_EQ(drawn({2, 1}), "RR");
    }
}

TEST_F(PainterTest, showsShiftedCopiesOfWhatLiesOutsideTheWindow)
{
    const auto copies = std::make_shared<CAReplicatorLayer>();
    copies->setInstanceCount(50);
    copies->setInstanceTransform(CATransform3D::translation(2, 0));
    // Copy n stands at -95 + 2n. Numbers 48 and 49 reach 1 and 3, and no fiftieth step follows to
    // fill 5; the first box itself never comes into the window.
    copies->addSublayer(box({-95, 0, 1, 1}, red));
    root->addSublayer(copies);
    EXPECT_EQ(drawn({6, 1}), ".R.R..");
}
