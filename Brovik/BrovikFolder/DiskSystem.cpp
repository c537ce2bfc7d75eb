/*
 * Lists folders and reads files below one root folder, through POSIX calls whose errno becomes a
 * Failure. Paths pass through location(), which checks their components, and contents() opens a
 * reader on the parent folder and asks it for the last name. A reader keeps its folder open, opens
 * files relative to it and hands out their bytes in pieces that stop at the end of a line, except
 * for the last piece.
 */
#include "BrovikFolder/DiskSystem.h"

#include "BrovikFolder/Descriptor.h"

#include <QFile>
#include <cerrno>
#include <cstring>
#include <dirent.h>
#include <fcntl.h>
#include <limits>
#include <span>
#include <sys/stat.h>
#include <unistd.h>

namespace BrovikKit::Folder {

// Has to be called right after the call that failed, before another one can change errno.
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
    // The empty path stands for the root folder itself.
    return path.isEmpty() ? m_folder : m_folder + u'/' + joined(path);
}

/// Null at the end.
static const dirent* nextIn(DIR* folder)
{
    // readdir() returns null both at the end and on failure, and leaves errno alone at the end.
    // Without this reset an old error would look like a new one.
    errno = 0;
    const dirent* const found = readdir(folder);
    if (!found && errno)
        throw lastFailure();
    return found;
}

static QList<Entry> list(const QString& location, bool withSizes)
{
    const std::unique_ptr<DIR, int (*)(DIR*)> folder(opendir(QFile::encodeName(location).constData()), closedir);
    if (!folder)
        throw lastFailure();
    QList<Entry> entries;
    while (const dirent* found = nextIn(folder.get())) {
        const QByteArrayView name(found->d_name);
        // Zeroed, so that after a failed fstatat() none of the tests for a kind holds and the
        // entry passes for a file.
        struct stat status { };
        // The kind is known in most file systems, and only a file's size is of interest.
        const bool needsStatus = (withSizes && found->d_type == DT_REG) || found->d_type == DT_UNKNOWN;
        if (name == "." || name == "..")
            continue;
        if (needsStatus && fstatat(dirfd(folder.get()), found->d_name, &status, AT_SYMLINK_NOFOLLOW) != 0
            && errno == ENOENT)
            continue; // gone since; one that is only out of reach is a file without a size
        const bool isFolder = needsStatus ? S_ISDIR(status.st_mode) : found->d_type == DT_DIR;
        const bool isLink = needsStatus ? S_ISLNK(status.st_mode) : found->d_type == DT_LNK;
        const auto kind = isFolder ? Entry::Kind::directory : isLink ? Entry::Kind::symbolicLink : Entry::Kind::file;
        const bool isRegular = needsStatus && S_ISREG(status.st_mode);
        entries.append(Entry(QFile::decodeName(found->d_name), kind, false,
            isRegular ? std::optional<qint64>(status.st_size) : std::nullopt));
    }
    return entries;
}

QList<Entry> DiskSystem::entries(const Path& path) const
{
    return list(location(path), true);
}

QList<Entry> DiskSystem::names(const Path& path) const
{
    // Saves a call for each regular file. Where the file system does not tell the kind, the status
    // is still asked for, and a size comes along.
    return list(location(path), false);
}

namespace {

/// Hands out an open file, and answers how long it was. It may be longer than it says, as in /proc.
qint64 readInPieces(int file, qint64 size, qint64 limit, const Reader::Use& use)
{
    // Fresh memory costs more than reading does, and this much stays in the processor's cache.
    static thread_local std::vector<char> usual(64 << 10);
    std::vector<char> larger; // for a line that does not fit
    // This buffer is shared by the reads of a thread, so `use` must not start another one, and a
    // piece is valid only until `use` returns.
    std::span<char> buffer = usual;
    qint64 total = 0;
    for (std::size_t held = 0;;) {
        const ssize_t count = read(file, buffer.data() + held, buffer.size() - held);
        if (count < 0)
            throw lastFailure();
        held += count;
        total += count;
        // Reaching the stated size with room left in the buffer saves a last read that would
        // return 0. A file that claims to have 0 bytes but has more is read until that 0 comes.
        const bool isLast = count == 0 || (total == size && held < buffer.size());
        const QByteArrayView bytes(buffer.first(held));
        // Cut behind the last line break, so that no line is split. Without a break lastIndexOf()
        // gives -1, the piece is empty and reading goes on.
        const QByteArrayView piece = isLast ? bytes : bytes.first(bytes.lastIndexOf('\n') + 1);
        if (total > limit || (!piece.isEmpty() && !use(piece, isLast)) || isLast)
            return std::max(total, isLast ? 0 : size);
        held -= piece.size();
        std::memmove(buffer.data(), piece.end(), held);
        // With no room left the next read would ask for 0 bytes and be taken for the end. The old
        // bytes are copied before `larger` is replaced, as the buffer may still point into it.
        if (held == buffer.size()) {
            std::vector<char> doubled(2 * held);
            std::ranges::copy(buffer, doubled.begin());
            buffer = larger = std::move(doubled);
        }
    }
}

class DiskReader : public Reader {
public:
    // O_PATH gives a handle to start from and does not open the folder for reading.
    explicit DiskReader(const QString& location)
        : m_folder(open(QFile::encodeName(location).constData(), O_PATH | O_DIRECTORY | O_CLOEXEC))
    {
        if (m_folder < 0)
            throw lastFailure();
    }

    qint64 read(const QString& name, qint64 limit, const Use& use) override
    {
        checkComponent(name);
        const QByteArray encoded = QFile::encodeName(name);
        // O_NONBLOCK keeps the opening of a named pipe from waiting for a writer; the test for a
        // regular file then turns it away.
        const Descriptor file(openat(m_folder, encoded.constData(), O_RDONLY | O_NONBLOCK | O_CLOEXEC));
        struct stat status { };
        if (file < 0 || fstat(file, &status) != 0) {
            // Kept before fstatat() can change errno. A file that cannot be opened but is larger
            // than the limit is answered with its size, as its contents would not have been read
            // anyway.
            const Failure failure = lastFailure();
            if (fstatat(m_folder, encoded.constData(), &status, 0) != 0 || status.st_size <= limit)
                throw failure;
        }
        if (!S_ISREG(status.st_mode))
            throw Failure(Failure::Kind::notAFile);
        return status.st_size > limit ? status.st_size : readInPieces(file, status.st_size, limit, use);
    }

private:
    Descriptor m_folder;
};

}

std::unique_ptr<Reader> DiskSystem::reader(const Path& folder) const
{
    return std::make_unique<DiskReader>(location(folder));
}

QByteArray DiskSystem::contents(const Path& path) const
{
    if (path.isEmpty())
        throw Failure(Failure::Kind::notAFile);
    QByteArray bytes;
    reader(path.first(path.size() - 1))->readAll(path.last(), std::numeric_limits<qint64>::max(), bytes);
    return bytes;
}

}
