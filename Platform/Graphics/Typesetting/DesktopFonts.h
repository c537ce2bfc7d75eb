#pragma once

#include "Graphics/Typesetting/Fonts.h"

/// The fonts that are installed on this machine. Each answer is null where there is no such font, and is remembered.
/// Usable from any thread.
namespace Platform::DesktopFonts {

const FontFace* ofFamily(const QString& family, bool isBold);
/// The font in which the desktop shows a character.
const FontFace* with(char32_t character, bool isBold);
/// The same as a coloured picture.
const FontFace* emoji(char32_t character);
/// One that was given before, by its name.
const FontFace* named(QStringView name);

}
