/*
 * Reads and writes the indentation and wrap variants as JSON objects whose single key names the
 * case, and works out the direction of text. For direction, a character is classified by explicit
 * marks, Unicode category and block; the first strong one outside isolates decides for a text; and
 * the setting determines whether that search is needed at all.
 */
#include "BrovikEditorConfiguration/Options/EditorText.h"

#include <unicode/uchar.h>
#include <unicode/utf16.h>

namespace BrovikKit::EditorText {

using Platform::JsonDecoder;
using Platform::JsonError;
using Platform::JsonValue;

/// The content of the one key that names a case: {"spaces": {"_0": 4}}.
static std::pair<QString, JsonDecoder> caseOf(const JsonDecoder& json, const QStringList& names)
{
    // Unknown keys are dropped before counting. An object with "tabs" and a stranger passes, while
    // one with both "tabs" and "spaces", or with neither, fails.
    auto members = json.members();
    std::erase_if(members, [&](const auto& member) { return !names.contains(member.first); });
    if (members.size() != 1)
        json.fail(JsonError::Kind::wrongType, QStringLiteral("Invalid number of keys found, expected one."));
    members.front().second.members(); // fails when it is no object
    return members.front();
}

static const QString payload = QStringLiteral("_0");

// A case without a value becomes {"tabs": {}}: the empty object is needed, since caseOf insists on
// one when reading.
static JsonValue written(const char* name, JsonValue::Object content = {})
{
    return JsonValue::Object{{QString::fromLatin1(name), std::move(content)}};
}

void decode(const JsonDecoder& json, Indentation& indentation)
{
    const auto [name, content] = caseOf(json, {"spaces", "tabs"});
    if (name == "spaces")
        indentation = Spaces{content.required<qint64>(payload)};
    else
        indentation = Tabs{};
}

JsonValue encode(const Indentation& indentation)
{
    if (const auto* spaces = std::get_if<Spaces>(&indentation))
        return written("spaces", {{payload, spaces->count}});
    return written("tabs");
}

void decode(const JsonDecoder& json, Wrap& wrap)
{
    const auto [name, content] = caseOf(json, {"off", "viewport", "column"});
    // caseOf lets only the three names through, so the last branch can only mean off.
    if (name == "column")
        wrap = Column{content.required<qint64>(payload)};
    else if (name == "viewport")
        wrap = Viewport{};
    else
        wrap = Off{};
}

JsonValue encode(const Wrap& wrap)
{
    if (const auto* column = std::get_if<Column>(&wrap))
        return written("column", {{payload, column->column}});
    return written(std::holds_alternative<Viewport>(wrap) ? "viewport" : "off");
}

namespace {

struct CharacterRange {
    char32_t first, last;
};
// These blocks also hold digits and marks, so they are consulted only for characters already known
// to be letters.
constexpr CharacterRange rightToLeftBlocks[]{
    {0x0590, 0x08FF}, {0xFB1D, 0xFDFF}, {0xFE70, 0xFEFF}, {0x10800, 0x10FFF}, {0x1E800, 0x1EFFF}};
constexpr CharacterRange rightToLeftPunctuation[]{{0x05BE, 0x05BE}, {0x05C0, 0x05C0}, {0x05C3, 0x05C3},
    {0x05C6, 0x05C6}, {0x05F3, 0x05F4}, {0x061B, 0x061F}, {0x066D, 0x066D}, {0x06D4, 0x06D4}, {0x0700, 0x070D}};

bool isIn(const auto& ranges, char32_t character)
{
    return std::ranges::any_of(
        ranges, [=](CharacterRange range) { return range.first <= character && character <= range.last; });
}

}

std::optional<Direction> strongDirection(char32_t character)
{
    constexpr char32_t leftToRightMark = 0x200E, rightToLeftMark = 0x200F, arabicLetterMark = 0x061C;
    // The marks and the listed punctuation are no letters, so they must be handled before the
    // category test, which would give them no direction.
    if (character == leftToRightMark)
        return Direction::leftToRight;
    if (character == rightToLeftMark || character == arabicLetterMark || isIn(rightToLeftPunctuation, character))
        return Direction::rightToLeft;
    // Letters and letter-like numbers go on. An Arabic digit such as U+0661 stops here, although
    // it lies within the first block.
    if (!(U_GET_GC_MASK(UChar32(character)) & (U_GC_L_MASK | U_GC_NL_MASK)))
        return {};
    return isIn(rightToLeftBlocks, character) ? Direction::rightToLeft : Direction::leftToRight;
}

std::optional<Direction> firstStrong(QStringView text)
{
    constexpr char32_t firstOpener = 0x2066, lastOpener = 0x2068, closer = 0x2069;
    // Counts open isolates; characters count only at depth 0. An isolate that is never closed
    // hides the rest of the text.
    qsizetype depth = 0;
    for (qsizetype at = 0; at < text.size();) {
        char32_t character;
        // Moves on by one or two code units, so a surrogate pair is judged as one character.
        U16_NEXT(text.utf16(), at, text.size(), character);
        if (firstOpener <= character && character <= lastOpener)
            ++depth;
        else if (character == closer)
            depth = std::max<qsizetype>(0, depth - 1);
        else if (const auto direction = depth ? std::nullopt : strongDirection(character))
            return direction;
    }
    return {};
}

// A fixed setting is returned without calling detected. Otherwise only right to left is passed on,
// so detected text from left to right yields none, unlike the fixed setting. An empty detected
// would throw when called.
std::optional<Direction> resolved(
    WritingDirection setting, bool isProse, const std::function<std::optional<Direction>()>& detected)
{
    if (setting == WritingDirection::leftToRight)
        return Direction::leftToRight;
    if (setting == WritingDirection::rightToLeft)
        return Direction::rightToLeft;
    // Text from left to right needs no direction of its own.
    if (applies(setting, isProse) && detected() == Direction::rightToLeft)
        return Direction::rightToLeft;
    return {};
}

}
