#include "OrvaneHost/DeckCommands.h"

#include "OrvaneHost/About/AboutWindow.h"
#include "Views/FilePanels.h"
#include "Views/Windows.h"

#include <QApplication>
#include <QMenu>

namespace Orvane {

namespace {

struct Commands {
    DeckWindow& window;

    /// The window owns the action, so that its shortcut works while the menus are hidden.
    QAction* add(QMenu& menu, const QString& title, const QKeySequence& shortcut, std::function<void()> act) const
    {
        QAction* const action = menu.addAction(title);
        action->setShortcut(shortcut);
        QObject::connect(action, &QAction::triggered, &window, std::move(act));
        window.addAction(action);
        return action;
    }
};

void addExports(const Commands& commands, QMenu& menu)
{
    const struct {
        const char* title;
        QKeySequence shortcut;
        DeckPDF::Kind kind;
        const char* fileName;
    } items[]{
        {"&Export Slides to PDF…", QKeySequence(Qt::CTRL | Qt::Key_E), DeckPDF::Kind::slides, "Orvane slides.pdf"},
        {"Export Slides with &Notes to PDF…", QKeySequence(Qt::CTRL | Qt::SHIFT | Qt::Key_E), DeckPDF::Kind::notes,
            "Orvane notes.pdf"},
        {"Export Slides with Notes and &Sources to PDF…", QKeySequence(Qt::CTRL | Qt::ALT | Qt::Key_E),
            DeckPDF::Kind::notesWithSources, "Orvane notes with sources.pdf"},
    };
    DeckWindow& window = commands.window;
    for (const auto& item : items) {
        if (item.kind != DeckPDF::Kind::slides && window.host().controller().mode() != PresentationMode::presenter)
            break; // the notes are the presenter's
        commands.add(menu, QString::fromUtf8(item.title), item.shortcut, [&window, item] {
            DeckController& controller = window.host().controller();
            if (controller.state().pdfExport.isBusy())
                return;
            const QString path = Platform::askWhereToSave(&window, QStringLiteral("Export to PDF"),
                QLatin1String(item.fileName), {QStringLiteral("PDF document"), {QStringLiteral("pdf")}});
            if (!path.isEmpty())
                controller.exportPDF(item.kind, path);
        });
    }
}

/// What acts on the text with the keyboard, under the names that all of Qt's text fields share.
void addEditing(QMenu& menu, DeckWindow& window)
{
    const struct {
        const char* title;
        QKeySequence::StandardKey shortcut;
        const char* operation;
    } items[]{
        {"&Undo", QKeySequence::Undo, "undo"},
        {"&Redo", QKeySequence::Redo, "redo"},
        {nullptr},
        {"Cu&t", QKeySequence::Cut, "cut"},
        {"&Copy", QKeySequence::Copy, "copy"},
        {"&Paste", QKeySequence::Paste, "paste"},
        {nullptr},
        {"Select &All", QKeySequence::SelectAll, "selectAll"},
    };
    for (const auto& [title, shortcut, operation] : items) {
        if (!title) {
            menu.addSeparator();
            continue;
        }
        // The field itself knows the shortcut; here it only shows.
        QAction* const action = menu.addAction(QLatin1String(title));
        action->setShortcut(shortcut);
        action->setShortcutContext(Qt::WidgetShortcut);
        const auto field = [&window, operation]() -> QWidget* {
            QWidget* const focused = window.focusWidget();
            const bool canDo
                = focused && focused->metaObject()->indexOfMethod(QByteArray(operation).append("()").constData()) >= 0;
            return canDo ? focused : nullptr;
        };
        QObject::connect(&menu, &QMenu::aboutToShow, action, [=] { action->setEnabled(field()); });
        QObject::connect(action, &QAction::triggered, action, [=] {
            if (QWidget* const focused = field())
                QMetaObject::invokeMethod(focused, operation);
        });
    }
}

}

void addDeckCommands(QMenuBar& menus, DeckWindow& window, const DeckWindow::Requests& requests)
{
    const Commands commands{window};

    QMenu& program = *menus.addMenu(QStringLiteral("&Orvane"));
    commands.add(program, QStringLiteral("&About Orvane"), {}, [] { AboutWindow::open(); });
    program.addSeparator();
    commands.add(program, QStringLiteral("&Quit Orvane"), QKeySequence(Qt::CTRL | Qt::Key_Q), [] { qApp->quit(); });

    QMenu& file = *menus.addMenu(QStringLiteral("&File"));
    commands.add(file, QStringLiteral("&New Window"), QKeySequence::New, requests.newWindow);
    commands.add(file, QStringLiteral("&Close Window"), QKeySequence::Close, [&window] { window.close(); });
    file.addSeparator();
    addExports(commands, file);

    addEditing(*menus.addMenu(QStringLiteral("&Edit")), window);

    QMenu& view = *menus.addMenu(QStringLiteral("&View"));
    QAction& fullScreen = *commands.add(view, QStringLiteral("&Full Screen"), QKeySequence(Qt::Key_F11),
        [&window] { Platform::setFullScreen(window, !window.isFullScreen()); });
    fullScreen.setCheckable(true);
    QObject::connect(&view, &QMenu::aboutToShow, &window, [&] { fullScreen.setChecked(window.isFullScreen()); });
}

}
