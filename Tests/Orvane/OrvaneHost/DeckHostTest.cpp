/*
 * Shows a host, switches it through its controller and compares the child widgets with what the
 * presenter laid out. The places are read only after a grab and a turn of the event loop, as the
 * widgets follow the layout late.
 */
#include "OrvaneHost/DeckHost.h"

#include <QTest>
#include <gmock/gmock.h>

using namespace Orvane;

namespace {

/// Where the sheet of the presenter's own notes lies, without its shadow; an empty place while it is closed.
QRect sheetIn(DeckHost& host)
{
    host.grab(); // lays out the slide
    QCoreApplication::processEvents();
    const auto* const sheet = host.findChild<QWidget*>("my-notes-panel");
    return sheet && sheet->isVisible() ? sheet->geometry().adjusted(20, 20, -20, -20) : QRect();
}

TEST(DeckHost, putsTheOwnNotesOverThoseOfTheTalk)
{
    DeckHost host({.mode = PresentationMode::presenter});
    host.resize(1000, 600);
    host.show();
    EXPECT_TRUE(sheetIn(host).isEmpty());
    host.controller().toggleMyNotes();
    const CGRect notes = host.controller().presenter().notesRect().value();
    // The layout counts y upwards from the bottom and Qt downwards from the top, so the sheet's
    // upper edge is 600 less `maxY`.
    EXPECT_EQ(sheetIn(host), QRectF(notes.minX(), 600 - notes.maxY(), notes.width(), notes.height()).toRect());
    host.controller().toggleSlideFocus();
    EXPECT_EQ(sheetIn(host), QRect(1000 - 380 - 16, 16, 380, 600 - 32));
}

TEST(DeckHost, showsAnAudienceNothingButTheSlides)
{
    DeckHost host({});
    host.show();
    host.controller().toggleMyNotes();
    host.controller().toggleControls();
    host.controller().toggleControls();
    sheetIn(host);
    // The cast needs every child of the host to be a widget, so a child of another kind would
    // break this loop.
    for (const QObject* const child : host.children())
        EXPECT_EQ(static_cast<const QWidget*>(child)->isVisible(), child == host.focusProxy());
}

}
