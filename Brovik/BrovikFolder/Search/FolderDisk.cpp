#include "BrovikFolder/Search/FolderDisk.h"

#include "Core/Files.h"

namespace BrovikKit::Folder::Search::Replacement {

Answer FolderDisk::write(const Path& path, const QByteArray& bytes, const QByteArray& expected)
{
    using enum Answer::Kind;
    try {
        if (m_system.contents(path) != expected)
            return {changedOnDisk};
        Platform::writeFile(m_system.location(path), bytes);
        return {written};
    } catch (const Failure& failure) {
        if (failure.kind == Failure::Kind::notFound)
            return {changedOnDisk};
        return {failed, QStringLiteral("“%1” could not be read.").arg(joined(path))};
    } catch (const Platform::FileError& error) {
        return {failed, error.sentence()};
    }
}

}
