#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikCore/Controls/Native.h"

#include <QCoreApplication>
#include <QProcess>
#include <QPushButton>
#include <QTest>
#include <gtest/gtest.h>

using namespace BrovikKit;
using namespace BrovikKit::Accessibility;

namespace {

constexpr const char* python = "/usr/bin/python3"; // the one that the desktop's packages are for
constexpr int patience = 120'000; // milliseconds; nothing waits that long unless it has failed

/// Prints what it finds, acts, and prints what it hears until the announcement.
constexpr const char* reader = R"(
import pyatspi, time
from gi.repository import GLib

def find():
    for program in pyatspi.Registry.getDesktop(0):
        for window in program or []:
            if window and window.name == "Files":
                return window

while not (tree := find()):
    time.sleep(0.05)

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

/// What the process has printed by its end. The program goes on meanwhile.
std::string outputOf(QProcess& process)
{
    if (!QTest::qWaitFor([&] { return process.state() == QProcess::NotRunning; }, patience))
        process.kill();
    return process.readAll().toStdString();
}

/// Runs the present test once more, in a program with a screen and a desktop's buses of its own.
void runOnADesktop()
{
    if (QProcess::execute("sh", {"-c", QString("command -v xvfb-run >/dev/null && %1 -c 'import pyatspi'").arg(python)})
        != 0)
        GTEST_SKIP() << "xvfb or python3-pyatspi is not installed";
    QProcess test;
    test.setProcessChannelMode(QProcess::MergedChannels);
    test.start("xvfb-run",
        {"-a", "dbus-run-session", "env", "QT_QPA_PLATFORM=xcb", "QT_LINUX_ACCESSIBILITY_ALWAYS_ON=1",
            "HAS_OWN_DESKTOP=1", QCoreApplication::applicationFilePath(), "--gtest_filter=ScreenReader.*"});
    const std::string output = outputOf(test);
    EXPECT_TRUE(test.exitStatus() == QProcess::NormalExit && test.exitCode() == 0) << output;
}

TEST(ScreenReader, getsValuesStatesAndElementsThroughTheDesktopsBus)
{
    if (!qEnvironmentVariableIsSet("HAS_OWN_DESKTOP"))
        return runOnADesktop();

    QWidget tree;
    QPushButton button("Send", &tree);
    QWidget page(&tree);
    setLabel(tree, "Files");
    setValue(button, "3 waiting");
    setValue(page, "two words");
    setTextRotors(page, {{"Word", [](auto, bool) { return TextRotor::Range{4, 5}; }}});

    std::vector<QString> rows{"Folder"};
    StableElements<QString, Element> cache;
    const auto open = [&] {
        rows.push_back("File");
        Native::postLayoutChanged(tree);
        announce(tree, "opened", AnnouncementPriority::high);
        return true;
    };
    const auto configure = [&](Element& row, int index) {
        row.label = rows[index];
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
    describe(tree, [&](Description& now) { now.value = QString("%1 shown").arg(rows.size()); });
    setElements(tree, [&] {
        return cache.elements(
            rows, [&](int) { return std::make_shared<Element>(tree); }, configure);
    });
    tree.show();

    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    process.start(python, {"-u", "-c", reader});
    EXPECT_EQ(outputOf(process), R"(Files|1 shown|enabled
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
