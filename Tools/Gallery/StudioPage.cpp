/*
 * Builds a page of side tabs beside a panel of foldable groups, document tabs and word chips,
 * wired together by callbacks. The helpers return widgets without parents; column() and row() put
 * these into a layout, whose holder then owns them, until makeStudio places the outermost ones on
 * the page. What is selected or expanded is kept by the tabs and buttons themselves, and the
 * callbacks read it there before they show, hide or retitle the widgets they captured.
 */
#include "Page.h"

#include "BrovikCore/Layout/LayoutDirection.h"
#include "BrovikCore/Views/ViewFactory.h"
#include "BrovikStudioViews/InfoButton.h"
#include "BrovikStudioViews/SectionHeader.h"
#include "BrovikStudioViews/SideTabBar.h"
#include "BrovikStudioViews/TabBar.h"
#include "BrovikStudioViews/WordChip.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>

namespace Gallery {

using namespace BrovikKit;
using namespace BrovikKit::Studio;
namespace Factory = Views::Factory;

namespace {

/// Views below each other, from edge to edge.
QWidget* column(std::initializer_list<QWidget*> views)
{
    auto* const holder = new QWidget;
    auto* const layout = new QVBoxLayout(holder);
    layout->setContentsMargins({});
    layout->setSpacing(0);
    for (QWidget* const view : views)
        layout->addWidget(view);
    // Takes the spare height, so views stay at the top and close up when one of them is hidden.
    layout->addStretch();
    return holder;
}

/// Views beside each other, within the margins of the headers.
QWidget* row(std::initializer_list<QWidget*> views)
{
    auto* const holder = new QWidget;
    auto* const layout = new QHBoxLayout(holder);
    layout->setContentsMargins(Grid::padding, Grid::unit, Grid::padding, Grid::padding);
    layout->setSpacing(Grid::gap);
    for (QWidget* const view : views)
        layout->addWidget(view);
    layout->addStretch();
    return holder;
}

QLabel* note(const QString& text)
{
    // Released because a parent is to own it: the result has to go into a layout, or nothing
    // deletes it.
    return Factory::label(text, {.color = Colors::secondaryLabel()}).release();
}

// Groups can be nested. Closing an outer one hides the inner ones with it, and they come back open
// or closed as they were.
QWidget* group(const QString& title, SectionHeader::Level level, bool isOpen, QWidget* content)
{
    auto* const header = new SectionHeader(title, level, isOpen);
    header->onToggle = [content](bool shows) { content->setVisible(shows); };
    QWidget* const both = column({header, content});
    // Comes after column(), which gives the content its parent. A widget that is shown without one
    // opens as a window of its own.
    content->setVisible(isOpen);
    return both;
}

QWidget* explained(const QString& word, const QString& explanation, bool isExpanded)
{
    auto* const button = new InfoButton("About " + word, isExpanded);
    QLabel* const more = note(explanation);
    button->onPress = [button, more] {
        // The button's state is turned first and then read back, so the explanation follows the
        // button and needs no flag of its own.
        button->setExpanded(!button->isExpanded());
        more->setVisible(button->isExpanded());
    };
    QWidget* const all = row({new WordChip(word), button, more});
    more->setVisible(isExpanded);
    return all;
}

QWidget* documents()
{
    auto* const tabs = new TabBar({{"Scene"}, {"Layers and their motion", true}, {"Notes"}}, 0);
    Accessibility::setLabel(*tabs, "Documents");
    // The same title as that of tab 0, which is selected at the start, as onSelect has not run
    // yet.
    QLabel* const shown = note("Scene");
    tabs->onSelect = [tabs, shown](int index) { shown->setText(tabs->items()[index].title); };
    const auto changeOrSave = [tabs] {
        TabBar::Items items = tabs->items();
        // Flips the flag in a copy of the items, which then replaces the whole list. Two presses
        // on the same tab leave it as it was.
        items[tabs->selectedIndex()].isModified ^= true;
        tabs->setItems(items);
    };
    return column({row({tabs}), row({Factory::button("Change or Save", changeOrSave).release(), shown})});
}

QWidget* panel()
{
    using enum SectionHeader::Level;
    QWidget* const look = column({
        explained("opacity", "Fades the layer with all that is in it.", true),
        explained("cornerRadius", "Rounds the background and the border.", false),
    });
    QWidget* const motion = row({new WordChip("position.x"), new WordChip("transform.scale")});
    return column({
        documents(),
        group(
            "Layer", part, true, column({group("Look", section, true, look), group("Motion", section, false, motion)})),
        group("Export", part, false, row({note("Nothing to export.")})),
    });
}

/// Side tabs that put their panel away when the selected one is chosen again.
std::unique_ptr<QWidget> makeStudio(const QCommandLineParser&)
{
    using enum SideTabBar::ContentPlacement;
    auto page = std::make_unique<QWidget>();
    // The direction is read once, while the page is made, so it has to be set before. From right
    // to left the layout below puts the tabs at the right, and their content is then to the left
    // of them.
    auto* const tabs = new SideTabBar({{"Files", "folder"}, {"Outline", "list.bullet.indent", 3},
                                          {"Changes", "arrow.triangle.branch", 120}, {"Settings", "gearshape"}},
        0, Layout::isRightToLeft(*page) ? left : right);
    Accessibility::setLabel(*tabs, "Panels");
    QLabel* const title = Factory::label("Files", {.size = TypeScale::heading, .weight = QFont::DemiBold}).release();
    QWidget* const content = column({row({title}), panel()});
    content->setContentsMargins(0, Grid::gap, 0, 0);
    const auto show = [=](int index, bool shows) {
        tabs->setCollapsed(!shows);
        title->setText(tabs->items()[index].title);
        content->setVisible(shows);
    };
    tabs->onSelect = [show](int index) { show(index, true); };
    tabs->onReselect = [show](int index) { show(index, false); };

    auto* const layout = new QHBoxLayout(page.get());
    layout->setContentsMargins({});
    layout->setSpacing(0);
    layout->addWidget(tabs);
    layout->addWidget(content, 1);
    // Fills the room while the content is hidden, so the tabs keep to their edge. While the
    // content shows, its factor of 1 takes all spare width from this stretch of 0.
    layout->addStretch();
    return page;
}

}

// Has no `move`, so main refuses `--frames` for it.
Page studioPage()
{
    return {.name = "studio", .size = {560, 480}, .make = makeStudio};
}

}
