#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

Talk::Notes Talk::closingNotes()
{
    return {
        {"reveal", R"(
I have told you a lot about layers. It is time to show you some.

- Every box is a layer of this presentation, and the lines show which layer holds which.
- The line at the bottom says how many there are.

I did not prepare this picture. The slide is looking at itself, and it draws what it finds.

Even the title up there is one of the boxes.
)"},

        {"close", R"(
Core Animation moves, Core Graphics draws, Core Text sets the letters, and Core Image changes pictures. You have seen them
at work all along.

They are what this story is about, and they are also what told it.

! Confetti falls when the slide comes in. Let people enjoy it before you speak.
)"},

        {"end", R"(
Thank you. And now I would like to hear your questions.
! If there is a code to scan above the title, leave the slide on until everybody has it.
)"},
    };
}

}
