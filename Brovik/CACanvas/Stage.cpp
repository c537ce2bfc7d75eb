/*
 * Works out which cells of the stage's checkerboard and of the page's pattern are needed to cover
 * a view. Both give nothing for unusable numbers or too many cells, so the caller can simply hide
 * the layer.
 */
#include "CACanvas/Stage.h"

namespace CAControls::Canvas {

namespace {

template <class... Number> bool areFinite(Number... numbers)
{
    return (std::isfinite(numbers) && ...);
}

}

std::optional<CGRect> Checker::board(CGSize viewSize) const
{
    if (!areFinite(origin.x, origin.y, tile) || tile <= 0)
        return {};
    const double step = 2 * tile;
    const auto count = [&](double length) { return std::ceil((length + 2 * step) / tile) + 1; };
    const double columns = count(viewSize.width), rows = count(viewSize.height);
    // Written as a negation so that NaN is refused too.
    if (!(columns > 0 && rows > 0 && columns * rows <= maximumCells))
        return {};
    // Gives a start from -step up to, but not including, 0. With a tile of 10, an origin of 5
    // starts at -15, and a view of 100 gets 15 columns, which end at 135.
    const auto before = [step](double place) { return place - std::floor(place / step) * step - step; };
    return CGRect(before(origin.x), before(origin.y), columns * tile, rows * tile);
}

bool Page::isValid() const
{
    return areFinite(origin.x, origin.y, size.width, size.height, cornerRadius, cosine, sine) && !size.isEmpty()
        && cornerRadius >= 0 && std::abs(cosine * cosine + sine * sine - 1) < 1e-6;
}

std::optional<Lattice> Page::lattice(CGSize viewSize) const
{
    if (!squares || !isValid() || !std::isfinite(squares->side) || squares->side <= 0 || viewSize.isEmpty())
        return {};
    const CGRect visible = transform().inverted().apply(CGRect({}, viewSize)).intersected({{}, size});
    if (visible.isEmpty())
        return {};
    const double step = 2 * squares->side;
    const CGPoint first{std::floor(visible.minX() / step), std::floor(visible.minY() / step)};
    const double columns = std::ceil(visible.maxX() / step) - first.x,
                 rows = std::ceil(visible.maxY() / step) - first.y;
    // Checked before the casts, as a double too large for an integer must not be converted. For a
    // side of 5 and a visible x from 12 to 47, the columns are 5 - 1 = 4, from 10 to 50.
    if (!(columns >= 1 && rows >= 1 && columns * rows <= maximumLatticeCells))
        return {};
    return Lattice{first * step, std::int64_t(columns), std::int64_t(rows)};
}

}
