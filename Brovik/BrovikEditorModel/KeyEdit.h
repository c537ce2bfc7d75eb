#pragma once

#include <QString>

/// Whether a key would change an editable text. Keys that type nothing have the characters that `KeyPress` gives them.
namespace BrovikKit::Text::KeyEdit {

/// Goes by the first of the characters; a key without any changes nothing.
bool wouldEdit(QStringView characters, bool commandOrControl);
/// Here the key has to be a single character, unless `force` makes an edit of whatever is no shortcut.
bool wouldEditPress(QStringView characters, bool force, bool commandOrControl);

}
