#pragma once

#include "BrovikIconsModel/Language/Design.h"
#include "BrovikIconsModel/Language/Letters.h"

/// The marks of the languages that are more than letters and a few lines, and what marks are made of. Points lie in the
/// unit square, y down.
namespace BrovikKit::Icons::Language::Glyphs {

using File::Glyph;
using Paths = std::vector<Glyph::Path>;

inline constexpr auto& line = Glyph::Path::polyline;
Glyph::Path box(CGPoint corner, CGPoint opposite);
Glyph::Path filledBox(CGPoint corner, CGPoint opposite);

/// A large C with small marks beside it.
Glyph cFamily(const Paths& marks = {});
/// Two lines that cross at (x, y) and reach `half` to each side.
Paths plusMark(double x, double y, double half);
/// Turned by 180 degrees about the middle.
CGPath halfTurn(const CGPath& path);

Glyph csharp(), rust(), lua(), sql(), dockerfile(), php(), assembly(), graphql(), html();
std::vector<Design::Accent> javaCup(), pythonSnakes(), htmlShield();

}
