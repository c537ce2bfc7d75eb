/*
 * Drives a search panel through its commands and checks what it shows, says and writes. The panel
 * answers a command with a list of effects; Host carries these out against a temporary folder and
 * hands the outcome back, which can bring further effects. Because this runs by nested calls, one
 * press can go through reading, asking and writing before it returns. Tests that need a write or
 * undo still under way put it off and run it later. Others feed a bare Panel by hand, without a
 * disk.
 */
#include "BrovikFolder/DiskSystem.h"
#include "BrovikFolder/Search/FolderDisk.h"
#include "BrovikFolder/Search/PanelBars.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <gmock/gmock.h>

using namespace BrovikKit::Folder;
using namespace BrovikKit::Folder::Search;
using RowId = Outline::RowId;

/// A host with a real folder. It carries out all effects at once, but for those that are put off.
class Host {
public:
    // The replacement is two characters longer than the pattern, so matches behind a replaced one
    // move and the tests can see whether marks follow them.
    Host()
    {
        panel.bar.query.pattern = "cat";
        panel.bar.replacement = "horse";
    }

    void write(const char* name, const QByteArray& bytes)
    {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(bytes) == bytes.size());
    }
    QByteArray read(const char* name) const { return system().contents({name}); }
    std::map<QString, QByteArray> all() const
    {
        std::map<QString, QByteArray> all;
        for (const Entry& entry : system().entries({}))
            all[entry.name] = system().contents({entry.name});
        return all;
    }
    DiskSystem system() const { return DiskSystem(folder.path()); }

    void press(Command command) { carryOut(panel.handle(command)); }

    void carryOut(const Effects& effects)
    {
        for (const AnyEffect& effect : effects)
            std::visit([&](const auto& one) { run(one); }, effect);
    }
    void carryOutLate() { carryOut(std::exchange(late, {})); }

    // Runs the whole search before it returns, feeding each event back under the number the search
    // was started with. The loop ends at the empty result that follows the last event.
    void run(const Effect::StartSearch& start)
    {
        Slices slices(
            Walker({std::make_shared<DiskSystem>(folder.path())}, panel.searchOptions()), Finder(start.query), 100);
        while (const auto event = slices.next().result())
            carryOut(panel.receive(start.number, *event));
    }
    // Nothing is left to stop here, since a started search has already run to its end within
    // carryOut.
    void run(const Effect::CancelSearch&) { }
    void run(const Effect::Show& show) { shown = show; }
    void run(const Effect::ReadFiles& read)
    {
        Replacement::Contents contents;
        for (const Path& path : read.paths)
            contents[path] = system().contents(path);
        carryOut(panel.filesRead(read.number, contents));
    }
    void run(const Effect::Confirm& confirm)
    {
        // Kept first, since pressing confirm goes on to the write inside this very call. Without
        // confirms the panel is left waiting at its question.
        question = confirm;
        if (confirms)
            press(Command::confirmReplace);
    }
    void run(const Effect::Write& write)
    {
        // The exchange clears the flag, so only one effect is put off, and carryOutLate, which
        // comes through here again, really writes.
        if (std::exchange(putsOff, false)) {
            late = {write};
            return;
        }
        const auto [report, journal] = write.plan.write(disk);
        carryOut(panel.written(report, journal));
    }
    void run(const Effect::Undo& undo)
    {
        if (std::exchange(putsOff, false))
            late = {undo};
        else
            carryOut(panel.undone(undo.journal.undo(disk)));
    }
    void run(const Effect::Say& say) { said = say.line; }

    // Must stay above disk, which is built from its path: members are set up in the order they are
    // declared.
    QTemporaryDir folder;
    Replacement::FolderDisk disk{folder.path()};
    Panel panel;
    bool confirms = true;
    bool putsOff = false; ///< the next write or undo
    Effects late;
    std::optional<Effect::Show> shown;
    Effect::Confirm question;
    QString said;
};

TEST(Panel, replacesAndTakesItBackByteForByte)
{
    Host host;
    host.write("a",
        "\xEF\xBB\xBF"
        "cat\r\ncat cat\n");
    host.write("b", "Cat\xC3\xA9");
    host.write("fixed", "cat");
    host.write("other", "dog");
    ASSERT_TRUE(QFile::setPermissions(host.folder.filePath("fixed"), QFile::ReadOwner));
    const auto before = host.all();

    host.press(Command::search);
    // Three matches in a, one in b, where Cat counts because case is ignored, and one in fixed.
    EXPECT_EQ(status(host.panel), "5 matches in 3 files");
    host.press(Command::toggleReplace);
    host.press(Command::next);
    host.press(Command::next);
    // The second match starts at 5: cat and the line end take five characters, and the byte order
    // mark is not counted.
    EXPECT_EQ(host.shown, (Effect::Show{{"a"}, {5, 3}}));
    host.press(Command::toggleMark);
    EXPECT_EQ(ReplaceLine(host.panel).count, "4 of 5 checked");
    EXPECT_EQ(host.panel.shownOutline().row(1).replacement, "horse");

    host.press(Command::reviewReplace);
    EXPECT_EQ(host.question.title, "Replace 4 matches in 3 files?");
    // Four matches were asked for, but the one in fixed cannot be written, which leaves two in a
    // and one in b.
    EXPECT_EQ(host.panel.notice(), "Replaced 3 matches in 2 files; 1 file could not be written");
    EXPECT_EQ(host.read("a"), "\xEF\xBB\xBFhorse\r\ncat horse\n");
    // The first cat became horse, so the unchecked match moved from 5 to 7; the undo below brings
    // it back to 5.
    EXPECT_EQ(host.panel.outline.leftOutByName(), (LeftOut{{"a", {7}}})) << "the mark moves with its match";

    host.press(Command::undoReplace);
    EXPECT_EQ(host.all(), before);
    EXPECT_EQ(host.panel.outline.leftOutByName(), (LeftOut{{"a", {5}}}));
    EXPECT_FALSE(host.panel.offersUndo());
}

TEST(Panel, replacesOneMatchAndGoesToTheNext)
{
    Host host;
    host.write("a", "cat cat");
    host.press(Command::search);
    host.press(Command::replaceOne);
    EXPECT_EQ(host.said, "Replace is not shown");
    host.press(Command::toggleReplace);
    host.press(Command::next);
    host.press(Command::replaceOne);
    EXPECT_EQ(host.read("a"), "horse cat");
    // The replaced match has left the outline, so the remaining cat is now number 0 of file 0 and
    // already selected for the next press.
    EXPECT_EQ(host.panel.outline.selection(), RowId::match(0, 0));
    host.press(Command::replaceOne);
    EXPECT_EQ(host.read("a"), "horse horse");
    host.press(Command::undoReplace);
    host.press(Command::undoReplace);
    EXPECT_EQ(host.read("a"), "cat cat");
}

TEST(Panel, writesOnlyWhatWasReviewed)
{
    Host host;
    host.confirms = false;
    host.write("a", "cat cat");
    host.press(Command::search);
    host.press(Command::toggleReplace);
    // Each of these must withdraw a review that is waiting for its answer, so that confirming
    // afterwards writes nothing. The changes add up over the rounds: the match left out in the
    // second stays out, and one match remains to review.
    const std::function<void()> changes[]{
        [&] { host.panel.decline(); },
        [&] { host.panel.outline.setLeftOut(0, 0, true); },
        [&] { host.panel.bar.replacement = "mouse"; },
        [&] { host.panel.bar.query.isCaseSensitive = true; },
    };
    for (const auto& change : changes) {
        host.press(Command::reviewReplace);
        ASSERT_TRUE(host.panel.isEnabled(Command::confirmReplace)) << host.said.toStdString();
        change();
        host.press(Command::confirmReplace);
        EXPECT_EQ(host.read("a"), "cat cat");
    }
}

TEST(Panel, waitsForTheDiskBeforeItWritesAgain)
{
    Host host;
    host.write("a", "cat cat");
    host.press(Command::search);
    host.press(Command::toggleReplace);
    host.panel.outline.setLeftOut(0, 1, true);
    host.putsOff = true;
    host.press(Command::reviewReplace);
    host.press(Command::reviewReplace);
    EXPECT_EQ(host.said, "Files are still being written");
    host.press(Command::search); // forgets no write that runs
    host.panel.outline.setLeftOut(0, 1, true);
    host.carryOutLate();
    // The second match was at 4 and follows the growth of the first from three characters to five,
    // 4 + 2 = 6, though a new search ran before the write was reported.
    EXPECT_EQ(host.panel.outline.leftOutByName(), (LeftOut{{"a", {6}}}));

    host.putsOff = true;
    host.press(Command::undoReplace);
    host.press(Command::undoReplace);
    EXPECT_EQ(host.said, "Files are still being written");
    host.carryOutLate();
    EXPECT_EQ(host.read("a"), "cat cat");
    EXPECT_FALSE(host.panel.isEnabled(Command::undoReplace));
}

TEST(Panel, keepsAFailedUndoWithoutHoldingUpOtherFiles)
{
    Host host;
    const auto replace = [&](const char* pattern, const char* replacement) {
        host.panel.bar = {{pattern}, replacement};
        host.press(Command::search);
        host.press(Command::reviewReplace);
    };
    const auto undo = [&](int times) {
        while (times--)
            host.press(Command::undoReplace);
    };
    host.write("a", "cat");
    host.write("b", "cat dog");
    host.press(Command::toggleReplace);
    replace("cat", "horse");
    replace("dog", "mule");

    ASSERT_TRUE(QFile::setPermissions(host.folder.filePath("b"), QFile::ReadOwner));
    undo(1);
    EXPECT_EQ(host.said, "Nothing taken back; 1 file could not be written");
    // The undo of dog stays stuck on b, yet the older one of cat still gets through to a.
    undo(5);
    EXPECT_EQ(host.read("a"), "cat") << "an older replace is blocked";

    // These find cat only in a, since b reads "horse mule", and leave its bytes as they are. They
    // must not push out the undos still owed to b, which then come newest first: "horse mule",
    // "horse dog", "cat dog".
    for (int i = 0; i < 51; ++i) // more than the history holds
        replace("cat", "cat");
    undo(50);
    ASSERT_TRUE(QFile::setPermissions(host.folder.filePath("b"), QFile::ReadOwner | QFile::WriteOwner));
    undo(1);
    EXPECT_EQ(host.read("b"), "horse dog");
    undo(1);
    EXPECT_EQ(host.read("b"), "cat dog");
    EXPECT_FALSE(host.panel.isEnabled(Command::undoReplace));
}

TEST(Panel, hearsOnlyTheNewestSearch)
{
    Panel panel(Bar{{"cat"}});
    const auto numberOf = [](const Effects& effects) {
        for (const AnyEffect& effect : effects) {
            if (const auto* start = std::get_if<Effect::StartSearch>(&effect))
                return start->number;
        }
        return -1;
    };
    const int first = numberOf(panel.handle(Command::search));
    const Effects again = panel.handle(Command::search);
    EXPECT_TRUE(std::holds_alternative<Effect::CancelSearch>(again.first()));
    const Slice slice{.files = {{"a", Finder({"cat"}).hits("cat").list}}};
    // Events under the older number must change nothing: they neither add matches nor end the
    // search that now runs.
    panel.receive(first, slice);
    panel.receive(first, Cancelled{});
    EXPECT_TRUE(panel.isSearching());
    EXPECT_EQ(panel.outline.matchCount(), 0);
    panel.receive(numberOf(again), slice);
    panel.receive(numberOf(again), Finished{});
    EXPECT_EQ(status(panel), "1 match in 1 file");
}

TEST(Panel, saysWhatStandsAroundTheResults)
{
    Panel panel(Bar{{"cat"}});
    EXPECT_EQ(status(panel), "Type what to look for, then press Return.");
    const ResultBar before(panel);
    panel.handle(Command::search);
    const ResultBar searching(panel);
    EXPECT_EQ(searching.announcement(before), "Searching");
    panel.receive(1, Finished{});
    const ResultBar settled(panel);
    EXPECT_EQ(settled.announcement(searching), "No matches. Ignored and hidden files were not searched.");
    EXPECT_EQ(settled.announcement(settled), std::nullopt);
    EXPECT_FALSE(settled.isEnabled(ResultBar::Part::next));
    EXPECT_TRUE(settled.isEnabled(ResultBar::Part::results));

    panel.handle(Command::includeIgnored);
    panel.includeText = "*.md, *.txt\n ,";
    panel.excludeText = "build";
    panel.scope = {Scope::Kind::subfolder, {"src", "core"}};
    // Blank entries between commas and line breaks drop out of the words. No offered item counts
    // as selected while the scope is src/core and the folder at hand is src.
    const Where where(panel, {"src"});
    EXPECT_EQ(where.filesWords, "*.md, *.txt, not build, ignored too");
    EXPECT_EQ(where.scopeTitle, "In src/core");
    EXPECT_EQ(where.scopeItems.size(), 3);
    EXPECT_TRUE(
        std::none_of(where.scopeItems.begin(), where.scopeItems.end(), [](auto& item) { return item.isSelected; }));
    EXPECT_EQ((Scope{Scope::Kind::openFiles}.searchTitle()), "Search in the open files");
}

TEST(Command, hasAKeyOfItsOwn)
{
    // A set keeps equal texts once, so a chord shared by two commands would make it smaller than
    // the list.
    QSet<QString> keys;
    for (const Command command : allCommands)
        keys.insert(chord(command).text());
    EXPECT_EQ(keys.size(), allCommands.size());
    EXPECT_EQ(chord(Command::previous).text(), "Shift-Command-G");
    EXPECT_EQ(chord(Command::foldAll).text(), "Option-Left Arrow");
    EXPECT_EQ(menuTitle(Command::foldAll), "Collapse All");
}
