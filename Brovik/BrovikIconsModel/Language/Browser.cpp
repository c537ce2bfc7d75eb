/*
 * Keeps a place in a fixed list of pictures and describes the picture at that place. Steps only
 * change a clamped index; the texts are worked out afresh from the item there. Card::of visits the
 * item's variant twice over: the card overload for its type writes the words, and the colours
 * overload gives the tones for the contrast ratios. Languages take their order and provenance from
 * Design, so a new row there shows up in the gallery without a change to the list here.
 */
#include "BrovikIconsModel/Language/Browser.h"

#include "BrovikIconsModel/File/Picture.h"
#include "BrovikIconsModel/Folder/Picture.h"
#include "BrovikIconsModel/Language/Design.h"
#include "BrovikIconsModel/Language/Picture.h"

namespace BrovikKit::Icons::Language {

using namespace Platform;

const std::vector<Browser::Item>& Browser::items()
{
    // Built on first use and then kept, so item() can hand out references into it. The order is
    // the gallery's order: 2 Swift files, the 45 rows of Design, 8 folder kinds and one locked
    // plain folder make 56.
    static const std::vector<Item> all = [] {
        std::vector<Item> items{File::Kind::source, File::Kind::packageManifest};
        items.insert(items.end(), Design::kinds().begin(), Design::kinds().end());
        for (const Folder::Kind kind : allCases<Folder::Kind>())
            items.push_back(LockableFolder{kind});
        items.push_back(LockableFolder{Folder::Kind::plain, true});
        return items;
    }();
    return all;
}

static int clampedIndex(int index)
{
    // The two Swift entries keep the list from being empty; std::clamp needs an upper bound that
    // is not below 0.
    return std::clamp(index, 0, int(Browser::items().size()) - 1);
}

Browser::Browser(int index, bool showsOverview)
    : m_index(clampedIndex(index))
    , m_showsOverview(showsOverview)
{
}

void Browser::move(Step step)
{
    const int last = int(items().size()) - 1;
    // In the order of Step, whose value is the subscript. The targets may lie outside the list
    // until they are clamped: a page back from 3 gives -5 and lands on 0, a page forward from 50
    // gives 58 and lands on 55.
    const int targets[]{m_index - 1, m_index + 1, 0, last, m_index - pageSize, m_index + pageSize};
    m_index = clampedIndex(targets[int(step)]);
}

QString Browser::position(int index)
{
    // The index must be valid, as it is not clamped here. People count from 1, so index 0 reads "1
    // of 56".
    return QString("%1, %2 of %3")
        .arg(Card::of(items()[std::size_t(index)]).summary)
        .arg(index + 1)
        .arg(items().size());
}

QString Browser::summary() const
{
    return m_showsOverview ? QString("Overview of all %1 icons and the palette").arg(items().size())
                           : position(m_index);
}

QString Browser::announcement(Step step, int before, int after)
{
    // Only a step that moved nothing is at an end. A page back from 3 reaches 0 and is announced
    // plainly; the next one stays at 0 and gets "First icon."
    if (before != after)
        return position(after);
    const bool goesBack = step == Step::previous || step == Step::first || step == Step::previousPage;
    return (goesBack ? "First icon. " : "Last icon. ") + position(after);
}

QString title(Browser::Step step)
{
    // In the order of Step. "Eight" is Browser::pageSize in words, so the two change together.
    constexpr std::array titles{
        "Previous icon", "Next icon", "First icon", "Last icon", "Back eight icons", "Forward eight icons"};
    return titles[std::size_t(step)];
}

namespace {

Card card(File::Kind kind)
{
    const bool isManifest = kind == File::Kind::packageManifest;
    return {
        .title = isManifest ? "Package manifest (Package.swift)" : "Swift file (all kinds but the package manifest)",
        .summary = File::summary(kind),
        .colourNote = isManifest ? "Swift, approved look" : "Swift",
        .markDescription = isManifest ? "a box with a line across it" : "a bird in flight, drawn for this program",
        .provenance = isManifest
            ? Card::Provenance{"our own design", "no owner's mark: a box with a line across it, approved by the owner"}
            : Card::Provenance{"drawn for this program", "swift: the owner's symbol is not used; a bird evokes it"},
        .typeIdentifier = "public.swift-source",
        .sourceReference = "BrovikKit.Icons.File.Picture(." + rawValue(kind)
            + "): BrovikIconsModel/BrovikKit.Icons.File.Picture and BrovikKit.Icons.File.Glyph",
    };
}

Card card(const Browser::LockableFolder& folder)
{
    // Indexed by Folder::Kind, so the order must stay that of the enum, with "no mark" last for
    // plain.
    constexpr std::array marks{"two angle brackets", "a check mark", "two overlapping squares", "a mountain and a sun",
        "three lines of text", "a down arrow", "two sliders", "no mark"};
    const QString name = Folder::Picture::make(folder.kind, {}, folder.isLocked).summary();
    // The sheet tone and the contrast ratios keep their defaults here; Card::of fills them in for
    // all three overloads.
    return {
        .title = name,
        .summary = name,
        .colourNote = "Folders",
        .markDescription
        = marks[std::size_t(folder.kind)] + QString(folder.isLocked ? ", in brass with a small padlock" : ""),
        .provenance
        = {"our own design", "no owner's mark: a folder drawn with our own paths, two layers lit from above"},
        .typeIdentifier = "public.folder",
        .sourceReference = "BrovikKit.Icons.Folder.Picture(." + rawValue(folder.kind)
            + "): BrovikIconsModel/BrovikKit.Icons.Folder.Picture, drawn by BrovikKit.Icons.Folder.Drawing",
    };
}

QString markOf(Kind kind)
{
    // Written by hand and not derived from the glyphs: a mark redrawn in Design leaves its words
    // here as they were.
    switch (kind) {
    case Kind::c:
        return "a large C";
    case Kind::cpp:
        return "a large C with ++";
    case Kind::objectivec:
        return "a large C with square brackets";
    case Kind::metal:
        return "a silver plate frame round a white M (an evocation)";
    case Kind::rust:
        return "a toothed ring with an R in it";
    case Kind::csharp:
        return "a hexagon with C and a sharp sign in it, as Microsoft shows it (an evocation)";
    case Kind::java:
        return "a steaming cup, blue with red-orange steam (an evocation)";
    case Kind::go:
        return "the letters GO with three speed lines (an evocation, no gopher)";
    case Kind::javascript:
        return "dark letters JS, low and to the right";
    case Kind::typescript:
        return "white letters TS, low and to the right";
    case Kind::python:
        return "two snakes, blue and yellow, each with an eye";
    case Kind::html:
        return "a shield in two oranges with a white five";
    case Kind::css:
        return "the letters CSS, low and to the right";
    case Kind::json:
        return "dark braces";
    case Kind::markdown:
        return "a box with an M and a down arrow";
    case Kind::shell:
        return "a prompt and its cursor, in green";
    case Kind::yaml:
        return "rows of a key, a colon and a value";
    case Kind::plain:
        return "lines of text, the last one shorter";
    default:
        return '"' + letters(kind) + '"';
    }
}

Card::Provenance provenanceOf(Kind kind)
{
    const Design* const design = Design::of(kind);
    // Holds for swift and unknown, which Design does not cover. No item of the gallery leads here,
    // but Card::of takes whatever Item it is given.
    if (!design)
        return {"not drawn yet", "none"};
    const QString origin
        = isOfficialShape(design->status) ? "official shape, drawn by our paths (" : "evocation, not their mark (";
    return {origin + rawValue(design->status) + ')', design->terms, design->credit};
}

Card card(Kind kind)
{
    const auto& family = Design::cFamilyKinds;
    const bool isOfCFamily = std::find(family.begin(), family.end(), kind) != family.end();
    return {
        .title = title(kind),
        .summary = summary(kind),
        .colourNote = isOfCFamily ? "The C family (one design, a small mark for each member)" : "Its own colour",
        .markDescription = markOf(kind),
        .provenance = provenanceOf(kind),
        .typeIdentifier = typeIdentifier(kind),
        .sourceReference = "BrovikKit.Icons.Language.Design.of(." + rawValue(kind)
            + "): the table in BrovikIconsModel/BrovikKit.Icons.Language.Design.Table (colour, mark and second tone)",
    };
}

/// The main colour of an icon, what its mark lies on, and the mark's colour.
struct Colours {
    Tone sheet;
    Tone ground;
    Tone ink;
};

Colours colours(File::Kind kind, const Surroundings& surroundings)
{
    const Tone sheet = File::Picture::make(kind, surroundings).sheet;
    return {sheet, sheet, File::Picture::ink};
}

Colours colours(Kind kind, const Surroundings& surroundings)
{
    const Picture picture = Picture::make(kind, surroundings);
    return {picture.sheet, picture.sheet, picture.ink};
}

Colours colours(const Browser::LockableFolder& folder, const Surroundings& surroundings)
{
    const Folder::Picture picture = Folder::Picture::make(folder.kind, surroundings, folder.isLocked);
    // The mark lies on the front of the folder, so contrast is measured against frontTone(): the
    // tone lightened by 0.14, or by 0 when contrast is increased.
    return {picture.tone, picture.frontTone(), Folder::Picture::ink};
}

Colours coloursOf(const Browser::Item& item, bool increasesContrast)
{
    // A type added to Item needs its own overload of colours, and one of card, or the visits do
    // not compile.
    return std::visit([&](const auto& any) { return colours(any, {.increasesContrast = increasesContrast}); }, item);
}

}

Card Card::of(const Browser::Item& item)
{
    // Qualified, because the variable declared here has the function's name and hides it within
    // its own initializer.
    Card card = std::visit([](const auto& any) { return Language::card(any); }, item);
    const Colours standard = coloursOf(item, false);
    const Colours increased = coloursOf(item, true);
    card.sheetTone = standard.sheet;
    // Ink against ground, not against the sheet shown beside it; for a folder the two differ in
    // standard contrast.
    card.contrastRatios
        = {contrastRatio(standard.ink, standard.ground), contrastRatio(increased.ink, increased.ground)};
    return card;
}

}
