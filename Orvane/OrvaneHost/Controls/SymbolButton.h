#pragma once

#include <QToolButton>

namespace Orvane {

/// A button of the control bar: a light symbol without a frame.
class SymbolButton final : public QToolButton {
public:
    static constexpr int side = 30;
    static constexpr int symbolSide = 16;

    SymbolButton();

    /// `help` is both the tooltip and the name for those who cannot see the symbol; to them, `value` tells the state.
    void setLook(const QString& symbol, const QString& help, const QString& value = {});

private:
    void paintEvent(QPaintEvent* event) override;

    QString m_symbol;
};

}
