/*
 * Reads and writes whole files and names the program's folders; a failure is thrown as a
 * `FileError` with a full sentence. Writing goes to a temporary file that takes the place of the
 * old one at the very end, so a failure on the way leaves the old contents as they were.
 * `putAside` renames a file that could not be understood, which frees its path for a new one.
 */
#include "Core/Files.h"

#include "Core/Bundle.h"

#include <QDir>
#include <QFileInfo>
#include <QSaveFile>
#include <QStandardPaths>

namespace Platform {

FileError::FileError(Kind kind, const QString& sentence)
    : std::runtime_error(sentence.toStdString())
    , m_kind(kind)
{
}

static FileError failure(FileError::Kind kind, const QString& path, const QString& reason)
{
    const auto words = kind == FileError::Kind::notWritable ? QStringLiteral("“%1” could not be written: %2.")
                                                            : QStringLiteral("“%1” could not be read: %2.");
    // Both are filled in together, so a "%2" in the path is not taken for the place of the reason.
    return {kind, words.arg(QDir::toNativeSeparators(path), reason)};
}

QByteArray readFile(const QString& path)
{
    using enum FileError::Kind;
    const QFileInfo info(path);
    // A link that leads nowhere counts as not existing.
    if (!info.exists())
        throw failure(notFound, path, QStringLiteral("there is no such file"));
    if (!info.isFile()) // a named pipe would block for ever
        throw failure(notReadable, path, QStringLiteral("it is not a regular file"));
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        throw failure(notReadable, path, file.errorString());
    QByteArray bytes = file.readAll();
    // `readAll` returns what it got before an error, so without this a part would pass for the
    // whole.
    if (file.error() != QFileDevice::NoError)
        throw failure(notReadable, path, file.errorString());
    return bytes;
}

void writeFile(const QString& path, const QByteArray& bytes, FileRights rights)
{
    const auto anyone = QFile::WriteOwner | QFile::WriteGroup | QFile::WriteOther;
    if (QFileInfo::exists(path) && !(QFile::permissions(path) & anyone)) // the administrator could
        throw failure(FileError::Kind::notWritable, path, QStringLiteral("it is write-protected"));
    QSaveFile file(path);
    const auto check = [&](bool done) {
        if (!done)
            throw failure(FileError::Kind::notWritable, path, file.errorString());
    };
    check(file.open(QIODevice::WriteOnly));
    if (rights == FileRights::ownerOnly) // before the first byte is there to be read
        check(file.setPermissions(QFile::ReadOwner | QFile::WriteOwner));
    // `commit` overlooks bytes that found no room, and only the system knows why they did not.
    if (file.write(bytes) != bytes.size() || !file.flush())
        throw failure(FileError::Kind::notWritable, path, qt_error_string());
    // Only here does the new file appear under `path`.
    check(file.commit());
}

void putAside(const QString& path)
{
    QString other;
    // The empty `other` makes the loop run at least once. For a path "a" with "a.unreadable-1"
    // taken, the next try is "a.unreadable-2".
    for (int number = 1; other.isEmpty() || QFileInfo::exists(other); ++number)
        other = QStringLiteral("%1.unreadable-%2").arg(path, QString::number(number));
    // Fails rather than replace a file that has taken the name meanwhile.
    if (!QFile::rename(path, other))
        throw failure(FileError::Kind::notWritable, path, QStringLiteral("what it holds cannot be read"));
    qWarning("“%s” could not be read. It is kept as “%s”.", qUtf8Printable(path), qUtf8Printable(other));
}

void makeFolder(const QString& path)
{
    // Makes missing parent folders too, and succeeds when the folder is there already.
    if (!QDir().mkpath(path))
        throw failure(FileError::Kind::notWritable, path, QStringLiteral("the folder could not be made"));
}

static QString ownFolder(QStandardPaths::StandardLocation location)
{
    // Only names the folder; making it is left to `makeFolder`.
    return QStandardPaths::writableLocation(location) + u'/'
        + bundleInformation()[QStringLiteral("CFBundleName")].toString();
}

QString documentsFolder()
{
    return QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
}

QString settingsFolder()
{
    return ownFolder(QStandardPaths::GenericConfigLocation);
}

QString cachesFolder()
{
    return ownFolder(QStandardPaths::GenericCacheLocation);
}

}
