#pragma once

#include "Graphics/Text.h"

#include <QFont>
#include <QStringList>

/// Fonts for what views draw themselves, in layers or through a context. They show whatever people write: other scripts
/// and emoji come from the desktop's fonts. Sizes are points.
namespace BrovikKit::Fonts {

using Platform::Font;

Font system(double size, QFont::Weight weight = QFont::Normal);
Font monospacedSystem(double size, QFont::Weight weight = QFont::Normal);
/// Of a family that the person chose, or the system's where that is not installed. Either regular or bold.
Font monospaced(const std::optional<QString>& family, double size, QFont::Weight weight = QFont::Normal);
/// What there is to choose from, in the order in which people look for names.
QStringList monospacedFamilies();

enum class TextStyle { largeTitle, title1, title2, title3, headline, body, callout, subheadline, footnote, caption };
double pointSize(TextStyle style);
inline Font monospacedForTextStyle(TextStyle style, QFont::Weight weight = QFont::Normal)
{
    return monospacedSystem(pointSize(style), weight);
}

/// The system's font with digits of one width, for numbers in columns.
Font monospacedDigits(double size, QFont::Weight weight = QFont::Normal);

// The desktop's own fonts, for Qt's controls. Their sizes are rounded to whole points.
QFont forControls(double size, QFont::Weight weight = QFont::Normal);
QFont monospacedForControls(double size, QFont::Weight weight = QFont::Normal);

}
