#pragma once

#include <QComboBox>
#include <functional>

namespace BrovikKit::Controls {

/// Lets people choose one of several titles.
class ChoiceButton : public QComboBox {
public:
    explicit ChoiceButton(const QStringList& titles = {}, int selected = -1, QWidget* parent = nullptr);

    /// Called with the index of what a person chooses, and not when the program does.
    std::function<void(int)> onChoose;

    void setItems(const QStringList& titles, int selected);
    /// -1 when none is selected. An index for which there is no title selects none.
    int selectedIndex() const { return currentIndex(); }
    void setSelectedIndex(int index) { setCurrentIndex(index < count() ? std::max(index, -1) : -1); }
};

}
