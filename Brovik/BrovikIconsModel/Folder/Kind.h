#pragma once

#include "BrovikIconsModel/Surroundings.h"

/// Folders by what a project keeps in them.
namespace BrovikKit::Icons::Folder {

enum class Kind { source, tests, resources, assets, docs, build, config, plain };
constexpr auto caseNames(Kind)
{
    return std::array{"source", "tests", "resources", "assets", "docs", "build", "config", "plain"};
}

/// By the last name of the path, in any case ("Sources", "docs"), or its end: "MyAppTests". None for a path without a
/// name.
std::optional<Kind> classify(const QString& path);

QString title(Kind kind);
Tone tone(Kind kind);
const File::Glyph& glyph(Kind kind);

}
