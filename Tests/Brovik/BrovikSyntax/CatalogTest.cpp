/*
 * Checks how languages are found, loaded from JSON files and turned into scanners. A folder yields
 * both entries and problems, so one bad file doesn't cost the others. The loaded entries are then
 * merged with the built-in ones, and lookups by id or file name run over the merged list. A File
 * is the editable description, and makeEntry turns it into the language that does the scanning.
 */
#include "BrovikSyntax/Catalog.h"

#include "Core/Files.h"
#include "Samples.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

using namespace BrovikKit::Syntax;
using namespace BrovikKit::Syntax::Catalog;

static QStringList titles(const std::vector<Entry>& entries)
{
    QStringList titles;
    for (const Entry& entry : entries)
        titles += entry.title;
    return titles;
}

// Endings ignore case, ids don't. The last ending decides, and a leading dot doesn't begin one:
// ".swift" is plain, while ".bashrc" is known by its whole name. Whatever is unknown falls back to
// plain.
TEST(Catalog, knowsTheLanguagesThatComeWithIt)
{
    EXPECT_TRUE(problems().isEmpty()) << problems().join(u'\n').toStdString();
    const std::pair<const char*, const char*> cases[]{
        {"main.CPP", "cpp"},
        {"CMakeLists.txt", "cmake"}, // the whole name wins over its ending
        {"notes.txt", "plain"},
        {"a.swift", "swift"},
        {"a.tar.yml", "yaml"},
        {".bashrc", "shell"},
        {".swift", "plain"},
        {"swift", "plain"},
        {"a.", "plain"},
    };
    for (const auto& [name, id] : cases)
        EXPECT_EQ(entryForFileName(name).id, QString(id)) << name;
    EXPECT_EQ(entryForId("python").title, "Python");
    EXPECT_EQ(entryForId("Python").id, "plain");
}

TEST(Catalog, readsAFolderAndSaysWhatIsWrong)
{
    // The first three files load: unknown keys are ignored, and null counts as absent where a
    // value is optional. The next four each cause one problem, for a wrong type, a missing title,
    // an id that differs from the file's name or an incomplete comment pair. The last two hold
    // broken JSON yet cause none, because their names don't qualify.
    QTemporaryDir folder;
    const std::pair<const char*, const char*> files[]{
        {"z.json", R"({"id": "z", "title": "alpha", "endings": ["gz"], "unknown": 1, "quotes": null})"},
        {"plain.json", R"({"id": "plain", "title": "Mine"})"},
        {"swift.json", R"({"id": "swift", "title": "Swift"})"},
        {"b.json", R"({"id": "b", "title": "B", "folds": "Python"})"},
        {"a.json", R"({"id": "a", "title": null})"},
        {"Foo.json", R"({"id": "foo", "title": "Foo"})"},
        {"c.json", R"({"id": "c", "title": "C", "blockComment": {"open": "("}})"},
        {"d.JSON", "{"},
        {".json", "{"},
    };
    for (const auto& [name, text] : files)
        Platform::writeFile(folder.filePath(name), text);

    const Folder loaded = loadFolder(folder.path());
    ASSERT_EQ(loaded.problems.size(), 4) << loaded.problems.join(u'\n').toStdString();
    // Problems come in order of the file names, with capitals first.
    EXPECT_EQ(loaded.problems[0], "Foo.json: its id is foo");
    EXPECT_TRUE(loaded.problems[1].startsWith("a.json: title: "));
    EXPECT_TRUE(loaded.problems[2].startsWith("b.json: folds: "));
    EXPECT_TRUE(loaded.problems[3].startsWith("c.json: blockComment: "));

    const auto entries = withBuiltIns(loaded.entries);
    // Sorting by title ignores case. "Mine" is absent because the id plain stays with the built-in
    // entry, whereas a loaded swift is put ahead of the built-in one.
    EXPECT_EQ(titles(entries), (QStringList{"alpha", "Plain Text", "Swift", "Swift"}));
    // The loaded file names no line comment, which tells its language from the built-in Swift.
    EXPECT_EQ(entryForId(entries, "swift").language->lineComment(), std::nullopt) << "the loaded one comes first";
    EXPECT_EQ(entryForId(entries, "plain").title, "Plain Text");
    EXPECT_EQ(entryForFileName(entries, "x.tar.gz").id, "z");

    EXPECT_TRUE(loadFolder(folder.filePath("none")).problems[0].startsWith("the Languages folder cannot be listed: "));
}

TEST(Catalog, makesALanguageOfAFile)
{
    const File file{
        .id = "x",
        .title = "X",
        .lineComments = {"", "--"},
        .blockComment = BlockComment{"(*", ""},
        .quotes = {"\"\"\"", ""},
        .keywords = {"elseIf"},
        .anyCase = true,
    };
    const Entry entry = file.makeEntry();
    // Empty marks are dropped, and a block comment without an end is dropped whole, so "(*" stays
    // plain. With anyCase the lower, upper and capitalised spellings count as keywords, while the
    // mixed "elseIf" in the text does not.
    EXPECT_EQ(described(*entry.language, "elseif ELSEIF Elseif elseIf (* 1 'a' \"b\"-- c"),
        "keyword[elseif] keyword[ELSEIF] keyword[Elseif] number[1] string[\"b\"] comment[-- c]");
    EXPECT_FALSE(entry.language->isProse());

    File full = file;
    full.prose = true;
    full.scanner = Scanner::yaml;
    full.folds = Folds::sections;
    // One File leaves most fields at their defaults and the other sets more of them; both must
    // come back equal from JSON.
    for (const File& original : {file, full})
        EXPECT_EQ(Platform::decodeJson<File>(Platform::parseJson(Platform::writeJson(encode(original)))), original);
}
