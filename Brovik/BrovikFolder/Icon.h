#pragma once

#include <QString>
#include <array>

namespace BrovikKit::Folder {

/// A mark for a file or a folder, chosen by its name alone.
struct Icon {
    enum class Tint { orange, blue, red, yellow, green, purple, brown, grey };
    static constexpr std::array tints{
        Tint::orange, Tint::blue, Tint::red, Tint::yellow, Tint::green, Tint::purple, Tint::brown, Tint::grey};

    QString symbol;
    Tint tint;
    bool operator==(const Icon&) const = default;

    static Icon forName(const QString& name, bool isFolder);
};

/// Red, green and blue.
using RGB = std::array<unsigned char, 3>;
RGB deepRGB(Icon::Tint tint);
RGB brightRGB(Icon::Tint tint);

}
