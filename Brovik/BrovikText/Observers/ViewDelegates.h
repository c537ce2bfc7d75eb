#pragma once

#include "BrovikCore/Controls/Menus.h"
#include "TextSystem/TextView.h"

/// Both of these make themselves the view's delegate, and work together in whichever order they came. They work for as
/// long as the host keeps them.
namespace BrovikKit::Text {

/// Puts a host's entries at the top of the context menu.
class ViewMenuExtension final : public Platform::TextViewDelegate {
public:
    /// For the place in the text where the menu opens.
    using Entries = std::function<std::vector<Menus::Entry>(qsizetype index)>;

    explicit ViewMenuExtension(Entries entries)
        : m_entries(std::move(entries))
    {
    }

    void extendMenu(Platform::TextView& view, QMenu& menu, qsizetype index) override;

private:
    Entries m_entries;
};

/// Reports each change of the selection, and keeps selections out of folded text.
class ViewSelectionObserver final : public Platform::TextViewDelegate {
public:
    using Handler = std::function<void(Platform::TextRange)>;

    explicit ViewSelectionObserver(Handler handler)
        : m_handler(std::move(handler))
    {
    }

    QPointer<ViewMenuExtension> menuExtension;

    Platform::TextRange filterSelection(
        Platform::TextView& view, Platform::TextRange old, Platform::TextRange proposed) override;
    void selectionChanged(Platform::TextView& view) override;
    void extendMenu(Platform::TextView& view, QMenu& menu, qsizetype index) override;

private:
    Handler m_handler;
};

}

namespace BrovikKit::Native::TextView {

[[nodiscard]] std::unique_ptr<Text::ViewMenuExtension> extendMenu(
    Platform::TextView& view, Text::ViewMenuExtension::Entries entries);
[[nodiscard]] std::unique_ptr<Text::ViewSelectionObserver> observeSelection(
    Platform::TextView& view, Text::ViewSelectionObserver::Handler handler);

}
