/*
 * Builds looping illustrations around a tablet and a watch: a tablet that lifts off its ground,
 * frame times against a budget, a list of framework pieces, a popover drawn as a path, and a card
 * that slides over a watch face. The helpers above them make the devices, tiles and outlines from
 * plain layers, in proportion to a width or frame, so they scale as a whole. Each panel function
 * places these in a Panel, adds the animations and returns the root. Layers are added from back to
 * front, and many later ones cover parts of earlier ones on purpose.
 */
#include "OrvaneLayers/Cards/Panels/Panel.h"

#include <numbers>

namespace Orvane::CardPanels {

namespace {

// The dock takes the entries 2 to 5, so there must be at least six.
constexpr CGColor iconColors[]{Hue::silver, Hue::blue, Hue::teal, Hue::violet, Hue::orange, Hue::mint};

/// Sixteen icons and a dock on a wallpaper.
CALayerPtr makeHomeScreen(const CGRect& frame, double cornerRadius)
{
    const auto [w, h] = frame.size;
    auto screen = gradientLayer(frame,
        {{CGColor::rgb(0.3, 0.38, 0.96), CGColor::rgb(0.62, 0.36, 0.92), CGColor::rgb(1, 0.56, 0.5)}}, {0.2, 1},
        {0.8, 0});
    screen->setCornerRadius(cornerRadius);

    const double cell = w / 4;
    const double side = 0.62 * cell;
    for (int i = 0; i < 16; ++i) {
        const CGColor color = iconColors[i % std::size(iconColors)];
        // Columns are centred in their quarter of the width, and rows go down from the top by one
        // cell each. With a cell of 100 and a side of 62, the first icon starts at x = 19 and its
        // upper edge is 22.2 below the top. The integer division i / 4 gives the row.
        const CGRect place{(i % 4 + 0.5) * cell - side / 2, h - (i / 4 + 0.78) * cell - 0.1 * side, side, side};
        const auto icon = addTo(*screen, gradientLayer(place, {{color.withAlpha(0.7), color}}));
        icon->setCornerRadius(0.23 * side);
        icon->setBorder(1, CGColor::white(0.35));
    }
    const CGRect dock{0.12 * w, 0.03 * h, 0.76 * w, 0.86 * cell};
    screen->addSublayer(plainLayer(dock, CGColor::white(0.28), 0.28 * cell));
    for (int i = 0; i < 4; ++i) {
        const CGRect place = CGRect::around(column(dock, i, 4, 0).center(), {0.72 * side, 0.72 * side});
        screen->addSublayer(plainLayer(place, iconColors[i + 2], 0.17 * side));
    }
    return screen;
}

// Stacks the device from the back: shadowed body, metal sheen, dark front, a dot and the screen.
// The shadow belongs to the returned layer itself, so a caller can animate it there.
CALayerPtr makeTablet(CGPoint center, double width)
{
    const double radius = 0.07 * width;
    auto body
        = shadowed(plainLayer(CGRect::around(center, {width, 1.28 * width}), CGColor::gray(0.72), radius), 0.55, 6, 6);
    const CGRect bounds = body->bounds();

    const CGGradient metal{{CGColor::gray(0.9), CGColor::gray(0.66), CGColor::gray(0.8)}, {0, 0.55, 1}};
    const auto sheen = addTo(*body, gradientLayer(bounds, metal, {0, 1}, {1, 0}));
    sheen->setCornerRadius(radius);
    sheen->setBorder(1.2, CGColor::white(0.7));
    body->addSublayer(plainLayer(bounds.inset(0.022 * width), CGColor::gray(0.04), 0.74 * radius));
    // The rim between the dark front's edge and the screen runs from 0.022 to 0.058 of the width,
    // so 0.04 is its middle, and the dot fits inside.
    body->addSublayer(disc({width / 2, bounds.maxY() - 0.04 * width}, 0.024 * width, CGColor::gray(0.2)));
    body->addSublayer(makeHomeScreen(bounds.inset(0.058 * width), 0.032 * width));
    return body;
}

/// A hundred copies of one swaying tile.
CALayerPtr makeTiles(const CGRect& frame, const CGColor& color)
{
    const CGRect cell{{}, frame.size * 0.1};
    // The outer replicator repeats a column that the inner one has already made of ten rows, so a
    // single tile layer with a single animation gives all hundred.
    auto columns = replicatorLayer(frame, 10, CATransform3D::translation(cell.width(), 0));
    const auto rows = addTo(*columns,
        replicatorLayer({0, 0, cell.width(), frame.height()}, 10, CATransform3D::translation(0, cell.height())));
    // The tile is 0.78 of a cell wide, and its centre sways between 0.42 and 0.58, so it covers at
    // most 0.03 to 0.97 and does not touch its neighbours.
    addTo(*rows, plainLayer(cell.inset(0.11 * cell.width(), 0.22 * cell.height()), color, 3))
        ->add(fromTo("position.x", 0.42 * cell.width(), 0.58 * cell.width(), looping(0.35, true)), "sway");
    return columns;
}

CGPath popoverOutline(const CGRect& box, CGPoint tip)
{
    const double corner = 0.06 * box.width();
    const double halfArrow = 0.07 * box.width();
    const double left = box.minX(), right = box.maxX(), bottom = box.minY(), top = box.maxY();
    CGPath path;
    path.moveTo({left + corner, bottom});
    path.lineTo({right - corner, bottom}).quadTo({right, bottom}, {right, bottom + corner});
    path.lineTo({right, top - corner}).quadTo({right, top}, {right - corner, top});
    path.lineTo({tip.x + halfArrow, top}).lineTo(tip).lineTo({tip.x - halfArrow, top});
    path.lineTo({left + corner, top}).quadTo({left, top}, {left, top - corner});
    path.lineTo({left, bottom + corner}).quadTo({left, bottom}, {left + corner, bottom});
    return path.close();
}

CALayerPtr makeWatchFace(const Panel& panel, const CGRect& frame, double caseWidth, const CGColor& handColor)
{
    const auto [w, h] = frame.size;
    auto face = plainLayer(frame, {}, 0.22 * caseWidth);
    // Hides the card while it waits below the face.
    face->setMasksToBounds(true);
    const auto hand = addTo(*face, pill({0, 0, 4, 0.4 * caseWidth}, handColor));
    // The hand turns about its lower end, which is placed in the centre of the face. As y grows
    // upward, the negative angle turns it clockwise.
    hand->setAnchorPoint({0.5, 0});
    hand->setPosition(face->bounds().center());
    hand->add(fromTo("transform.rotation.z", 0, -2 * std::numbers::pi, loop(6)), "sweep");
    face->addSublayer(disc(hand->position(), 0.06 * caseWidth, handColor));

    // The card's centre rests at -0.3 of the height, which is where its animation starts and ends.
    // At 0.3 it covers the lower half of the face from 0.1 to 0.5.
    const auto card = addTo(*face, plainLayer({6, -0.5 * h, w - 12, 0.4 * h}, Hue::orange, 10));
    card->addSublayer(panel.line("Glance", Face::bold, 0.19 * caseWidth, CGColor::white(), card->bounds()));
    card->add(keyframes("position.y", {-0.3 * h, 0.3 * h, 0.3 * h, -0.3 * h}, {0, 0.2, 0.7, 1}, softLoop(4)), "glance");
    return face;
}

}

CALayerPtr tabletShadow(const DemoContext& context, const CGRect& frame)
{
    const Panel panel(context, frame);
    panel.add(gradientLayer(panel.root->bounds(), {{CGColor::gray(0.82), CGColor::gray(0.93)}}))->setCornerRadius(14);
    const std::vector<double> times{0, 0.4, 0.7, 1};
    // The shadow moves down and softens while the tablet grows, which reads as lifting. First and
    // last values are equal, so the cycle repeats without a jump.
    const CAAnimationGroup lift{
        {
            keyframes("shadowOffset.height", {-6, -22, -22, -6}, times),
            keyframes("shadowRadius", {6, 26, 26, 6}, times),
            keyframes("transform.scale", {1, 1.05, 1.05, 1}, times),
        },
        softLoop(3.2),
    };
    // The tablet is 1.28 times as high as wide, so the limit of 0.57 of the panel's height keeps
    // it at 0.73 of that height, clear of the words below even when it is enlarged.
    panel.add(makeTablet(panel.at({0.5, 0.56}), std::min(0.48 * panel.w, 0.57 * panel.h)))->add(lift, "lift");
    panel.add(panel.line("shadowPath", Face::bold, 0.07 * panel.h, CGColor::gray(0.25), panel.part(0, 0.02, 1, 0.1)));
    return panel.root;
}

CALayerPtr frameBudget(const DemoContext& context, const CGRect& frame)
{
    constexpr double frameTimes[]{0.4, 0.55, 0.45, 1.5, 0.5, 0.42, 0.6, 0.48}; // as parts of the budget
    const Panel panel(context, frame);
    panel.add(makeTiles(panel.part(0, 0.5, 1, 0.5), context.palette.accent));

    // Its upper edge is the limit, at about 0.28 of the panel's height. The bar of 1.5 reaches
    // 0.39 and so stays below the tiles, which begin at 0.5.
    const CGRect budget = panel.part(0, 0.04, 1, 0.62 * 0.38);
    for (int i = 0; i < std::ssize(frameTimes); ++i) {
        // Nine columns for eight bars leave the last one empty.
        const CGRect slot = column(budget, i, 9, 0);
        const CGColor color = frameTimes[i] > 1 ? CGColor::rgb(1, 0.35, 0.3) : CGColor::rgb(0.4, 0.85, 0.5);
        const auto bar = panel.add(plainLayer({0, 0, 0.6 * slot.width(), frameTimes[i] * slot.height()}, color, 3));
        // Bars are anchored at their lower edge, so that scaling makes them grow up from the floor
        // of the budget.
        bar->setAnchorPoint({0.5, 0});
        bar->setPosition({slot.midX(), slot.minY()});
        bar->add(keyframes("transform.scale.y", {0.05, 1, 1, 0.05}, {0, 0.25, 0.85, 1}, loop(3, 0.12 * i)), "grow");
    }
    // Added after the bars, so that the line stays visible across the one that exceeds it.
    panel.add(plainLayer({0, budget.maxY(), panel.w, 2}, CGColor::gray(0.85)));
    panel.add(
        panel.line("16.7 ms", Face::bold, 0.075 * panel.h, CGColor::gray(0.9), panel.part(0.72, 0.29, 0.28, 0.1)));
    return panel.root;
}

CALayerPtr tabletKit(const DemoContext& context, const CGRect& frame)
{
    const std::pair<const char*, CGColor> pieces[]{
        {"UIPopoverController", Hue::violet},
        {"UISplitViewController", Hue::blue},
        {"Page and form sheets", Hue::teal},
        {"Gesture recognizers", Hue::orange},
        {"UIBezierPath", Hue::mint},
        {"Core Text", context.palette.accent},
    };
    const Panel panel(context, frame);
    const double unit = panel.h / 7;
    for (int i = 0; i < std::ssize(pieces); ++i) {
        const auto& [name, color] = pieces[i];
        // Pieces follow at a distance of one unit, with a gap of 0.22 between them; the sixth ends
        // 0.8 of a unit above the panel's lower edge.
        const CGRect place{0, panel.h - (i + 1.2) * unit, panel.w, 0.78 * unit};
        const auto piece = panel.add(bordered(plainLayer(place, color.withAlpha(0.28), 0.3 * unit), 2, color));
        piece->addSublayer(panel.line(name, Face::bold, 0.46 * unit, context.palette.title, piece->bounds()));
        // The pieces start 0.45 s apart. The last has settled after 2.97 s and the first begins to
        // shrink at 4.05 s, so for about a second the whole list stands still.
        const CAAnimationGroup pop{
            {
                keyframes("transform.scale", {0.01, 1.12, 1, 1, 0.01}, {0, 0.1, 0.16, 0.9, 1}),
                keyframes("opacity", {0, 1, 1, 1, 0}, {0, 0.05, 0.2, 0.9, 1}),
            },
            loop(4.5, 0.45 * i),
        };
        piece->add(pop, "pop");
    }
    return panel.root;
}

CALayerPtr popoverPath(const DemoContext& context, const CGRect& frame)
{
    const Panel panel(context, frame);
    const CGRect box = panel.part(0.08, 0.16, 0.84, 0.56);
    const CGPoint tip{0.5, 0.9};
    const CGPath outline = popoverOutline(box, panel.at(tip));

    const auto body = panel.add(filled(outline, CGColor::gray(0.93)));
    // The tip can serve as the anchor because the layer covers the whole panel, so parts of the
    // panel are also parts of the layer. The popover then grows out of its tip.
    body->setAnchorPoint(tip);
    // Must come after the anchor point: the frame sets the position for the current anchor, and a
    // later change of the anchor would shift the layer.
    body->setFrame(panel.root->bounds());
    body->setShadow(CGColor::black(), 0.7, 14, {0, -8});
    // With an explicit path, the shadow need not be derived from the layer's contents.
    body->setShadowPath(outline);
    body->add(springLoop("transform.scale", 0.05, 1, 3.2, bounce(8)), "spring");
    panel.add(stroked(outline, context.palette.accent, {.width = 5, .join = LineJoin::round}))
        ->add(fromTo("strokeEnd", 0, 1, softLoop(2.4)), "draw");

    for (const double x : {box.minX(), box.maxX()}) {
        for (const double y : {box.minY(), box.maxY()})
            panel.add(plainLayer(CGRect::around({x, y}, {10, 10}), CGColor::rgb(0.4, 0.9, 0.55), 2));
    }
    const CGRect aboveTip = panel.part(0, 0.92, 1, 0.1); // the only place over which the popover does not swing
    panel.add(panel.line("UIBezierPath", Face::bold, 0.075 * panel.h, context.palette.title, aboveTip));
    return panel.root;
}

CALayerPtr watchGlance(const DemoContext& context, const CGRect& frame)
{
    const Panel panel(context, frame);
    const double width = std::min(0.62 * panel.w, 0.54 * panel.h);
    const CGRect watchCase = CGRect::around(panel.at({0.5, 0.5}), {width, 1.18 * width});
    const CGColor steel = CGColor::gray(0.7);
    // The negative vertical inset makes one strip that reaches beyond the case by 0.34 of its
    // width, less 2, at both ends; the case, added next, covers its middle.
    panel.add(plainLayer(watchCase.inset(0.22 * width, 2 - 0.34 * width), CGColor::gray(0.35), 6)); // both straps
    panel.add(bordered(plainLayer(watchCase, CGColor::gray(0.08), 0.26 * width), 2, steel));
    // Starts one point inside the case, so that no gap shows at the edge.
    panel.add(plainLayer({watchCase.maxX() - 1, watchCase.midY() + 0.1 * width, 0.05 * width, 0.2 * width}, steel, 3));
    panel.add(makeWatchFace(panel, watchCase.inset(0.045 * width), width, context.palette.accent));
    return panel.root;
}

}
