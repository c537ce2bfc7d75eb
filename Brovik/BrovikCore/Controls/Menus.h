#pragma once

#include "Views/InputEvents.h"

#include <functional>
#include <variant>
#include <vector>

class QMenu;
class QWidget;

/// What menus offer, without the menus.
namespace BrovikKit::Menus {

/// The keys for a menu item.
struct Shortcut {
    QString key; ///< one character; the arrows are those from U+F700 on: up, down, left, right
    Platform::Modifiers modifiers{};

    /// By the key's character or, for the arrows, its name: "left". None for other names.
    static std::optional<Shortcut> named(const QString& name, const Platform::Modifiers& modifiers = {});
    bool operator==(const Shortcut&) const = default;
};
std::size_t qHash(const Shortcut& shortcut, std::size_t seed = 0);

struct Entry {
    using Action = std::function<void()>;
    using Submenu = std::vector<Entry>;

    QString title;
    std::optional<QString> symbol{};
    bool isEnabled = true;
    std::variant<Action, Submenu> content{};
    std::optional<Shortcut> shortcut{};

    static Entry disabled(const QString& title, const std::optional<QString>& symbol = {})
    {
        return {title, symbol, false, [] {}};
    }
    Entry settingShortcut(const Shortcut& newShortcut) const
    {
        Entry entry = *this;
        entry.shortcut = newShortcut;
        return entry;
    }
};

struct ContextEntry {
    QString title;
    std::optional<QString> symbol{};
    bool isEnabled = true;
    std::function<void()> action{};
};
/// Asked each time before the menu opens. A line is drawn between sections.
using ContextSections = std::function<std::vector<std::vector<ContextEntry>>()>;

/// Gives the view a menu for the right mouse button and the menu key, in place of an earlier one.
void setContextMenu(QWidget& view, ContextSections sections);
/// Null when it has none. The view keeps it.
QMenu* contextMenu(const QWidget& view);

}
