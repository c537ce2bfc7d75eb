/*
 * Builds the About window as one fixed column of icon, version, story, links and a button to the
 * room. The constructor fills the column from the helpers above it and only then fixes the height,
 * because the height comes from the finished contents. `open` keeps one window for each kind of
 * request and, for the room, goes on to `showRoom`, which reuses the sheet while it is visible.
 * Both hold their windows by `QPointer`, so a deleted one reads as null and is made anew.
 */
#include "OrvaneHost/About/AboutWindow.h"

#include "Core/Bundle.h"
#include "OrvaneHost/About/ApplicationIcon.h"
#include "OrvaneHost/Tidying.h"
#include "OrvaneModel/Talk/StoryDeck.h"
#include "Views/Windows.h"
#include "WrenlowsRoomModel/Owner.h"
#include "WrenlowsRoomViewer/RoomSheet.h"

#include <QApplication>
#include <QBoxLayout>
#include <QDialog>
#include <QLabel>
#include <QPushButton>
#include <QUrl>
#include <map>

namespace Orvane {

namespace {

constexpr int windowWidth = 420;
constexpr int inset = 24;
constexpr int textSize = 13;

/// The blog, and the post in it. Those without a valid address are left out.
QList<std::pair<QString, QUrl>> links()
{
    using namespace WrenlowsRoomModel::Owner;
    // Both entries are returned even when an address is invalid; the constructor tests `isValid()`
    // before it adds a link.
    return {
        {QStringLiteral("The author's blog: %1 (a stand-in)").arg(blogHost), QUrl(blogAddress)},
        {"The post behind the talk", QUrl(postAddress)},
    };
}

QStringList paragraphs()
{
    return {
        QStringLiteral(
            "Orvane is the talk \"%1\" as an app. Every slide is a tree of Core Animation layers, drawn with "
            "Core Graphics, Core Text and Core Image, and hosted in a SwiftUI view.")
            .arg(StoryDeck::talkTitle),
        "It tells the history of Apple's interface, from QuickDraw to SwiftUI, with the code, the measurements and the "
        "sources behind each claim.",
        "It is free, and not for sale. The pictures of historic software in it belong to their makers; they are shown "
        "to explain the history.",
    };
}

QBoxLayout* addColumn(QBoxLayout& column, int spacing)
{
    // It is made without a parent, for `addLayout` hands it over to `column`.
    auto* const inner = new QVBoxLayout;
    inner->setSpacing(spacing);
    column.addLayout(inner);
    return inner;
}

QFont textFont(int pixels, QFont::Weight weight = QFont::Normal)
{
    // The -1 leaves the point size at its default, and the pixel size then replaces it.
    QFont font("Inter", -1, weight);
    font.setPixelSize(pixels);
    return font;
}

/// It looks like a link.
QPushButton* addRoomButton(QBoxLayout& column)
{
    auto* const button = new QPushButton("Wrenlow's Room");
    button->setObjectName("about-room");
    button->setFont(textFont(textSize));
    button->setCursor(Qt::PointingHandCursor);
    button->setStyleSheet("QPushButton { border: none; outline: none; color: palette(link) }"
                          "QPushButton:focus, QPushButton:hover { text-decoration: underline }");
    button->setToolTip("Open Wrenlow's Room: an animated room of what the author builds and believes. Touch a part of "
                       "it to see its detail.");
    column.addWidget(button, 0, Qt::AlignHCenter);
    return button;
}

QLabel* addText(QBoxLayout& column, const QString& text, int pixels, QFont::Weight weight = QFont::Normal)
{
    auto* const label = new QLabel(text);
    label->setFont(textFont(pixels, weight));
    label->setAlignment(Qt::AlignHCenter);
    label->setWordWrap(true);
    // That is 420 - 48 - 16 = 356 pixels. A wrapped text has no height until its width is known,
    // so the height is asked for this width and both are fixed; the window's own height relies on
    // it.
    const int room = windowWidth - 2 * inset - 2 * 8;
    label->setFixedSize(room, label->heightForWidth(room));
    column.addWidget(label, 0, Qt::AlignHCenter);
    return label;
}

void addLink(QBoxLayout& column, const QString& title, const QUrl& address)
{
    // The label reads this as rich text. Escaping keeps signs such as & and < in the title
    // literal, and the full encoding turns a quotation mark in the address into %22, so it can't
    // end the attribute.
    QLabel* const link = addText(column,
        QStringLiteral("<a href=\"%1\" style=\"text-decoration: none\">%2</a>")
            .arg(address.toString(QUrl::FullyEncoded), title.toHtmlEscaped()),
        textSize);
    link->setTextInteractionFlags(Qt::LinksAccessibleByMouse | Qt::LinksAccessibleByKeyboard);
    link->setOpenExternalLinks(true);
}

}

AboutWindow::AboutWindow(const ProgramRequests& requests)
{
    setWindowTitle("About Orvane");
    setFixedWidth(windowWidth);
    QVBoxLayout& column = *new QVBoxLayout(this);
    column.setContentsMargins(inset, inset, inset, inset);
    column.setSpacing(12);
    column.setMenuBar(new DeckCommands(*this, nullptr, requests));

    auto* const icon = new QLabel;
    icon->setPixmap(applicationIcon().pixmap(QSize(96, 96), devicePixelRatioF()));
    column.addWidget(icon, 0, Qt::AlignHCenter);
    addText(column, "Orvane", 26, QFont::Bold);
    addText(column, versionLine(Platform::bundleInformation()), textSize)->setForegroundRole(QPalette::PlaceholderText);

    QBoxLayout& story = *addColumn(column, 8);
    for (const QString& paragraph : paragraphs())
        addText(story, paragraph, textSize);

    QBoxLayout& pages = *addColumn(column, 6);
    for (const auto& [title, address] : links()) {
        if (address.isValid())
            addLink(pages, title, address);
    }
    connect(addRoomButton(column), &QPushButton::clicked, this, &AboutWindow::showRoom);
    // This must follow the last addition to the column. Unlike `sizeHint`, `totalSizeHint` counts
    // the menu bar as well.
    setFixedHeight(column.totalSizeHint().height());
    Platform::closeOnEscape(*this);
}

void AboutWindow::open(AboutRequest request, const ProgramRequests& requests)
{
    // The plain window and the one for the room are separate entries, so both can be open at once.
    // Closing a window deletes it, which clears its pointer here, and the next request makes a new
    // one.
    static std::map<AboutRequest, QPointer<AboutWindow>> windows;
    QPointer<AboutWindow>& window = windows[request];
    if (!window) {
        // `requests` counts only here; a window that is already open keeps those it was made with.
        window = new AboutWindow(requests);
        window->setAttribute(Qt::WA_DeleteOnClose);
    }
    window->show();
    window->raise();
    window->activateWindow();
    // This also runs for a window that was open before, so asking for the room again brings back a
    // sheet that has been closed.
    if (request == AboutRequest::room)
        window->showRoom();
}

void AboutWindow::showRoom()
{
    if (!m_room || !m_room->isVisible()) {
        m_room = WrenlowsRoomViewer::roomSheet(*this, {}, VireruzuDaduRuvodu::PortraitStyle::fineline);
        // The receiver is the application and not this window, so the tidying still happens when
        // the window goes together with its sheet.
        connect(m_room, &QObject::destroyed, qApp, tidyUp, Qt::QueuedConnection); // by then its scene has gone too
    }
    m_room->raise();
    m_room->activateWindow();
}

QString AboutWindow::versionLine(const QVariantMap& information)
{
    const auto text = [&](const char* key) {
        // A missing key gives an invalid variant, which is no string and so counts as empty, like
        // a value of another type.
        const QVariant value = information[key];
        return value.typeId() == QMetaType::QString ? value.toString() : QString();
    };
    const QString version = text("CFBundleShortVersionString");
    const QString build = text("CFBundleVersion");
    // With a build of 34 alone the line is "Build 34", with a version of 1.2 alone "Version 1.2",
    // and with neither it is empty.
    if (version.isEmpty())
        return build.isEmpty() ? QString() : "Build " + build;
    return "Version " + version + (build.isEmpty() ? QString() : " (" + build + ")");
}

}
