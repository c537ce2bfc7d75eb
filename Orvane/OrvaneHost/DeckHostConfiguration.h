#pragma once

#include "OrvaneLayers/PresentationMode.h"

#include <QMap>
#include <QStringList>
#include <optional>

namespace Orvane {

/// How the deck was asked to start. All deck windows of a process share it.
struct DeckHostConfiguration {
    PresentationMode mode = PresentationMode::audience;
    std::optional<qint64> startSlide{}; ///< counted from 0, as typed: it may lie outside the deck
    QString assetsDirectory; ///< the talk's pictures
    bool remoteEnabled = false;
    bool includesBackup = false;
    bool startsWithSlideFullPage = false;
    bool showsSubtitles = false;
    QString notesDirectory; ///< the presenter's own notes

    /// Reads the command line and the environment variable ORVANE_ASSETS. What makes no sense counts as not given.
    static DeckHostConfiguration parse(const QStringList& arguments, const QMap<QString, QString>& environment);
    bool operator==(const DeckHostConfiguration&) const = default;
};

}
