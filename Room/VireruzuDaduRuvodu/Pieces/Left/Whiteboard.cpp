/*
 * Lays out a whiteboard from the top down: four boxed words, a motto, a damped curve with a
 * blinking dot at its end, and a caption. The boxes and the curve are kept for the reveal, which
 * draws the curve while the boxes spring up in turn.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

namespace {

/// Spec, trip, proof, literate: two by two.
std::vector<CALayerPtr> addSteps(CALayer& face, const CGColor& ink)
{
    const double height = face.bounds().height();
    // The 30 is three gaps of 10: left, middle and right.
    const CGSize size{(face.bounds().width() - 30) / 2, 0.14 * height};
    const Font font = fontNamed(Face::baskervilleBold, 0.52 * size.height);
    std::vector<CALayerPtr> boxes;
    for (const char* word : {"Spec", "Trip", "Proof", "Literate"}) {
        const int i = int(boxes.size());
        // Boxes 0 and 1 share the upper row, 2 and 3 the lower. The factors 0.8 and 0.63 are the
        // rows' centres, hence the half height taken off; box 3 starts at x = 20 + size.width.
        const CGPoint corner{10 + i % 2 * (10 + size.width), (i < 2 ? 0.8 : 0.63) * height - size.height / 2};
        auto box = addTo(face, plainLayer({corner, size}, {}, 3));
        box->setBorder(1.5, ink);
        box->addSublayer(Kit::label(word, font, ink, {0, 0.18 * size.height, size.width, 0.7 * size.height}));
        boxes.push_back(box);
    }
    return boxes;
}

/// Two swings that die away.
CGPath dampedCosine(CGPoint origin, double length, double amplitude)
{
    // The curve starts at the full amplitude, and by t = 1 the factor exp(-3) has cut it to about
    // 0.05, so it ends almost on the baseline.
    return plotted(120, [&](double t) {
        return origin + CGPoint{t * length, std::exp(-3 * t) * std::cos(4 * pi * t) * amplitude};
    });
}

}

/// The four steps of writing a program, a motto, and the curve of a spring.
Piece Pieces::whiteboard(const Slot& slot)
{
    const Palette& palette = slot.palette;
    const auto [outer, face, width, height] = slot.container(CGPath::rect);
    Kit::addAll(
        *face, {plainLayer(face->bounds(), palette.steel, 4), plainLayer(face->bounds().inset(5), palette.board)});
    const std::vector<CALayerPtr> boxes = addSteps(*face, palette.ink);

    const Font font = fontNamed(Face::baskerville, 0.06 * height);
    auto motto = Kit::label("Oracle first: define correct, define equal, report failure", font, palette.red,
        {10, 0.36 * height, width - 20, 0.18 * height});
    motto->setWrapped(true);
    auto curve = Kit::outline(dampedCosine({14, 0.22 * height}, width - 28, 0.11 * height), palette.cyan, 2.5);
    // Centred on width - 14, the curve's last x (14 + width - 28), so the two must change
    // together.
    auto dot = ellipseLayer({width - 18, 0.22 * height - 4, 8, 8}, palette.cyan);
    Kit::glow(*dot, palette.cyan, 6);
    Kit::ambient(*dot, Kit::sway("opacity", 1, 0.2, 0.9));
    Kit::addAll(*face,
        {motto, curve, dot,
            Kit::label(
                "Spring: one source of truth", font, palette.ink, {10, 0.02 * height, width - 20, 0.1 * height})});

    const auto reveal = [curve, boxes] {
        Kit::reveal(*curve, Kit::basic("strokeEnd", 0, 1, 1.6));
        for (int i = 0; i < std::ssize(boxes); ++i)
            Kit::reveal(*boxes[i], Kit::spring("transform.scale", 0.01, 1, 140, 8, 0.18 * i));
    };
    return {slot.item.id, outer, reveal};
}

}
