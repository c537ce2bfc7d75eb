#pragma once

#include "BrovikIconsModel/File/Glyph.h"
#include "BrovikIconsModel/Language/Kind.h"

namespace BrovikKit::Icons::Language {

/// What the page of a language looks like, and on what terms its mark may be used.
struct Design {
    /// A mark in a colour of its own, beneath the main one.
    struct Accent {
        int hex = 0;
        File::Glyph glyph;

        bool operator==(const Accent&) const = default;
    };

    enum class Status {
        free, ///< the owner's shape is free to use
        freeWithCredit,
        allowedByBrandPage,
        restrictedEvocation, ///< the owner restricts the mark; ours only reminds of it
        unknownEvocation, ///< no terms were found; ours only reminds of it
        ownDesign, ///< there is no owner's mark
    };

    int sheetHex = 0; ///< 0xRRGGBB, as all colours here
    int inkHex = 0xFFFFFF;
    File::Glyph glyph;
    std::vector<Accent> accents{};
    Status status = Status::unknownEvocation;
    QString terms = "no statement found";
    std::optional<QString> credit{}; ///< has to be shown where credits are

    /// Null for Swift files, which have pictures of their own, and for unknown ones.
    static const Design* of(Kind kind);
    static bool covers(Kind kind);
    /// All kinds with a design, in the order in which a gallery shows them.
    static const std::vector<Kind>& kinds();
    /// Those of `kinds` that have none.
    static std::vector<Kind> uncovered(std::vector<Kind> kinds);
    /// The kinds whose mark is built on a large C.
    static constexpr std::array cFamilyKinds{Kind::c, Kind::cpp, Kind::objectivec};
    /// What has to be shown where the program names those whose work it uses.
    static QString credits();

    bool operator==(const Design&) const = default;
};

constexpr auto caseNames(Design::Status)
{
    return std::array{
        "free", "freeWithCredit", "allowedByBrandPage", "restrictedEvocation", "unknownEvocation", "ownDesign"};
}

/// Whether the mark has the shape that its owner gave it.
constexpr bool isOfficialShape(Design::Status status)
{
    return status <= Design::Status::allowedByBrandPage;
}

}
