/*
 * Helpers that settle colours against a view's palette, move widgets between parents and finish
 * pending layouts.
 */
#include "BrovikCore/Views/ViewExtensions.h"

#include <QCoreApplication>
#include <QLabel>

namespace BrovikKit::Extensions {

void setResolvedBackgroundColor(LayerView& view, const std::optional<Color>& color)
{
    setBackgroundColor(view, color ? std::optional(resolvedColor(view, *color)) : std::nullopt);
}

void setResolvedBorderColor(LayerView& view, const std::optional<Color>& color)
{
    // A border colour cannot be absent, unlike a background, so none becomes a transparent one.
    setBorderColor(view, color ? resolvedColor(view, *color) : CGColor::clear());
}

void addSubview(QWidget& view, QWidget& subview)
{
    subview.setParent(&view);
    subview.raise();
    // Qt hides a widget when its parent changes, so this must come last.
    subview.show();
}

void removeFromSuperview(QWidget& view)
{
    view.setParent(nullptr);
}

void layoutSubtreeIfNeeded(QWidget& view)
{
    // Within first: a layout asks its children how much room they need.
    for (QObject* const child : view.children())
        if (child->isWidgetType())
            layoutSubtreeIfNeeded(static_cast<QWidget&>(*child));
    // Delivers just the layout requests queued for this view; its other posted events keep
    // waiting.
    QCoreApplication::sendPostedEvents(&view, QEvent::LayoutRequest);
}

std::unique_ptr<QLabel> makeLabel(const QString& text)
{
    auto label = std::make_unique<QLabel>(text);
    label->setTextFormat(Qt::PlainText);
    return label;
}

}
