#pragma once

class QWidget;

namespace Platform {

/// Whether the environment names a place to show windows. Ask before making the application: without one, Qt aborts.
bool hasDisplay();

/// Lets a window fill its screen, or takes it back to its size before. A window that is not shown yet is shown first
/// and grows on a later turn, so that it has an ordinary size to come back to.
void setFullScreen(QWidget& window, bool isFull);

/// An Escape that nothing in the window takes closes it, unless the key is still down from before.
void closeOnEscape(QWidget& window);

/// Nobody wants to see the pointer while somebody types.
void hidePointerUntilItMoves();

}
