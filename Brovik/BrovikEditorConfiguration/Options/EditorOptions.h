/*
 * Plain records for four sections of an editor's configuration: accessibility, behaviour, display
 * and gutter. Each has its own namespace, as all four are called Options, and each gives every
 * member a default, so an empty record is already complete. The field lists tie the JSON names to
 * the members, and the case names do the same for the enumerations. Apart from working out an
 * accessibility choice, nothing here computes.
 */
#pragma once

#include "Core/JsonRecord.h"

/// Small sections of an editor's configuration. They only carry what was chosen; the editor gives it effect.

namespace BrovikKit::EditorAccessibility {

/// Follows the setting of the desktop, or overrules it.
enum class Choice { system, on, off };
// The unnamed argument only selects the overload by its type. The names must stand in the order of
// the enumerators.
constexpr auto caseNames(Choice)
{
    return std::array{"system", "on", "off"};
}
/// Whether the preference holds, given what the desktop says.
constexpr bool resolved(Choice choice, bool systemSetting)
{
    // A choice of on or off ignores the desktop: off gives false even where the desktop says true.
    return choice == Choice::system ? systemSetting : choice == Choice::on;
}

// Every preference follows the desktop until somebody chooses otherwise.
struct Options {
    Choice reduceMotion = Choice::system;
    Choice reduceTransparency = Choice::system;
    Choice increaseContrast = Choice::system;
    Choice boldText = Choice::system;

    // A new option needs a row here besides its member, or it has no name in the JSON. The strings
    // are independent of the member names, so renaming a member need not change stored files.
    static constexpr auto fields()
    {
        using Platform::Field;
        return std::tuple{
            Field{"reduceMotion", &Options::reduceMotion},
            Field{"reduceTransparency", &Options::reduceTransparency},
            Field{"increaseContrast", &Options::increaseContrast},
            Field{"boldText", &Options::boldText},
        };
    }
    bool operator==(const Options&) const = default;
};

// Qt's hash containers need equal options to give equal hashes, so the hash may use only what the
// comparison uses.
size_t qHash(const Options& options, size_t seed = 0);

}

namespace BrovikKit::EditorBehaviour {

// Only folding is on by default. Designated initializers must name the members in this order, so
// moving one can break callers.
struct Options {
    bool isFoldingEnabled = true;
    bool scrollsPastEnd = false; ///< the last line can be scrolled up from the lower edge
    bool isReadOnly = false;
    bool checksSpelling = false;
    bool detectsLinks = false;
    bool usesSmartInsertDelete = false; ///< keeps the blanks around words right

    static constexpr auto fields()
    {
        using Platform::Field;
        return std::tuple{
            Field{"isFoldingEnabled", &Options::isFoldingEnabled},
            Field{"scrollsPastEnd", &Options::scrollsPastEnd},
            Field{"isReadOnly", &Options::isReadOnly},
            Field{"checksSpelling", &Options::checksSpelling},
            Field{"detectsLinks", &Options::detectsLinks},
            Field{"usesSmartInsertDelete", &Options::usesSmartInsertDelete},
        };
    }
    bool operator==(const Options&) const = default;
};

size_t qHash(const Options& options, size_t seed = 0);

}

namespace BrovikKit::EditorDisplay {

enum class CursorShape { bar, block, underline };
// Reordering the shapes means reordering these names as well.
constexpr auto caseNames(CursorShape)
{
    return std::array{"bar", "block", "underline"};
}

/// Which white space is drawn with marks.
enum class WhitespaceMarkers { none, tabs, all };
// Here too, position links a name to its enumerator.
constexpr auto caseNames(WhitespaceMarkers)
{
    return std::array{"none", "tabs", "all"};
}

struct Options {
    bool highlightsCurrentLine = true;
    CursorShape cursorShape = CursorShape::bar;
    bool cursorBlinks = true;
    bool roundsSelectionCorners = false;
    bool showsIndentGuides = true;
    // Marks are off by default, while indent guides are on; the two settings are independent.
    WhitespaceMarkers whitespaceMarkers = WhitespaceMarkers::none;
    bool matchesBrackets = true;

    static constexpr auto fields()
    {
        using Platform::Field;
        return std::tuple{
            Field{"highlightsCurrentLine", &Options::highlightsCurrentLine},
            Field{"cursorShape", &Options::cursorShape},
            Field{"cursorBlinks", &Options::cursorBlinks},
            Field{"roundsSelectionCorners", &Options::roundsSelectionCorners},
            Field{"showsIndentGuides", &Options::showsIndentGuides},
            Field{"whitespaceMarkers", &Options::whitespaceMarkers},
            Field{"matchesBrackets", &Options::matchesBrackets},
        };
    }
    // Compares member by member, so a new option takes part without a change here.
    bool operator==(const Options&) const = default;
};

size_t qHash(const Options& options, size_t seed = 0);

}

namespace BrovikKit::EditorGutter {

// Everything is shown by default, so a stored section has to name only what it turns off.
struct Options {
    bool showsLineNumbers = true;
    bool showsFoldControls = true;
    bool showsDecorations = true;
    bool emphasizesCurrentLineNumber = true;
    bool usesThemeColours = true;

    static constexpr auto fields()
    {
        using Platform::Field;
        return std::tuple{
            Field{"showsLineNumbers", &Options::showsLineNumbers},
            Field{"showsFoldControls", &Options::showsFoldControls},
            Field{"showsDecorations", &Options::showsDecorations},
            Field{"emphasizesCurrentLineNumber", &Options::emphasizesCurrentLineNumber},
            Field{"usesThemeColours", &Options::usesThemeColours},
        };
    }
    bool operator==(const Options&) const = default;
};

size_t qHash(const Options& options, size_t seed = 0);

}
