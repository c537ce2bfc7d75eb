#include "AnnotatedView.h"
#include "BrovikText/Annotations/AnnotationLayoutManager.h"

using namespace BrovikKit::Text;
using namespace BrovikKit::Native::TextView;
using enum MarkSeverity;
using Annotations = AnnotatedView;

TEST_F(Annotations, installNothingForNothing)
{
    setAnnotationChips(view, {});
    setGhostLines(view, {});
    setFolds(view, {});
    setShowsFoldChevrons(view, true);
    setAnnotationIncreasedContrast(view, {});
    setPlacesRightToLeftLinesAtTheEdge(view, false);
    // There is a span here but no colour, which must count as nothing to draw, just like the empty
    // lists above.
    setSpanWashes(view, Spans({{0, 1}}), {});
    EXPECT_TRUE(view.aids().empty());
    setAnnotationIncreasedContrast(view, false);
    setLineMarks(view, {{}});
    EXPECT_EQ(view.aids().size(), 1u);
}

TEST_F(Annotations, stayInPlaceBetweenTheReplacementsOfOneGroup)
{
    // The group below has one replacement at 0 and one at 50. Taken as a single edited stretch it
    // would swallow the positions in between, so each replacement has to shift them by its own
    // difference in length.
    setAnnotationChips(view, {{20}});
    setLineMarks(view, {{.characterIndex = 52, .underline = TextRange{51, 2}}});
    setRangeWashes(view, {{{30, 10}}});
    setFolds(view, {foldOf(3, 4)});
    storage.beginEditing();
    // The later place is replaced first, so the offsets of the second replacement still count in
    // the unchanged text. The mark at 52 and its underline lie inside the removed 50 to 54 and
    // collapse to 50.
    storage.replace({50, 4}, "");
    // Four characters become three, which moves what follows back by one: the chip from 20 to 19,
    // the collapsed mark from 50 to 49, the wash from 30 to 29 and the folded range from 40 to 39.
    storage.replace({0, 4}, "row");
    // A change of colour alone belongs to the same group and must not move anything.
    storage.setColor({0, 30}, CGColor::black());
    storage.endEditing();
    EXPECT_EQ(annotationChips(view)[0].characterIndex, 19);
    EXPECT_EQ(lineMarks(view)[0].characterIndex, 49);
    EXPECT_EQ(lineMarks(view)[0].underline, (TextRange{49, 0}));
    EXPECT_EQ(rangeWashes(view)[0].range, (TextRange{29, 10}));
    EXPECT_EQ(overlay().room.folded.ranges(), (std::vector<TextRange>{{39, 10}}));
}

TEST_F(Annotations, shareTheirLine)
{
    setAnnotationChips(view, {{0, "one"}, {5, "two"}, {10, "three"}, {25, "hidden"}});
    setFolds(view, {foldOf(1, 2)});
    setLineMarks(view, {{0, error, QString(100, 'x')}, {0, info, "no room"}, {10, warning, "next", TextRange{15, 20}}});
    const auto placed = placement();
    ASSERT_EQ(placed.chips.size(), 3u);
    ASSERT_EQ(placed.marks.size(), 3u);
    // Chips fill a line from the right: the first ends 16 before the edge, the next one 4 to the
    // left of it. A new line starts again at the edge.
    EXPECT_EQ(placed.chips[0].rect.maxX(), view.width() - 16);
    EXPECT_EQ(placed.chips[1].rect.maxX(), placed.chips[0].rect.minX() - 4);
    EXPECT_EQ(placed.chips[2].rect.maxX(), view.width() - 16);
    // The label of 100 characters is cut where the leftmost chip begins, less the gap of 4. That
    // uses up the line, so the second mark keeps its dot but gets no label.
    EXPECT_DOUBLE_EQ(placed.marks[0].label.value().maxX(), placed.chips[1].rect.minX() - 4);
    EXPECT_FALSE(placed.marks[1].label);
    // A dot 8 high in a row of 16 leaves 4 above and 4 below.
    EXPECT_EQ(placed.marks[1].dot, CGRect(3.5, 4, 8, 8));
    EXPECT_EQ(placed.marks[2].label.value().minX(), placed.folds.at(0).chip->maxX() + 4);
    // The underline runs from 15 to 35 across the folded 20 to 30, so it is drawn as two pieces,
    // the second one covering 30 to 35.
    ASSERT_EQ(placed.marks[2].underlines.size(), 2u);
    EXPECT_EQ(placed.marks[2].underlines[1].characters, layout.box({30, 5}));
}

TEST_F(Annotations, ghostLinesGetRoomBelowTheirParagraph)
{
    // Tops are listed in the order of the given ghosts, not from top to bottom. In "ab\ncd" the
    // two ghosts at 1 take rows 1 and 2, which pushes "cd" to row 3 and the ghost at 4 to row 4.
    // An offset past the end, such as 7 in "ab", counts for the last paragraph, and a wrapped
    // paragraph gets its ghost below its last row.
    const struct {
        QString text;
        std::vector<GhostLine> ghosts;
        std::vector<double> tops; ///< in lines
    } cases[]{
        {"", {{0}, {0}}, {1, 2}},
        {"ab", {{7}}, {1}},
        {"ab\n", {{3}}, {2}},
        {"ab\ncd", {{4}, {1}, {1}}, {4, 1, 2}},
        {QString(120, 'x') + "\n", {{0}}, {3}},
    };
    for (const auto& test : cases) {
        view.setText(test.text);
        setGhostLines(view, test.ghosts);
        std::vector<double> tops;
        for (const auto& ghost : placement().ghosts)
            tops.push_back(ghost.row.minY() / 16);
        EXPECT_EQ(tops, test.tops) << qPrintable(test.text);
    }
}

TEST_F(Annotations, followTextThatRunsFromRightToLeft)
{
    view.setWrapsLines(false);
    view.setText("שלום\nשלום\n");
    // Only the first paragraph is given an explicit direction; the second one carries the mark.
    storage.setDirection({0, 5}, Platform::ParagraphDirection{Platform::TextDirection::rightToLeft});
    setLineMarks(view, {{5, error, "label"}});
    setPlacesRightToLeftLinesAtTheEdge(view, true);
    EXPECT_NEAR(layout.box({0, 4}).maxX(), view.width() - 15, 0.01);
    // Hebrew letters run leftwards, so the text ends at its left side. The label still has to
    // start to the right of the whole line, or it would cover the letters.
    EXPECT_NEAR(placement().marks.at(0).label.value().minX(), layout.box({5, 4}).maxX() + 16, 0.01);
    // The distance to the right edge must hold for the new width too, without another call of the
    // setter.
    window.setFrameSize({300, 200});
    EXPECT_NEAR(layout.box({0, 4}).maxX(), view.width() - 15, 0.01);
    setPlacesRightToLeftLinesAtTheEdge(view, false);
    EXPECT_NEAR(layout.box({0, 4}).minX(), 15, 0.01);
}

TEST_F(Annotations, takeOnlyThePressesThatAreMeantForThem)
{
    CGRect anchor;
    const auto keepAnchor = [&](CGRect frame) { anchor = frame; };
    setAnnotationChips(view,
        {{.text = "a", .action = say("a"), .anchoredAction = keepAnchor}, {.text = "b", .action = say("b")},
            {10, "c"}});
    setFolds(view, {foldOf(2, 3)});
    setLineMarks(view, {{.characterIndex = 40, .label = "m", .toolTip = "tip", .action = say("m")}});
    const auto placed = placement();
    const auto click = [&](const CGRect& rect) { QTest::mouseClick(&view, Qt::LeftButton, {}, inWidget(rect)); };

    // A press on one chip that is released over another must run neither action. "b" would show up
    // in the string below, and so would a second "a".
    QTest::mousePress(&view, Qt::LeftButton, {}, inWidget(placed.chips[1].rect));
    QTest::mouseRelease(&view, Qt::LeftButton, {}, inWidget(placed.chips[0].rect));
    click(placed.chips[0].rect);
    click(*placed.marks[0].label);
    EXPECT_EQ(heard, "am");
    // The first chip has both kinds of action: the plain one is heard, and the anchored one
    // receives the chip's own frame.
    EXPECT_EQ(anchor, placed.chips[0].rect);
    EXPECT_EQ(overlay().toolTip(placed.marks[0].dot->center()), "tip");
    // Opening the fold must not pass the press on to the text, so the caret stays at 0.
    click(*placed.folds[0].chip);
    EXPECT_FALSE(folds(view)[0].isFolded);
    EXPECT_EQ(view.caret(), 0);
    click(placed.chips[2].rect);
    EXPECT_EQ(view.caret(), 19);
}

TEST_F(Annotations, areReadInOrder)
{
    setAnnotationChips(view, {{0, "chip"}});
    setGhostLines(view, {{0, "old", GhostLine::Kind::removed}});
    setFolds(view, {foldOf(1, 2)});
    setLineMarks(view,
        {{.accessibilityLabel = "mark", .accessibilityValue = "untold", .accessibilityDetails = {{"Code", "7"}}}});
    QStringList read;
    for (const auto& element : overlay().accessibilityElements())
        read.append(element->label + element->value + element->help);
    EXPECT_EQ(read.join('|'), "chip|markCode: 7|\u2212 old|Fold|Open");
}

TEST_F(Annotations, aReadersPressNeverRunsTheActionOfANamesake)
{
    view.setText(lines(100));
    // Both marks have the same label, so an element that looked up its mark by label could run the
    // wrong action.
    setLineMarks(view,
        {{.characterIndex = 10, .accessibilityLabel = "Unused", .action = say("1")},
            {.characterIndex = 100, .accessibilityLabel = "Unused", .action = say("2")}});
    const auto elements = overlay().accessibilityElements();
    ASSERT_EQ(elements.size(), 2u);
    // The insertion shifts both marks by one and the scrolling takes the first out of sight. The
    // elements fetched before must still know their own marks: the first refuses the press, the
    // second performs it and is handed out again as the same object.
    storage.replace({0, 0}, "\n");
    view.setScrollOffset({0, 80});
    EXPECT_FALSE(elements[0]->performPress());
    EXPECT_TRUE(elements[1]->performPress());
    EXPECT_EQ(overlay().accessibilityElements(), std::vector{elements[1]});
    EXPECT_EQ(heard, "2");
}

TEST_F(Annotations, washWholeLinesAndSingleSpans)
{
    // Grabbing paints the view anew, so a colour read here reflects the setters called before.
    const auto colorAt = [&](int x, int y) { return view.grab().toImage().pixel(x, y); };
    const QRgb plain = colorAt(200, 24);
    setRangeWashes(view, {{{12, 1}, WashTone::failure}, {{32, 1}, WashTone::failure}});
    setFolds(view, {foldOf(2, 3)});
    const QRgb washed = colorAt(200, 24);
    EXPECT_NE(washed, plain);
    EXPECT_EQ(colorAt(2, 24), washed);
    EXPECT_EQ(colorAt(view.width() - 2, 24), washed);
    EXPECT_EQ(colorAt(200, 8), plain);
    EXPECT_EQ(colorAt(200, 40), plain);

    setSpanWashes(view, Spans({{25, 20}}), CGColor::hex(0xFF0000));
    EXPECT_EQ(visibleSpanRects(view), (std::vector{layout.box({25, 4}), layout.box({40, 5})}));
    const QPoint blank = inWidget(layout.box({44, 1}));
    EXPECT_EQ(colorAt(blank.x(), blank.y()), qRgb(255, 0, 0));
}
