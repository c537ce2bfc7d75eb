#include "BrovikCore/Controls/Native.h"
#include "BrovikCore/Controls/Tooltips.h"
#include "BrovikCore/Desktop/Application.h"
#include "BrovikCore/Views/ViewFactory.h"

#include <QDialog>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPushButton>
#include <QScrollArea>
#include <QScrollBar>
#include <QSlider>
#include <QTest>
#include <gtest/gtest.h>

using namespace BrovikKit;

namespace {

TEST(Native, aButtonOpensItsMenuOnAPlainPress)
{
    QPushButton button("Add");
    button.show();
    EXPECT_FALSE(Native::opensOnPress(button));
    Native::setContextMenu(
        button, [] { return std::vector<std::vector<Menus::ContextEntry>>{{{.title = "Row"}}}; }, true);
    QTest::mousePress(&button, Qt::LeftButton);
    QMenu* const menu = Menus::contextMenu(button);
    ASSERT_TRUE(menu->isVisible());
    EXPECT_EQ(menu->pos(), button.mapToGlobal(QPoint(0, button.height())));
    menu->close();
    EXPECT_FALSE(button.isDown());
}

TEST(Native, slidersHaveAnyRange)
{
    QSlider slider;
    Native::configureRange(slider, -1, 1, 0.5);
    EXPECT_DOUBLE_EQ(Native::value(slider), 0.5);
    Native::setValue(slider, 7);
    EXPECT_DOUBLE_EQ(Native::value(slider), 1);
}

TEST(Native, aDocumentIsAsWideAsItsScrollAreaAndAsHighAsItHasToBe)
{
    const auto area = Views::Factory::scrollView();
    area->resize(200, 100);
    auto* const text = new QLabel(QString("word ").repeated(200));
    text->setWordWrap(true);
    Native::setDocument(*area, text);
    area->show();
    EXPECT_EQ(text->width(), area->viewport()->width());
    EXPECT_GT(text->height(), 200);
    EXPECT_GT(area->verticalScrollBar()->maximum(), 100);
    text->setText("word");
    EXPECT_TRUE(QTest::qWaitFor([&] { return text->height() < 50; }));
    EXPECT_EQ(text->mapTo(area.get(), QPoint()), QPoint());
}

TEST(Questions, areAnsweredOnce)
{
    QWidget window;
    QStringList answers;
    const auto take = [&](std::optional<QString> answer) { answers << (answer ? "'" + *answer + "'" : "none"); };
    const Native::TextQuestion name{{"Name?", "", "Rename", "Cancel"}, "", "old"};
    Native::promptForText(window, name, take);
    EXPECT_EQ(answers, QStringList{"none"}) << "it is in no window";
    window.show();
    for (const auto key : {Qt::Key_Return, Qt::Key_Escape}) {
        Native::promptForText(window, name, take);
        QLineEdit* const field = window.findChild<QLineEdit*>();
        field->clear();
        QTest::keyClick(field, key);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    EXPECT_EQ(answers, (QStringList{"none", "''", "none"}));

    QList<bool> confirmed;
    const Native::Question question{"Delete?", "", "Delete", "Keep"};
    for (const auto key : {Qt::Key_Return, Qt::Key_Escape}) {
        Native::confirm(window, question, [&](bool answer) { confirmed << answer; });
        QTest::keyClick(window.findChild<QDialog*>(), key);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    EXPECT_EQ(confirmed, (QList{true, false}));
}

TEST(Tooltips, leaveOutWhatIsNotThere)
{
    using namespace Tooltips;
    using enum Layout::Direction;
    EXPECT_EQ(Formatter::withShortcut("Save", "⌘S"), "Save (⌘S)");
    EXPECT_EQ(Formatter::withShortcut("Save", ""), "Save");
    EXPECT_EQ(Formatter::withCount("Changes", 3), "Changes (3)");
    EXPECT_EQ(Formatter::withCount("Changes", 0), "Changes");
    EXPECT_EQ(Formatter::navigationHint("Back", "Forward", leftToRight), "← Back | Forward →");
    EXPECT_EQ(Formatter::navigationHint("Back", "Forward", rightToLeft), "← Forward | Back →");
    EXPECT_EQ(resolved(Position::leading, rightToLeft), Position::trailing);
    EXPECT_EQ(resolved(Position::above, rightToLeft), Position::above);
}

TEST(Application, hasColoursForLightAndDark)
{
    using Studio::Palette;
    EXPECT_FALSE(isDark(Native::Application::palette(Palette::light)));
    EXPECT_TRUE(isDark(Native::Application::palette(Palette::darkContrast)));
}

}
