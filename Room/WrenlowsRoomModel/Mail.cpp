/*
 * Tests an address against one pattern and builds the link just from a match.
 */
#include "WrenlowsRoomModel/Mail.h"

#include <QRegularExpression>

namespace WrenlowsRoomModel {

bool Mail::isValid(const QString& address)
{
    static const QString word = "[A-Za-z0-9_+-]+";
    static const QString label = "[A-Za-z0-9]+(-+[A-Za-z0-9]+)*";
    static const QRegularExpression form(QStringLiteral(R"(\A%1(\.%1)*@%2(\.%2)+\z)").arg(word, label));
    return form.match(address).hasMatch();
}

std::optional<QUrl> Mail::url(const QString& address)
{
    if (!isValid(address))
        return {};
    QUrl url;
    url.setScheme("mailto");
    url.setPath(address);
    return url;
}

}
