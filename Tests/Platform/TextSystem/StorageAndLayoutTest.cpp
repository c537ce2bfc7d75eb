/*
 * Checks TextStorage and LayoutManager, partly by random edits compared with a simpler model and
 * partly by small texts with known offsets. The storage is held against a plain QString and a list
 * of flags, the layout against a fresh one made from the same text. Chance supplies the edits from
 * a fixed seed, so a failing step comes back on the next run. Ranges count UTF-16 units, and
 * hidden ranges come from a delegate that the test changes and then reports with invalidateHidden.
 */
#include "Platform/TextSystem/TextOnTrial.h"

#include <random>

using namespace Platform;
using ::testing::ElementsAre;

namespace {

// A strip that is narrow but higher than any text here, so asking for its fragments gives the
// lines from first to last.
const CGRect everything{0, 0, 1, 1e9};

struct Chance {
    std::mt19937 engine{7};

    qsizetype below(qsizetype limit) { return qsizetype(engine() % limit); }
    // The start may lie at the very end of the text, and the length may be 0. Clamping cuts off
    // what would reach beyond.
    TextRange range(qsizetype length, qsizetype longest)
    {
        return TextRange{below(length + 1), below(longest)}.clamped(length);
    }
    QString text(qsizetype pieces)
    {
        // Breaks of several kinds are mixed in, and a lone \r may meet a \n from the next piece or
        // edit and so become one break.
        static const QStringList kinds{"a", "word ", "\n", "\r", "\r\n", "\t", "\u2028", "x = y; ", "\u05D0\u05D1 "};
        QString text;
        while (pieces-- > 0)
            text += kinds[below(kinds.size())];
        return text;
    }
};

// The plain model of paragraphs: each holds its own break, and \r\n counts once. "a\r\nb" gives
// {0, 3} and {3, 1}. A break at the end of the text opens no further, empty paragraph.
std::vector<TextRange> paragraphsOf(const QString& text)
{
    std::vector<TextRange> paragraphs;
    for (qsizetype start = 0, i = 0; i < text.size(); ++i) {
        if (i + 1 == text.size() || (isParagraphBreak(text[i]) && text.mid(i, 2) != "\r\n"))
            paragraphs.push_back(TextRange::between(std::exchange(start, i + 1), i + 1));
    }
    return paragraphs;
}

}

TEST(TextStorage, agreesWithAPlainStringAfterRandomEdits)
{
    Chance chance;
    TextStorage storage;
    QString text;
    std::vector<bool> isRed;
    const Color red = CGColor::hex(0xFF0000);
    for (int step = 0; step < 600; ++step) {
        // Now and then a step replaces thousands of characters at once; the others stay small, as
        // typing does.
        const bool isLarge = step % 40 == 0;
        const TextRange range = chance.range(text.size(), isLarge ? 9000 : 5);
        const QString inserted = chance.text(chance.below(isLarge ? 5000 : 3));
        storage.replace(range, inserted);
        text.replace(range.start, range.length, inserted);
        // Inserted text takes the colour of the character before it, or of the first character
        // when it goes in at the start. This must be read before the erase below, which may remove
        // that very character.
        const bool inherited = !isRed.empty() && isRed[std::max<qsizetype>(range.start - 1, 0)];
        isRed.insert(isRed.erase(isRed.begin() + range.start, isRed.begin() + range.end()), inserted.size(), inherited);

        const TextRange colored = chance.range(text.size(), 20);
        storage.setColor(colored, step % 3 ? std::optional(red) : std::nullopt);
        std::fill_n(isRed.begin() + colored.start, colored.length, step % 3 != 0);
        ASSERT_TRUE(storage.text() == text) << "step " << step;
    }
    qsizetype number = 0;
    for (const TextRange paragraph : paragraphsOf(text)) {
        // Asked for by its last character, which is the break itself in most paragraphs, as this
        // is where an off-by-one would show.
        ASSERT_EQ(storage.paragraphRange(paragraph.end() - 1), paragraph);
        ASSERT_EQ(storage.paragraphNumber(paragraph.start), number++);
    }
    for (qsizetype i = 0; i < text.size(); ++i)
        ASSERT_TRUE(storage.at(i) == text[i] && storage.colors().at(i).has_value() == isRed[i]) << i;
}

TEST(TextStorage, joinsChangesOfAttributesButTellsEachReplacementAlone)
{
    TextStorage storage;
    storage.setText("one two three");
    std::vector<TextEdit> told;
    const auto token = storage.observeDidProcess([&](const TextEdit& edit) {
        told.push_back(edit);
        // Changing a colour while being told of an edit is allowed and is told afterwards. The
        // condition ends the chain, since a change of colour has a length change of 0.
        if (edit.changeInLength < 0)
            storage.setColor({0, 1}, CGColor::white());
    });
    storage.beginEditing();
    storage.replace({0, 3}, "four");
    storage.replace({9, 5}, "seven");
    storage.setColor({1, 1}, CGColor::black());
    storage.setColor({5, 2}, CGColor::black());
    storage.endEditing();
    storage.replace({4, 4}, {});
    // The two replacements come singly and in order; the two colourings, {1, 1} and {5, 2}, are
    // joined to {1, 6}, which also covers the gap between them. Removing four characters comes
    // next, followed by the colour that the observer itself set.
    EXPECT_THAT(told,
        ElementsAre(TextEdit{{0, 4}, 1, true}, TextEdit{{9, 5}, 0, true}, TextEdit{{1, 6}}, TextEdit{{4, 0}, -4, true},
            TextEdit{{0, 1}}));
}

TEST(LayoutManager, equalsAFreshOneAfterRandomEditsAndFolds)
{
    Chance chance;
    FoldsOnTrial folds;
    TextStorage storage;
    LayoutManager layout(storage);
    layout.setDelegate(&folds);
    const auto moving = storage.observeWillProcess([&](const TextEdit& edit) {
        std::erase_if(folds.hidden, [&](TextRange& range) {
            // Compared in the old text's offsets, so it has to be worked out before the range is
            // carried over on the next line. Mere contact at an end counts as touching.
            const bool isTouched = edit.range.start <= range.end() && range.start <= edit.oldRange().end();
            range = TextRange::between(edit.carried(range.start), edit.carried(range.end()));
            // A touched fold is opened, and its place in the new text has to be reported, or its
            // lines would stay joined.
            if (isTouched)
                layout.invalidateHidden(range);
            return isTouched;
        });
    });
    for (int step = 0; step < 2500; ++step) {
        const TextRange range = chance.range(storage.length(), step % 3 ? 12 : 30);
        const auto isNear = [&](TextRange other) { return other.start <= range.end() && range.start <= other.end(); };
        if (step % 3) {
            // Short texts get more pieces than long ones, which holds the length around a size
            // that can be laid out afresh in each step.
            storage.replace(range, chance.text(chance.below(storage.length() < 150 ? 9 : 3)));
        } else if (const auto near = std::ranges::find_if(folds.hidden, isNear); near != folds.hidden.end()) {
            // A copy, because erasing makes the iterator invalid while the range is still needed
            // to report the change.
            const TextRange opened = *near;
            folds.hidden.erase(near);
            layout.invalidateHidden(opened);
        } else if (!range.isEmpty()) {
            // Inserted behind those that start earlier, so the list stays sorted. As a range near
            // a fold opens that fold instead, hidden ranges never overlap or touch.
            folds.hidden.insert(std::ranges::upper_bound(folds.hidden, range.start, {}, &TextRange::start), range);
            layout.invalidateHidden(range);
        }

        TextStorage copy;
        LayoutManager fresh(copy);
        fresh.setDelegate(&folds);
        copy.setText(storage.text());
        const auto lines = layout.fragments(everything);
        ASSERT_EQ(lines, fresh.fragments(everything)) << "step " << step;
        for (qsizetype i = 0; i < storage.length(); ++i) {
            // A visible character must belong to exactly one line. A hidden one may lie within a
            // line's range but must have no box.
            const auto holders = std::ranges::count_if(lines, [i](auto& line) { return line.range.contains(i); });
            ASSERT_TRUE(layout.isHidden(i) ? layout.boxes({i, 1}).empty() : holders == 1) << "step " << step;
        }
    }
}

TEST(LayoutManager, joinsLinesAcrossHiddenBreaksAndOpensRoomBelowThem)
{
    FoldsOnTrial folds;
    TextOnTrial trial("f {\n  a\n} x\ng\nh\ni");
    LayoutManager& layout = trial.layout;
    // The first range hides the break after the brace through the break before the next brace, so
    // three paragraphs read "f {} x". The second hides the whole of "g" with its break, which
    // leaves no line for it.
    folds.hidden = {{3, 5}, {12, 2}};
    folds.roomAt = 9;
    layout.setDelegate(&folds);
    layout.invalidateHidden({0, 17});

    const auto lines = layout.fragments(everything);
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_EQ(lines[0].range, (TextRange{0, 12}));
    // The text itself takes 16 of this, as the caret below shows; the other 32 are the room opened
    // under the line.
    EXPECT_EQ(lines[0].rect.height(), 48);
    EXPECT_EQ(lines[1].range, (TextRange{14, 2}));
    EXPECT_EQ(layout.caretRect(8), (CGRect{5 + 3 * layout.spaceWidth(), 0, 0, 16}));
    // A point in the room below still belongs to the line above it. The third visible gap is
    // offset 8, behind the hidden part, and not 3 in front of it.
    EXPECT_EQ(layout.offsetAt({5 + 3.2 * layout.spaceWidth(), 40}), 8);
    EXPECT_FALSE(layout.fragmentAt(12));
    EXPECT_TRUE(layout.box({12, 1}).isEmpty());
    layout.setDelegate(nullptr);
}

TEST(LayoutManager, putsCaretsAtTheFrontOfRightToLeftText)
{
    TextOnTrial trial("ab \u05D0\u05D1\u05D2 cd\n\u05D0\u05D1\u05D2");
    LayoutManager& layout = trial.layout;
    const CGRect alef = layout.box({3, 1});
    // The front of a right-to-left letter is its right edge, so the caret before alef stands
    // there, and a click near its left edge gives the offset after it.
    EXPECT_EQ(layout.caretRect(3).minX(), alef.maxX());
    EXPECT_EQ(layout.offsetAt({alef.maxX() - 1, 8}), 3);
    EXPECT_EQ(layout.offsetAt({alef.minX() + 1, 8}), 4);
    // The range holds "b", a blank and alef. Alef is drawn at the far right of the Hebrew word, so
    // the selection falls into two pieces.
    EXPECT_EQ(layout.boxes({1, 3}).size(), 2u);

    EXPECT_NEAR(layout.caretRect(10).minX(), 395, 0.01);
    trial.view.setSelection({10, 0});
    // In a paragraph that runs to the left, the left key goes forward in the text, from 10 to 11.
    trial.press("Left");
    EXPECT_EQ(trial.view.caret(), 11);

    trial.press("End");
    for (const bool wraps : {false, true}) {
        trial.view.setWrapsLines(wraps);
        // Blanks at the end of this line run on to the left, where they could carry the caret out
        // of the view.
        trial.type(QString(30, ' '));
        const QRectF caret = trial.view.inputMethodQuery(Qt::ImCursorRectangle).toRectF();
        EXPECT_TRUE(QRectF(trial.view.rect()).contains(caret)) << "behind blanks";
        EXPECT_TRUE(wraps || layout.caretRect(trial.view.caret()).minX() >= 0);
    }
}

TEST(LayoutManager, shapesOnlyWhatShowsAndOneStretchOfALongLine)
{
    TextOnTrial trial(numberedLines(100'000));
    trial.view.setScrollOffset({0, 16 * 70'000});
    trial.view.layoutVisibleText();
    EXPECT_EQ(trial.layout.fragments(trial.view.visibleRect()).front().range,
        trial.view.storage().paragraphRange(trial.text().indexOf("line 70000\n")));
    EXPECT_LT(trial.layout.shapedCount(), 60);

    trial.view.setWrapsLines(false);
    // Each group is four units, an accented letter and a surrogate pair, so the one paragraph has
    // 100,000 units with many places where it must not be cut.
    trial.view.setText(QString("e\u0301\U0001F600").repeated(25'000));
    const auto before = trial.layout.fragments(everything);
    // Read after the whole text has been asked for, so that what is added later comes from the
    // edit alone.
    const qsizetype shaped = trial.layout.shapedCount();
    trial.view.insertText("abcd", TextRange{before[20].range.start + 8, 0});
    const auto after = trial.layout.fragments(everything);
    EXPECT_EQ(trial.layout.shapedCount(), shaped + 1);
    ASSERT_EQ(after.size(), before.size());
    // No stretch may begin inside a group, neither before an accent nor between the halves of a
    // pair.
    for (const LineFragment& line : after)
        EXPECT_EQ(trial.view.storage().characterRange(line.range.start).start, line.range.start);

    // Of 100,004 units 7,004 remain, few enough that the stretches have to be joined into one
    // again.
    trial.view.insertText({}, TextRange{3000, 93'000});
    EXPECT_EQ(trial.layout.fragments(everything).size(), 1u);
}
