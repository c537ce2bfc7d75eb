#include "Layers/Frames/KeptStrokes.h"

#include <QCache>

namespace Platform {

namespace {

struct Stroke {
    CGPath path; ///< held, so that no other takes its identity
    LineStyle style;
    double start;
    double end;
    CGPath area;
};

}

CGPath strokedArea(const CGPath& path, const LineStyle& style, double start, double end)
{
    constexpr qsizetype mostBytes = 24 << 20, bytesOfEntry = 400, bytesOfElement = 48;
    // One entry for a path at each width: a line that grows, or whose dashes run, replaces itself.
    thread_local QCache<std::pair<const void*, double>, Stroke> known(mostBytes);
    const std::pair key(path.identity(), style.width);
    const Stroke* const kept = known.object(key);
    if (kept && kept->start == start && kept->end == end && kept->style == style)
        return kept->area;
    const CGPath area = (start <= 0 && end >= 1 ? path : path.trimmed(start, end)).stroked(style);
    known.insert(key, new Stroke{path, style, start, end, area},
        bytesOfEntry + qsizetype(path.count() + area.count()) * bytesOfElement);
    return area;
}

}
