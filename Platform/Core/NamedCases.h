#pragma once

#include <QString>
#include <array>
#include <optional>

namespace Platform {

/// An enumeration whose cases are also known by name. The names stand beside it, in the order of the cases:
///
///     constexpr auto caseNames(Period) { return std::array{"dots", "curves"}; }
template <typename Enum>
concept NamedCases = std::is_enum_v<Enum> && requires(Enum value)
{
    caseNames(value);
};

template <NamedCases Enum> constexpr auto allCases()
{
    std::array<Enum, caseNames(Enum{}).size()> cases{};
    for (std::size_t i = 0; i < cases.size(); ++i)
        cases[i] = Enum(i);
    return cases;
}

template <NamedCases Enum> QString rawValue(Enum value)
{
    return QString::fromLatin1(caseNames(value)[std::size_t(value)]);
}

template <NamedCases Enum> std::optional<Enum> fromRawValue(const QString& name)
{
    for (const Enum value : allCases<Enum>()) {
        if (rawValue(value) == name)
            return value;
    }
    return {};
}

}
