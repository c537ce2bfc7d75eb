/*
 * Checks what a screen reader gets from widgets that were given labels, values, actions and
 * elements of their own. The tests speak to Qt's accessibility interfaces as a reader would, and
 * then look at what the callbacks recorded. Content is supplied by closures that are asked on
 * demand, so several tests change captured variables and expect the next answer to follow. The
 * last test covers the cache that keeps elements the same between such answers.
 */
#include "BrovikCore/Accessibility/Accessibility.h"
#include "Core/MediaClock.h"

#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QScrollArea>
#include <gmock/gmock.h>

using namespace BrovikKit::Accessibility;

namespace {

TEST(Accessibility, readersFindWhatASelfDrawnViewShows)
{
    QWidget view;
    view.resize(100, 100);
    view.show();
    // Qt caches the interface it makes here, so what is set later has to show through although a
    // reader came first.
    QAccessible::queryAccessibleInterface(&view); // a reader was here before the view said anything
    auto* const child = new QLabel("a label", &view);
    QString done;
    const auto row = std::make_shared<Element>(view);
    row->frame = {10, 20, 50, 10};
    setLabel(*row, "First row");
    markAsCell(*row);
    setActions(*row, {{"Delete", [&] { done += "deleted"; }}});
    setLabel(view, "Rows");
    setValue(view, "1 of 3");
    setElements(view, [row] { return Elements{row}; });

    QAccessibleInterface* const shown = QAccessible::queryAccessibleInterface(&view);
    EXPECT_EQ(shown->text(QAccessible::Name), "Rows");
    EXPECT_EQ(shown->text(QAccessible::Value), "1 of 3");
    // The drawn element comes first, then the child widget.
    ASSERT_EQ(shown->childCount(), 2);
    EXPECT_EQ(shown->child(1)->object(), child);
    QAccessibleInterface* const cell = shown->child(0);
    EXPECT_EQ(cell->text(QAccessible::Name), "First row");
    EXPECT_EQ(cell->role(), QAccessible::Cell);
    EXPECT_EQ(cell->parent(), shown);
    EXPECT_EQ(shown->indexOfChild(cell), 0);
    // The frame is in the view's coordinates, while readers get screen coordinates.
    EXPECT_EQ(cell->rect(), QRect(view.mapToGlobal(QPoint(10, 20)), QSize(50, 10)));
    EXPECT_EQ(cell->actionInterface()->actionNames(), QStringList{"Delete"});
    cell->actionInterface()->doAction("Delete");
    EXPECT_EQ(done, "deleted");
}

TEST(Accessibility, controlsOfQtKeepWhatTheyHadBesideWhatIsSaid)
{
    QPushButton button("Send");
    QLineEdit field("typed");
    QScrollArea area;
    for (QWidget* const view : std::initializer_list<QWidget*>{&button, &field, &area}) {
        setValue(*view, "3 waiting");
        setHelp(*view, "Soon");
        markAsCell(*view);
        QAccessibleInterface* const shown = QAccessible::queryAccessibleInterface(view);
        // These controls give value and help together as the description, joined by a comma.
        EXPECT_EQ(shown->text(QAccessible::Description), "3 waiting, Soon");
        EXPECT_EQ(shown->role(), QAccessible::Cell);
        // Asking again must give the same interface, for a reader may still hold the first.
        EXPECT_EQ(QAccessible::queryAccessibleInterface(view), shown);
    }
    // The text interface of the line edit has to survive the added value and role.
    EXPECT_EQ(QAccessible::queryAccessibleInterface(&field)->textInterface()->text(0, 5), "typed");
    QAccessibleInterface* const scrolled = QAccessible::queryAccessibleInterface(&area);
    // The child has to lead back to the interface that readers were given for the area, or walking
    // up the tree would end somewhere else.
    EXPECT_EQ(scrolled->child(0)->parent(), scrolled);

    button.setCheckable(true);
    setActions(button, {{"Later", [] {}}});
    QAccessibleInterface* const shown = QAccessible::queryAccessibleInterface(&button);
    EXPECT_EQ(shown->text(QAccessible::Name), "Send");
    // Added actions go before those of Qt, which still work: the toggle below checks the button.
    EXPECT_EQ(shown->actionInterface()->actionNames().first(), "Later");
    shown->actionInterface()->doAction(QAccessibleActionInterface::toggleAction());
    EXPECT_TRUE(shown->state().checked);
}

TEST(Accessibility, elementsAreMadeWhenAReaderAsksAndAnswerAsThingsStand)
{
    // Time stands still until the test advances it, which puts the removal at the end under its
    // control.
    const auto clock = std::make_shared<Platform::HandClock>();
    const Platform::ClockScope scope(clock);
    QWidget view;
    std::vector<int> rows{7};
    bool isOpen = false, isEnabled = true;
    int asked = 0;
    StableElements<int, Element> cache;
    // Runs again on elements that are kept, which is how a change of `isOpen` or `isEnabled`
    // reaches a row that exists already.
    const auto configure = [&](Element& row, int) {
        row.isExpanded = isOpen;
        row.isEnabled = isEnabled;
        row.level = 1;
        // `exchange` returns the old state, so the first press opens the row and returns true, and
        // the second finds it open and returns false.
        row.press = [&] { return !std::exchange(isOpen, true); };
    };
    setElements(view, [&] {
        ++asked;
        return cache.elements(
            rows, [&](int) { return std::make_shared<Element>(view); }, configure);
    });
    changed(view);
    // Telling of a change does not build elements; they wait for a reader.
    EXPECT_EQ(asked, 0);

    QAccessibleInterface* const row = QAccessible::queryAccessibleInterface(&view)->child(0);
    // Levels count from 0 in the code and from 1 for the reader.
    EXPECT_EQ(row->text(QAccessible::Description), "level 2");
    EXPECT_TRUE(row->state().collapsed);
    isEnabled = false;
    // The row was enabled when it was last read, so this press is refused only if the state is
    // fetched anew.
    row->actionInterface()->doAction(QAccessibleActionInterface::pressAction());
    EXPECT_FALSE(isOpen);
    isEnabled = true;
    EXPECT_TRUE(elements(view)[0]->performPress());
    EXPECT_FALSE(elements(view)[0]->performPress()) << "it refuses";
    EXPECT_TRUE(row->state().expanded);

    const QAccessible::Id id = QAccessible::uniqueId(row);
    // The row's key is gone, but its interface has to last through the call that discovers this.
    // It is removed on the next turn of the clock, and from then on only `id` may be used, not
    // `row`.
    rows.clear();
    EXPECT_TRUE(row->state().expandable) << "it may go while it answers";
    clock->advance(0);
    EXPECT_EQ(QAccessible::accessibleInterface(id), nullptr);
}

TEST(Accessibility, aViewThatIsGoingIsNotAskedAnyMore)
{
    int asked = 0;
    auto view = std::make_unique<QPushButton>();
    // A plain pointer, for the unique pointer no longer serves once `reset` has begun.
    const auto look = [view = view.get()] {
        if (QAccessibleInterface* const shown = QAccessible::queryAccessibleInterface(view))
            shown->text(QAccessible::Description);
    };
    // A child is destroyed while its parent is being destroyed, so `look` queries the view when
    // its button part has already gone.
    QObject::connect(new QObject(view.get()), &QObject::destroyed, look);
    describe(*view, [&](Description&) { ++asked; });
    look();
    // Proves that a look does reach the callback, and sets the count back to 0 for the real check.
    EXPECT_GT(std::exchange(asked, 0), 0);
    view.reset();
    EXPECT_EQ(asked, 0);
}

TEST(TextRotor, goesOnFromWhatItFoundLast)
{
    QWidget view;
    setValue(view, QString(30, 'a'));
    QStringList asked;
    // The closure records where the search starts, or -1 for no earlier find. It finds 10 first
    // and 20 after that, and nothing backwards.
    setTextRotors(view, {{"Heading", [&](auto current, bool isForward) {
                              asked << QString("%1%2").arg(current ? current->start : -1).arg(isForward ? ">" : "<");
                              return isForward ? std::optional(TextRotor::Range{current ? 20 : 10, 5}) : std::nullopt;
                          }}});
    QAccessibleActionInterface* const actions = QAccessible::queryAccessibleInterface(&view)->actionInterface();
    for (const char* name : {"Next Heading", "Next Heading", "Previous Heading", "Next Heading"})
        actions->doAction(name);
    // The failed search backwards leaves the position at 20, so the last search starts there
    // again. The found range of 5 from 20 is selected as 20 to 25.
    EXPECT_EQ(asked, (QStringList{"-1>", "10>", "20<", "20>"}));
    int start = 0, end = 0;
    QAccessible::queryAccessibleInterface(&view)->textInterface()->selection(0, &start, &end);
    EXPECT_EQ(std::pair(start, end), std::pair(20, 25));
}

// The number of an element tells when it was made, so an old number means that it was kept.
TEST(StableElements, keepTheElementOfEachKeyWhileItIsThere)
{
    StableElements<QString, int> cache;
    int made = 0;
    const auto numbers = [&](const std::vector<QString>& keys) {
        std::vector<int> result;
        for (const auto& element : cache.elements(
                 keys, [&](int) { return std::make_shared<int>(++made); }, [](int&, int) {}))
            result.push_back(*element);
        return result;
    };
    using testing::ElementsAre;
    // Equal keys are told apart by their turn: the first "b" is 2 and the second is 3. The next
    // list has one "b", which keeps 2 while 3 is dropped, so a second "b" later gets the new
    // number 5. After an empty list nothing is left to keep, and "b" starts again as 6.
    EXPECT_THAT(numbers({"a", "b", "b"}), ElementsAre(1, 2, 3));
    EXPECT_THAT(numbers({"b", "c", "a"}), ElementsAre(2, 4, 1));
    EXPECT_THAT(numbers({"b", "b"}), ElementsAre(2, 5));
    EXPECT_THAT(numbers({}), ElementsAre());
    EXPECT_THAT(numbers({"b"}), ElementsAre(6));
}

}
