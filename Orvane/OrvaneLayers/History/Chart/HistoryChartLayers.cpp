/*
 * Builds the layers of a timeline once, apart from the caption, and then moves, fades and scales
 * them to show the whole history or one chapter. The constructor lays out axis, signs and marks
 * around x 0; reveal sets the window of years, from which slide finds the place of what belongs to
 * a year. An arrival jumps to the position before its chapter, then timed tasks slide on and, if
 * asked, enlarge the card. Heights count upwards from the lower edge: posters stand above the
 * bands, pins and tags hang below.
 */
#include "OrvaneLayers/History/Chart/HistoryChartLayers.h"

#include "Core/MediaClock.h"
#include "Layers/CAGradientLayer.h"
#include "OrvaneLayers/History/Chart/Poster.h"
#include "OrvaneLayers/History/Chart/TagPlaces.h"

namespace Orvane {

namespace {

// Heights, as parts of the chart's
constexpr double axisHeight = 0.41;
// The axis is the middle of the bands, (0.455 + 0.365) / 2 = 0.41. Posts start at their upper edge
// and pins at the lower one, so the three values must change together.
constexpr double bandTop = 0.455;
constexpr double bandBottom = 0.365;
constexpr double headHeight = 0.026; // of a pin

constexpr double smallestTag = 10; // points

constexpr CGColor lineColor = CGColor::rgb(0.8, 0.84, 0.95);

Motion gliding(bool animated, double duration)
{
    return {.duration = animated ? duration : 0, .curve = CAMediaTimingFunction::easeInEaseOut()};
}

/// What comes waits until most of what leaves has gone.
void fade(CALayer& layer, double opacity, bool animated)
{
    if (!animated)
        return jump(layer, CALayer::opacityKey, opacity);
    // Coming means from exactly 0: a post that goes from 0.4 to 1 starts at once, one that goes
    // from 0 to 0.4 waits.
    const bool comes = layer.opacity() == 0;
    fadeTo(layer, opacity, {.duration = 0.5, .delay = comes ? 0.4 : 0});
}

void grow(CALayer& layer, double scale, bool animated)
{
    change(layer, CALayer::transformKey, CATransform3D::scale(scale, scale), gliding(animated, 0.9));
}

double yearSize(double chartHeight)
{
    // A chart 500 high gets 21 points; below a height of about 214 the floor of 9 holds.
    return std::max(9.0, 0.042 * chartHeight);
}

/// How many years apart the labels of the axis stand.
int yearStep(const HistoryWindow& window)
{
    const double span = window.end - window.start;
    return span <= 9 ? 1 : span <= 18 ? 2 : 10;
}

}

HistoryChartLayers::HistoryChartLayers(const DemoContext& context)
    : m_root(plainLayer(context.area))
    , m_slide(context.slide)
    , m_palette(context.palette)
    , m_label{context.scale}
    , m_size(context.area.size)
    , m_caption(plainLayer({}))
    , m_dimmer(plainLayer(context.slide, CGColor::rgb(0.03, 0.03, 0.05)))
{
    // Must come first: it fills m_signs, whose size the pictures are fitted to and whose entries
    // addSign completes.
    addAxis();
    std::vector<CGImage> pictures{context.picture};
    std::ranges::copy(context.extraPictures, std::back_inserter(pictures));
    // Pads with empty images where pictures are missing and drops a surplus, so that each period
    // has an index here.
    pictures.resize(m_signs.size());
    for (const Period period : allCases<Period>())
        addSign(period, pictures[std::size_t(period)]);
    // On a chart of 1000 by 500 the first try is min(21, 16) = 16 points.
    for (const Period period : allCases<Period>())
        addMarks(period, std::max(smallestTag, std::min(0.042 * m_size.height, 0.016 * m_size.width)));
    // The pins are in the root already, by makeMark. Adding the tags after all of them keeps stems
    // from crossing a tag.
    for (const Mark& mark : m_marks)
        m_root->addSublayer(mark.tag);
    m_root->addSublayer(m_caption);
    // Above the year labels at 2 and below the cards at 10, so an enlarged card stays bright while
    // the rest turns dark.
    m_dimmer->setZPosition(5);
    m_dimmer->setOpacity(0);
    m_root->addSublayer(m_dimmer);
    for (const Sign& sign : m_signs)
        m_root->addSublayer(sign.card);
}

// The window is a parameter because addMarks needs places in a chapter's window before that is the
// one on show.
double HistoryChartLayers::x(double year, const HistoryWindow& window) const
{
    return window.coordinate(year, 0.06 * m_size.width, 0.88 * m_size.width);
}

void HistoryChartLayers::addAxis()
{
    const auto [w, h] = m_size;
    m_root->addSublayer(plainLayer({0, axisHeight * h - 0.5, w, 1}, lineColor.withAlpha(0.22)));
    for (const Period period : allCases<Period>()) {
        auto band = plainLayer({0, bandBottom * h, 10, (bandTop - bandBottom) * h}, periodColor(period));
        band->setCornerRadius(band->bounds().height() / 2);
        // With the anchor at the left end, revealSign can replace the makeshift width of 10
        // without moving the start of the band.
        band->setAnchorPoint({0, 0.5});
        band->setPosition({0, axisHeight * h});
        m_root->addSublayer(band);
        m_signs.push_back({.band = band});
    }
    const double size = yearSize(h);
    for (int year = HistoryTimeline::firstYear; year < HistoryTimeline::lastYear; ++year) {
        const bool isDecade = year % 10 == 0;
        // Line and label are centred on x 0, so slide, which sets position.x, puts their middles
        // on the year.
        auto line
            = plainLayer({-0.5, bandTop * h, 1, isDecade ? 9.0 : 5.0}, lineColor.withAlpha(isDecade ? 0.55 : 0.3));
        auto label = m_label(QString::number(year), Face::medium, size, m_palette.secondary,
            {-1.7 * size, bandTop * h + 10, 3.4 * size, 1.4 * size}, Platform::TextAlignment::center);
        label->setBackgroundColor(m_palette.background);
        label->setCornerRadius(3);
        // Posts are added later and pass through the height of the labels; this and the background
        // keep the years legible.
        label->setZPosition(2);
        m_root->addSublayer(line);
        m_root->addSublayer(label);
        m_ticks.push_back({year, line, label});
    }
}

void HistoryChartLayers::addSign(Period period, const CGImage& picture)
{
    const auto [w, h] = m_size;
    // Clears the year labels, which end 10 points and 1.4 type sizes above the bands. At a height
    // of 500 this is 1.4 * 21 + 16 = 45.4, which leaves 6 points of air.
    const double postHeight = std::max(0.075 * h, 1.4 * yearSize(h) + 16);
    const double room = (1 - bandTop) * h - postHeight - 0.045 * h; // above a post, with the tapes of its poster
    const CGColor color = periodColor(period);

    Sign& sign = m_signs[std::size_t(period)];
    sign.post = plainLayer({0, bandTop * h, 0, 0});
    sign.post->addSublayer(plainLayer({-0.75, 0, 1.5, postHeight + 3}, color.withAlpha(0.85)));
    // Dividing by 0.88 makes up for the scale that revealSign gives the boards in the whole view.
    // On a chart of 1000 by 500 the limits are 143.5, 88.5 and 110, so a board is 88.5 wide and
    // shows as 77.9.
    const double boardWidth = std::min({room / 1.4256, 0.082 * 0.95 / 0.88 * w, 0.22 * h});
    sign.board = makePoster(
        period, picture, PosterKind::board, {boardWidth, 1.12 * boardWidth, 0.4 * boardWidth}, m_label.scale);
    sign.board->setPosition({0, postHeight});
    sign.board->setShouldRasterize(true, m_label.scale);
    sign.post->addSublayer(sign.board);
    m_root->addSublayer(sign.post);

    // At 1000 by 500 the room is 204.6, so the card is 204.6 high and 261.9 wide. Nothing here
    // depends on the chapter, so all cards share one frame.
    const double cardHeight = std::min(room, 0.54 * h);
    const double pictureHeight = 0.8 * cardHeight;
    const double cardWidth = std::min(1.6 * pictureHeight, 0.55 * w);
    sign.card
        = makePoster(period, picture, PosterKind::card, {cardWidth, pictureHeight, 0.2 * cardHeight}, m_label.scale);
    sign.cardFrame = {2, bandTop * h + postHeight, cardWidth, cardHeight};
    sign.card->setPosition({sign.cardFrame.midX(), sign.cardFrame.minY()});
    sign.card->setZPosition(10);
    sign.card->setShouldRasterize(true, m_label.scale);
    sign.card->setOpacity(0);
    sign.card->setTransform(CATransform3D::scale(0.5, 0.5));
}

/// Where the tags need more lanes than there is room for, their type is made smaller.
void HistoryChartLayers::addMarks(Period period, double tagSize)
{
    // Tags only show while their chapter does, so they are placed for that.
    const HistoryWindow window = HistoryWindow::forPosition(int(period) + 1);
    const std::vector<HistoryMilestone> milestones = HistoryTimeline::milestonesInPeriod(period);
    std::vector<CALayerPtr> tags;
    std::vector<double> pins;
    std::vector<double> widths;
    const double headSize = headHeight * m_size.height;
    double laneHeight = 0;
    for (const HistoryMilestone& milestone : milestones) {
        tags.push_back(makeTag(milestone, tagSize));
        pins.push_back(x(milestone.decimalYear(), window));
        widths.push_back(tags.back()->bounds().width());
        // A lane holds a head, the tag below it and 4 points of air, measured by the chapter's
        // tallest tag.
        laneHeight = std::max(laneHeight, tags.back()->bounds().height() + headSize + 4);
    }
    const std::vector<TagPlace> places = placeTags(pins, widths, m_size.width);
    const double top = 0.02 * m_size.height;
    const auto hangsOut
        = [&](const TagPlace& place) { return top + (place.lane + 1) * laneHeight > bandBottom * m_size.height; };
    // Tries 16, 15.36, 14.75 and so on, and ends at the first size not above smallestTag, whether
    // or not all tags fit. Neither m_marks nor the root has changed yet, so a rejected try leaves
    // nothing behind.
    if (tagSize > smallestTag && std::ranges::any_of(places, hangsOut))
        return addMarks(period, 0.96 * tagSize);
    for (std::size_t i = 0; i < places.size(); ++i) {
        // At a height of 500, top is 10 and a head 13, so lane 0 has its heads at 16.5 and its
        // tags from 23 down. With lanes of 40, the heads of lane 1 are at 56.5.
        const double depth = top + headSize / 2 + places[i].lane * laneHeight;
        // Relative to the holder, which follows the pin's year, so the tag keeps its sideways
        // shift from the pin when the axis slides.
        tags[i]->setPosition({places[i].left - pins[i], -depth - headSize / 2});
        m_marks.push_back(makeMark(milestones[i], tags[i], depth));
    }
}

/// The date and what happened. Its position is the upper left corner.
CALayerPtr HistoryChartLayers::makeTag(const HistoryMilestone& milestone, double size) const
{
    const double margin = 0.4 * size;
    const CGColor color = periodColor(milestone.period);
    const auto date = m_label.hanging(milestone.dateText(), Face::bold, 1.1 * size, color, {margin, -2});
    const auto text = m_label.hanging(milestone.text, Face::regular, size, m_palette.title,
        {margin, date->frame().minY()}, m_size.width - 2 * margin);
    const double width = std::max(text->frame().maxX(), date->frame().maxX()) + margin;
    // The texts hang down from 0, so their lower edge is negative: at -40 the tag is 42 high.
    const double height = 2 - text->frame().minY();

    auto tag = plainLayer({}, CGColor::rgb(0.1, 0.11, 0.15), 6);
    tag->setAnchorPoint({0, 1});
    // Bounds that begin at -height put 0 at the upper edge, where the texts' coordinates start.
    tag->setBounds({0, -height, width, height});
    tag->setBorder(0.75, color.withAlpha(0.28));
    tag->addSublayer(date);
    tag->addSublayer(text);
    return tag;
}

HistoryChartLayers::Mark HistoryChartLayers::makeMark(
    const HistoryMilestone& milestone, const CALayerPtr& tag, double depth)
{
    const CGColor color = periodColor(milestone.period);
    // Pin and tag get separate holders with the same origin, on the lower edge of the bands,
    // because reveal fades them apart: the whole view keeps the pins but hides the tags.
    const auto holder = [&] {
        auto layer = plainLayer({0, bandBottom * m_size.height, 0, 0});
        layer->setShouldRasterize(true, m_label.scale);
        return layer;
    };
    Mark mark{milestone.period, milestone.decimalYear(), depth, holder(), {}, {}, holder()};
    mark.stem = plainLayer({-0.5, -depth, 1, depth}, color.withAlpha(0.5));
    const double headSize = headHeight * m_size.height;
    auto head = std::make_shared<CAGradientLayer>();
    head->setFrame(CGRect::around({0, -depth}, {headSize, headSize}));
    head->setCornerRadius(headSize / 2);
    head->setColors({color.mixed(CGColor::white(), 0.75), color, color.mixed(CGColor::black(), 0.4)});
    head->setRadial({0.35, 0.65}, {1, 0});
    head->setBorder(0.14 * headSize, m_palette.background); // or it would vanish on a band of its own colour
    head->setShadow(color, 0.7, 4, {});
    head->setShadowPath(CGPath::ellipse(head->bounds()));
    mark.head = head;
    mark.pin->addSublayer(mark.stem);
    mark.pin->addSublayer(mark.head);
    mark.tag->addSublayer(tag);
    m_root->addSublayer(mark.pin);
    return mark;
}

void HistoryChartLayers::slide(CALayer& layer, double year, bool animated) const
{
    // Reads m_window, so reveal has to set that first. The height stays as it was built.
    change(layer, "position.x", x(year, m_window), gliding(animated, 1.1));
}

void HistoryChartLayers::reveal(int position, bool animated)
{
    // The animated call comes from this very task, set by arrive, and so leaves it alone.
    if (!animated)
        m_slideOn.cancel(); // an arrival that has not set off yet
    m_window = HistoryWindow::forPosition(position);
    const bool isWhole = m_window == HistoryWindow::whole();
    // Position 0 is the whole and the chapters follow from 1, so position 3 shows Period(2).
    const std::optional<Period> shown = isWhole ? std::nullopt : std::optional(Period(position - 1));
    // Takes back what zoomCard did to let a card reach beyond the chart.
    m_root->setMasksToBounds(true);

    for (const Period period : allCases<Period>())
        revealSign(period, shown, animated);
    for (const Mark& mark : m_marks) {
        const bool isInside = mark.period == shown;
        slide(*mark.pin, mark.year, animated);
        slide(*mark.tag, mark.year, animated);
        // Seen from far the heads sit on the bands.
        const double middle = (axisHeight - bandBottom) * m_size.height;
        // Counted from the lower edge of the bands: at a height of 500, 22.5 above it is the axis.
        change(*mark.head, "position.y", isWhole ? middle : -mark.depth, gliding(animated, 0.9));
        fade(*mark.stem, isWhole ? 0 : 1, animated);
        fade(*mark.pin, isWhole || isInside ? 1 : 0, animated);
        fade(*mark.tag, isInside ? 1 : 0, animated);
    }
    fade(*m_dimmer, 0, animated);
    const int step = yearStep(m_window);
    const double yearWidth = m_ticks.front().label->bounds().width();
    for (const Tick& tick : m_ticks) {
        slide(*tick.line, tick.year, animated);
        slide(*tick.label, tick.year, animated);
        const double place = x(tick.year, m_window);
        // A label that would be cut off at a side is hidden, while its line stays.
        const bool fits = place >= yearWidth / 2 && place <= m_size.width - yearWidth / 2;
        fade(*tick.label, fits && tick.year % step == 0 ? 1 : 0, animated);
    }
    showCaption(shown, animated);
}

void HistoryChartLayers::arrive(Period period, bool enlarges)
{
    // A chapter's own position is int(period) + 1, so this is the one before. It must run ahead of
    // the next line, since reveal without animation cancels m_slideOn.
    reveal(int(period), false);
    m_slideOn = Platform::after(0.7, [=, this] { reveal(int(period) + 1, true); });
    m_enlarge = enlarges ? Platform::after(1.8, [=, this] { enlarge(period); }) : Platform::Task();
    // The slide sets off at 0.7 and takes 1.1 seconds, so the card starts at 1.8. It grows for
    // 0.9, until 2.7, and 2.8 leaves a little over.
    m_arrival = CACurrentMediaTime() + (enlarges ? 2.8 : 1.8);
}

bool HistoryChartLayers::isSettled() const
{
    // Until the first arrival m_arrival is 0, so a chart that has only been revealed counts as
    // settled.
    return CACurrentMediaTime() >= m_arrival;
}

void HistoryChartLayers::revealSign(Period period, std::optional<Period> shown, bool animated)
{
    const Sign& sign = m_signs[std::size_t(period)];
    const PeriodSpan years = span(period);
    const bool isCurrent = period == shown;

    slide(*sign.post, years.start, animated);
    grow(*sign.board, shown ? 0.55 : 0.88, animated);
    // The large card stands in for the current chapter's poster, which therefore goes; the others
    // stay, faint.
    fade(*sign.post, !shown ? 1 : isCurrent ? 0 : 0.4, animated);
    grow(*sign.card, isCurrent ? 1 : 0.5, animated);
    fade(*sign.card, isCurrent ? 1 : 0, animated);

    slide(*sign.band, years.start, animated);
    const double length = x(years.end, m_window) - x(years.start, m_window);
    // Ends 2 points early, to leave a gap: a length of 84 gives 82. The floor of 1 keeps a very
    // short band from a negative width.
    change(*sign.band, "bounds.size.width", std::max(1.0, length - 2), gliding(animated, 1.1));
    const CGColor color = periodColor(period);
    change(*sign.band, CALayer::backgroundColorKey,
        !shown || isCurrent ? color : color.mixed(m_palette.background, 0.7), {.duration = animated ? 0.5 : 0});
}

void HistoryChartLayers::showCaption(std::optional<Period> period, bool animated)
{
    const auto [w, h] = m_size;
    // Any sign will do, as their frames are equal. A chapter's text starts 0.035 w to the right of
    // the card and ends at 0.845 w.
    const CGRect card = m_signs.front().cardFrame;
    // The whole history has its posters above the axis, a chapter its tags below.
    const CGRect area = period ? CGRect{card.maxX() + 0.035 * w, card.minY(), 0.81 * w - card.maxX(), card.height()}
                               : CGRect{0, 0, w, 0.24 * h};
    const QString name = period ? title(*period) : QStringLiteral("1984 to 2026: six chapters, one timeline.");
    const QString line = period
        ? summary(*period)
        : QStringLiteral("Each poster is where a chapter starts. Every marker is a dated event.");
    const auto headline = m_label.hanging(name, Face::bold, (period ? 0.1 : 0.07) * h,
        period ? periodColor(*period) : m_palette.title, {area.minX(), area.maxY()}, area.width());
    m_caption->removeAllSublayers();
    m_caption->addSublayer(headline);
    m_caption->addSublayer(m_label.hanging(line, Face::regular, 0.062 * h, m_palette.secondary,
        {area.minX(), headline->frame().minY() - 0.015 * h}, area.width()));
    // A fade from an earlier call may still run and would go on over the new text.
    m_caption->removeAllAnimations();
    if (!animated)
        return;
    // Not before the posters have passed.
    m_caption->add(
        CABasicAnimation{.keyPath = "opacity", .fromValue = 0, .toValue = 1, .timing = delayed(0.8, 0.4)}, "fade");
}

void HistoryChartLayers::enlarge(Period period)
{
    const CGRect card = m_signs[std::size_t(period)].cardFrame;
    // The smaller factor fits the card both ways: 261.9 by 204.6 on a slide of 1200 by 675 gives
    // min(2.75, 4.40) = 2.75, so it becomes 562.5 high.
    const double factor
        = std::min(0.9 / 1.08 * m_slide.height() / card.height(), 0.96 * m_slide.width() / card.width());
    zoomCard(period, factor, {m_slide.midX(), m_slide.minY() + 0.48 * m_slide.height()}, 0.9);
    fadeTo(*m_dimmer, 0.82, gliding(true, 0.9));
}

void HistoryChartLayers::fill(Period period, const CGRect& area, double duration)
{
    const CGRect card = m_signs[std::size_t(period)].cardFrame;
    // The larger factor leaves no gap, and the other direction hangs over: the same card on 1200
    // by 675 takes max(4.58, 3.30) = 4.58.
    zoomCard(period, std::max(area.width() / card.width(), area.height() / card.height()), area.center(), duration);
}

void HistoryChartLayers::zoomCard(Period period, double factor, CGPoint center, double duration)
{
    const Sign& sign = m_signs[std::size_t(period)];
    const CGRect home = sign.cardFrame;
    // The card scales about the middle of its lower edge, so that edge must land half the new
    // height below the center. With minY 270, height 200, factor 2 and center.y 320 the shift is
    // 320 - 270 - 200 = -150: the edge comes to 120 and the middle to 320.
    const CATransform3D place
        = CATransform3D::translation(center.x - home.midX(), center.y - home.minY() - factor * home.height() / 2);
    quietly([&] {
        m_root->setMasksToBounds(false);
        // A rasterized layer would be enlarged as a bitmap of its small size, so this ends and the
        // contents get the final scale before the growth starts.
        sign.card->setShouldRasterize(false);
        sharpen(*sign.card, factor * m_label.scale);
    });
    change(*sign.card, CALayer::transformKey, place.scaled(factor, factor), gliding(true, duration));
}

}
