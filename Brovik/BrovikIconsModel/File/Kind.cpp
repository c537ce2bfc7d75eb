/*
 * Tells the part of a Swift file from its path alone, without reading the file. classify goes from
 * the strongest sign to the weakest: manifest, tests, extension, app entry, test double, then the
 * ending of the name. The first match wins, so moving a check changes results. Comparisons with
 * the words here heed upper and lower case.
 */
#include "BrovikIconsModel/File/Kind.h"

#include "BrovikIconsModel/Folder/Kind.h"
#include "BrovikIconsModel/Paths.h"

namespace BrovikKit::Icons::File {

namespace {

bool endsWithOneOf(const QString& stem, const QStringList& words)
{
    return std::any_of(words.begin(), words.end(), [&](const QString& word) { return stem.endsWith(word); });
}

/// "MockServer" starts with the word "Mock", "Mockingbird" does not.
bool startsWithWord(const QString& stem, const QStringList& words)
{
    return std::any_of(words.begin(), words.end(), [&](const QString& word) {
        if (!stem.startsWith(word))
            return false;
        // When the name ends with the word, next is the null character, which is no letter, so
        // "Mock" itself counts, as does "Mock2".
        const QChar next = stem.size() > word.size() ? stem[word.size()] : QChar();
        return !next.isLetter() || next.isUpper();
    });
}

bool isTestsFolder(const QString& name)
{
    return Folder::classify(name) == Folder::Kind::tests;
}

/// The kinds that the end of a name tells; the first that fits counts.
Kind kindByEnding(const QString& stem)
{
    // viewModel must stand before model, since "LoginViewModel" ends with both.
    static const std::pair<Kind, QStringList> endings[]{
        {Kind::generated, {".generated", "Generated"}},
        {Kind::viewModel, {"ViewModel"}},
        {Kind::coordinator, {"Coordinator"}},
        {Kind::view, {"View"}},
        {Kind::model, {"Model"}},
        {Kind::protocolFile, {"Protocol", "Protocols"}},
        {Kind::service, {"Service", "Client", "Repository", "Store"}},
        {Kind::error, {"Error", "Errors"}},
        {Kind::configuration, {"Configuration", "Options", "Settings", "Config"}},
        {Kind::style, {"Style", "Modifier"}},
        {Kind::macro, {"Macro", "Macros"}},
        {Kind::constants, {"Constants", "Keys"}},
    };
    for (const auto& [kind, words] : endings) {
        if (endsWithOneOf(stem, words))
            return kind;
    }
    return Kind::source;
}

}

std::optional<Kind> classify(const QString& path)
{
    static const QString suffix = ".swift";
    QStringList folders = names(path);
    const QString name = folders.isEmpty() ? QString() : folders.takeLast();
    // A file named just ".swift" has no stem to judge.
    if (!name.endsWith(suffix) || name == suffix)
        return {};
    const QString stem = name.chopped(suffix.size());

    if (stem == "Package" || stem.startsWith("Package@swift-"))
        return Kind::packageManifest;
    // Comes before the doubles, so "Tests/MockServer.swift" is a test.
    if (std::any_of(folders.begin(), folders.end(), isTestsFolder) || endsWithOneOf(stem, {"Tests", "Test"}))
        return Kind::test;
    // "String+View" is an extension, not a view.
    if (stem.contains('+'))
        return Kind::extensionFile;
    if (stem == "main" || stem.endsWith("App"))
        return Kind::appEntry;
    const QStringList doubles{"Mock", "Fake", "Stub", "Spy"};
    // "ServerMock" matches by its end, "MockServer" by its start.
    if (endsWithOneOf(stem, doubles) || startsWithWord(stem, doubles))
        return Kind::testDouble;
    return kindByEnding(stem);
}

QString title(Kind kind)
{
    constexpr std::array titles{"Package manifest", "App entry", "Test", "Test double", "Generated file", "View model",
        "Coordinator", "View", "Model", "Protocol", "Service", "Error type", "Configuration", "Style", "Macro",
        "Constants", "Extension", "Swift source"};
    // Indexed by the value of the kind, so the titles must keep the order of the enum.
    return titles[std::size_t(kind)];
}

QString summary(Kind kind)
{
    return kind == Kind::source ? title(kind) : title(kind) + ", Swift";
}

}
