#pragma once

#include <QAccessible>
#include <QVariant>

/// Between what views say and the desktop's readers.
namespace BrovikKit::Accessibility {

/// Has Qt ask here first for the interfaces of elements, and of views with a `Record`.
void installInterfaces();
/// The next reader gets a new one.
void dropInterface(QWidget& view);

/// Sends readers the events for all that is different about a view or an element, and a view's elements.
void tellChanges(QObject& object);

/// The element that people were at last.
void setFocusedElement(QObject* element);

/// One of the events of the desktop's accessibility bus that Qt does not send.
void sendToReaders(QAccessibleInterface& source, const char* event, const char* detail = "", int number = 0,
    const QVariant& data = QString());

}
