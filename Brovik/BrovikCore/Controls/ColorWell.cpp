/*
 * Shows its colour as the button's icon and opens a dialog on a click. `colorSelected` comes only
 * when the dialog is accepted, so cancelling changes nothing and does not call `onChoose`.
 */
#include "BrovikCore/Controls/ColorWell.h"

#include <QColorDialog>

namespace BrovikKit::Native {

ColorWell::ColorWell(const QColor& color, QWidget* parent)
    : QPushButton(parent)
{
    setIconSize({32, 16});
    setColor(color);
    connect(this, &QPushButton::clicked, this, [this] { choose(); });
}

void ColorWell::setColor(const QColor& color)
{
    m_color = color;
    QPixmap shown(iconSize() * 2); // sharp on most screens
    shown.fill(color);
    setIcon(shown);
    setAccessibleName(tr("Colour %1").arg(color.name()));
}

void ColorWell::choose()
{
    auto* const dialog = new QColorDialog(m_color, this);
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    connect(dialog, &QColorDialog::colorSelected, this, [this](const QColor& color) {
        setColor(color);
        if (onChoose)
            onChoose(color);
    });
    // Returns at once, so the choice arrives later through the connection above.
    dialog->open();
}

}
