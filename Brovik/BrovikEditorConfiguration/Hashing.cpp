/*
 * Gives the option and key types their hash functions, by way of one template that chooses how to
 * go on by the shape of the type. Records with `fields()` are taken apart member by member and
 * lists element by element; what is left goes to its own `qHash`, which for chords and commands is
 * defined further down. Each step starts from the seed that the last one gave, so order counts.
 * Values that compare equal must hash alike, so a change to an `operator==` has to be matched
 * here.
 */
#include "BrovikEditorConfiguration/Configuration.h"
#include "BrovikEditorConfiguration/Keys/KeymapFile.h"
#include "BrovikEditorConfiguration/Vim/Help.h"

namespace BrovikKit {

/// Goes through records, lists and variants down to what has a `qHash` of its own.
template <typename Value> static size_t hashOf(size_t seed, const Value& value);

// Folds from left to right, each result being the seed for the next value. It and `hashOf` call
// each other, which is why `hashOf` is declared beforehand.
template <typename... Values> static size_t hashOfAll(size_t seed, const Values&... values)
{
    ((seed = hashOf(seed, values)), ...);
    return seed;
}

template <typename Value> static size_t hashOf(size_t seed, const Value& value)
{
    if constexpr (requires { Value::fields(); }) {
        return std::apply([&](auto... field) { return hashOfAll(seed, value.*field.member...); }, Value::fields());
    } else if constexpr (requires { value.second; }) {
        return hashOfAll(seed, value.first, value.second);
    } else if constexpr (requires { value.has_value(); }) {
        return value ? hashOf(seed, *value) : hashOf(seed, false);
    } else if constexpr (requires { value.index(); }) {
        // The index goes in as well, because empty alternatives add nothing: `None` and `Pending`
        // in a `Keymap::Lookup` differ by their index 0 and 1 alone.
        return std::visit([&](const auto& chosen) { return hashOfAll(seed, value.index(), chosen); }, value);
    } else if constexpr (std::ranges::range<Value> && !std::is_same_v<Value, QString>) {
        for (const auto& element : value)
            seed = hashOf(seed, element);
        // The size keeps nested lists apart. Without it {{a}, {b}} and {{a, b}, {}} would both
        // hash as a, then b.
        return hashOf(seed, value.size());
    } else if constexpr (std::is_enum_v<Value>) {
        return hashOf(seed, int(value));
    } else if constexpr (std::is_empty_v<Value>) {
        return seed;
    } else {
        // Numbers and strings end here, and so do classes without `fields()`, such as `Chord`, for
        // which this calls the `qHash` below.
        return qHashMulti(seed, value);
    }
}

size_t Editor::qHash(const Configuration& configuration, size_t seed)
{
    return hashOf(seed, configuration);
}

size_t EditorAccessibility::qHash(const Options& options, size_t seed)
{
    return hashOf(seed, options);
}

size_t EditorBehaviour::qHash(const Options& options, size_t seed)
{
    return hashOf(seed, options);
}

size_t EditorDisplay::qHash(const Options& options, size_t seed)
{
    return hashOf(seed, options);
}

size_t EditorGutter::qHash(const Options& options, size_t seed)
{
    return hashOf(seed, options);
}

size_t EditorMaps::qHash(const Placement& placement, size_t seed)
{
    return hashOf(seed, placement);
}

size_t EditorText::qHash(const Spaces& spaces, size_t seed)
{
    return hashOfAll(seed, spaces.count);
}

size_t EditorText::qHash(const Column& column, size_t seed)
{
    return hashOfAll(seed, column.column);
}

size_t EditorText::qHash(const Indentation& indentation, size_t seed)
{
    return hashOf(seed, indentation);
}

size_t EditorText::qHash(const Wrap& wrap, size_t seed)
{
    return hashOf(seed, wrap);
}

size_t EditorText::qHash(const Options& options, size_t seed)
{
    return hashOf(seed, options);
}

size_t EditorKeys::qHash(const Chord& chord, size_t seed)
{
    // Chords compare their keys with `canonicallyEqual`, so the key is hashed by `canonicalHash`
    // and not as a plain string. The members are passed one by one: `hashOf` on the whole chord
    // would come back to this function without end.
    return hashOfAll(seed, Platform::canonicalHash(chord.key()), chord.modifiers());
}

size_t EditorKeys::qHash(const Sequence& sequence, size_t seed)
{
    return hashOfAll(seed, sequence.chords());
}

size_t EditorKeys::qHash(const Command& command, size_t seed)
{
    // Follows the comparison of commands, which is also by `canonicallyEqual`.
    return hashOfAll(seed, Platform::canonicalHash(command.rawValue));
}

size_t EditorKeys::qHash(const Bindings& bindings, size_t seed)
{
    return hashOf(seed, bindings);
}

size_t EditorKeys::qHash(const Bindings::Conflict& conflict, size_t seed)
{
    return hashOfAll(seed, conflict.chord, conflict.commands);
}

size_t EditorKeys::qHash(const Keymap& keymap, size_t seed)
{
    return hashOf(seed, keymap);
}

size_t EditorKeys::qHash(const Keymap::Lookup& lookup, size_t seed)
{
    return hashOf(seed, lookup);
}

size_t EditorKeys::qHash(const Keymap::Conflict& conflict, size_t seed)
{
    return hashOfAll(seed, conflict.kind, conflict.sequence, conflict.commands);
}

size_t EditorKeys::qHash(const Layers& layers, size_t seed)
{
    // `Layers` has no `fields()`, so a new member that takes part in its `==` has to be added here
    // by hand to count in the hash.
    return hashOfAll(seed, layers.keymaps);
}

size_t EditorKeys::qHash(const Reserved& reserved, size_t seed)
{
    return hashOfAll(seed, reserved.chord, reserved.reason);
}

size_t EditorKeys::qHash(const File::Problem& problem, size_t seed)
{
    return hashOfAll(seed, problem.kind, problem.path, problem.message);
}

size_t EditorKeys::Vim::qHash(const Entry& entry, size_t seed)
{
    return hashOfAll(seed, entry.name, entry.keys);
}

}
