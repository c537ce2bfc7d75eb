/*
 * Answers questions of reading direction: which way the application, a view or a locale runs,
 * where leading and trailing edges lie, how points, rectangles and pictures are mirrored, and
 * which symbol name points forward or back. Geometry and symbols both rest on isRightToLeft; left
 * to right leaves coordinates and pictures as they are.
 */
#include "BrovikCore/Layout/LayoutDirection.h"

#include <QCoreApplication>
#include <QEvent>
#include <QGuiApplication>

namespace BrovikKit::Layout {

namespace {
Direction from(Qt::LayoutDirection direction)
{
    // Anything but right to left, Qt's automatic value included, counts as left to right.
    return direction == Qt::RightToLeft ? Direction::rightToLeft : Direction::leftToRight;
}

QString choose(Direction direction, const char* leftToRight, const char* rightToLeft)
{
    return QLatin1String(isRightToLeft(direction) ? rightToLeft : leftToRight);
}
}

bool isRightToLeft(const QWidget& view)
{
    return view.isRightToLeft();
}

double leadingX(Direction direction, const CGRect& rect)
{
    return isRightToLeft(direction) ? rect.maxX() : rect.minX();
}

double trailingX(Direction direction, const CGRect& rect)
{
    return isRightToLeft(direction) ? rect.minX() : rect.maxX();
}

double mirroredX(Direction direction, double x, double width)
{
    // Right to left in a width of 100, an x of 30 becomes 70.
    return isRightToLeft(direction) ? width - x : x;
}

CGPoint mirroredPoint(Direction direction, CGPoint point, double width)
{
    return {mirroredX(direction, point.x, width), point.y};
}

CGRect mirroredRect(Direction direction, const CGRect& rect, double width)
{
    // The old leading edge becomes the new left one. Right to left in a width of 100, a rectangle
    // from 10 to 30 has its edge at 30 land on 70 and then covers 70 to 90; mirroring its left
    // edge would put it 20 too far right.
    return {mirroredX(direction, leadingX(direction, rect), width), rect.minY(), rect.width(), rect.height()};
}

QImage mirroredImage(Direction direction, const QImage& image)
{
    return isRightToLeft(direction) ? flippedHorizontally(image) : image;
}

QImage flippedHorizontally(const QImage& image)
{
    constexpr double largest = 20000; // points; turning a picture takes as much memory again
    const QSizeF size = image.deviceIndependentSize();
    // Beyond the limit the picture comes back unturned. The limit counts points: 30000 pixels at a
    // ratio of 2 are 15000 points and still get turned.
    return std::max(size.width(), size.height()) > largest ? image : image.mirrored(true, false);
}

void invalidateLayout(QWidget& view)
{
    // Only queues the request, so the layout follows when events are next handled; Qt takes over
    // the event and deletes it.
    QCoreApplication::postEvent(&view, new QEvent(QEvent::LayoutRequest));
}

Direction DirectionManager::applicationDirection()
{
    return from(QGuiApplication::layoutDirection());
}

Direction DirectionManager::direction(const QWidget& view)
{
    return from(view.layoutDirection());
}

Direction DirectionManager::localeDirection(const QLocale& locale)
{
    return from(locale.textDirection());
}

bool DirectionManager::isRightToLeftLanguage(const QString& code)
{
    // The whole code is compared, in lower case: AR is found, ar-EG is not.
    static const QSet<QString> languages{"ar", "he", "fa", "ur", "yi", "ps", "sd", "ug", "ku", "dv", "ckb"};
    return languages.contains(code.toLower());
}

QString DirectionalSymbols::forwardArrow(Direction direction)
{
    return choose(direction, "arrow.right", "arrow.left");
}

QString DirectionalSymbols::backArrow(Direction direction)
{
    return choose(direction, "arrow.left", "arrow.right");
}

QString DirectionalSymbols::forwardChevron(Direction direction)
{
    return choose(direction, "chevron.right", "chevron.left");
}

QString DirectionalSymbols::backChevron(Direction direction)
{
    return choose(direction, "chevron.left", "chevron.right");
}

QString DirectionalSymbols::leadingAlignment(Direction direction)
{
    return choose(direction, "text.alignleft", "text.alignright");
}

QString DirectionalSymbols::trailingAlignment(Direction direction)
{
    return choose(direction, "text.alignright", "text.alignleft");
}

const QSet<QString>& DirectionalSymbols::mediaSymbols()
{
    static const QSet<QString> symbols{"play.fill", "pause.fill", "stop.fill", "backward.fill", "forward.fill",
        "gobackward", "goforward", "speaker.wave.1", "speaker.wave.2", "speaker.wave.3"};
    // The set is built on the first call and lives until the program ends, so the reference may be
    // kept.
    return symbols;
}

}
