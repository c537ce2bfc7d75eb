#pragma once

#include <QString>
#include <array>
#include <optional>

namespace Orvane {

/// The names of an enumeration's cases, in their order. Enumerations that are also known by name give theirs:
///
///     template <> inline constexpr std::array caseNames<Period>{ "dots", "curves" };
template <class Enum> inline constexpr std::array<const char*, 0> caseNames{};

template <class Enum> constexpr auto allCases()
{
    std::array<Enum, caseNames<Enum>.size()> cases{};
    for (std::size_t i = 0; i < cases.size(); ++i)
        cases[i] = Enum(i);
    return cases;
}

template <class Enum> QString rawValue(Enum value)
{
    return QString::fromLatin1(caseNames<Enum>[std::size_t(value)]);
}

template <class Enum> std::optional<Enum> fromRawValue(const QString& name)
{
    for (const Enum value : allCases<Enum>()) {
        if (rawValue(value) == name)
            return value;
    }
    return {};
}

}
