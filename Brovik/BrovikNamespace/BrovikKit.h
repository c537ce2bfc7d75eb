#pragma once

/// A framework for programs that people write and read in: base views, controls, a code editor, trees, tabs and a
/// canvas, all on Qt's widgets. Each module is a library of its own; link only those that you use.
namespace BrovikKit {

inline constexpr const char* version = "0.2.0";

/// The text editor.
namespace Editor {
}
/// Small drawings for rows and buttons.
namespace Icons {
}
/// Reserved for an editor of boxes joined by lines.
namespace NodeEditor {
}

}
