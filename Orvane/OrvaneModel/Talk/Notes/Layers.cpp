#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

Talk::Notes Talk::layersNotes()
{
    return {
        {"period-layers", R"(
Chapter four. Layers. 2006 to 2012.
- Now the picture is cut into pieces. Each piece is drawn once, and then it can move.
! The cards fly in from far behind, and then they keep swaying. You can go on at any time.
)"},

        {"space", R"(
Here are five cards. Core Graphics has drawn each of them once, and now it has nothing more to do.

- Core Animation turns the cards, tilts them and moves them apart.
- The cards themselves are flat. Only their places have depth. That is why it is called two and a half dimensions.
- The line below keeps count. However long you watch, no card is drawn again.

This is the idea of the whole chapter. One framework draws, and another one moves what was drawn.

! The count is a real one. It goes up whenever a card is drawn.
! Apple's Core Animation Programming Guide.
)"},

        {"tv", R"(
With a television, you cannot touch the screen. So how do you know which icon you have chosen? It comes toward you,
and it tilts.

- This icon is a stack of flat layers, and there is some room between them.
- When the stack tilts, the front layer moves more than the back one. Our eyes read that as depth.

! Apple's Human Interface Guidelines for Apple TV, the part on layered images.

- And once more, nothing is drawn again. The layers only change their places.

! Here the icon tilts by itself. On Apple TV it follows your finger on the remote.
! Speak of the three layers of this icon. Others can have more.
)"},
    };
}

}
