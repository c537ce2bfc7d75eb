#pragma once

#include "BrovikCore/Drawing/Colors.h"
#include "Core/Task.h"
#include "Layers/CALayer.h"

#include <QPointer>
#include <QWidget>

/// Shows people where a jump has taken them: a rounded box pops up around the place, stays a moment, and fades.
namespace BrovikKit::Text::Landing {

/// Times are seconds. With `reduced` motion nothing pops, and the box stays longer.
struct Recipe {
    double pop = 1.35; ///< the scale from which it springs to 1
    double hold = 0.15;
    double fade = 0.85;
    double response = 0.3; ///< the period of the spring
    double damping = 0.75; ///< its ratio
    double reach = 3; ///< points beyond the target
    double corner = 4;
    double reducedHold = 0.9;
    double reducedFade = 0.3;

    static const Recipe standard;
    bool operator==(const Recipe&) const = default;

    double duration(bool reduced) const { return holdFraction(reduced).total; }
    struct Hold {
        double fraction = 0;
        double total = 0;
    };
    Hold holdFraction(bool reduced) const;

    /// Of the spring, whose mass is 1.
    double stiffness() const;
    double springDamping() const;

    double opacity(bool reduced, double time) const;
    double scale(bool reduced, double time) const;
};
inline constexpr Recipe Recipe::standard{};
std::size_t qHash(const Recipe& recipe, std::size_t seed = 0);

/// Shows one landing at a time. Clicks go through it, and screen readers pass it over.
class Mark {
public:
    static constexpr const char* fadeKey = "BrovikKit.Text.Landing.fade";
    static constexpr const char* popKey = "BrovikKit.Text.Landing.pop";

    Mark(const Recipe& recipe, const Color& fill, const Color& border);
    ~Mark() { clear(); }

    Recipe recipe;
    Color fill;
    Color border;

    /// In place of the landing on show; an empty or endless rectangle shows none. `rect` counts from the widget's top
    /// left corner. On a text view it is in document coordinates, is cut to what shows, and scrolls with the text.
    void land(QWidget& view, const CGRect& rect, bool reducesMotion);
    void clear();

    bool isShowing() const { return !m_carrier.isNull(); }
    /// Null unless it is showing.
    const CALayerPtr& halo() const { return m_halo; }

private:
    CALayerPtr makeHalo(const CGRect& frame, const QPalette& appearance, bool reducesMotion) const;

    CALayerPtr m_halo;
    QPointer<QWidget> m_carrier;
    Platform::TaskHolder m_end;
};

}
