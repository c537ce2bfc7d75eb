/*
 * Builds a small folder tree in memory and reads it directly and through Tree. MemorySystem
 * answers for one path at a time and throws a Failure with its kind; Tree turns the open folders
 * into rows with a depth and collects failures instead of throwing them. The sample holds hidden,
 * denied and linked entries, so one tree serves the tests of both.
 */
#include "BrovikFolder/MemorySystem.h"
#include "BrovikFolder/Tree.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Folder;
using File = MemorySystem::File;
using Directory = MemorySystem::Directory;
using Link = MemorySystem::SymbolicLink;

static MemorySystem sample()
{
    return MemorySystem({
        {"b", Directory{{{"Deep", Directory{{{"x.txt", File{"x"}}}}}}}},
        {"A", Directory{}},
        {"a.txt", File{"abc"}},
        {"page 10", File{}},
        {"page 2", File{}},
        {"Kit.app", Directory{{{"inside", File{}}}, true}},
        {".git", Directory{}},
        {"closed", MemorySystem::DeniedDirectory{}},
        {"loop", Link{{"pool"}}},
        {"pool", Link{{"loop"}}},
        {"short", Link{{"b", "Deep"}}},
    });
}

// Gives nothing when the operation succeeds. An exception of another type passes through and fails
// the test.
static std::optional<Failure::Kind> failureOf(const std::function<void()>& operation)
{
    try {
        operation();
    } catch (const Failure& failure) {
        return failure.kind;
    }
    return {};
}

TEST(MemorySystem, saysWhyAPathLeadsNowhere)
{
    using enum Failure::Kind;
    constexpr auto none = std::nullopt;
    const MemorySystem system = sample();
    // A link is followed in the middle of a path, so "short" leads to x.txt, while "loop" and
    // "pool" point at each other and end as a linkLoop. Names are limited by their UTF-8 bytes:
    // 255 times "n" fits, but 128 times U+00E9 makes 256.
    const struct {
        Path path;
        std::optional<Failure::Kind> listing, reading;
    } cases[]{
        {{}, none, notAFile},
        {{"b", "Deep"}, none, notAFile},
        {{"short", "x.txt"}, notADirectory, none},
        {{"a.txt", "x"}, notADirectory, notADirectory},
        {{"a.txt", ".."}, invalidPath, invalidPath},
        {{"no"}, notFound, notFound},
        {{"A.TXT"}, notFound, notFound},
        {{"closed"}, denied, denied},
        {{"closed", "x"}, denied, denied},
        {{"loop"}, linkLoop, linkLoop},
        {{QString(255, 'n')}, notFound, notFound},
        {{QString(128, QChar(0xE9))}, nameTooLong, nameTooLong},
    };
    for (const auto& [path, listing, reading] : cases) {
        EXPECT_EQ(failureOf([&] { system.entries(path); }), listing) << joined(path).toStdString();
        EXPECT_EQ(failureOf([&] { system.contents(path); }), reading) << joined(path).toStdString();
    }
    const MemorySystem anyCase({{"readme", File{"small"}}, {"ReadMe", File{"large"}}}, false);
    // When case does not matter an exact name still comes first, so "readme" finds "small" and
    // "README" the other file.
    EXPECT_EQ(anyCase.contents({"README"}), "large");
    EXPECT_EQ(anyCase.contents({"readme"}), "small");
}

static std::string shown(const Tree::Rows& rows)
{
    QStringList names;
    for (const Row& row : rows.rows)
        names << QString(row.depth, '>') + row.entry.name;
    return names.join(u", ").toStdString();
}

TEST(Tree, showsRowsInTheOrderInWhichPeopleLook)
{
    const auto system = std::make_shared<MemorySystem>(sample());
    // Folders come first and numbers in names sort by value, so page 2 precedes page 10. Kit.app
    // and the links stand among the files, and Kit.app stays shut although it is asked to be open.
    // The denied folder keeps its row and is listed in failures.
    EXPECT_EQ(shown(Tree{system}.rows({{"b"}, {"closed"}, {"Kit.app"}})),
        "A, b, >Deep, closed, a.txt, Kit.app, loop, page 2, page 10, pool, short");
    EXPECT_TRUE(Tree{system}.rows({{"closed"}}).failures.contains({"closed"}));
    EXPECT_EQ(shown(Tree{system, {true, true}}.rows({{"Kit.app"}})),
        ".git, A, b, closed, a.txt, Kit.app, >inside, loop, page 2, page 10, pool, short");
    EXPECT_TRUE(Tree{system}.isRepository({}));
    EXPECT_FALSE(Tree{system}.isRepository({"closed"}));
}

TEST(Tree, findsTheVisibleFolderOfAHiddenFile)
{
    const Tree tree{std::make_shared<MemorySystem>(sample())};
    const Path file{"b", "Deep", "x.txt"};
    // With nothing open, Deep has no row, so the nearest shown folder is b.
    EXPECT_EQ(shownAncestor(file, tree.rows({}).rows), Path{"b"});
    EXPECT_EQ(shownAncestor(file, tree.rows({{"b"}, {"b", "Deep"}}).rows), (Path{"b", "Deep"}));
    EXPECT_EQ(shownAncestor({"a.txt"}, tree.rows({}).rows), std::nullopt);
}
