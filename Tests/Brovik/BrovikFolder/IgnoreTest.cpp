/*
 * Checks the reading of ignore files and what they say about paths. Rules::parse turns lines into
 * rules, decision() judges one path by them, and Stack lays the rules of nested folders over each
 * other. Here decision() looks at the path alone, while isIgnored() on a Stack also looks at the
 * folders above it.
 */
#include "BrovikFolder/Ignore.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Folder;
using namespace BrovikKit::Folder::Ignore;

TEST(Ignore, readsLinesAsPeopleWriteThem)
{
    const struct {
        const char* lines;
        const char* ignored; // paths, separated by "|"; folders end in "/"
        const char* kept;
    } cases[]{
        {"\uFEFF# note\n\n  \n!\n/\n!/", "", "note|x| "},
        {"foo  \r\n", "foo|a/foo|foo/", "foo  |foo/a"},
        {"foo\\ ", "foo ", "foo"},
        {"foo\\\\ ", "foo\\", "foo\\ "},
        {"\\#x\n\\!y\n #z", "#x|!y| #z", "x|y|#z"},
        {"doc/", "doc/|a/doc/", "doc"},
        {"/doc", "doc", "a/doc"},
        {"a/doc", "a/doc", "b/a/doc|a/doc/x"},
        {"**/doc", "doc|x/y/doc", "docs"},
        {"doc/**", "doc/a|doc/a/b", "doc/"},
        {"a/**/b", "a/b|a/m/b|a/m/n/b", "a/b/c|b"},
        {"a/**/b/**/c", "a/b/c|a/b/x/b/c|a/x/b/y/c", "a/c/b|a/b"},
        {"**", "x|a/b", ""},
        {"a**b", "ab|axb", "a"},
        {"*.txt\n!keep.txt", ".txt|a.b.txt|a/b.txt", "keep.txt|a.txt.c"},
        {"!keep.txt\n*.txt", "keep.txt", ""},
        {"?", "a|\U0001F44B", "ab"},
        {"[abc\n[[:nope:]]\nx\\\na\\/b\na//b", "", "[abc|a|x|x\\|a/b"},
        {"[!a-c]x", "dx", "bx|x"},
        {"[]]\n[a-]\n[9-7]", "]|a|-|9", "7|8"},
        {"[[:alpha:][:digit:]_]", "q|7|_", "\u00E9|-"},
        {"[\\]-a]", "]|^|a", "b"},
    };
    for (const auto& [lines, ignored, kept] : cases) {
        const Rules rules = Rules::parse(lines);
        const auto check = [&](const char* paths, bool isIgnored) {
            for (const QString& path : QString(paths).split(u'|', Qt::SkipEmptyParts)) {
                const bool isFolder = path.endsWith(u'/');
                // chopped takes the flag as 0 or 1, so only a folder loses its slash.
                const Path names = path.chopped(isFolder).split(u'/');
                // When no line speaks about a path there is no value, which counts as kept.
                EXPECT_EQ(rules.decision(names, isFolder).value_or(false), isIgnored)
                    << lines << " for " << path.toStdString();
            }
        };
        check(ignored, true);
        check(kept, false);
    }
    EXPECT_TRUE(Rules::parse("\uFEFF\n#\n").rules.isEmpty());
    EXPECT_EQ(Rules::parse("foo\r\n"), Rules::parse("foo\n"));
}

TEST(Ignore, foldsTheCaseOfNamesOnly)
{
    // The name is folded but a range in brackets is not: "q" lies outside [A-Z], and "Q" becomes
    // "q" and lies in [a-z].
    const std::tuple<const char*, const char*, bool> cases[]{
        {"README", "readme", true}, {"[[:upper:]]", "q", true}, {"[a-z]", "Q", true}, {"[A-Z]", "q", false}};
    for (const auto& [line, name, isIgnored] : cases)
        EXPECT_EQ(Rules::parse(line).decision({name}, false, true).has_value(), isIgnored) << line;
}

TEST(Ignore, letsTheInnermostFileDecide)
{
    // The file pushed last is asked first. It is silent on sub/y.log, so "*.log" from the outer
    // one decides.
    const Stack stack = Stack()
                            .pushing(Rules::parse("*.log\nbuild/\n!build/keep\nsub/x"), {})
                            .pushing(Rules::parse("!x.log\nsub"), {"sub"});
    EXPECT_TRUE(stack.decision({"x.log"}, false));
    EXPECT_FALSE(stack.decision({"sub", "x.log"}, false));
    EXPECT_TRUE(stack.decision({"sub", "y.log"}, false));
    EXPECT_FALSE(stack.decision({"sub"}, true)) << "a file judges its own folder";
    EXPECT_TRUE(stack.isIgnored({"build", "keep"}, false)) << "taken back from an ignored folder";
    EXPECT_FALSE(stack.isIgnored({}, true));
}

TEST(Ignore, answersAtOnceWhateverAFileAsks)
{
    // Both patterns almost match and then fail on "b". A matcher that tried each way to split the
    // "a"s would not finish in useful time, and the test would hang.
    const Path deep = QStringList(200, "a");
    const QString hostile = QString("**/a/").repeated(30) + "b";
    EXPECT_FALSE(Rules::parse(hostile).decision(deep, false));
    EXPECT_FALSE(Rules::parse(QString("*a").repeated(40) + "b").decision({QString(250, 'a')}, false));
}
