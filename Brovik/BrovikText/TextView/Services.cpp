/*
 * Makes and configures text views for code and describes them to screen readers. The functions
 * keep no state of their own: settings go straight into the view, and the accessibility state is
 * read afresh at each call.
 */
#include "BrovikText/TextView/Services.h"

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikText/Annotations/AnnotationLayoutManager.h"

#include <QMetaEnum>

namespace BrovikKit::Native::TextView {

ScrollingCodeTextView makeScrollingCodeTextView()
{
    auto* const textView = new BrovikCodeTextView;
    // Takes the raw pointer, so the reference returned beside it is good only while the scroll
    // view lives.
    auto scrollView = std::make_unique<Platform::TextScrollView>(textView);
    scrollView->setFrameSize({100, 100});
    return {*textView, std::move(scrollView)};
}

void configureForCode(Platform::TextView& view, const Platform::Font& font, bool wraps, bool inset)
{
    // Resets every checking option, so `configureTextChecking` has to come after this function or
    // its choices are lost.
    view.checking = {};
    annotationLayoutManager(view);
    if (inset)
        view.setInset({12, 8});
    view.setTextFont(font);
    view.setWrapsLines(wraps);
}

void configureTextChecking(Platform::TextView& view, bool spellChecking, bool detection, bool smartInsertDelete)
{
    // One switch drives both spelling and grammar, as the next does for links and data.
    view.checking.spelling = view.checking.grammar = spellChecking;
    view.checking.detectsLinks = view.checking.detectsData = detection;
    view.checking.smartInsertDelete = smartInsertDelete;
}

void setAccessibilityIdentifierString(Platform::TextView& view, const QString& identifier)
{
    Accessibility::setIdentifier(view, identifier);
}

void setAccessibilityLabelString(Platform::TextView& view, const QString& label)
{
    Accessibility::setLabel(view, label);
}

Text::AccessibilityState accessibilityState(Platform::TextView& view)
{
    const QAccessibleInterface& told = *QAccessible::queryAccessibleInterface(&view);
    const TextRange selection = view.selection();
    // The role goes out as the name of its enumerator, such as "EditableText", and the line is
    // that of the caret.
    return {
        .role = QMetaEnum::fromType<QAccessible::Role>().valueToKey(told.role()),
        .label = told.text(QAccessible::Name),
        .value = told.text(QAccessible::Value),
        .selectedRange = selection,
        .insertionLine
        = selection.isEmpty() ? std::optional(view.storage().paragraphNumber(selection.start)) : std::nullopt,
    };
}

}
