#include "Layers/Frames/KeptStrokes.h"

#include <QCache>
#include <mutex>

namespace Platform {

namespace {

struct Stroke {
    CGPath path; ///< held, so that no other takes its identity
    LineStyle style;
    double start;
    double end;
    CGPath area{};
    std::uint64_t frame = 0; ///< that used it last

    /// One entry for a path at each width: a line that grows, or whose dashes run, replaces itself.
    std::pair<const void*, double> key() const { return {path.identity(), style.width}; }
    qsizetype bytes() const { return 400 + 48 * qsizetype(path.count() + area.count()); }
};

/// One of several, so that the threads that build a frame seldom wait for each other.
class Shelf {
public:
    static constexpr int count = 32;

    std::optional<CGPath> find(const Stroke& wanted)
    {
        const std::scoped_lock lock(m_mutex);
        Stroke* const kept = m_known.object(wanted.key());
        if (!kept || kept->start != wanted.start || kept->end != wanted.end || kept->style != wanted.style)
            return {};
        use(*kept);
        return kept->area;
    }

    void keep(Stroke stroke)
    {
        const std::scoped_lock lock(m_mutex);
        use(stroke);
        m_known.insert(stroke.key(), new Stroke(stroke), stroke.bytes());
    }

    void beginFrame()
    {
        const std::scoped_lock lock(m_mutex);
        ++m_frame;
        m_used = 0;
        m_known.setMaxCost(std::max(leastRoom, m_known.maxCost() - m_known.maxCost() / 64));
    }

private:
    static constexpr qsizetype leastRoom = (24 << 20) / count, mostRoom = (512 << 20) / count; // bytes

    void use(Stroke& stroke)
    {
        if (std::exchange(stroke.frame, m_frame) != m_frame)
            m_used += stroke.bytes();
        if (const qsizetype room = std::min(2 * m_used, mostRoom); room > m_known.maxCost())
            m_known.setMaxCost(room);
    }

    std::mutex m_mutex;
    QCache<std::pair<const void*, double>, Stroke> m_known{leastRoom};
    std::uint64_t m_frame = 1;
    qsizetype m_used = 0; ///< in this frame
};

std::array<Shelf, Shelf::count> shelves;

}

CGPath strokedArea(const CGPath& path, const LineStyle& style, double start, double end)
{
    Stroke stroke{path, style, start, end};
    Shelf& shelf = shelves[qHash(path.identity(), 1) % Shelf::count];
    if (const std::optional<CGPath> area = shelf.find(stroke))
        return *area;
    stroke.area = (start <= 0 && end >= 1 ? path : path.trimmed(start, end)).stroked(style);
    shelf.keep(stroke);
    return stroke.area;
}

void beginFrameOfStrokes()
{
    std::ranges::for_each(shelves, &Shelf::beginFrame);
}

}
