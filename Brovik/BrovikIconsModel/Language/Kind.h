#pragma once

#include "Core/NamedCases.h"

/// Languages of programs, documents, data and builds, as far as the name of a file tells them apart.
namespace BrovikKit::Icons::Language {

enum class Family { compiled, scripting, web, data, build, text, unknown };

constexpr auto caseNames(Family)
{
    return std::array{"compiled", "scripting", "web", "data", "build", "text", "unknown"};
}

enum class Kind {
    assembly,
    basic,
    c,
    cmake,
    cpp,
    csharp,
    css,
    dockerfile,
    elixir,
    erlang,
    gitignore,
    go,
    graphql,
    haskell,
    html,
    ini,
    java,
    javascript,
    json,
    julia,
    latex,
    lisp,
    lua,
    make,
    markdown,
    metal,
    objectivec,
    pascal,
    perl,
    php,
    plain,
    powershell,
    python,
    r,
    ruby,
    rust,
    scala,
    scss,
    shell,
    sql,
    swift,
    toml,
    typescript,
    xml,
    yaml,
    zig,
    unknown
};

constexpr auto caseNames(Kind)
{
    return std::array{"assembly", "basic", "c", "cmake", "cpp", "csharp", "css", "dockerfile", "elixir", "erlang",
        "gitignore", "go", "graphql", "haskell", "html", "ini", "java", "javascript", "json", "julia", "latex", "lisp",
        "lua", "make", "markdown", "metal", "objectivec", "pascal", "perl", "php", "plain", "powershell", "python", "r",
        "ruby", "rust", "scala", "scss", "shell", "sql", "swift", "toml", "typescript", "xml", "yaml", "zig",
        "unknown"};
}

/// By the whole name ("Makefile") or else by what follows its last dot, in any case. What nothing matches is unknown.
Kind classify(const QString& path);

QString title(Family family);
QString title(Kind kind);
/// The title with what it is: "C source", "JSON file".
QString summary(Kind kind);
/// One or two characters for a monogram.
QString letters(Kind kind);
Family family(Kind kind);
/// The uniform type identifier, for the kinds that have one.
std::optional<QString> typeIdentifier(Kind kind);
/// The name of the case; none for unknown files.
std::optional<QString> identifier(Kind kind);

}
