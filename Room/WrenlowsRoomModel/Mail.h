#pragma once

#include <QUrl>
#include <optional>

namespace WrenlowsRoomModel::Mail {

/// Plain ASCII addresses only, with nothing in them that a link would read as more than an address.
bool isValid(const QString& address);
/// The link that starts a mail; none for an address that is not valid.
std::optional<QUrl> url(const QString& address);

}
