/*
 * Turns a folder's kind and state into the tone and glyph to draw, and puts that state into words.
 */
#include "BrovikIconsModel/Folder/Picture.h"

namespace BrovikKit::Icons::Folder {

Picture Picture::make(Kind kind, const Surroundings& surroundings, bool isLocked, bool isRepository)
{
    // Positional, so it follows the declared order; a lock overrides the kind's tone.
    return {
        surroundings,
        kind,
        surroundings.strengthened(isLocked ? lockedTone : Folder::tone(kind)),
        surroundings.strengthened(Folder::glyph(kind)),
        isLocked,
        isRepository,
    };
}

QString Picture::summary() const
{
    return title(kind) + (isLocked ? ", locked" : "") + (isRepository ? ", Git repository" : "");
}

}
