#pragma once

#include "Core/JsonRecord.h"

/// How an editor sets its text.
namespace BrovikKit::EditorText {

/// What one step of indentation inserts.
struct Spaces {
    qint64 count = 4;
    bool operator==(const Spaces&) const = default;
};
struct Tabs {
    bool operator==(const Tabs&) const = default;
};
using Indentation = std::variant<Spaces, Tabs>;

/// Where lines wrap: nowhere, at the visible width, or at a column.
struct Off {
    bool operator==(const Off&) const = default;
};
struct Viewport {
    bool operator==(const Viewport&) const = default;
};
struct Column {
    qint64 column = 0;
    bool operator==(const Column&) const = default;
};
using Wrap = std::variant<Off, Viewport, Column>;

void decode(const Platform::JsonDecoder& json, Indentation& indentation);
void decode(const Platform::JsonDecoder& json, Wrap& wrap);
Platform::JsonValue encode(const Indentation& indentation);
Platform::JsonValue encode(const Wrap& wrap);

enum class Direction { leftToRight, rightToLeft };

/// The direction that a character gives to the text around it; none for digits, blanks, punctuation and marks.
std::optional<Direction> strongDirection(char32_t character);
/// The direction of the first character that has one. What stands in directional isolates does not count.
std::optional<Direction> firstStrong(QStringView text);

/// How the base direction of a text is chosen.
enum class WritingDirection {
    byLanguage, ///< prose as `firstStrong`; code gets none
    firstStrong, ///< from right to left when the text begins so
    leftToRight,
    rightToLeft
};
constexpr auto caseNames(WritingDirection)
{
    return std::array{"byLanguage", "firstStrong", "leftToRight", "rightToLeft"};
}

/// Whether the setting can ask for a direction at all. If not, nobody needs to look at the text.
constexpr bool applies(WritingDirection setting, bool isProse)
{
    return setting != WritingDirection::byLanguage || isProse;
}
/// The direction to ask for, if any. `detected` looks at the text, usually with `firstStrong`, and is called only when
/// the answer depends on it.
std::optional<Direction> resolved(
    WritingDirection setting, bool isProse, const std::function<std::optional<Direction>()>& detected);

struct Options {
    std::optional<QString> fontFamily; ///< none: the editor's own choice
    double fontSize = 13;
    bool scalesWithSystemSize = true;
    double lineHeightMultiple = 1.2; ///< of the font's own line height
    qint64 tabWidth = 4; ///< in columns
    Indentation indentation = Spaces{4};
    bool autoIndent = true;
    Wrap wrap = Off{};
    WritingDirection writingDirection = WritingDirection::byLanguage;

    static constexpr auto fields()
    {
        using Platform::Field;
        return std::tuple{
            Field{"fontFamily", &Options::fontFamily},
            Field{"fontSize", &Options::fontSize},
            Field{"scalesWithSystemSize", &Options::scalesWithSystemSize},
            Field{"lineHeightMultiple", &Options::lineHeightMultiple},
            Field{"tabWidth", &Options::tabWidth},
            Field{"indentation", &Options::indentation},
            Field{"autoIndent", &Options::autoIndent},
            Field{"wrap", &Options::wrap},
            Field{"writingDirection", &Options::writingDirection},
        };
    }
    bool operator==(const Options&) const = default;
};

size_t qHash(const Spaces& spaces, size_t seed = 0);
size_t qHash(const Column& column, size_t seed = 0);
size_t qHash(const Indentation& indentation, size_t seed = 0);
size_t qHash(const Wrap& wrap, size_t seed = 0);
size_t qHash(const Options& options, size_t seed = 0);

}
