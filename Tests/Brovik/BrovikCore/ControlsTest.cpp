/*
 * Checks controls and helpers that turn input into meaning: a choice button and a command field
 * report through callbacks, shortcut matchers classify key presses, and a vector icon is drawn
 * into a picture whose pixels are read back.
 */
#include "BrovikCore/Controls/ChoiceButton.h"
#include "BrovikCore/Controls/CommandField.h"
#include "BrovikCore/Drawing/VectorIcon.h"
#include "BrovikCore/Input/Shortcuts.h"

#include <QKeyEvent>
#include <QTest>
#include <gtest/gtest.h>

using namespace BrovikKit;

namespace {

TEST(ChoiceButton, tellsOnlyWhatAPersonChooses)
{
    Controls::ChoiceButton button({"one", "two", "three"}, 5);
    QList<int> chosen;
    button.onChoose = [&](int index) { chosen << index; };
    EXPECT_EQ(button.selectedIndex(), -1);
    button.setSelectedIndex(1);
    EXPECT_EQ(button.currentText(), "two");
    // The key moves the choice from 1 to 2. Only 2 is reported, since the 1 was set by the
    // program.
    QTest::keyClick(&button, Qt::Key_Down);
    EXPECT_EQ(chosen, QList{2});
    // An index outside the list clears the choice instead of being clamped to the nearest entry.
    button.setSelectedIndex(-7);
    EXPECT_EQ(button.selectedIndex(), -1);
}

TEST(CommandField, turnsKeysIntoCommands)
{
    Controls::CommandField field("Command");
    QString heard;
    field.onChange = [&](const QString& text) { heard += text + " "; };
    field.onReturn = [&](bool withShift) { heard += withShift ? "shift-return " : "return "; };
    field.onCancel = [&] { heard += "cancel "; };
    QTest::keyClicks(&field, "ab");
    QTest::keyClick(&field, Qt::Key_Return);
    // The field asks this function about Shift, so the key click below needs no modifier to count
    // as shift-return.
    field.shiftIsDown = [] { return true; };
    QTest::keyClick(&field, Qt::Key_Return);
    QTest::keyClick(&field, Qt::Key_Escape);
    EXPECT_EQ(heard, "a ab return shift-return cancel ");

    using enum Controls::CommandField::Command;
    EXPECT_FALSE(field.handleCommand(insertNewlineIgnoringFieldEditor));
    // Even with nobody listening the newline counts as handled, or it would travel on to the
    // window.
    field.onReturn = {};
    EXPECT_TRUE(field.handleCommand(insertNewline)) << "it must not press the window's button";
}

TEST(Shortcuts, tellKeyPressesApart)
{
    using namespace Keyboard::Shortcuts;
    const struct {
        const char* name;
        bool (*matches)(const Platform::KeyPress&);
    } shortcuts[]{{"zoomIn", CanvasZoom::isZoomIn}, {"zoomOut", CanvasZoom::isZoomOut},
        {"fit", CanvasZoom::isZoomToFit}, {"delete", NodeOperations::isDelete}, {"save", FileOperations::isSave},
        {"saveAs", FileOperations::isSaveAs}, {"undo", EditOperations::isUndo}, {"redo", EditOperations::isRedo},
        {"copy", EditOperations::isCopy}};
    // Near misses are included: = without Alt means nothing, while Ctrl+Alt+C is still copy and
    // Ctrl+Delete still delete.
    const struct {
        int key;
        Qt::KeyboardModifiers modifiers;
        const char* meaning;
        quint32 scanCode = 0;
    } cases[]{
        {Qt::Key_Equal, Qt::AltModifier, "zoomIn"},
        {Qt::Key_Plus, Qt::AltModifier | Qt::ShiftModifier, "zoomIn"},
        {Qt::Key_Equal, {}, ""},
        {Qt::Key_Z, Qt::ShiftModifier, "fit"},
        {Qt::Key_Z, Qt::ShiftModifier | Qt::ControlModifier, "redo"},
        {Qt::Key_Z, Qt::ControlModifier, "undo"},
        {Qt::Key_S, Qt::ControlModifier, "save"},
        {Qt::Key_S, Qt::ControlModifier | Qt::ShiftModifier, "saveAs"},
        {Qt::Key_C, Qt::ControlModifier | Qt::AltModifier, "copy"},
        {Qt::Key_Backspace, {}, "delete", 22},
        {Qt::Key_Delete, Qt::ControlModifier, "delete", 119},
        {Qt::Key_Backslash, {}, "", 51},
    };
    for (const auto& [key, modifiers, meaning, scanCode] : cases) {
        const QKeyEvent event(QEvent::KeyPress, key, modifiers, scanCode, 0, 0);
        // The names of all matching shortcuts are joined, so a single expected name also proves
        // that no other shortcut claims the same press.
        QString found;
        for (const auto& [name, matches] : shortcuts)
            if (matches(*Platform::KeyPress::from(event)))
                found += name;
        EXPECT_EQ(found, meaning) << key;
    }
}

TEST(VectorIcon, fillsTheSquareInTheMiddle)
{
    // The 24-unit grid is fitted into 40x20 as a 20-pixel square from x 10 to 30. The shape covers
    // the left half of the grid, 12 / 24 * 20 = 10 pixels, so columns 10 to 19 are red and 9 and
    // 20 stay clear.
    const Icons::Vector icon{.grid = 24, .shapes = {{.isFilled = true, .path = CGPath::rect({0, 0, 12, 24})}}};
    const QImage picture = CGContext::picture({40, 20}, 1, [&](CGContext& context) {
        icon.draw(context, {0, 0, 40, 20}, CGColor::rgb(1, 0, 0));
    }).pixels();
    EXPECT_EQ(picture.pixelColor(9, 10).alpha(), 0);
    EXPECT_EQ(picture.pixelColor(10, 0), QColor(Qt::red));
    EXPECT_EQ(picture.pixelColor(19, 19), QColor(Qt::red));
    EXPECT_EQ(picture.pixelColor(20, 10).alpha(), 0);
}

}
