#pragma once

#include "Layers/LayerValue.h"

#include <QLatin1String>
#include <memory>
#include <optional>
#include <type_traits>

/// Whether a change of a property on a shown layer moves by itself (see `CATransaction`), jumps, or jumps and also has a
/// drawn layer drawn anew.
enum class OnChange : std::uint8_t { animate, jump, redraw };

/// One property of layers. Each exists once, as a constant; getters, key paths, animations and the commit all run on
/// this description.
class LayerPropertyInfo {
public:
    const QLatin1String name;
    const LayerValue first; ///< the value in a new layer
    const OnChange onChange;
    const int index; ///< small and different for each property

    /// The property of that name, or null.
    static const LayerPropertyInfo* named(QStringView name);

protected:
    LayerPropertyInfo(const char* name, LayerValue first, OnChange onChange);
    ~LayerPropertyInfo() = default;
    LayerPropertyInfo(const LayerPropertyInfo&) = delete;
};

/// `T` is one of the choices of `LayerValue`, a `std::optional` of one (none is `std::monostate`), or an enumeration
/// (kept as a number).
template <class T> class LayerProperty final : public LayerPropertyInfo {
public:
    LayerProperty(const char* name, T first, OnChange onChange = OnChange::jump)
        : LayerPropertyInfo(name, pack(std::move(first)), onChange)
    {
    }
    static LayerValue pack(T value);
    static T unpack(const LayerValue& value);
};

/// What a layer holds for each property: only what differs from the first value takes room. Copies are cheap: they
/// share until one changes.
class LayerValues {
public:
    template <class T> T get(const LayerProperty<T>& property) const
    {
        return LayerProperty<T>::unpack(value(property));
    }
    template <class T> void set(const LayerProperty<T>& property, T value)
    {
        setValue(property, LayerProperty<T>::pack(std::move(value)));
    }
    const LayerValue& value(const LayerPropertyInfo& property) const;
    void setValue(const LayerPropertyInfo& property, LayerValue value);
    bool sharesWith(const LayerValues& other) const { return m_held == other.m_held; }

    struct Entry {
        const LayerPropertyInfo* property;
        LayerValue value;
    };
    using Entries = std::vector<Entry>;
    /// All that differs from the first values, by index of the property.
    const Entries& entries() const;

private:
    std::shared_ptr<const Entries> m_held;
};

/// A property, or one component of it: "opacity", "position.x", "bounds.size.width", "transform.rotation.z" …
class KeyPath {
public:
    enum class Part : std::uint8_t {
        whole,
        x, // of a point or of an origin
        y,
        width,
        height,
        scale, // of a transform, from here on; `scale` sets x, y and z alike
        scaleX,
        scaleY,
        scaleZ,
        rotationX,
        rotationY,
        rotationZ,
        translation, // a size: x and y
        translationX,
        translationY,
        translationZ,
    };

    /// A name that no property has stops the program.
    KeyPath(const char* path);
    KeyPath(const QString& path);
    KeyPath(const LayerPropertyInfo& property, Part part = Part::whole);

    const LayerPropertyInfo& property() const { return *m_property; }
    Part part() const { return m_part; }
    QString text() const;
    bool operator==(const KeyPath&) const = default;

private:
    const LayerPropertyInfo* m_property;
    Part m_part = Part::whole;
};

template <class T> struct IsOptional : std::false_type { };
template <class T> struct IsOptional<std::optional<T>> : std::true_type { };

template <class T> LayerValue LayerProperty<T>::pack(T value)
{
    if constexpr (IsOptional<T>::value)
        return value ? LayerValue(std::move(*value)) : LayerValue();
    else if constexpr (std::is_enum_v<T>)
        return double(value);
    else
        return LayerValue(std::move(value));
}

template <class T> T LayerProperty<T>::unpack(const LayerValue& value)
{
    if constexpr (IsOptional<T>::value)
        return value.isNone() ? T() : T(std::get<typename T::value_type>(value));
    else if constexpr (std::is_enum_v<T>)
        return T(int(std::get<double>(value)));
    else
        return std::get<T>(value);
}
