/*
 * Tries one place after another until one has taken all the texts; a file error in one passes the
 * turn to the next. The same texts can be joined into one for reading.
 */
#include "OrvaneHost/MyNotes/MyNotesRescue.h"

#include "Core/Files.h"
#include "OrvaneModel/MyNotes/MyNotesStore.h"

#include <QDateTime>
#include <QDir>
#include <QTemporaryDir>

namespace Orvane::MyNotesRescue {

namespace {

QString stateFolder()
{
    const QString given = qEnvironmentVariable("XDG_STATE_HOME");
    // An unset or relative path is passed over, as the XDG rules ask.
    return (QDir::isAbsolutePath(given) ? given : QDir::homePath() + "/.local/state") + "/Orvane";
}

/// Leaves nothing behind when it fails.
QString copyInto(const QString& place, const Texts& texts)
try {
    Platform::makeFolder(place);
    const QString when = QDateTime::currentDateTime().toString("yyyy-MM-dd HH.mm");
    QTemporaryDir folder(place + "/Orvane My Notes, not saved " + when + " XXXXXX"); // new, and only the user's
    if (!folder.isValid())
        return {};
    for (const auto& [key, text] : texts)
        MyNotesStore{folder.path()}.writeText(text, key);
    // Must wait for the last text: until then, a throw deletes the half-filled folder on its way
    // out.
    folder.setAutoRemove(false);
    return folder.path();
} catch (const Platform::FileError&) {
    return {};
}

}

QString copyElsewhere(const Texts& texts)
{
    for (const QString& place : {Platform::documentsFolder(), stateFolder(), QDir::tempPath()}) {
        if (const QString folder = copyInto(place, texts); !folder.isEmpty())
            return folder;
    }
    return {};
}

QString joined(const Texts& texts)
{
    QStringList pages;
    for (const auto& [key, text] : texts)
        pages += key + ":\n" + text;
    return pages.join("\n\n");
}

}
