#pragma once

#include "OrvaneHost/DeckWindow.h"

namespace Orvane {

/// Fills the menu bar of a deck window.
void addDeckCommands(QMenuBar& menus, DeckWindow& window, const DeckWindow::Requests& requests);

}
