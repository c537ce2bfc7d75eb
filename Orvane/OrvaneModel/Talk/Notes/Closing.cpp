/*
 * Holds what the speaker says to the four slides of closing(), as pairs of a slide id and a text.
 * The texts are fixed, with nothing filled in. Signs at the start of a line sort the text: "#"
 * heads a section, "-" is a point to make, "!" is a hint for the speaker alone, and ">" begins a
 * paragraph that tells the section again in connected prose.
 */
#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

// A key has to be spelled exactly like the id of its slide in closing(): "reveal", "close",
// "hosted" and "end". The compiler cannot notice a difference, since both sides are only strings.
Talk::Notes Talk::closingNotes()
{
    // Raw strings keep quotes and line breaks as they are typed, so each text begins with a line
    // break, and a wrapped sentence has one in the middle. A text must not contain a closing
    // parenthesis directly followed by a double quote, because that ends the string. "hosted" is
    // the only one of the four with sections; its four headings follow the slide from the window
    // to the layers, the bridge and the platforms, so their order is part of the meaning.
    return {
        {"reveal", R"(
I have told you a lot about layers. Now let me show you some.

- Every box is a layer of this presentation, and the lines show which layer holds which.
- The line at the bottom says how many there are.

I did not prepare this picture. The slide is looking at itself, and it draws what it finds.

Even the title up there is one of the boxes.
)"},

        {"close", R"(
So what drew this talk for you? The ideas of these four. This edition runs on a small engine modelled on them, and it
drew every slide while you were looking at it.

I said at the start that I had built it again to see whether I understood it. You have been watching the result.

! Confetti falls when the slide comes in. Let people enjoy it before you speak.
)"},

        {"hosted", R"(
# A WINDOW: three lines of code, and an empty place
You may be wondering what this presentation really is. It is an app, and this edition is written in C++, on an engine of
its own. On a Mac, the window would be written in SwiftUI, and these three lines show how.

- The dashed frame is a placeholder. SwiftUI does not need to know what goes there.

! The window on the slide is a drawing. The three lines show how it is done on a Mac; this edition does not run them.

> This presentation is not a file that some other program opens. It is an app. This edition is written in C++, on a
small engine modelled on the four frameworks. On a Mac, its window would be written in SwiftUI, like that of any new
app, with a space left open inside it.

# THE LAYERS ARRIVE: they fly in, and land in the window
And this is what goes there. It is a tree of layers, and it moves while it flies.

- You have met the layers in the window before: the ring, the wave and the reflection.

> Into that place goes a tree of layers. On a Mac, Core Animation runs it; here, the engine does. Every slide you have
seen is such a tree.

# THE BRIDGE: the third line is lit
The line that is lit is the bridge between the two. It tells SwiftUI: here is something you did not make. Please give it
a place, and let it do the rest.

- The bridge is called a representable view.

! On the Mac it is NSViewRepresentable. On the iPhone and the iPad it is UIViewRepresentable.

> Between the two there is a small bridge, a representable view. With it, SwiftUI takes in a view that it did not make
itself, and looks after its position and size. What happens inside is up to the layers.

# THREE PLATFORMS: the Mac, the iPhone, the iPad
All three platforms have SwiftUI, and all three have layers. You can build an app like this for each of them.

- The newest framework holds the window, and the old ones fill it. That is the whole talk in one picture.

! The caption describes the app as it is built on a Mac. This edition runs on none of the three, but on its own engine.

> The Mac, the iPhone and the iPad all have both SwiftUI and layers, and an app can be built like this for each of them.
The new holds the old, and the old does the drawing. That is how the story has gone from the beginning.
)"},

        {"end", R"(
Thank you. And now I would like to hear your questions.
! If there is a code to scan above the title, leave the slide up until everybody has it.
)"},
    };
}

}
