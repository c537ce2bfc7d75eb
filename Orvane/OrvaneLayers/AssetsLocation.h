#pragma once

#include <QMap>
#include <QStringList>
#include <optional>

/// Where the talk's pictures are. Paths are taken as they were typed, and need not exist.
namespace Orvane::AssetsLocation {

/// The folder that comes with the program; "Assets" in the working folder if there is none.
QString defaultFolder();

/// The folder after "--assets", else that of the environment variable ORVANE_ASSETS, else `fallback`.
QString resolve(const QStringList& arguments, const QMap<QString, QString>& environment, const QString& fallback);

}

namespace Orvane {

/// The argument after the first `flag`, whatever it looks like.
std::optional<QString> valueAfter(const QString& flag, const QStringList& arguments);

}
