/*
 * Supplies what a system need not write itself, a reader built on `contents`, along with
 * whole-file reading and the rules for names.
 */
#include "BrovikFolder/System.h"

namespace BrovikKit::Folder {

namespace {

struct ContentsReader : Reader {
    ContentsReader(const System& system, const Path& folder)
        : system(system)
        , folder(folder)
    {
    }

    qint64 read(const QString& name, qint64 limit, const Use& use) override
    {
        // The whole file is loaded before its size is known; above the limit `use` is not called.
        const QByteArray bytes = system.contents(folder + Path{name});
        if (bytes.size() <= limit)
            use(bytes, true);
        return bytes.size();
    }

    const System& system;
    Path folder;
};

}

qint64 Reader::readAll(const QString& name, qint64 limit, QByteArray& bytes)
{
    bytes.clear();
    return read(name, limit, [&](QByteArrayView piece, bool) {
        bytes.append(piece);
        return true;
    });
}

std::unique_ptr<Reader> System::reader(const Path& folder) const
{
    return std::make_unique<ContentsReader>(*this, folder);
}

void checkComponent(const QString& name)
{
    if (name.isEmpty() || name == u"." || name == u".." || name.contains(u'/') || name.contains(QChar(0)))
        throw Failure(Failure::Kind::invalidPath);
    constexpr qsizetype mostBytes = 255, mostBytesOfUnit = 3;
    // A UTF-16 unit takes at most 3 bytes in UTF-8, so 85 units fit without converting; from 86 on
    // the bytes are counted.
    if (name.size() * mostBytesOfUnit > mostBytes && name.toUtf8().size() > mostBytes)
        throw Failure(Failure::Kind::nameTooLong);
}

bool precedesInBytes(QStringView a, QStringView b)
{
    // UTF-16 order differs: it puts surrogate pairs before U+FF01, UTF-8 after it.
    return a.toUtf8() < b.toUtf8();
}

}
