#pragma once

#include <QString>
#include <QUrl>
#include <QVariantList>
#include <optional>

namespace BrovikKit {

namespace Mail {

struct Message {
    QString recipient; ///< one address
    QString subject;
    QString body;
    std::optional<QUrl> attachment{}; ///< a file

    bool operator==(const Message&) const = default;
};

}

namespace Email {

struct Payload {
    QStringList recipients;
    QString subject;
    QVariantList items; ///< the body, then the file if there is one
};
Payload payload(const Mail::Message& message);

/// What opens a mail program where the desktop offers no more. It cannot carry a file.
QUrl link(const Mail::Message& message);

/// Opens a new mail for the person to look at and send. False when nothing here can do it.
bool compose(const Mail::Message& message);

}

}
