#pragma once

#include "Core/NamedCases.h"
#include "OrvaneHost/DeckCommands.h"

#include <QPointer>
#include <QVariantMap>
#include <QWidget>

namespace Orvane {

/// The plain About window, or one that goes straight on into the room.
enum class AboutRequest { about, room };
constexpr auto caseNames(AboutRequest)
{
    return std::array{"about", "room"};
}

/// Says what the program is, which version, and what the talk is about. It is also the door to Wrenlow's room.
class AboutWindow final : public QWidget {
public:
    explicit AboutWindow(const ProgramRequests& requests);

    /// Opens the one window for `request`, or brings it to the front.
    static void open(AboutRequest request, const ProgramRequests& requests);
    /// Opens the room as a sheet over this window, or brings it to the front.
    void showRoom();

    /// "Version 1.2 (34)", or as much of it as `information` says (see `Platform::bundleInformation`).
    static QString versionLine(const QVariantMap& information);

private:
    QPointer<QWidget> m_room;
};

}
