/*
 * Builds the ready-made sets of editor options and lays one set over another. Each set is made
 * once, on the first call, and handed out by reference; fields that it does not name keep the
 * defaults of their structs. Layering walks the changed set, `standard` and the result side by
 * side and copies only what differs from `standard`.
 */
#include "BrovikEditorConfiguration/Configuration.h"

namespace BrovikKit::Editor {

const Configuration& Configuration::standard()
{
    static const Configuration configuration;
    return configuration;
}

const Configuration& Configuration::compact()
{
    // The empty `maps` has to be written out, since the member's own default holds a minimap.
    static const Configuration configuration{
        .text = {.fontSize = 11, .lineHeightMultiple = 1.1},
        .gutter = {.showsDecorations = false},
        .maps = {},
    };
    return configuration;
}

const Configuration& Configuration::prose()
{
    static const Configuration configuration{
        .text = {.fontSize = 15, .lineHeightMultiple = 1.5, .wrap = EditorText::Viewport{}},
        .gutter = {
            .showsLineNumbers = false,
            .showsFoldControls = false,
            .showsDecorations = false,
            .emphasizesCurrentLineNumber = false,
        },
        .display = {.highlightsCurrentLine = false, .showsIndentGuides = false, .matchesBrackets = false},
        .maps = {},
    };
    return configuration;
}

const Configuration& Configuration::large()
{
    static const Configuration configuration{
        .text = {.fontSize = 22, .lineHeightMultiple = 1.3},
        .display = {.cursorBlinks = false},
        .maps = {},
    };
    return configuration;
}

/// Goes down into sections. Lists and tables are fields like any other.
template <typename Value> static void layer(const Value& changed, const Value& standard, Value& result)
{
    if constexpr (Platform::JsonRecord<Value>)
        Platform::forEachField<Value>(
            [&](const auto& field) { layer(changed.*field.member, standard.*field.member, result.*field.member); });
    else if (changed != standard)
        result = changed;
}

Configuration Configuration::layered(const Configuration& base) const
{
    Configuration result = base;
    // A value equal to `standard` counts as unchanged and cannot win over `base`: a configuration
    // with untouched `text`, laid over `large`, comes out with font size 22.
    layer(*this, standard(), result);
    return result;
}

}
