#pragma once

#include <QTextDocument>

/// Qt reads marks into texts for its controls. Through these, a text shows as it stands.
namespace Platform {

/// For buttons and menu items, where "&" would choose a shortcut.
inline QString plainTitle(QString title)
{
    return title.replace('&', "&&");
}

/// For tooltips, which are taken for HTML when they look like it.
inline QString plainToolTip(const QString& text)
{
    return Qt::mightBeRichText(text) ? Qt::convertFromPlainText(text) : text;
}

}
