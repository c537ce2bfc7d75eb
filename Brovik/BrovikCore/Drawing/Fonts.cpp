/*
 * Builds fonts of two kinds: descriptions for text that views draw themselves, with the weight
 * written into the face name, and QFont objects for Qt's controls, made from the desktop's own
 * font.
 */
#include "BrovikCore/Drawing/Fonts.h"

#include "Core/TextOrder.h"
#include "Graphics/Faces.h"

#include <QFontDatabase>

namespace BrovikKit::Fonts {

namespace {
QFont sized(QFont font, double size, QFont::Weight weight)
{
    // Qt wants a whole pixel size above zero, so 12.5 becomes 13 and 0.3 becomes 1.
    font.setPixelSize(std::max(1, int(std::lround(size)))); // a point is a pixel of Qt's coordinates
    font.setWeight(weight);
    return font;
}

Font ofFamily(const QString& family, double size, QFont::Weight weight)
{
    // Takes the heaviest face that the weight reaches; anything below Medium, Light included, gets
    // the plain name.
    const char* const face = weight >= QFont::Bold ? "-Bold"
        : weight >= QFont::DemiBold                ? "-Semibold"
        : weight >= QFont::Medium                  ? "-Medium"
                                                   : "";
    return {.name = family + face, .size = size, .usesDesktopFonts = true};
}
}

Font system(double size, QFont::Weight weight)
{
    return ofFamily(Platform::Face::system, size, weight);
}

Font monospacedSystem(double size, QFont::Weight weight)
{
    return ofFamily(Platform::Face::systemMono, size, weight);
}

Font monospaced(const std::optional<QString>& family, double size, QFont::Weight weight)
{
    // Only exactly Bold asks for the bold face; DemiBold gets the regular one.
    const auto chosen = family ? Platform::desktopFont(*family, size, weight == QFont::Bold) : std::nullopt;
    return chosen.value_or(monospacedSystem(size, weight));
}

QStringList monospacedFamilies()
{
    QStringList families = QFontDatabase::families();
    families.removeIf(
        [](const QString& family) { return family.startsWith('.') || !QFontDatabase::isFixedPitch(family); });
    std::ranges::sort(families, [](auto& a, auto& b) { return Platform::compareNaturally(a, b) < 0; });
    return families;
}

double pointSize(TextStyle style)
{
    // In the order of TextStyle, which is the index: headline comes fifth, so it gets 13. A new
    // style needs its size at the same place.
    static constexpr double sizes[]{26, 22, 17, 15, 13, 13, 12, 11, 10, 10};
    return sizes[int(style)];
}

Font monospacedDigits(double size, QFont::Weight weight)
{
    Font font = system(size, weight);
    font.tabularDigits = true;
    return font;
}

QFont forControls(double size, QFont::Weight weight)
{
    return sized(QFontDatabase::systemFont(QFontDatabase::GeneralFont), size, weight);
}

QFont monospacedForControls(double size, QFont::Weight weight)
{
    return sized(QFontDatabase::systemFont(QFontDatabase::FixedFont), size, weight);
}

}
