#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

Talk::Notes Talk::graphNotes()
{
    return {
        {"period-graph", R"(
Chapter six. Graph. 2018 onward.
- So far, you told the screen what to do. Now you say what should be there.

You saw dots at the beginning. Here they are again, and now there are lines between them.

! The chapter begins with the patent, not with SwiftUI. SwiftUI was announced a year later.
)"},

        {"labels-video", R"(
This is an app with ten labels. The X-ray beside it shows the layers that SwiftUI made for them.
- Nobody asked for these layers. SwiftUI found out that it needs them.
! This is a recording. It repeats by itself and has no sound.

> The app shows ten labels, and its code speaks of ten labels. But a screen cannot show code. So SwiftUI makes layers,
and the X-ray lets you see them and counts them. What you write and what is drawn are two different things.
)"},

        {"clock-video", R"(
SwiftUI draws this clock. Keep your eyes on it while the hour changes.
- The clock has 18 parts, and only 3 of them are drawn again. They turn purple for a moment.
! Wait for the next change of the hour, and only then explain it.

> You could draw the whole clock again whenever something changes. It would look just the same. SwiftUI knows better: it
has noted which parts read the hour. There are 3 of them, and the other 15 are left alone.
)"},

        {"attribute-graph", R"(
On the left you see the code of a small counter, and on the right the graph that SwiftUI keeps for it. We press the
button once, and then we follow what happens.

- Each of these little fellows is a node. It stands for one small piece of the interface. Right now they are all asleep.
- Somebody presses the button, and the count is one. But the screen does not change yet.
- At this moment, none of the view's code has run. There is only a note that something has to be done.
- Now SwiftUI asks: who has used the count? The body of the view has.
- It gets a flag that says: you are out of date. And so does the text, because it comes from the body.
- That is all for now. To put up a flag costs next to nothing.
- Now a new picture is needed, so the flags matter. The body has to run, and it runs once.
- It makes a new text, with a one in it. The old text is thrown away.
- The new words go to the node of the text, and that wakes it up.
- The other label says what it said before. So it sleeps on, and nothing below it has to work.
- The stack measures the new text. It is a tiny bit narrower, so it has to be centered again.
- Only now do we come to the layers. The layer of the count gets a new place, and a mark: draw me again.
- Core Animation collects the changes. One single layer has to draw.
- Core Text puts the letters in a row.
- Core Graphics paints them.
- And the render server puts the new picture on the screen. One press, one run, one layer.

! WWDC 2023, session 10156, for what an attribute is. The nodes drawn here are approximate.
! WWDC 2025, session 306, for the transaction, the flags and the new text.
! Measured on macOS 27.2: nothing has run when the count has just been set.
! Inferred, not seen: which of the nodes get a flag.
! Measured: the body runs once, and only the layer of the count draws.
! Inferred, not seen: that the label is skipped because its value is equal. Only the result was measured.
! Measured: the calls to Core Text and Core Graphics. Both come from the main thread.
! Apple's documentation for Xcode, for the render server. What is sent to it was not seen.

@0
> Here is about the smallest program that does something: a button, and a number that it counts up. Beside it is the graph
that SwiftUI keeps while the program runs. Each node stands for a small piece of what you see.
@1
> Somebody presses the button. The number in the program changes at once. The number on the screen does not. SwiftUI only
opens a transaction, which is a list of things to do.
@2
> You might expect that the view is told right away. It is not. When the line of code is done, the update is waiting, and
nothing else has happened.
@3
> Then SwiftUI goes through the graph. It starts at the count and follows the lines to everyone who has used it.
@4
> Each node on the way gets a flag. The flag means: what you know is out of date.
@5
> And there it stops again. Flags are cheap. If the button is pressed five times in a row, nobody has worked in vain.
@6
> Only when a new picture is needed does the work begin. The body of the view is out of date, so it runs, and it runs
only once.
@7
> The body makes a new text with the new number in it. That is no waste. A text is only a value, and a value costs very
little.
@8
> The new text is handed to its node in the graph. The node is what stays. The text comes and goes.
@9
> The second label gets a new value too, but it is the same as the old one. So its node sleeps on, and nothing that hangs
on it is measured or drawn.
@10
> The stack has to look again, for the new number is a little narrower than the old one. It moves the text by one point,
and is done.
@11
> Up to here everything was bookkeeping. Now it reaches the layers. No layer is made and none is removed. One of them gets
a new frame and is marked to be drawn.
@12
> Core Animation now collects what has changed. It is one layer, and this layer is asked to draw itself.
@13
> To draw a text, you first have to know where each letter goes. Core Text works that out.
@14
> Then Core Graphics paints the letters, one curve after another.
@15
> At last the render server puts the layer back among all the others, and you see the new number. All this happens between
two pictures on your screen.
)"},
    };
}

}
