#pragma once

#include "BrovikCore/Drawing/Colors.h"

#include <QWidget>

class QAbstractButton;
class QLabel;
class QSlider;

/// How the framework paints controls where Qt's style will not do.
namespace BrovikKit::Native {

/// Smooth, and faint for a control that is disabled.
void prepare(QPainter& painter, const QWidget& control);
void fillRounded(QPainter& painter, const QRectF& rect, double radius, const CGColor& color);
/// Within the edge of `rect`, while the control has the keyboard.
void drawFocusRing(QPainter& painter, const QWidget& control, const QRectF& rect, double radius);

/// What a control has beyond Qt's own properties. It is made when first asked for, and sees the control's events.
template <class Self, class Control> class ControlLook : public QObject {
public:
    explicit ControlLook(Control& control)
        : QObject(&control)
    {
        control.installEventFilter(this);
    }

    static Self* find(const Control& control)
    {
        for (QObject* const child : control.children())
            if (auto* const look = dynamic_cast<Self*>(child))
                return look;
        return nullptr;
    }
    static Self& of(Control& control)
    {
        Self* const known = find(control);
        return known ? *known : *new Self(control);
    }

protected:
    Control& control() const { return static_cast<Control&>(*parent()); }
};

/// Keeps a button's symbol in the colours around it, and shows where the keyboard is: Qt's style does not tell that of
/// flat buttons.
class ButtonLook final : public ControlLook<ButtonLook, QAbstractButton> {
public:
    using ControlLook::ControlLook;

    QString symbol;
    std::optional<Color> tint;
    bool isText = false; ///< only its title, from the leading edge on

    void refreshSymbol();
    /// In the dark, Qt's style hardly tells a button that is on from one that is off.
    void colorToggle();

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
    void paintTitle(QPainter& painter) const;
    bool m_isColoring = false;
};

/// Ends the text of a plain label in "…" where it is cut.
class LabelLook final : public ControlLook<LabelLook, QLabel> {
public:
    using ControlLook::ControlLook;

    int maximumLines = 0;
    std::optional<Color> color; ///< in place of its palette's

    /// To that of the lines that it may have.
    void limitHeight();

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
};

/// A slider's own numbers, and a track and a knob that can be seen in the dark.
class SliderLook final : public ControlLook<SliderLook, QSlider> {
public:
    using ControlLook::ControlLook;

    double minimum = 0, maximum = 1;
    double given = 0; ///< the value that the program set last, which may lie between two of Qt's

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
};

}
