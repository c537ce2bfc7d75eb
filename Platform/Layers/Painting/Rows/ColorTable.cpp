/*
 * Turns gradients into tables of premultiplied pixels and keeps recent ones for reuse. A lookup by
 * gradient and tint either finds a table or makes one, all under one lock, so threads asking for
 * the same gradient do not build it twice.
 */
#include "Layers/Painting/Rows/ColorTable.h"

#include <QCache>
#include <QMutex>

namespace Platform {

namespace {

struct Key {
    CGGradient gradient;
    CGColor tint;

    bool operator==(const Key&) const = default;
};

// Leaves out the locations: gradients that differ only there share a hash, and the comparison
// tells them apart.
std::size_t qHash(const Key& key, std::size_t seed)
{
    const auto add = [&seed](const CGColor& c) { seed = qHashMulti(seed, c.red, c.green, c.blue, c.alpha); };
    add(key.tint);
    std::ranges::for_each(key.gradient.colors, add);
    return seed;
}

std::shared_ptr<const ColorTable> makeTable(const Key& key)
{
    const auto& [gradient, tint] = key;
    constexpr int count = 1024;
    const std::vector<double> places = gradient.resolvedLocations();
    auto table = std::make_shared<ColorTable>(count);
    std::size_t next = 0;
    for (int i = 0; i < count; ++i) {
        const double place = double(i) / (count - 1);
        // Passes every stop up to this place, so the next one lies truly beyond it and the
        // division below is never by zero, even where two stops coincide.
        while (next < places.size() && places[next] <= place)
            ++next;
        CGColor color = gradient.colors[next == 0 ? 0 : next - 1];
        if (next > 0 && next < places.size())
            color = color.mixed(gradient.colors[next], (place - places[next - 1]) / (places[next] - places[next - 1]));
        (*table)[i] = pixelOf(CGColor::rgb(
            color.red * tint.red, color.green * tint.green, color.blue * tint.blue, color.alpha * tint.alpha));
    }
    return table;
}

}

std::shared_ptr<const ColorTable> colorTable(const CGGradient& gradient, const CGColor& tint)
{
    constexpr int mostTables = 256;
    static QMutex mutex;
    static QCache<Key, std::shared_ptr<const ColorTable>> known(mostTables);

    const Key key{gradient, tint};
    const QMutexLocker lock(&mutex);
    if (const auto* table = known.object(key))
        return *table;
    const auto table = makeTable(key);
    // The cache may drop its pointer later; callers still holding the table keep it alive.
    known.insert(key, new std::shared_ptr<const ColorTable>(table));
    return table;
}

QRgb pixelOf(const CGColor& color)
{
    // Rounds to the nearest: red 1 at alpha 0.5 gives 128 for both.
    const auto byte = [](double part) { return int(std::clamp(part, 0.0, 1.0) * 255 + 0.5); };
    const double alpha = std::clamp(color.alpha, 0.0, 1.0);
    return qRgba(byte(color.red * alpha), byte(color.green * alpha), byte(color.blue * alpha), byte(alpha));
}

}
