/*
 * Gives the control bar flat symbol buttons that light up under the pointer, and describes them to
 * screen readers. The first button made installs a factory, through which Qt gets an Accessible
 * for each SymbolButton. What setLook stores as name and description is what that object later
 * reports, the description serving as the value.
 */
#include "OrvaneHost/Controls/SymbolButton.h"

#include "Views/Symbol.h"

#include <QAccessibleWidget>
#include <QPainter>

namespace Orvane {

namespace {

/// Qt knows no value for buttons. Screen readers that ask for none get it as the description.
class Accessible final : public QAccessibleWidget {
public:
    // The role is settled here, once, while the action names and doAction look at the menu each
    // time. A menu should therefore be set before a screen reader first asks for the button.
    explicit Accessible(SymbolButton& button)
        : QAccessibleWidget(&button, button.menu() ? QAccessible::ButtonMenu : QAccessible::Button)
        , m_button(button)
    {
    }

    QString text(QAccessible::Text kind) const override
    {
        return kind == QAccessible::Value ? m_button.accessibleDescription() : QAccessibleWidget::text(kind);
    }
    QStringList actionNames() const override { return {m_button.menu() ? showMenuAction() : pressAction()}; }
    void doAction(const QString&) override
    {
        if (m_button.menu())
            m_button.showMenu();
        else
            m_button.click();
    }

private:
    SymbolButton& m_button;
};

QAccessibleInterface* makeAccessible(const QString&, QObject* object)
{
    auto* const button = dynamic_cast<SymbolButton*>(object);
    // Null for other objects lets Qt go on to its other factories.
    return button ? new Accessible(*button) : nullptr;
}

}

SymbolButton::SymbolButton()
{
    // A static local runs its initialiser once per process, so further buttons do not install the
    // factory again.
    [[maybe_unused]] static const bool isInstalled = (QAccessible::installFactory(makeAccessible), true);
    setFixedSize(side, side);
    setFocusPolicy(Qt::NoFocus); // the keys belong to the slides
    setAttribute(Qt::WA_Hover);
    setPopupMode(QToolButton::InstantPopup);
}

void SymbolButton::setLook(const QString& symbol, const QString& help, const QString& value)
{
    // The icon is made anew only for another symbol, so setLook can be called at every change of
    // state.
    if (symbol != m_symbol)
        setIcon(Platform::symbolIcon(symbol, CGColor::white(0.92)));
    m_symbol = symbol;
    setToolTip(help);
    setAccessibleName(help);
    setAccessibleDescription(value);
}

void SymbolButton::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    if (isDown() || underMouse()) {
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(QColor(255, 255, 255, isDown() ? 70 : 36));
        painter.drawRoundedRect(rect().adjusted(2, 2, -2, -2), 7, 7);
    }
    // (30 - 16) / 2 = 7 on each side leaves a square of 16 for the symbol.
    const int inset = (side - symbolSide) / 2;
    icon().paint(&painter, rect().adjusted(inset, inset, -inset, -inset));
}

}
