#pragma once

#include "Core/Json.h"

#include <tuple>

namespace Platform {

/// A field of a struct, with the key that it has in JSON.
template <typename Record, typename Value> struct Field {
    const char* key;
    Value Record::*member;
    bool isRequired = false; ///< else an absent key, or null, leaves the default
};

/// A struct that lists its fields once. Its form in JSON follows from that:
///
///     struct Placement {
///         QString id;
///         double width = 90;
///
///         static constexpr auto fields()
///         {
///             return std::tuple{Field{"id", &Placement::id, true}, Field{"width", &Placement::width}};
///         }
///     };
template <typename T>
concept JsonRecord = requires
{
    T::fields();
};

/// Calls `use` with each field, in order.
template <JsonRecord Record> void forEachField(auto&& use)
{
    std::apply([&](const auto&... field) { (use(field), ...); }, Record::fields());
}

/// Keys that the record does not have are ignored.
template <JsonRecord Record> void decode(const JsonDecoder& json, Record& record)
{
    forEachField<Record>([&](const auto& field) {
        const auto key = QString::fromLatin1(field.key);
        auto& value = record.*field.member;
        value
            = field.isRequired ? json.required<std::remove_reference_t<decltype(value)>>(key) : json.value(key, value);
    });
}

/// The way back: an `encode` beside a type gives its value in JSON.
template <std::convertible_to<JsonValue> T> JsonValue encode(const T& value)
{
    return value;
}
template <NamedCases Enum> JsonValue encode(Enum value)
{
    return rawValue(value);
}
template <typename Item> JsonValue encode(const std::vector<Item>& list);

/// Writes each key, but an optional field only when it is set.
template <JsonRecord Record> JsonValue encode(const Record& record)
{
    JsonValue::Object members;
    const auto add
        = [&](const char* key, const auto& value) { members.emplace_back(QString::fromLatin1(key), encode(value)); };
    forEachField<Record>([&](const auto& field) {
        const auto& value = record.*field.member;
        if constexpr (requires { value.has_value(); }) {
            if (value)
                add(field.key, *value);
        } else
            add(field.key, value);
    });
    return members;
}

template <typename Item> JsonValue encode(const std::vector<Item>& list)
{
    JsonValue::Array items;
    for (const Item& item : list)
        items.push_back(encode(item));
    return items;
}

}
