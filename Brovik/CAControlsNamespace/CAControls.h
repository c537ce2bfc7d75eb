#pragma once

/// Controls that consist of layers alone. They know no widget and no event: a view hosts them and tells them what
/// people do. `Quiet`, `Bezier` and `Canvas` are a module each.
namespace CAControls {
}
