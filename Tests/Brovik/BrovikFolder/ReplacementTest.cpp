#include "BrovikFolder/MemorySystem.h"
#include "BrovikFolder/Search/Bytes.h"
#include "BrovikFolder/Search/FolderDisk.h"

#include <QFile>
#include <QTemporaryDir>
#include <gmock/gmock.h>

using namespace BrovikKit::Folder;
using namespace BrovikKit::Folder::Search;
using namespace BrovikKit::Folder::Search::Replacement;
using BrovikKit::Search::Problem;
using BrovikKit::Search::Query;

/// Files in memory; some cannot be written.
struct MemoryDisk : Disk {
    std::map<QString, QByteArray> files;
    QStringList writeProtected, tried;

    Answer write(const Path& path, const QByteArray& bytes, const QByteArray& expected) override
    {
        tried << joined(path);
        if (writeProtected.contains(joined(path)))
            return {Answer::Kind::failed, "protected"};
        if (files[joined(path)] != expected)
            return {Answer::Kind::changedOnDisk};
        files[joined(path)] = bytes;
        return {Answer::Kind::written};
    }

    std::optional<QByteArray> read(const Path& path) const
    {
        const auto file = files.find(joined(path));
        return file == files.end() ? std::nullopt : std::optional(file->second);
    }
};

static Outline searchedIn(const std::map<QString, QByteArray>& files, const Finder& finder)
{
    Outline outline;
    for (const auto& [name, bytes] : files)
        outline.addFile(name, finder.hits(Bytes::text(bytes).value_or("ab")).list);
    return outline;
}

TEST(Replacement, refusesWhatTheOutlineDoesNotShow)
{
    const Finder finder({"a+", Query::Mode::regularExpression});
    MemoryDisk disk;
    disk.files = {{"gone", "a"}, {"longer", "a b"},
        {"mark",
            "\xEF\xBB\xBF"
            "a\r\nb"},
        {"more", "a b"}, {"moved", "a b a"}, {"zero", "a"}};
    Outline outline = searchedIn(disk.files, finder);
    disk.files.erase("gone");
    disk.files["longer"] = "aa b";
    disk.files["more"] = "a b a";
    disk.files["moved"] = "a  b a";
    disk.files["zero"] = QByteArray("a\0", 2);
    const Plan plan = planReading(outline, finder, "x", [&](const Path& path) { return disk.read(path); });
    using enum Refusal::Reason;
    EXPECT_EQ(plan.refused,
        (QList<Refusal>{{{"gone"}, textUnavailable}, {{"longer"}, changedSinceSearch}, {{"moved"}, changedSinceSearch},
            {{"zero"}, textUnavailable}}));
    EXPECT_EQ(plan.summary(), "Replace 2 matches in 2 files; 4 files are left as they are");
    EXPECT_EQ(plan.refused.first().text(), "gone is left as it is: its text could not be read");
    plan.write(disk);
    EXPECT_EQ(disk.files["mark"], "\xEF\xBB\xBFx\r\nb");
    EXPECT_EQ(disk.files["more"], "x b a");

    EXPECT_THROW(planReading(outline, finder, "$name", [&](const Path& path) { return disk.read(path); }), Problem);
    outline.setAllLeftOut(true);
    const Plan nothing = Replacement::plan(outline, finder, "x", {});
    EXPECT_EQ(nothing.summary(), "Nothing to replace");
    EXPECT_TRUE(nothing.refused.isEmpty());
}

TEST(Replacement, refusesAFileThatCannotBeSearchedToItsEnd)
{
    const Finder finder({"b|(a+)+$", Query::Mode::regularExpression});
    const QByteArray bytes = "b" + QByteArray(40'000, 'a') + "!";
    const Plan plan = Replacement::plan(searchedIn({{"a", bytes}}, finder), finder, "x", {{{"a"}, bytes}});
    EXPECT_EQ(plan.refused, (QList<Refusal>{{{"a"}, Refusal::Reason::takesTooLong}}));
}

TEST(Replacement, goesOnPastFailuresAndTakesBackWhatItWrote)
{
    const Finder finder({"a"});
    MemoryDisk disk;
    disk.files = {{"1", "a"}, {"2", "a a"}, {"3", "a"}, {"4", "a"}};
    const auto before = disk.files;
    const Plan plan
        = planReading(searchedIn(disk.files, finder), finder, "b", [&](const Path& path) { return disk.read(path); });
    disk.writeProtected << "2";
    disk.files["4"] = "new";
    const auto [report, journal] = plan.write(disk);
    EXPECT_EQ(report.summary(),
        "Replaced 2 matches in 2 files; 1 file was left as it is because it had changed; 1 file could not be written");
    disk.tried.clear();
    EXPECT_EQ(journal.undo(disk).summary(), "Undid the replace of 2 matches in 2 files");
    EXPECT_EQ(disk.tried, (QStringList{"3", "1"}));
    disk.files["4"] = "a";
    EXPECT_EQ(disk.files, before);
    EXPECT_EQ(
        journal.undo(disk).summary(), "Nothing taken back; 2 files were left as they are because they had changed");
    EXPECT_EQ(plan.write(disk, [](const Path&) { return false; }).report.summary(), "Nothing replaced");
}

TEST(FolderDisk, replacesOnlyWhatItExpects)
{
    const QTemporaryDir folder;
    const auto write = [&](const char* name, const char* text, QFile::Permissions rights) {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(text) && file.setPermissions(rights));
    };
    const auto program = QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner;
    write("run", "old", program);
    write("fixed", "old", QFile::ReadOwner);
    FolderDisk disk(folder.path());
    using enum Answer::Kind;
    EXPECT_EQ(disk.write({"run"}, "new", "other").kind, changedOnDisk);
    EXPECT_EQ(disk.write({"run"}, "new", "old").kind, written);
    EXPECT_EQ(DiskSystem(folder.path()).contents({"run"}), "new");
    EXPECT_EQ(QFile::permissions(folder.filePath("run")) & (QFile::ExeOwner | QFile::ReadGroup), QFile::ExeOwner);
    EXPECT_EQ(disk.write({"fixed"}, "new", "old").kind, failed);
    EXPECT_EQ(disk.write({"gone"}, "new", "old").kind, changedOnDisk);
    EXPECT_EQ(disk.write({"..", "x"}, "new", "old").kind, failed);
}
