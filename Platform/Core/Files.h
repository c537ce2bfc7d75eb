#pragma once

#include <QByteArray>
#include <QString>
#include <stdexcept>

namespace Platform {

/// A file or a folder could not be read or written.
class FileError : public std::runtime_error {
public:
    enum class Kind { notFound, notReadable, notWritable };

    FileError(Kind kind, const QString& sentence);

    Kind kind() const { return m_kind; }
    /// A sentence for the reader: what failed, with which file, and why.
    QString sentence() const { return QString::fromUtf8(what()); }

private:
    Kind m_kind;
};

/// All bytes of a regular file; throws `FileError`.
QByteArray readFile(const QString& path);

enum class FileRights {
    kept, ///< those of the file that is replaced; a new file gets the usual ones
    ownerOnly,
};

/// Writes `path` in one piece: whoever reads it sees the old bytes or the new ones, whole, even after a crash. A file
/// that is write-protected is refused. Throws `FileError`, and then the old file is untouched.
void writeFile(const QString& path, const QByteArray& bytes, FileRights rights = FileRights::kept);

/// Renames a file that cannot be understood to a name that is free, for somebody to look at; throws `FileError`.
void putAside(const QString& path);

/// Makes a folder and those above it, where they are missing; throws `FileError`.
void makeFolder(const QString& path);

/// The user's documents, and this program's own folders for settings and for what can be made again. They need not
/// exist yet.
QString documentsFolder();
QString settingsFolder();
QString cachesFolder();

}
