/*
 * Checks which accessibility events a screen reader really hears from a rows view. A script
 * outside the view presses a button; each press moves the caret or joins two rows, and then
 * renames the window. The script prints the text events until it hears the new name, and the
 * printed list is compared with the expected one.
 */
#include "RowsOnTrial.h"

#include "Brovik/BrovikCore/OwnDesktop.h"

#include <QPushButton>

using namespace BrovikKit::Rows;

namespace {

/// Presses the button for each step, and prints what it hears until the window has another name.
constexpr const char* reader = R"(
rows, button = window("Rows")
rows.queryText().getText(0, -1)

def hear(event):
    if event.type.startswith("object:text"):
        print(event.type, event.detail1, event.detail2)
    else:
        pyatspi.Registry.stop()

for event in "text-changed", "text-caret-moved", "property-change:accessible-name":
    pyatspi.Registry.registerEventListener(hear, "object:" + event)
for step in "down", "down", "join":
    print(step)
    GLib.idle_add(lambda: button.queryAction().doAction(0) and False)
    pyatspi.Registry.start()
)";

TEST(ScreenReader, hearsTheCaretMoveWhileRowsScrollAndNoMoreTextThanHasChanged)
{
    // Without such a desktop the body hands over to runTest and does nothing else here.
    if (!OwnDesktop::isThere())
        return OwnDesktop::runTest();

    const auto source = std::make_shared<SourceOnTrial>();
    // Three digits and a line break make four characters a row, so row r begins at 4 * r in a text
    // that starts with row 0.
    for (int row = 100; row < 200; ++row)
        source->texts.append(QString::number(row));
    source->count = source->texts.size();
    QWidget window;
    window.setAccessibleName("Rows");
    View view(&window);
    // Only three rows high, so that moving the caret down has to scroll.
    view.setFrameSize({200, int(3 * view.rowHeight())});
    view.setSource(source);
    view.placeCaret(Position{32, 1});

    QPushButton button(&window);
    int step = 0;
    // Lives outside the handler, which returns before the task is due.
    Platform::TaskHolder ending;
    QObject::connect(&button, &QPushButton::clicked, [&] {
        if (++step < 3) {
            view.moveByRows(1, false);
        } else {
            const QString next = source->texts.takeAt(35);
            source->texts[34] += next;
            // Keeps count equal to the number of texts before the reload; otherwise the last row
            // would wrap round to the first text.
            --source->count;
            view.reloadData();
        }
        // Renames only after the handler is done, so the text events come before the name that
        // ends the script's wait. The step makes each name a new one.
        ending = Platform::after(0, [&] { window.setAccessibleName(QString::number(step)); });
    });
    window.show();

    // With the second step the rows above 32 leave the text; with the third, one more comes in at its end.
    EXPECT_EQ(OwnDesktop::read(reader), R"(down
object:text-caret-moved 133 0
down
object:text-changed:delete 0 128
object:text-caret-moved 9 0
join
object:text-changed:insert 127 4
object:text-changed:delete 11 1
)");
}

}
