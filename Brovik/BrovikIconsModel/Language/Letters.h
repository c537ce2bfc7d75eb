#pragma once

#include "BrovikIconsModel/File/Glyph.h"
#include "BrovikIconsModel/Language/Kind.h"

namespace BrovikKit::Icons::Language {

/// The lines that write a character into the unit square, y down; each is a chain of points. There are capital letters
/// and a few signs, and nothing for any other character.
const std::vector<std::vector<CGPoint>>& strokes(const QString& character);

/// A short text as lines over the whole height of `box`. Its characters share the width, or take one each of more
/// `slots`.
std::vector<File::Glyph::Path> lettering(const QString& text, const CGRect& box, std::optional<int> slots = {});

/// The text as the mark of an icon.
File::Glyph monogram(const QString& text);
File::Glyph monogram(Kind kind);

}
