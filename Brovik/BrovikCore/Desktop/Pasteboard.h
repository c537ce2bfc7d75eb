#pragma once

#include <QClipboard>
#include <QGuiApplication>
#include <QImage>
#include <QMimeData>
#include <QUrl>
#include <optional>

class QWidget;

namespace BrovikKit {

/// Copy and paste. Writing replaces all that was there.
namespace Pasteboard {

inline QClipboard& general()
{
    return *QGuiApplication::clipboard();
}

inline void writeString(const QString& text, QClipboard& pasteboard = general())
{
    pasteboard.setText(text);
}
inline void writeObject(const QImage& image, QClipboard& pasteboard = general())
{
    pasteboard.setImage(image);
}
/// For programs that paste files and links as well as for those that paste text.
void writeObject(const QUrl& url, QClipboard& pasteboard = general());
/// None when there is something else than text.
std::optional<QString> readString(const QClipboard& pasteboard = general());

}

/// Offers in a menu below `view` what can be done with a thing. Where the view is in no window, the thing is copied.
namespace Sharing {

void shareText(const QString& text, QWidget& view, QClipboard& pasteboard = Pasteboard::general());
void shareImage(const QImage& image, QWidget& view, QClipboard& pasteboard = Pasteboard::general());
/// A file is copied as its path, any other address whole.
void shareURL(const QUrl& url, QWidget& view, QClipboard& pasteboard = Pasteboard::general());

}

}
