#include "BrovikCore/Drawing/Fonts.h"

#include "Core/TextOrder.h"

#include <QFontDatabase>

namespace BrovikKit::Fonts {

namespace {
QFont sized(QFont font, double size, QFont::Weight weight)
{
    font.setPixelSize(std::max(1, int(std::lround(size)))); // a point is a pixel of Qt's coordinates
    font.setWeight(weight);
    return font;
}
}

QFont system(double size, QFont::Weight weight)
{
    return sized(QFontDatabase::systemFont(QFontDatabase::GeneralFont), size, weight);
}

QFont monospacedSystem(double size, QFont::Weight weight)
{
    return sized(QFontDatabase::systemFont(QFontDatabase::FixedFont), size, weight);
}

QFont monospaced(const std::optional<QString>& family, double size, QFont::Weight weight)
{
    if (!family || !QFontDatabase::families().contains(*family))
        return monospacedSystem(size, weight);
    return sized(QFont(*family), size, weight == QFont::Bold ? QFont::Bold : QFont::Normal);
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
    static constexpr double sizes[]{26, 22, 17, 15, 13, 13, 12, 11, 10, 10};
    return sizes[int(style)];
}

Platform::Font monospacedDigits(double size, QFont::Weight weight)
{
    const char* const name = weight >= QFont::Bold ? "System-Bold"
        : weight >= QFont::DemiBold                ? "System-Semibold"
        : weight >= QFont::Medium                  ? "System-Medium"
                                                   : "System";
    Platform::Font font = Platform::fontNamed(name, size);
    font.tabularDigits = true;
    return font;
}

}
