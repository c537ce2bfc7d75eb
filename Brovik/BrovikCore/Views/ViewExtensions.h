#pragma once

#include "BrovikCore/Drawing/Colors.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "Views/LayerView.h"
#include "Views/Symbol.h"

class QLabel;

/// Short ways to what views often need.
namespace BrovikKit::Extensions {

using Platform::LayerView;

// The look of a view's own layer.
inline std::optional<CGColor> backgroundColor(const LayerView& view)
{
    return view.root()->get(CALayer::backgroundColorKey);
}
inline void setBackgroundColor(LayerView& view, std::optional<CGColor> color)
{
    view.root()->setBackgroundColor(color);
}
inline CGColor borderColor(const LayerView& view)
{
    return view.root()->get(CALayer::borderColorKey);
}
inline void setBorderColor(LayerView& view, const CGColor& color)
{
    view.root()->set(CALayer::borderColorKey, color);
}
inline double cornerRadius(const LayerView& view)
{
    return view.root()->get(CALayer::cornerRadiusKey);
}
inline void setCornerRadius(LayerView& view, double radius)
{
    view.root()->setCornerRadius(radius);
}
inline double borderWidth(const LayerView& view)
{
    return view.root()->get(CALayer::borderWidthKey);
}
inline void setBorderWidth(LayerView& view, double width)
{
    view.root()->set(CALayer::borderWidthKey, width);
}
inline bool masksToBounds(const LayerView& view)
{
    return view.root()->get(CALayer::masksToBoundsKey);
}
inline void setMasksToBounds(LayerView& view, bool masks)
{
    view.root()->setMasksToBounds(masks);
}

/// The colour as it is in the view's appearance at this moment. Settle it again when the appearance changes.
inline CGColor resolvedColor(const QWidget& view, const Color& color)
{
    return color.in(view.palette());
}
/// None takes the colour away.
void setResolvedBackgroundColor(LayerView& view, const std::optional<Color>& color);
void setResolvedBorderColor(LayerView& view, const std::optional<Color>& color);

/// Puts `subview` above the others, and shows it.
void addSubview(QWidget& view, QWidget& subview);
/// The view has no parent any more, and belongs to the caller.
void removeFromSuperview(QWidget& view);
/// Settles all layouts within the view that are still to be done, at once.
void layoutSubtreeIfNeeded(QWidget& view);

inline constexpr auto& labelColor = Colors::label;
inline constexpr auto& secondaryLabelColor = Colors::secondaryLabel;
inline constexpr auto& tertiaryLabelColor = Colors::tertiaryLabel;
inline constexpr auto& windowBackgroundColor = Colors::windowBackground;
inline constexpr auto& controlBackgroundColor = Colors::controlBackground;
inline constexpr auto& separatorColor = Colors::separator;
inline constexpr auto& controlAccentColor = Colors::controlAccent;
inline constexpr auto& rgbaColor = srgbColor;
inline constexpr auto& systemFont = Fonts::system;
inline constexpr auto& monospacedSystemFont = Fonts::monospacedSystem;
/// Empty for an unknown name.
inline QIcon symbolImage(const QString& name)
{
    return Platform::symbolIcon(name);
}
std::unique_ptr<QLabel> makeLabel(const QString& text);

}
