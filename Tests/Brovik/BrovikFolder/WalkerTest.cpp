/*
 * Checks which files a folder walk hands out, why it passes over others, and that searching them
 * in portions ends properly. A small tree in memory serves several tests, and walked() turns a
 * whole walk into one line of text to compare. Walker goes on from step to step within a budget,
 * Slices makes a row of events of it, and search and changes run it to the end or until told to
 * stop. Further tests check which bytes count as text and hold the file system on disk against the
 * one in memory.
 */
#include "BrovikFolder/DiskSystem.h"
#include "BrovikFolder/MemorySystem.h"
#include "BrovikFolder/Search/Bytes.h"
#include "BrovikFolder/Search/Slices.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <gmock/gmock.h>
#include <sys/stat.h>

using namespace BrovikKit::Folder;
using namespace BrovikKit::Folder::Search;
using File = MemorySystem::File;
using Directory = MemorySystem::Directory;

/// "path" for a text, "path: reason" for what was left out, in the order of the walk.
static std::string walked(Walker walker, int size = 1000)
{
    static const char* const reasons[]{
        "too large", "unreadable", "not text", "ignored", "hidden", "package", "link", "too long"};
    QStringList lines;
    while (!walker.isFinished()) {
        const Step step = walker.step(size);
        // The texts of a step come before its skips. With a size of 1000 the whole sample fits in
        // one step and all texts lead; with 1 both kinds appear in the order they were met.
        for (const Step::Text& text : step.texts)
            lines << joined(text.path);
        for (const Skip& skip : step.skipped)
            lines << joined(skip.path) + ": " + reasons[int(skip.reason)];
    }
    return lines.join(u", ").toStdString();
}

// The root ignores *.log and src takes b.log back in, so a.log and src/deep/c.log are left out
// while src/b.log is found. The 101 bytes of large are one more than the limit of 100 used below.
static Tree sample()
{
    return {std::make_shared<MemorySystem>(MemorySystem::Children{
        {".gitignore", File{"*.log\nout/\n"}},
        {".git", Directory{}},
        {"a.log", File{"match"}},
        {"b.txt", File{"match\n"}},
        {"data", File{QByteArray("match\0", 6)}},
        {"Kit", Directory{{}, true}},
        {"link", MemorySystem::SymbolicLink{{"b.txt"}}},
        {"closed", MemorySystem::DeniedDirectory{}},
        {"latin", File{"\xE9"}},
        {"large", File{QByteArray(101, 'x')}},
        {"out", Directory{{{"b.txt", File{"match"}}}}},
        {"src",
            Directory{{
                {".gitignore", File{"!b.log"}},
                {"b.log", File{"match"}},
                {"deep", Directory{{{"c.log", File{"match"}}, {"d.txt", File{"\xEF\xBB\xBFmatch"}}}}},
            }}},
    })};
}

TEST(Walker, leavesOutWhatItShouldAndSaysWhy)
{
    const Options options{.maxFileBytes = 100, .readers = 4};
    EXPECT_EQ(walked(Walker(sample(), options)),
        "src/deep/d.txt, src/b.log, b.txt, .git: ignored, closed: unreadable, out: ignored, src/deep/c.log: ignored, "
        "src/.gitignore: hidden, .gitignore: hidden, a.log: ignored, data: not text, Kit: package, large: too large, "
        "latin: not text, link: link");

    Options all = options;
    all.searchesHidden = true;
    all.honoursIgnoreFiles = false;
    all.ignoredNames = {"closed", "data", "Kit", "large", "latin", "link"};
    all.excludePatterns = QStringList{"/src/deep/"};
    // Later patterns win: *.txt takes in out/b.txt and the next one puts it out again. Now .git is
    // entered, but it is empty and so leaves no line.
    all.includePatterns = QStringList{"*.txt", "!/out/*.txt", "*.log"};
    EXPECT_EQ(walked(Walker(sample(), all), 1),
        "closed: ignored, out/b.txt: ignored, src/b.log, src/deep: ignored, src/.gitignore: ignored, a.log, "
        ".gitignore: ignored, b.txt, data: ignored, Kit: ignored, large: ignored, latin: ignored, link: ignored");

    // A walk that starts below the root still heeds the rules above: c.log is out because of the
    // root's .gitignore.
    EXPECT_EQ(walked(Walker(sample(), options, {"src", "deep"})), "src/deep/d.txt, src/deep/c.log: ignored");
    EXPECT_EQ(walked(Walker(sample(), options, {"none"})), "none: unreadable");
    // Text handed in takes the place of the stored bytes, so large is no longer too large, but it
    // does not lift an ignore rule.
    EXPECT_THAT(walked(Walker(sample(), options, {}, {{{"large"}, "text"}, {{"a.log"}, "text"}})),
        testing::AllOf(testing::HasSubstr(", large,"), testing::HasSubstr("a.log: ignored")));
}

TEST(Walker, ignoresANameHoweverItsAccentsAreStored)
{
    // Each name is ignored in the other spelling: a letter with a combining accent against a
    // single character. The walk reports names as they are stored.
    const Tree tree{std::make_shared<MemorySystem>(MemorySystem::Children{{"e\u0301", File{}}, {"ü", File{}}})};
    EXPECT_EQ(walked(Walker(tree, {.ignoredNames = {"é", "u\u0308"}})), "e\u0301: ignored, ü: ignored");
}

TEST(Walker, passesOverAHugeIgnoreFile)
{
    // This .gitignore has 2'000'003 bytes. Over the first limit it is passed over and a is found;
    // under the second its rule for a counts.
    const Tree tree{std::make_shared<MemorySystem>(
        MemorySystem::Children{{".gitignore", File{"a\n#" + QByteArray(2'000'000, '-')}}, {"a", File{}}})};
    EXPECT_EQ(walked(Walker(tree, {.maxFileBytes = 10})), "a, .gitignore: hidden");
    EXPECT_EQ(walked(Walker(tree, {.maxFileBytes = 3'000'000})), ".gitignore: hidden, a: ignored");
}

TEST(Walker, visitsNoMoreThanItsBudget)
{
    Walker walker(sample(), {});
    EXPECT_EQ(walker.step(0).texts.size(), 0); // enters the root
    const Walker copy = walker;
    EXPECT_EQ(walker.step(5).texts.size(), 2); // closed, src, deep, and two files
    EXPECT_EQ(Walker(copy).step(5).texts.size(), 2) << "a copy walks by itself";
}

TEST(Walker, findsTheSameFilesHoweverManyItOpensAhead)
{
    MemorySystem::Children root;
    QStringList expected;
    for (int i = 100; i < 500; ++i) {
        MemorySystem::Children below;
        for (const char* name : {"x", "y"})
            below.insert({name, Directory{{{"f", File{"text"}}}}});
        root.insert({QString::number(i), Directory{below}});
        expected << QStringLiteral("%1/x/f, %1/y/f").arg(i);
    }
    const Tree tree{std::make_shared<MemorySystem>(root)};
    EXPECT_EQ(walked(Walker(tree, {}), 7), expected.join(u", ").toStdString());
}

TEST(Slices, endWithOneLastWord)
{
    const Finder finder({"match"});
    const auto kinds = [&](int size, int cancelAfter) {
        Slices slices(Walker(sample(), {}), finder, size);
        std::string kinds;
        for (int i = 0;; ++i) {
            if (i == cancelAfter)
                slices.cancel();
            const std::optional<Event> event = slices.next().result();
            if (!event)
                return kinds;
            // The letter is picked by the event's place in the variant: slice, finished,
            // cancelled.
            kinds += "sfc"[event->index()];
        }
    };
    EXPECT_EQ(kinds(1000, -1), "sf");
    // A size of 0 gets no further than the root, so only the cancel ends this walk, after two
    // slices.
    EXPECT_EQ(kinds(0, 2), "ssc");
    EXPECT_EQ(kinds(10, 0), "c");
}

TEST(Search, goesOnUntilCancelled)
{
    const Finder finder({"match"});
    const Outcome all = search(Walker(sample(), {}), finder, [] { return false; });
    EXPECT_EQ(all.results.matchCount(), 3);
    EXPECT_EQ(all.results.files.front().name, "src/deep/d.txt");
    int asked = 0;
    // The sixth question is the first answered with yes. What was found until then is kept and
    // marked as incomplete.
    const Outcome some = search(Walker(sample(), {}), finder, [&] { return ++asked > 5; });
    EXPECT_FALSE(some.results.isComplete);
    EXPECT_EQ(some.results.matchCount(), 1);
    const Changes changed = changes(Walker(sample(), {}), finder, "x", [] { return false; });
    ASSERT_EQ(changed.changes.size(), 3);
    EXPECT_EQ(changed.changes.last(), (BrovikKit::Search::Change{"b.txt", "match\n", "x\n", 1}));
}

TEST(Bytes, comeBackAsTheyWere)
{
    const QByteArray mark = "\xEF\xBB\xBF";
    for (const QByteArray& bytes : {QByteArray("a\r\nb"), mark + "a\r\nb", mark, mark + mark + "a", "a" + mark,
             QByteArray("\xEF\xBF\xBF\xF0\x9F\x91\x8B"), QByteArray()}) {
        const auto text = Replacement::Bytes::text(bytes);
        ASSERT_TRUE(text && BrovikKit::Search::Utf8::isText(bytes)) << bytes.toHex().toStdString();
        EXPECT_EQ(Replacement::Bytes::data(*text, bytes), bytes) << bytes.toHex().toStdString();
    }
    // In turn: a zero, an overlong form, half a surrogate pair, a sequence cut short and a value
    // above U+10FFFF. Both checks must turn each of them down.
    for (const QByteArray& bytes : {QByteArray("a\0b", 3), QByteArray("\xC0\x80"), QByteArray("\xED\xA0\x80"),
             QByteArray("a\xE2\x82"), QByteArray("\xF4\x90\x80\x80")})
        EXPECT_FALSE(Replacement::Bytes::text(bytes) || BrovikKit::Search::Utf8::isText(bytes))
            << bytes.toHex().toStdString();
}

TEST(DiskSystem, readsRegularFilesInItsFolderOnly)
{
    const QTemporaryDir folder;
    QFile file(folder.filePath("a"));
    ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write("text") == 4);
    file.close();
    // Opening a pipe to read normally waits for a writer, which would hang the walk below. It is
    // listed as a file but reported as unreadable.
    ASSERT_EQ(mkfifo(QFile::encodeName(folder.filePath("pipe")).constData(), 0600), 0);
    ASSERT_TRUE(QFile::link("a", folder.filePath("link")) && QDir(folder.path()).mkdir("below"));

    const Tree tree{std::make_shared<DiskSystem>(folder.path())};
    using Kind = Entry::Kind;
    EXPECT_EQ(tree.children({}),
        (QList<Entry>{{"below", Kind::directory}, {"a", Kind::file, false, 4}, {"link", Kind::symbolicLink},
            {"pipe", Kind::file}}));
    EXPECT_EQ(tree.contents({"a"}), "text");
    EXPECT_EQ(walked(Walker(tree, {})), "a, link: link, pipe: unreadable");
    EXPECT_THROW(tree.contents({"..", "a"}), Failure);
    // Files in /proc report a size of 0 although they have contents, so the size cannot tell how
    // much to read.
    EXPECT_FALSE(DiskSystem("/proc").contents({"version"}).isEmpty());
}

TEST(DiskSystem, isSearchedAsTheSameFilesInMemoryAre)
{
    const QByteArray lines = QByteArray("é, and no word of it\r\n").repeated(9000);
    // The cases sit on edges: 65'530 + 6 bytes make exactly 64 KiB, large is one byte over the
    // limit set below, and the zero in "late zero" comes some 207'000 bytes after a match, which
    // must then not count.
    const MemorySystem::Children files{
        {"empty", File{}},
        {"fills the buffer", File{QByteArray(65'530, '\n') + "match\n"}},
        {"large", File{QByteArray(500'001, '\0')}},
        {"late zero", File{"match\n" + lines + '\0'}},
        {"long line", File{"match\n" + QByteArray(200'000, '-') + "match\nmatch"}},
        {"many lines", File{"\xEF\xBB\xBF" + lines + "match\n" + lines + "a match"}},
    };
    const QTemporaryDir folder;
    for (const auto& [name, node] : files) {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(std::get<File>(node).bytes) >= 0);
    }
    const Options options{.maxFileBytes = 500'000};
    const Walker disk({std::make_shared<DiskSystem>(folder.path())}, options);
    const Walker memory({std::make_shared<MemorySystem>(files)}, options);
    EXPECT_TRUE(Walker(disk).step(100) == Walker(memory).step(100));
    // The second pattern crosses a line end. Both are found in the same three files: "fills the
    // buffer", "long line" and "many lines".
    for (const char* pattern : {"match", "\nmatch"}) {
        const Slice slice = Walker(disk).search(100, Finder({pattern}));
        EXPECT_EQ(slice.files.size(), 3);
        EXPECT_TRUE(slice == Walker(memory).search(100, Finder({pattern}))) << pattern;
    }
}
