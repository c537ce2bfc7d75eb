#include "OrvaneHost/About/AboutWindow.h"

#include "Core/Bundle.h"
#include "OrvaneHost/About/ApplicationIcon.h"
#include "OrvaneModel/Talk/StoryDeck.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPointer>
#include <QShortcut>

namespace Orvane {

namespace {

constexpr int windowWidth = 420;
constexpr int inset = 24;
constexpr int textSize = 13;

/// Pages on the web. Those without an address are left out.
constexpr struct {
    const char* title;
    const char* address;
} links[]{
    {"The author's blog", ""},
    {"The post behind the talk", ""},
};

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
    auto* const inner = new QVBoxLayout;
    inner->setSpacing(spacing);
    column.addLayout(inner);
    return inner;
}

QLabel* addText(QBoxLayout& column, const QString& text, int pixels, QFont::Weight weight = QFont::Normal)
{
    auto* const label = new QLabel(text);
    QFont font("Inter", -1, weight);
    font.setPixelSize(pixels);
    label->setFont(font);
    label->setAlignment(Qt::AlignHCenter);
    label->setWordWrap(true);
    const int room = windowWidth - 2 * inset - 2 * 8;
    label->setFixedSize(room, label->heightForWidth(room));
    column.addWidget(label, 0, Qt::AlignHCenter);
    return label;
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

    for (const auto& [title, address] : links) {
        if (*address)
            addText(column, QStringLiteral("<a href=\"%1\">%2</a>").arg(address, title), textSize)
                ->setOpenExternalLinks(true);
    }
    setFixedHeight(column.totalSizeHint().height());
    new QShortcut(Qt::Key_Escape, this, [this] { close(); });
}

void AboutWindow::open(const ProgramRequests& requests)
{
    static QPointer<AboutWindow> window;
    if (!window) {
        window = new AboutWindow(requests);
        window->setAttribute(Qt::WA_DeleteOnClose);
    }
    window->show();
    window->raise();
    window->activateWindow();
}

QString AboutWindow::versionLine(const QVariantMap& information)
{
    const auto text = [&](const char* key) {
        const QVariant value = information[key];
        return value.typeId() == QMetaType::QString ? value.toString() : QString();
    };
    const QString version = text("CFBundleShortVersionString");
    const QString build = text("CFBundleVersion");
    if (version.isEmpty())
        return build.isEmpty() ? QString() : "Build " + build;
    return "Version " + version + (build.isEmpty() ? QString() : " (" + build + ")");
}

}
