/*
 * Checks how styled text is measured, broken into lines, aligned, truncated and mapped between
 * character offsets and places. Most tests build a StyledText, pass it to layoutText with a box
 * and read the lines, glyphs or x positions of the layout. Offsets count UTF-16 units, so
 * surrogate pairs and accents take part in several cases. Box widths are mostly taken from
 * lineWidth() of a sample string, so the cases need no fixed font measures.
 */
#include "Graphics/Typesetting/TextGlyphs.h"

#include <gtest/gtest.h>
#include <random>

using namespace Platform;

namespace {

// Stands for a box without a limit in that direction.
constexpr double any = std::numeric_limits<double>::infinity();
const Font plain = fontNamed("HelveticaNeue", 16);

StyledText styled(const QString& text, TextAlignment alignment = TextAlignment::left)
{
    return {text, plain, CGColor::black(), alignment};
}

/// The text of each line, blanks and breaks included, with a bar between lines.
std::string linesOf(const QString& text, const TextLayout& layout)
{
    // Cuts the lines out of the source text by their offsets, so a character that is skipped or
    // taken twice between lines shows up in the result.
    QStringList lines;
    for (const TextLayout::Line& line : layout.lines())
        lines += text.mid(line.start, line.length);
    return lines.join('|').toStdString();
}

TEST(Text, whatWasMeasuredIsWhatIsDrawn)
{
    const QStringList words{"a", "of", "layers", "well-known", "12,345", "→", "“quoted”", "Überlänge", "\n", "\t", "  ",
        "שלום", "e\u0301", "unbreakablyverylongword"};
    const QStringList fonts{"HelveticaNeue", "HelveticaNeue-Bold", "Menlo-Regular", "Didot", "System"};
    const double sizes[]{9, 10.496, 13.7, 24, 61.03};
    // The fixed seed repeats the same texts on each run, so a failing round can be found again.
    std::mt19937 random(7);
    const auto pick = [&](const auto& list) { return list[random() % std::size(list)]; };
    for (int round = 0; round < 2000; ++round) {
        StyledText text;
        // One to three differently styled parts are joined, so fonts, sizes and alignments change
        // inside one text.
        for (int styles = 1 + random() % 3; styles > 0; --styles) {
            QString part;
            for (int i = 0; i < 6; ++i)
                part += pick(words) + (random() % 4 ? " " : "");
            text.append({part, fontNamed(pick(fonts), pick(sizes)), CGColor::black(), TextAlignment(random() % 5)});
        }
        // Every third round has no limit; the others get a width from 20 to about 410. Dividing by
        // 77 makes most of them fractions, which is where rounding could go wrong.
        const double width = round % 3 ? 20 + random() % 30000 / 77.0 : any;
        const CGSize measured = measureText(text, width);
        // The measured size becomes the box itself. Were it too small by a hair, a word would wrap
        // or the last line would be left out, and end() would stop short of the text's length.
        const TextLayout layout = layoutText(text, measured);
        ASSERT_EQ(layout.end(), text.text().size()) << text.text().toStdString() << " at " << width;
        ASSERT_LE(layout.size().width, measured.width + 1e-5);
        // Measured sizes are already rounded up to whole numbers, so rounding them again changes
        // nothing.
        ASSERT_EQ(measured, CGSize(std::ceil(measured.width), std::ceil(measured.height)));
    }
}

TEST(Text, breaksLinesWhereReadersExpectIt)
{
    const struct {
        QString text;
        QString widestLine; ///< the box is as wide as this
        std::string lines;
    } cases[]{
        {"one two three", "one two", "one two |three"},
        {"one two   ", "one two", "one two   "},
        {"a well-known word", "a well-kn", "a well-|known |word"},
        {"abcdefgh ij", "abcde", "abcde|fgh ij"},
        {"one\ntwo\r\nthree\u2028four\n", "one two three", "one\n|two\r\n|three\u2028|four\n"},
        {"\n\nx", "x", "\n|\n|x"},
        {"", "x", ""},
    };
    // Blanks at a line's end may hang over: "one two   " stays whole in the width of "one two". A
    // hyphen allows a break behind it, and a word wider than the box is cut, as in "abcde|fgh ij".
    // "\r\n" counts as one break, and a break at the very end opens no further line.
    for (const auto& [text, widest, lines] : cases)
        EXPECT_EQ(linesOf(text, layoutText(styled(text), {lineWidth(widest, plain), any})), lines);
}

TEST(Text, leavesOutLinesThatDoNotFitWhole)
{
    const QString text = "one\ntwo\nthree";
    // n lines need n heights and n - 1 gaps. With one gap too few for three lines the third is
    // dropped whole, and a box lower than one line stays empty unless firstLineAlways is set.
    const double height = plain.lineHeight();
    const double gap = plain.lineGap();
    const struct {
        double height;
        bool firstLineAlways;
        std::string lines;
    } cases[]{
        {3 * height + 2 * gap, false, "one\n|two\n|three"},
        {3 * height + gap, false, "one\n|two\n"},
        {height - 1, false, ""},
        {height - 1, true, "one\n"},
    };
    for (const auto& [room, firstLineAlways, lines] : cases)
        EXPECT_EQ(linesOf(text, layoutText(styled(text), {any, room}, 0, firstLineAlways)), lines) << room;

    // end() is where the next page goes on: the first takes "one" and "two", and a layout started
    // at that offset holds "three".
    const TextLayout page = layoutText(styled(text), {any, 2 * height + gap});
    EXPECT_EQ(linesOf(text, layoutText(styled(text), {any, any}, page.end())), "three");
}

TEST(Text, alignsWithoutTheBlanksAtTheEnds)
{
    const QString text = "one two three four";
    // The box has room for "one two thr", so "three" moves to the second line. `free` is what the
    // first line leaves over when its trailing blank is not counted; right alignment shifts by all
    // of it, centring by half.
    const double width = lineWidth("one two thr", plain);
    const double free = width - lineWidth("one two", plain);
    const std::tuple<TextAlignment, double, double> cases[]{
        {TextAlignment::left, 0, width - free},
        {TextAlignment::right, free, width - free},
        {TextAlignment::center, free / 2, width - free},
        {TextAlignment::justified, 0, width},
        {TextAlignment::natural, 0, width - free},
    };
    for (const auto& [alignment, x, lineWidth] : cases) {
        const TextLayout layout = layoutText(styled(text, alignment), {width, any});
        EXPECT_NEAR(layout.lines()[0].x, x, 1e-6) << int(alignment);
        EXPECT_NEAR(layout.lines()[0].width, lineWidth, 1e-6) << int(alignment);
        EXPECT_LT(layout.lines()[1].width, width - 1) << "the last line is not stretched";
    }
    // Natural alignment puts Hebrew on the right, and the blank at its end must not hold the
    // letters off the edge.
    const TextLayout hebrew = layoutText(styled("שלום ", TextAlignment::natural), {width, any});
    EXPECT_NEAR(hebrew.lines()[0].x + hebrew.lines()[0].width, width, 1e-6);
}

TEST(Text, colouringChangesNoPlaceAndKeepsEachLetter)
{
    const QString text = "office AVATAR";
    StyledText colored = styled(text);
    // Every second character is red, so the 13 characters form 13 runs of one each. Letters that a
    // font would join have to come apart, while the total width stays that of the uncoloured line.
    for (int i = 0; i < text.size(); i += 2)
        colored.setColor(i, 1, CGColor::rgb(1, 0, 0));
    const TextLayout layout = layoutText(colored, {any, any});
    EXPECT_EQ(layout.glyphs().runs().size(), std::size_t(text.size()));
    EXPECT_NEAR(layout.size().width, lineWidth(text, plain), 1e-9);
}

TEST(Text, findsOffsetsOnlyBetweenWholeCharacters)
{
    const QString text = QString::fromUtf8("a😀e\u0301x");
    const TextLayout layout = layoutText(styled(text), {any, any});
    // The units are a at 0, the emoji at 1 and 2, e at 3, its accent at 4 and x at 5. Offsets 2
    // and 4 fall inside a character and snap back to its start.
    EXPECT_EQ(layout.xOf(0, 2), layout.xOf(0, 1)) << "inside the surrogate pair";
    EXPECT_EQ(layout.xOf(0, 4), layout.xOf(0, 3)) << "between the letter and its accent";
    std::vector<qsizetype> offsets;
    // Walks across the line from before its start to past its end and notes each change of offset.
    // Each offset found also has to lead back to itself through xOf.
    for (double x = -5; x < layout.size().width + 5; ++x) {
        const qsizetype offset = layout.offsetAt({x, 3});
        if (offsets.empty() || offsets.back() != offset)
            offsets.push_back(offset);
        EXPECT_EQ(layout.offsetAt({layout.xOf(0, offset), 3}), offset);
    }
    EXPECT_EQ(offsets, (std::vector<qsizetype>{0, 1, 3, 5, 6}));
}

TEST(Text, rightToLeftWordsStandInTheirOrder)
{
    const QString text = QString::fromUtf8("ab שלום cd");
    const TextLayout layout = layoutText(styled(text), {any, any});
    // Offsets 3 to 6 are the Hebrew letters. They are stored in reading order but drawn from right
    // to left, while the words around them keep the order of a left-to-right line.
    EXPECT_GT(layout.xOf(0, 3), layout.xOf(0, 6)) << "the first Hebrew letter stands right of the last";
    EXPECT_GT(layout.xOf(0, 8), layout.xOf(0, 3)) << "the English word behind it comes last";
}

TEST(Text, standInFontsDrawWhatAFontLacksWithoutTallerLines)
{
    for (const char* name :
        {"HelveticaNeue", "Helvetica", "Didot-Bold", "Baskerville-Italic", "AvenirNextCondensed-Heavy"}) {
        const Font font = fontNamed(name, 20);
        const TextLayout layout = layoutText({QString::fromUtf8("x→✓★⌘🂡𝄞"), font, CGColor::black()}, {any, any});
        EXPECT_NEAR(layout.size().height, font.lineHeight(), 1e-9);
        // Glyph 0 is the one a font shows for characters it lacks.
        for (const TextGlyph& glyph : layout.glyphs().glyphs)
            EXPECT_NE(glyph.number, 0u) << name << " shows an empty box";
    }
}

TEST(Text, restylingSplitsAndJoinsRuns)
{
    StyledText text = styled("abcdef");
    text.setColor(2, 2, CGColor::white());
    // Ranges are cut to the text: from -3 for 100 covers everything and melts the runs into one,
    // whereas 6 for 1 starts at the end and changes nothing.
    text.setColor(-3, 100, CGColor::white());
    EXPECT_EQ(text.runs().size(), 1u);
    text.setColor(4, 99, CGColor::black());
    text.setColor(6, 1, CGColor::white());
    ASSERT_EQ(text.runs().size(), 2u);
    EXPECT_EQ(text.runs()[1].start, 4);
    // The appended text has the style of the last run and joins it, so there are still two.
    text.append(styled("more"));
    EXPECT_EQ(text.runs().size(), 2u);
}

TEST(Text, aParagraphSaysWhereItsTabsStopAndWhichWayItRuns)
{
    const auto set = [](const QString& text, const ParagraphStyle& style) {
        return layoutText({text, {.font = plain}, style}, {200, any});
    };
    // Stops lie at 40 and 80; offset 4 is the c behind the second tab.
    EXPECT_EQ(set("a\tb\tc", {.tabInterval = 40}).xOf(0, 4), 80);

    const TextLayout turned
        = set("ab!", {.alignment = TextAlignment::natural, .direction = TextDirection::rightToLeft});
    EXPECT_DOUBLE_EQ(turned.lines()[0].x + turned.lines()[0].width, 200);
    EXPECT_LT(turned.xOf(0, 2), turned.xOf(0, 1)) << "the mark stands at the end of the line, on the left";
    // A given direction overrules the letters, so the Hebrew word stands on the left. With none
    // given the first letter decides, and the same text runs from the right.
    const TextLayout kept = set("שלום ab", {.direction = TextDirection::leftToRight});
    EXPECT_LT(kept.xOf(0, 0), kept.xOf(0, 5));
    EXPECT_GT(set("שלום ab", {}).xOf(0, 0), set("שלום ab", {}).xOf(0, 5));
}

TEST(Text, aTruncatedLineEndsInAnEllipsis)
{
    const std::tuple<QString, QString, QString> cases[]{
        {"two words", "two words", "two words"},
        {"two words", "two wo…", "two wo…"},
        {"two words", "two …", "two…"},
        {"two\nwords", "two words", "two…"},
        {"ae\u0301e\u0301e\u0301e\u0301", "ae\u0301…", "ae\u0301…"},
        {"two words", "…", "…"},
        {"two words", ".", ""},
    };
    // The room is the width of the second string. A blank before the ellipsis is dropped, only the
    // first line of a text is kept, an accent stays with its letter, and where not even the
    // ellipsis fits nothing is left.
    for (const auto& [text, room, expected] : cases)
        EXPECT_EQ(truncated(styled(text), lineWidth(room, plain)).text().toStdString(), expected.toStdString());

    StyledText colored = styled("two words");
    colored.setColor(4, 5, CGColor::white());
    // The cut removes the white word, and the ellipsis takes the style of "two", which leaves a
    // single run.
    EXPECT_EQ(truncated(colored, lineWidth("two …", plain)).runs().size(), 1u) << "the colour went with its word";
}

TEST(Text, peoplesOwnTextFallsBackOnTheDesktopsFonts)
{
    const auto glyphsOf = [](const QString& text, bool usesDesktopFonts) {
        const Font font{.name = "SystemMono", .size = 13, .usesDesktopFonts = usesDesktopFonts};
        return layoutText({text, font, CGColor::black()}, {any, any}).glyphs();
    };
    // Counts the glyphs numbered 0, the empty boxes of missing characters.
    const auto boxes
        = [](const TextLayout::Glyphs& text) { return std::ranges::count(text.glyphs, 0u, &TextGlyph::number); };
    for (const QString text : {"漢字", "かな", "한글", "हिन्दी", "ไทย", "🥲"}) {
        EXPECT_EQ(boxes(glyphsOf(text, true)), 0) << text.toStdString();
        EXPECT_GT(boxes(glyphsOf(text, false)), 0) << text.toStdString();
    }
    for (const QString emoji : {"☕", "❤️", "👍🏽", "👩‍👩‍👧", "🇳🇴", "1️⃣"}) {
        const auto text = glyphsOf(emoji, true);
        // A family, a flag or a skin tone is made of several code points but has to form one
        // cluster, or its parts would be drawn side by side.
        ASSERT_EQ(text.clusters.size(), 1u) << emoji.toStdString();
        EXPECT_TRUE(text.clusters[0].face->isColored()) << emoji.toStdString();
    }
    // Without the variation selector that the heart in the list above carries, it is ordinary text
    // and keeps the text colour.
    EXPECT_FALSE(glyphsOf("❤", true).clusters[0].face->isColored());
}

}
