/*
 * Puts addresses on the clipboard, reads text from it, and offers things for sharing. The three
 * sharing functions each prepare a copy action and, for text and addresses, a mail; a common
 * helper shows these in a menu or, without a visible window, copies at once.
 */
#include "BrovikCore/Desktop/Pasteboard.h"

#include "BrovikCore/Desktop/Mail.h"

#include <QMenu>
#include <QWidget>

namespace BrovikKit {

void Pasteboard::writeObject(const QUrl& url, QClipboard& pasteboard)
{
    auto* const data = new QMimeData;
    data->setUrls({url});
    data->setText(url.toString());
    // The clipboard takes ownership of the data.
    pasteboard.setMimeData(data);
}

std::optional<QString> Pasteboard::readString(const QClipboard& pasteboard)
{
    const QMimeData* const data = pasteboard.mimeData();
    // Asking for the format tells an empty text, which is returned, from no text at all.
    return data && data->hasFormat("text/plain") ? std::optional(data->text()) : std::nullopt;
}

namespace {

void share(QWidget& view, const std::function<void()>& copy, const std::optional<Mail::Message>& message)
{
    if (!view.window()->isVisible())
        return copy();
    // The menu outlives this call, so its actions hold copies of what they share. The clipboard is
    // held by reference and has to outlast the menu.
    auto* const menu = new QMenu(&view);
    menu->setAttribute(Qt::WA_DeleteOnClose);
    QObject::connect(menu->addAction(QObject::tr("Copy")), &QAction::triggered, menu, copy);
    if (message)
        QObject::connect(menu->addAction(QObject::tr("Send by Email…")), &QAction::triggered, menu,
            [message = *message] { Email::compose(message); });
    menu->popup(view.mapToGlobal(QPoint(0, view.height())));
}

}

void Sharing::shareText(const QString& text, QWidget& view, QClipboard& pasteboard)
{
    share(
        view, [=, &pasteboard] { Pasteboard::writeString(text, pasteboard); }, Mail::Message{.body = text});
}

void Sharing::shareImage(const QImage& image, QWidget& view, QClipboard& pasteboard)
{
    share(view, [=, &pasteboard] { Pasteboard::writeObject(image, pasteboard); }, {});
}

void Sharing::shareURL(const QUrl& url, QWidget& view, QClipboard& pasteboard)
{
    const QString text = url.isLocalFile() ? url.toLocalFile() : url.toString();
    share(
        view, [=, &pasteboard] { Pasteboard::writeString(text, pasteboard); },
        url.isLocalFile() ? Mail::Message{.attachment = url} : Mail::Message{.body = text});
}

}
