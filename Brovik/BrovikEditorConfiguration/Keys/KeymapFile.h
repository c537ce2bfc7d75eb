#pragma once

#include "BrovikEditorConfiguration/Keys/Preset.h"

namespace BrovikKit::EditorKeys {

/// A small JSON file in which people say which keys they want:
///
///     {
///         "version": 1,
///         "preset": "vscode",
///         "bindings": { "find": ["cmd+f", "cmd+k f"] },
///         "unbind": ["cmd+g", "zoomIn"]
///     }
///
/// "preset" is what to start from, "none" for nothing. An entry of "unbind" is a command or a sequence of chords.
struct File {
    static constexpr qint64 supportedVersion = 1;

    qint64 version = supportedVersion;
    std::optional<QString> preset;
    CommandTable<QString> bindings;
    std::vector<QString> unbind;

    struct Problem {
        enum class Kind { badChord, unknownPreset, unknownCommand, conflict, reservedChord };

        Kind kind;
        QString path; ///< where in the file: "bindings.find[1]"
        QString message; ///< for a person

        bool operator==(const Problem&) const = default;
    };

    struct Loaded {
        Keymap base; ///< the preset, without what the file binds anew or unbinds
        Keymap user; ///< what the file binds
        std::vector<Problem> problems;

        Layers layers() const { return {{user, base}}; }
        bool operator==(const Loaded&) const = default;
    };

    /// The file is of another version.
    class Unsupported : public std::runtime_error {
    public:
        explicit Unsupported(qint64 version);

        const qint64 version;
        static constexpr qint64 supported = supportedVersion;
    };

    /// Throws `Platform::JsonError` for what is no keymap file, and `Unsupported`. Everything else that is wrong
    /// becomes a problem, and the rest of the file counts.
    static Loaded load(const QByteArray& bytes);
    /// Throws `Platform::FileError` as well.
    static Loaded loadContents(const QString& path);
    Loaded resolve() const;

    /// A file that binds what the keymap binds, and starts from nothing.
    static File spellingOut(const Keymap& keymap);
    QByteArray write() const;

    static constexpr auto fields()
    {
        using Platform::Field;
        return std::tuple{
            Field{"version", &File::version, true},
            Field{"preset", &File::preset},
            Field{"bindings", &File::bindings},
            Field{"unbind", &File::unbind},
        };
    }
    bool operator==(const File&) const = default;
};

constexpr auto caseNames(File::Problem::Kind)
{
    return std::array{"badChord", "unknownPreset", "unknownCommand", "conflict", "reservedChord"};
}

size_t qHash(const File::Problem& problem, size_t seed = 0);

}
