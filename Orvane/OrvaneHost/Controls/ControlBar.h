#pragma once

#include "OrvaneHost/Controls/Fade.h"
#include "OrvaneHost/Controls/SymbolButton.h"
#include "OrvaneHost/DeckController.h"

#include <QBoxLayout>
#include <QLabel>
#include <QMenu>

namespace Orvane {

/// The presenter's buttons and menus, in a row that floats over the slides.
class ControlBar final : public QWidget {
public:
    ControlBar(DeckController& controller, QWidget* parent);

    /// Shows the state of things in the lower left corner of `area`, or in the right one while a single page fills it.
    /// A row that is too long scrolls.
    void present(const DeckState& state, const QRect& area);

private:
    struct Look {
        const char* symbol;
        const char* help;
        QString value{};
    };
    using Looks = std::function<Look(const DeckState&)>;
    struct Button {
        SymbolButton* button;
        Looks look;
    };

    SymbolButton* add(QBoxLayout& row, void (DeckController::*act)(), Looks look);
    SymbolButton* addMenu(QBoxLayout& row, void (ControlBar::*fill)(QMenu&), Looks look);
    QLabel* addMark(QBoxLayout& row, const char* identifier);
    void addSpeech(QBoxLayout& row);
    void fillContents(QMenu& menu);
    void fillVoices(QMenu& menu);
    void showMark(QLabel& mark, const QString& symbol, const CGColor& color, const QString& text);
    void scrollTo(int x);
    void wheelEvent(QWheelEvent* event) override;

    DeckController& m_controller;
    DeckState m_state;
    TableOfContents m_contents;
    std::vector<Button> m_buttons;
    QWidget* m_row;
    SymbolButton* m_voices;
    QLabel* m_noVoice;
    QLabel* m_remote;
    Fade m_fade{*this, 200};
};

}
