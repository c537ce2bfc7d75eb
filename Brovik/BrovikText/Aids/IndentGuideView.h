#pragma once

#include "TextSystem/TextView.h"

/// A thin line for each level of indentation. A blank line carries on those that both its neighbours have.
namespace BrovikKit::Native::TextView {

/// The columns to a level, and to a tab; none while no guides are drawn.
std::optional<int> indentGuideUnit(const Platform::TextView& view);
/// None, or less than 1, takes the guides away. `Text::IndentGuides::detectUnit` finds the unit of a text.
void setIndentGuideUnit(Platform::TextView& view, std::optional<int> unit);

}
