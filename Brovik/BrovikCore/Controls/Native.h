#pragma once

#include "BrovikCore/Controls/Menus.h"
#include "BrovikCore/Drawing/Colors.h"
#include "Graphics/CGGeometry.h"

#include <QIcon>

class QAbstractButton;
class QImage;
class QLabel;
class QLineEdit;
class QPushButton;
class QScrollArea;
class QSlider;

/// What Qt's own controls take several steps for. What they have a property for is not here.
namespace BrovikKit::Native {

// Buttons

/// As people see it: Qt's own `text` takes "&" for a mark.
QString title(const QAbstractButton& button);
void setTitle(QAbstractButton& button, const QString& title);
/// A button that looks like plain text. It begins at the leading edge, and ends in "…" where there is too little room.
void styleAsTextButton(QPushButton& button, const QString& title);
void makeToggle(QPushButton& button);
void makeImageOnly(QPushButton& button);
/// Shows a symbol in place of the title; `description` is what a screen reader says.
void setSymbol(QAbstractButton& button, const QString& symbol, const QString& description);
void setSymbolPointSize(QAbstractButton& button, double size);
/// The colour of the symbol, or of a text button; without one it has that of the button's text.
void setTintColor(QAbstractButton& button, const std::optional<Color>& color);
std::optional<Color> tintColor(const QAbstractButton& button);

/// See `Menus::setContextMenu`. With `opensOnPress` a plain press opens the menu too, below the button.
void setContextMenu(QAbstractButton& button, Menus::ContextSections sections, bool opensOnPress);
bool opensOnPress(const QAbstractButton& button);
void setOpensOnPress(QAbstractButton& button, bool opens);
void popUpMenu(QAbstractButton& button);

// Pictures

/// Empty for an unknown name. Its colour follows the desktop.
QIcon symbol(const QString& name);
QByteArray pngData(const QImage& image);

// Labels

/// Plain text that cannot be selected.
void makeStaticLabel(QLabel& label);
/// 0 for as many as there are. A text that is cut ends in "…".
void setMaximumLines(QLabel& label, int lines);
int maximumLines(const QLabel& label);
/// The lines that such a label has room for.
QString shownText(const QLabel& label);
bool isCentered(const QLabel& label);
void setCentered(QLabel& label, bool centered);

// Sliders: Qt's count in whole numbers, these in any

/// The slider tells of its value when it is let go.
void configureRange(QSlider& slider, double minimum, double maximum, double value);
double value(const QSlider& slider);
void setValue(QSlider& slider, double value);

// Text fields

/// Whether what people type in its window goes into the field.
bool isEditing(const QLineEdit& field);
void endEditing(QLineEdit& field);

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
