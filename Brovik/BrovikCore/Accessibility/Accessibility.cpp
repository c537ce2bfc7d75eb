#include "BrovikCore/Accessibility/Accessibility.h"

#include <QAccessibleWidget>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusVariant>

namespace BrovikKit::Accessibility {

namespace {

/// What was said about an object.
struct Description {
    QString label, help, value;
    std::optional<QAccessible::Role> role;
    std::vector<Action> actions, rotors;
    std::vector<std::shared_ptr<Element>> elements;

    static constexpr const char* property = "_brovikAccessibility";
    static std::shared_ptr<Description> of(const QObject& object)
    {
        return object.property(property).value<std::shared_ptr<Description>>();
    }

    QString text(QAccessible::Text kind) const
    {
        switch (kind) {
        case QAccessible::Name:
            return label;
        case QAccessible::Description:
        case QAccessible::Help:
            return help;
        case QAccessible::Value:
            return value;
        default:
            return {};
        }
    }

    QStringList actionNames() const
    {
        QStringList names;
        for (const auto* list : {&actions, &rotors})
            for (const Action& action : *list)
                names.append(action.name);
        return names;
    }

    bool perform(const QString& name) const
    {
        for (const auto* list : {&actions, &rotors}) {
            const auto found = std::ranges::find(*list, name, &Action::name);
            if (found == list->end())
                continue;
            const auto handler = found->handler; // it may change the list
            handler();
            return true;
        }
        return false;
    }
};

class ViewInterface final : public QAccessibleWidget {
public:
    explicit ViewInterface(QWidget* view)
        : QAccessibleWidget(view)
        , m_description(Description::of(*view))
    {
    }

    QAccessible::Role role() const override { return m_description->role.value_or(QAccessibleWidget::role()); }
    QString text(QAccessible::Text kind) const override
    {
        const QString given = m_description->text(kind);
        return given.isEmpty() ? QAccessibleWidget::text(kind) : given;
    }

    // The elements come before the widgets in the view.
    int childCount() const override { return elementCount() + QAccessibleWidget::childCount(); }
    QAccessibleInterface* child(int index) const override
    {
        return index >= 0 && index < elementCount()
            ? QAccessible::queryAccessibleInterface(m_description->elements[index].get())
            : QAccessibleWidget::child(index - elementCount());
    }
    int indexOfChild(const QAccessibleInterface* child) const override
    {
        const auto& elements = m_description->elements;
        const auto found = std::ranges::find(elements, child->object(), &std::shared_ptr<Element>::get);
        if (found != elements.end())
            return int(found - elements.begin());
        const int index = QAccessibleWidget::indexOfChild(child);
        return index < 0 ? index : index + elementCount();
    }
    QAccessibleInterface* childAt(int x, int y) const override
    {
        for (int i = 0; i < elementCount(); ++i)
            if (child(i)->rect().contains(x, y))
                return child(i);
        return QAccessibleWidget::childAt(x, y);
    }

    QStringList actionNames() const override { return QAccessibleWidget::actionNames() + m_description->actionNames(); }
    void doAction(const QString& name) override
    {
        const auto kept = m_description;
        if (!kept->perform(name))
            QAccessibleWidget::doAction(name);
    }

private:
    int elementCount() const { return int(m_description->elements.size()); }
    std::shared_ptr<Description> m_description;
};

class IgnoredInterface final : public QAccessibleWidget {
public:
    explicit IgnoredInterface(QWidget* view)
        : QAccessibleWidget(view, QAccessible::NoRole)
    {
    }
    QString text(QAccessible::Text) const override { return {}; }
    QAccessible::State state() const override
    {
        QAccessible::State state;
        state.invisible = true;
        return state;
    }
};
constexpr const char* ignoredProperty = "_brovikIgnored";

class ElementInterface final : public QAccessibleObject, public QAccessibleActionInterface {
public:
    explicit ElementInterface(Element* element)
        : QAccessibleObject(element)
    {
    }

    QAccessibleInterface* parent() const override { return QAccessible::queryAccessibleInterface(element().view); }
    QAccessibleInterface* child(int) const override { return nullptr; }
    int childCount() const override { return 0; }
    int indexOfChild(const QAccessibleInterface*) const override { return -1; }
    QWindow* window() const override { return element().view ? element().view->window()->windowHandle() : nullptr; }

    QString text(QAccessible::Text kind) const override { return description().text(kind); }
    QAccessible::Role role() const override { return description().role.value_or(QAccessible::ListItem); }
    QAccessible::State state() const override
    {
        QAccessible::State state;
        state.selectable = true;
        state.selected = element().isSelected;
        state.invisible = !element().view || !element().view->isVisible();
        return state;
    }
    QRect rect() const override
    {
        const QRect frame = QRectF(element().frame).toAlignedRect();
        return element().view ? QRect(element().view->mapToGlobal(frame.topLeft()), frame.size()) : QRect();
    }

    void* interface_cast(QAccessible::InterfaceType type) override
    {
        return type == QAccessible::ActionInterface ? static_cast<QAccessibleActionInterface*>(this) : nullptr;
    }
    QStringList actionNames() const override { return description().actionNames(); }
    void doAction(const QString& name) override { Description(description()).perform(name); }
    QStringList keyBindingsForAction(const QString&) const override { return {}; }

private:
    const Element& element() const { return static_cast<const Element&>(*object()); }
    const Description& description() const
    {
        static const Description none;
        const auto known = Description::of(element());
        return known ? *known : none; // the element holds it
    }
};

QAccessibleInterface* makeInterface(const QString& className, QObject* object)
{
    if (auto* const element = dynamic_cast<Element*>(object))
        return new ElementInterface(element);
    if (object && object->property(ignoredProperty).toBool())
        return new IgnoredInterface(static_cast<QWidget*>(object));
    // Qt's own controls have classes of their own.
    const bool isPlain = className == "QWidget" && object && object->metaObject() == &QWidget::staticMetaObject;
    return isPlain && Description::of(*object) ? new ViewInterface(static_cast<QWidget*>(object)) : nullptr;
}

/// Has the next reader ask `makeInterface`. The object may have had Qt's interface until now.
void dropInterface(QObject& object)
{
    static const bool isInstalled = (QAccessible::installFactory(makeInterface), true);
    Q_UNUSED(isInstalled);
    if (object.isWidgetType())
        QAccessible::deleteAccessibleInterface(QAccessible::uniqueId(QAccessible::queryAccessibleInterface(&object)));
}

Description& description(QObject& object)
{
    auto known = Description::of(object);
    if (!known) {
        dropInterface(object);
        known = std::make_shared<Description>();
        object.setProperty(Description::property, QVariant::fromValue(known));
    }
    return *known;
}

void tell(QObject& object, QAccessible::Event change)
{
    QAccessibleEvent event(&object, change);
    QAccessible::updateAccessibility(&event);
}

void set(QObject& object, QString Description::*text, const QString& newText, QAccessible::Event change)
{
    if (std::exchange(description(object).*text, newText) != newText)
        tell(object, change);
}

}

void setLabel(QObject& object, const QString& label)
{
    if (object.isWidgetType())
        static_cast<QWidget&>(object).setAccessibleName(label);
    else
        set(object, &Description::label, label, QAccessible::NameChanged);
}

void setHelp(QObject& object, const QString& help)
{
    if (object.isWidgetType())
        static_cast<QWidget&>(object).setAccessibleDescription(help);
    else
        set(object, &Description::help, help, QAccessible::DescriptionChanged);
}

void setValue(QObject& object, const QString& value)
{
    if (std::exchange(description(object).value, value) == value)
        return;
    QAccessibleValueChangeEvent event(&object, value);
    QAccessible::updateAccessibility(&event);
}

void setRole(QObject& object, QAccessible::Role role)
{
    description(object).role = role;
}

void ignore(QWidget& view)
{
    dropInterface(view);
    view.setProperty(ignoredProperty, true);
}

void setActions(QObject& object, std::vector<Action> actions)
{
    description(object).actions = std::move(actions);
    tell(object, QAccessible::ActionChanged);
}

void setElements(QWidget& view, std::vector<std::shared_ptr<Element>> elements)
{
    Description& known = description(view);
    if (known.elements == elements)
        return;
    known.elements = std::move(elements);
    tell(view, QAccessible::ObjectReorder);
}

void announce(QWidget& view, const QString& text, AnnouncementPriority priority)
{
    if (!QAccessible::isActive())
        return;
    // Qt has no such event yet. The signal goes out on Qt's own connection, whose objects readers know.
    const auto id = QAccessible::uniqueId(QAccessible::queryAccessibleInterface(&view));
    QDBusMessage signal = QDBusMessage::createSignal(
        QString("/org/a11y/atspi/accessible/%1").arg(id), "org.a11y.atspi.Event.Object", "Announcement");
    constexpr int polite = 1, assertive = 2;
    signal << QString() << (priority == AnnouncementPriority::high ? assertive : polite) << 0
           << QVariant::fromValue(QDBusVariant(text)) << QVariantMap();
    QDBusConnection("a11y").send(signal);
}

void setTextRotors(QWidget& view, const std::vector<TextRotor>& rotors)
{
    std::vector<Action> actions;
    for (const TextRotor& rotor : rotors) {
        const auto current = std::make_shared<std::optional<TextRotor::Range>>();
        const auto go = [view = QPointer(&view), search = rotor.search, current](bool isForward) {
            const auto next = search(*current, isForward);
            if (!next || !view)
                return;
            *current = next;
            QAccessibleTextSelectionEvent event(view.data(), int(next->start), int(next->end()));
            QAccessible::updateAccessibility(&event);
        };
        actions.push_back({QObject::tr("Next %1").arg(rotor.label), [go] { go(true); }});
        actions.push_back({QObject::tr("Previous %1").arg(rotor.label), [go] { go(false); }});
    }
    description(view).rotors = std::move(actions);
    tell(view, QAccessible::ActionChanged);
}

}
