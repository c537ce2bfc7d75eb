/*
 * Reads, writes and looks up the colours of a theme. They are kept by the name of their role:
 * decode() fills the map from JSON, and colour() turns a role into its name and falls back step by
 * step when there is no entry. The two built-in themes are made on first use and shared by
 * reference, while setting() works on a copy. decode(), encode() and qHash() cover the same three
 * fields, and a new field has to be added to each of them by hand.
 */
#include "BrovikEditorTheme/Theme.h"

namespace BrovikKit::Editor {

using Colour = Theme::Colour;
using Role = Theme::Role;
using Platform::rawValue;

std::optional<Colour> Colour::parse(const QString& text)
{
    // Tested digit by digit, because toUInt() on its own would also accept spaces around the
    // number.
    const auto isHexDigit = [](QChar unit) {
        return (unit >= u'0' && unit <= u'9') || (unit >= u'a' && unit <= u'f') || (unit >= u'A' && unit <= u'F');
    };
    // mid() yields an empty view for an empty text, which the test for "#" then turns away.
    const QStringView digits = QStringView(text).mid(1);
    if (!text.startsWith(u'#') || (digits.size() != 6 && digits.size() != 8)
        || !std::all_of(digits.begin(), digits.end(), isHexDigit))
        return {};
    // "#FFD33D80" gives an alpha of 0x80, or 128, and leaves FFD33D for the colour; with six
    // digits the colour is opaque.
    const quint8 alpha = digits.size() == 8 ? quint8(digits.last(2).toUInt(nullptr, 16)) : 255;
    return Colour(digits.first(6).toUInt(nullptr, 16), alpha);
}

QString Colour::hex() const
{
    // Filled up with a zero, so that 10 becomes "0A"; with a single digit parse() could not read
    // the result.
    const auto digits = [](quint8 byte) { return QStringLiteral("%1").arg(byte, 2, 16, QChar(u'0')).toUpper(); };
    return u'#' + digits(red) + digits(green) + digits(blue) + (alpha == 255 ? QString() : digits(alpha));
}

std::array<double, 4> Colour::fractions() const
{
    return {red / 255.0, green / 255.0, blue / 255.0, alpha / 255.0};
}

std::optional<Role> forSyntaxKind(const QString& kindName)
{
    // The keys are the words of the highlighter and not the names of the roles. Two of them,
    // "punctuation" and "operatorSymbol", share one role.
    static const std::map<QString, Role, Platform::CanonicalLess> roles{
        {QStringLiteral("keyword"), Role::syntaxKeyword},
        {QStringLiteral("string"), Role::syntaxString},
        {QStringLiteral("number"), Role::syntaxNumber},
        {QStringLiteral("comment"), Role::syntaxComment},
        {QStringLiteral("type"), Role::syntaxType},
        {QStringLiteral("function"), Role::syntaxFunction},
        {QStringLiteral("punctuation"), Role::syntaxPunctuation},
        {QStringLiteral("operatorSymbol"), Role::syntaxPunctuation},
        {QStringLiteral("heading"), Role::syntaxHeading},
        {QStringLiteral("link"), Role::syntaxLink},
        {QStringLiteral("emphasis"), Role::syntaxEmphasis},
    };
    const auto found = roles.find(kindName);
    return found == roles.end() ? std::nullopt : std::optional(found->second);
}

Theme::Theme(const QString& name, bool isDark, const std::map<Role, Colour>& colours)
    : name(name)
    , isDark(isDark)
{
    // Keyed by name like the colours that come from JSON, so that both kinds of theme are looked
    // up, compared and written in the same way.
    for (const auto& [role, colour] : colours)
        this->colours.emplace(rawValue(role), colour);
}

const Theme& Theme::light()
{
    // Built once, on the first call; callers get a reference to the same object, which lasts as
    // long as the program.
    static const Theme theme(QStringLiteral("Light"), false,
        {
            {Role::background, Colour(0xFFFFFF)},
            {Role::text, Colour(0x1F2328)},
            {Role::selection, Colour(0x0A64D6, 0x40)},
            {Role::currentLine, Colour(0xF2F4F7)},
            {Role::cursor, Colour(0x0A64D6)},
            {Role::gutterBackground, Colour(0xF6F8FA)},
            {Role::gutterText, Colour(0x636C76)},
            {Role::gutterTextCurrent, Colour(0x1F2328)},
            {Role::indentGuide, Colour(0xD0D7DE)},
            {Role::whitespaceMarker, Colour(0xAEB6BF)},
            {Role::matchingBracket, Colour(0x0A64D6)},
            {Role::foldChip, Colour(0x636C76)},
            {Role::diagnosticError, Colour(0xC62828)},
            {Role::diagnosticWarning, Colour(0x8A5A00)},
            {Role::diagnosticInfo, Colour(0x0A64D6)},
            {Role::searchHit, Colour(0xFFD33D, 0x80)},
            {Role::searchHitBorder, Colour(0x9A6700)},
            {Role::syntaxKeyword, Colour(0x9B00C0)},
            {Role::syntaxString, Colour(0xA31515)},
            {Role::syntaxNumber, Colour(0x05704A)},
            {Role::syntaxComment, Colour(0x636C76)},
            {Role::syntaxType, Colour(0x0B5CAD)},
            {Role::syntaxFunction, Colour(0x6639B7)},
            {Role::syntaxPunctuation, Colour(0x4F5862)},
            {Role::syntaxHeading, Colour(0x0A5BC4)},
            {Role::syntaxLink, Colour(0x0A5BC4)},
            {Role::syntaxEmphasis, Colour(0x1F2328)},
        });
    return theme;
}

const Theme& Theme::dark()
{
    static const Theme theme(QStringLiteral("Dark"), true,
        {
            {Role::background, Colour(0x1E1E1E)},
            {Role::text, Colour(0xD4D4D4)},
            {Role::selection, Colour(0x3A7BD5, 0x73)},
            {Role::currentLine, Colour(0x2A2A2A)},
            {Role::cursor, Colour(0xAEAFAD)},
            {Role::gutterBackground, Colour(0x1E1E1E)},
            {Role::gutterText, Colour(0x8A8A8A)},
            {Role::gutterTextCurrent, Colour(0xC6C6C6)},
            {Role::indentGuide, Colour(0x404040)},
            {Role::whitespaceMarker, Colour(0x5A5A5A)},
            {Role::matchingBracket, Colour(0xFFD700)},
            {Role::foldChip, Colour(0x8A8A8A)},
            {Role::diagnosticError, Colour(0xF48771)},
            {Role::diagnosticWarning, Colour(0xCCA700)},
            {Role::diagnosticInfo, Colour(0x75BEFF)},
            {Role::searchHit, Colour(0x352B00)},
            {Role::searchHitBorder, Colour(0xD9A400)},
            {Role::syntaxKeyword, Colour(0xC586C0)},
            {Role::syntaxString, Colour(0xCE9178)},
            {Role::syntaxNumber, Colour(0xB5CEA8)},
            {Role::syntaxComment, Colour(0x6A9955)},
            {Role::syntaxType, Colour(0x4EC9B0)},
            {Role::syntaxFunction, Colour(0xDCDCAA)},
            {Role::syntaxPunctuation, Colour(0xD4D4D4)},
            {Role::syntaxHeading, Colour(0x569CD6)},
            {Role::syntaxLink, Colour(0x3794FF)},
            {Role::syntaxEmphasis, Colour(0xD4D4D4)},
        });
    return theme;
}

Colour Theme::colour(Role role) const
{
    // For Role::text both rounds look up the same name, so a theme without it goes on to black or
    // white. Callers therefore get a colour even for the roles that missingRoles() lists.
    for (const Role candidate : {role, Role::text}) {
        if (const auto found = colours.find(rawValue(candidate)); found != colours.end())
            return found->second;
    }
    return Colour(isDark ? 0xFFFFFF : 0x000000);
}

Theme Theme::setting(Role role, Colour colour) const
{
    Theme changed = *this;
    // Adds the entry if the role had none, and replaces it otherwise.
    changed.colours[rawValue(role)] = colour;
    return changed;
}

std::vector<Role> Theme::missingRoles() const
{
    std::vector<Role> missing;
    // Goes through the roles and not through the stored names, so a name that belongs to no role
    // is not reported.
    for (const Role role : Platform::allCases<Role>()) {
        if (!colours.contains(rawValue(role)))
            missing.push_back(role);
    }
    return missing;
}

void decode(const Platform::JsonDecoder& json, Colour& colour)
{
    const auto text = json.as<QString>();
    // The code counts on fail() not to return, since the result is dereferenced right after the
    // test.
    const auto parsed = Colour::parse(text);
    if (!parsed)
        json.fail(Platform::JsonError::Kind::badValue, QStringLiteral("\"%1\" is not #RRGGBB or #RRGGBBAA").arg(text));
    colour = *parsed;
}

static void decode(const Platform::JsonDecoder& json, Theme::Colours& colours)
{
    // If a name is met twice, the later colour wins. Names are not compared with the known roles,
    // which is how unknown ones survive reading and writing.
    for (const auto& [role, colour] : json.members())
        colours.insert_or_assign(role, colour.as<Colour>());
}

void decode(const Platform::JsonDecoder& json, Theme& theme)
{
    // These three keys have to match those in encode(), or a theme that was written could not be
    // read back.
    theme.name = json.required<QString>(QStringLiteral("name"));
    theme.isDark = json.required<bool>(QStringLiteral("isDark"));
    theme.colours = json.required<Theme::Colours>(QStringLiteral("colours"));
}

Platform::JsonValue encode(const Theme& theme)
{
    // Taken from the stored names and not from the roles, so names that are no role are written
    // out again. Their order is that of the map, whatever order they were read in.
    Platform::JsonValue::Object colours;
    for (const auto& [role, colour] : theme.colours)
        colours.emplace_back(role, colour.hex());
    return Platform::JsonValue::Object{
        {QStringLiteral("name"), theme.name},
        {QStringLiteral("isDark"), theme.isDark},
        {QStringLiteral("colours"), colours},
    };
}

size_t qHash(Theme::Colour colour, size_t seed)
{
    // Takes in the same four bytes that the comparison does, so equal colours get equal hashes.
    return qHashMulti(seed, colour.red, colour.green, colour.blue, colour.alpha);
}

size_t qHash(const Theme& theme, size_t seed)
{
    seed = qHashMulti(seed, theme.name, theme.isDark);
    // Each step starts from the seed of the one before, so the result depends on the order. That
    // works because the map is sorted: the same entries are met in the same order, however they
    // were inserted.
    for (const auto& [role, colour] : theme.colours)
        seed = qHashMulti(seed, role, colour);
    return seed;
}

}
