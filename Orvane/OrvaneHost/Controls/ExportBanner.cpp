/*
 * Shows an export's message in a dark box, with a bar below it when the fraction is known and a
 * turning wheel when it isn't. Each `present` builds the layers anew and fits the widget around
 * them, so nothing but the fade carries over from one status to the next. The layers are placed
 * with y going up, so the text has the larger y.
 */
#include "OrvaneHost/Controls/ExportBanner.h"

#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane {

using namespace Platform;

namespace {

constexpr double margin = 24; ///< to the upper edge of the window; there is room for the shadow on all sides
constexpr CGSize padding{22, 14};
constexpr double gap = 8;
constexpr double widestText = 560;
constexpr CGSize barSize{280, 5};
constexpr double wheelSide = 16;

/// How far it is, from left to right.
CALayerPtr progressBar(double fraction)
{
    // The mask cuts the square-edged filling to the round ends of the bar. A fraction of 0.25
    // fills 70 of the 280 points.
    auto bar = plainLayer({{}, barSize}, CGColor::white(0.2), barSize.height / 2);
    bar->setMasksToBounds(true);
    bar->addSublayer(plainLayer({0, 0, barSize.width * fraction, barSize.height}, CGColor::white(0.9)));
    return bar;
}

/// Turns while nobody knows how far it is.
CALayerPtr wheel()
{
    auto wheel = plainLayer({0, 0, wheelSide, wheelSide});
    const CGPoint center{wheelSide / 2, wheelSide / 2};
    const LineStyle line{.width = 2, .cap = LineCap::round};
    wheel->addSublayer(stroked(CGPath::circle(center, 7), CGColor::white(0.2), line));
    wheel->addSublayer(stroked(CGPath().addArc(center, 7, 0, 1.6), CGColor::white(0.9), line));
    // A whole turn ends where it began, so the loop shows no jump.
    wheel->add(
        CABasicAnimation{.keyPath = "transform.rotation.z", .fromValue = 0, .toValue = -2 * M_PI, .timing = looping(1)},
        "turn");
    return wheel;
}

CALayerPtr progressOf(const PDFExportStatus& status)
{
    // Without progress the banner is the message alone, and `present` leaves out the gap as well.
    if (!status.isBusy())
        return nullptr;
    const auto fraction = status.fraction();
    return fraction ? progressBar(*fraction) : wheel();
}

}

ExportBanner::ExportBanner(QWidget* parent)
    : LayerView(std::make_shared<CALayer>(), parent)
{
    setObjectName("pdf-export-banner");
    setAttribute(Qt::WA_TransparentForMouseEvents);
}

void ExportBanner::present(const PDFExportStatus& status, const QRect& area)
{
    const auto message = status.message();
    // On leaving early, the old layers and place stay as they are, so the last message can be seen
    // while it fades out.
    m_fade.setVisible(message.has_value());
    if (!message)
        return;

    // Margins and padding take 92 points, so an area 500 wide leaves 408 for the text before it
    // wraps.
    const double widest = std::min(widestText, area.width() - 2 * (margin + padding.width));
    const auto text = Labels{devicePixelRatioF()}.hanging(
        *message, Platform::Face::systemSemibold, 15, CGColor::white(0.95), {}, widest);
    text->setAlignment(TextAlignment::center);
    const CGSize words = text->bounds().size;
    const CALayerPtr below = progressOf(status);
    const CGSize second = below ? below->bounds().size : CGSize();

    const double width = std::max(words.width, second.width) + 2 * padding.width;
    // With words 18 high and a bar, this is 18 + 13 + 28 = 59. The text is then centred at 36 and
    // the bar at 16.5, which leaves the gap of 8 between them.
    const double height = words.height + (below ? gap + second.height : 0) + 2 * padding.height;
    const auto box = plainLayer({margin, margin, width, height}, CGColor::hex(0x1d2026, 0.94), 14);
    box->setShadow(CGColor::black(), 0.33, 10, {});
    text->setPosition({width / 2, height - padding.height - words.height / 2});
    box->addSublayer(text);
    if (below) {
        below->setPosition({width / 2, padding.height + second.height / 2});
        box->addSublayer(below);
    }
    root()->removeAllSublayers();
    root()->addSublayer(box);

    QRect place(0, 0, int(width + 2 * margin), int(height + 2 * margin));
    // This centres the widget both ways; `moveTop` then replaces only the vertical part.
    place.moveCenter(area.center());
    place.moveTop(area.top());
    setGeometry(place);
    setAccessibleName(*message);
}

}
