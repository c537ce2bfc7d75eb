#pragma once

#include "Core/NamedCases.h"

namespace Orvane {

using Platform::allCases;
using Platform::fromRawValue;
using Platform::rawValue;

}
