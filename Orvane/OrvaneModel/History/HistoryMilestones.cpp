/*
 * Holds the table of events behind the history chart. It is built once, on the first call, and
 * handed out by reference from then on. milestonesInPeriod works on a copy and drops the rows of
 * other periods, so the order written here is also the order within a chapter.
 */
#include "OrvaneModel/History/History.h"

namespace Orvane {

// The reference points to a constant static, so callers may keep it while the program runs, and
// must copy the list to filter or change it.
const std::vector<HistoryMilestone>& HistoryTimeline::milestones()
{
    using enum Period;
    // Nothing sorts these rows, so a new one has to be put at its date by hand. Empty braces leave
    // out the month or the day, and decimalYear then takes a middle: May 1998 lies at 1998 + (14 /
    // 31 + 4) / 12 = 1998.371, and a bare 1984 at 1984.5. The period is written out and not
    // derived from the date, so a row whose date moves needs its period compared with span. The
    // first row of the graph period carries the date of graphStart, where that span begins.
    static const std::vector<HistoryMilestone> all{
        {1984, {}, {}, "Macintosh: QuickDraw, pixels and integers", dots,
            "Inside Macintosh, Volume I, the chapter on QuickDraw."},

        {1988, {}, {}, "Display PostScript, NeXT first to license it", curves,
            "The introduction of the NeXT Computer, October 1988."},
        {1993, {}, {}, "Adobe Acrobat and the PDF format", curves, "Adobe's own account of the history of PDF."},
        {1996, {}, {}, "Apple buys NeXT", curves, "Apple's press release on NeXT, December 1996."},
        {1998, 5, {}, "Adobe ceases Display PostScript", curves, "Only the month is known: May 1998."},
        {1999, 5, 10, "Quartz shown", curves, "Apple's announcements at WWDC 1999."},

        {2000, 9, 13, "Mac OS X Public Beta", glass, "Apple's press release of that day."},
        {2001, 3, 24, "Mac OS X 10.0", glass, "Apple's press release on Mac OS X, March 2001."},
        {2002, {}, {}, "Quartz Extreme, in Jaguar", glass, "Apple's press release on Mac OS X 10.2 Jaguar."},
        {2005, {}, {}, "Tiger: Core Image", glass, "Apple's press release on Mac OS X 10.4 Tiger."},

        {2006, 8, 4, "Core Animation patent filed", layers, "US patent 8,130,226, its first page."},
        {2007, 6, 29, "iPhone on sale", layers, "Apple's press release on the iPhone, June 2007."},
        {2007, 10, {}, "Mac OS X Leopard", layers, "Apple's press release on Mac OS X 10.5 Leopard."},
        {2008, 3, 6, "iPhone SDK announced", layers, "Apple's press release of that day."},
        {2012, {}, {}, "High resolution on the Mac, layer-backed views", layers,
            "The sessions of WWDC 2012 on high resolution and on layer-backed views."},

        {2013, {}, {}, "iOS 7: springs in UIKit", motion, "Apple's reference for UIKit: view animations."},
        {2014, {}, {}, "UIKit animations additive by default, iOS 8", motion,
            "WWDC 2014, Building Interruptible and Responsive Interactions."},
        {2015, {}, {}, "CASpringAnimation, iOS 9", motion, "Apple's reference for Core Animation."},
        {2016, {}, {}, "Interruptible animations, springs included, iOS 10", motion,
            "Apple's reference for UIKit: UIViewPropertyAnimator."},

        {2018, 6, 3, "Provisional patent for the graph", graph,
            "The patent itself: it gives this day as its priority date."},
        {2018, 6, {}, "Designing Fluid Interfaces, WWDC 2018 session 803", graph, "The session itself."},
        {2019, 6, 3, "SwiftUI announced", graph, "Apple's press release of that day."},
        {2023, {}, {}, "Springs with two numbers: duration and bounce", graph, "WWDC 2023, Animate with springs."},
        {2025, {}, {}, "Liquid Glass", graph, "Apple's press release at WWDC 2025."},
    };
    return all;
}

}
