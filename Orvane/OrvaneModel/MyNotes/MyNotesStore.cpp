/*
 * Keeps the presenter's notes as files in one folder, with no state in memory but the folder's
 * path. pageKey gives a slide its key, and the path helpers add the ending for each kind of file.
 * pages asks the disk which slides have notes, and its result is what writeIndex expects for the
 * index file.
 */
#include "OrvaneModel/MyNotes/MyNotesStore.h"

#include "Core/Characters.h"
#include "Core/Files.h"

#include <QFileInfo>
#include <filesystem>

namespace Orvane {

namespace {

void removeFile(const QString& path)
{
    // With an error code, remove reports failure without throwing its own exception, so the
    // failure can be passed on as a FileError with the path in it.
    std::error_code error; // none for a missing file
    std::filesystem::remove(path.toStdString(), error);
    if (error)
        throw Platform::FileError(Platform::FileError::Kind::notWritable,
            QStringLiteral("“%1” could not be removed: %2.").arg(path, QString::fromStdString(error.message())));
}

}

QStringList MyNotesStore::Page::files() const
{
    QStringList files;
    if (hasHandwriting)
        files += key + ".png";
    if (hasText)
        files += key + ".txt";
    return files;
}

QString MyNotesStore::pageKey(int slideIndex, const QString& source)
{
    // The number is padded to two digits: index 2 and "method" give "03-method". Since the place
    // is part of the key, a slide that moves in the deck gets another key and no longer finds its
    // earlier files.
    QString key = QStringLiteral("%1-").arg(slideIndex + 1, 2, 10, QLatin1Char('0'));
    for (const QString& character : Platform::composedCharacters(source)) {
        // The first code point decides for the whole composed character, so a letter keeps its
        // accents. Each other character gives a dash of its own: "a & b" becomes "a---b".
        const char32_t first = character.toUcs4().front();
        key += Platform::isAlphabetic(first) || Platform::isNumeric(first) ? character : "-";
    }
    return key;
}

std::optional<QString> MyNotesStore::readText(const QString& key) const
{
    // A missing file and an unreadable one give the same empty result. writeText tells them apart
    // by asking first whether the file exists.
    try {
        return Platform::decodeUtf8(Platform::readFile(textPath(key)));
    } catch (const Platform::FileError&) {
        return {};
    }
}

void MyNotesStore::writeText(const QString& text, const QString& key) const
{
    const QString path = textPath(key);
    // This has to come before both the removal and the write, since either would destroy content
    // that could not be read.
    if (QFileInfo::exists(path) && !readText(key))
        Platform::putAside(path);
    // Trimming is only for the test; a text that is kept is written with its outer spaces. Leaving
    // early also means that a blank text does not create the folder.
    if (text.trimmed().isEmpty()) {
        removeFile(path);
        return;
    }
    Platform::makeFolder(directory);
    Platform::writeFile(path, text.toUtf8());
}

QString MyNotesStore::writeOtherVersion(const QString& text, const QString& key) const
{
    QString name;
    // The empty name forces the first round, and the loop then counts up until a name is free:
    // "03-method.other-1.txt", then "03-method.other-2.txt".
    for (int number = 1; name.isEmpty() || QFileInfo::exists(path(name)); ++number)
        name = QStringLiteral("%1.other-%2.txt").arg(key).arg(number);
    Platform::writeFile(path(name), text.toUtf8());
    return name;
}

std::vector<MyNotesStore::Page> MyNotesStore::pages(const std::vector<Slide>& slides) const
{
    std::vector<Page> pages;
    for (int index = 0; index < std::ssize(slides); ++index) {
        const QString key = pageKey(index, slides[index].id);
        const bool hasHandwriting = QFileInfo::exists(drawingPath(key));
        const bool hasText = QFileInfo::exists(textPath(key));
        if (hasHandwriting || hasText)
            pages.push_back({key, index + 1, slides[index].title, hasHandwriting, hasText});
    }
    return pages;
}

QString MyNotesStore::indexText(const std::vector<Page>& pages)
{
    if (pages.empty())
        return "No notes yet.\n";
    QString text;
    // Files and title go into one arg call, so a percent sign with a digit in a title is not taken
    // for a marker.
    for (const Page& page : pages)
        text += QStringLiteral("Slide %1: %2: %3\n").arg(page.number).arg(page.files().join(", "), page.title);
    return text;
}

void MyNotesStore::writeIndex(const std::vector<Page>& pages) const
{
    Platform::makeFolder(directory);
    Platform::writeFile(indexPath(), indexText(pages).toUtf8());
}

}
