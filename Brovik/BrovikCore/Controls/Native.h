#pragma once

#include "BrovikCore/Controls/Menus.h"
#include "BrovikCore/Drawing/Colors.h"
#include "Graphics/CGGeometry.h"

#include <QIcon>

class QAbstractButton;
class QImage;
class QLabel;
class QPushButton;
class QScrollArea;
class QSlider;
class QTabBar;

/// What Qt's own controls take several steps for. What they have a property for is not here.
namespace BrovikKit::Native {

// Buttons

/// A button that looks like plain text.
void styleAsTextButton(QPushButton& button, const QString& title);
void makeToggle(QPushButton& button);
void makeImageOnly(QPushButton& button);
/// Shows a symbol in place of the title; `description` is what a screen reader says.
void setSymbol(QAbstractButton& button, const QString& symbol, const QString& description);
void setSymbolPointSize(QAbstractButton& button, double size);
/// The colour of the symbol; without one it has that of the button's text.
void setTintColor(QAbstractButton& button, const std::optional<Color>& color);

/// See `Menus::setContextMenu`. With `opensOnPress` a plain press opens the menu too, below the button.
void setContextMenu(QAbstractButton& button, Menus::ContextSections sections, bool opensOnPress);
bool opensOnPress(const QAbstractButton& button);
void popUpMenu(QAbstractButton& button);

// Pictures

/// Empty for an unknown name. Its colour follows the desktop.
QIcon symbol(const QString& name);
QByteArray pngData(const QImage& image);

// Labels

/// Plain text that cannot be selected.
void makeStaticLabel(QLabel& label);
/// 0 for as many as there are.
void setMaximumLines(QLabel& label, int lines);
void setCentered(QLabel& label, bool centered);

// Sliders: Qt's count in whole numbers, these in any

/// The slider tells of its value when it is let go.
void configureRange(QSlider& slider, double minimum, double maximum, double value);
double value(const QSlider& slider);
void setValue(QSlider& slider, double value);

// Segments: a bar of tabs without pages

void setLabels(QTabBar& segments, const QStringList& labels);
/// Makes the bar higher where the font is larger than usual.
void setFontSize(QTabBar& segments, double size);

// Any view

/// Scrolls `document` up and down; it is as wide as the scroll area and as high as it has to be.
void setDocument(QScrollArea& area, QWidget* document);
double opacity(const QWidget& view);
void setOpacity(QWidget& view, double opacity);
/// Where a part of `view` lies in `other`.
CGRect rectInTopLeftCoordinates(const QWidget& view, const CGRect& rect, const QWidget& other);

/// For things that only decorate: screen readers pass the view over.
void ignoreForAccessibility(QWidget& view);
/// Tells readers which part of a view people are at now: a widget, or an `Accessibility::Element`.
void postFocusChanged(QObject& element);
/// Tells them that things have moved.
void postLayoutChanged(QWidget& view);

}
