#pragma once

#include "BrovikCore/Input/Observations.h"
#include "Core/Characters.h"
#include "Graphics/CGGeometry.h"
#include "Views/DesktopSettings.h"

#include <QAccessible>
#include <QHash>
#include <QPointer>
#include <QWidget>

/// What screen readers and other aids get to know of views that draw themselves. (Qt's own controls tell the most part
/// by themselves; they take a label, a help text and an identifier from here.)
namespace BrovikKit::Accessibility {

/// Whether views had better change at once instead of moving.
inline bool reducesMotion()
{
    return Platform::DesktopSettings::current().reducesMotion;
}
/// No desktop here asks it by itself; who wants more contrast wants nothing to shine through.
inline bool reducesTransparency()
{
    return Platform::DesktopSettings::current().increasesContrast;
}

struct Action {
    QString name;
    std::function<void()> handler;
};

/// Where a knob stands between its two ends.
struct Number {
    double value = 0, minimum = 0, maximum = 0;
    double step = 0;
    std::function<void(double)> set; ///< gets a value between the ends
};

/// What readers are told about a view or an element. A state that is absent is one that the thing never has.
///
/// The desktop's readers know values only as numbers, and no levels. So both are read out before the help; only in the
/// role `EditableText` is the value a text that people can move through.
struct Description {
    std::optional<QAccessible::Role> role{};
    QString label{}, help{}, value{};
    bool isEnabled = true;
    std::optional<bool> isSelected{}, isExpanded{};
    std::optional<Qt::CheckState> checked{};
    std::optional<int> level{}; ///< the depth in a tree, from 0
    std::optional<Number> number{};

    /// What a reader can do in place of a click, or of dragging a knob. Each answers whether it did anything.
    std::function<bool()> press{}, increment{}, decrement{};
    std::vector<Action> actions{}; ///< what else can be done
};

/// Something in a view that people see as a thing of its own though it is no widget: a row, a chip, a tab.
class Element : public QObject, public Description {
public:
    explicit Element(QWidget& view);

    const QPointer<QWidget> view;
    CGRect frame; ///< in the widget's coordinates, from the top left corner

    /// As a reader would. False when the element is disabled, cannot be pressed, or refuses.
    bool performPress() const;
    /// What readers see of it, for as long as it lives.
    QAccessibleInterface* accessible() { return QAccessible::queryAccessibleInterface(this); }

    /// Called before each answer to a reader. Asks the view for its elements, which brings them all up to date; where
    /// they are very many, override this and the next.
    virtual void refresh();
    virtual CGRect currentFrame() const { return frame; }
};
using Elements = std::vector<std::shared_ptr<Element>>;

// Views whose state changes often answer when a reader asks, and only then. Any widget can; what Qt or its own
// interface tells of it, its text above all, stays where nothing else is said.

/// `amend` gets what was set for the view, and adds how things stand now.
void describe(QWidget& view, std::function<void(Description&)> amend);
/// `list` gives the view's elements, up to date and in the order in which they are read; see `StableElements`.
void setElements(QWidget& view, std::function<Elements()> list);
/// The view's elements as a reader would get them now.
Elements elements(const QWidget& view);
/// Tells readers what is different about the view and its elements since they last heard. Costs nothing while there is
/// no reader.
void changed(QWidget& view);
/// Tells them where people are now: at a widget, or at an element of the view that has the keyboard.
void focusChanged(QObject& object);

// For a view as well as for an element.
void setLabel(QObject& object, const QString& label);
void setHelp(QObject& object, const QString& help);
/// A name for tests and tools within the program: Qt 6.4 does not hand it to readers.
inline void setIdentifier(QObject& object, const QString& identifier)
{
    object.setObjectName(identifier);
}
void setValue(QObject& object, const QString& value);
void setRole(QObject& object, QAccessible::Role role);
inline void markAsImage(QObject& object)
{
    setRole(object, QAccessible::Graphic);
}
inline void markAsCell(QObject& object)
{
    setRole(object, QAccessible::Cell);
}

/// For views that only decorate: readers pass them over, though not what is in them.
void ignore(QWidget& view);

/// In place of the actions before.
void setActions(QObject& object, std::vector<Action> actions);

enum class AnnouncementPriority { low, medium, high };
/// From 10 to 90.
constexpr int level(AnnouncementPriority priority)
{
    return 10 + 40 * int(priority);
}
/// Has a screen reader say something about the view. At high priority it breaks off what it is saying.
void announce(QWidget& view, const QString& text, AnnouncementPriority priority);

/// A way to go through a text from one thing to the next: its headings, say, or its faults.
struct TextRotor {
    using Range = Platform::TextRange;
    QString label;
    /// The next range, seen from the current one, toward the text's end or its beginning; none when there is no more.
    std::function<std::optional<Range>(std::optional<Range> current, bool isForward)> search;
};
/// Offers each rotor as two actions, "Next …" and "Previous …", in place of the rotors before. They select what
/// they find in the view's text: its own, or else its value.
void setTextRotors(QWidget& view, const std::vector<TextRotor>& rotors);

/// Keeps one element for each thing that a view shows, so that a reader's place is not lost when the view is refreshed.
template <class Key, class Element> class StableElements {
public:
    using ElementPtr = std::shared_ptr<Element>;

    /// One element for each key, in their order: that of the last call, or else a new one from `make(position)`. Each
    /// is then brought up to date by `configure(element, position)`.
    template <class Make, class Configure>
    std::vector<ElementPtr> elements(const std::vector<Key>& keys, Make make, Configure configure)
    {
        auto pool = std::exchange(m_kept, {});
        std::vector<ElementPtr> result;
        for (const Key& key : keys) {
            const int position = int(result.size());
            QList<ElementPtr>& known = pool[key];
            const ElementPtr element = known.isEmpty() ? ElementPtr(make(position)) : known.takeFirst();
            m_kept[key].append(element);
            configure(*element, position);
            result.push_back(element);
        }
        return result;
    }

private:
    QHash<Key, QList<ElementPtr>> m_kept;
};

/// How large people want text, for views that can follow.
namespace SystemTextSize {

inline constexpr double defaultPointSize = 17;
inline constexpr int percent = 100; ///< no desktop here has such a setting
inline constexpr const char* changed = "BrovikKit.Accessibility.SystemTextSize.neverPosted";

using Observation = BrovikNotificationObservation;
/// `handler` gets the new percentage.
[[nodiscard]] inline Observation observe(std::function<void(int)> handler)
{
    return {changed, [handler = std::move(handler)](auto&) { handler(percent); }};
}

}

}
