#pragma once

#include "BrovikSyntax/Folding/Folding.h"
#include "BrovikSyntax/Languages/RuleLanguage.h"
#include "Core/Json.h"

/// The languages that an editor can colour and fold, and which files are written in them. All but plain text and Swift
/// come from files in the folder "Languages" among the resources of this module; what such a file may say is told at
/// `File`.
namespace BrovikKit::Syntax::Catalog {

struct Entry {
    QString id;
    QString title;
    QStringList endings; ///< of file names, without the dot, in lower case
    QStringList fileNames; ///< whole ones, in lower case
    LanguagePtr language;
    Folding::ProviderPtr foldProvider;
};

/// All languages, by title. Read on first use, and the same from then on.
const std::vector<Entry>& entries();
/// What was wrong with the files, a sentence for each.
const QStringList& problems();
const Entry& plain();

/// Plain text where nothing fits. Whole file names win over endings.
const Entry& entryForId(const QString& id);
const Entry& entryForFileName(const QString& name);

/// How a language's text folds.
enum class Folds { braces, indentation, python, markdown, sections };
constexpr auto caseNames(Folds)
{
    return std::array{"braces", "indentation", "python", "markdown", "sections"};
}
Folding::ProviderPtr makeProvider(Folds folds);

/// What colours it.
enum class Scanner { rules, markdown, yaml };
constexpr auto caseNames(Scanner)
{
    return std::array{"rules", "markdown", "yaml"};
}

struct BlockComment {
    QString open, close;

    bool operator==(const BlockComment&) const = default;
};

/// What a language file says, under the same names. It is called after the id: "ruby.json".
struct File {
    QString id; ///< this and the title have to be there
    QString title;
    QStringList endings{}, fileNames{};
    QStringList lineComments{};
    std::optional<BlockComment> blockComment{};
    QStringList quotes{}; ///< of each text the first character counts
    QStringList keywords{};
    bool anyCase = false; ///< keywords may be written small, in capitals, or with a capital at their beginning
    bool colorsNumbers = true;
    Folds folds = Folds::braces;
    std::optional<bool> prose{};
    Scanner scanner = Scanner::rules;

    Entry makeEntry() const;

    bool operator==(const File&) const = default;
};
void decode(const Platform::JsonDecoder& json, File& file);
Platform::JsonValue encode(const File& file);

/// Reads one language file. Throws `FileError` or `JsonError`.
Entry loadEntry(const QString& path);

/// What a folder of language files holds.
struct Folder {
    std::vector<Entry> entries;
    QStringList problems;
};
Folder loadFolder(const QString& path);
/// The catalogue that these languages make, together with the built-in ones.
std::vector<Entry> withBuiltIns(std::vector<Entry> loaded);
const Entry& entryForId(const std::vector<Entry>& entries, const QString& id);
const Entry& entryForFileName(const std::vector<Entry>& entries, const QString& name);

}
