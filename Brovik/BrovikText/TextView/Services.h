#pragma once

#include "BrovikText/TextView/CodeTextView.h"
#include "TextSystem/TextScrollView.h"

namespace BrovikKit::Text {

/// What a screen reader is told about a text view.
struct AccessibilityState {
    QString role;
    QString label;
    QString value;
    Platform::TextRange selectedRange;
    std::optional<qsizetype> insertionLine; ///< counted from 0; none while text is selected

    bool operator==(const AccessibilityState&) const = default;
};

}

/// What the framework adds to every text view. Points and rectangles are document coordinates; ranges are cut to the
/// text.
namespace BrovikKit::Native::TextView {

using Platform::TextRange;

// Making and setting up

struct ScrollingCodeTextView {
    BrovikCodeTextView& textView;
    std::unique_ptr<Platform::TextScrollView> scrollView; ///< owns the text view
};
ScrollingCodeTextView makeScrollingCodeTextView();

/// Turns all checking and substitution off. With `inset` the text keeps 12 points from the sides and 8 from the ends.
void configureForCode(Platform::TextView& view, const Platform::Font& font, bool wraps, bool inset = true);
void configureTextChecking(Platform::TextView& view, bool spellChecking, bool detection, bool smartInsertDelete);
inline void setWrapsLines(Platform::TextView& view, bool wraps)
{
    view.setWrapsLines(wraps);
}
/// At least 1.
inline void setTabInterval(Platform::TextView& view, double points)
{
    view.setTabInterval(points);
}

// The text. The view itself has `storage`, `setText`, `selection` and `setSelection`.

/// A copy of everything: not for what runs at each key.
inline QString text(const Platform::TextView& view)
{
    return view.storage().text();
}
inline qsizetype textLength(const Platform::TextView& view)
{
    return view.storage().length();
}
inline QString textInRange(const Platform::TextView& view, TextRange range)
{
    return view.storage().text(range);
}
/// As people edit: for undo, and only in an editable view.
inline void insert(Platform::TextView& view, const QString& text, TextRange range)
{
    view.insertText(text, range);
}
/// After typing, `insert` and undo.
[[nodiscard]] inline Platform::NotificationCenter::Token observeTextChanges(
    const Platform::TextView& view, std::function<void()> handler)
{
    return view.observe(Platform::TextView::Notice::textChanged, std::move(handler));
}

// Places

inline CGRect visibleDocumentRect(const Platform::TextView& view)
{
    return view.visibleRect();
}
/// Lays nothing out.
inline TextRange visibleCharacterRange(const Platform::TextView& view)
{
    return view.layoutManager().rangeIn(view.visibleRect());
}
inline void layoutVisibleText(Platform::TextView& view)
{
    view.layoutVisibleText();
}
inline CGRect rectForCharacters(const Platform::TextView& view, TextRange range)
{
    return view.layoutManager().box(range);
}
/// Where a caret would stand; it has no width.
inline CGRect insertionRect(const Platform::TextView& view, qsizetype location)
{
    return view.layoutManager().caretRect(location);
}

// For screen readers

inline QString accessibilityIdentifierString(const Platform::TextView& view)
{
    return view.objectName();
}
void setAccessibilityIdentifierString(Platform::TextView& view, const QString& identifier);
inline QString accessibilityLabelString(const Platform::TextView& view)
{
    return view.accessibleName();
}
void setAccessibilityLabelString(Platform::TextView& view, const QString& label);
Text::AccessibilityState accessibilityState(Platform::TextView& view);

}
