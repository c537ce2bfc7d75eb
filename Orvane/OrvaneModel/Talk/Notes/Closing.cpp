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
So who has drawn this talk for you? These four. Every slide was made while you were looking at it.

They are what this story is about, and they are also what told it.

! Confetti falls when the slide comes in. Let people enjoy it before you speak.
)"},

        {"hosted", R"(
# A WINDOW: three lines of code, and an empty place
Perhaps you wonder what this presentation really is. It is an app. This is its window, and it is written in SwiftUI.
These are the three lines that matter.

- The dashed frame is a place for something. SwiftUI does not have to know for what.

! The window on the slide is a drawing. The three lines are real.

> This presentation is not a file that some other program opens. It is an app. Its window is written in SwiftUI, like
the window of any new app, and in this window a place is kept free.

# THE LAYERS ARRIVE: they fly in, and land in the window
And this is what belongs there. It is a tree of layers, and it moves while it flies.

- You have met them before: the ring, the wave and the reflection.

> Into this place comes a tree of layers, made with Core Animation. Every slide that you have seen is such a tree.

# THE BRIDGE: the third line is lit
The line that is lit is the bridge between the two. It tells SwiftUI: here is something that you have not made. Please
give it a place, and leave the rest to it.

- It is called a representable view.

! On the Mac it is NSViewRepresentable. On the iPhone and the iPad it is UIViewRepresentable.

> Between the two there is a small bridge, a representable view. With it, SwiftUI takes in a view that it has not made
itself. It looks after the place and the size. What happens inside is up to the layers.

# THREE PLATFORMS: the Mac, the iPhone, the iPad
All three platforms have SwiftUI, and all three have layers. You can build an app like this for each of them.

- The newest framework holds the window, and the old ones fill it. That is the whole talk in one picture.

! It is the way of building that works on all three. This app was made for one of them.

> The Mac, the iPhone and the iPad have both, SwiftUI and layers, and an app can be built like this for each of them.
The new holds the old, and the old does the drawing. That is how the story has gone from the beginning.
)"},

        {"end", R"(
Thank you. And now I would like to hear your questions.
! If there is a code to scan above the title, leave the slide on until everybody has it.
)"},
    };
}

}
