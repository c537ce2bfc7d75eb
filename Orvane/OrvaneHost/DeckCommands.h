#pragma once

#include <QMenuBar>
#include <functional>

namespace Orvane {

class DeckController;

/// What menus ask of the program.
struct ProgramRequests {
    std::function<void()> newWindow = [] {};
};

/// The menus of one window. They have the keyboard only while one of them is open: a clicker sends nothing but keys,
/// and those belong to the slides.
class DeckCommands final : public QMenuBar {
public:
    /// `deck` is what the window shows. Without one, the items that act on a deck are disabled or absent.
    DeckCommands(QWidget& window, DeckController* deck, const ProgramRequests& requests);

private:
    QAction& add(QMenu& menu, const QString& title, const QKeySequence& shortcut, std::function<void()> act);
    void addExports(QMenu& menu);
    void addViewItems(QMenu& menu);
    bool isForPresenter() const;
    void focusInEvent(QFocusEvent* event) override;

    QWidget& m_window;
    DeckController* m_deck;
};

}
