/*
 * Decides from a key's characters and modifiers whether it would change text; `wouldEditPress`
 * adds the single-character test before asking `wouldEdit`.
 */
#include "BrovikEditorModel/KeyEdit.h"

#include "Core/Characters.h"

namespace BrovikKit::Text::KeyEdit {

bool wouldEdit(QStringView characters, bool commandOrControl)
{
    constexpr QStringView editingKeys = u"\x03\b\t\n\r\x7F\uF728"; // Enter … delete, delete forwards
    constexpr char16_t firstFunctionKey = 0xF700;
    constexpr char16_t lastFunctionKey = 0xF8FF;
    if (characters.isEmpty() || commandOrControl)
        return false;
    const QChar first = characters.front();
    const bool isFunctionKey = first.unicode() >= firstFunctionKey && first.unicode() <= lastFunctionKey;
    // Function keys are private-use characters rather than controls, so they need their own
    // exclusion. The list goes first to let delete forwards through.
    return editingKeys.contains(first) || (!isFunctionKey && first.category() != QChar::Other_Control);
}

bool wouldEditPress(QStringView characters, bool force, bool commandOrControl)
{
    // A shortcut wins even over `force`.
    if (commandOrControl || force)
        return !commandOrControl;
    const bool isSingle = characters == u"\r\n" || Platform::composedRange(characters, 0).length == characters.size();
    return isSingle && wouldEdit(characters, false);
}

}
