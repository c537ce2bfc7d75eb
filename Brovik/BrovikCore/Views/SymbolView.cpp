/*
 * Draws a named symbol in a square widget of fixed size. The setters store their value and ask for
 * a repaint, and painting looks up the tint in the current palette, so no resolved colour is kept.
 */
#include "BrovikCore/Views/SymbolView.h"

#include "Views/Symbol.h"

#include <QPainter>

namespace BrovikKit::Native {

SymbolView::SymbolView(const QString& symbol, QWidget* parent)
    : QWidget(parent)
    , m_symbol(symbol)
{
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
}

void SymbolView::setSymbol(const QString& symbol)
{
    m_symbol = symbol;
    update();
}

void SymbolView::setPointSize(double size)
{
    m_size = size;
    // The size hint follows the point size, rounded up (16.5 gives 17), so layouts must ask for it
    // again.
    updateGeometry();
    update();
}

void SymbolView::setTintColor(const Color& color)
{
    m_tint = color;
    update();
}

QSize SymbolView::sizeHint() const
{
    const int side = int(std::ceil(m_size));
    return {side, side};
}

void SymbolView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    Platform::symbolIcon(m_symbol, m_tint.in(palette())).paint(&painter, rect());
}

}
