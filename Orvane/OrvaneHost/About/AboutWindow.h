#pragma once

#include "OrvaneHost/DeckCommands.h"

#include <QVariantMap>
#include <QWidget>

namespace Orvane {

/// Says what the program is, which version, and what the talk is about.
class AboutWindow final : public QWidget {
public:
    explicit AboutWindow(const ProgramRequests& requests);

    /// Opens the one such window, or brings it to the front.
    static void open(const ProgramRequests& requests);

    /// "Version 1.2 (34)", or as much of it as `information` says (see `Platform::bundleInformation`).
    static QString versionLine(const QVariantMap& information);
};

}
