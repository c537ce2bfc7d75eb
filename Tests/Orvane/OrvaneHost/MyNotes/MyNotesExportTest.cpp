/*
 * Exports the notes as a person would, by way of the file panel and the share menu, and checks the
 * files and messages that come of it. Those dialogs block the call that opens them, so timers
 * started beforehand answer them from inside. Other programs are replaced: a script takes the
 * place of the mailer and a text browser that of the viewer. For failures a plain file stands
 * where a folder would have to be.
 */
#include "OrvaneHost/MyNotes/MyNotesExport.h"

#include "Core/Files.h"

#include <QAbstractButton>
#include <QApplication>
#include <QClipboard>
#include <QDesktopServices>
#include <QFileDialog>
#include <QLineEdit>
#include <QMenu>
#include <QMessageBox>
#include <QMimeData>
#include <QTemporaryDir>
#include <QTest>
#include <QTextBrowser>
#include <gtest/gtest.h>

using namespace Orvane;
using Platform::readFile, Platform::writeFile;

namespace {

// Members are destroyed from the last to the first, so the session ends while its store and the
// temporary folder are still there to write to.
struct MyNotesExportTest : ::testing::Test {
    QTemporaryDir folder;
    MyNotesStore store{folder.filePath("notes")};
    MyNotesSession notes{store, {{.id = "a", .title = "Alpha"}}, [](int, bool) { return std::vector<QByteArray>(); }};
    QWidget window;

    /// Answers the panel, and the question whether to replace a file; no name means no.
    void saveAs(const QString& path)
    {
        // The timer keeps firing, because a second question, whether to replace a file, can follow
        // the panel within the same call.
        QTimer person;
        person.callOnTimeout([&] {
            QWidget* const question = QApplication::activeModalWidget();
            if (auto* const panel = qobject_cast<QFileDialog*>(question)) {
                panel->findChild<QLineEdit*>()->setText(path); // `selectFile` leaves a name alone that has the keyboard
                // `done` is protected in QFileDialog, but public in QDialog.
                static_cast<QDialog*>(panel)->done(path.isEmpty() ? QDialog::Rejected : QDialog::Accepted);
            } else if (auto* const box = qobject_cast<QMessageBox*>(question)) {
                box->button(QMessageBox::Yes)->click();
            }
        });
        person.start(10);
        MyNotesExport::saveAsPDF(notes, &window);
    }
};

}

TEST_F(MyNotesExportTest, savesACopyWhereverItIsWanted)
{
    saveAs({});
    EXPECT_EQ(notes.status(), "");
    const QString other = folder.filePath("Talk.pdf");
    writeFile(other, "old");
    // Both files get replaced: one with foreign content, and the store's own document, where
    // source and target are the same and must not end up empty.
    for (const QString& path : {other, store.pdfPath()}) {
        saveAs(path);
        EXPECT_EQ(notes.status(), "Saved " + QFileInfo(path).fileName());
        EXPECT_TRUE(readFile(path).startsWith("%PDF"));
    }
    // "Talk.pdf" is a file by now, so nothing can be saved below it.
    saveAs(folder.filePath("Talk.pdf/My notes.pdf"));
    EXPECT_TRUE(notes.status().startsWith("Could not save the PDF: "));
}

TEST_F(MyNotesExportTest, sharesACopyWithOtherPrograms)
{
    // Writes its arguments with a "|" after each. The result gets its final name only when it is
    // complete, so the waiting test cannot read half of it.
    writeFile(
        folder.filePath("xdg-email"), "#!/bin/sh\nprintf '%s|' \"$@\" > \"$0.tmp\" && mv \"$0.tmp\" \"$0.got\"\n");
    QFile::setPermissions(folder.filePath("xdg-email"), QFile::ReadOwner | QFile::ExeOwner);
    const QByteArray path = qgetenv("PATH");
    // The temporary folder comes first, so this script is found before an installed one. The path
    // belongs to the whole process and is put back below.
    qputenv("PATH", folder.path().toUtf8() + ":" + path);
    QTextBrowser viewer;
    // Files that would open in the desktop's viewer now only set the browser's source, which tells
    // the test their address.
    QDesktopServices::setUrlHandler("file", &viewer, "setSource");

    notes.saveText("Hello", notes.pageKey());
    // Goes through the whole menu, so the viewer, the mailer and the clipboard each get their
    // turn.
    for (QAction* action : MyNotesExport::makeShareMenu(notes, &window)->actions())
        action->trigger();
    const QString got = folder.filePath("xdg-email.got");
    EXPECT_TRUE(QTest::qWaitFor([&] { return QFileInfo::exists(got); }));
    QDesktopServices::unsetUrlHandler("file");
    qputenv("PATH", path);

    const QString copy = viewer.source().toLocalFile();
    EXPECT_EQ(readFile(copy), readFile(store.pdfPath()));
    // What is handed out has the same bytes as the store's document but is a file of its own, so a
    // later export does not change it under another program.
    EXPECT_NE(QFileInfo(copy), QFileInfo(store.pdfPath()));
    EXPECT_EQ(readFile(got), "--attach|" + copy.toUtf8() + "|");
    EXPECT_EQ(QApplication::clipboard()->mimeData()->urls(), QList{viewer.source()});
}

TEST_F(MyNotesExportTest, saysWhyNothingWasShared)
{
    writeFile(store.directory, "a file where the folder should be");
    QString said;
    // The message box holds up `trigger` until it is closed, so its reader has to be queued
    // before.
    QTimer::singleShot(0, &window, [&] {
        auto* const box = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
        said = box->text();
        box->accept();
    });
    MyNotesExport::makeShareMenu(notes, &window)->actions().last()->trigger();
    EXPECT_TRUE(said.startsWith("The notes could not be shared. “")) << said.toStdString();
    EXPECT_EQ(notes.status(), "");
}
