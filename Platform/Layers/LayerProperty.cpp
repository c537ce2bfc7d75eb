/*
 * Registers the properties of layers by name, reads key paths such as "transform.rotation.z", and
 * keeps the values of a layer. A property enters itself in one shared table when it is
 * constructed, and key paths look it up there. LayerValues holds entries sorted by the index that
 * the table gave out. Reads go through find and fall back on the property's first value; writes go
 * through changed, which first makes a copy of entries that are shared. For a transform, the
 * separate parts are stored beside the matrix once one of them was set.
 */
#include "Layers/LayerProperty.h"

#include "Core/Fatal.h"
#include "Layers/Commit/TransformParts.h"

#include <QHash>

using namespace Platform;

namespace {

/// All properties by name. Made by the first one, whichever source file that is in, and never destroyed.
QHash<QString, const LayerPropertyInfo*>& allProperties()
{
    static auto* const properties = new QHash<QString, const LayerPropertyInfo*>;
    return *properties;
}

struct PartName {
    KeyPath::Part part;
    const char* text;
    const char* inRect; ///< the same part of a rectangle
};

using Part = KeyPath::Part;

// Part::whole has no row here, and text() relies on that to give the bare name of the property.
constexpr PartName partNames[]{
    {Part::x, "x", "origin.x"},
    {Part::y, "y", "origin.y"},
    {Part::width, "width", "size.width"},
    {Part::height, "height", "size.height"},
    {Part::scale, "scale", nullptr},
    {Part::scaleX, "scale.x", nullptr},
    {Part::scaleY, "scale.y", nullptr},
    {Part::scaleZ, "scale.z", nullptr},
    {Part::rotationX, "rotation.x", nullptr},
    {Part::rotationY, "rotation.y", nullptr},
    {Part::rotationZ, "rotation.z", nullptr},
    {Part::translation, "translation", nullptr},
    {Part::translationX, "translation.x", nullptr},
    {Part::translationY, "translation.y", nullptr},
    {Part::translationZ, "translation.z", nullptr},
};

/// A number within a point, a size or a rectangle, or null.
double* numberIn(LayerValue& value, Part part)
{
    // A rectangle offers both its point and its size, so all four parts are found in it, while a
    // point has only x and y.
    CGPoint* point = std::get_if<CGPoint>(&value);
    CGSize* size = std::get_if<CGSize>(&value);
    if (CGRect* const rect = std::get_if<CGRect>(&value)) {
        point = &rect->origin;
        size = &rect->size;
    }
    if (point && (part == Part::x || part == Part::y))
        return part == Part::x ? &point->x : &point->y;
    if (size && (part == Part::width || part == Part::height))
        return part == Part::width ? &size->width : &size->height;
    return nullptr;
}

/// A single number within a transform, or null. `scale` is read as that of x.
double* numberIn(TransformParts& parts, Part part)
{
    // Part::translation is two numbers and gives null here, so callers have to deal with it first.
    switch (part) {
    case Part::scale:
    case Part::scaleX:
        return &parts.scale.x;
    case Part::scaleY:
        return &parts.scale.y;
    case Part::scaleZ:
        return &parts.scale.z;
    case Part::rotationX:
        return &parts.rotation.x;
    case Part::rotationY:
        return &parts.rotation.y;
    case Part::rotationZ:
        return &parts.rotation.z;
    case Part::translationX:
        return &parts.translation.x;
    case Part::translationY:
        return &parts.translation.y;
    case Part::translationZ:
        return &parts.translation.z;
    default:
        return nullptr;
    }
}

[[noreturn]] void refuse(const KeyPath& path)
{
    fatal(path.text() + " does not exist, or does not take such a value");
}

template <class T> const T& taken(const LayerValue& value, const KeyPath& path)
{
    // The type has to match exactly: an integer has already become a double in LayerValue, but a
    // bool is refused where a number is wanted.
    const T* const taken = std::get_if<T>(&value);
    if (!taken)
        refuse(path);
    return *taken;
}

void setPart(TransformParts& parts, const KeyPath& path, const LayerValue& value)
{
    // A translation is set from a size, which has no depth, so the z of the translation stays as
    // it was.
    if (path.part() == Part::translation) {
        const auto& size = taken<CGSize>(value, path);
        parts.translation.x = size.width;
        parts.translation.y = size.height;
    } else if (double* const number = numberIn(parts, path.part())) {
        *number = taken<double>(value, path);
        // The number found for `scale` is that of x, so y and z still have to follow it.
        if (path.part() == Part::scale)
            parts.scale.y = parts.scale.z = *number;
    } else {
        refuse(path);
    }
}

}

// The characters of `name` are not copied into the property, so they must live as long as it does;
// a string literal does. The index is the size of the table before the insertion: 0 for the first
// property, 1 for the second, in order of construction.
LayerPropertyInfo::LayerPropertyInfo(const char* name, LayerValue first, OnChange onChange)
    : name(name)
    , first(std::move(first))
    , onChange(onChange)
    , index(int(allProperties().size()))
{
    require(!allProperties().contains(this->name), "Two properties of layers have the same name");
    allProperties().insert(this->name, this);
}

const LayerPropertyInfo* LayerPropertyInfo::named(QStringView name)
{
    return allProperties().value(name.toString());
}

KeyPath::KeyPath(const char* path)
    : KeyPath(QString::fromLatin1(path))
{
}

KeyPath::KeyPath(const QString& path)
{
    // Only the first dot splits: "transform.rotation.z" gives "transform" and "rotation.z".
    // Without a dot the index is -1, for which left() returns the whole text.
    const qsizetype dot = path.indexOf(u'.');
    const QString name = path.left(dot);
    // A constant path may be constructed before the property that it names, so a missing name is
    // kept and not yet an error.
    m_property = LayerPropertyInfo::named(name);
    if (!m_property)
        m_lateName = name;
    if (dot < 0)
        return;
    const QStringView rest = QStringView(path).mid(dot + 1);
    // Both spellings lead to the same part: "bounds.width" and "bounds.size.width" give
    // Part::width.
    const auto* const found = std::ranges::find_if(partNames,
        [&](const PartName& part) { return rest == QLatin1String(part.text) || rest == QLatin1String(part.inRect); });
    if (found == std::end(partNames))
        fatal(path + " is not a path to a property of layers");
    m_part = found->part;
}

KeyPath::KeyPath(const LayerPropertyInfo& property, Part part)
    : m_property(&property)
    , m_part(part)
{
}

const LayerPropertyInfo& KeyPath::lateProperty() const
{
    // The result is not remembered, so such a path looks its name up again at each use.
    const LayerPropertyInfo* const property = LayerPropertyInfo::named(m_lateName);
    if (!property)
        fatal("Layers have no property " + m_lateName);
    return *property;
}

QString KeyPath::text() const
{
    const auto* const found = std::ranges::find(partNames, m_part, &PartName::part);
    if (found == std::end(partNames))
        return property().name;
    // The first value tells the type of the property, so a path made from "bounds.width" reads
    // "bounds.size.width" here if bounds starts as a rectangle.
    const bool inRect = found->inRect && std::holds_alternative<CGRect>(property().first);
    return property().name + u'.' + QLatin1String(inRect ? found->inRect : found->text);
}

const LayerValues::Entry* LayerValues::find(const LayerPropertyInfo& property) const
{
    // Properties 3 and 67 share bit 3, so a clear bit proves absence, but a set one only calls for
    // the search. The property found there is compared for the same reason.
    if (!m_held || !(m_held->present >> (property.index % 64) & 1))
        return nullptr;
    const auto found = std::ranges::lower_bound(m_held->entries, property.index, {}, indexOf);
    return found != m_held->entries.end() && found->property == &property ? &*found : nullptr;
}

// The reference leads into the entries or to the property itself, so it must not be kept across a
// change of these values.
const LayerValue& LayerValues::value(const LayerPropertyInfo& property) const
{
    const Entry* const entry = find(property);
    return entry ? entry->value : property.first;
}

LayerValue LayerValues::value(const KeyPath& path) const
{
    const LayerPropertyInfo& property = path.property();
    if (path.part() == Part::whole)
        return value(property);
    // The kind of property is judged by its first value, not by what is held now.
    if (std::holds_alternative<CATransform3D>(property.first)) {
        TransformParts parts = partsOf(property);
        if (path.part() == Part::translation)
            return CGSize{parts.translation.x, parts.translation.y};
        if (const double* const number = numberIn(parts, path.part()))
            return *number;
    } else {
        LayerValue whole = value(property);
        if (const double* const number = numberIn(whole, path.part()))
            return *number;
    }
    refuse(path);
}

void LayerValues::setValue(const LayerPropertyInfo& property, LayerValue value)
{
    // Setting the first value again removes the entry. Asking find beforehand spares shared
    // entries a needless copy. The bit in `present` stays set, since another property may use it
    // too; at worst that costs a search. An entry stored here has no parts, so those of an earlier
    // transform are forgotten.
    if (value != property.first)
        store({&property, std::move(value)});
    else if (find(property))
        std::erase_if(changed().entries, [&](const Entry& entry) { return entry.property == &property; });
}

void LayerValues::setValue(const KeyPath& path, LayerValue value)
{
    const LayerPropertyInfo& property = path.property();
    if (path.part() == Part::whole) {
        setValue(property, std::move(value));
    } else if (std::holds_alternative<CATransform3D>(property.first)) {
        TransformParts parts = partsOf(property);
        setPart(parts, path, value);
        // This goes past the comparison with the first value, because the parts may hold what the
        // matrix cannot show, such as a rotation under a scale of 0.
        store({&property, parts.joined(), std::make_shared<const TransformParts>(parts)});
    } else {
        LayerValue whole = this->value(property);
        // The number lies in the local copy, which then takes the usual way and is dropped if it
        // equals the first value.
        double* const number = numberIn(whole, path.part());
        if (!number)
            refuse(path);
        *number = taken<double>(value, path);
        setValue(property, std::move(whole));
    }
}

TransformParts LayerValues::partsOf(const LayerPropertyInfo& property) const
{
    const Entry* const entry = find(property);
    // Parts that were set are preferred to taking the matrix apart, which could not bring back all
    // of them. The property must hold a CATransform3D, as both callers check by its first value.
    return entry && entry->parts ? *entry->parts : TransformParts(std::get<CATransform3D>(value(property)));
}

const LayerValues::Entries& LayerValues::entries() const
{
    static const Entries none;
    return m_held ? m_held->entries : none;
}

// Every write has to come through here, so that other LayerValues sharing the entries keep what
// they had. Entries found before the call may belong to the old copy.
LayerValues::Held& LayerValues::changed()
{
    if (!m_held)
        m_held = std::make_shared<Held>();
    else if (m_held.use_count() > 1)
        m_held = std::make_shared<Held>(*m_held);
    return *m_held;
}

void LayerValues::store(Entry entry)
{
    Held& held = changed();
    const int index = entry.property->index;
    // The order by index must hold for the search in find. With indexes 2, 5 and 9 held, 7 goes in
    // before 9, while 5 replaces its entry.
    const auto place = std::ranges::lower_bound(held.entries, index, {}, indexOf);
    if (place != held.entries.end() && place->property == entry.property)
        *place = std::move(entry);
    else
        held.entries.insert(place, std::move(entry));
    held.present |= std::uint64_t(1) << (index % 64);
}

int LayerValues::indexOf(const Entry& entry)
{
    return entry.property->index;
}
