/*
 * Keeps what is said about self-drawn views and their elements, and tells readers when it changes.
 * What is set for an element lies in the element itself; for a widget it lies in its Record,
 * beside the functions that are called when a reader asks. A setter that writes to the Record of a
 * visible widget tells at once, while an element waits until its view calls changed(). Label and
 * help of a widget go to Qt's own properties instead.
 */
#include "BrovikCore/Accessibility/Accessibility.h"

#include "BrovikCore/Accessibility/Interfaces.h"
#include "BrovikCore/Accessibility/Record.h"
#include "Core/Fatal.h"

namespace BrovikKit::Accessibility {

namespace {

/// Changes what was said about a view or an element.
template <class Field, class Value> void set(QObject& object, Field Description::*field, Value value)
{
    if (auto* const element = dynamic_cast<Element*>(&object)) {
        element->*field = std::move(value);
        return; // its view tells of it
    }
    Platform::require(object.isWidgetType(), "Only views and their elements are described to readers");
    auto& view = static_cast<QWidget&>(object);
    Record::of(view).given.*field = std::move(value);
    if (view.isVisible()) // else it may still be under construction
        tellChanges(view);
}

// Works on the view's own text, or on its value, which counts as a text once the view has rotors.
// Without a text interface nothing happens.
void select(QWidget& view, TextRotor::Range range)
{
    if (QAccessibleTextInterface* const text = QAccessible::queryAccessibleInterface(&view)->textInterface())
        text->setSelection(0, int(range.start), int(range.end()));
}

}

Element::Element(QWidget& view)
    : view(&view)
{
    // A static in a function is set up once, so only the first element installs the factory.
    [[maybe_unused]] static const bool isKnownToQt = (installInterfaces(), true);
}

bool Element::performPress() const
{
    const auto action = press; // it may change the element
    return isEnabled && action && action();
}

void Element::refresh()
{
    if (view)
        elements(*view);
}

void describe(QWidget& view, std::function<void(Description&)> amend)
{
    Record::of(view).amend = std::move(amend);
}

void setElements(QWidget& view, std::function<Elements()> list)
{
    Record::of(view).list = std::move(list);
}

Elements elements(const QWidget& view)
{
    Record* const record = Record::find(view);
    return record ? record->elements() : Elements();
}

void changed(QWidget& view)
{
    tellChanges(view);
}

void focusChanged(QObject& object)
{
    // Before the event, because a reader answering it asks for states, and an element counts as
    // focused only while it is the one remembered here.
    setFocusedElement(&object);
    QAccessibleEvent event(&object, QAccessible::Focus);
    QAccessible::updateAccessibility(&event);
}

void setLabel(QObject& object, const QString& label)
{
    if (object.isWidgetType())
        static_cast<QWidget&>(object).setAccessibleName(label);
    else
        set(object, &Description::label, label);
}

void setHelp(QObject& object, const QString& help)
{
    if (object.isWidgetType())
        static_cast<QWidget&>(object).setAccessibleDescription(help);
    else
        set(object, &Description::help, help);
}

void setValue(QObject& object, const QString& value)
{
    set(object, &Description::value, value);
}

void setRole(QObject& object, QAccessible::Role role)
{
    set(object, &Description::role, role);
}

void setActions(QObject& object, std::vector<Action> actions)
{
    set(object, &Description::actions, std::move(actions));
}

void ignore(QWidget& view)
{
    // The flag comes first: the next query, after the old interface is gone, builds a new one by
    // it.
    Record::of(view).isIgnored = true;
    dropInterface(view);
}

void announce(QWidget& view, const QString& text, AnnouncementPriority priority)
{
    // Only high priority breaks in; low and medium both go out as 1.
    constexpr int polite = 1, assertive = 2;
    if (QAccessible::isActive())
        sendToReaders(*QAccessible::queryAccessibleInterface(&view), "Announcement", "",
            priority == AnnouncementPriority::high ? assertive : polite, text);
}

void setTextRotors(QWidget& view, const std::vector<TextRotor>& rotors)
{
    std::vector<Action> actions;
    for (const TextRotor& rotor : rotors) {
        // Shared by both actions, so that Previous goes on from where Next stopped. Empty until
        // the first find; a search without result leaves it as it was.
        const auto current = std::make_shared<std::optional<TextRotor::Range>>();
        const auto go = [view = QPointer(&view), search = rotor.search, current](bool isForward) {
            const auto next = search(*current, isForward);
            if (!next || !view)
                return;
            *current = next;
            select(*view, *next);
        };
        actions.push_back({QObject::tr("Next %1").arg(rotor.label), [go] { go(true); }});
        actions.push_back({QObject::tr("Previous %1").arg(rotor.label), [go] { go(false); }});
    }
    Record::of(view).rotors = std::move(actions);
}

}
