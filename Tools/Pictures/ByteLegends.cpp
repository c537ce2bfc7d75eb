/*
 * Draws the colour keys for three pictures of bytes. Each public function only puts together a
 * title and a list of entries; legend() does all the drawing, in two columns whose rows follow
 * from the number of entries. The two message keys share one list, so a change to it shows in
 * both.
 */
#include "Stills.h"

namespace Pictures {

namespace {

// The colours have no fixed meaning across the keys: teal marks a record's flags in one and a
// reference in another.
constexpr CGColor violet = CGColor::hex(0x7d55e6);
constexpr CGColor lilac = CGColor::hex(0xc4aef7);
constexpr CGColor amber = CGColor::hex(0xf2a72e);
constexpr CGColor paleYellow = CGColor::hex(0xf8e9a1);
constexpr CGColor grey = CGColor::hex(0x8e929c);
constexpr CGColor teal = CGColor::hex(0x24b8ad);
constexpr CGColor coral = CGColor::hex(0xfa6e5e);
constexpr CGColor peach = CGColor::hex(0xfcc2a0);
constexpr CGColor dark = CGColor::hex(0x101116);

// Several colours may share one meaning; their swatches stand side by side in the given order.
struct Entry {
    std::vector<CGColor> colors;
    QString meaning;
};

const std::vector<Entry> messageEntries{
    {{amber, paleYellow}, "Times"},
    {{coral}, "Marker 0x21"},
    {{peach}, "Commit counter"},
    {{lilac}, "A last double"},
};

CGImage legend(const QString& title, const std::vector<Entry>& entries)
{
    return Pen::picture({1800, 560}, [&](Pen& pen) {
        constexpr double swatch = 72;
        constexpr double pitch = 84;
        pen.fill(pen.sheet, CGColor::hex(0x22242e), 28);
        pen.write(title, {70, 80}, {.size = 56, .color = CGColor::white(), .face = Face::bold});
        // Rounds up, so 5 entries get 3 rows. The 300 points of height hold 4 rows of swatches 72
        // high, so more than 8 entries would overlap.
        const int rows = int(entries.size() + 1) / 2;
        for (int i = 0; i < std::ssize(entries); ++i) {
            const CGRect place = cell({70, 145, 1660, 300}, i, 2, rows);
            double x = place.minX();
            for (const CGColor& color : entries[i].colors) {
                const CGPath square = CGPath::roundedRect({x, place.midY() - swatch / 2, swatch, swatch}, 12);
                pen.fill(square, color);
                pen.stroke(square, CGColor::white(0.3), 2);
                // Leaves 12 points between swatches and moves the text along with them: after four
                // colours x has grown by 336, and the meaning starts 16 further on.
                x += pitch;
            }
            pen.write(entries[i].meaning, {x + 16, place.midY()}, {48, CGColor::gray(0.92)});
        }
        // The slide's captions speak of real bytes, and nobody should take this for them.
        pen.write("Only a key to the colours. The real bytes are not shown here.", {70, 496},
            {.size = 48, .color = CGColor::white(), .face = Face::bold});
        pen.write(drawingMark, {1730, 80}, {44, CGColor::hex(0xaeb2c0), flushRight});
    });
}

}

CGImage sharedMemoryLegend()
{
    return legend("The shared memory",
        {{{violet, lilac, amber, grey}, "The header"}, {{teal}, "A record's flags"},
            {{coral}, "Its value, the animated opacity"}, {{dark}, "Zeros"}});
}

CGImage shortMessageLegend()
{
    return legend("The message of 72 bytes", messageEntries);
}

CGImage longMessageLegend()
{
    // A copy, since the short message uses the shared list without the extra entry.
    std::vector<Entry> entries = messageEntries;
    // Put in front, so it takes the first place, and the key grows from 2 rows to 3.
    entries.insert(entries.begin(), {{teal}, "Reference to the shared memory"});
    return legend("The message of 84 bytes", entries);
}

}
