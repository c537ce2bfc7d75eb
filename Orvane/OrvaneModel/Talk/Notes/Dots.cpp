#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

Talk::Notes Talk::dotsNotes()
{
    return {
        {"period-dots", R"(
Chapter one. Dots. 1984 to 1987.
- Everything on this screen is made of dots, and at first you can count them.
! The word comes in as coarse blocks and grows sharp. Let it finish.
)"},

        {"dots-1984", R"(
# THE MACINTOSH: its desktop in 1984, with one window
This is a Macintosh in 1984. It has a desktop, a menu, windows and icons, and you point at things.

- Every line and every letter is a pattern of dots.
- A dot is black or white. Where you see gray, the two are mixed.
- The part of the system that sets the dots is called QuickDraw.

> In 1984 Apple brings out a computer that draws everything it shows. Menus, windows, letters, pictures: all of them
are patterns of black and white dots. Something has to decide which dot is which. It is called QuickDraw, and this talk
begins with it.

# THE SIGN SPRINGS IN: the Macintosh beside a command prompt
- On the right is what most other computers showed you: a prompt that waits for a command.
- You had to know the right word. On the Macintosh you could look around.

! The prompt on the right is drawn for this slide. It is not a picture of a real machine.

> At that time most people who use a computer look at a black screen with a prompt. They have to know the right
word, and a wrong one gets them nowhere. On the Macintosh they can look around and point. That is what all the dots
are for.

@0
! Say "little color", not "no color". QuickDraw knew eight colors, but this screen could not show them.
! Inside Macintosh, Volume I, the chapter on QuickDraw.
)"},
    };
}

}
