#pragma once

#include <QPushButton>
#include <functional>

namespace BrovikKit::Native {

/// Shows a colour, and lets people choose another when they press it.
class ColorWell : public QPushButton {
public:
    explicit ColorWell(const QColor& color = Qt::black, QWidget* parent = nullptr);

    QColor color() const { return m_color; }
    void setColor(const QColor& color);
    /// Called with what a person has chosen.
    std::function<void(const QColor&)> onChoose;

private:
    void choose();
    QColor m_color;
};

}
