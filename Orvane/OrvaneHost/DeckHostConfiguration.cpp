/*
 * Turns the command line and environment into the settings a deck window starts with. Flags must
 * match a whole argument, and values are taken from the argument after their flag.
 */
#include "OrvaneHost/DeckHostConfiguration.h"

#include "Core/Files.h"
#include "OrvaneLayers/AssetsLocation.h"

#include <QDir>
#include <QRegularExpression>

namespace Orvane {

namespace {
// Both tests are needed: the pattern turns away " 7", which the conversion accepts, and the
// conversion turns away numbers too large for 64 bits. A sign is allowed, so "-3" passes.
std::optional<qint64> wholeNumber(const QString& text)
{
    // Qt's own reading forgives blanks at the ends.
    static const QRegularExpression digits(QStringLiteral("\\A[+-]?[0-9]+\\z"));
    bool fits = false;
    const qint64 number = text.toLongLong(&fits);
    return fits && digits.match(text).hasMatch() ? std::optional(number) : std::nullopt;
}

}

DeckHostConfiguration DeckHostConfiguration::parse(
    const QStringList& arguments, const QMap<QString, QString>& environment)
{
    const auto has = [&](const char* flag) { return arguments.contains(QLatin1String(flag)); };
    const bool isPresenter = has("--presenter");
    const auto slide = valueAfter(QStringLiteral("--slide"), arguments);
    // Remote, backup and full-page start require --presenter and are ignored without it, whereas
    // subtitles also work for an audience. The backup switches the remote off.
    return {
        .mode = isPresenter ? PresentationMode::presenter : PresentationMode::audience,
        .startSlide = slide ? wholeNumber(*slide) : std::nullopt,
        .assetsDirectory = AssetsLocation::resolve(arguments, environment, AssetsLocation::defaultFolder()),
        .remoteEnabled = isPresenter && !has("--backup") && !has("--no-remote"),
        .includesBackup = isPresenter && has("--backup"),
        .startsWithSlideFullPage = isPresenter && has("--slide-only"),
        .showsSubtitles = has("--subtitles"),
        .notesDirectory = valueAfter(QStringLiteral("--notes"), arguments)
                              .value_or(QDir(Platform::documentsFolder()).filePath(QStringLiteral("Orvane My Notes"))),
    };
}

}
