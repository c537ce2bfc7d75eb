/*
 * Checks how a path alone is turned into an entry, and how that entry is put into words. The flags
 * after the path tell a folder from a file and mark a repository. Folders are judged by their last
 * component, Swift files by their name and the folders around them, and other files by their full
 * name before their extension. The tables hold mostly edge cases, where two rules compete or a
 * name only resembles a known one.
 */
#include "BrovikIconsModel/Entry.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Icons;

TEST(Entry, ofFoldersFollowsTheirNames)
{
    using Kind = Folder::Kind;
    // Slashes at the end are dropped, and a path of nothing else is a plain folder. Case does not
    // matter for a whole name such as SRC, but a suffix has to start a word with its capital:
    // MyAppTests counts, mytests does not.
    const std::pair<const char*, Kind> folders[]{
        {"", Kind::plain},
        {"//", Kind::plain},
        {"Sources/", Kind::source},
        {"a/SRC", Kind::source},
        {"Sources/config", Kind::config},
        {"Assets.xcassets", Kind::assets},
        {"UITests", Kind::tests},
        {"MyAppTests", Kind::tests},
        {"mytests", Kind::plain},
        {".build", Kind::build},
    };
    for (const auto& [path, kind] : folders)
        EXPECT_EQ(entryFor(path, true, true), Entry(FolderEntry{kind, true})) << path;
    // The repository mark is part of an entry's identity, so two folders of one kind differ by it.
    EXPECT_NE(Entry(FolderEntry{Kind::tests, true}), Entry(FolderEntry{Kind::tests, false}));
}

TEST(Entry, ofSwiftFilesFollowsTheirPartInTheProject)
{
    using Kind = File::Kind;
    // The order of the rules shows where several fit. A manifest stays one inside Tests, while a
    // test folder outranks both main.swift and a plus sign in the name. Prefixes must end at a
    // word, so MockServer is a double and Mockingbird is not. View counts at the end of a name
    // only, which leaves ViewState a plain source.
    const std::pair<const char*, Kind> files[]{
        {"Package.swift", Kind::packageManifest},
        {"Tests/Package@swift-5.9.swift", Kind::packageManifest},
        {"PackageTests.swift", Kind::test},
        {"specs/main.swift", Kind::test},
        {"UnitTests/Theme+Colors.swift", Kind::test},
        {"Colors+Style.swift", Kind::extensionFile},
        {"main.swift", Kind::appEntry},
        {"Main.swift", Kind::source},
        {"HelloApp.swift", Kind::appEntry},
        {"Mock.swift", Kind::testDouble},
        {"MockServer.swift", Kind::testDouble},
        {"Stub_Network.swift", Kind::testDouble},
        {"Mockingbird.swift", Kind::source},
        {"ProfileStoreMock.swift", Kind::testDouble},
        {"Api.generated.swift", Kind::generated},
        {"ItemViewModel.swift", Kind::viewModel},
        {"ItemView.swift", Kind::view},
        {"ViewState.swift", Kind::source},
        {"HTTPClient.swift", Kind::service},
        {"CacheKeys.swift/", Kind::constants},
    };
    for (const auto& [path, kind] : files)
        EXPECT_EQ(entryFor(path, false, true), Entry(kind)) << path;
}

TEST(Entry, ofOtherFilesFollowsNameThenExtension)
{
    using Kind = Language::Kind;
    // A leading dot starts a name, not an extension, so .swift alone is unknown while .gitignore
    // is known as a whole. CMakeLists.txt is found by name before its extension could make it
    // plain text. Only the last extension counts, and an empty one, as in "dot.", tells nothing.
    const std::pair<const char*, Kind> files[]{
        {".swift", Kind::unknown},
        {"View.SWIFT", Kind::swift},
        {"a/b/MakeFile", Kind::make},
        {"CMakeLists.txt", Kind::cmake},
        {"notes.TXT/", Kind::plain},
        {".gitignore", Kind::gitignore},
        {".hidden", Kind::unknown},
        {"api.dockerfile", Kind::dockerfile},
        {"dockerfile.old", Kind::unknown},
        {"backup.tar.gz", Kind::unknown},
        {"Package.resolved", Kind::json},
        {"view.m", Kind::objectivec},
        {"dot.", Kind::unknown},
        {"", Kind::unknown},
        {"//", Kind::unknown},
    };
    for (const auto& [path, kind] : files)
        EXPECT_EQ(entryFor(path, false), Entry(kind)) << path;
}

TEST(Entry, describesItself)
{
    const std::pair<Entry, const char*> summaries[]{
        {FolderEntry{Folder::Kind::tests, true}, "Tests folder, Git repository"},
        {FolderEntry{}, "Folder"},
        {File::Kind::viewModel, "View model, Swift"},
        {File::Kind::source, "Swift source"},
        {Language::Kind::gitignore, "Git ignore file"},
        {Language::Kind::json, "JSON file"},
        {Language::Kind::cpp, "C++ source"},
        {Language::Kind::unknown, "File of unknown kind"},
    };
    // The call below is qualified because the bound name hides the function.
    for (const auto& [entry, summary] : summaries)
        EXPECT_EQ(BrovikKit::Icons::summary(entry), summary);
    EXPECT_EQ(appendingSummary(File::Kind::model, "Item.swift"), "Item.swift, Model, Swift");
}
