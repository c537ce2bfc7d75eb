#pragma once

#include "Layers/LayerValue.h"

#include <QLatin1String>
#include <memory>
#include <optional>
#include <type_traits>

namespace Platform {

struct TransformParts;

template <class T> struct IsOptional : std::false_type {
};
template <class T> struct IsOptional<std::optional<T>> : std::true_type {
};

}

/// Whether a change of a property on a shown layer moves by itself (see `CATransaction`), jumps, or jumps and also has
/// a drawn layer drawn anew.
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

    /// A name that no property has stops the program as soon as the path is used.
    KeyPath(const char* path);
    KeyPath(const QString& path);
    KeyPath(const LayerPropertyInfo& property, Part part = Part::whole);

    const LayerPropertyInfo& property() const { return m_property ? *m_property : lateProperty(); }
    Part part() const { return m_part; }
    QString text() const;
    bool operator==(const KeyPath& other) const { return &property() == &other.property() && m_part == other.m_part; }

private:
    const LayerPropertyInfo& lateProperty() const;
    const LayerPropertyInfo* m_property = nullptr;
    QString m_lateName; ///< in a constant that was made before its property
    Part m_part = Part::whole;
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
    /// The same for a path, which may lead to one component. A component of a transform is taken out of it and replaced
    /// while the others stay, even those that a scale of 0 would wipe out.
    LayerValue value(const KeyPath& path) const;
    void setValue(const KeyPath& path, LayerValue value);
    bool sharesWith(const LayerValues& other) const { return m_held == other.m_held; }

    struct Entry {
        const LayerPropertyInfo* property;
        LayerValue value;
        std::shared_ptr<const Platform::TransformParts> parts{}; ///< of a transform of which a component was set
    };
    using Entries = std::vector<Entry>;
    /// All that differs from the first values, by index of the property.
    const Entries& entries() const;

private:
    struct Held {
        Entries entries;
        std::uint64_t present = 0; ///< bit `index % 64` of each property held: tells most others at once
    };
    static int indexOf(const Entry& entry);
    const Entry* find(const LayerPropertyInfo& property) const;
    Platform::TransformParts partsOf(const LayerPropertyInfo& property) const;
    Held& changed();
    void store(Entry entry);
    std::shared_ptr<Held> m_held; ///< changed only by its single owner
};

template <class T> LayerValue LayerProperty<T>::pack(T value)
{
    if constexpr (Platform::IsOptional<T>::value)
        return value ? LayerValue(std::move(*value)) : LayerValue();
    else if constexpr (std::is_enum_v<T>)
        return double(value);
    else
        return LayerValue(std::move(value));
}

template <class T> T LayerProperty<T>::unpack(const LayerValue& value)
{
    if constexpr (Platform::IsOptional<T>::value)
        return value.isNone() ? T() : T(std::get<typename T::value_type>(value));
    else if constexpr (std::is_enum_v<T>)
        return T(int(std::get<double>(value)));
    else
        return std::get<T>(value);
}
