/*
 * Keeps the words and year spans of the chapters in one compile-time table. The four public
 * lookups all go through chapter, which uses the value of the enum as the index.
 */
#include "OrvaneModel/Period.h"

namespace Orvane {

namespace {

struct Chapter {
    const char* title;
    const char* years;
    PeriodSpan span;
    const char* summary;
};

// Rows must stand in the order of Period: glass has the value 2 and picks the third row. Each span
// starts where the one before it ends, so a moved border has to be changed in two rows.
constexpr Chapter chapters[] = {
    {"Dots", "1984 to 1987", {1984, 1988}, "QuickDraw: pixels, integers, little color."},
    {"Curves", "1988 to 1999", {1988, 2000},
        "PostScript and PDF: shapes described independently of the size of the window."},
    {"Glass", "2000 to 2005", {2000, 2006}, "Aqua and the compositor: windows you can see through."},
    {"Layers", "2006 to 2012", {2006, 2013},
        "Core Animation and the iPhone: a tree of layers, walked sixty times a second."},
    {"Motion", "2013 to 2018", {2013, graphStart},
        "Springs and flat design: motion that continues from the speed of the finger."},
    {"Graph", "2018 onward", {graphStart, 2027}, "SwiftUI: not a tree of views, a graph."},
};

const Chapter& chapter(Period period)
{
    // The period must be one of the enumerators, as the index is used as it comes.
    // HistoryWindow::forPosition checks for 1 to 6 before it casts.
    return chapters[int(period)];
}

}

QString title(Period period)
{
    return chapter(period).title;
}
QString years(Period period)
{
    return chapter(period).years;
}
QString summary(Period period)
{
    return chapter(period).summary;
}
PeriodSpan span(Period period)
{
    return chapter(period).span;
}

}
