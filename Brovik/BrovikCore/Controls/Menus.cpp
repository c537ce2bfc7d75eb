/*
 * Gives a view a context menu that is filled when it opens. The menu is a child of the view and
 * filters its events: a context menu event calls `popup`, which sends `aboutToShow`, and `rebuild`
 * then asks for the sections, so the entries are those of that moment. `setContextMenu` and
 * `contextMenu` find the menu among the view's children.
 */
#include "BrovikCore/Controls/Menus.h"

#include "Core/Characters.h"
#include "Views/PlainText.h"
#include "Views/Symbol.h"

#include <QContextMenuEvent>
#include <QMenu>

namespace BrovikKit::Menus {

namespace {

class ContextMenu final : public QMenu {
public:
    ContextMenu(QWidget& view, ContextSections sections)
        : QMenu(&view)
        , m_sections(std::move(sections))
    {
        view.installEventFilter(this);
        connect(this, &QMenu::aboutToShow, this, [this] { rebuild(); });
    }

private:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (watched != parent() || event->type() != QEvent::ContextMenu)
            return QMenu::eventFilter(watched, event);
        popup(static_cast<QContextMenuEvent*>(event)->globalPos());
        return true;
    }

    void rebuild()
    {
        clear();
        bool isFirst = true;
        for (const auto& section : m_sections()) {
            if (!std::exchange(isFirst, false))
                addSeparator();
            for (const ContextEntry& entry : section) {
                QAction* const item = addAction(Platform::plainTitle(entry.title));
                item->setEnabled(entry.isEnabled);
                if (entry.symbol)
                    item->setIcon(Platform::symbolIcon(*entry.symbol));
                // Copies the action, since the sections are gone by the time the item is chosen.
                if (entry.action)
                    connect(item, &QAction::triggered, item, [action = entry.action] { action(); });
            }
        }
    }

    ContextSections m_sections;
};

}

std::optional<Shortcut> Shortcut::named(const QString& name, const Platform::Modifiers& modifiers)
{
    static const QStringList arrows{"up", "down", "left", "right"};
    // "down" is at index 1 and gets U+F701.
    if (const auto arrow = arrows.indexOf(name); arrow >= 0)
        return Shortcut{QChar(0xF700 + int(arrow)), modifiers};
    // The first composed character has to span the whole name: "x" does, "tab" does not.
    const bool isOneCharacter = !name.isEmpty() && Platform::composedRange(name, 0).length == name.size();
    return isOneCharacter ? std::optional(Shortcut{name, modifiers}) : std::nullopt;
}

std::size_t qHash(const Shortcut& shortcut, std::size_t seed)
{
    const auto& [command, option, control, shift] = shortcut.modifiers;
    return qHashMulti(seed, shortcut.key, command, option, shift, control);
}

void setContextMenu(QWidget& view, ContextSections sections)
{
    if (QMenu* const old = contextMenu(view)) {
        // Taken off the view at once, so that the old menu neither opens nor is found by
        // `contextMenu` while it waits to be deleted.
        view.removeEventFilter(old);
        old->setParent(nullptr);
        old->deleteLater(); // one of its items may be the caller
    }
    new ContextMenu(view, std::move(sections));
}

QMenu* contextMenu(const QWidget& view)
{
    for (QObject* const child : view.children())
        if (auto* const menu = dynamic_cast<ContextMenu*>(child))
            return menu;
    return nullptr;
}

}
