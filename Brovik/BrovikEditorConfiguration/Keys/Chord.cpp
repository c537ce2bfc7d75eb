/*
 * Turns chords and sequences of chords into text and JSON and back, and defines how they compare.
 * Text is split at blanks into chords and at plus signs into words, the last word being the key.
 * Parsing gives nothing as soon as one part is not understood. Chords are built through the
 * constructor, which puts their modifiers in order; comparing, searching and writing rely on that.
 */
#include "BrovikEditorConfiguration/Keys/Chord.h"

#include "Core/Characters.h"
#include "Core/TextOrder.h"

#include <QStringList>

namespace BrovikKit::EditorKeys {

using Platform::JsonDecoder;
using Platform::JsonError;
using Platform::JsonValue;

Chord::Chord(QString key, const std::vector<Modifier>& modifiers)
    : m_key(std::move(key))
    , m_modifiers(modifiers)
{
    // Sorted and without repeats, so that {command, shift, shift} and {shift, command} are the
    // same chord, and so that `has` can use a binary search.
    std::ranges::sort(m_modifiers);
    m_modifiers.erase(std::unique(m_modifiers.begin(), m_modifiers.end()), m_modifiers.end());
}

const std::vector<QStringList>& Chord::modifierWords()
{
    // Indexed by the value of the enum, so the entries must stay in the order control, option,
    // shift, command.
    static const std::vector<QStringList> words{
        {"ctrl", "control"}, {"option", "opt", "alt"}, {"shift"}, {"cmd", "command"}};
    return words;
}

const QStringList& Chord::namedKeys()
{
    static const QStringList names = [] {
        QStringList all{"left", "right", "up", "down", "return", "tab", "escape", "delete", "forwarddelete", "space",
            "home", "end", "pageup", "pagedown"};
        for (int number = 1; number <= 20; ++number)
            all.append(QStringLiteral("f%1").arg(number));
        return all;
    }();
    return names;
}

static std::optional<Modifier> modifierCalled(const QString& word)
{
    for (const Modifier modifier : Platform::allCases<Modifier>()) {
        if (Chord::modifierWords()[std::size_t(modifier)].contains(word))
            return modifier;
    }
    return {};
}

std::optional<Chord> Chord::parse(const QString& text)
{
    QStringList words = text.toLower().split(u'+');
    // There is at least one part to take, since splitting an empty text gives one empty word.
    // "Shift+Cmd+K" leaves "shift" and "cmd" in the list and has "k" as its key.
    const QString key = words.takeLast();
    // One character may take several code units, so the length of the first composed character is
    // compared with that of the whole key. A blank is refused because it separates the chords of a
    // sequence; that key is written "space".
    const bool isCharacter = !key.isEmpty() && key != " " && Platform::composedRange(key, 0).length == key.size();
    if (!isCharacter && key != "plus" && !namedKeys().contains(key))
        return {};

    std::vector<Modifier> modifiers;
    for (const QString& word : words) {
        const auto modifier = modifierCalled(word);
        if (!modifier)
            return {};
        modifiers.push_back(*modifier);
    }
    return Chord(key == "plus" ? QStringLiteral("+") : key, modifiers);
}

QString Chord::text() const
{
    QStringList words;
    for (const Modifier modifier : m_modifiers)
        words.append(modifierWords()[std::size_t(modifier)].first());
    // A bare "+" would be taken for a separator when `parse` reads the text again.
    words.append(m_key == "+" ? QStringLiteral("plus") : m_key);
    return words.join(u'+');
}

bool Chord::has(Modifier modifier) const
{
    return std::ranges::binary_search(m_modifiers, modifier);
}

bool Chord::operator==(const Chord& other) const
{
    return m_modifiers == other.m_modifiers && Platform::canonicallyEqual(m_key, other.m_key);
}

bool Chord::operator<(const Chord& other) const
{
    // Has to agree with `==` on which keys are the same, because chords and sequences serve as
    // keys of a `std::map` in `commandsByKeys`.
    if (Platform::canonicallyEqual(m_key, other.m_key))
        return m_modifiers < other.m_modifiers;
    return Platform::CanonicalLess{}(m_key, other.m_key);
}

void decode(const JsonDecoder& json, Chord& chord)
{
    const auto key = json.required<QString>("key");
    // Going through the constructor sorts the modifiers, whatever their order in the JSON.
    chord = Chord(key, json.value("modifiers", std::vector<Modifier>{}));
}

JsonValue encode(const Chord& chord)
{
    return JsonValue::Object{{"key", chord.key()}, {"modifiers", Platform::encode(chord.modifiers())}};
}

Sequence::Sequence(Chord first, const std::vector<Chord>& others)
    : m_chords{std::move(first)}
{
    m_chords.insert(m_chords.end(), others.begin(), others.end());
}

std::optional<Sequence> Sequence::parse(const QString& text)
{
    std::vector<Chord> chords;
    for (const QString& part : text.split(u' ', Qt::SkipEmptyParts)) {
        const auto chord = Chord::parse(part);
        if (!chord)
            return {};
        chords.push_back(*chord);
    }
    if (chords.empty())
        return {};
    // With a single chord the second range is empty.
    return Sequence(chords.front(), {chords.begin() + 1, chords.end()});
}

QString Sequence::text() const
{
    QStringList texts;
    for (const Chord& chord : m_chords)
        texts.append(chord.text());
    return texts.join(u' ');
}

QString Sequence::fullText() const
{
    QStringList texts;
    for (const Chord& chord : m_chords) {
        QString text;
        for (const Modifier modifier : chord.modifiers())
            text += Platform::rawValue(modifier) + u'+';
        // The plus key stays "+" here, unlike in `text`, so the result is for sorting and not for
        // `parse`.
        texts.append(text + chord.key());
    }
    return texts.join(u' ');
}

bool Sequence::isStart(const std::vector<Chord>& typed, const Sequence& sequence)
{
    const auto& chords = sequence.m_chords;
    // The sizes are compared first because `std::equal` gets no end for the second range and would
    // read past a shorter one. Equal length is no start, while an empty `typed` starts every
    // sequence.
    return typed.size() < chords.size() && std::equal(typed.begin(), typed.end(), chords.begin());
}

void decode(const JsonDecoder& json, Sequence& sequence)
{
    // What is not a list is read as one chord, the form that `encode` writes for a sequence of
    // length one.
    if (!std::holds_alternative<JsonValue::Array>(json.value().content())) {
        sequence = Sequence(json.as<Chord>());
        return;
    }
    const auto chords = json.as<std::vector<Chord>>();
    // Comes before `front()`, which needs a list that is not empty.
    if (chords.empty())
        json.fail(JsonError::Kind::badValue, QStringLiteral("a sequence of keys has at least one chord"));
    sequence = Sequence(chords.front(), {chords.begin() + 1, chords.end()});
}

JsonValue encode(const Sequence& sequence)
{
    const auto& chords = sequence.chords();
    return chords.size() == 1 ? encode(chords.front()) : Platform::encode(chords);
}

}
