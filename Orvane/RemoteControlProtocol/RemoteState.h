#pragma once

#include <QByteArray>
#include <QFlags>
#include <optional>

namespace Orvane {

/// What a remote shows of the deck: the value of the state characteristic.
struct RemoteState {
    enum class Deck : quint8 { presenter, publicVersion };
    enum Mode : quint8 {
        speaksAsYouGo = 0x01,
        speechPaused = 0x02,
        slideFullPage = 0x04,
        essayNotes = 0x08,
    };
    using Modes = QFlags<Mode>;

    Deck deck;
    int slideIndex; // from 0
    int slideCount;
    int step; // from 0
    int stepCount; // 1 without a demonstration
    Modes modes = {};

    QByteArray encode() const;
    static std::optional<RemoteState> decode(const QByteArray& message);
    bool operator==(const RemoteState&) const = default;
};

Q_DECLARE_OPERATORS_FOR_FLAGS(RemoteState::Modes)

}
