#include "Filters/FilterRecipe.h"
#include "Filters/Pixels.h"

#include <array>

/// The filters that lead from the input picture, at time 0, to the target, at time 1.
namespace Platform {

/// Fills the rows of a picture that shows parts of both; see `pictureByRows`.
template <typename Fill> static QImage transition(const FilterInputs& inputs, Fill fill)
{
    const bool targetIsOpaque = inputs.target.format() == QImage::Format_RGB32;
    return pictureByRows(targetIsOpaque ? inputs.image : inputs.target, // with transparency if one of them has it
        [&](int y, QRgb* row) { fill(y, row, rowOf(inputs.image, y), rowOf(inputs.target, y)); });
}

/// In 256ths.
static unsigned share(float part)
{
    return unsigned(256 * part + 0.5f);
}

/// Adds white light, in 256ths.
static QRgb lit(QRgb color, unsigned light)
{
    return mixed(color, 0xFFFFFFFF, light);
}

QImage dissolveTransition(const FilterInputs& inputs)
{
    const unsigned part = share(inputs.time());
    return transition(inputs, [&, width = inputs.image.width()](int, QRgb* row, const QRgb* from, const QRgb* to) {
        for (int x = 0; x < width; ++x)
            row[x] = mixed(from[x], to[x], part);
    });
}

/// Soft-edged, as if wiped with a hand from right to left.
QImage swipeTransition(const FilterInputs& inputs)
{
    const CGRect extent = inputs.extent();
    const double softness = 0.35 * extent.width();
    const double edge = extent.maxX() - inputs.time() * (extent.width() + softness);
    std::vector<unsigned> parts(inputs.image.width());
    for (std::size_t x = 0; x < parts.size(); ++x)
        parts[x] = share(softStep(edge, edge + softness, x + 0.5));
    return transition(inputs, [&](int, QRgb* row, const QRgb* from, const QRgb* to) {
        for (std::size_t x = 0; x < parts.size(); ++x)
            row[x] = mixed(from[x], to[x], parts[x]);
    });
}

/// A lamp passes from left to right and leaves the target behind it.
QImage copyMachineTransition(const FilterInputs& inputs)
{
    const CGRect extent = inputs.extent();
    const double reach = 0.2 * extent.width();
    const double lamp = extent.minX() - reach + inputs.time() * (extent.width() + 2 * reach);
    std::vector<unsigned> lights(inputs.image.width());
    for (std::size_t x = 0; x < lights.size(); ++x) {
        const double distance = std::abs(x + 0.5 - lamp) / reach;
        lights[x] = share(std::min(1.0, 1.2 * std::pow(std::max(0.0, 1 - distance), 4)));
    }
    return transition(inputs, [&](int, QRgb* row, const QRgb* from, const QRgb* to) {
        for (std::size_t x = 0; x < lights.size(); ++x)
            row[x] = lit(x < lamp ? to[x] : from[x], lights[x]);
    });
}

/// A burst of light from the centre; the pictures change places while all is white.
QImage flashTransition(const FilterInputs& inputs)
{
    const float time = inputs.time(), burst = 1 - std::abs(2 * time - 1); // 0, 1 at half time, 0
    const unsigned part = share(softStep(0.42, 0.58, time));
    const CGPoint center = inputs.center();
    const float size = std::hypot(inputs.extent().width(), inputs.extent().height()) / 2;
    const float unit = (1 - 0.7f * burst * burst * burst) / size; // at its height the light comes from everywhere

    /// How far the light reaches in each direction.
    std::array<float, 1024> reach;
    for (std::size_t i = 0; i < reach.size(); ++i) {
        const double angle = 2 * M_PI * i / reach.size();
        const double rays = std::sin(angle * 7 + 1) * std::sin(angle * 12 - 4 * time) * std::sin(angle * 23 + 2);
        reach[i] = 1.9 * burst * burst * (1 + 0.45 * rays);
    }
    const float farthest = *std::max_element(reach.begin(), reach.end());

    return transition(inputs, [&, width = inputs.image.width()](int y, QRgb* row, const QRgb* from, const QRgb* to) {
        const float dy = y + 0.5f - float(center.y);
        for (int x = 0; x < width; ++x) {
            const float dx = x + 0.5f - float(center.x);
            const float distance = std::sqrt(dx * dx + dy * dy) * unit;
            row[x] = mixed(from[x], to[x], part);
            if (distance < farthest) {
                const float turn = std::atan2(dy, dx) * float(M_1_PI / 2) + 1;
                const float far = reach[unsigned(turn * reach.size()) % reach.size()];
                row[x] = lit(row[x], share(1 - softStep(0.25f * far, far, distance)));
            }
        }
    });
}

/// The target shows through holes that grow and run into each other.
QImage modTransition(const FilterInputs& inputs)
{
    const CGPoint center = inputs.center();
    const float size = std::min(inputs.image.width(), inputs.image.height()) / 16.0f;
    constexpr float softness = 0.05f;
    const float level = inputs.time() * (1 + softness);
    const auto toCenter = [size](int pixel, double middle) { return (pixel + 0.5f - float(middle)) / size; };
    std::vector<float> bends(inputs.image.width());
    for (std::size_t x = 0; x < bends.size(); ++x)
        bends[x] = 1.1f * std::sin(0.55f * toCenter(x, center.x)) + 0.7f * std::sin(1.3f * toCenter(x, center.x));
    return transition(inputs, [&](int y, QRgb* row, const QRgb* from, const QRgb* to) {
        const float v = toCenter(y, center.y);
        const float bend = 1.2f * std::sin(0.7f * v);
        for (std::size_t x = 0; x < bends.size(); ++x) {
            const float u = toCenter(x, center.x);
            const float height = 0.5f + 0.25f * (std::sin(u + v + bend) + std::sin(u - v + bends[x]));
            row[x] = mixed(from[x], to[x], share(softStep(height, height + softness, level)));
        }
    });
}

/// The picture falls apart into upright bars, which slide away up and down, one after another.
QImage barsSwipeTransition(const FilterInputs& inputs)
{
    constexpr int bars = 24;
    const int width = inputs.image.width(), height = inputs.image.height();
    int gone[bars]; // how far each bar has gone
    for (int bar = 0; bar < bars; ++bar)
        gone[bar] = qRound(height * softStep(0, 1, inputs.time() * 1.6 - 0.6 * bar / (bars - 1)));
    return transition(inputs, [&](int y, QRgb* row, const QRgb*, const QRgb* to) {
        for (int bar = 0; bar < bars; ++bar) {
            const int begin = width * bar / bars, end = width * (bar + 1) / bars;
            const int from = y + (bar % 2 ? gone[bar] : -gone[bar]);
            const QRgb* source = from >= 0 && from < height ? rowOf(inputs.image, from) : to;
            std::copy(source + begin, source + end, row + begin);
        }
    });
}

}
