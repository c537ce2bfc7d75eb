/*
 * Makes a PDF of the session's notes and hands it on, to a path the user picks or as a copy for a
 * viewer, an e-mail or the clipboard. Both ways go through makeDocument, so pending text is
 * written first. File errors end here, in the status for saving and in a message box for sharing.
 */
#include "OrvaneHost/MyNotes/MyNotesExport.h"

#include "Core/Files.h"
#include "Views/FilePanels.h"
#include "Views/Symbol.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QFileInfo>
#include <QGuiApplication>
#include <QMenu>
#include <QMessageBox>
#include <QMimeData>
#include <QProcess>
#include <QScopeGuard>
#include <QUrl>

namespace Orvane::MyNotesExport {

namespace {

const char documentName[] = "My notes.pdf";

/// Drawing slides takes a while.
QString makeDocument(MyNotesSession& notes)
{
    QGuiApplication::setOverrideCursor(Qt::WaitCursor);
    // Override cursors stack up, so this one must also be taken back when makeDocument throws.
    const auto back = qScopeGuard([] { QGuiApplication::restoreOverrideCursor(); });
    return notes.makeDocument();
}

/// A copy that others may keep or change.
QString makeCopy(MyNotesSession& notes)
{
    const QString copy = Platform::cachesFolder() + u'/' + documentName;
    // Comes before the copy is touched: if it throws, an earlier copy stays as it was.
    const QString document = makeDocument(notes);
    Platform::makeFolder(Platform::cachesFolder());
    Platform::writeFile(copy, Platform::readFile(document));
    return copy;
}

bool openInViewer(const QString& path)
{
    return QDesktopServices::openUrl(QUrl::fromLocalFile(path));
}

bool sendByMail(const QString& path)
{
    // True means that the program started, not that a mail was sent.
    return QProcess::startDetached("xdg-email", {"--attach", path});
}

bool copyToClipboard(const QString& path)
{
    auto* const data = new QMimeData;
    data->setUrls({QUrl::fromLocalFile(path)});
    // The clipboard takes ownership of the data. It holds the file's address and not its bytes, so
    // the copy has to stay in place.
    QGuiApplication::clipboard()->setMimeData(data);
    return true;
}

}

void saveAsPDF(MyNotesSession& notes, QWidget* parent)
{
    try {
        const QString document = makeDocument(notes);
        const QString path = Platform::askWhereToSave(
            parent, "Save my notes", documentName, {.name = "PDF document", .extensions = {"pdf"}});
        // No path was chosen; nothing is written.
        if (path.isEmpty())
            return;
        Platform::writeFile(path, Platform::readFile(document));
        notes.showSaved("Saved " + QFileInfo(path).fileName());
    } catch (const Platform::FileError& error) {
        notes.setStatus("Could not save the PDF: " + error.sentence());
    }
}

QMenu* makeShareMenu(MyNotesSession& notes, QWidget* parent)
{
    auto* const menu = new QMenu(parent);
    menu->addAction(Platform::symbolIcon("doc.richtext"), documentName)->setEnabled(false);
    menu->addSeparator();
    const auto add = [&](const QString& words, bool (*share)(const QString&)) {
        // With `parent` as context the connection ends with it. The session is held by reference
        // and must outlive the menu.
        menu->addAction(words, parent, [&notes, parent, share] {
            // Stands for an action that answers false; a file error replaces it with its own
            // sentence.
            QString trouble = "No program for it was found.";
            try {
                if (share(makeCopy(notes)))
                    return;
            } catch (const Platform::FileError& error) {
                trouble = error.sentence();
            }
            QMessageBox::warning(parent, documentName, "The notes could not be shared. " + trouble);
        });
    };
    add("Open in the PDF Viewer", openInViewer);
    add("Send by E-Mail…", sendByMail);
    add("Copy the File", copyToClipboard);
    return menu;
}

}
