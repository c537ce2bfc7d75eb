/*
 * Adds the marks of a chapter to a slide as named layers: a stripe and a timeline, and on an
 * opening slide also a strip of frameworks and a wipe. The wipe waits beyond the right edge until
 * it is given to sweep(). Its z position of 20 keeps it over the marks at 10, whatever the order
 * of adding. The stripe and the wipe follow the bounds of the slide, the rest follows `size`, the
 * part that is laid out.
 */
#include "OrvaneLayers/Slide/PeriodBar.h"

#include "OrvaneLayers/Kit/Shapes.h"
#include "OrvaneLayers/Palette.h"
#include "OrvaneModel/History/Framework.h"

namespace Orvane {

namespace {

CALayerPtr timeline(Period current, const CGColor& textColor, CGSize size, double scale)
{
    const Labels label{scale};
    auto timeline = plainLayer({0.06 * size.width, 0.043 * size.height, 0.88 * size.width, 0.07 * size.height});
    timeline->setName("period-timeline");
    timeline->setZPosition(10);

    constexpr auto periods = allCases<Period>();
    const double width = timeline->bounds().width();
    const double fontSize = std::max(11.0, 0.014 * size.width);
    for (const Period period : periods) {
        const bool isCurrent = period == current;
        // A bar is 7 or 4 high and the label's box starts at 8, so the labels of all periods share
        // one line, clear of the bars.
        const CGRect place
            = column({0, 0, width, isCurrent ? 7.0 : 4.0}, int(period), int(periods.size()), 0.015 * width);
        timeline->addSublayer(
            plainLayer(place, periodColor(period).withAlpha(isCurrent ? 1 : 0.4), place.height() / 2));
        timeline->addSublayer(label(title(period), isCurrent ? Face::bold : Face::medium, fontSize,
            isCurrent ? periodColor(current) : textColor.withAlpha(0.8),
            {place.minX(), 8, place.width(), 1.3 * fontSize}));
    }
    return timeline;
}

}

CALayerPtr PeriodBar::make(
    CALayer& slide, Period period, const CGColor& textColor, bool opensChapter, CGSize size, double scale)
{
    // The root of a SlideScene begins at a negative x on a stage wider than 16:9, and the stripe
    // has to sit at that edge, not at 0.
    auto bar
        = plainLayer({slide.bounds().minX(), 0, std::max(8.0, 0.01 * size.width), size.height}, periodColor(period));
    bar->setName("period-bar");
    bar->setZPosition(10);
    slide.addSublayer(bar);
    slide.addSublayer(timeline(period, textColor, size, scale));
    if (!opensChapter)
        return nullptr;

    FrameworkStrip::make(slide, period, textColor, size, scale);
    auto wipe = plainLayer(slide.bounds(), periodColor(period));
    wipe->setName("period-wipe");
    wipe->setZPosition(20);
    // Out of sight on the right, where sweep() also ends when its distance is the width of the
    // slide.
    wipe->setTransform(CATransform3D::translation(slide.bounds().width(), 0));
    slide.addSublayer(wipe);
    return wipe;
}

// Comes in from the left, covers the slide after 0.42 * 1.1 = 0.46 s and leaves on the right. The
// distance must be at least the width of the slide, or a part of the wipe shows before and after.
void PeriodBar::sweep(CALayer& wipe, double distance, double beginTime)
{
    wipe.add(
        CAKeyframeAnimation{
            .keyPath = "transform.translation.x",
            .values = {-distance, 0, distance},
            .keyTimes = {0, 0.42, 1},
            .timingFunctions = {CAMediaTimingFunction::easeIn(), CAMediaTimingFunction::easeOut()},
            .timing
            = {.beginTime = beginTime, .duration = 1.1, .fillMode = FillMode::both, .removedOnCompletion = false},
        },
        "sweep");
}

void FrameworkStrip::make(CALayer& slide, Period period, const CGColor& textColor, CGSize size, double scale)
{
    const Labels label{scale};
    const double height = 0.075 * size.height;
    auto strip = plainLayer({0.06 * size.width, size.height - 0.055 * size.height - height, 0.88 * size.width, height});
    strip->setName("framework-strip");
    strip->setZPosition(10);

    const double fontSize = std::max(10.0, 0.016 * size.width);
    const double labelWidth = 0.1 * size.width;
    const auto line = [&](double width) { return CGRect{0, (height - 1.4 * fontSize) / 2, width, 1.4 * fontSize}; };
    strip->addSublayer(label("Used today", Face::bold, fontSize, textColor, line(labelWidth)));

    constexpr auto frameworks = allCases<Framework>();
    const double gap = 0.012 * strip->bounds().width();
    // At a width of 1280 the strip is 1126.4 wide; the pills start at 141.5 and share the 984.9
    // that are left.
    const CGRect pills{labelWidth + gap, 0, strip->bounds().width() - labelWidth - gap, height};
    const std::vector<Framework> used = frameworksForPeriod(period);
    for (const Framework framework : frameworks) {
        const bool isUsed = std::ranges::find(used, framework) != used.end();
        auto pill = plainLayer(column(pills, int(framework), int(frameworks.size()), gap),
            isUsed ? periodColor(period).withAlpha(0.9) : textColor.withAlpha(0.12), 0.28 * height);
        pill->setBorder(isUsed ? 0 : 1, textColor.withAlpha(0.3));
        // A used pill is nearly opaque in the chapter's colour, so its text is dark instead of in
        // textColor.
        pill->addSublayer(label(displayName(framework), isUsed ? Face::bold : Face::medium, fontSize,
            isUsed ? CGColor::rgb(0.05, 0.06, 0.09) : textColor, line(pill->bounds().width()),
            Platform::TextAlignment::center));
        strip->addSublayer(pill);
    }
    if (period == Period::dots) {
        // Lies below the strip's own bounds, so it would vanish if the strip clipped its
        // sublayers. As a child it is hidden along with the strip.
        strip->addSublayer(label("QuickDraw: deprecated in Mac OS X 10.4 Tiger", Face::medium, fontSize, Hue::amber,
            {pills.minX(), -1.9 * fontSize, pills.width(), 1.5 * fontSize}));
    }
    slide.addSublayer(strip);
}

}
