/*
 * Looks up the source line of a slide by the slide's id. The entries are a plain array of
 * literals, which the first call of footnote turns into a hash; later calls read that same hash.
 * While it is built, each id is checked against those already in, so a repeated id is caught on
 * the first lookup, whichever slide was asked for. A slide without an entry is an ordinary case
 * and yields no value.
 */
#include "OrvaneModel/SlideFootnotes.h"

#include "Core/Fatal.h"

#include <QHash>

namespace Orvane {

namespace {

// Pairs of slide id and text. An id must match the one passed to footnote letter by letter, upper
// and lower case included: "pdf" finds its text, "PDF" would find none. When a slide gets a new
// id, its entry here has to follow, or the footnote vanishes without an error. The order of the
// entries has no effect on a lookup.
const std::pair<const char*, const char*> footnotes[] = {
    {"dots-1984",
        "Inside Macintosh, Volume I, the chapter on QuickDraw. The command prompt was drawn for this slide, in the "
        "style of the time."},
    {"bill",
        "The dates are those of the timeline: NeXT licenses Display PostScript in 1988, Apple buys NeXT in 1996, and "
        "Adobe stops developing the language in 1998."},
    {"pdf",
        "Adobe's own account of the history of PDF, for 1993. Apple's press release of March 2001, for the release of "
        "Mac OS X and its Quartz."},
    {"why-not-pay",
        "Two claims found in writing: by a technology site in January 2000, and by a developer in 1999. I found no "
        "word from anyone who made the decision."},
    {"windows",
        "Apple's press release on Mac OS X 10.2 Jaguar, for Quartz Extreme, and its press release on Mac OS X 10.3 "
        "Panther, for Exposé."},
    {"offscreen",
        "Apple's talks for developers from 2009 to 2020, on what a frame costs. Apple's reference for Core Animation, "
        "for shadowPath, cornerCurve and shouldRasterize."},
    {"ct",
        "Apple's Core Text Programming Guide. The outlines and their points are read from the font itself, while you "
        "are looking at them."},
    {"springs",
        "Apple's reference for UIKit and for Core Animation. WWDC 2018, session 803, Designing Fluid Interfaces. WWDC "
        "2023, Animate with springs."},
    {"graph",
        "The patent for the graph, which gives 3 June 2018 as its priority date. Apple's press release of 3 June 2019, "
        "for SwiftUI."},
    {"paradigm",
        "Apple's documentation of UIView and of SwiftUI's View, and the patent for the graph. The counts were measured "
        "on small examples."},
    {"property-lives",
        "Measured with small programs in SwiftUI and in AppKit: a border was set by hand, and the layer was inspected "
        "again after every change."},
    {"attribute-graph",
        "WWDC 2023, session 10156, and WWDC 2025, session 306. Whatever is marked as measured was measured on macOS "
        "27.2. The nodes are approximate."},
    {"swiftui-lineage",
        "US patent 8,130,226, filed on 4 August 2006, for the tree of layers. The patent for the graph, first filed on "
        "3 June 2018."},
    {"swiftui-recompute",
        "Apple's reference for Core Animation, for layers that draw only when they are marked. WWDC 2025, session 306, "
        "for what SwiftUI runs again."},
    {"example-code",
        "The same fade was measured on macOS 27 and on iOS 27. The calls in the listings are described in Apple's "
        "reference for each framework."},
    {"example-steps",
        "The steps marked as measured were measured on macOS 27 and on iOS 27. Apple's documentation for Xcode, for "
        "the render server."},
    {"example-cartoon-appkit-uikit",
        "Apple's documentation of Core Animation, for the render server. That the motion goes on without the main "
        "thread was measured."},
    {"example-cartoon-swiftui-mac",
        "Measured on macOS 27.0.1: the value of each frame is worked out on the main thread. Only the little workers "
        "are invented."},
    {"example-cartoon-swiftui-ios",
        "Measured on iOS 27, on simulators and on real devices: the motion stops with SwiftUI's own thread, and not "
        "with the main one."},
    {"who-runs-it",
        "Measured on macOS 27.0.1 and on iOS 27, in one run each. The dot on the right is drawn from the measurement "
        "on the Mac."},
    {"who-runs-it-devices",
        "Tested on an iPad Pro. In the first two clips the main thread is blocked. In the third, SwiftUI's own thread "
        "is stopped instead."},
    {"who-runs-it-control",
        "Tested on an iPad Pro and on an iPhone 17 Pro Max. With SwiftUI's own thread stopped, the dot waits 450 to "
        "483 ms on the one and 467 to 500 ms on the other."},
    {"why-callback",
        "Apple's reference for SwiftUI, CustomAnimation, for the callback and for shouldMerge. WWDC 2023, session "
        "10156, for the graph."},
    {"swiftui-harmony",
        "The four rules sum up this talk. They rest on Apple's talks for developers since 2009, and on what was "
        "measured for it."},
    {"all-along",
        "Apple's programming guides for Core Graphics, Core Image, Core Animation and Core Text. The four small "
        "pictures are drawn live."},
};

}

std::optional<QString> SlideFootnotes::footnote(const QString& slideID)
{
    // The lambda runs once, when control first gets here, and C++ makes other threads wait for it
    // to end. Afterwards the hash is const and only read. It owns QString copies of the literals,
    // decoded as UTF-8, so the é in the text on Exposé needs this file to stay in that encoding.
    static const QHash<QString, QString> table = [] {
        QHash<QString, QString> table;
        for (const auto& [id, text] : footnotes) {
            // Must come before the insertion: QHash::insert replaces the value of a key that is
            // already there, so of two entries with one id the later would win and the earlier
            // would be lost unnoticed.
            Platform::require(!table.contains(id), "a slide has two footnotes");
            table.insert(id, text);
        }
        return table;
    }();
    const auto found = table.find(slideID);
    // An unknown id ends up at end(), which must not be dereferenced, so it is turned into an
    // empty optional. The caller can thus tell a slide with no footnote from one with a text.
    return found == table.end() ? std::nullopt : std::optional(*found);
}

}
