#pragma once

#include "BrovikEditorConfiguration/Keys/Bindings.h"
#include "BrovikEditorConfiguration/Options/EditorMaps.h"
#include "BrovikEditorConfiguration/Options/EditorOptions.h"
#include "BrovikEditorConfiguration/Options/EditorText.h"

namespace BrovikKit::Editor {

/// All that can be chosen about a text editor. What JSON leaves out is as in `standard`.
struct Configuration {
    EditorText::Options text;
    EditorGutter::Options gutter;
    EditorDisplay::Options display;
    EditorBehaviour::Options behaviour;
    EditorAccessibility::Options accessibility;
    std::vector<EditorMaps::Placement> maps{{.id = "minimap"}};
    EditorKeys::Bindings keyBindings = EditorKeys::Bindings::standard();

    static const Configuration& standard();
    static const Configuration& compact(); ///< much text in little room
    static const Configuration& prose();
    static const Configuration& large(); ///< for tired eyes and full rooms

    /// What was changed here, against `standard`, on top of `base`. Maps and key bindings go as a whole.
    Configuration layered(const Configuration& base) const;

    static constexpr auto fields()
    {
        using Platform::Field;
        return std::tuple{
            Field{"text", &Configuration::text},
            Field{"gutter", &Configuration::gutter},
            Field{"display", &Configuration::display},
            Field{"behaviour", &Configuration::behaviour},
            Field{"accessibility", &Configuration::accessibility},
            Field{"maps", &Configuration::maps},
            Field{"keyBindings", &Configuration::keyBindings},
        };
    }
    bool operator==(const Configuration&) const = default;
};

size_t qHash(const Configuration& configuration, size_t seed = 0);

}
