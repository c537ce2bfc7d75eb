/*
 * Draws a band of light that runs across the letters of one row, with a small bar at the left. A
 * wide gradient slides inside a window masked by the glyph shapes, so colour shows only where
 * there are letters. `show` places the layers, `play` then animates them using the box `show` has
 * stored, and `fadeOut` ends in `hideNow` by way of a timer.
 */
#include "BrovikTree/Shine.h"

#include "BrovikFolder/Shine.h"
#include "Layers/CATransaction.h"

namespace BrovikKit::Tree {

namespace {

using namespace Folder::Shine;

constexpr double barWidth = 2.5, barLeft = 4, barInset = 6;

/// The letters of a line from x = 0 on, with y down.
CGPath glyphPath(const Platform::TextLayout& line, double baseline)
{
    CGPath path;
    if (line.lines().empty())
        return path;
    const Platform::TextLayout::Line& first = line.lines().front();
    // The matrix turns y over and shifts the line to the left edge: a point (x, y) lands at (x -
    // first.x, baseline - y).
    for (const auto& outline : textOutlines(line, first.baseline))
        path.add(outline.path, {1, 0, 0, -1, -first.x, baseline});
    return path;
}

}

Shine::Shine()
{
    m_root->setName("shine");
    m_root->setHidden(true);
    m_root->addSublayer(m_window);
    m_root->addSublayer(m_bar);
    m_bar->setCornerRadius(barWidth / 2);
    m_window->setMasksToBounds(true);
    m_window->setMask(m_label);
    m_window->addSublayer(m_gradient);
    m_gradient->setName("gradient");
    m_gradient->setAxis({0, 0.5}, {1, 0.5});
    setColor(CGColor::rgb(0.88, 0.63, 0));
}

void Shine::setColor(const CGColor& color)
{
    // Without this, layers would animate each property change by themselves.
    const CATransaction quiet{{.disableActions = true}};
    // White peaks in the middle and is gone at 0.44 and 0.56. On a gradient three widths wide, the
    // band covers 0.36 of the text's width.
    m_gradient->setColors({color, color, CGColor::white(), color, color}, {0, 0.44, 0.5, 0.56, 1});
    m_bar->setBackgroundColor(color);
}

void Shine::show(const Platform::StyledText& line, double baseline, const CGRect& textRect, const CGRect& rowRect)
{
    if (textRect.width() <= 0)
        return hideNow();
    constexpr double any = std::numeric_limits<double>::infinity();
    // Unbounded, so the line never wraps; the width is cut to the room there is afterwards.
    const Platform::TextLayout whole = layoutText(line, {any, any});
    const double width = std::max(std::min(whole.size().width, textRect.width()), 1.0);
    const double height = rowRect.height();
    m_box = {textRect.minX(), rowRect.minY(), width, height};

    const CATransaction quiet{{.disableActions = true}};
    m_root->setHidden(false);
    m_root->setFrame(rowRect);
    // A row 22 high gets a bar of 10, and one of 12 or less gets none.
    m_bar->setFrame({barLeft, barInset, barWidth, std::max(height - 2 * barInset, 0.0)});
    m_window->setFrame({m_box.minX(), 0, width, height});
    m_gradient->setFrame({0, 0, 3 * width, height});
    m_label->setFrame(m_window->bounds());
    // Glyph outlines are built again only for another text or baseline, not when the row merely
    // moves.
    if (line != m_shownLine || baseline != m_baseline)
        m_label->setPath(glyphPath(whole, baseline));
    m_shownLine = line;
    m_baseline = baseline;
}

void Shine::hide()
{
    // A fade under way is left to finish, as it hides the layers itself.
    if (!isFadingOut())
        hideNow();
}

void Shine::hideNow()
{
    const CATransaction quiet{{.disableActions = true}};
    m_box = {};
    m_root->setHidden(true);
}

void Shine::play(bool still)
{
    const CATransaction quiet{{.disableActions = true}};
    stop();
    // Lets go of an earlier fade-out's timer, whose `hideNow` would cut the new run short.
    m_fadeOut = {};
    // The lasting value, seen when still and again once the animation below ends on the same
    // level.
    m_root->setOpacity(restLevel);
    if (still || m_root->isHidden())
        return;
    const CAMediaTiming timing{.duration = duration, .fillMode = FillMode::backwards};
    m_root->add(CAKeyframeAnimation{.keyPath = "opacity",
                    .values = {0, 1, restLevel},
                    .keyTimes = {0, riseDuration / duration, 1},
                    .timing = timing},
        "shine.fade");
    // Moves the centre of the gradient. For a width of 100 it covers -200 to 100 at first and 0 to
    // 300 at last, so the letters are always covered, and the end is where its frame rests anyway.
    m_gradient->add(CABasicAnimation{.keyPath = "position.x",
                        .fromValue = -0.5 * m_box.width(),
                        .toValue = 1.5 * m_box.width(),
                        .timing = timing},
        "shine.scroll");
}

void Shine::fadeOut(bool quickly)
{
    // Read before `stop`, since removing the animations drops the opacity to its lasting value and
    // the fade would begin with a jump.
    const LayerValue shown = m_root->shownValue("opacity");
    stop();
    if (m_root->isHidden())
        return;
    const CATransaction quiet{{.disableActions = true}};
    const CAMediaTiming timing{.duration = quickly ? quickFadeOutDuration : fadeOutDuration,
        .timingFunction = CAMediaTimingFunction::easeOut()};
    // Set beneath the animation, so the row does not flash up again between its end and `hideNow`.
    m_root->setOpacity(0);
    m_root->add(
        CABasicAnimation{.keyPath = "opacity", .fromValue = shown, .toValue = 0, .timing = timing}, "shine.out");
    m_fadeOut = Platform::after(timing.duration, [this] { hideNow(); });
}

void Shine::stop()
{
    m_root->removeAllAnimations();
    m_gradient->removeAllAnimations();
}

}
