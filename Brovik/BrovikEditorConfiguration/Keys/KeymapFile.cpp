/*
 * Turns JSON bytes into two keymaps with a list of problems, and a keymap back into such a file.
 * Loading parses and decodes, insists on one version, then resolves: the preset becomes the base,
 * the file's own bindings go to the user map and push their commands out of the base, and the
 * entries to unbind thin the base further. These steps share one problem list and carry on after a
 * bad entry, so the rest of the file still counts.
 */
#include "BrovikEditorConfiguration/Keys/KeymapFile.h"

#include "Core/Files.h"

namespace BrovikKit::EditorKeys {

using Kind = File::Problem::Kind;

static const QString noPreset = QStringLiteral("none");

// Within the message, version means the parameter, as the base class is built before the member. A
// file of version 2 reads "The keymap is of version 2; only version 1 can be read."
File::Unsupported::Unsupported(qint64 version)
    : std::runtime_error("The keymap is of version " + std::to_string(version) + "; only version "
        + std::to_string(supported) + " can be read.")
    , version(version)
{
}

File::Loaded File::load(const QByteArray& bytes)
{
    const auto file = Platform::decodeJson<File>(Platform::parseJson(bytes));
    // Lower and higher numbers are refused alike. Decoding has already succeeded here, so a file
    // of the wrong shape fails earlier, whatever its version.
    if (file.version != supportedVersion)
        throw Unsupported(file.version);
    return file.resolve();
}

File::Loaded File::loadContents(const QString& path)
{
    return load(Platform::readFile(path));
}

/// Whether the editor itself knows what to do. Other commands are for its host.
static bool isPerformed(const Command& command)
{
    static const Bindings earlier = bindings(Preset::legacyStandard);
    return Bindings::standard().table.contains(command) || earlier.table.contains(command);
}

static QString quoted(const QString& text)
{
    return QString::fromUtf8(Platform::writeJson(text, {.isPretty = false}));
}

static Keymap resolvePreset(const std::optional<QString>& name, std::vector<File::Problem>& problems)
{
    // A file that names no preset gets the standard silently; an unknown name gets it with a
    // problem.
    if (!name)
        return keymap(Preset::xcode);
    if (name == noPreset)
        return {};
    if (const auto preset = Platform::fromRawValue<Preset>(*name))
        return keymap(*preset);
    QStringList names;
    for (const char* known : caseNames(Preset{}))
        names.append(QString::fromLatin1(known));
    problems.push_back({Kind::unknownPreset, "preset",
        *name + " is no preset (" + (names << noPreset).join(", ") + "): the standard is used"});
    return keymap(Preset::xcode);
}

/// The sequences that can be read.
static std::vector<Sequence> readSequences(
    const std::vector<QString>& entries, const QString& path, std::vector<File::Problem>& problems)
{
    std::vector<Sequence> sequences;
    for (int i = 0; i < std::ssize(entries); ++i) {
        // The index counts all entries, including unreadable ones, so that it points to the right
        // place in the file.
        const QString place = QStringLiteral("%1[%2]").arg(path, QString::number(i));
        const auto sequence = Sequence::parse(entries[i]);
        if (!sequence) {
            problems.push_back({Kind::badChord, place, quoted(entries[i]) + " is not a sequence of chords"});
            continue;
        }
        // Only the first chord is looked up: a reserved chord later in a sequence brings no
        // warning.
        const Chord& first = sequence->chords().front();
        if (const auto reason = Reserved::lookup(first))
            problems.push_back({Kind::reservedChord, place,
                first.text() + " is kept by the system (" + *reason + "): kept here, and it may never arrive"});
        sequences.push_back(*sequence);
    }
    return sequences;
}

static void removeSequence(Keymap& keymap, const Sequence& sequence)
{
    // A command goes when it loses its last sequence, but keeps the others: without cmd+=, zoomIn
    // still has cmd+plus and shift+cmd+plus. The iterator comes from erase or next, since an
    // erased entry must not be advanced.
    for (auto entry = keymap.table.begin(); entry != keymap.table.end();) {
        auto& sequences = entry->second;
        const bool hadIt = std::erase(sequences, sequence) > 0;
        entry = hadIt && sequences.empty() ? keymap.table.erase(entry) : std::next(entry);
    }
}

static void applyUnbind(const std::vector<QString>& entries, Keymap& base, std::vector<File::Problem>& problems)
{
    for (int i = 0; i < std::ssize(entries); ++i) {
        const QString& entry = entries[i];
        const QString place = QStringLiteral("unbind[%1]").arg(i);
        // A command name is tried before a sequence. When neither fits, a plus sign decides
        // whether the problem speaks of a bad chord or an unknown command.
        if (isPerformed({entry}))
            base.table.erase({entry});
        else if (const auto sequence = Sequence::parse(entry))
            removeSequence(base, *sequence);
        else if (entry.contains('+'))
            problems.push_back({Kind::badChord, place, quoted(entry) + " is not a command or a sequence of chords"});
        else
            problems.push_back(
                {Kind::unknownCommand, place, entry + " is not a command this editor performs: nothing to unbind"});
    }
}

File::Loaded File::resolve() const
{
    Loaded loaded;
    auto& problems = loaded.problems;
    loaded.base = resolvePreset(preset, problems);
    for (const auto& [command, entries] : bindings) {
        const QString path = "bindings." + command.rawValue;
        if (!isPerformed(command))
            problems.push_back({Kind::unknownCommand, path,
                command.rawValue + " is not a command this editor performs: kept, for a host that does"});
        // The preset's keys give way only if at least one entry could be read. An empty or wholly
        // unreadable list leaves them in force.
        if (auto sequences = readSequences(entries, path, problems); !sequences.empty()) {
            loaded.user.table[command] = std::move(sequences);
            loaded.base.table.erase(command);
        }
    }
    // Only the base is thinned: a sequence that the file both binds and unbinds stays in the user
    // map.
    applyUnbind(unbind, loaded.base, problems);
    // Conflicts are sought among the file's own bindings, so a key that merely covers one of the
    // preset is not reported.
    for (const auto& [kind, sequence, commands] : loaded.user.conflicts()) {
        const bool isSame = kind == Keymap::Conflict::Kind::sameSequence;
        QStringList names;
        for (const Command& command : commands)
            names.append(command.rawValue);
        problems.push_back({Kind::conflict, "bindings",
            sequence.text() + (isSame ? " is bound twice: " : " is the start of another sequence: ")
                + names.join(", ")});
    }
    return loaded;
}

// Naming no preset matters: with the field left out, resolve would start from the standard and add
// its keys to those listed.
File File::spellingOut(const Keymap& keymap)
{
    File file{.preset = noPreset};
    for (const auto& [command, sequences] : keymap.table) {
        auto& texts = file.bindings[command];
        for (const Sequence& sequence : sequences)
            texts.push_back(sequence.text());
    }
    return file;
}

QByteArray File::write() const
{
    return Platform::writeJson(Platform::encode(*this), {.sortsKeys = true});
}

}
