/*
 * Fills a combo box and passes on Qt's `activated`, which only a person's choice sends, so that
 * `setItems` and `setSelectedIndex` never call `onChoose`.
 */
#include "BrovikCore/Controls/ChoiceButton.h"

namespace BrovikKit::Controls {

ChoiceButton::ChoiceButton(const QStringList& titles, int selected, QWidget* parent)
    : QComboBox(parent)
{
    setItems(titles, selected);
    connect(this, &QComboBox::activated, this, [this](int index) {
        if (onChoose)
            onChoose(index);
    });
}

void ChoiceButton::setItems(const QStringList& titles, int selected)
{
    clear();
    addItems(titles);
    setSelectedIndex(selected);
}

}
