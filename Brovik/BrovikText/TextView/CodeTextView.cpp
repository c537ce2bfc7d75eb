/*
 * Qt announces a key as a ShortcutOverride before it sends the KeyPress. The handler is asked at
 * the announcement, ahead of menu shortcuts, and m_offer carries its answer to the press, so that
 * it is not asked twice. A press that was not announced is offered on arrival. Handlers may
 * destroy the view, so its members are used afterwards only if it is still alive.
 */
#include "BrovikText/TextView/CodeTextView.h"

#include "BrovikEditorModel/KeyEdit.h"

#include <QKeyEvent>

using Platform::KeyPress;

bool BrovikCodeTextView::event(QEvent* event)
{
    const QPointer alive(this); // a key may close the document
    bool isTaken = false;
    if (event->type() == QEvent::ShortcutOverride) {
        const auto& key = static_cast<QKeyEvent&>(*event);
        isTaken = offer(key);
        if (alive)
            m_offer = {key.keyCombination(), key.timestamp(), isTaken};
    } else if (event->type() == QEvent::KeyPress) {
        isTaken = takesPress(static_cast<QKeyEvent&>(*event));
    }
    if (alive && !isTaken)
        return TextView::event(event);
    // An accepted ShortcutOverride keeps Qt from running a shortcut for the key, which then
    // arrives as a press.
    event->accept();
    return true;
}

bool BrovikCodeTextView::offer(const QKeyEvent& key)
{
    const auto press = KeyPress::from(key);
    const KeyHandler handler = keyHandler; // it may put another in its place
    return press && handler && !hasMarkedText() && !Platform::isModifierKey(key) && handler(*press);
}

bool BrovikCodeTextView::takesPress(const QKeyEvent& key)
{
    const QPointer alive(this);
    // An answer serves one press at most. Key and time must both match, since an announced key may
    // never arrive as a press, and its answer must not decide about the same key pressed later.
    const auto offered = std::exchange(m_offer, {});
    const bool wasOffered = offered && offered->key == key.keyCombination() && offered->time == key.timestamp();
    if ((wasOffered ? offered->isTaken : offer(key)) || !alive)
        return true;

    const auto press = KeyPress::from(key);
    if (isEditable() || !onBlockedEdit || !press)
        return false;
    const QString& characters = press->typed.isEmpty() ? press->character : press->typed;
    if (!BrovikKit::Text::KeyEdit::wouldEdit(characters, press->modifiers.command || press->modifiers.control))
        return false;
    // Called through a copy, because the report may replace the member or destroy the view while
    // it runs.
    const auto report = onBlockedEdit;
    report();
    return true;
}

namespace BrovikKit::Native::TextView {

BrovikCodeTextView::KeyHandler keyHandler(const Platform::TextView& view)
{
    const auto* const code = dynamic_cast<const BrovikCodeTextView*>(&view);
    return code ? code->keyHandler : nullptr;
}

void setKeyHandler(Platform::TextView& view, BrovikCodeTextView::KeyHandler handler)
{
    if (auto* const code = dynamic_cast<BrovikCodeTextView*>(&view))
        code->keyHandler = std::move(handler);
}

std::function<void()> onBlockedEdit(const Platform::TextView& view)
{
    const auto* const code = dynamic_cast<const BrovikCodeTextView*>(&view);
    return code ? code->onBlockedEdit : nullptr;
}

void setOnBlockedEdit(Platform::TextView& view, std::function<void()> handler)
{
    if (auto* const code = dynamic_cast<BrovikCodeTextView*>(&view))
        code->onBlockedEdit = std::move(handler);
}

}
