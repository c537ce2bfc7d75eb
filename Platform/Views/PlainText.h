#pragma once

#include <QTextDocument>

/// Qt reads marks into texts for its controls. Through these, a text shows as it stands.
namespace Platform {

/// For buttons and menu items, where "&" would choose a shortcut.
inline QString plainTitle(QString title)
{
    return title.replace('&', "&&");
}

/// For tooltips, which are taken for HTML when they look like it. An unseen joiner breaks up each tag; escaping them
/// instead would have screen readers, who get the tooltip as it is, read out HTML.
inline QString plainToolTip(QString text)
{
    return Qt::mightBeRichText(text) ? text.replace("<", "<\u2060").replace("&lt;", "&\u2060lt;") : text;
}

}
