/*
 * Shows the presenter's layers and turns keys, clicks and the wheel into operations on the deck.
 * Plain keys go through one table from key to action, while the text size uses shortcuts with
 * Ctrl. Pointer positions are read with y up before the presenter tests what they hit. The view
 * also lends the controller its focus function and, if asked to, owns the remote, which starts a
 * second after the view.
 */
#include "OrvaneHost/DeckView.h"

#include "Views/Windows.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <QShortcut>
#include <map>

namespace Orvane {

using Platform::KeyPosition;

namespace {

// An action runs again for each repeat of a held key unless repeats is false.
struct KeyAction {
    void (*act)(DeckController& deck);
    bool repeats = true; ///< while the key is held
};

// Without repeats, leaning on a key moves the talk by one step instead of racing through it.
constexpr KeyAction next{[](DeckController& deck) { deck.next(); }, false};
constexpr KeyAction back{[](DeckController& deck) { deck.back(); }, false};

/// The notes panel names most of these keys in a line at its foot.
const std::map<KeyPosition, KeyAction> keyActions{
    {KeyPosition::returnKey, next},
    {KeyPosition::space, next},
    {KeyPosition::pageDown, next},
    {KeyPosition::right, next},
    {KeyPosition::down, next},
    {KeyPosition::pageUp, back},
    {KeyPosition::left, back},
    {KeyPosition::up, back},
    {KeyPosition::home, {[](DeckController& deck) { deck.first(); }}},
    {KeyPosition::end, {[](DeckController& deck) { deck.last(); }}},
    {KeyPosition::r, {[](DeckController& deck) { deck.presenter().replay(); }}},
    {KeyPosition::s, {[](DeckController& deck) { deck.speakThis(); }}},
    {KeyPosition::g, {[](DeckController& deck) { deck.toggleSpeaksAsYouGo(); }}},
    {KeyPosition::a, {[](DeckController& deck) { deck.toggleReadThrough(); }}},
    {KeyPosition::p, {[](DeckController& deck) { deck.togglePause(); }}},
    {KeyPosition::e, {[](DeckController& deck) { deck.toggleNotesVersion(); }}},
    {KeyPosition::h, {[](DeckController& deck) { deck.toggleControls(); }}},
    {KeyPosition::t, {[](DeckController& deck) { deck.toggleNotesFocus(); }}},
    {KeyPosition::f, {[](DeckController& deck) { deck.toggleSlideFocus(); }}},
    {KeyPosition::n, {[](DeckController& deck) { deck.toggleMyNotes(); }}},
    {KeyPosition::escape, {[](DeckController& deck) { deck.leaveFocus(); }}},
    {KeyPosition::rightBracket, {[](DeckController& deck) { deck.presenter().scrollNotesByPage(1); }}},
    {KeyPosition::leftBracket, {[](DeckController& deck) { deck.presenter().scrollNotesByPage(-1); }}},
};

}

DeckView::DeckView(DeckController& controller, bool remoteEnabled)
    : LayerView(controller.presenter().rootLayer())
    , m_controller(controller)
    , m_pointer(*this, Platform::YAxis::up)
{
    // Qt does not clear the background first, so painting has to cover the whole view.
    setAttribute(Qt::WA_OpaquePaintEvent);
    setFocusPolicy(Qt::StrongFocus);
    // Captures this view, which is why the destructor puts an empty function back.
    controller.focusDeck = [this] { setFocus(); };

    // Binds each key with Ctrl to one method of the controller. Enlarging has two keys, so that
    // Ctrl and = works without Shift on keyboards where plus shares that key.
    const auto onKeys = [&](std::initializer_list<int> keys, void (DeckController::*act)()) {
        for (const int key : keys) {
            auto* const shortcut = new QShortcut(QKeySequence(Qt::CTRL | key), this);
            connect(shortcut, &QShortcut::activated, this, [this, act] { (m_controller.*act)(); });
        }
    };
    onKeys({Qt::Key_Equal, Qt::Key_Plus}, &DeckController::biggerNotesText);
    onKeys({Qt::Key_Minus}, &DeckController::smallerNotesText);
    onKeys({Qt::Key_0}, &DeckController::resetNotesText);

    if (remoteEnabled) // once the first slide is on its way
        m_remoteStart = Platform::after(1, [this] { m_remote = std::make_unique<DeckRemote>(m_controller); });
}

DeckView::~DeckView()
{
    m_controller.focusDeck = [] {};
}

void DeckView::paintEvent(QPaintEvent* event)
{
    // Here rather than at each change of the size: the presenter builds the slide anew for each.
    m_controller.presenter().resize(width(), height(), devicePixelRatioF());
    // Draws only after the presenter has the current size and pixel ratio.
    LayerView::paintEvent(event);
}

void DeckView::keyPressEvent(QKeyEvent* event)
{
    Platform::hidePointerUntilItMoves();
    const auto press = Platform::KeyPress::from(*event);
    const auto action = keyActions.find(press->position);
    // X11 repeats a key as a release and a press of the same time, and Qt misses some of those on a busy machine.
    const bool isRepeat = press->isRepeat || m_lastRelease == std::pair(event->key(), event->timestamp());
    // Unknown keys go to the base class, which lets the parent have them. A repeat of a key that
    // must not repeat ends here: it neither acts nor travels on.
    if (action == keyActions.end())
        QWidget::keyPressEvent(event);
    else if (action->second.repeats || !isRepeat)
        action->second.act(m_controller);
}

void DeckView::keyReleaseEvent(QKeyEvent* event)
{
    // Kept for the comparison in keyPressEvent: a release of Space at time 5000 and a press of
    // Space at 5000 are one held key, while a press at 5040 is a new one. If time 0 were stored,
    // separate made-up presses of a key would all look like repeats.
    if (event->timestamp() != 0) // keys that programs make up have no time
        m_lastRelease = {event->key(), event->timestamp()};
    LayerView::keyReleaseEvent(event);
}

void DeckView::mousePressEvent(QMouseEvent* event)
{
    const Platform::PointerEvent press = m_pointer.read(*event);
    DeckPresenter& presenter = m_controller.presenter();
    // A click that merely activates the window must not change the slide.
    if (press.onlyActivates)
        return;
    // Goes back wherever the pointer is, as this comes before the tests of what was hit.
    if (event->button() == Qt::RightButton)
        return presenter.back();
    if (event->button() != Qt::LeftButton)
        return;
    // The thumb is tested before the slide, and the answer is kept: until the release, moves drag
    // the thumb even if the pointer leaves it.
    m_dragsNotesThumb = presenter.hitsNotesThumb(press.location);
    if (m_dragsNotesThumb)
        presenter.dragNotesThumb(press.location);
    else if (presenter.hitsSlide(press.location))
        press.modifiers.shift ? presenter.back() : presenter.next();
}

void DeckView::mouseMoveEvent(QMouseEvent* event)
{
    if (m_dragsNotesThumb)
        m_controller.presenter().dragNotesThumb(m_pointer.read(*event).location);
}

void DeckView::mouseReleaseEvent(QMouseEvent*)
{
    // The release of any button ends the drag.
    m_dragsNotesThumb = false;
}

void DeckView::wheelEvent(QWheelEvent* event)
{
    constexpr double lineHeight = 12;
    const auto scroll = m_pointer.readScroll(*event);
    // Precise devices report distances, which are used as they are; others report lines of 12
    // each, so a delta of 3 scrolls by -36. The sign turns the wheel's direction into that of the
    // notes, and sideways movement is ignored.
    m_controller.presenter().scrollNotes(-scroll.delta.height * (scroll.isPrecise ? 1 : lineHeight));
}

}
