#include "BrovikFolder/DiskSystem.h"

#include <QFile>
#include <cerrno>
#include <dirent.h>
#include <fcntl.h>
#include <memory>
#include <sys/stat.h>
#include <unistd.h>

namespace BrovikKit::Folder {

static Failure lastFailure()
{
    using enum Failure::Kind;
    switch (errno) {
    case ENOENT:
        return notFound;
    case ENOTDIR:
        return notADirectory;
    case EACCES:
    case EPERM:
        return denied;
    case ELOOP:
        return linkLoop;
    case ENAMETOOLONG:
        return nameTooLong;
    default:
        return {unmapped, errno};
    }
}

QString DiskSystem::location(const Path& path) const
{
    for (const QString& name : path)
        checkComponent(name);
    return path.isEmpty() ? m_folder : m_folder + u'/' + joined(path);
}

QList<Entry> DiskSystem::entries(const Path& path) const
{
    const std::unique_ptr<DIR, int (*)(DIR*)> folder(opendir(QFile::encodeName(location(path)).constData()), closedir);
    if (!folder)
        throw lastFailure();
    QList<Entry> entries;
    errno = 0;
    while (const dirent* found = readdir(folder.get())) {
        const QByteArrayView name(found->d_name);
        struct stat status { };
        // The kind is known in most file systems, and only a file's size is of interest.
        const bool needsStatus = found->d_type == DT_REG || found->d_type == DT_UNKNOWN;
        if (name == "." || name == ".."
            || (needsStatus && fstatat(dirfd(folder.get()), found->d_name, &status, AT_SYMLINK_NOFOLLOW) != 0))
            continue; // gone since
        const bool isFolder = needsStatus ? S_ISDIR(status.st_mode) : found->d_type == DT_DIR;
        const bool isLink = needsStatus ? S_ISLNK(status.st_mode) : found->d_type == DT_LNK;
        const auto kind = isFolder ? Entry::Kind::directory : isLink ? Entry::Kind::symbolicLink : Entry::Kind::file;
        const bool isRegular = needsStatus && S_ISREG(status.st_mode);
        entries.append(Entry(QFile::decodeName(found->d_name), kind, false,
            isRegular ? std::optional<qint64>(status.st_size) : std::nullopt));
        errno = 0;
    }
    if (errno)
        throw lastFailure();
    return entries;
}

QByteArray DiskSystem::contents(const Path& path) const
{
    const int file = open(QFile::encodeName(location(path)).constData(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    if (file < 0)
        throw lastFailure();
    const auto close = [](const int* open) { ::close(*open); };
    const std::unique_ptr<const int, decltype(close)> closing(&file, close);

    struct stat status { };
    if (fstat(file, &status) != 0)
        throw lastFailure();
    if (!S_ISREG(status.st_mode))
        throw Failure(Failure::Kind::notAFile);
    // One byte more than there should be tells the end in the same call.
    QByteArray bytes(status.st_size + 1, Qt::Uninitialized);
    qsizetype size = 0;
    while (const ssize_t count = read(file, bytes.data() + size, std::size_t(bytes.size() - size))) {
        if (count < 0)
            throw lastFailure();
        size += count;
        if (size < status.st_size)
            continue;
        if (size < bytes.size())
            break;
        bytes.resize(bytes.size() * 2); // it grows, or has no size, as in /proc
    }
    bytes.truncate(size);
    return bytes;
}

}
