#pragma once

#include "Core/JsonRecord.h"

namespace BrovikKit::EditorKeys {

/// Named as in keymap files. On this desktop `command` is the Ctrl key, `option` is Alt, and `control` is Super.
enum class Modifier { control, option, shift, command };
constexpr auto caseNames(Modifier)
{
    return std::array{"control", "option", "shift", "command"};
}

/// One key, pressed together with modifiers. Keymap files and people write it as text: "shift+cmd+k".
class Chord {
public:
    Chord() = default;
    /// The key as it stands: one character in lower case, or one of the `namedKeys`. Modifiers come in any order.
    explicit Chord(QString key, const std::vector<Modifier>& modifiers = {});

    /// Modifiers in any order and by any of their words, in any case; the plus key is "plus". None for other text.
    static std::optional<Chord> parse(const QString& text);
    QString text() const;

    const QString& key() const { return m_key; }
    /// In the order of the cases, each at most once.
    const std::vector<Modifier>& modifiers() const { return m_modifiers; }
    bool has(Modifier modifier) const;

    /// The words for each modifier, in the order of the cases. `text` writes the first.
    static const std::vector<QStringList>& modifierWords();
    /// "f5", "left", "return" …
    static const QStringList& namedKeys();

    bool operator==(const Chord& other) const;
    /// By key, then by modifiers.
    bool operator<(const Chord& other) const;

private:
    QString m_key;
    std::vector<Modifier> m_modifiers;
};

void decode(const Platform::JsonDecoder& json, Chord& chord);
Platform::JsonValue encode(const Chord& chord);

/// Chords pressed one after another, at least one: "cmd+k cmd+0".
class Sequence {
public:
    explicit Sequence(Chord first = {}, const std::vector<Chord>& others = {});

    /// Chords with blanks between them; none when one is not understood.
    static std::optional<Sequence> parse(const QString& text);
    QString text() const;
    /// With the modifiers by their full names, to sort by.
    QString fullText() const;

    const std::vector<Chord>& chords() const { return m_chords; }
    /// Whether `other` begins with this sequence and goes on.
    bool isPrefix(const Sequence& other) const { return isStart(m_chords, other); }
    static bool isStart(const std::vector<Chord>& typed, const Sequence& sequence);

    bool operator==(const Sequence&) const = default;
    /// A sequence comes right before those that it starts.
    bool operator<(const Sequence& other) const { return m_chords < other.m_chords; }

private:
    std::vector<Chord> m_chords;
};

/// One chord stands for itself; several are a list.
void decode(const Platform::JsonDecoder& json, Sequence& sequence);
Platform::JsonValue encode(const Sequence& sequence);

size_t qHash(const Chord& chord, size_t seed = 0);
size_t qHash(const Sequence& sequence, size_t seed = 0);

}
