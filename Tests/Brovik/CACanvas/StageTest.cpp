/*
 * Checks the canvas backdrop: first the arithmetic that picks which squares of a page or
 * checkerboard to draw, then the drawn result as letters, one per pixel. Both calculations give
 * nothing for senseless numbers or for squares too small to be worth drawing.
 */
#include "CACanvas/Surface.h"
#include "Platform/Layers/PicturesAsText.h"

using namespace CAControls::Canvas;

TEST(CanvasPage, hasALatticeOfTheCellsThatShow)
{
    const auto page = [](CGPoint origin, double side = 10, double cosine = 1, double sine = 0) {
        return Page{{}, origin, {1000, 1000}, 0, Squares{{}, side}, cosine, sine};
    };
    // A lattice cell is two squares wide, here 20. With the page at -30 the view begins at 30 on
    // the page, so the cells start at 20. Under the quarter turn the view's width runs along the
    // page's y, from 40 to 90, which takes 3 rows. 500 cells a side are allowed; a side of 0.999
    // would need 501.
    const std::tuple<Page, CGSize, std::optional<Lattice>> cases[]{
        {page({}), {50, 50}, Lattice{{}, 3, 3}},
        {page({-30, 0}), {50, 50}, Lattice{{20, 0}, 3, 3}},
        {page({90, 0}, 10, 0, 1), {50, 30}, Lattice{{0, 40}, 2, 3}},
        {page({}, 1), {1000, 1000}, Lattice{{}, 500, 500}},
        {page({}, 0.999), {1000, 1000}, std::nullopt},
        {page({}, 1e-300), {50, 50}, std::nullopt},
        {page({}, 0), {50, 50}, std::nullopt},
        {page({50, 0}), {50, 50}, std::nullopt},
        {page({}), {0, 50}, std::nullopt},
        {page({}, 10, 1, 1), {50, 50}, std::nullopt},
    };
    for (int row = 0; const auto& [page, view, lattice] : cases)
        EXPECT_EQ(page.lattice(view), lattice) << "row " << row++;
}

TEST(CanvasChecker, coversTheViewWithinItsLimit)
{
    // The board starts one period of two tiles before the origin's phase: 15 gives 15 - 20 = -5,
    // and 25 gives 5 - 20 = -15. It is five tiles larger than the view, 800 + 50 = 850.
    const std::pair<Checker, std::optional<CGRect>> cases[]{
        {{{}, 10, {15, 15}}, CGRect(-5, -5, 850, 650)},
        {{{}, 10, {25, -15}}, CGRect(-15, -15, 850, 650)},
        {{{}, 0.25, {}}, CGRect(-0.5, -0.5, 801.25, 601.25)},
        {{{}, 0.24, {}}, std::nullopt},
        {{{}, 1e-300, {}}, std::nullopt},
        {{{}, -1, {}}, std::nullopt},
        {{{}, 10, {NAN, 0}}, std::nullopt},
    };
    for (const auto& [checker, board] : cases)
        EXPECT_EQ(checker.board({800, 600}), board) << checker.tile;
}

using CanvasStage = PicturesAsText;

TEST_F(CanvasStage, drawsSquaresInPhaseUnderATurnedPage)
{
    const auto surface = std::make_shared<Surface>();
    surface->setFrame({0, 0, 8, 4});
    root->setGeometryFlipped(true);
    root->addSublayer(surface);
    Stage stage{CGColor::white(), Checker{CGColor::black(), 2, {1, 0}}};
    const auto shown = [&] {
        surface->setStage(stage);
        return drawn({8, 4});
    };
    EXPECT_EQ(shown(), "WKKWWKKW WKKWWKKW KWWKKWWK KWWKKWWK");
    // Half a pixel out of step, so the pixels at the edges of squares are a mixture, shown as "?".
    stage.checker->origin.x = -400.5;
    EXPECT_EQ(shown(), "K?W?K?W? K?W?K?W? W?K?W?K? W?K?W?K?");
    stage.checker->tile = 0.3;
    shown();
    EXPECT_NEAR(qGray(tree.picture().pixel(3, 2)), 127, 1) << "no pattern of its own";

    stage.checker.reset();
    // The quarter turn puts page point (x, y) at (6 - y, 1 + x), so a page of 3 × 4 covers columns
    // 2 to 5 and rows 1 to 3.
    stage.page = Page{green, {6, 1}, {3, 4}, 0, Squares{red, 1}, 0, 1};
    EXPECT_EQ(shown(), "WWWWWWWW WWGRGRWW WWRGRGWW WWGRGRWW");
    stage.page->cornerRadius = -1;
    EXPECT_EQ(shown(), "WWWWWWWW WWWWWWWW WWWWWWWW WWWWWWWW");
    // Brings the page back, so that the empty stage has something to clear.
    stage.page->cornerRadius = 0;
    shown();
    surface->setStage({});
    EXPECT_EQ(drawn({8, 1}), "........");
}
