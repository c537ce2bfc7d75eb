/*
 * Connects a deck's presenter with the Bluetooth host of the remotes. Commands go from the host to
 * the presenter, and the presenter's state goes back through publish at each change. Changes of
 * the connection arrive in follow, which updates both the indicator in the controls and the badge
 * on the slide.
 */
#include "OrvaneHost/DeckRemote.h"

#include "RemoteControlBluetooth/RemoteCodeStore.h"

namespace Orvane {

using Status = RemoteBluetoothHost::Status;

DeckRemote::DeckRemote(
    DeckController& deck, const std::function<std::unique_ptr<Manager>(Manager::Delegate&)>& makeManager)
    : m_deck(deck)
    , m_code(RemoteCodeStore::load(Platform::Settings::standard()))
    , m_host(
          m_code, [this](const RemoteCommand& command) { m_deck.presenter().handleRemoteCommand(command); },
          [this](const Status& status) { follow(status); })
{
    const auto publish = [this] {
        m_host.publish(m_deck.presenter().remoteState());
        showBadge();
    };
    m_deck.presenter().onChange = publish;
    publish();
    // Badge and indicator get a first value before the host starts and reports its own status.
    follow({});
    m_host.start(makeManager);
}

DeckRemote::~DeckRemote()
{
    // The callback captures this object, and the presenter outlives it.
    m_deck.presenter().onChange = nullptr;
}

void DeckRemote::follow(const Status& status)
{
    // Idle and advertising both keep this value; the other cases replace it.
    RemoteIndicator indicator{RemoteIndicator::Waiting{m_code}};
    switch (status.kind) {
    case Status::idle:
        m_badge = "Remote code " + m_code + ": starting";
        break;
    case Status::advertising:
        m_badge = "Remote code " + m_code + ": waiting for a phone or watch";
        break;
    case Status::paired:
        m_badge.clear();
        indicator = {RemoteIndicator::Paired{status.count}};
        break;
    case Status::bluetoothOff:
        m_badge = "Remote off: " + status.reason;
        indicator = {RemoteIndicator::Off{status.reason}};
    }
    m_deck.showRemote(indicator);
    showBadge();
}

/// Not over a slide that fills the window: the hall may see it, and the code is not for the hall.
void DeckRemote::showBadge()
{
    // Also called from publish, so the badge is reconsidered whenever the presenter reports a
    // change, while m_badge keeps the text for later.
    DeckPresenter& presenter = m_deck.presenter();
    presenter.showRemoteBadge(presenter.focus() == PageFocus::slide ? QString() : m_badge);
}

}
