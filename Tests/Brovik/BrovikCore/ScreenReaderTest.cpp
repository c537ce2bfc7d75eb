/*
 * Checks what an assistive program receives over the accessibility bus. The test builds a small
 * window with described widgets and virtual rows, then runs a Python script through OwnDesktop and
 * compares all it prints. The script reads the tree, presses a row and listens; the press runs a
 * callback in the test, which adds a row and sends the events that the script prints.
 */
#include "OwnDesktop.h"

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikCore/Controls/Native.h"

#include <QPushButton>

using namespace BrovikKit;
using namespace BrovikKit::Accessibility;

namespace {

/// Prints what it finds, acts, and prints what it hears until the announcement.
constexpr const char* reader = R"(
tree = window("Files")

def show(thing):
    states = {pyatspi.stateToString(state) for state in thing.getState().getStates()}
    told = sorted(states & {"enabled", "selected", "expanded", "collapsed", "checked", "indeterminate"})
    print(thing.name, thing.description, " ".join(told), sep="|")

def act(thing, name):
    actions = thing.queryAction()
    actions.doAction([actions.getName(i) for i in range(actions.nActions)].index(name))

def hear(event):
    if event.type == "object:announcement":
        print(event.any_data)
        pyatspi.Registry.stop()
    else:
        print(event.type)

row, button, page = tree
for thing in tree, row, button:
    show(thing)
act(page, "Next Word")
print(page.queryText().getText(0, -1), tuple(page.queryText().getSelection(0)))

for event in ("announcement", "state-changed:expanded", "children-changed", "visible-data-changed",
              "property-change:accessible-description"):
    pyatspi.Registry.registerEventListener(hear, "object:" + event)
GLib.idle_add(act, row, "Press")
pyatspi.Registry.start()
show(tree[1])
)";

TEST(ScreenReader, getsValuesStatesAndElementsThroughTheDesktopsBus)
{
    // Outside its own desktop the test only hands over to runTest; the part below runs where
    // isThere is true.
    if (!OwnDesktop::isThere())
        return OwnDesktop::runTest();

    QWidget tree;
    QPushButton button("Send", &tree);
    QWidget page(&tree);
    setLabel(tree, "Files");
    setValue(button, "3 waiting");
    setValue(page, "two words");
    // Whatever it is asked, the rotor answers with start 4 and length 5, "words" in "two words",
    // which the script sees as the selection (4, 9).
    setTextRotors(page, {{"Word", [](auto, bool) { return TextRotor::Range{4, 5}; }}});

    std::vector<QString> rows{"Folder"};
    StableElements<QString, Element> cache;
    // The row is added before the layout change is posted, so that whoever asks then finds it. The
    // announcement goes last because the script stops listening when it hears it.
    const auto open = [&] {
        rows.push_back("File");
        Native::postLayoutChanged(tree);
        announce(tree, "opened", AnnouncementPriority::high);
        return true;
    };
    const auto configure = [&](Element& row, int index) {
        row.label = rows[index];
        // Levels count from 0 here and are read out from 1.
        row.level = index;
        row.isEnabled = index == 0;
        row.checked = index == 0 ? Qt::PartiallyChecked : Qt::Checked;
        if (index == 0) {
            row.value = "2 matches";
            row.isSelected = true;
            row.isExpanded = rows.size() > 1;
            row.press = open;
        }
    };
    // The count is taken at each request, so a press turns "1 shown" into "2 shown" and changes
    // the description.
    describe(tree, [&](Description& now) { now.value = QString("%1 shown").arg(rows.size()); });
    setElements(tree, [&] {
        return cache.elements(
            rows, [&](int) { return std::make_shared<Element>(tree); }, configure);
    });
    tree.show();

    // In the last line the second child is the new row "File", where the button "Send" stood
    // before the press.
    EXPECT_EQ(OwnDesktop::read(reader), R"(Files|1 shown|enabled
Folder|2 matches, level 1|collapsed enabled indeterminate selected
Send|3 waiting|enabled
two words (4, 9)
object:property-change:accessible-description
object:state-changed:expanded
object:children-changed:add
object:visible-data-changed
opened
File|level 2|checked
)");
}

}
