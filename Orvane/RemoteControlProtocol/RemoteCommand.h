#pragma once

#include <QByteArray>
#include <optional>

namespace Orvane {

/// What a phone or a watch asks of the deck. One write to the command characteristic is one command.
struct RemoteCommand {
    enum Kind {
        scrollNotes, // argument: 1 a page down, 0 up
        jump, // argument: the slide, counted from 0
        speak, // argument: 1 speak as the talk goes on, 0 stop doing so
        fullSlide, // argument: 1 the slide full page, 0 the split view
        next,
        back,
        replay,
        togglePause, // of the speech
    };
    Kind kind;
    int argument = 0;

    /// A command that jumps to a slide by its number as shown, from 1.
    static std::optional<RemoteCommand> jumpToSlideNumber(int number);

    QByteArray encode() const;
    static std::optional<RemoteCommand> decode(const QByteArray& message);
    bool operator==(const RemoteCommand&) const = default;
};

}
