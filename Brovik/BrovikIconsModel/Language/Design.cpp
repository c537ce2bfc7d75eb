/*
 * Holds the look and the terms of use of each language icon in one table and answers questions
 * about it. The table is built on first use and never changed afterwards, so the pointers and
 * references given out stay good while the program runs. Design::of looks up one row,
 * Design::kinds lists the kinds in row order for the gallery, and Design::credits gathers the
 * notices to be shown. Design::covers is the one part that does not read the table: it names the
 * two kinds that have no design, and the table has to agree with it.
 */
#include "BrovikIconsModel/Language/Design.h"

#include "BrovikIconsModel/Language/Glyphs.h"

namespace BrovikKit::Icons::Language {

namespace {

constexpr const char* javaScriptCredit = R"(JavaScript logo, copyright (c) 2011 Chris Williams, MIT licence; redrawn.

Permission is hereby granted, free of charge, to any person obtaining a copy of this software and associated documentation files (the "Software"), to deal in the Software without restriction, including without limitation the rights to use, copy, modify, merge, publish, distribute, sublicense, and/or sell copies of the Software, and to permit persons to whom the Software is furnished to do so, subject to the following conditions:

The above copyright notice and this permission notice shall be included in all copies or substantial portions of the Software.

THE SOFTWARE IS PROVIDED "AS IS", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR IMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY, FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE AUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER LIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM, OUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE SOFTWARE.)";

/// All designs, in the order in which a gallery shows them.
const std::vector<std::pair<Kind, Design>>& table()
{
    using namespace Glyphs;
    using Status = Design::Status;
    // One row for each kind: a second row would never be found by Design::of, yet would give the
    // gallery a second item. Glyph functions such as rust() run once, when the table is built.
    // Fields left out take the defaults of Design; only javascript, json and shell set inkHex.
    // Places are parts of a square of side 1: the letters TS start at 0.36 and 0.5 and are 0.64 by
    // 0.5 in size, so they end at 1 both ways, in the lower right corner. The c, cpp and
    // objectivec rows share one sheet colour, as the gallery calls them one design.
    static const std::vector<std::pair<Kind, Design>> designs{
        {Kind::c,
            {.sheetHex = 0x1D63B8,
                .glyph = cFamily(),
                .status = Status::unknownEvocation,
                .terms = "the owner publishes no mark for the language"}},
        {Kind::cpp,
            {.sheetHex = 0x1D63B8,
                .glyph = cFamily(plusMark(0.72, 0.78, 0.08) + plusMark(0.92, 0.78, 0.08)),
                .status = Status::restrictedEvocation,
                .terms
                = "the language's foundation allows only its unaltered logo; this is the C family's own design"}},
        {Kind::objectivec,
            {.sheetHex = 0x1D63B8,
                .glyph = cFamily({line({{0.78, 0.55}, {0.7, 0.55}, {0.7, 1}, {0.78, 1}}),
                    line({{0.88, 0.55}, {0.96, 0.55}, {0.96, 1}, {0.88, 1}})}),
                .status = Status::unknownEvocation,
                .terms = "no statement about a mark was found"}},
        {Kind::metal,
            {.sheetHex = 0x35506B,
                .glyph = {lettering("M", {0.2, 0.25, 0.6, 0.5}), 0.12},
                .accents = {{0xB7C9DA, {{box({0, 0.06}, {1, 0.94})}, 0.06}}},
                .status = Status::restrictedEvocation,
                .terms = "the maker's mark is restricted and not used; a plate frame and a white M of our own"}},
        {Kind::csharp,
            {.sheetHex = 0x512BD4,
                .glyph = csharp(),
                .status = Status::restrictedEvocation,
                .terms = "the owner's mark is restricted and not used; a hexagon with a C and a sharp sign, in the "
                         "purple of the platform, evokes it"}},
        {Kind::java,
            {.sheetHex = 0x1B2A41,
                .glyph = {{line({{0.06, 0.96}, {0.86, 0.96}})}, 0.07},
                .accents = javaCup(),
                .status = Status::restrictedEvocation,
                .terms = "the owner grants no rights in its logos; the logo is not used"}},
        {Kind::go,
            {.sheetHex = 0x00799A,
                .glyph = {lettering("GO", {0.34, 0.3, 0.66, 0.4})
                        + Paths{line({{0, 0.38}, {0.22, 0.38}}), line({{0.08, 0.5}, {0.22, 0.5}}),
                            line({{0, 0.62}, {0.22, 0.62}})},
                    0.09},
                .status = Status::restrictedEvocation,
                .terms = "the owner's brand guidelines ask for approval of any modified logo; lettering with speed "
                         "lines evokes it"}},
        {Kind::javascript,
            {.sheetHex = 0xF7DF1E,
                .inkHex = 0x1A1A1A,
                .glyph = {lettering("JS", {0.36, 0.5, 0.64, 0.5}), 0.1},
                .status = Status::freeWithCredit,
                .terms = "the language has no official logo; the community's is released under the MIT licence",
                .credit = javaScriptCredit}},
        {Kind::typescript,
            {.sheetHex = 0x3178C6,
                .glyph = {lettering("TS", {0.36, 0.5, 0.64, 0.5}), 0.1},
                .status = Status::restrictedEvocation,
                .terms = "the owner's branding page forbids its logos in products; the letters evoke it"}},
        {Kind::python,
            {.sheetHex = 0x1F2933,
                .glyph = {{filledBox({0.13, 0.13}, {0.22, 0.22}), filledBox({0.87, 0.87}, {0.78, 0.78})}, 0.1},
                .accents = pythonSnakes(),
                .status = Status::allowedByBrandPage,
                .terms = "the owner's trademark policy allows derived logos as icons of files in the language and "
                         "forbids changes of shape; whether a redrawn one counts as unaltered is the owner's decision",
                .credit
                = R"("Python" and the Python logos are trademarks or registered trademarks of the Python Software Foundation, used as its trademark policy permits.)"}},
        {Kind::html,
            {.sheetHex = 0x2B2B2B,
                .glyph = html(),
                .accents = htmlShield(),
                .status = Status::freeWithCredit,
                .terms = "the logo is under the Creative Commons Attribution 3.0 licence; drawn in its two colours",
                .credit
                = "HTML5 Logo by the World Wide Web Consortium (W3C), Creative Commons Attribution 3.0; redrawn."}},
        {Kind::css,
            {.sheetHex = 0x663399,
                .glyph = {lettering("CSS", {0.3, 0.5, 0.7, 0.5}), 0.1},
                .status = Status::free,
                .terms = "the community's logo is dedicated to the public domain (CC0); its background colour and "
                         "white letters"}},
        {Kind::json,
            {.sheetHex = 0xF5A623,
                .inkHex = 0x1A1A1A,
                .glyph = {lettering("{}", {0, 0.1, 1, 0.8}), 0.11},
                .status = Status::ownDesign,
                .terms = "no owner's mark: our own braces"}},
        {Kind::markdown,
            {.sheetHex = 0x1F2937,
                .glyph = {Paths{box({0, 0.1}, {1, 0.9})} + lettering("M", {0.1, 0.3, 0.4, 0.4})
                        + Paths{line({{0.76, 0.3}, {0.76, 0.7}}), line({{0.64, 0.58}, {0.76, 0.72}, {0.88, 0.58}})},
                    0.07},
                .status = Status::free,
                .terms
                = "the language has no official logo; the community's is in the public domain and may be modified"}},
        {Kind::rust,
            {.sheetHex = 0x4A2511,
                .glyph = rust(),
                .status = Status::freeWithCredit,
                .terms = "the owner's policy licenses its logos under Creative Commons Attribution and asks that "
                         "changes be disclosed",
                .credit = "Rust logo by the Rust Foundation, Creative Commons Attribution 4.0; redrawn with a changed "
                          "shape, a gear with sixteen teeth."}},
        {Kind::shell,
            {.sheetHex = 0x1C1C1E,
                .inkHex = 0x4AE05B,
                .glyph = {lettering(">_", {0, 0.2, 1, 0.6}), 0.11},
                .status = Status::ownDesign,
                .terms
                = "the shell's logo is under a copyleft licence and not used; a prompt and a cursor of our own"}},
        {Kind::yaml,
            {.sheetHex = 0xCB171E,
                .glyph
                = {{line({{0, 0.15}, {0.3, 0.15}}), line({{0.5, 0.15}, {0.5, 0.16}}), line({{0.68, 0.15}, {1, 0.15}}),
                       line({{0, 0.5}, {0.2, 0.5}}), line({{0.5, 0.5}, {0.5, 0.51}}), line({{0.68, 0.5}, {0.92, 0.5}}),
                       line({{0.12, 0.85}, {0.34, 0.85}}), line({{0.5, 0.85}, {0.5, 0.86}}),
                       line({{0.68, 0.85}, {1, 0.85}})},
                    0.11},
                .status = Status::ownDesign,
                .terms = "no owner's mark: our own rows of key, colon and value"}},
        {Kind::plain,
            {.sheetHex = 0x6B7280,
                .glyph = {{line({{0, 0.1}, {1, 0.1}}), line({{0, 0.37}, {1, 0.37}}), line({{0, 0.63}, {1, 0.63}}),
                              line({{0, 0.9}, {0.6, 0.9}})},
                    0.1},
                .status = Status::ownDesign,
                .terms = "no owner's mark: lines of text"}},
        {Kind::lua,
            {.sheetHex = 0x000080,
                .glyph = lua(),
                .status = Status::restrictedEvocation,
                .terms = "the owner allows only the unaltered logo; a ring and a moon evoke it"}},
        {Kind::haskell,
            {.sheetHex = 0x5E5086,
                .glyph = {{line({{0.02, 0.05}, {0.52, 0.95}}), line({{0.3, 0.52}, {0.02, 0.95}}),
                              line({{0.62, 0.4}, {0.98, 0.4}}), line({{0.62, 0.62}, {0.98, 0.62}})},
                    0.11},
                .status = Status::unknownEvocation,
                .terms = "no licence is stated for the logo; a lambda and an equals sign evoke it"}},
        {Kind::gitignore,
            {.sheetHex = 0x262626,
                .glyph = {{line({{0.4, 0.3}, {0.4, 0.7}}), line({{0.4, 0.46}, {0.64, 0.3}}),
                              filledBox({0.36, 0.24}, {0.44, 0.32}), filledBox({0.36, 0.68}, {0.44, 0.76}),
                              filledBox({0.6, 0.24}, {0.68, 0.32})},
                    0.07},
                .accents = {{0xF05133,
                    {{{CGPath::lines(std::vector<CGPoint>{{0.5, 0}, {1, 0.5}, {0.5, 1}, {0, 0.5}}, true), true}},
                        0.13}}},
                .status = Status::unknownEvocation,
                .terms = "the logo's licence asks for credit to its designer, whom we could not confirm; a diamond and "
                         "a branch evoke it",
                .credit = "Git logo by Jason Long, Creative Commons Attribution 3.0 Unported; redrawn."}},
        {Kind::xml,
            {.sheetHex = 0x0060AC,
                .glyph = {lettering("</>", {0, 0.2, 1, 0.6}), 0.11},
                .status = Status::ownDesign,
                .terms = "no owner's mark: angle brackets and a slash"}},
        {Kind::sql,
            {.sheetHex = 0xA85F00,
                .glyph = sql(),
                .status = Status::ownDesign,
                .terms = "no owner's mark: the database cylinder every tool uses"}},
        {Kind::ini,
            {.sheetHex = 0x5B6B7F,
                .glyph = {{line({{0.04, 0.28}, {0.96, 0.28}}), line({{0.04, 0.72}, {0.96, 0.72}}),
                              filledBox({0.56, 0.1}, {0.82, 0.46}), filledBox({0.18, 0.54}, {0.44, 0.9})},
                    0.09},
                .status = Status::ownDesign,
                .terms = "no owner's mark: two sliders with knobs"}},
        {Kind::toml,
            {.sheetHex = 0x9C4221,
                .glyph = {lettering("[T]", {0, 0.2, 1, 0.6}), 0.11},
                .status = Status::unknownEvocation,
                .terms = "the project's licence does not speak of the logo; a bracketed T of our own"}},
        {Kind::make,
            {.sheetHex = 0x3A6B16,
                .glyph = {{line({{0, 0.14}, {0.32, 0.14}}), line({{0.46, 0.14}, {0.46, 0.15}}),
                              line({{0.6, 0.14}, {0.6, 0.15}}), line({{0.2, 0.5}, {0.94, 0.5}}),
                              line({{0.2, 0.86}, {0.76, 0.86}})},
                    0.11},
                .status = Status::ownDesign,
                .terms = "no owner's mark: a target, a colon and indented lines"}},
        {Kind::cmake,
            {.sheetHex = 0xB02828,
                .glyph
                = {{line({{0.5, 0.02}, {0.98, 0.94}, {0.02, 0.94}, {0.5, 0.02}}), line({{0.5, 0.02}, {0.62, 0.94}})},
                    0.09},
                .status = Status::unknownEvocation,
                .terms = "no trademark page was found; a triangle split by a line, of our own"}},
        {Kind::dockerfile,
            {.sheetHex = 0x2D6FB3,
                .glyph = dockerfile(),
                .status = Status::restrictedEvocation,
                .terms = "the owner's guidelines forbid imitations of its design; a plain stack of blocks"}},
        {Kind::php,
            {.sheetHex = 0x4F5D95,
                .glyph = php(),
                .status = Status::restrictedEvocation,
                .terms = "the logo's share-alike licence would bind an adaptation; an ellipse and letters evoke it"}},
        {Kind::ruby,
            {.sheetHex = 0x9B1B1E,
                .glyph = {{line({{0.22, 0.1}, {0.78, 0.1}, {0.98, 0.38}, {0.5, 0.96}, {0.02, 0.38}, {0.22, 0.1}}),
                              line({{0.02, 0.38}, {0.98, 0.38}}), line({{0.22, 0.1}, {0.36, 0.38}, {0.5, 0.96}}),
                              line({{0.78, 0.1}, {0.64, 0.38}, {0.5, 0.96}})},
                    0.07},
                .status = Status::restrictedEvocation,
                .terms = "the logo's share-alike licence would bind an adaptation; a faceted gem of our own"}},
        {Kind::assembly,
            {.sheetHex = 0x6E4C13,
                .glyph = assembly(),
                .status = Status::ownDesign,
                .terms = "no owner's mark: a chip with pins"}},
        {Kind::basic,
            {.sheetHex = 0x4B5D73,
                .glyph = {lettering("VB", {0.1, 0.25, 0.8, 0.5}), 0.11},
                .status = Status::ownDesign,
                .terms = "no owner's mark: the letters VB"}},
        {Kind::elixir,
            {.sheetHex = 0x8847B9,
                .glyph
                = {{{CGPath().moveTo({0.5, 0}).quadTo({0.98, 0.55}, {0.5, 1}).quadTo({0.02, 0.55}, {0.5, 0}).close(),
                       true}},
                    0.1},
                .status = Status::restrictedEvocation,
                .terms = "the owner forbids changes of the logo; a plain drop is a free shape"}},
        {Kind::erlang,
            {.sheetHex = 0xA90533,
                .glyph = {lettering("E", {0.2, 0.15, 0.6, 0.7}), 0.11},
                .status = Status::unknownEvocation,
                .terms = "no statement was found on a page of the owner; a letter E of our own"}},
        {Kind::graphql,
            {.sheetHex = 0xB8007A,
                .glyph = graphql(),
                .status = Status::restrictedEvocation,
                .terms = "the owner's brand page forbids redrawing its mark; a graph of four nodes of our own"}},
        {Kind::julia,
            {.sheetHex = 0x6E3D8C,
                .glyph = {lettering("JL", {0.1, 0.25, 0.8, 0.5}), 0.11},
                .status = Status::restrictedEvocation,
                .terms = "the logo's graphics are under a non-commercial licence; the dots are not drawn, the letters "
                         "are our own"}},
        {Kind::latex,
            {.sheetHex = 0x3D6117,
                .glyph = {lettering("TEX", {0.05, 0.28, 0.9, 0.44}), 0.09},
                .status = Status::unknownEvocation,
                .terms = "the terms of the logo reserve the project's emblem; plain letters of our own"}},
        {Kind::lisp,
            {.sheetHex = 0x0F6E6E,
                .glyph = {lettering("()", {0.1, 0.1, 0.8, 0.8}), 0.11},
                .status = Status::ownDesign,
                .terms = "no owner's mark: parentheses"}},
        {Kind::pascal,
            {.sheetHex = 0x4C566A,
                .glyph = {lettering(":=", {0.1, 0.3, 0.8, 0.4}), 0.11},
                .status = Status::ownDesign,
                .terms = "no owner's mark: the assignment sign"}},
        {Kind::perl,
            {.sheetHex = 0x0A5F8A,
                .glyph = {lettering("PL", {0.1, 0.25, 0.8, 0.5}), 0.11},
                .status = Status::restrictedEvocation,
                .terms
                = "the emblems of the language, an animal and a plant, are owned marks; the letters PL are our own"}},
        {Kind::powershell,
            {.sheetHex = 0x012456,
                .glyph = {lettering(">PS", {0, 0.25, 1, 0.5}), 0.09},
                .status = Status::unknownEvocation,
                .terms = "no brand page was found; a prompt and the letters PS of our own"}},
        {Kind::r,
            {.sheetHex = 0x1264A8,
                .glyph = {lettering("R", {0.2, 0.15, 0.6, 0.7}), 0.11},
                .status = Status::restrictedEvocation,
                .terms = "the logo's share-alike licences would bind an adaptation; a letter R of our own"}},
        {Kind::scala,
            {.sheetHex = 0xA02030,
                .glyph = {{line({{0.04, 0.22}, {0.96, 0.02}}), line({{0.04, 0.58}, {0.96, 0.38}}),
                              line({{0.04, 0.94}, {0.96, 0.74}})},
                    0.14},
                .status = Status::unknownEvocation,
                .terms = "no statement was found; three slanted bars of our own"}},
        {Kind::scss,
            {.sheetHex = 0xBF4080,
                .glyph = {lettering("S", {0.2, 0.15, 0.6, 0.7}), 0.11},
                .status = Status::restrictedEvocation,
                .terms = "the logo's files are under a non-commercial licence and their colour may not change; a "
                         "letter S of our own"}},
        {Kind::zig,
            {.sheetHex = 0xB5650A,
                .glyph = {lettering("Z", {0.15, 0.15, 0.7, 0.7}), 0.11},
                .status = Status::restrictedEvocation,
                .terms = "the logo's share-alike licence would bind an adaptation; a letter Z of our own"}},
    };
    // A reference to the same vector on every call. Design::of returns the address of a row and
    // also takes begin() and end() from separate calls, so a copy returned here would leave that
    // address dangling and pair iterators of different vectors.
    return designs;
}

}

// Gives a pointer into the table, which the caller must not delete and may keep. It is null for
// swift and unknown, so a caller that can be handed those has to test it, as provenanceOf does in
// the gallery before it reads the status.
const Design* Design::of(Kind kind)
{
    // Must come before the search, whose result is used without a comparison with end(). The rule
    // behind it is that each covered kind has a row: a kind added to the enum counts as covered at
    // once, so its row has to be added together with it.
    if (!covers(kind))
        return nullptr;
    // Goes through the rows from the top, so c is found at the first and zig at the last of 45.
    // With so few rows the order can serve the gallery alone; the search needs no sorting by kind.
    const auto found = std::find_if(table().begin(), table().end(), [&](const auto& row) { return row.first == kind; });
    return &found->second;
}

// The single rule for which kinds have a design. Design::of relies on it to know that a row can be
// found, and Design::uncovered filters by it. Change it and the table in the same step: a kind let
// in here needs a row, and a kind shut out here gets null from Design::of even if its row remains.
bool Design::covers(Kind kind)
{
    // Stated as exceptions, so a kind is covered unless it is named here. Swift files enter the
    // gallery as File::Kind items with pictures of their own, not through this table.
    return kind != Kind::swift && kind != Kind::unknown;
}

// The order is that of the rows, so moving a row moves its icon in the gallery and its notice in
// the credits. In the gallery the two Swift files come first, which puts c, the first row, at
// index 2 and zig, the last, at index 46.
const std::vector<Kind>& Design::kinds()
{
    // Made once from the finished table and then shared. The gallery passes kinds().begin() and
    // kinds().end() to one insert, which works because both calls refer to this one vector;
    // returning a new vector each time would break it.
    static const std::vector<Kind> all = [] {
        std::vector<Kind> kinds;
        // Taken from the rows and not listed a second time, so a new design cannot be forgotten
        // here. The design half of the pair is not used.
        for (const auto& [kind, design] : table())
            kinds.push_back(kind);
        return kinds;
    }();
    return all;
}

// Works on its own copy, so the caller's list stays as it was. What is left keeps its order and
// its repeats: swift, c, unknown, swift becomes swift, unknown, swift. An empty list, or one of
// covered kinds only, gives an empty result.
std::vector<Kind> Design::uncovered(std::vector<Kind> kinds)
{
    // Asks the rule in covers and does not look into the table, so an empty answer says that the
    // kinds are meant to have designs, not that their rows were found. Passing covers by name
    // works as long as it is a static member without overloads.
    std::erase_if(kinds, covers);
    return kinds;
}

// Collects the notices for display, each led by the title of its language. Five rows have one at
// present, and they come in table order: javascript, python, html, rust and gitignore. Without any
// such row the result would be an empty string.
QString Design::credits()
{
    QStringList credits;
    for (const auto& [kind, design] : table()) {
        // The credit itself decides, not the status: python and gitignore are listed although
        // neither has the status freeWithCredit. A row given that status without a credit text
        // would be passed over in silence, so the two are to be set together. The test also has to
        // come before the credit is read, since it is optional.
        if (design.credit)
            credits.append(title(kind) + ": " + *design.credit);
    }
    // Puts a blank line between notices and none after the last. The JavaScript notice has blank
    // lines of its own, so the joined text cannot be split back into notices at these gaps; code
    // that needs them one by one should read the rows instead.
    return credits.join("\n\n");
}

}
