/*
 * Builds the interfaces through which readers see described views and elements, and reports what
 * changed in them. Qt asks makeInterface, which gives an element an ElementInterface, and a view
 * with a Record either an IgnoredInterface or a ViewInterface laid over the one it would have had.
 * Described things answer from a description fetched anew for the question. To report changes,
 * tellChanges compares a new snapshot with the last one told, so remember() has to take the first
 * snapshot as soon as an interface is made.
 */
#include "BrovikCore/Accessibility/Interfaces.h"

#include "BrovikCore/Accessibility/Record.h"
#include "BrovikCore/Accessibility/ValueText.h"

#include <QAccessibleWidget>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusVariant>
#include <QScopedValueRollback>

namespace BrovikKit::Accessibility {

namespace {

// What focusChanged named last; if that was a widget, no element matches it. Empties itself when
// the object dies.
QPointer<QObject> focusedElement;

template <class Event, class... Arguments> void send(Arguments... arguments)
{
    Event event(arguments...);
    QAccessible::updateAccessibility(&event);
}

/// All that can be done, the usual things under the names by which readers know them.
std::vector<Action> actionsOf(const Description& description)
{
    std::vector<Action> actions;
    // An empty function means that the thing cannot be done, so its name is not offered.
    const auto add = [&](const QString& name, const std::function<bool()>& action) {
        if (action)
            actions.push_back({name, action});
    };
    add(QAccessibleActionInterface::pressAction(), description.press);
    add(QAccessibleActionInterface::increaseAction(), description.increment);
    add(QAccessibleActionInterface::decreaseAction(), description.decrement);
    actions.insert(actions.end(), description.actions.begin(), description.actions.end());
    return actions;
}

/// Answers from a description, and where that says nothing from the interface beneath, if there is one.
class DescribedInterface : public QAccessibleObject,
                           public QAccessibleActionInterface,
                           public QAccessibleValueInterface {
public:
    using QAccessibleObject::QAccessibleObject;

    QAccessible::Role role() const override
    {
        return description().role.value_or(beneath() ? beneath()->role() : QAccessible::ListItem);
    }

    QString text(QAccessible::Text kind) const override
    {
        const Description now = description();
        // Asks beneath for the same kind of text: under Description, an empty help gives way to
        // the description there, not to the help.
        const auto orBeneath
            = [&](const QString& given) { return given.isEmpty() && beneath() ? beneath()->text(kind) : given; };
        switch (kind) {
        case QAccessible::Name:
            return orBeneath(now.label);
        case QAccessible::Value:
            return orBeneath(now.value.isEmpty() && now.number ? QString::number(now.number->value) : now.value);
        case QAccessible::Help:
            return orBeneath(now.help);
        // Value "Blue", level 0 and help "Opens it" give "Blue, level 1, Opens it"; empty parts
        // drop out with their commas. A value that is a text is left to the text interface.
        case QAccessible::Description: {
            QStringList parts{valueIsText(now) ? QString() : now.value,
                now.level ? QObject::tr("level %1").arg(*now.level + 1) : QString(), orBeneath(now.help)};
            parts.removeAll(QString());
            return parts.join(", ");
        }
        default:
            return orBeneath({});
        }
    }

    QAccessible::State state() const override
    {
        const Description now = description();
        QAccessible::State state = plainState();
        state.disabled |= !now.isEnabled;
        if (now.isSelected) {
            state.selectable = true;
            state.selected = *now.isSelected;
        }
        if (now.isExpanded) {
            state.expandable = true;
            state.expanded = *now.isExpanded;
            state.collapsed = !*now.isExpanded;
        }
        if (now.checked) {
            state.checkable = true;
            state.checked = now.checked == Qt::Checked;
            state.checkStateMixed = now.checked == Qt::PartiallyChecked;
        }
        state.multiLine |= valueIsText(now);
        return state;
    }

    // Each cast names its base class, because a void pointer must point at that very part of the
    // object. Text and number are offered only where the description has them; other requests pass
    // beneath, so a widget keeps its own text.
    void* interface_cast(QAccessible::InterfaceType type) override
    {
        if (type == QAccessible::ActionInterface)
            return static_cast<QAccessibleActionInterface*>(this);
        if (type == QAccessible::TextInterface && valueIsText(description()))
            return static_cast<QAccessibleTextInterface*>(&m_valueText);
        if (type == QAccessible::ValueInterface && description().number)
            return static_cast<QAccessibleValueInterface*>(this);
        return beneath() ? beneath()->interface_cast(type) : nullptr;
    }

    QVariant currentValue() const override { return number().value; }
    QVariant minimumValue() const override { return number().minimum; }
    QVariant maximumValue() const override { return number().maximum; }
    QVariant minimumStepSize() const override { return number().step; }
    void setCurrentValue(const QVariant& value) override
    {
        // Kept between the ends: from 0 to 10, a wish for 12 sets 10. Without a number, `set` is
        // empty and nothing happens.
        if (const Number now = number(); now.set && !state().disabled)
            now.set(std::max(now.minimum, std::min(value.toDouble(), now.maximum)));
    }

    QStringList actionNames() const override
    {
        QStringList names;
        for (const Action& action : actionsOf(description()))
            names.append(action.name);
        if (actionsBeneath())
            names += actionsBeneath()->actionNames();
        // A press that is both described here and known beneath is listed once; doAction looks
        // here first, so the described one runs.
        names.removeDuplicates();
        return names;
    }
    void doAction(const QString& name) override
    {
        if (state().disabled)
            return;
        // A copy, so that a handler may replace the actions of its view or element while it runs.
        const std::vector<Action> actions = actionsOf(description());
        if (const auto found = std::ranges::find(actions, name, &Action::name); found != actions.end())
            found->handler();
        else if (actionsBeneath())
            actionsBeneath()->doAction(name);
    }
    QStringList keyBindingsForAction(const QString& name) const override
    {
        return actionsBeneath() ? actionsBeneath()->keyBindingsForAction(name) : QStringList();
    }

    virtual void tellChanges()
    {
        const Told now = current();
        // Exchanged before anything is sent, so that a call that comes back here because of an
        // event is not compared with the old snapshot.
        const Told before = std::exchange(m_told, now);
        if (now.name != before.name)
            send<QAccessibleEvent>(this, QAccessible::NameChanged);
        if (now.description != before.description)
            send<QAccessibleEvent>(this, QAccessible::DescriptionChanged);
        if (now.text != before.text)
            send<QAccessibleTextUpdateEvent>(this, 0, before.text, now.text);
        // A number that has just appeared counts as changed; one that has gone sends nothing.
        if (now.number && now.number != before.number)
            send<QAccessibleValueChangeEvent>(this, *now.number);
        const auto compare = [this](const char* state, bool is, bool was) {
            if (is != was)
                sendToReaders(*this, "StateChanged", state, is);
        };
        compare("enabled", !now.state.disabled, !before.state.disabled);
        compare("sensitive", !now.state.disabled, !before.state.disabled);
        compare("selected", now.state.selected, before.state.selected);
        compare("expandable", now.state.expandable, before.state.expandable);
        compare("expanded", now.state.expanded, before.state.expanded);
        compare("collapsed", now.state.collapsed, before.state.collapsed);
        compare("checked", now.state.checked, before.state.checked);
        compare("indeterminate", now.state.checkStateMixed, before.state.checkStateMixed);
    }
    /// Changes count from here on.
    void remember() { m_told = current(); }

protected:
    virtual Description description() const = 0;
    virtual QAccessible::State plainState() const = 0;
    virtual QAccessibleInterface* beneath() const { return nullptr; }
    virtual bool valueIsText(const Description& now) const { return now.role == QAccessible::EditableText; }

private:
    // What readers heard last. `text` is filled only where the value is a text; any other value
    // shows as a changed description.
    struct Told {
        QString name, description, text;
        QAccessible::State state;
        std::optional<double> number;
    };
    // The description is fetched here and again in each text() and state(), so one snapshot asks
    // for it several times.
    Told current() const
    {
        const Description now = description();
        return {text(QAccessible::Name), text(QAccessible::Description), valueIsText(now) ? now.value : QString(),
            state(), now.number ? std::optional(now.number->value) : std::nullopt};
    }
    Number number() const { return description().number.value_or(Number()); }
    QAccessibleActionInterface* actionsBeneath() const { return beneath() ? beneath()->actionInterface() : nullptr; }

    ValueText m_valueText{*this};
    Told m_told;
};

class ElementInterface final : public DescribedInterface {
public:
    using DescribedInterface::DescribedInterface;

    QAccessibleInterface* parent() const override { return QAccessible::queryAccessibleInterface(view()); }
    QAccessibleInterface* child(int) const override { return nullptr; }
    int childCount() const override { return 0; }
    int indexOfChild(const QAccessibleInterface*) const override { return -1; }
    QWindow* window() const override { return view() ? view()->window()->windowHandle() : nullptr; }
    QRect rect() const override
    {
        // Rounded outward to whole pixels: a frame from 10.4 to 30.6 covers 10 to 31. With the
        // widget at 100 on the screen, it then begins at 110.
        const QRect frame = QRectF(element().currentFrame()).toAlignedRect();
        return view() ? frame.translated(view()->mapToGlobal(QPoint())) : frame;
    }

private:
    QWidget* view() const { return static_cast<const Element*>(object())->view; }
    const Element& element() const
    {
        auto& element = static_cast<Element&>(*object());
        element.refresh();
        return element;
    }

    Description description() const override { return element(); }
    QAccessible::State plainState() const override
    {
        QAccessible::State state;
        state.invisible = !view() || !view()->isVisible();
        state.disabled = !view() || !view()->isEnabled();
        state.focused = view() && view()->hasFocus() && focusedElement == object();
        state.focusable = state.focused;
        return state;
    }
};

/// Lies over the interface that the view would have had. Its elements come before the widgets in it.
class ViewInterface final : public DescribedInterface {
public:
    // The elements there are at the start count as told, so the first tellChanges announces as
    // created only those that came later.
    ViewInterface(QWidget& view, QAccessible::Id beneath)
        : DescribedInterface(&view)
        , m_record(Record::find(view))
        , m_beneath(beneath)
        , m_toldElements(weakly(elements()))
    {
    }
    // Once disown has made Qt forget the interface beneath for this view, it belongs to this one
    // and ends with it.
    ~ViewInterface() override { QAccessible::deleteAccessibleInterface(m_beneath); }

    /// Not while the view is being destroyed: its functions must not be called any more.
    bool isValid() const override { return m_record && beneath() && beneath()->isValid(); }
    QAccessibleInterface* parent() const override { return beneath()->parent(); }
    QWindow* window() const override { return beneath()->window(); }
    QRect rect() const override { return beneath()->rect(); }
    void setText(QAccessible::Text kind, const QString& text) override { beneath()->setText(kind, text); }
    QList<std::pair<QAccessibleInterface*, QAccessible::Relation>> relations(QAccessible::Relation match) const override
    {
        return beneath()->relations(match);
    }

    int childCount() const override { return int(elements().size()) + beneath()->childCount(); }
    QAccessibleInterface* child(int index) const override
    {
        const Elements own = elements();
        const int count = int(own.size());
        // With 3 elements, index 2 is the last of them and index 3 the first child beneath.
        return index < 0 ? nullptr : index < count ? own[index]->accessible() : beneath()->child(index - count);
    }
    int indexOfChild(const QAccessibleInterface* child) const override
    {
        const Elements own = elements();
        const auto found = std::ranges::find(own, child->object(), &std::shared_ptr<Element>::get);
        if (found != own.end())
            return int(found - own.begin());
        // The same shift the other way: with 3 elements, child 1 beneath has index 4, while a
        // negative answer must stay as it is.
        const int index = beneath()->indexOfChild(child);
        return index < 0 ? index : index + int(own.size());
    }
    QAccessibleInterface* childAt(int x, int y) const override
    {
        // Readers give places on the screen, elements keep theirs from the view's corner. Where
        // frames overlap, the first in reading order wins.
        const QPoint place = QPoint(x, y) - rect().topLeft();
        for (const auto& element : elements())
            if (element->frame.contains(CGPoint(place.x(), place.y())))
                return element->accessible();
        return beneath()->childAt(x, y);
    }
    QAccessibleInterface* focusChild() const override
    {
        for (const auto& element : elements())
            if (element.get() == focusedElement && element->view && element->view->hasFocus())
                return element->accessible();
        QAccessibleInterface* const child = beneath()->focusChild();
        return child == beneath() ? nullptr : child;
    }

    // The view comes first, then elements that have left, then new ones and the changes in each.
    // An element that left and is already deleted can no longer send anything and is passed over.
    void tellChanges() override
    {
        DescribedInterface::tellChanges();
        const Elements now = elements();
        const auto before = std::exchange(m_toldElements, weakly(now));
        for (const QPointer<Element>& element : before)
            if (element && !m_toldElements.contains(element))
                send<QAccessibleEvent>(element->accessible(), QAccessible::ObjectDestroyed);
        for (const auto& element : now) {
            // Found by address, but judged by the pointer kept: if a new element got the address
            // of a dead one, that pointer is null and the element counts as new.
            if (!before.value(element.get()))
                send<QAccessibleEvent>(element->accessible(), QAccessible::ObjectCreated);
            Accessibility::tellChanges(*element);
        }
    }

private:
    using WeakElements = QHash<const Element*, QPointer<Element>>;
    static WeakElements weakly(const Elements& elements)
    {
        WeakElements weak;
        for (const auto& element : elements)
            weak.insert(element.get(), element.get());
        return weak;
    }
    Elements elements() const { return isValid() ? m_record->elements() : Elements(); }

    Description description() const override { return isValid() ? m_record->description() : Description(); }
    QAccessible::State plainState() const override { return beneath()->state(); }
    // Looked up by id each time, which gives null once Qt has deleted that interface; a kept
    // pointer would dangle.
    QAccessibleInterface* beneath() const override { return QAccessible::accessibleInterface(m_beneath); }
    bool valueIsText(const Description& now) const override
    {
        // Rotors need a text to select in, so they make the value one even without the role
        // EditableText, unless the widget has a text itself.
        const bool hasRotors = m_record && !m_record->rotors.empty();
        return !beneath()->textInterface() && (hasRotors || DescribedInterface::valueIsText(now));
    }

    // The order matters: m_toldElements is filled through elements(), which reads this and the id
    // below.
    const QPointer<Record> m_record;
    const QAccessible::Id m_beneath;
    WeakElements m_toldElements;
};

// Only role, text and state are blank; children still come from QAccessibleWidget, so widgets
// inside stay within reach.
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

/// Makes Qt forget whose interface it has just handed out, without ending that. Qt has no function for it, but it
/// forgets an object when any interface that names the object is deleted.
void disown(QWidget& view)
{
    struct StandIn final : QAccessibleWidget {
        using QAccessibleWidget::QAccessibleWidget;
        QObject* object() const override { return named; }
        QObject* named = nullptr;
    };
    auto* const standIn = new StandIn(&view);
    // While it names no object, registering it leaves the view's entry alone. Once it names the
    // view, deleting it removes that entry, and the interface beneath stays registered under its
    // own id.
    const QAccessible::Id id = QAccessible::registerAccessibleInterface(standIn);
    standIn->named = &view;
    QAccessible::deleteAccessibleInterface(id);
}

QAccessibleInterface* makeInterface(const QString&, QObject* object)
{
    // The view whose usual interface is being fetched. The query below comes back into this
    // function through Qt; answering nothing for that view lets another factory answer, where
    // there would otherwise be no end.
    static const QObject* passedOver = nullptr;
    if (auto* const element = dynamic_cast<Element*>(object)) {
        auto* const interface = new ElementInterface(element);
        // Not in the constructor of DescribedInterface, since the snapshot needs functions that
        // the derived class supplies.
        interface->remember();
        return interface;
    }
    const Record* const record = object && object != passedOver ? Record::find(*object) : nullptr;
    if (!record)
        return nullptr;
    auto& view = static_cast<QWidget&>(*object);
    if (record->isIgnored)
        return new IgnoredInterface(&view);

    const QScopedValueRollback<const QObject*> passing(passedOver, object);
    QAccessibleInterface* const beneath = QAccessible::queryAccessibleInterface(object);
    if (!beneath)
        return nullptr;
    auto* const interface = new ViewInterface(view, QAccessible::uniqueId(beneath));
    interface->remember();
    // Qt enters the returned interface under the view, where the one beneath still stands; that
    // entry has to go first.
    disown(view);
    return interface;
}

}

void installInterfaces()
{
    // The factory that came last is asked first.
    QAccessible::removeFactory(makeInterface);
    QAccessible::installFactory(makeInterface);
}

// Deleting a ViewInterface takes the one beneath with it. The next query makes a new interface
// from the Record as it then stands.
void dropInterface(QWidget& view)
{
    QAccessible::deleteAccessibleInterface(QAccessible::uniqueId(QAccessible::queryAccessibleInterface(&view)));
}

void tellChanges(QObject& object)
{
    // Before the query below, so that without a reader no interface is built.
    if (!QAccessible::isActive())
        return;
    if (auto* const interface = dynamic_cast<DescribedInterface*>(QAccessible::queryAccessibleInterface(&object)))
        interface->tellChanges();
}

void setFocusedElement(QObject* element)
{
    focusedElement = element;
}

void sendToReaders(
    QAccessibleInterface& source, const char* event, const char* detail, int number, const QVariant& data)
{
    // The signal goes out on Qt's own connection, whose objects readers know.
    QDBusMessage signal
        = QDBusMessage::createSignal(QString("/org/a11y/atspi/accessible/%1").arg(QAccessible::uniqueId(&source)),
            "org.a11y.atspi.Event.Object", event);
    // In the order of AT-SPI events: detail, two numbers, the data as a variant, and a map. A
    // state switched on travels as its name and 1, an announcement as an empty detail, its urgency
    // and the text.
    signal << QString(detail) << number << 0 << QVariant::fromValue(QDBusVariant(data)) << QVariantMap();
    QDBusConnection("a11y").send(signal);
}

}
