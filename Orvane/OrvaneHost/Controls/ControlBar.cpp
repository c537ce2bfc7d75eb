/*
 * Builds the presenter's row of buttons once and then redraws it from each new deck state. Every
 * button is stored with a function that turns a state into symbol, help and value, and `present`
 * runs them all, so no button keeps a state of its own. Clicks go to the deck controller and
 * change nothing here; the bar shows their effect at the next `present`. Menus are filled just
 * before they open, from the state last presented. The row keeps its full width inside the bar,
 * which is narrower on a small area and then scrolls it.
 */
#include "OrvaneHost/Controls/ControlBar.h"

#include "Views/PlainText.h"
#include "Views/Symbol.h"

#include <QPainter>
#include <QWheelEvent>

namespace Orvane {

namespace {

constexpr int margin = 16; ///< to the edges of the area

/// The ground of the buttons.
class Capsule final : public QWidget {
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(QPen(QColor(255, 255, 255, 30), 1));
        painter.setBrush(QColor(24, 26, 32, 200));
        // The half pixel puts the middle of the 1-pixel pen inside the widget, so the outline
        // isn't cut off. A radius of half the height makes the ends round.
        painter.drawRoundedRect(QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5), height() / 2.0, height() / 2.0);
    }
};

void addSeparator(QBoxLayout& row)
{
    auto* const line = new QWidget;
    line->setFixedSize(1, 18);
    // A palette made from one colour uses it for the window background too, and that is what the
    // automatic fill paints.
    line->setPalette(QColor(255, 255, 255, 50));
    line->setAutoFillBackground(true);
    row.addWidget(line);
}

/// An item of a choice; the chosen one carries a mark.
QAction* addChoice(QMenu& menu, QString title, bool isChosen)
{
    // Qt takes a single & in a menu for the mark of a shortcut key, so "Q&A" has to be passed as
    // "Q&&A" to be read as written.
    QAction* const action = menu.addAction(title.replace('&', "&&"));
    if (isChosen) {
        action->setIcon(Platform::symbolIcon("checkmark"));
        // Some platforms leave icons out of menus, and the mark would be lost there.
        action->setIconVisibleInMenu(true);
    }
    return action;
}

const CGColor alarming = CGColor::hex(0xff6961);

// Off is tested first and is red whatever `needsAttention()` says; of the other states, those that
// need attention are a dim white and the rest green.
CGColor remoteColor(const RemoteIndicator& remote)
{
    if (std::holds_alternative<RemoteIndicator::Off>(remote.state))
        return alarming;
    return remote.needsAttention() ? CGColor::white(0.55) : CGColor::hex(0x4cd964);
}

}

// The table of contents is fetched once, here, while everything that changes comes with `present`.
ControlBar::ControlBar(DeckController& controller, QWidget* parent)
    : QWidget(parent)
    , m_controller(controller)
    , m_contents(controller.tableOfContents())
    , m_row(new Capsule)
{
    using State = const DeckState&;
    setAttribute(Qt::WA_NoMousePropagation); // a click beside a button is not one on the slide
    m_row->setParent(this);
    QBoxLayout& row = *new QHBoxLayout(m_row);
    row.setContentsMargins(6, 0, 6, 0);
    row.setSpacing(0);

    add(row, &DeckController::first, [](State) { return Look{"chevron.up", "First slide"}; });
    add(row, &DeckController::back, [](State) { return Look{"chevron.left", "Previous slide"}; });
    add(row, &DeckController::next, [](State) { return Look{"chevron.right", "Next slide"}; });
    add(row, &DeckController::last, [](State) { return Look{"chevron.down", "Last slide"}; });
    addMenu(row, &ControlBar::fillContents, [this](State state) {
        // The index counts from 0, so index 0 of 12 slides reads "slide 1 of 12".
        const auto place = QStringLiteral("slide %1 of %2").arg(state.slideIndex + 1).arg(m_contents.slideCount);
        return Look{"list.bullet.indent", "Contents", place};
    })->setObjectName("contents-menu");
    addSeparator(row);

    add(row, &DeckController::smallerNotesText, [](State) {
        return Look{"textformat.size.smaller", "Smaller notes text"};
    });
    add(row, &DeckController::resetNotesText, [](State state) {
        // The scale is a factor: 1.25 reads "125 percent".
        const auto percent = QStringLiteral("%1 percent").arg(std::lround(state.notesTextScale * 100));
        return Look{"textformat.size", "Normal notes text", percent};
    });
    add(row, &DeckController::biggerNotesText, [](State) {
        return Look{"textformat.size.larger", "Larger notes text"};
    });
    // Symbol and help name what a click will do, not what is shown now. The same holds for the two
    // buttons after this one, and the notes version gives the present one as its value.
    add(row, &DeckController::toggleSlideFocus, [](State state) {
        return state.focus == PageFocus::slide ? Look{"rectangle.split.2x1", "Slide and notes together"}
                                               : Look{"arrow.up.left.and.arrow.down.right", "Slide full page"};
    });
    add(row, &DeckController::toggleNotesFocus, [](State state) {
        return state.focus == PageFocus::notes ? Look{"rectangle.split.2x1", "Notes beside the slide"}
                                               : Look{"doc.text", "Notes full page"};
    });
    add(row, &DeckController::toggleNotesVersion, [](State state) {
        return state.notesVersion == NotesVersion::outline ? Look{"text.justify.left", "Show the essay", "Outline"}
                                                           : Look{"list.bullet", "Show the outline", "Essay"};
    })->setObjectName("notes-version");
    add(row, &DeckController::toggleMyNotes, [](State state) {
        return Look{"square.and.pencil", "My notes", state.isMyNotesOpen ? "open" : "closed"};
    })->setObjectName("my-notes");

    addSpeech(row);
    m_noVoice = addMark(row, "no-voice");
    m_remote = addMark(row, "remote-indicator");
    addSeparator(row);
    add(row, &DeckController::toggleControls, [](State) {
        return Look{"eye.slash", "Hide the controls"};
    })->setObjectName("hide-controls");
}

/// The buttons stay when the voice has failed, for each request to speak tries afresh.
void ControlBar::addSpeech(QBoxLayout& row)
{
    using State = const DeckState&;
    addSeparator(row);
    // The button is kept in a member because `present` hides it while there are no voices.
    m_voices = addMenu(row, &ControlBar::fillVoices, [](State) { return Look{"speaker.wave.3", "Voice"}; });
    m_voices->setObjectName("voice-menu");
    add(row, &DeckController::speakThis, [](State state) {
        return state.isSpeaking ? Look{"speaker.wave.2.fill", "Stop speaking"}
                                : Look{"speaker.wave.2", "Speak only this slide, now"};
    });
    add(row, &DeckController::toggleSpeaksAsYouGo, [](State state) {
        return state.speaksAsYouGo ? Look{"speaker.wave.2.circle.fill", "Stop speaking what I show", "on"}
                                   : Look{"speaker.wave.2.circle", "Speak every slide I show", "off"};
    })->setObjectName("speak-as-you-go");
    add(row, &DeckController::toggleReadThrough, [](State state) {
        return state.isReadingThrough ? Look{"speaker.wave.2.bubble.fill", "Stop the talk"}
                                      : Look{"speaker.wave.2.bubble", "Drive the whole talk from here, and speak it"};
    });
    add(row, &DeckController::togglePause, [](State state) {
        return state.isPaused ? Look{"play.fill", "Continue the voice", "paused"}
                              : Look{"pause.fill", "Pause the voice"};
    })->setObjectName("pause-voice");
}

SymbolButton* ControlBar::add(QBoxLayout& row, void (DeckController::*act)(), Looks look)
{
    auto* const button = new SymbolButton;
    row.addWidget(button);
    // Being in this list is what gets the button its look from `present`.
    m_buttons.push_back({button, std::move(look)});
    // Menu buttons come with a null `act` and get no click handler, since the menu opens by
    // itself.
    if (act)
        connect(button, &QToolButton::clicked, this, [this, act] { (m_controller.*act)(); });
    return button;
}

/// Something that is only looked at.
QLabel* ControlBar::addMark(QBoxLayout& row, const char* identifier)
{
    auto* const mark = new QLabel;
    mark->setObjectName(identifier);
    mark->setFixedSize(SymbolButton::side, SymbolButton::side);
    mark->setAlignment(Qt::AlignCenter);
    row.addWidget(mark);
    return mark;
}

SymbolButton* ControlBar::addMenu(QBoxLayout& row, void (ControlBar::*fill)(QMenu&), Looks look)
{
    SymbolButton* const button = add(row, nullptr, std::move(look));
    auto* const menu = new QMenu(button);
    menu->setStyleSheet("QMenu { menu-scrollable: 1 }"); // the contents are longer than a small screen
    button->setMenu(menu);
    // Clearing deletes the old actions and their connections with them, so nothing piles up from
    // one opening to the next.
    connect(menu, &QMenu::aboutToShow, this, [this, menu, fill] {
        menu->clear();
        (this->*fill)(*menu);
    });
    return button;
}

void ControlBar::fillContents(QMenu& menu)
{
    for (const auto& chapter : m_contents.chapters) {
        menu.addSection(chapter.title);
        for (const TableOfContents::Entry& entry : chapter.entries) {
            const bool isCurrent = entry.index == m_state.slideIndex;
            QAction* const slide
                = addChoice(menu, QStringLiteral("%1. %2").arg(entry.number).arg(entry.title), isCurrent);
            // The index is copied, so the action doesn't depend on the loop's entry.
            connect(slide, &QAction::triggered, this, [this, index = entry.index] { m_controller.goToSlide(index); });
            // The action is the timer's context: if the menu is cleared or destroyed first, the
            // call is dropped and `menu` isn't touched.
            if (isCurrent) // scrolls to it, once the menu is there
                QTimer::singleShot(0, slide, [&menu, slide] { menu.setActiveAction(slide); });
        }
    }
}

void ControlBar::fillVoices(QMenu& menu)
{
    // Each action holds a copy of its voice, because `present` may replace `m_state` while the
    // menu is open.
    for (const SpeechVoiceInfo& voice : m_state.voices) {
        connect(addChoice(menu, voice.name, voice.id == m_state.selectedVoiceID), &QAction::triggered, this,
            [this, voice] { m_controller.chooseVoice(voice); });
    }
}

// The order matters here. Looks and marks come first because they decide how wide the row is, then
// the size of the bar, then its corner, which is reckoned from that size, and last the scrolling.
void ControlBar::present(const DeckState& state, const QRect& area)
{
    m_state = state;
    for (const auto& [button, look] : m_buttons) {
        const auto [symbol, help, value] = look(state);
        button->setLook(symbol, help, value);
    }
    m_voices->setVisible(!state.voices.empty());
    showMark(
        *m_noVoice, state.speechProblem.isEmpty() ? "" : "speaker.slash", alarming, "No voice: " + state.speechProblem);
    showMark(*m_remote, state.remote.symbolName(), remoteColor(state.remote), state.remote.text());

    // Hidden buttons and marks take no room in this hint, so it must be read after their
    // visibility is set.
    const QSize whole = m_row->sizeHint();
    const QRect place = area.adjusted(margin, margin, -margin, -margin);
    // In an area 800 wide, 768 remain between the margins. A row of 900 then gets a bar of 768,
    // and 132 pixels of it are reached by scrolling.
    setFixedSize(std::min(whole.width(), place.width()), whole.height());
    // With the slide full page, the own notes open at the right.
    const bool isLeft = state.focus == PageFocus::split || (state.focus == PageFocus::slide && state.isMyNotesOpen);
    // `QRect::right()` and `bottom()` name the last pixel inside, hence the 1. With a place from
    // 16 to 783 and a bar 700 wide, the right corner gives x = 84, and the bar covers 84 to 783.
    const QPoint corner(isLeft ? place.left() : place.right() + 1 - width(), place.bottom() + 1 - height());
    if (corner != pos()) {
        move(corner);
        for (const Button& control : m_buttons)
            control.button->setAttribute(Qt::WA_UnderMouse, false); // else noticed only when the pointer moves
    }
    // The row gets its full width even when the bar is narrower; the bar cuts off the rest.
    m_row->resize(whole);
    // Moving to where it already is looks idle, but it clamps the old scroll position to the new
    // widths.
    scrollTo(m_row->x());
    // The mode is asked of the controller, not taken from `state`. Outside presenter mode the bar
    // stays hidden even if the controls are switched on.
    m_fade.setVisible(state.controlsVisible && m_controller.mode() == PresentationMode::presenter);
}

void ControlBar::showMark(QLabel& mark, const QString& symbol, const CGColor& color, const QString& text)
{
    // An empty symbol means that there is nothing to report, and hides the mark.
    mark.setVisible(!symbol.isEmpty());
    mark.setPixmap(Platform::symbolIcon(symbol, color)
                       .pixmap(QSize(SymbolButton::symbolSide, SymbolButton::symbolSide), devicePixelRatioF()));
    mark.setToolTip(Platform::plainToolTip(text));
    mark.setAccessibleName(text);
}

void ControlBar::scrollTo(int x)
{
    // `std::clamp` needs a lower bound that isn't above the upper one. `present` sees to that by
    // never making the bar wider than the row: 768 and 900 allow -132 to 0, and equal widths allow
    // only 0.
    m_row->move(std::clamp(x, width() - m_row->width(), 0), 0);
}

void ControlBar::wheelEvent(QWheelEvent* event)
{
    // A sideways turn wins, and otherwise an ordinary wheel scrolls the row too. One notch of 120
    // moves it by 60 pixels.
    const QPoint turn = event->angleDelta();
    scrollTo(m_row->x() + (turn.x() ? turn.x() : turn.y()) / 2);
}

}
