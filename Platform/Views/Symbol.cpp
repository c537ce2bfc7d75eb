/*
 * Draws symbols into a context and hands them to Qt as icons and cursors. Both look the symbol up
 * by name in one table, which is built at the first call and kept, and paint it through
 * Symbol::draw into a picture of the size that is needed. The icon engine keeps its latest picture
 * and draws anew only for another size or colour.
 */
#include "Views/Symbol.h"

#include "Views/Color.h"
#include "Views/SymbolDrawings.h"

#include <QCursor>
#include <QGuiApplication>
#include <QIconEngine>
#include <QPainter>
#include <QPalette>

namespace Platform {

namespace {

class SymbolIcon final : public QIconEngine {
public:
    SymbolIcon(const Symbol& symbol, std::optional<CGColor> color)
        : m_symbol(symbol)
        , m_color(color)
    {
    }

    QIconEngine* clone() const override { return new SymbolIcon(*this); }

    QPixmap scaledPixmap(const QSize& size, QIcon::Mode mode, QIcon::State, qreal) override
    {
        const auto group = mode == QIcon::Disabled ? QPalette::Disabled : QPalette::Active;
        CGColor color
            = m_color.value_or(*srgbComponents(QGuiApplication::palette().color(group, QPalette::ButtonText)));
        // A given colour fades to 35 % when disabled, so an alpha of 0.8 becomes 0.28; without
        // one, the palette's disabled group supplies the colour.
        if (m_color && mode == QIcon::Disabled)
            color.alpha *= 0.35;
        if (size != m_last.size() || color != m_lastColor) {
            const CGSize whole{double(size.width()), double(size.height())};
            const auto draw = [&](CGContext& context) { m_symbol.draw(context, {{}, whole}, color); };
            m_last = QPixmap::fromImage(CGContext::picture(whole, 1, draw).pixels());
            m_lastColor = color;
        }
        return m_last;
    }

    QPixmap pixmap(const QSize& size, QIcon::Mode mode, QIcon::State state) override
    {
        return scaledPixmap(size, mode, state, 1);
    }

    void paint(QPainter* painter, const QRect& rect, QIcon::Mode mode, QIcon::State state) override
    {
        const double scale = painter->device()->devicePixelRatioF();
        painter->drawPixmap(rect, scaledPixmap(rect.size() * scale, mode, state, scale));
    }

private:
    // Not a copy: the symbol has to outlive the icon, as those in the table of Symbol::named do
    // while the program runs.
    const Symbol& m_symbol;
    std::optional<CGColor> m_color;
    QPixmap m_last; ///< for what is painted again with every frame beneath it
    CGColor m_lastColor;
};

}

const Symbol* Symbol::named(const QString& name)
{
    static const std::map<QString, Symbol> symbols = drawSymbols();
    const auto found = symbols.find(name);
    return found == symbols.end() ? nullptr : &found->second;
}

void Symbol::draw(CGContext& context, const CGRect& rect, const CGColor& color) const
{
    const double side = std::min(rect.width(), rect.height());
    context.save();
    // Brings the unit square into the middle of the rect: in one of 40 × 20 it is 20 wide, and
    // covers x from 10 to 30. A flipped context gets a negative height, as the paths have y up.
    context.translate(rect.midX(), rect.midY());
    context.scale(side, context.isFlipped() ? -side : side);
    context.translate(-0.5, -0.5);
    context.clip(CGRect(0, 0, 1, 1)); // the group below takes memory for all that may be drawn on
    context.setAlpha(color.alpha);
    CGColor opaque = color;
    opaque.alpha = 1;
    context.setFill(opaque);
    context.setStroke(opaque);
    // Drawn as a group, opaque inside: overlapping shapes do not show through each other at a low
    // alpha, and a cut clears the symbol's own shapes instead of what was in the context before.
    context.asOne([&] {
        for (const Shape& shape : shapes) {
            context.setBlendMode(shape.cuts ? BlendMode::clear : BlendMode::normal);
            context.setLine({.width = shape.lineWidth, .cap = LineCap::round, .join = LineJoin::round});
            if (shape.lineWidth > 0)
                context.stroke(shape.path);
            else
                context.fill(shape.path);
        }
    });
    context.restore();
}

QIcon symbolIcon(const QString& name, std::optional<CGColor> color)
{
    const Symbol* const symbol = Symbol::named(name);
    return symbol ? QIcon(new SymbolIcon(*symbol, color)) : QIcon();
}

QCursor symbolCursor(const QString& name)
{
    const Symbol* const symbol = Symbol::named(name);
    if (!symbol)
        return Qt::CrossCursor;
    constexpr int side = 22;
    const double scale = qGuiApp->devicePixelRatio();
    const auto draw = [symbol](CGContext& context) {
        // The inset of 2 leaves room for the white copies, which stand out by 1 on each side of
        // the black one.
        const CGRect place = CGRect(0, 0, side, side).inset(2);
        for (const CGPoint edge : {CGPoint{-1, 0}, {1, 0}, {0, -1}, {0, 1}})
            symbol->draw(context, place.offset(edge.x, edge.y), CGColor::white());
        symbol->draw(context, place, CGColor::black());
    };
    QPixmap picture = QPixmap::fromImage(CGContext::picture({side, side}, scale, draw).pixels());
    picture.setDevicePixelRatio(scale);
    return QCursor(picture, side / 2, side / 2);
}

}
