#include "BrovikFolder/Search/FolderDisk.h"

#include "BrovikFolder/Descriptor.h"

#include <QFile>
#include <QRandomGenerator>
#include <QScopeGuard>
#include <cstdio>
#include <fcntl.h>
#include <linux/limits.h>
#include <map>
#include <sys/stat.h>
#include <sys/xattr.h>

namespace BrovikKit::Folder::Search::Replacement {

namespace {

/// The file is no longer the one that was read.
struct Changed { };
struct NotWritten {
    QString why;
};

void require(bool isSo, const char* why)
{
    if (!isSo)
        throw NotWritten{QString::fromUtf8(why)};
}

/// For a call to the operating system, which tells why it failed.
void check(bool hasSucceeded)
{
    if (!hasSucceeded)
        throw NotWritten{qt_error_string(errno)};
}

/// Never through a link: one that has taken the place of a file or a folder could lead anywhere.
Descriptor openIn(int folder, const QString& name, int flags)
{
    Descriptor opened(openat(folder, QFile::encodeName(name).constData(), flags | O_NOFOLLOW | O_CLOEXEC));
    if (opened < 0 && (errno == ENOENT || errno == ENOTDIR || errno == ELOOP))
        throw Changed{};
    check(opened >= 0);
    return opened;
}

struct stat statusOf(int file)
{
    struct stat status { };
    check(fstat(file, &status) == 0);
    return status;
}

bool holds(int descriptor, const QByteArray& expected)
{
    QFile file;
    check(file.open(descriptor, QFile::ReadOnly));
    const QByteArray bytes = file.read(expected.size() + 1);
    check(file.error() == QFile::NoError);
    return bytes == expected;
}

Descriptor openUnchanged(int folder, const QString& name, const QByteArray& expected)
{
    Descriptor file = openIn(folder, name, O_RDONLY | O_NONBLOCK);
    if (!S_ISREG(statusOf(file).st_mode) || !holds(file, expected))
        throw Changed{};
    return file;
}

void writeAll(int file, QByteArrayView bytes)
{
    while (!bytes.isEmpty()) {
        const ssize_t count = ::write(file, bytes.data(), std::size_t(bytes.size()));
        check(count >= 0 || errno == EINTR);
        bytes = bytes.sliced(std::max<ssize_t>(count, 0));
    }
}

/// The extended attributes by their names; lists of access rights are among them.
std::map<QByteArray, QByteArray> attributesOf(int file)
{
    QByteArray buffer(std::max(XATTR_LIST_MAX, XATTR_SIZE_MAX), Qt::Uninitialized);
    const ssize_t length = flistxattr(file, buffer.data(), buffer.size());
    check(length >= 0 || errno == ENOTSUP);
    std::map<QByteArray, QByteArray> attributes;
    if (length <= 0)
        return attributes;
    for (const QByteArray& name : buffer.first(length - 1).split('\0')) {
        const ssize_t size = fgetxattr(file, name.constData(), buffer.data(), buffer.size());
        check(size >= 0);
        attributes[name] = buffer.first(size);
    }
    return attributes;
}

void copyAttributes(int from, int to)
{
    constexpr const char* why = "its extended attributes would be lost";
    const auto wanted = attributesOf(from), present = attributesOf(to); // a folder hands some down
    for (const auto& [name, value] : present)
        require(wanted.contains(name) || fremovexattr(to, name.constData()) == 0, why);
    for (const auto& [name, value] : wanted) {
        if (!present.contains(name) || present.at(name) != value)
            require(fsetxattr(to, name.constData(), value.constData(), value.size(), 0) == 0, why);
    }
}

/// In this order, and after the bytes: writing and a change of owner take set-id bits and some attributes away.
void copyAllButBytes(int from, int to)
{
    const struct stat wanted = statusOf(from), present = statusOf(to);
    if (present.st_uid != wanted.st_uid || present.st_gid != wanted.st_gid)
        require(fchown(to, wanted.st_uid, wanted.st_gid) == 0, "it would get another owner or group");
    copyAttributes(from, to);
    fchmod(to, wanted.st_mode & ALLPERMS); // may leave out a bit without saying so
    require(statusOf(to).st_mode == wanted.st_mode, "it would get other rights");
}

void replace(int folder, const QString& name, const QByteArray& bytes, const QByteArray& expected)
{
    const Descriptor old = openUnchanged(folder, name, expected);
    const struct stat status = statusOf(old);
    const QByteArray target = QFile::encodeName(name);
    require(status.st_mode & (S_IWUSR | S_IWGRP | S_IWOTH), "it is write-protected"); // the administrator could
    check(faccessat(folder, target.constData(), W_OK, AT_EACCESS) == 0);
    require(status.st_nlink <= 1, "it has other names, which would keep the old text");

    // Not named after the file, whose name may be as long as a name can be.
    const QByteArray draft = ".replace-" + QByteArray::number(QRandomGenerator::global()->generate64(), 16);
    const Descriptor fresh(openat(folder, draft.constData(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600));
    check(fresh >= 0);
    auto removal = qScopeGuard([&] { unlinkat(folder, draft.constData(), 0); });
    writeAll(fresh, bytes);
    copyAllButBytes(old, fresh);
    check(fsync(fresh) == 0);
    openUnchanged(folder, name, expected); // a slow disk leaves others seconds in which to save the file
    check(renameat(folder, draft.constData(), folder, target.constData()) == 0);
    removal.dismiss();
}

}

Answer FolderDisk::write(const Path& path, const QByteArray& bytes, const QByteArray& expected)
{
    using enum Answer::Kind;
    const auto failure = [&](const QString& why) {
        return Answer{failed, QStringLiteral("“%1” could not be written: %2.").arg(joined(path), why)};
    };
    try {
        std::for_each(path.begin(), path.end(), checkComponent);
        require(!path.isEmpty(), "it is a folder");
        // It may be a link. That it is missing says nothing about the file: its disk may come back.
        Descriptor folder(open(QFile::encodeName(m_folder).constData(), O_PATH | O_DIRECTORY | O_CLOEXEC));
        check(folder >= 0);
        for (const QString& name : path.first(path.size() - 1))
            folder = openIn(folder, name, O_PATH | O_DIRECTORY);
        replace(folder, path.last(), bytes, expected);
        return {written};
    } catch (const Changed&) {
        return {changedOnDisk};
    } catch (const NotWritten& notWritten) {
        return failure(notWritten.why);
    } catch (const Failure&) {
        return failure(QStringLiteral("that is no file of this folder"));
    }
}

}
