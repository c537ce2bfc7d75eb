#pragma once

#include "Graphics/CATransform3D.h"
#include "Graphics/CGColor.h"
#include "Graphics/CGImage.h"
#include "Graphics/CGPath.h"
#include "Graphics/Text.h"

#include <concepts>
#include <variant>
#include <vector>

/// Anything that a property of a layer can hold. `std::monostate` is none: no colour, no mask, no path.
using LayerValueChoice
    = std::variant<std::monostate, bool, double, CGPoint, CGSize, CGRect, CATransform3D, CGColor, CGPath, CGImage,
        QString, std::vector<double>, std::vector<CGColor>, Platform::StyledText, std::shared_ptr<const void>>;

struct LayerValue : LayerValueChoice {
    using LayerValueChoice::LayerValueChoice;
    LayerValue() = default;
    template <class Number>
    requires std::integral<Number> &&(!std::same_as<Number, bool>)LayerValue(Number number)
        : LayerValueChoice(double(number))
    {
    }
    LayerValue(const CGAffineTransform& flat)
        : LayerValueChoice(CATransform3D(flat))
    {
    }

    bool operator==(const LayerValue&) const = default;
    bool isNone() const { return index() == 0; }
    /// The value as a `T`, or `otherwise` when it holds something else.
    template <class T> T valueOr(T otherwise) const
    {
        const T* held = std::get_if<T>(static_cast<const LayerValueChoice*>(this));
        return held ? *held : otherwise;
    }
};
