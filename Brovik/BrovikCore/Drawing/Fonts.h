#pragma once

#include "Graphics/Text.h"

#include <QFont>
#include <QStringList>

/// Fonts for code, and for numbers in columns. Sizes are points, and whole ones for Qt's fonts.
namespace BrovikKit::Fonts {

QFont system(double size, QFont::Weight weight = QFont::Normal);
QFont monospacedSystem(double size, QFont::Weight weight = QFont::Normal);
/// Of a family that the person chose, or the system's where that is not installed. Either regular or bold.
QFont monospaced(const std::optional<QString>& family, double size, QFont::Weight weight = QFont::Normal);
/// What there is to choose from, in the order in which people look for names.
QStringList monospacedFamilies();

enum class TextStyle { largeTitle, title1, title2, title3, headline, body, callout, subheadline, footnote, caption };
double pointSize(TextStyle style);
inline QFont monospacedForTextStyle(TextStyle style, QFont::Weight weight = QFont::Normal)
{
    return monospacedSystem(pointSize(style), weight);
}

/// The system's font with digits of one width. For text in layers: Qt's own text has no such digits.
Platform::Font monospacedDigits(double size, QFont::Weight weight = QFont::Normal);

}
