/*
 * Joins one scene to the view that hosts it and turns the scene's actions into mails. An action
 * comes in through `handle`, its address is checked and made a link, and the opener's answer
 * either ends quietly or becomes an announcement in the scene. `attach` has to come first, for
 * until then there is no scene to announce in.
 */
#include "WrenlowsRoomViewer/RoomController.h"

#include "BrovikCore/Views/LayerHost.h"
#include "WrenlowsRoomModel/Catalogue.h"
#include "WrenlowsRoomModel/Mail.h"

namespace WrenlowsRoomViewer {

constexpr double firstFocusDelay = 0.8;
constexpr double patience = 6;

RoomController::RoomController(std::optional<Item::ID> initialFocus, PortraitStyle portrait)
    : m_initialFocus(initialFocus)
    , m_portrait(portrait)
{
}

void RoomController::attach(BrovikKit::Layers::HostView& view)
{
    m_growsDownward = view.growsDownward();
    m_scene.emplace(
        WrenlowsRoomModel::Catalogue::items(), VireruzuDaduRuvodu::Palette::standard(), m_growsDownward, m_portrait);
    // The weak pointer needs a shared owner, so `attach` cannot be called from the constructor.
    m_scene->actionHandler = weak_from_this();
    view.host(m_scene->rootLayer());
    if (m_initialFocus)
        m_firstFocus = Platform::after(firstFocusDelay, [this] { m_scene->focus(*m_initialFocus); });
}

void RoomController::handle(const WrenlowsRoomModel::Action& action)
{
    std::visit([this](const WrenlowsRoomModel::ComposeMail& mail) { composeMail(mail.address); }, action);
}

void RoomController::composeMail(const QString& address)
{
    if (m_mailPending)
        return;
    const auto url = WrenlowsRoomModel::Mail::url(address);
    if (!url)
        return announce("That address could not be used.");
    const QString failure = "This device could not start a mail. Write to " + address + ".";
    if (!opener)
        return announce(failure);

    m_mailPending = true;
    // Without this an opener that stays silent would block further mails for good.
    m_patience = Platform::after(patience, [this] { m_mailPending = false; });
    // The answer may come after the room has closed, so the callback holds no owning pointer.
    opener->open(*url, [weak = weak_from_this(), failure](bool accepted) {
        const auto self = weak.lock();
        if (!self)
            return;
        self->m_mailPending = false;
        if (!accepted)
            self->announce(failure);
    });
}

void RoomController::announce(const QString& text)
{
    if (m_scene)
        m_scene->announce(text);
}

}
