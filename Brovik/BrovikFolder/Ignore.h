#pragma once

#include "BrovikFolder/System.h"

#include <span>
#include <string>
#include <string_view>
#include <variant>

/// Ignore files: a pattern a line, of what to leave alone in a folder. Names are compared character by character, as
/// they are stored.
namespace BrovikKit::Folder::Ignore {

/// A path as the rules compare it.
using Names = std::vector<std::u32string>;

/// A pattern for one name: `*`, `?`, `[a-z]`, `[!x]`, `[[:digit:]]`, and a backslash before what stands for itself.
class Glob {
public:
    /// None when a bracket is not closed, a class is not known, or a backslash stands at the end.
    static std::optional<Glob> parse(std::u32string_view text);

    bool matches(std::u32string_view name, bool ignoresCase) const;
    bool operator==(const Glob&) const = default;

    struct Range {
        char32_t first, last;
        bool operator==(const Range&) const = default;
    };
    /// Of the twelve known names: "alpha", "digit" …
    struct Class {
        std::u32string name;
        bool operator==(const Class&) const = default;
    };
    struct Set {
        bool isNegated = false;
        std::vector<std::variant<Range, Class>> items;
        bool operator==(const Set&) const = default;
    };
    struct Any {
        bool operator==(const Any&) const = default;
    };
    struct Star {
        bool operator==(const Star&) const = default;
    };
    using Token = std::variant<char32_t, Set, Any, Star>;

private:
    std::vector<Token> m_tokens;
};

/// One line.
struct Rule {
    /// Any number of folders: `**`.
    struct AnyFolders {
        bool operator==(const AnyFolders&) const = default;
    };

    QString source; ///< the line as it stands in the file
    bool isNegated = false; ///< takes back what an earlier line ignores
    bool isFolderOnly = false;
    bool isAnchored = false; ///< matches the whole path, not only its last name
    bool isValid = false; ///< an invalid rule never matches
    std::vector<std::variant<Glob, AnyFolders>> parts;
    bool operator==(const Rule&) const = default;

    /// None for blank lines and comments.
    static std::optional<Rule> parse(const QString& line);
    bool matches(std::span<const std::u32string> path, bool isFolder, bool ignoresCase) const;
};

/// One file.
struct Rules {
    QList<Rule> rules;
    bool operator==(const Rules&) const = default;

    static Rules parse(const QString& text);
    /// Whether a path is ignored; none when no rule speaks of it. The last one that does decides.
    std::optional<bool> decision(const Path& path, bool isFolder, bool ignoresCase = false) const;
    std::optional<bool> decision(std::span<const std::u32string> path, bool isFolder, bool ignoresCase) const;
};

/// The files of a folder and of those around it. The innermost that speaks of a path decides.
struct Stack {
    struct Level {
        Path folder; ///< that holds the file
        Rules rules;
        bool operator==(const Level&) const = default;
    };

    QList<Level> levels; ///< outermost first
    bool ignoresCase = false;
    bool operator==(const Stack&) const = default;

    Stack pushing(const Rules& rules, const Path& folder) const;
    /// For a path in a folder that is not ignored itself.
    bool decision(const Path& path, bool isFolder) const;
    /// For any path: nothing in an ignored folder can be taken back.
    bool isIgnored(const Path& path, bool isFolder) const;
};

}
