/*
 * Picks the pictures' folder by precedence from the arguments and environment it is handed; the
 * default comes from the program's resources.
 */
#include "OrvaneLayers/AssetsLocation.h"

#include "Core/Bundle.h"

namespace Orvane {

std::optional<QString> valueAfter(const QString& flag, const QStringList& arguments)
{
    const auto index = arguments.indexOf(flag);
    // A flag at the very end has nothing after it: in {orvane, --assets} the index is 1, and 2 < 2
    // fails.
    return index >= 0 && index + 1 < arguments.size() ? std::optional(arguments[index + 1]) : std::nullopt;
}

QString AssetsLocation::defaultFolder()
{
    const QString installed = Platform::findResource(QStringLiteral("Pictures"));
    return installed.isEmpty() ? QStringLiteral("Assets") : installed;
}

QString AssetsLocation::resolve(
    const QStringList& arguments, const QMap<QString, QString>& environment, const QString& fallback)
{
    const QString wanted = environment.value(QStringLiteral("ORVANE_ASSETS"));
    // An unset variable and an empty one count alike, but an empty argument after --assets is
    // still taken.
    return valueAfter(QStringLiteral("--assets"), arguments).value_or(wanted.isEmpty() ? fallback : wanted);
}

}
