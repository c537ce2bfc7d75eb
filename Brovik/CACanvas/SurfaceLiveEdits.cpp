/*
 * Shows what lasts only as long as a gesture or preview: outlines, guides, a gradient, floating
 * copies, and items moved or hidden for the time being. The records are only read, so an item's
 * own place and visibility can be restored from them at any moment. Line widths are remembered in
 * view points and turned into document units by `refreshLineWidths`. `endLive` takes back all of
 * this but the hover outline.
 */
#include "CACanvas/Surface.h"

namespace CAControls::Canvas {

namespace {

/// How far guides reach to either side of the document's origin.
constexpr double guideReach = 1'000'000;

void show(CAShapeLayer& outline, const CGPath& path, const CGColor& stroke)
{
    outline.setPath(path);
    outline.setStroke(stroke);
    outline.setHidden(false);
}

void hide(CAShapeLayer& outline)
{
    outline.setHidden(true);
    outline.setPath({});
}

std::optional<CGPath> shownPath(const CAShapeLayer& outline)
{
    return outline.isHidden() ? std::nullopt : std::optional(outline.path());
}

/// Half the side of a square around the gradient's start that holds its end and all that it fills.
double reachOf(const LiveGradient& gradient)
{
    // Starting at 1 keeps the square from vanishing when start and end coincide. With start (0,
    // 0), end (3, 4) and a path box from the start to (6, 8), the reach grows from 5 to 10 and 11
    // is returned.
    double reach = std::max(1.0, gradient.start.distance(gradient.end));
    if (const CGRect box = gradient.path.boundingBox(); !box.isNull()) {
        for (const double x : {box.minX(), box.maxX()})
            for (const double y : {box.minY(), box.maxY()})
                reach = std::max(reach, gradient.start.distance({x, y}));
    }
    return reach + 1;
}

void displace(const Record& record, const CGAffineTransform& matrix)
{
    // Worked out from the record and not from the layer, so repeated calls do not add up. The
    // position takes the whole matrix and the transform only its linear part, or the shift would
    // count twice. Doubling and moving by (5, 0) takes position (10, 0) to (25, 0).
    record.layer->setPosition(matrix.apply(record.position));
    record.layer->setTransform(record.transform.then({matrix.a, matrix.b, matrix.c, matrix.d}));
}

template <class Visit> void forEach(const IDs& ids, const Records& records, Visit visit)
{
    for (const ID id : ids) {
        // Ids whose item has gone meanwhile are passed over, so the live sets need no cleaning
        // when items are removed.
        if (const Record* const record = records.find(id))
            visit(*record);
    }
}

}

// Outlines and guides

void Surface::showLive(const CGPath& path, const CGColor& stroke, std::optional<CGColor> fill,
    const std::vector<double>& dash, double lineWidth)
{
    liveViewLineWidth = lineWidth;
    liveViewDash = dash;
    liveLayer->setFill(fill);
    show(*liveLayer, path, stroke);
    // Has to follow `show`, as hidden outlines are left out there.
    refreshLineWidths();
}

std::optional<CGPath> Surface::livePath() const
{
    return shownPath(*liveLayer);
}

void Surface::showHover(const CGPath& path, const CGColor& stroke, double lineWidth)
{
    hoverViewLineWidth = lineWidth;
    show(*hoverLayer, path, stroke);
    refreshLineWidths();
}

void Surface::hideHover()
{
    hide(*hoverLayer);
}

void Surface::showGuides(
    const std::vector<double>& xs, const std::vector<double>& ys, const CGColor& stroke, double lineWidth)
{
    CGPath lines;
    for (const double x : xs)
        lines.moveTo({x, -guideReach}).lineTo({x, guideReach});
    for (const double y : ys)
        lines.moveTo({-guideReach, y}).lineTo({guideReach, y});
    // An empty list of guides is the way to take them away.
    if (lines.isEmpty())
        return hide(*guideLayer);
    guideViewLineWidth = lineWidth;
    show(*guideLayer, lines, stroke);
    refreshLineWidths();
}

std::optional<CGPath> Surface::guidePath() const
{
    return shownPath(*guideLayer);
}

void Surface::refreshLineWidths()
{
    // The outlines lie in document space, so their widths shrink as the scale grows: at scale 2,
    // one point is half a unit. This keeps them equally thick on screen.
    if (!guideLayer->isHidden())
        guideLayer->setLineWidth(inDocument(guideViewLineWidth));
    if (!hoverLayer->isHidden())
        hoverLayer->setLineWidth(inDocument(hoverViewLineWidth));
    if (!liveLayer->isHidden()) {
        LineStyle line{.width = inDocument(liveViewLineWidth), .cap = LineCap::round, .join = LineJoin::round};
        // Dashes are lengths in view points too and need the same conversion.
        for (const double length : liveViewDash)
            line.dashes.push_back(inDocument(length));
        liveLayer->setLine(line);
    }
}

// Items that show elsewhere, or not at all

void Surface::setLiveMatrix(const IDs& ids, const CGAffineTransform& matrix)
{
    quietly([&] {
        // Items that drop out of the set would otherwise stay displaced, since `applyLive` only
        // reaches those in the new one.
        if (ids != liveOffsetIDs) {
            forEach(liveOffsetIDs, records, [](const Record& record) { displace(record, {}); });
            liveOffsetIDs = ids;
        }
        liveMatrix = matrix;
        applyLive();
    });
}

void Surface::setLiveOffset(const IDs& ids, double dx, double dy)
{
    setLiveMatrix(ids, CGAffineTransform::translation(dx, dy));
}

void Surface::setLiveHidden(const IDs& ids)
{
    // All of the old set get back their recorded visibility before it is replaced; those also in
    // the new set are hidden again by `applyLive`.
    forEach(liveHiddenIDs, records, [](const Record& record) { record.layer->setHidden(record.isHidden); });
    liveHiddenIDs = ids;
    applyLive();
}

void Surface::applyLive()
{
    // Can be repeated at will, as it sets values from the records; `apply` relies on this after it
    // has dressed the layers.
    forEach(liveHiddenIDs, records, [](const Record& record) { record.layer->setHidden(true); });
    forEach(liveOffsetIDs, records, [this](const Record& record) { displace(record, liveMatrix); });
}

// Previews

void Surface::showLiveGradient(const LiveGradient& gradient, const IDs& hiding)
{
    quietly([&] {
        const double reach = reachOf(gradient);
        // Gradient points are given as fractions of the layer's size. A square makes these
        // fractions equal on both axes, so the direction keeps its angle and a radial gradient
        // stays a circle.
        const CGRect square(0, 0, 2 * reach, 2 * reach);
        // The gradient's start sits in the middle of the square. With reach 11 the side is 22, and
        // an end 3 right and 4 down becomes a step of 3/22 and 4/22.
        const CGPoint middle{0.5, 0.5}, way = (gradient.end - gradient.start) * (1 / square.width());
        gradientLayer->setBounds(square);
        gradientLayer->setPosition(gradient.start);
        gradientLayer->setColors({gradient.from, gradient.to}, {0, 1});
        if (const double radius = way.distance({}); gradient.isRadial)
            gradientLayer->setRadial(middle, middle + CGPoint{radius, radius});
        else
            gradientLayer->setAxis(middle, middle + way);
        gradientMask->setFrame(square);
        // Moves the path from document space into the square, where the gradient's start is at
        // (reach, reach).
        gradientMask->setPath(gradient.path.transformed(
            CGAffineTransform::translation(reach - gradient.start.x, reach - gradient.start.y)));
        gradientLayer->setHidden(false);
        setLiveHidden(hiding);
    });
}

void Surface::showCopy(const std::vector<Item>& items, CGPoint offset)
{
    // Only the ids and their order are compared. While they stay the same, a call just moves the
    // layer; changed contents do not show until `hideCopy` has cleared the key.
    if (!std::ranges::equal(items, liveCopyKey, {}, &Item::id)) {
        hideCopy();
        for (const Item& item : items) {
            copyLayer->addSublayer(detachedCopy(item));
            liveCopyKey.push_back(item.id);
        }
    }
    copyLayer->setPosition(offset);
    copyLayer->setHidden(false);
}

void Surface::hideCopy()
{
    copyLayer->setHidden(true);
    copyLayer->removeAllSublayers();
    copyLayer->setPosition({});
    liveCopyKey.clear();
}

std::vector<ID> Surface::shownCopyKey() const
{
    return copyLayer->isHidden() ? std::vector<ID>() : liveCopyKey;
}

void Surface::endLive()
{
    quietly([this] {
        hide(*liveLayer);
        hide(*guideLayer);
        gradientLayer->setHidden(true);
        gradientMask->setPath({});
        hideCopy();
        setLiveHidden({});
        // The empty set differs from any set in use, which makes `setLiveMatrix` put the displaced
        // items back.
        setLiveMatrix({}, {});
        liveViewLineWidth = guideViewLineWidth = 1;
        liveViewDash.clear();
    });
}

// Neither the hover outline nor items that are merely hidden count.
bool Surface::isLive() const
{
    return !liveOffsetIDs.empty() || !liveLayer->isHidden() || !guideLayer->isHidden() || !copyLayer->isHidden()
        || !gradientLayer->isHidden();
}

}
