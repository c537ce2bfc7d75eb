/*
 * Presents a tab as a radio button whose label, state and press action are replaced together by
 * each call of configure.
 */
#pragma once

#include "BrovikCore/Accessibility/Accessibility.h"

namespace BrovikKit::Studio {

/// What screen readers see of one tab.
class BrovikStudioTabElement final : public Accessibility::Element {
public:
    explicit BrovikStudioTabElement(QWidget& bar)
        : Element(bar)
    {
        role = QAccessible::RadioButton;
        configure({}, false, {});
    }

    void configure(const QString& newLabel, bool selected, std::function<void()> action)
    {
        label = newLabel;
        isSelected = selected;
        checked = selected ? Qt::Checked : Qt::Unchecked;
        press = [action = std::move(action)] {
            // Without an action, as after construction, a press does nothing and reports false.
            if (action)
                action();
            return bool(action);
        };
    }
};

}
