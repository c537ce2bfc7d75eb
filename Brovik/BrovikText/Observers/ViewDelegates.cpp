/*
 * Builds context menu items from entries and passes selection changes to a handler. A view has one
 * delegate, so when both services are wanted the selection observer holds that place and forwards
 * menus to the extension. `extendMenu` and `observeSelection` arrange this in whichever order they
 * are called. Each returns the object it made, which the caller has to keep while the view uses
 * it.
 */
#include "BrovikText/Observers/ViewDelegates.h"

#include "BrovikText/Annotations/Members.h"
#include "BrovikText/Annotations/Overlay.h"
#include "Views/PlainText.h"
#include "Views/Symbol.h"

#include <QMenu>

namespace BrovikKit::Text {

using Platform::TextRange;

namespace {

QKeySequence keysOf(const Menus::Shortcut& shortcut)
{
    static const QHash<QString, QString> arrows{{Platform::KeyCharacter::up, "Up"},
        {Platform::KeyCharacter::down, "Down"}, {Platform::KeyCharacter::left, "Left"},
        {Platform::KeyCharacter::right, "Right"}};
    const auto& [command, option, control, shift] = shortcut.modifiers;
    Qt::KeyboardModifiers held;
    // On macOS, Qt calls the command key Control and the control key Meta, hence the crossed
    // names.
    held.setFlag(Qt::ControlModifier, command).setFlag(Qt::AltModifier, option);
    held.setFlag(Qt::MetaModifier, control).setFlag(Qt::ShiftModifier, shift);
    // Arrows are looked up by name. For letters, Qt's key codes are those of the capitals, so "s"
    // has to become "S" to give `Qt::Key_S`.
    const Qt::Key key = arrows.contains(shortcut.key) ? QKeySequence(arrows[shortcut.key])[0].key()
                                                      : Qt::Key(shortcut.key.toUpper().toUcs4().value(0));
    return QKeyCombination(held, key);
}

QAction* makeItem(const Menus::Entry& entry, QMenu& menu)
{
    auto* const item = new QAction(Platform::plainTitle(entry.title), &menu);
    item->setEnabled(entry.isEnabled);
    if (entry.symbol)
        item->setIcon(Platform::symbolIcon(*entry.symbol));
    if (entry.shortcut) {
        item->setShortcut(keysOf(*entry.shortcut));
        item->setShortcutVisibleInContextMenu(true);
    }
    // A disabled entry keeps its title, icon and shortcut but gets neither submenu nor action.
    if (!entry.isEnabled)
        return item;
    if (const auto* const entries = std::get_if<Menus::Entry::Submenu>(&entry.content)) {
        auto* const submenu = new QMenu(item->text(), &menu);
        // Inner items belong to the submenu and the submenu to the menu, so deleting the outermost
        // menu frees them all.
        for (const Menus::Entry& inner : *entries)
            submenu->addAction(makeItem(inner, *submenu));
        item->setMenu(submenu);
    } else if (const auto& action = std::get<Menus::Entry::Action>(entry.content)) {
        // The action is copied, since the entries are gone by the time the user picks an item. An
        // empty one is not connected.
        QObject::connect(item, &QAction::triggered, item, [action] { action(); });
    }
    return item;
}

}

void ViewMenuExtension::extendMenu(Platform::TextView& view, QMenu& menu, qsizetype index)
{
    // The end of the text is a valid place, hence no `>=`.
    if (index < 0 || index > view.storage().length())
        return;
    const auto entries = m_entries(index);
    // Inserting each item before the same first action keeps the entries in order: A and B come
    // out as A, B, separator, then the old items. In an empty menu this is null, and Qt appends.
    QAction* const first = menu.actions().value(0);
    for (const Menus::Entry& entry : entries)
        menu.insertAction(first, makeItem(entry, menu));
    if (!entries.empty())
        menu.insertSeparator(first);
}

TextRange ViewSelectionObserver::filterSelection(Platform::TextView& view, TextRange old, TextRange proposed)
{
    auto* const overlay = Native::TextView::annotationOverlay(view);
    // Without an overlay there is nothing to adjust, and the proposed selection stands.
    return overlay ? overlay->filterSelection(old, proposed) : proposed;
}

void ViewSelectionObserver::selectionChanged(Platform::TextView& view)
{
    if (const Handler handler = m_handler) // it may end this observer
        handler(view.selection());
}

void ViewSelectionObserver::extendMenu(Platform::TextView& view, QMenu& menu, qsizetype index)
{
    if (menuExtension)
        menuExtension->extendMenu(view, menu, index);
}

}

namespace BrovikKit::Native::TextView {

std::unique_ptr<Text::ViewMenuExtension> extendMenu(Platform::TextView& view, Text::ViewMenuExtension::Entries entries)
{
    auto extension = std::make_unique<Text::ViewMenuExtension>(std::move(entries));
    // If a selection observer is already the delegate, replacing it would end its reports, so the
    // extension is attached to it instead.
    if (auto* const observer = dynamic_cast<Text::ViewSelectionObserver*>(view.delegate()))
        observer->menuExtension = extension.get();
    else
        view.setDelegate(extension.get());
    return extension;
}

std::unique_ptr<Text::ViewSelectionObserver> observeSelection(
    Platform::TextView& view, Text::ViewSelectionObserver::Handler handler)
{
    auto observer = std::make_unique<Text::ViewSelectionObserver>(std::move(handler));
    // Read before the delegate is replaced, or an extension installed earlier would lose its
    // menus. Another kind of delegate, or none, gives null.
    observer->menuExtension = dynamic_cast<Text::ViewMenuExtension*>(view.delegate());
    view.setDelegate(observer.get());
    return observer;
}

}
