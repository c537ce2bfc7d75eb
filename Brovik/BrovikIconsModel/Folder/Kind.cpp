/*
 * Recognises folders by name and holds the title, colour and glyph of each kind in one table.
 * classify searches the names in that table, and the other functions look up a single row, so a
 * new kind needs just one more row in the right place.
 */
#include "BrovikIconsModel/Folder/Kind.h"

#include "BrovikIconsModel/Paths.h"

namespace BrovikKit::Icons::Folder {

namespace {

struct Facts {
    const char* title;
    QStringList names; ///< in lower case
    int hex;
    File::Glyph glyph;
};

const Facts& facts(Kind kind)
{
    using Path = File::Glyph::Path;
    constexpr auto& line = Path::polyline;
    const auto box = [](CGPoint corner, CGPoint opposite, bool isFilled = true) {
        return Path::rectangle(CGRect::between(corner, opposite), isFilled);
    };
    // Closed and filled, unlike line, which stays open and is stroked.
    const auto area = [](const std::vector<CGPoint>& corners) { return Path{CGPath::lines(corners, true), true}; };

    // Built at the first call and kept until the program ends, so references into it stay valid.
    // Rows must follow the order of the enum, as the kind is the index.
    static const std::array<Facts, Platform::allCases<Kind>().size()> table{{
        {"Source folder", {"sources", "source", "src"}, 0x1D4ED8,
            {{line({{0.32, 0.08}, {0.06, 0.5}, {0.32, 0.92}}), line({{0.68, 0.08}, {0.94, 0.5}, {0.68, 0.92}})}, 0.14}},
        {"Tests folder", {"tests", "test", "uitests", "integrationtests", "specs"}, 0x15803D,
            {{line({{0.08, 0.55}, {0.38, 0.88}, {0.92, 0.15}})}, 0.17}},
        {"Resources folder", {"resources", "resource"}, 0x92400E,
            {{box({0.08, 0.08}, {0.58, 0.58}, false), box({0.42, 0.42}, {0.92, 0.92})}, 0.1}},
        {"Assets folder", {"assets", "assets.xcassets", "images", "media"}, 0xA21CAF,
            {{area({{0.04, 0.92}, {0.4, 0.3}, {0.7, 0.78}, {0.82, 0.6}, {0.96, 0.92}}), box({0.66, 0.06}, {0.9, 0.3})},
                0.13}},
        {"Documentation folder", {"docs", "doc", "documentation", "knowledge", "guides"}, 0x0369A1,
            {{line({{0.06, 0.16}, {0.94, 0.16}}), line({{0.06, 0.5}, {0.94, 0.5}}), line({{0.06, 0.84}, {0.6, 0.84}})},
                0.13}},
        {"Build folder", {".build", "build", "deriveddata", "dist"}, 0x6B7280,
            {{line({{0.5, 0.06}, {0.5, 0.86}}), line({{0.16, 0.54}, {0.5, 0.92}, {0.84, 0.54}})}, 0.15}},
        {"Configuration folder", {"config", "configuration", "scripts", ".github", ".githooks"}, 0xB45309,
            {{line({{0.04, 0.28}, {0.96, 0.28}}), box({0.58, 0.1}, {0.84, 0.46}), line({{0.04, 0.74}, {0.96, 0.74}}),
                 box({0.16, 0.56}, {0.42, 0.92})},
                0.1}},
        {"Folder", {}, 0x475569, {{}, 0.13}},
    }};
    return table[std::size_t(kind)];
}

}

std::optional<Kind> classify(const QString& path)
{
    const QStringList all = names(path);
    if (all.isEmpty())
        return {};
    // Only the last name counts, in lower case: "App/Sources" is found as "sources".
    const QString name = all.last().toLower();
    for (const Kind kind : Platform::allCases<Kind>()) {
        if (facts(kind).names.contains(name))
            return kind;
    }
    // Catches names such as "NetworkingTests". This uses the name as written, so "contests" stays
    // plain. An empty path has already returned none, which entryFor turns into plain.
    return all.last().endsWith("Tests") ? Kind::tests : Kind::plain;
}

QString title(Kind kind)
{
    return facts(kind).title;
}

Tone tone(Kind kind)
{
    return Tone::hex(facts(kind).hex);
}

const File::Glyph& glyph(Kind kind)
{
    // A reference into the table, not a copy.
    return facts(kind).glyph;
}

}
