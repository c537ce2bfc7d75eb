/*
 * Marks a place in a view with a halo that pops, holds and fades. The recipe turns its times into
 * animations for a layer, and can also give opacity and scale for any time by formula. A mark owns
 * one halo at a time: landing clears the one before, puts a carrier view over the target, adds the
 * layer to it, and sets a timer that clears it again. With reduced motion the pop is left out, and
 * other times apply.
 */
#include "BrovikText/Aids/Landing.h"

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikCore/Views/TopLeftView.h"
#include "TextSystem/TextView.h"

#include <numbers>

namespace BrovikKit::Text::Landing {

namespace {

double angularFrequency(const Recipe& recipe)
{
    // The lower limit keeps a response of 0 from dividing by zero. A response of 0.5 gives about
    // 12.57.
    return 2 * std::numbers::pi / std::max(0.001, recipe.response);
}

CASpringAnimation popAnimation(const Recipe& recipe)
{
    return {.keyPath = "transform.scale",
        .fromValue = recipe.pop,
        .toValue = 1.0,
        .stiffness = recipe.stiffness(),
        .damping = recipe.springDamping()};
}

/// Carries the halo, at `frame` in its parent or in its parent's document.
class BrovikLandingMarkView final : public Controls::TopLeftView {
public:
    BrovikLandingMarkView(QWidget& parent, const CGRect& frame)
        : TopLeftView(&parent)
    {
        setAttribute(Qt::WA_TransparentForMouseEvents);
        Accessibility::ignore(*this);
        const auto* const text = dynamic_cast<Platform::TextView*>(&parent);
        // In a text view the frame is in the document's coordinates, so it is converted again at
        // each scroll, and the halo moves with the text. Elsewhere it is used as it is.
        const auto place = [=, this] { setGeometry(QRectF(text ? text->toWidget(frame) : frame).toRect()); };
        place();
        if (text)
            m_scrolling = text->observe(Platform::TextView::Notice::scrolled, place);
    }

private:
    Platform::NotificationCenter::Token m_scrolling;
};

}

Recipe::Hold Recipe::holdFraction(bool reduced) const
{
    const double held = std::max(0.0, reduced ? reducedHold : hold);
    const double total = held + std::max(0.0, reduced ? reducedFade : fade);
    return {total > 0 ? held / total : 0, total};
}

double Recipe::stiffness() const
{
    // The square of the frequency is the stiffness for a mass of 1; springDamping() rests on the
    // same mass.
    return std::pow(angularFrequency(*this), 2);
}

double Recipe::springDamping() const
{
    return 2 * std::max(damping, 0.0) * angularFrequency(*this);
}

double Recipe::opacity(bool reduced, double time) const
{
    const double fading = time - std::max(0.0, reduced ? reducedHold : hold);
    const double length = reduced ? reducedFade : fade;
    // With a hold of 0.3 and a fade of 0.2, time 0.4 gives 0.5. A fade of 0 goes straight from 1
    // to 0, without a division.
    return fading <= 0 ? 1 : fading < length ? 1 - fading / length : 0;
}

double Recipe::scale(bool reduced, double time) const
{
    if (reduced || time <= 0)
        return reduced ? 1 : pop;
    // Below 1 the root further down stays above 0, and the formula divides by it.
    const double ratio = std::clamp(damping, 0.0, 0.9999); // it always swings
    const double decay = ratio * angularFrequency(*this);
    const double swing = angularFrequency(*this) * std::sqrt(1 - ratio * ratio);
    // At time 0 the last factor is 1 and the scale is `pop`; as the swing decays, the scale
    // settles at 1.
    return 1 + (pop - 1) * std::exp(-decay * time) * (std::cos(swing * time) + decay / swing * std::sin(swing * time));
}

std::size_t qHash(const Recipe& recipe, std::size_t seed)
{
    // The binding must name every field in the order of declaration, so a new field does not
    // compile until it is added here and to the hash.
    const auto& [pop, hold, fade, response, damping, reach, corner, reducedHold, reducedFade] = recipe;
    return qHashMulti(seed, pop, hold, fade, response, damping, reach, corner, reducedHold, reducedFade);
}

Mark::Mark(const Recipe& recipe, const Color& fill, const Color& border)
    : recipe(recipe)
    , fill(fill)
    , border(border)
{
}

void Mark::land(QWidget& view, const CGRect& rect, bool reducesMotion)
{
    clear();
    const auto* const text = dynamic_cast<Platform::TextView*>(&view);
    const CGRect target = text ? rect.intersected(text->visibleRect()) : rect;
    // Covers a target that is scrolled out of sight, and coordinates that are infinite or not a
    // number.
    if (target.isEmpty() || !std::isfinite(rect.maxX() + rect.maxY()))
        return;

    const CGRect outset = target.inset(-std::max(recipe.reach, 0.0));
    // The carrier needs room for the halo at its largest. With a pop of 1.2, a halo 100 wide gets
    // 10 more on each side.
    const double growth = reducesMotion ? 0 : std::abs(recipe.pop - 1) / 2;
    const CGRect room = outset.inset(-growth * outset.width(), -growth * outset.height()).integral();
    auto* const carrier = new BrovikLandingMarkView(view, room);
    m_carrier = carrier;
    // The frame of the halo is relative to the carrier, hence the difference of the origins.
    m_halo = makeHalo({outset.origin - room.origin, outset.size}, view.palette(), reducesMotion);
    carrier->backingLayer()->addSublayer(m_halo);
    carrier->show();
    // A spring that swings for longer does so unseen.
    m_end = Platform::after(recipe.duration(reducesMotion), [this] { clear(); });
}

CALayerPtr Mark::makeHalo(const CGRect& frame, const QPalette& appearance, bool reducesMotion) const
{
    auto halo = std::make_shared<CALayer>();
    halo->setFrame(frame);
    halo->setCornerRadius(recipe.corner);
    halo->setBackgroundColor(fill.in(appearance));
    halo->setBorder(1, border.in(appearance));
    // The layer itself is transparent and shows only through the animation, so it does not flash
    // up when that ends before the timer.
    halo->setOpacity(0);
    const auto [fraction, total] = recipe.holdFraction(reducesMotion);
    // Full until the hold is over, then down to 0: with a share of 0.6, the last 0.4 of the time
    // is the fade.
    halo->add(CAKeyframeAnimation{.keyPath = "opacity",
                  .values = {1.0, 1.0, 0.0},
                  .keyTimes = {0, fraction, 1},
                  .timing = {.duration = total}},
        fadeKey);
    if (!reducesMotion)
        halo->add(popAnimation(recipe), popKey);
    return halo;
}

void Mark::clear()
{
    // Cancelled first, so that the timer of an earlier landing cannot take the next halo away too
    // soon.
    m_end.cancel();
    if (const CALayerPtr halo = std::exchange(m_halo, {}))
        halo->removeAllAnimations();
    delete m_carrier;
}

}
