/*
 * Checks that a chosen name gets the extension of its kind unless it has it already, in capitals
 * or not; the ".2" of "Talk 1.2" is not taken for one.
 */
#include "Views/FilePanels.h"

#include <QApplication>
#include <QFileDialog>
#include <QTemporaryDir>
#include <QTimer>
#include <gtest/gtest.h>

using namespace Platform;

TEST(FilePanels, whatIsSavedHasAnExtensionOfItsKind)
{
    const QTemporaryDir folder;
    const std::pair<QString, QString> cases[] = {
        {"Slides", "Slides.pdf"},
        {"Slides.PDF", "Slides.PDF"},
        {"Talk 1.2", "Talk 1.2.pdf"},
    };
    for (const auto& [name, saved] : cases) {
        // The panel blocks until it is closed, so its acceptance is queued first and runs in the
        // panel's own event loop.
        QTimer::singleShot(0, qApp, [] { qobject_cast<QDialog*>(QApplication::activeModalWidget())->accept(); });
        const QString path
            = askWhereToSave(nullptr, "Save", folder.filePath(name), {.name = "PDF document", .extensions = {"pdf"}});
        EXPECT_EQ(path, folder.filePath(saved));
    }
}
