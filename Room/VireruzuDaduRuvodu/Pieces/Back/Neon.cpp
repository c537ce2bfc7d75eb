#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

/// Two words in pink tubes, which stutter now and then.
Piece Pieces::neon(const Slot& slot)
{
    constexpr double glowRadius = 14;
    const auto [outer, face, w, h] = slot.container();
    const CGColor pink = slot.palette.pink;
    const auto shiningWords = [font = fontNamed(Face::baskervilleBold, 0.36 * h), frame = CGRect(0, 0, w, h)](
                                  const CGColor& color, const CGColor& light, double radius) {
        const auto layer = Kit::label("oracle\nfirst", font, color, frame);
        Kit::glow(*layer, light, radius);
        return layer;
    };
    const auto words = addTo(*face, shiningWords(pink, pink, glowRadius));
    // Letters this thin give the wide glow too little to spread; a hot core with a halo of its own makes them burn.
    words->addSublayer(shiningWords(pink.mixed(CGColor::white(), 0.6), rgb(1, 0.25, 0.55), 3));
    Kit::ambient(
        *words, Kit::easedKeyframes("opacity", {1, 1, 0.55, 1, 0.8, 1, 1}, {0, 0.6, 0.62, 0.64, 0.66, 0.68, 1}, 5));

    const auto neonReveal = [=] {
        Kit::reveal(*words, Kit::keyframes("shadowRadius", {glowRadius, 40, glowRadius}, {}, 0.9));
        Kit::reveal(*words, Kit::spring("transform.scale", 1.25, 1, 100, 5));
    };
    return {slot.item.id, outer, neonReveal};
}

}
