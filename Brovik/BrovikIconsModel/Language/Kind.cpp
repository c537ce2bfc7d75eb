/*
 * Describes the kinds of files through one constant table and finds the kind of a path. The
 * accessors use a kind's value as the index of its row, so the table and the enumeration have to
 * keep the same order. `classify` goes the other way: it looks a name up in two hashes that are
 * made from the word columns of the same table, so a new extension or file name needs no more than
 * an entry there.
 */
#include "BrovikIconsModel/Language/Kind.h"

#include "BrovikIconsModel/Paths.h"

#include <QHash>

namespace BrovikKit::Icons::Language {

using namespace Platform;

namespace {

// A row of the table. `extensions` and `fileNames` are lists of words with spaces between them; a
// field that a row leaves out is an empty string and means that there is none. As the size of the
// table comes from the enumeration, a surplus row does not compile, but rows in the wrong order
// do.
struct Facts {
    const char* title;
    const char* letters;
    Family family;
    const char* extensions = ""; ///< in lower case, as the names are
    const char* typeIdentifier = "";
    const char* fileNames = "";
};

// clang-format off
constexpr std::array<Facts, allCases<Kind>().size()> table{{
    {"Assembly", "AS", Family::compiled, "asm s", "public.assembly-source"},
    {"BASIC", "BA", Family::scripting, "bas vb vbs"},
    {"C", "C", Family::compiled, "c h", "public.c-source"},
    {"CMake", "CM", Family::build, "cmake", "", "cmakelists.txt"},
    {"C++", "C+", Family::compiled, "cc cpp cxx hh hpp hxx", "public.c-plus-plus-source"},
    {"C#", "C#", Family::compiled, "cs csx"},
    {"CSS", "CS", Family::web, "css"},
    {"Dockerfile", "DK", Family::build, "dockerfile", "", "containerfile dockerfile"},
    {"Elixir", "EX", Family::scripting, "ex exs"},
    {"Erlang", "ER", Family::scripting, "erl hrl"},
    {"Git ignore file", "GI", Family::data, "", "", ".dockerignore .gitattributes .gitignore"},
    {"Go", "GO", Family::compiled, "go"},
    {"GraphQL", "GQ", Family::web, "gql graphql"},
    {"Haskell", "HS", Family::compiled, "hs lhs"},
    {"HTML", "<>", Family::web, "htm html xhtml", "public.html"},
    {"Settings file", "IN", Family::data, "cfg conf ini properties xcconfig", "", ".editorconfig .gitconfig"},
    {"Java", "JA", Family::compiled, "java"},
    {"JavaScript", "JS", Family::scripting, "cjs js jsx mjs", "com.netscape.javascript-source"},
    {"JSON", "{}", Family::data, "json jsonc resolved xcstrings", "public.json"},
    {"Julia", "JU", Family::scripting, "jl"},
    {"LaTeX", "TX", Family::text, "bib cls sty tex"},
    {"Lisp", "()", Family::scripting, "clj cljs edn el lisp scm"},
    {"Lua", "LU", Family::scripting, "lua"},
    {"Makefile", "MK", Family::build, "mak mk", "", "gnumakefile makefile"},
    {"Markdown", "MD", Family::text, "markdown md mdown", "net.daringfireball.markdown"},
    {"Metal", "MT", Family::compiled, "metal"},
    {"Objective-C", "OC", Family::compiled, "m mm", "public.objective-c-source"},
    {"Pascal", "PA", Family::compiled, "dpr lpr pas pp"},
    {"Perl", "PL", Family::scripting, "pl pm", "public.perl-script"},
    {"PHP", "PH", Family::scripting, "php phtml", "public.php-script"},
    {"Plain text", "=", Family::text, "log text txt", "public.plain-text"},
    {"PowerShell", "PS", Family::scripting, "ps1 psd1 psm1"},
    {"Python", "PY", Family::scripting, "py pyi pyw", "public.python-script"},
    {"R", "R", Family::scripting, "r"},
    {"Ruby", "RB", Family::scripting, "gemspec rake rb ru", "public.ruby-script",
        "brewfile fastfile gemfile podfile rakefile"},
    {"Rust", "RS", Family::compiled, "rs"},
    {"Scala", "SC", Family::compiled, "sc scala"},
    {"Sass and Less", "SS", Family::web, "less sass scss"},
    {"Shell script", ">_", Family::build, "bash command fish sh zsh", "public.shell-script",
        ".bash_profile .bashrc .envrc .profile .zprofile .zshrc"},
    {"SQL", "SQ", Family::data, "sql"},
    {"Swift", "SW", Family::compiled, "swift", "public.swift-source"},
    {"TOML", "TO", Family::data, "toml"},
    {"TypeScript", "TS", Family::scripting, "cts mts ts tsx"},
    {"XML", "</", Family::web, "entitlements plist storyboard svg xib xml xsd xsl", "public.xml"},
    {"YAML", "YM", Family::data, "yaml yml", "public.yaml"},
    {"Zig", "ZG", Family::compiled, "zig"},
    {"Unknown file", "?", Family::unknown},
}};
// clang-format on

const Facts& facts(Kind kind)
{
    return table[std::size_t(kind)];
}

// Inverts the column that `words` points to, from kind to words into word to kind.
QHash<QString, Kind> kindsBy(const char* Facts::*words)
{
    QHash<QString, Kind> kinds;
    // Later rows replace earlier ones, so a word listed twice would go to the later kind. Empty
    // parts are skipped because an empty column would otherwise enter an empty word, and a name
    // that ends in a dot would match it.
    for (const Kind kind : allCases<Kind>()) {
        for (const QString& word : QString(facts(kind).*words).split(' ', Qt::SkipEmptyParts))
            kinds.insert(word, kind);
    }
    return kinds;
}

}

QString title(Family family)
{
    // In the order of Family, whose value is the index.
    constexpr std::array titles{"Compiled language", "Scripting language", "Web language", "Data and settings",
        "Shell and build", "Text and documents", "Unknown file"};
    return titles[std::size_t(family)];
}

QString title(Kind kind)
{
    return facts(kind).title;
}

QString summary(Kind kind)
{
    // Titles such as "Shell script" or "Settings file" already say what the file is and get no
    // ending. A new kind falls to the default and reads like "Zig source" unless it is listed
    // here.
    switch (kind) {
    case Kind::cmake:
    case Kind::dockerfile:
    case Kind::gitignore:
    case Kind::ini:
    case Kind::make:
    case Kind::shell:
        return title(kind);
    case Kind::json:
    case Kind::plain:
    case Kind::swift:
    case Kind::toml:
    case Kind::xml:
    case Kind::yaml:
        return title(kind) + " file";
    case Kind::unknown:
        return "File of unknown kind";
    default:
        return title(kind) + " source";
    }
}

QString letters(Kind kind)
{
    return facts(kind).letters;
}

Family family(Kind kind)
{
    return facts(kind).family;
}

std::optional<QString> typeIdentifier(Kind kind)
{
    // The table's empty string becomes no value, so callers never get an empty identifier.
    const QString identifier = facts(kind).typeIdentifier;
    return identifier.isEmpty() ? std::nullopt : std::optional(identifier);
}

std::optional<QString> identifier(Kind kind)
{
    // The unknown kind has a case name too, which must not pass for that of a language.
    return kind == Kind::unknown ? std::nullopt : std::optional(rawValue(kind));
}

// The whole name goes first: "src/CMakeLists.txt" is found as "cmakelists.txt" and is CMake,
// although its extension alone would make it plain text.
Kind classify(const QString& path)
{
    // Both hashes are built on the first call and only read after that.
    static const QHash<QString, Kind> byFileName = kindsBy(&Facts::fileNames);
    static const QHash<QString, Kind> byExtension = kindsBy(&Facts::extensions);

    // The words of the table are in lower case, so the name has to be as well.
    const QString name = fileName(path).toLower();
    if (const auto found = byFileName.find(name); found != byFileName.end())
        return *found;
    // Only the last dot counts, so "a.test.ts" gives "ts". The position is -1 without a dot and 0
    // where the name begins with its only one; neither leaves an extension, so ".json" is unknown
    // while ".gitignore" was found above as a whole name.
    const qsizetype dot = name.lastIndexOf('.');
    return dot > 0 ? byExtension.value(name.mid(dot + 1), Kind::unknown) : Kind::unknown;
}

}
