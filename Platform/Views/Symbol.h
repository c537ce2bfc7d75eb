#pragma once

#include "Graphics/CGContext.h"

#include <QIcon>

class QCursor;

namespace Platform {

/// A small drawing of one colour for buttons, menus and rows. All share one hand: round lines of one width.
struct Symbol {
    struct Shape {
        CGPath path; ///< in the unit square, y up
        double lineWidth = 0; ///< 0 for a filled shape
        bool cuts = false; ///< takes away what lies beneath it, instead of adding
    };
    std::vector<Shape> shapes;

    /// The symbol of that name ("chevron.left"), or null. Drawings are added in SymbolDrawings.cpp.
    static const Symbol* named(const QString& name);

    /// Fills the largest square in the middle of `rect`.
    void draw(CGContext& context, const CGRect& rect, const CGColor& color) const;
};

/// A symbol as an icon for Qt's controls, sharp at every size; empty for an unknown name. Without a colour it is drawn
/// in that of the desktop's text.
QIcon symbolIcon(const QString& name, std::optional<CGColor> color = {});

/// A symbol as the pointer's shape, black with a white edge, that points with its middle. A cross for an unknown name.
QCursor symbolCursor(const QString& name);

}
