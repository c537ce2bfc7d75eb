#pragma once

#include "Views/Symbol.h"

#include <map>

namespace Platform {

/// All symbols by name.
std::map<QString, Symbol> drawSymbols();

}
