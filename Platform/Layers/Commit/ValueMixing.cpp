/*
 * Finds values between two layer values and adds multiples of a change to one. `mixed` settles
 * missing colours and differing types first, then lets the held type choose a `mix` overload;
 * lists and compound types call `mix` again for their members.
 */
#include "Layers/Commit/ValueMixing.h"

#include "Layers/Commit/TransformParts.h"

namespace Platform {

namespace {

// Takes whatever has no overload of its own: at 0.49 it is still `from`, at 0.5 already `to`.
template <class T> T mix(const T& from, const T& to, double part)
{
    return part < 0.5 ? from : to;
}

double mix(double from, double to, double part)
{
    return std::lerp(from, to, part);
}

CGPoint mix(CGPoint from, CGPoint to, double part)
{
    return {mix(from.x, to.x, part), mix(from.y, to.y, part)};
}

CGSize mix(CGSize from, CGSize to, double part)
{
    return {mix(from.width, to.width, part), mix(from.height, to.height, part)};
}

CGRect mix(const CGRect& from, const CGRect& to, double part)
{
    return {mix(from.origin, to.origin, part), mix(from.size, to.size, part)};
}

CATransform3D mix(const CATransform3D& from, const CATransform3D& to, double part)
{
    // Mixed by parts, because mixing matrix entries would shrink a layer on its way through a
    // turn.
    return TransformParts(from).mixed(TransformParts(to), part).joined();
}

CGColor mix(const CGColor& from, const CGColor& to, double part)
{
    return from.mixed(to, part);
}

CGPath mix(const CGPath& from, const CGPath& to, double part)
{
    return CGPath::mixed(from, to, part);
}

template <class T> std::vector<T> mix(const std::vector<T>& from, const std::vector<T>& to, double part)
{
    // Lists of different lengths have no pairs to mix, so they change as a whole.
    if (from.size() != to.size())
        return part < 0.5 ? from : to;
    std::vector<T> result;
    result.reserve(from.size());
    for (std::size_t i = 0; i < from.size(); ++i)
        result.push_back(mix(from[i], to[i], part));
    return result;
}

}

LayerValue mixed(const LayerValue& from, const LayerValue& to, double part)
{
    // No colour is that colour, not yet visible.
    if (const auto* color = std::get_if<CGColor>(&to); color && from.isNone())
        return mix(color->withAlpha(0), *color, part);
    if (const auto* color = std::get_if<CGColor>(&from); color && to.isNone())
        return mix(*color, color->withAlpha(0), part);
    if (from.index() != to.index())
        return mix<LayerValue>(from, to, part);
    // Both hold the same type by now, so `std::get` cannot throw.
    return std::visit([&]<class T>(const T& start) -> LayerValue { return mix(start, std::get<T>(to), part); },
        static_cast<const LayerValueChoice&>(from));
}

LayerValue changedBy(const LayerValue& value, const LayerValue& change, double times)
{
    // from 0 to the change is a way whose `times`-th part can be added to any start
    if (const auto* number = std::get_if<double>(&value))
        return *number + times * change.valueOr(0.0);
    if (const auto* point = std::get_if<CGPoint>(&value))
        return *point + change.valueOr(CGPoint()) * times;
    if (const auto* size = std::get_if<CGSize>(&value)) {
        const CGSize by = change.valueOr(CGSize()) * times;
        return CGSize{size->width + by.width, size->height + by.height};
    }
    return value;
}

}
