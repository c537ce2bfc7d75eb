/*
 * Checks how a replace is planned, written and taken back, and how single files are changed on a
 * real disk. A plan compares an earlier outline with the present bytes and refuses files in which
 * the chosen matches no longer stand; writing it gives a report and a journal, whose undo goes
 * through a disk again. MemoryDisk plays the disk where only this logic matters. The other tests
 * hand FolderDisk links, special rights, a save in the middle of a write and a size limit, and
 * look at what the folder holds afterwards.
 */
#include "BrovikFolder/Descriptor.h"
#include "BrovikFolder/DiskSystem.h"
#include "BrovikFolder/MemorySystem.h"
#include "BrovikFolder/Search/Bytes.h"
#include "BrovikFolder/Search/FolderDisk.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <csignal>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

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
    // The match in longer is now aa instead of a. In more a match has come behind the old one,
    // which still stands. In moved the first match stands but the second went from 4 to 5, and
    // that is enough to refuse the whole file.
    disk.files["longer"] = "aa b";
    disk.files["more"] = "a b a";
    disk.files["moved"] = "a  b a";
    // The length must be given, or the bytes would end before the zero that makes them no text.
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
    // The local plan hides the function, hence the qualified name. With every match left out no
    // contents are needed, and their absence is not a refusal.
    const Plan nothing = Replacement::plan(outline, finder, "x", {});
    EXPECT_EQ(nothing.summary(), "Nothing to replace");
    EXPECT_TRUE(nothing.refused.isEmpty());
}

TEST(Replacement, refusesAFileThatCannotBeSearchedToItsEnd)
{
    // The b at the start is found at once, but behind it the nested repeats can split 40'000
    // letters in countless ways, and the closing "!" rules out each one. The search gives up
    // there, and since the rest of the file stays unknown, even the found match is not replaced.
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
    // The write has filled this list too; once cleared, it shows that the undo goes backwards and
    // touches only the files that were written.
    disk.tried.clear();
    EXPECT_EQ(journal.undo(disk).summary(), "Undid the replace of 2 matches in 2 files");
    EXPECT_EQ(disk.tried, (QStringList{"3", "1"}));
    disk.files["4"] = "a";
    EXPECT_EQ(disk.files, before);
    // The files hold a again where the journal expects the b it wrote, so a second undo finds them
    // changed.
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
    // A missing file counts as changed, while a missing root folder, two lines below, counts as a
    // failure.
    EXPECT_EQ(disk.write({"gone"}, "new", "old").kind, changedOnDisk);
    EXPECT_EQ(disk.write({"..", "x"}, "new", "old").kind, failed);
    EXPECT_EQ(FolderDisk(folder.filePath("unplugged")).write({"run"}, "old", "new").kind, failed); // an undo is kept
}

struct FolderDiskOnFiles : testing::Test {
    using enum Answer::Kind;

    std::string made(const QString& name)
    {
        QFile file(folder.filePath(name));
        EXPECT_TRUE(file.open(QFile::WriteOnly) && file.write("old"));
        return file.fileName().toStdString();
    }
    QByteArray read(const Path& path) const { return DiskSystem(folder.path()).contents(path); }

    QTemporaryDir folder;
    FolderDisk disk{folder.path()};
};

TEST_F(FolderDiskOnFiles, changesNothingButTheBytes)
{
    // The longest name that common file systems allow: a helper file named by adding to it could
    // not be made.
    const QString name(255, u'n');
    const std::string file = made(name);
    // Only root may give a file away, so other users test with their own ids. The mode is set
    // afterwards because chown can clear the set-user-ID and set-group-ID bits.
    ASSERT_TRUE(geteuid() != 0 || chown(file.c_str(), 12, 34) == 0);
    ASSERT_EQ(chmod(file.c_str(), 06750), 0);
    const bool hasAttribute = setxattr(file.c_str(), "user.note", "kept", 4, 0) == 0; // not on every file system
    const auto described = [&] {
        struct stat status { };
        stat(file.c_str(), &status);
        return std::tuple(status.st_uid, status.st_gid, status.st_mode);
    };
    const auto before = described();
    EXPECT_EQ(disk.write({name}, "new", "old").kind, written);
    EXPECT_EQ(read({name}), "new");
    EXPECT_EQ(described(), before);
    EXPECT_EQ(getxattr(file.c_str(), "user.note", nullptr, 0), hasAttribute ? 4 : -1);
}

TEST_F(FolderDiskOnFiles, neitherFollowsNorSplitsLinks)
{
    ASSERT_TRUE(QDir(folder.path()).mkdir("real"));
    const std::string file = made("real/a");
    ASSERT_TRUE(QFile::link("real/a", folder.filePath("a")) && QFile::link("real", folder.filePath("way")));
    EXPECT_EQ(disk.write({"a"}, "new", "old").kind, changedOnDisk);
    EXPECT_EQ(disk.write({"way", "a"}, "new", "old").kind, changedOnDisk);
    // A link is accepted as the root folder itself, though not on the way below it. Writing old
    // over old leaves the contents as the checks below need them.
    EXPECT_EQ(FolderDisk(folder.filePath("way")).write({"a"}, "old", "old").kind, written);
    // Gives the same file a second name. Putting a new file in place of one name would part the
    // two, so the write is refused with a reason that names the path.
    ASSERT_EQ(link(file.c_str(), (file + "2").c_str()), 0);
    EXPECT_THAT(disk.write({"real", "a"}, "new", "old").why.toStdString(), testing::HasSubstr("real/a"));
    EXPECT_EQ(read({"real", "a"}), "old");
}

TEST_F(FolderDiskOnFiles, keepsWhatIsSavedWhileItWrites)
{
    // The system interrupts us as soon as the new bytes have a file of their own.
    const Descriptor file(open(made("a").c_str(), O_WRONLY | O_APPEND));
    const Descriptor watched(open(QFile::encodeName(folder.path()).constData(), O_DIRECTORY));
    // The watch begins after a was made, so only a file made later sets it off. It fires once, and
    // thus "er" is added a single time.
    if (fcntl(watched, F_NOTIFY, DN_CREATE) != 0)
        GTEST_SKIP() << "this system does not tell of new files";
    // A lambda used as a signal handler cannot capture, so the descriptor goes through a static,
    // which is set anew on each run.
    static int saved;
    saved = file;
    const auto handler = std::signal(SIGIO, [](int) { std::ignore = ::write(saved, "er", 2); });
    EXPECT_EQ(disk.write({"a"}, "new", "old").kind, changedOnDisk);
    std::signal(SIGIO, handler);
    EXPECT_EQ(read({"a"}), "older");
    EXPECT_EQ(DiskSystem(folder.path()).entries({}).size(), 1);
}

TEST_F(FolderDiskOnFiles, saysWhyThereIsNoRoomAndLeavesNothingBehind)
{
    made("a");
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    // Only the soft limit is lowered; with the hard one untouched it can be raised again without
    // special rights.
    const rlimit narrow{5, usual.rlim_max};
    // By default this signal ends the process; when it is ignored, the write fails with EFBIG
    // instead.
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &narrow);
    const Answer answer = disk.write({"a"}, "much longer", "old");
    setrlimit(RLIMIT_FSIZE, &usual);
    std::signal(SIGXFSZ, handler);
    EXPECT_TRUE(answer.why.contains(qt_error_string(EFBIG))) << answer.why.toStdString();
    EXPECT_EQ(read({"a"}), "old");
    EXPECT_EQ(DiskSystem(folder.path()).entries({}).size(), 1);
}
