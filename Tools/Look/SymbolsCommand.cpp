/*
 * Draws each symbol at two sizes with its name, once in light colours and once in dark, and saves
 * the result as a PNG. One drawing function runs through the same list for both halves, so a
 * symbol has the same place in each.
 */
#include "Command.h"

#include "Views/SymbolDrawings.h"

using namespace Platform;

void symbolsCommand(const QStringList& arguments)
{
    QCommandLineParser parser;
    parser.addOption({"scale", "", "N", "1"});
    readArguments(parser, arguments, 1, 1);
    const auto all = drawSymbols();
    constexpr int columns = 6;
    constexpr CGSize cell{170, 56};
    // The whole-number division rounds up before the multiplication: 20 symbols need 4 rows, or
    // 224 points.
    const double height = (all.size() + columns - 1) / columns * cell.height;
    const auto draw = [&](CGContext& context) {
        for (const bool isDark : {false, true}) {
            const CGColor paper = CGColor::hex(isDark ? 0x1d2026 : 0xf1f2f4);
            const CGColor ink = CGColor::hex(isDark ? 0xf1f2f4 : 0x23262b);
            // Heights count upwards, so the light half, whose top is at twice the height, lies
            // above the dark one.
            const double top = isDark ? height : 2 * height;
            context.setFill(paper);
            context.fill(CGRect(0, top - height, columns * cell.width, height));
            int i = 0;
            for (const auto& [name, symbol] : all) {
                const CGPoint corner{i % columns * cell.width, top - (i / columns + 1) * cell.height};
                // Both sizes are centred 36 points above the bottom of the cell, 28 + 8 and 20 +
                // 16, which leaves the space below for the name.
                symbol.draw(context, {corner.x + 12, corner.y + 28, 16, 16}, ink);
                symbol.draw(context, {corner.x + 44, corner.y + 20, 32, 32}, ink);
                context.draw(
                    StyledText(name, fontNamed(Platform::Face::system, 8), ink), {corner.x + 12, corner.y + 8});
                ++i;
            }
        }
    };
    savePicture(CGContext::picture({columns * cell.width, 2 * height}, parser.value("scale").toDouble(), draw).pixels(),
        parser.positionalArguments().first());
}
