#pragma once

#include "Layers/LayerValue.h"

namespace Platform {

/// `part` of the way from one value to the other. Numbers, points and transforms go on beyond 0…1, colours stop there.
/// What has nothing in between changes half-way.
LayerValue mixed(const LayerValue& from, const LayerValue& to, double part);

/// `value` and `times` the numbers of `change`; unchanged when it is not made of numbers.
LayerValue changedBy(const LayerValue& value, const LayerValue& change, double times);

}
