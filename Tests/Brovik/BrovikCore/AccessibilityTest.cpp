#include "BrovikCore/Accessibility/Accessibility.h"

#include <QLabel>
#include <gmock/gmock.h>

using namespace BrovikKit::Accessibility;

namespace {

TEST(Accessibility, readersFindWhatASelfDrawnViewShows)
{
    QWidget view;
    view.resize(100, 100);
    view.show();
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
    setElements(view, {row});

    QAccessibleInterface* const shown = QAccessible::queryAccessibleInterface(&view);
    EXPECT_EQ(shown->text(QAccessible::Name), "Rows");
    EXPECT_EQ(shown->text(QAccessible::Value), "1 of 3");
    ASSERT_EQ(shown->childCount(), 2);
    EXPECT_EQ(shown->child(1)->object(), child);
    QAccessibleInterface* const cell = shown->child(0);
    EXPECT_EQ(cell->text(QAccessible::Name), "First row");
    EXPECT_EQ(cell->role(), QAccessible::Cell);
    EXPECT_EQ(cell->parent(), shown);
    EXPECT_EQ(shown->indexOfChild(cell), 0);
    EXPECT_EQ(cell->rect(), QRect(view.mapToGlobal(QPoint(10, 20)), QSize(50, 10)));
    EXPECT_EQ(cell->actionInterface()->actionNames(), QStringList{"Delete"});
    cell->actionInterface()->doAction("Delete");
    EXPECT_EQ(done, "deleted");
}

TEST(TextRotor, goesOnFromWhatItFoundLast)
{
    QWidget view;
    QStringList asked;
    setTextRotors(view, {{"Heading", [&](auto current, bool isForward) {
                              asked << QString("%1%2").arg(current ? current->start : -1).arg(isForward ? ">" : "<");
                              return isForward ? std::optional(TextRotor::Range{current ? 20 : 10, 5}) : std::nullopt;
                          }}});
    QAccessibleActionInterface* const actions = QAccessible::queryAccessibleInterface(&view)->actionInterface();
    for (const char* name : {"Next Heading", "Next Heading", "Previous Heading", "Next Heading"})
        actions->doAction(name);
    EXPECT_EQ(asked, (QStringList{"-1>", "10>", "20<", "20>"}));
}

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
    EXPECT_THAT(numbers({"a", "b", "b"}), ElementsAre(1, 2, 3));
    EXPECT_THAT(numbers({"b", "c", "a"}), ElementsAre(2, 4, 1));
    EXPECT_THAT(numbers({"b", "b"}), ElementsAre(2, 5));
    EXPECT_THAT(numbers({}), ElementsAre());
    EXPECT_THAT(numbers({"b"}), ElementsAre(6));
}

}
