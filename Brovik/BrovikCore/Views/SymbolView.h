#pragma once

#include "BrovikCore/Drawing/Colors.h"

#include <QWidget>

namespace BrovikKit::Native {

/// Shows one of the small drawings that go by name; see "Views/Symbol.h".
class SymbolView : public QWidget {
public:
    explicit SymbolView(const QString& symbol, QWidget* parent = nullptr);

    void setSymbol(const QString& symbol);
    void setPointSize(double size);
    const Color& tintColor() const { return m_tint; }
    void setTintColor(const Color& color);

    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QString m_symbol;
    double m_size = 16;
    Color m_tint = Colors::label();
};

}
