/*
 * Lays the samples of all chapters out on one large layer, in rows of equal cells.
 * makeSampleSheet() collects the chapters, derives the size of the sheet from the number of
 * samples, and then places a cell for each. cell() makes the card with its texts and runs the
 * sample's `build` on an empty stage. Chapters follow each other without a break, so one may begin
 * in the middle of a row.
 */
#include "Samples/SampleSheet.h"

#include "Samples/Pieces.h"

using namespace Pieces;

namespace {

constexpr int columns = 8;
constexpr double margin = 24;
constexpr double gap = 14;
constexpr double padding = 10;
// 300 by 224 points. The 74 above the stage's own height hold title and rule, and cell() counts on
// them: the stage ends at 154, the rule begins at 158 and the title at 198.
constexpr CGSize cellSize{stageSize.width + 2 * padding, stageSize.height + 74};
constexpr double headline = 40;
constexpr double chapterLine = 26; ///< above each row, for the chapters that begin in it

struct Chapter {
    QString title;
    std::vector<Sample> samples;
};

CALayerPtr cell(const Sample& sample, CGPoint origin)
{
    auto card = box({origin, cellSize}, CGColor::white());
    card->setCornerRadius(6);
    card->setBorder(1, CGColor::hex(0xdcdfe4));
    const double width = cellSize.width - 2 * padding;
    card->addSublayer(label(sample.title, {padding, cellSize.height - 26, width, 18}, 13, ink,
        Platform::TextAlignment::left, Platform::Face::systemSemibold));
    card->addSublayer(label(sample.rule, {padding, cellSize.height - 66, width, 40}, 9.5, CGColor::hex(0x5d636d)));
    auto stage = box({{padding, 4}, stageSize}, {});
    // The stage has no parent yet while it is filled, so a scene can rely on nothing outside it.
    sample.build(*stage);
    card->addSublayer(stage);
    return card;
}

}

CALayerPtr makeSampleSheet()
{
    const Chapter chapters[] = {
        {"The tree", treeSamples()},
        {"Pictures and gradients", pictureSamples()},
        {"Shapes and copies", shapeSamples()},
        {"Particles", particleSamples()},
        {"Text and symbols", textSamples()},
        {"Motion", motionSamples()},
        {"Changes", changeSamples()},
        {"All together", togetherSamples()},
    };
    int count = 0;
    for (const Chapter& chapter : chapters)
        count += int(chapter.samples.size());
    // Rounds up: 40 samples need 5 rows, 41 need 6.
    const int rows = (count + columns - 1) / columns;
    const CGSize place{cellSize.width + gap, cellSize.height + chapterLine};
    // `place` includes the gap after a cell. The last column has none, so one gap is taken off: 48
    // - 14 + 8 * 314 = 2546.
    const CGSize size{2 * margin - gap + columns * place.width, 2 * margin + headline + rows * place.height};

    auto sheet = box({{}, size}, CGColor::hex(0xeef0f3));
    sheet->addSublayer(label("What layers do", {margin, size.height - margin - 36, 900, 36}, 26, ink,
        Platform::TextAlignment::left, Platform::Face::bold));
    int index = 0;
    for (const Chapter& chapter : chapters) {
        for (const Sample& sample : chapter.samples) {
            // y runs up, so rows are counted down from the top. The first chapter has 11 samples,
            // so the next begins at index 11, column 3 of the second row, x = 24 + 3 * 314 = 966.
            // The last row ends up exactly one margin above the bottom.
            const CGPoint origin{margin + index % columns * place.width,
                size.height - margin - headline - (index / columns + 1) * place.height};
            // Comparing addresses works because both loops go by reference. A chapter without
            // samples never gets here and leaves no title.
            if (&sample == &chapter.samples.front()) {
                sheet->addSublayer(label(chapter.title, {origin.x, origin.y + cellSize.height, cellSize.width, 20}, 15,
                    blue, Platform::TextAlignment::left, Platform::Face::medium));
            }
            sheet->addSublayer(cell(sample, origin));
            ++index;
        }
    }
    return sheet;
}
