#pragma once

#include "Core/Task.h"
#include "VireruzuDaduRuvodu/Scene.h"
#include "WrenlowsRoomViewer/URLOpening.h"

namespace BrovikKit::Layers {
class HostView;
}

namespace WrenlowsRoomViewer {

using VireruzuDaduRuvodu::PortraitStyle;
using VireruzuDaduRuvodu::Scene;
using WrenlowsRoomModel::Item;

/// Owns the scene of one room view, and writes the mail that it asks for. Made with `std::make_shared`.
class RoomController final : public VireruzuDaduRuvodu::ActionHandling,
                             public std::enable_shared_from_this<RoomController> {
public:
    RoomController(std::optional<Item::ID> initialFocus, PortraitStyle portrait);

    /// Builds a new scene and shows it in `view`. The initial focus follows a moment later.
    void attach(BrovikKit::Layers::HostView& view);
    /// Null until it has been attached.
    Scene* scene() { return m_scene ? &*m_scene : nullptr; }
    bool growsDownward() const { return m_growsDownward; }

    void handle(const WrenlowsRoomModel::Action& action) override;
    /// Starts a mail, or says in the caption why not. Does nothing while the opener still thinks about the last one.
    void composeMail(const QString& address);

    std::shared_ptr<URLOpening> opener;

private:
    void announce(const QString& text);

    std::optional<Scene> m_scene;
    bool m_growsDownward = true;
    std::optional<Item::ID> m_initialFocus;
    PortraitStyle m_portrait;
    bool m_mailPending = false;
    Platform::TaskHolder m_firstFocus;
    Platform::TaskHolder m_patience; ///< ends the wait for an opener that does not answer
};

}
