#pragma once

#include "BrovikCore/Controls/SegmentedControl.h"
#include "BrovikCore/Layout/LayoutDirection.h"
#include "Views/PlainText.h"

#include <QAbstractItemModel>
#include <QAction>
#include <optional>

namespace BrovikKit::Tooltips {

/// Where a tooltip stands beside its view.
enum class Position { automatic, above, below, leading, trailing };
/// The same place in a layout from left to right.
constexpr Position resolved(Position position, Layout::Direction direction)
{
    using enum Position;
    if (isLeftToRight(direction) || (position != leading && position != trailing))
        return position;
    return position == leading ? trailing : leading;
}

/// Texts of tooltips.
namespace Formatter {

/// "Save (⌘S)"; no brackets for an empty shortcut.
inline QString withShortcut(const QString& text, const QString& shortcut)
{
    return shortcut.isEmpty() ? text : text + " (" + shortcut + ")";
}
inline QString withDetail(const QString& title, const QString& detail)
{
    return title + " - " + detail;
}
/// "Changes (3)"; no brackets for none.
inline QString withCount(const QString& text, std::optional<int> count)
{
    return count && *count >= 1 ? text + " (" + QString::number(*count) + ")" : text;
}
/// "← Back | Forward →": two ways to go, on the sides where they lead.
inline QString navigationHint(const QString& first, const QString& second, Layout::Direction direction)
{
    const bool isMirrored = isRightToLeft(direction);
    return "← " + (isMirrored ? second : first) + " | " + (isMirrored ? first : second) + " →";
}

}

/// Sets tooltips. Their texts show as they stand, never as markup.
namespace Helper {

inline void set(QWidget& view, const QString& text)
{
    view.setToolTip(Platform::plainToolTip(text));
}
inline void setForSegment(Native::SegmentedControl& segments, int index, const QString& text)
{
    if (QWidget* const segment = segments.segment(index))
        set(*segment, text);
}
/// Of a column's header, in the model that the table shows.
inline void setHeader(QAbstractItemModel& table, int column, const QString& text)
{
    table.setHeaderData(column, Qt::Horizontal, Platform::plainToolTip(text), Qt::ToolTipRole);
}

}

inline void setToolTipWithShortcut(QWidget& view, const QString& text, const QString& shortcut)
{
    Helper::set(view, text + " (" + shortcut + ")");
}
/// The label and the help are for screen readers. Without a help, the view keeps the one it has.
inline void setToolTipAndLabel(
    QWidget& view, const QString& toolTip, const QString& label, const std::optional<QString>& help = {})
{
    Helper::set(view, toolTip);
    view.setAccessibleName(label);
    if (help)
        view.setAccessibleDescription(*help);
}
inline void setToolTipAndItemLabel(QAction& item, const QString& toolTip, const QString& label)
{
    item.setToolTip(Platform::plainToolTip(toolTip));
    item.setText(Platform::plainTitle(label));
}

}
