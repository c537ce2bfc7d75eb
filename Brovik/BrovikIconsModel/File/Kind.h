#pragma once

#include "Core/NamedCases.h"

/// Swift files by the part they play in a project, as their names tell.
namespace BrovikKit::Icons::File {

enum class Kind {
    packageManifest,
    appEntry,
    test,
    testDouble,
    generated,
    viewModel,
    coordinator,
    view,
    model,
    protocolFile,
    service,
    error,
    configuration,
    style,
    macro,
    constants,
    extensionFile,
    source
};
constexpr auto caseNames(Kind)
{
    return std::array{"packageManifest", "appEntry", "test", "testDouble", "generated", "viewModel", "coordinator",
        "view", "model", "protocolFile", "service", "error", "configuration", "style", "macro", "constants",
        "extensionFile", "source"};
}

/// None when the path is not that of a Swift file.
std::optional<Kind> classify(const QString& path);

QString title(Kind kind);
/// The title with the language: "View model, Swift".
QString summary(Kind kind);

}
