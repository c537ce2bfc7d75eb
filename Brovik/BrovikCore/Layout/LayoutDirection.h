#pragma once

#include "Graphics/CGGeometry.h"

#include <QImage>
#include <QLocale>
#include <QSet>
#include <QWidget>

/// Where rows begin and end: on the left for most scripts, on the right for some. Lay out left to right, and mirror.
namespace BrovikKit::Layout {

enum class Direction { leftToRight, rightToLeft };

constexpr bool isRightToLeft(Direction direction)
{
    return direction == Direction::rightToLeft;
}
constexpr bool isLeftToRight(Direction direction)
{
    return direction == Direction::leftToRight;
}
/// Whether this widget, in this program and for this person, is laid out from the right.
bool isRightToLeft(const QWidget& view);

/// The edges at which a row in `rect` begins and ends.
double leadingX(Direction direction, const CGRect& rect);
double trailingX(Direction direction, const CGRect& rect);

/// The place on the other side of a container `width` wide, when the direction asks for it.
double mirroredX(Direction direction, double x, double width);
CGPoint mirroredPoint(Direction direction, CGPoint point, double width);
CGRect mirroredRect(Direction direction, const CGRect& rect, double width);
/// For pictures that point somewhere.
QImage mirroredImage(Direction direction, const QImage& image);
QImage flippedHorizontally(const QImage& image);

/// Has the widget laid out again on a later turn.
void invalidateLayout(QWidget& view);

/// Where a direction comes from.
namespace DirectionManager {
Direction applicationDirection();
inline bool applicationIsRightToLeft()
{
    return isRightToLeft(applicationDirection());
}
inline bool applicationIsLeftToRight()
{
    return isLeftToRight(applicationDirection());
}
Direction direction(const QWidget& view);
Direction localeDirection(const QLocale& locale);
/// By a code of two or three letters: "he", "ckb".
bool isRightToLeftLanguage(const QString& code);
}

/// Names of symbols that point along the direction, or that stand for it.
namespace DirectionalSymbols {
QString forwardArrow(Direction direction);
QString backArrow(Direction direction);
QString forwardChevron(Direction direction);
QString backChevron(Direction direction);
QString leadingAlignment(Direction direction);
QString trailingAlignment(Direction direction);
/// Symbols of players and loudspeakers. These never turn round.
const QSet<QString>& mediaSymbols();
}

}
