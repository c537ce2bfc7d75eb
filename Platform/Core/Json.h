#pragma once

#include "Core/NamedCases.h"

#include <concepts>
#include <stdexcept>
#include <utility>
#include <variant>
#include <vector>

namespace Platform {

class JsonError : public std::runtime_error {
public:
    enum class Kind {
        malformed, ///< the bytes are no JSON
        missingKey,
        wrongType,
        badValue, ///< of the right type, but with no meaning here
    };

    JsonError(Kind kind, const QString& path, const QString& message);

    Kind kind() const { return m_kind; }
    /// Where it happened: "bindings.find[1].key"; empty for the whole value.
    const QString& path() const { return m_path; }
    /// What is wrong, without the path; `what()` has both.
    const QString& message() const { return m_message; }

private:
    Kind m_kind;
    QString m_path, m_message;
};

/// A value of JSON. Objects keep the order of their keys; of two equal ones the last counts.
class JsonValue {
public:
    using Array = std::vector<JsonValue>;
    using Member = std::pair<QString, JsonValue>;
    using Object = std::vector<Member>;
    using Content = std::variant<std::monostate, bool, double, QString, Array, Object>;

    JsonValue() = default; ///< null
    JsonValue(std::same_as<bool> auto value)
        : m_content(value)
    {
    }
    template <typename Number>
    requires std::is_arithmetic_v<Number> &&(!std::same_as<Number, bool>)JsonValue(Number value)
        : m_content(double(value))
    {
    }
    JsonValue(const QString& text)
        : m_content(text)
    {
    }
    JsonValue(const char* text)
        : m_content(QString::fromUtf8(text))
    {
    }
    JsonValue(Array items)
        : m_content(std::move(items))
    {
    }
    JsonValue(Object members)
        : m_content(std::move(members))
    {
    }

    const Content& content() const { return m_content; }
    bool isNull() const { return std::holds_alternative<std::monostate>(m_content); }
    /// The value of a key; none when this is no object, or has no such key.
    const JsonValue* find(const QString& key) const;

    bool operator==(const JsonValue&) const = default;

private:
    Content m_content;
};

/// Reads UTF-8, with any kind of value at the top. Throws `JsonError`.
JsonValue parseJson(const QByteArray& bytes);

struct JsonLayout {
    bool isPretty = true; ///< a line for each value, indented
    bool sortsKeys = false;
};
/// Throws `JsonError` for a number that is none, or infinite.
QByteArray writeJson(const JsonValue& value, JsonLayout layout = {});

/// A value that is being made into something else, with its place, so that errors can name it.
///
///     void decode(const JsonDecoder& json, Chord& chord)
///     {
///         chord.key = json.required<QString>("key");
///         chord.modifiers = json.value("modifiers", std::vector<Modifier> {});
///     }
///     …
///     const auto chord = decodeJson<Chord>(parseJson(bytes));
///
/// A `decode` beside each type is all it needs; those of Booleans, numbers, text, named cases and lists are here. Each
/// throws `JsonError`.
class JsonDecoder {
public:
    explicit JsonDecoder(const JsonValue& value, const QString& path = {})
        : m_value(&value)
        , m_path(path)
    {
    }

    const JsonValue& value() const { return *m_value; }
    const QString& path() const { return m_path; }

    template <typename T> T as() const
    {
        T result{};
        decode(*this, result);
        return result;
    }

    /// The value of a key in this object; `otherwise` when the key is absent or null.
    template <typename T> T value(const QString& key, T otherwise) const
    {
        const auto found = member(key);
        return found && !found->value().isNull() ? found->as<T>() : otherwise;
    }
    template <typename T> T required(const QString& key) const
    {
        const auto found = member(key);
        if (!found)
            fail(JsonError::Kind::missingKey, QStringLiteral("“%1” is missing").arg(key));
        return found->as<T>();
    }

    std::optional<JsonDecoder> member(const QString& key) const;
    std::vector<std::pair<QString, JsonDecoder>> members() const;
    std::vector<JsonDecoder> items() const;

    [[noreturn]] void fail(JsonError::Kind kind, const QString& message) const;

private:
    const JsonValue* m_value;
    QString m_path;
};

template <typename T> T decodeJson(const JsonValue& value)
{
    return JsonDecoder(value).as<T>();
}

void decode(const JsonDecoder& json, bool& result);
void decode(const JsonDecoder& json, double& result);
void decode(const JsonDecoder& json, QString& result);
/// 4.0 is the integer 4; 4.5 is none.
void decode(const JsonDecoder& json, qint64& result);

template <std::signed_integral Integer> void decode(const JsonDecoder& json, Integer& result)
{
    const auto wide = json.as<qint64>();
    if (!std::in_range<Integer>(wide))
        json.fail(JsonError::Kind::badValue, QStringLiteral("%1 is too large").arg(wide));
    result = Integer(wide);
}

template <NamedCases Enum> void decode(const JsonDecoder& json, Enum& result)
{
    const auto name = json.as<QString>();
    const auto found = fromRawValue<Enum>(name);
    if (!found)
        json.fail(JsonError::Kind::badValue, QStringLiteral("“%1” is none of the possible values").arg(name));
    result = *found;
}

template <typename T> void decode(const JsonDecoder& json, std::optional<T>& result)
{
    result = json.as<T>();
}

template <typename List>
requires requires(List list, typename List::value_type item)
{
    list.push_back(item);
}
void decode(const JsonDecoder& json, List& result)
{
    for (const JsonDecoder& item : json.items())
        result.push_back(item.as<typename List::value_type>());
}

}
