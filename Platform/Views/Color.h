#pragma once

#include "Graphics/CGColor.h"

#include <QPalette>
#include <optional>
#include <variant>

namespace Platform {

/// Whether text is lighter than what it stands on. A palette is what Qt knows of a light or a dark appearance.
bool isDark(const QPalette& appearance);

/// A colour that is settled only when it is drawn, since it may be another one in the dark.
class Color {
public:
    Color(const CGColor& color)
        : Color(color, color)
    {
    }
    Color(const CGColor& light, const CGColor& dark)
        : m_choice(Pair{light, dark})
    {
    }
    /// One of the desktop's own.
    Color(QPalette::ColorRole role, double alpha = 1)
        : m_choice(Role{role, alpha})
    {
    }

    CGColor in(const QPalette& appearance) const;
    bool operator==(const Color&) const = default;

private:
    struct Pair {
        CGColor light, dark;
        bool operator==(const Pair&) const = default;
    };
    struct Role {
        QPalette::ColorRole role;
        double alpha;
        bool operator==(const Role&) const = default;
    };
    std::variant<Pair, Role> m_choice;
};

/// None for an invalid colour.
std::optional<CGColor> srgbComponents(const QColor& color);

}
