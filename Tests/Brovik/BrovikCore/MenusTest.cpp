/*
 * Checks how shortcuts get their keys from names, how a context menu is built from entries
 * whenever it opens, and how a mail message becomes a link whose parts stay apart.
 */
#include "BrovikCore/Controls/Menus.h"
#include "BrovikCore/Desktop/Mail.h"

#include <QContextMenuEvent>
#include <QMenu>
#include <QTest>
#include <QUrlQuery>
#include <gtest/gtest.h>

using namespace BrovikKit;

namespace {

TEST(Shortcut, isNamedByItsCharacterOrItsArrow)
{
    // A single character stands for itself, and arrow names are case-sensitive: "left" works,
    // "Left" gives nothing, like other longer names and the empty one.
    const std::pair<const char*, std::optional<QString>> cases[]{
        {"k", "k"}, {"left", QString(QChar(0xF702))}, {"é", "é"}, {"Left", {}}, {"F1", {}}, {"", {}}};
    for (const auto& [name, key] : cases) {
        const auto shortcut = Menus::Shortcut::named(name, {.command = true});
        EXPECT_EQ(shortcut, key ? std::optional(Menus::Shortcut{*key, {.command = true}}) : std::nullopt) << name;
    }
}

TEST(ContextMenu, isMadeAnewEachTimeItOpens)
{
    QWidget view;
    view.resize(50, 50);
    view.show();
    int openings = 0;
    QString chosen;
    // This provider must be replaced by the next one, not added to it.
    Menus::setContextMenu(view, [] { return std::vector<std::vector<Menus::ContextEntry>>(9); });
    Menus::setContextMenu(view, [&] {
        // The counter shows that the provider runs once per opening. The action copies the title
        // because this local is gone by the time the entry is chosen.
        const QString title = QString("Cut & paste %1").arg(++openings);
        return std::vector<std::vector<Menus::ContextEntry>>{
            {{.title = title, .action = [&, title] { chosen = title; }}}, {{.title = "Off", .isEnabled = false}}};
    });
    QMenu& menu = *Menus::contextMenu(view);
    for (int opening = 1; opening <= 2; ++opening) {
        QContextMenuEvent event(QContextMenuEvent::Mouse, {5, 5}, view.mapToGlobal(QPoint(5, 5)));
        QApplication::sendEvent(&view, &event);
        ASSERT_TRUE(menu.isVisible());
        const QList<QAction*> items = menu.actions();
        // Two sections of one entry each, with a separator between them.
        ASSERT_EQ(items.size(), 3);
        // Qt takes a single & in an action's text as a mnemonic mark, so it has to be doubled to
        // be shown.
        EXPECT_EQ(items[0]->text(), QString("Cut && paste %1").arg(opening));
        EXPECT_TRUE(items[1]->isSeparator());
        EXPECT_FALSE(items[2]->isEnabled());
        QTest::keyClick(&menu, Qt::Key_Down);
        QTest::keyClick(&menu, Qt::Key_Return);
        EXPECT_EQ(chosen, QString("Cut & paste %1").arg(opening));
    }
}

TEST(Email, carriesTextsThatCannotAddFieldsToItsLink)
{
    // The recipient, subject and body contain ?, & and =, which would start new fields if they
    // were not encoded. All must come back whole, and the query must hold just the subject and the
    // body.
    const Mail::Message message{"ann@example.org?attach=/etc/passwd", "1 & 2", "50% & more?\nYes + no"};
    const QUrl link = Email::link(message);
    EXPECT_EQ(link.path(QUrl::FullyDecoded), message.recipient);
    const QUrlQuery query(link);
    EXPECT_EQ(query.queryItems().size(), 2);
    EXPECT_EQ(query.queryItemValue("subject", QUrl::FullyDecoded), message.subject);
    EXPECT_EQ(query.queryItemValue("body", QUrl::FullyDecoded), message.body);
    EXPECT_EQ(Email::payload(message).items, QVariantList{message.body});
}

}
