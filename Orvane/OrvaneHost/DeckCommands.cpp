/*
 * Builds the menu bar of a deck window and ties its items to the window, the deck and the program.
 * Most items go through add, which also registers them with the window; the Edit items are built
 * apart, since they act on whichever text field has the focus. Items that need a deck are disabled
 * or left out when there is none, and their handlers rely on that instead of testing the pointer.
 * Check marks and the state of the Edit items are brought up to date as their menu opens.
 */
#include "OrvaneHost/DeckCommands.h"

#include "OrvaneHost/About/AboutWindow.h"
#include "OrvaneHost/DeckController.h"
#include "Views/FilePanels.h"
#include "Views/Windows.h"

#include <QApplication>
#include <QKeyEvent>
#include <QMenu>

namespace Orvane {

namespace {

/// What acts on the text with the keyboard, under the names that all of Qt's text fields share.
void addEditing(QMenu& menu, QWidget& window)
{
    // An entry without a title stands for a separator.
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
        // With this context the shortcut counts only while the menu itself has the focus, so it
        // does not take the key from the text field.
        action->setShortcutContext(Qt::WidgetShortcut);
        // Looks for the field anew at each call: once when the menu opens, to enable the item, and
        // again when it is triggered, as the focus may have moved. A widget qualifies if its
        // meta-object has the method, for example "undo()", so no list of field classes is needed.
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

// The handlers hold their own copies of requests, so the caller's object need not outlive the
// constructor. The window and the deck are kept by reference and pointer and must outlive the menu
// bar's use of them.
DeckCommands::DeckCommands(QWidget& window, DeckController* deck, const ProgramRequests& requests)
    : QMenuBar(&window)
    , m_window(window)
    , m_deck(deck)
{
    QMenu& program = *addMenu(QStringLiteral("&Orvane"));
    add(program, QStringLiteral("&About Orvane"), {}, [requests] { AboutWindow::open(AboutRequest::about, requests); });
    add(program, QStringLiteral("Wrenlow's &Room"), {},
        [requests] { AboutWindow::open(AboutRequest::room, requests); });
    program.addSeparator();
    // The program ends after its last window, and after an export that is still running.
    add(program, QStringLiteral("&Quit Orvane"), QKeySequence(Qt::CTRL | Qt::Key_Q), QApplication::closeAllWindows);

    QMenu& file = *addMenu(QStringLiteral("&File"));
    add(file, QStringLiteral("&New Window"), QKeySequence::New, requests.newWindow);
    add(file, QStringLiteral("&Close Window"), QKeySequence::Close, [&window] { window.close(); });
    file.addSeparator();
    addExports(file);

    addEditing(*addMenu(QStringLiteral("&Edit")), window);
    addViewItems(*addMenu(QStringLiteral("&View")));
}

/// The window has the action too, so that its shortcut works while the menus are hidden.
QAction& DeckCommands::add(QMenu& menu, const QString& title, const QKeySequence& shortcut, std::function<void()> act)
{
    QAction* const action = menu.addAction(title);
    action->setShortcut(shortcut);
    connect(action, &QAction::triggered, this, std::move(act));
    m_window.addAction(action);
    return *action;
}

bool DeckCommands::isForPresenter() const
{
    // False without a deck as well, so whatever depends on this also has a deck.
    return m_deck && m_deck->mode() == PresentationMode::presenter;
}

void DeckCommands::addExports(QMenu& menu)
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
    // The order of the entries matters: the loop stops at the first one with notes, so the export
    // of the slides alone must come first. An audience window, or one without a deck, gets just
    // that item.
    for (const auto& item : items) {
        if (item.kind != DeckPDF::Kind::slides && !isForPresenter())
            break; // the notes are the presenter's
        // Copies the entry, because the table is gone by the time the item is triggered.
        const auto exportPDF = [this, item] {
            // Tested before the file dialog opens, so that nobody picks a place for an export that
            // would not start.
            if (m_deck->state().pdfExport.isBusy())
                return;
            const QString path = Platform::askWhereToSave(&m_window, QStringLiteral("Export to PDF"),
                QLatin1String(item.fileName), {QStringLiteral("PDF document"), {QStringLiteral("pdf")}});
            // An empty path means that no file was chosen.
            if (!path.isEmpty())
                m_deck->exportPDF(item.kind, path);
        };
        // A disabled action ignores its shortcut too, which keeps the handler from running with a
        // null deck. The titles are read as UTF-8 because the ellipsis does not exist in Latin-1.
        add(menu, QString::fromUtf8(item.title), item.shortcut, exportPDF).setEnabled(m_deck);
    }
}

void DeckCommands::addViewItems(QMenu& menu)
{
    QAction& subtitles = add(menu, QStringLiteral("Show &Subtitles"), QKeySequence(Qt::CTRL | Qt::ALT | Qt::Key_S),
        [this] { m_deck->toggleSubtitles(); });
    subtitles.setCheckable(true);
    // The handler uses the deck without a test; this line is what guarantees one.
    subtitles.setEnabled(isForPresenter());
    subtitles.setToolTip(QStringLiteral("Shows the sentence being read aloud as a caption on the slide"));
    menu.setToolTipsVisible(true);

    QAction& fullScreen = add(menu, QStringLiteral("&Full Screen"), QKeySequence(Qt::Key_F11),
        [this] { Platform::setFullScreen(m_window, !m_window.isFullScreen()); });
    fullScreen.setCheckable(true);
    fullScreen.setEnabled(m_deck);

    // Both states can change by other ways than these items, so the marks are read from the deck
    // and the window each time. setChecked does not emit triggered, so setting a mark toggles
    // nothing.
    connect(&menu, &QMenu::aboutToShow, this, [&, this] {
        subtitles.setChecked(m_deck && m_deck->state().subtitlesOn);
        fullScreen.setChecked(m_window.isFullScreen());
    });
}

/// Qt leaves the keyboard here after a lone Alt, and after a menu was left with Escape. Another Escape gives it back.
void DeckCommands::focusInEvent(QFocusEvent* event)
{
    QMenuBar::focusInEvent(event);
    // Waits until the current event is done, so that a menu opened by it already counts as a
    // popup; in that case the bar keeps the focus. With the bar as context, the call is dropped if
    // the bar is destroyed first.
    QTimer::singleShot(0, this, [this] {
        QKeyEvent escape(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
        if (hasFocus() && !QApplication::activePopupWidget())
            keyPressEvent(&escape);
    });
}

}
