/*
 * Joins lists of glyph paths and hashes glyphs by the same parts that their comparison reads, so
 * equal glyphs hash alike.
 */
#include "BrovikIconsModel/File/Glyph.h"

namespace BrovikKit::Icons::File {

std::vector<Glyph::Path> operator+(std::vector<Glyph::Path> first, const std::vector<Glyph::Path>& then)
{
    first.insert(first.end(), then.begin(), then.end());
    return first;
}

std::size_t qHash(const Glyph::Path& path, std::size_t seed)
{
    seed = qHashMulti(seed, path.outline.count(), path.isFilled);
    for (std::size_t i = 0; i < path.outline.count(); ++i) {
        const CGPath::Element element = path.outline.element(i);
        seed = qHashMulti(seed, int(element.verb));
        for (const CGPoint& point : element.points)
            seed = qHashMulti(seed, point.x, point.y);
    }
    return seed;
}

std::size_t qHash(const Glyph& glyph, std::size_t seed)
{
    // Whether there is a symbol is mixed in separately, as value_or turns none into an ordinary
    // string.
    seed = qHashMulti(seed, glyph.lineWidth, glyph.symbol.has_value(), glyph.symbol.value_or(QString()));
    return qHashRange(glyph.paths.begin(), glyph.paths.end(), seed);
}

}
