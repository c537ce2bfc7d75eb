/*
 * Assembles the speaker's texts for the sixth chapter, from the patent behind SwiftUI to
 * measurements of who runs an animation, as pairs of slide key and text. Most texts are plain
 * literals, while the slides that follow a plan get the captions of its beats through fillIn. The
 * texts rely on being told in this order: swiftui-lineage recalls the inventor from graph,
 * swiftui-recompute recalls the ten labels from labels-video, and who-runs-it-control opens with
 * the last clip of who-runs-it-devices. If you move or drop an entry, look for the sentences
 * elsewhere that refer to it.
 */
#include "OrvaneModel/Scenes/ParadigmPlan.h"
#include "OrvaneModel/Scenes/PropertyLivesPlan.h"
#include "OrvaneModel/Scenes/WorkedExample.h"
#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

// Five entries go through fillIn with the captions of a plan, so the wording of those captions is
// kept in the plan and not typed here again. Each {} line stands at the head of one block of
// speech: five in paradigm, six in property-lives, four each for appKitUIKit and swiftUIMac, and
// five for swiftUIiOS. The blocks are written for the beats in their order, so a beat that is
// added, dropped or moved in a plan needs the same change here. At the end of these entries, the
// first parenthesis belongs to the raw string and the one after the quote closes fillIn.
Talk::Notes Talk::graphNotes()
{
    // The @ numbers count from zero. In example-steps, @1 belongs to STEP 2 and explains its
    // 0.663. In attribute-graph there are no # lines; its sixteen points are the steps, and @0 to
    // @15 match them one to one, so @10 goes with the eleventh, where the stack measures again.
    // The fade runs evenly from 1.0 to 0.2 in half a second: halfway is 1.0 - 0.8 * 0.5 = 0.6, and
    // 0.663 is about 42 percent of the way, near 0.21 seconds. The count of 54 is typed into three
    // entries and has to be changed in all three.
    return {
        {"period-graph", R"(
Chapter six. Graph. 2018 onward.
- Until now, you told the screen what to do. Now you say what should be there.

You saw dots at the beginning. Here they are again, and now there are lines between them.

! The chapter begins with the patent, not with SwiftUI. SwiftUI was announced a year later.
)"},

        {"graph", R"(
# 3 JUNE 2018: a patent drops into a drawer, and gets its stamp
This chapter begins on the day in 2018 when Apple files a patent. It is a provisional one. That is like a towel on a
deck chair: it keeps your place until you arrive.

- A provisional patent keeps your place for one year. And one year later, to the day, Apple announces SwiftUI.

! The patent gives this day as its priority date. That SwiftUI came exactly one year later may be a coincidence.

> This chapter begins on the day in 2018 when Apple files a provisional patent. With that you can say "we were first"
before all the papers are in order, and you have a year to complete them. One year later, to the day, SwiftUI is
announced.

# FOUR INVENTORS: one of them has been here before
Four people are named as its inventors. One of them had already worked on Core Animation.

- The graph was not built in opposition to the layers. One of its inventors knew them well.

! The names are on the first page of the patent. Do not say which of them did what.

> The patent has four inventors, and one of them had worked on Core Animation years before. I find that reassuring.
Anyone who has built layers knows what they can do, and what they cost.

# A GRAPH: confetti, and an idea
And this is their idea. A tree of views tells you what lies inside what. A graph also tells you what depends on what.

- When your data changes, SwiftUI follows the lines of the graph. Whatever it does not reach stays as it is.

! The confetti comes by itself. Let it fall before you go on.
! The picture stands for Liquid Glass, the look of 2025. The graph is at work underneath it.

You all know this from a spreadsheet. You change one number, and the sums that use it change. The rest of the sheet does
not move.

> Until now, the views of an app were a tree: a window holds a list, and the list holds rows. A tree says where things
are. It does not say why they look the way they do. The patent describes a graph that knows exactly that. Each piece
remembers what it was worked out from.

> It is the idea of a spreadsheet. You type a new number into a cell, and every sum that uses it is worked out again,
and so is every sum that uses that sum. Nobody tells them to. And whatever has nothing to do with it is left alone.
)"},

        {"paradigm", fillIn(captions(ParadigmPlan::beats()), R"(
{}
Let's start on the left, with the way most of us learned. A view is an object. It has a layer, and the layer shows it.
They come together, and they go together.

! Apple's reference for UIKit, for UIView and its layer.

{}
Put a view into another view, and their layers do the same. So you get two trees, and one looks just like the other.

! On the Mac, a view can also do without a layer. The slide shows those that have one.

{}
And now the right side. In SwiftUI, a view is a value, like a number. You cannot turn a seven into an eight. You write
down a new number. That is why these boxes blink: they are made again, all the time.

! The boxes blink in turn so that you can see it. SwiftUI makes them again when something has changed.

{}
But if the views are gone, who remembers anything? This does. It is the graph that SwiftUI keeps for twelve small views,
and it has more than a hundred nodes. A few of them make a short list of what has to be displayed.

! 105 nodes and 150 lines between them. Without the pictures, the slide shows a drawing of it.

{}
Here is one picture, made both ways. On the left, six views and six layers. On the right, fifteen views, and still six
layers. So do not be afraid of small views. They are not layers, and they are cheap.

! Measured on one small example. Other examples have other numbers.
)")},

        {"labels-video", R"(
This app shows ten labels, and nothing else. Here is what it consists of: the view, its code, and an X-ray of the layers
that SwiftUI has made.
- Nobody asked for these layers. SwiftUI worked out that it needed them.
! The clip loops by itself and has no sound.

> The app shows ten labels, and its code speaks of ten labels. But a screen cannot show code. So SwiftUI makes layers,
and the X-ray shows and counts them. What you write and what is drawn are two different things.
)"},

        {"clock-video", R"(
This is what happens when SwiftUI draws a clock. Keep your eyes on it while the hour changes.
- The clock has 18 parts, and only 3 of them are drawn again. They turn purple for a moment.
! Wait for the next change of the hour, and only then explain it.

> You could draw the whole clock again whenever something changes. It would look just the same. SwiftUI knows better: it
has noted which parts read the hour. There are 3 of them, and the other 15 are left alone.
)"},

        {"property-lives", fillIn(captions(PropertyLivesPlan::beats()), R"(
{}
Now I do something that you should never do. I go behind SwiftUI's back, take the layer that it has made, and paint a
thick yellow border on it. SwiftUI does not know. How long will the border last?

! This is a test, not advice. Do not do it in an app that you want to keep.

{}
First I change something else. The view is made again, and the old value is thrown away. But the layer has stayed, and
so has my border.

! The border is how we recognize the layer. A new one would not have it.

{}
Now I take the view out, and I put it back. To you it looks the same. But the border is gone, because this is a
different layer. Whatever belonged to the old one went with it.

! In the graph, two parts have gone and two new ones have appeared. The numbers are their names.

{}
This time the view stays where it is. I only change its id, and that is its name tag. As far as SwiftUI is concerned,
somebody new has come in, and somebody new gets a new layer.

! The view gets its id from the id modifier. Here it changes from 1 to 2.

{}
And what if I touch something that SwiftUI cares about? The view says that it is half see-through. I tell the layer to
be almost solid. At the next update, SwiftUI puts that right, without a word.

! It was 0.9 by hand, and 0.5 after the update.

{}
And this is the same test with AppKit. I take the view out, I put it back, and the border is still there. Here the view
has kept its layer. So where is a property stored? In AppKit, you can leave it in the layer. In SwiftUI, write it into
the view, or it will be lost.

! Measured with one small program for each of the two.
)")},

        {"attribute-graph", R"(
On the left you see the code of a small counter, and on the right the graph that SwiftUI keeps for it. We press the
button once, and then we follow what happens.

- Each of these little fellows is a node. It stands for one small piece of the interface. Right now they are all asleep.
- Somebody presses the button, and the count becomes one. But the screen does not change yet.
- Just after the press, none of the view's code has run. There is only a note that something has to be done.
- Now SwiftUI asks: who has used the count? The body of the view has.
- The body gets a flag that says: you are out of date. So does the text, because it comes from the body.
- The flags are all that happens for now. Raising one costs next to nothing.
- Now a new picture is needed, so the flags matter. The body has to run, and it runs once.
- The body makes a new text, with a one in it. The old text is thrown away.
- The new words go to the text's node, and that wakes it up.
- The other label says what it said before. So it sleeps on, and nothing below it has to work.
- The stack measures the new text. It is a tiny bit narrower, so it has to be centred again.
- Only now do we come to the layers. The count's layer gets a new position, and a mark: draw me again.
- Core Animation collects the changes. Just one layer has to draw.
- Core Text puts the letters in a row.
- Core Graphics paints the letters.
- The render server puts the new picture on the screen. One press, one run, one layer.

! WWDC 2023, session 10156, for what an attribute is. The nodes drawn here are approximate.
! WWDC 2025, session 306, for the transaction, the flags and the new text.
! Measured on macOS 27.2: nothing has run when the count has just been set.
! Inferred, not seen: which of the nodes get a flag.
! Measured: the body runs once, and only the count's layer draws.
! Inferred, not seen: that the label is skipped because its value is equal. Only the result was measured.
! Measured: the calls to Core Text and Core Graphics. Both come from the main thread.
! Apple's documentation for Xcode, for the render server. What is sent to it was not seen.

@0
> Here is about the smallest program that does something: a button, and a number that it counts up. Beside it is the
graph that SwiftUI keeps while the program runs. Each node stands for a small piece of what you see.
@1
> Somebody presses the button. The number in the program changes at once. The number on the screen does not. SwiftUI
only opens a transaction, which is a list of things to do.
@2
> You might expect the view to be told right away. It is not. When the line of code is done, the update is waiting, and
nothing else has happened.
@3
> Then SwiftUI goes through the graph. It starts at the count and follows the lines to everyone who has used it.
@4
> Each node on the way gets a flag. The flag means: what you know is out of date.
@5
> And there it stops again. Flags are cheap. If the button is pressed five times in a row, no work has been wasted.
@6
> Only when a new picture is needed does the work begin. The body of the view is out of date, so it runs, and it runs
only once.
@7
> The body makes a new text with the new number in it. That is not wasteful. A text is only a value, and a value costs
very little.
@8
> The new text is handed to its node in the graph. The node is what stays. The text comes and goes.
@9
> The second label gets a new value too, but it is the same as the old one. So its node sleeps on, and nothing that
depends on it is measured or drawn.
@10
> The stack has to look again, because the new number is a little narrower than the old one. It moves the text by one
point, and is done.
@11
> Up to here everything was bookkeeping. Now it reaches the layers. No layer is made and none is removed. One of them
gets a new frame and is marked to be drawn.
@12
> Core Animation now collects what has changed. It is one layer, and this layer is asked to draw itself.
@13
> To draw a text, you first have to know where each letter goes. Core Text works that out.
@14
> Then Core Graphics paints the letters, one curve after another.
@15
> At last the render server puts the layer back among all the others, and you see the new number. All this happens
between two pictures on your screen.
)"},

        {"swiftui-lineage", R"(
# TWO PATENTS: a tree of layers, and a tree of views
Here are two patents side by side. The left one is about layers, and the right one is about views. If you read them one
after the other, you get the feeling that you know the voice.

And you do. Remember the inventor who had already worked on Core Animation? The name is on both.

- The first patent became Core Animation, and the second became SwiftUI.
- In both patents, your program does not draw the screen. It keeps a description of it.
- In both, the system turns that description into a picture.

! The left card says 2007, when Core Animation came out. Its patent was filed a year earlier.

> Two patents lie on the table. One describes how a tree of layers gets onto the screen, and it became Core Animation.
The other one describes how views are worked out from data, and it became SwiftUI. There are many years between them,
and one engineer is named in both. You can tell. In both, a program only describes what should be seen, and leaves the
rest to somebody else.

# COMMIT, THEN ANIMATE: three changes fall into a box
You change a colour, a size and a place. Nothing happens yet. The changes are collected in a box, and the box is called
a transaction. Then it flashes, and everything goes off together.

- Sending off the changes together is called the commit. Only after it does anything move.
- With a commit, the new colour never arrives without the new size.
- Core Animation has had transactions from the beginning, and SwiftUI does the same with your data.

! Apple's reference: CATransaction in Core Animation, and Transaction in SwiftUI.

> One thing they have in common is the transaction. If you change three things, you do not want to see three pictures.
So the changes are collected first. When your code is done, they are sent off together, and that is the commit. The
motion begins after it, for all three at the same moment.

# SAY WHERE IT ENDS: a ball springs from A to B
This ball has one line of code, and you can read it above. It says: be at B. It does not say how.

- Nobody has written down the positions between A and B.
- Nobody has said that the ball should go too far and come back, either. That is the spring.
- If you change your mind on the way, you set a new goal, and that is all.

! On the slide, the ball jumps back to A so that it can start again. That is not part of the example.

> The other thing is the goal. You do not move anything in SwiftUI. You say where it should be in the end, and that you
would like to see it go there. The path is worked out for you. It was the same with layers: you gave them a new
position, and off they went.

# WHERE IT STARTED: four years on one line
Follow the white dot. It runs through sixteen years in a few seconds.

- 2007: first, Core Animation comes out, with Leopard.
- 2018: eleven years later, the graph is filed as a patent.
- 2019: the year after that, SwiftUI is announced.
- 2023: four more years, and a spring is down to two numbers.

So if somebody tells you that SwiftUI came out of nowhere, you know better.

! The first stop is the year of Leopard. The idea is older, as the patent shows.

> So the story of SwiftUI does not start with SwiftUI. It starts with layers that know where they should be, and find
the way by themselves. Twelve years later, the same idea has reached the views, and the data behind them.
)"},

        {"swiftui-recompute", R"(
# UPDATE ONLY WHAT WAS READ: the first habit
Something has changed. Who has to care? Only those who have read it.

- From the very start, in 2007, a layer is redrawn when somebody marks it, and not before.
- Eleven years later, in 2018, the patent says the same of a graph. A node has work to do only when something it has
read changes.
- Today, SwiftUI tracks single properties. If your view reads the name but not the age, a birthday does not bother it.

! WWDC 2023, Discover Observation in SwiftUI, for the single property.

> The fastest work is the work that nobody does. A layer is not drawn again unless it is marked. A node of the graph is
not worked out again unless something it has read has changed. These days, SwiftUI even knows which properties of
an object a view has looked at. If another one changes, the view does not hear about it.

# DRAW ONCE: the second habit
And whatever has to be drawn, draw it once.

- A finished picture can move, turn and fade. None of that needs a new drawing.
- If a picture has too many parts, flatten it. You remember the ten labels.
- Whatever you do not flatten, hand down to the layers. They are good at it.

! Flatten only what you have measured. For a few labels, it is not worth it.

> The second habit is just as old. Draw a thing once, and then move the picture and not the pen. If it consists of
hundreds of parts, make one picture out of them. And leave the moving to the layers, which have done nothing else since
2007.
)"},

        {"example-code", R"(
# THE CHANGE ITSELF: five moments, and a number for each
Let's take one small change and follow it everywhere. A view fades, from solid to almost gone. It has half a second to
do it. Halfway, it has to be at 0.6, no matter who does the work.

> One small change is enough to see how four platforms work. A view fades until there is hardly anything left of it. It
takes half a second, at a steady pace. So we know what should be on the screen at any moment, and the only question is
who sees to it.

# APPKIT: the fourth line is lit
This is how you write it for the Mac, with AppKit. Look at the line that is lit. You do not give the new value to the
view. You give it to the view's animator, and the animator takes its time.

> In AppKit, each view has a deputy, called its animator. If you tell the view to be at 0.2, it is there at once. If you
tell the animator, it takes the half second that you have asked for.

# UIKIT: the second line is lit
With UIKit, on the iPhone, it is shorter. You put the change into a block, and whatever is in the block is animated.

> UIKit does it with a block of code. You change the view in it as you always do, and UIKit makes an animation of every
change that it finds there.

# SWIFTUI: two lines are lit
And this is SwiftUI. Two lines are lit, and neither calls the other. The upper one says what a faded view looks like.
The lower one says: from now on, it is faded. Nobody has told the view to do anything.

> In SwiftUI there is no view to talk to. You have written down what it looks like when it is faded, and when it is not.
Then you change one value from false to true, and you ask for half a second. The same code runs on the Mac and on the
iPhone. What happens then is not the same at all.

@0
! 1.0 means solid, and 0.0 means invisible.
@3
! The stack has two colours, and so it makes two layers. Leave that for the questions.
)"},

        {"example-steps", R"(
# STEP 1: your code runs
Four columns, four platforms, and the same fading square in each of them. In the first step, your code runs, and so far
they all agree. You say what you want.

> The table follows the same change on four platforms. In the beginning they hardly differ. Your code says that the view
should fade, in the words of each framework.

# STEP 2: a look at the layer, a moment later
A moment later, I look into the layer. In three columns it says 0.2. So the layer thinks that it is all over, while you
can still see the square fade. Only with SwiftUI on the Mac does it say 0.663. That layer is really on its way.

> If you read the layer a moment later, you find a surprise. On three platforms, it has the final value already,
although the view on the screen has just begun to fade. On the fourth, SwiftUI on the Mac, you find a value in between.

# STEP 3: who works out the frames
So who works out what you see? With AppKit and UIKit, it is the render server, which is a program of its own. SwiftUI
does it inside your app. On the Mac it uses your main thread, and on the iPhone it has a thread of its own.

> Somebody has to work out how far the view has faded in each frame. For AppKit and UIKit, that is the render server, a
program that belongs to the system. SwiftUI prefers to do it in the app: on the main thread on the Mac, and on a thread
of its own on the iPhone and the iPad.

# STEP 4: how the value gets to the screen
And how does the value get to the screen? In the first two columns it does not have to travel, because that is where it
was worked out. In the third, the layer is sent again for every frame. In the last, SwiftUI writes the value into shared
memory. That is a piece of memory that two programs can see.

> If the render server does the work, nothing has to be sent any more. If SwiftUI does it, each value has to travel. On
the Mac, the changed layer is sent, frame after frame. On the iPhone, the value is written to a piece of memory that the
render server can read as well.

# STEP 5: the bill for half a second
Here is the bill for half a second. With AppKit and UIKit, the value is written once. With SwiftUI on the Mac, it is
written at least 54 times. With SwiftUI on the iPhone, it is written twice.

> You can count the work. AppKit and UIKit write the value once and add one animation. SwiftUI on the Mac adds no
animation, and writes the value between 54 and 184 times. On the iPhone it writes the value only twice, because there
the rest goes through the shared memory.

# STEP 6: half a second without the main thread
And now I block the main thread for half a second. In three columns, the motion carries on. With SwiftUI on the Mac it
stops, and then it has to catch up. It is the only one that needs your app for every single frame.

> Does it matter who does the work? Not as long as everybody has time. But if the main thread is busy for half a second,
one of the four stands still. That is the price of doing the work there.

@0
! The squares fade all the time, whatever the step. They are drawn from the numbers, not from a measurement.
@1
! The 0.663 is the layer's opacity a moment after the change. It is on its way from 1.0 to 0.2.
@2
! This was measured. I know of no documentation that says which thread does it.
@3
! Apple's documentation for Xcode, for the render server. The shared memory was measured.
@4
! Read the range as it stands, 54 to 184. I cannot say what it depends on.
@5
! This was measured with a moving dot, not with the fading square.
)"},

        {"example-cartoon-appkit-uikit", fillIn(captions(ExampleCartoonPlan::beats(ExampleStack::appKitUIKit), 60), R"(
{}
Here you see who does the work behind an animation. On the left is your app, with its main thread. On the right is the
render server, which brings the layers of all apps to the screen. You ask a view to fade. Your thread runs, and the
other one sleeps.

! The threads are real. The helmets are not.

{}
Now a parcel goes across. In it is the final value, 0.2, and a note that says how to get there. That is everything, and
it is sent once.

! On the slide, the parcel goes across again and again. Say that it is only one.

{}
And now they swap roles. The worker on the right has read the note, and makes one frame after another. Yours has gone to
sleep. It has earned it.

! Apple's documentation of Core Animation, for the render server.

{}
And what if your app hangs? Look at its eyes. For half a second, nothing gets through to it. But the square fades as if
nothing had happened. Everything that it needs is in the parcel, and the parcel has left the building.

! Measured: the motion goes on while the main thread is blocked, on the Mac and on the iPhone.
)")},

        {"example-cartoon-swiftui-mac", fillIn(captions(ExampleCartoonPlan::beats(ExampleStack::swiftUIMac), 60), R"(
{}
The same change again, this time with SwiftUI on the Mac. The parcel is packed, but look at the red bar. It does not
leave the app.

! The parcel holds a transaction, which is a list of changes, and the animation.

{}
So your main thread has to do it all. Before each frame, it works out how far the square has faded. 0.9. 0.6. 0.3. It
does not get to sleep.

! Three values stand for many. In half a second there are at least 54.

{}
And each value is a parcel of its own. The worker on the right opens it, shows what is in it, and waits for the next
one. It has no idea that this is an animation.

! The render server is the same as before. It just gets different parcels.

{}
And now your app hangs. No parcel comes, so there is nothing to show, and the square stands still. When the app is back,
the square jumps to where it should have been.

! Measured on macOS 27.0.1. Do not say "SwiftUI is slow". It just needs a main thread with time to spare.
)")},

        {"example-cartoon-swiftui-ios", fillIn(captions(ExampleCartoonPlan::beats(ExampleStack::swiftUIiOS), 60), R"(
{}
And this is SwiftUI on the iPhone. The code is the same, and the parcel stays in the app again. But there is somebody
new in the building. SwiftUI has brought its own worker, and it is still asleep.

! At WWDC 2023, Apple said that SwiftUI can animate without the main thread. The name on the slide is mine.

{}
Now it wakes up and takes over. Your main thread can lie down.

! Measured: here the values are worked out on a thread other than the main one.

{}
The new worker writes each value on a board that both sides can see. That is the shared memory. What goes across is only
a notice: look at the board.

! The notices carry no value. Only the shared memory does.

{}
So I block the main thread again. And it does not matter. Somebody else is doing the work.

! Measured on simulators, on an iPhone and on an iPad.

{}
But is it really this worker who moves the square? There is a way to find out. I stop it, and I leave the main thread
alone. And the square stands still.

! This is the best proof that I have. The same test was run on real devices.
)")},

        {"who-runs-it", R"(
# TWO LANES: the same dot on both of them
Who runs the animation? Here are two dots. They will cover the same distance in the same time. On the left is how AppKit
and UIKit do it, and on the right is SwiftUI on the Mac.

! Nothing is meant to move yet. The label "A real Core Animation animation." describes the slide as it is built on a
Mac. In this edition, its own engine moves both dots.

> To see who runs an animation, you need one that is as simple as possible. So there is a dot that goes from left to
right, and it does so twice: once with AppKit or UIKit, and once with SwiftUI on the Mac.

# CORE ANIMATION: one message goes down, and the dot runs
On the left, one message goes down to the render server. From here to there, in this time. Then the dot sets off, and
your app has nothing more to do with it. The label calls this a real Core Animation animation, and on a Mac it would be.
Here, the engine of this edition stands in for it.

! Press back and next to see it again.

> AppKit and UIKit use Core Animation. They describe the motion once and hand it to the render server. From then on, the
app is not needed. It could do something else, or nothing at all. On a Mac, Core Animation would really move this dot,
as its label says; here, the engine of this edition does.

# SWIFTUI ON THE MAC: an endless stream of messages
On the right, the messages do not stop. Now it is here. Now it is here. Now it is here. Your app works out every
position, and the render server puts the dot there.

! Each message stands for one change of the layer.

> SwiftUI on the Mac goes about it differently. Before each frame, the system asks it where the dot should be. It works
that out on the main thread, and changes the layer. The render server only gets the results.

# BOTH TOGETHER: the same motion, and two costs
Now both together. Could you tell which is which? I could not. Only the numbers below are different: one animation on
the left, and at least 54 calls on the right.

! The calls were counted for half a second of motion. The dot on the slide takes longer.

> Side by side, you see no difference. If nobody disturbs them, both dots run smoothly. But one of them has cost a
single message, and the other one a long chain of calls on the main thread.

# BLOCKED: half a second without the main thread
So let's disturb them. Halfway across, I block the main thread for half a second. The bar turns red. The left dot keeps
going. The right one waits, and then it jumps to where it should be.

! The right dot is drawn from a measurement on the Mac. It is not a live test.
! The screen was read about fourteen times a second, in one run. Do not read more into the two waiting times.

> The difference shows when something goes wrong. If the main thread is blocked for half a second, one dot does not even
notice. The other one stops, because nobody tells it where to go. Afterwards it leaps forward, because time has not
stopped.

# IPHONE AND IPAD: two rows of marks, and one gap
Each of these marks is a question: where should it be now? The red band is the time when the main thread is blocked. In
the upper row, on the Mac, nobody asks during that time. In the lower row, on the iPhone and the iPad, the questions go
on. There, they go to another thread.

! The marks on the slide are a drawing. The numbers beside them were counted.
! Say "did not stop in my tests". I did not test every kind of animation.

> And the iPhone? There, SwiftUI has a thread of its own for this. You can see it if you record each moment when SwiftUI
asks an animation for its value. On the Mac, there is a gap while the main thread is blocked. On the iPhone and the
iPad, there is none.

# WHAT I KNOW: and what I do not know
So this is what I know. I have measured five properties, on the Mac, the iPhone and the iPad. Apple has said that
built-in animations can run without the main thread. What I have not measured is on the slide as well.

! Not measured: transitions, matched geometry and drawing groups.
! There was one run for each platform. If somebody has other numbers, ask for them.

> It is easy to make too much of a test. I have looked at five properties, in one run for each platform. What Apple has
said in public agrees with what I found. About transitions and a few other things I can say nothing, because I have not
looked.
)"},

        {"who-runs-it-devices", R"(
# CLIP 1: SwiftUI on an iPad, with the main thread blocked
I ran the same test on an iPad, and it went like this. The dot is made with SwiftUI. While the blue square is showing,
the main thread is blocked, and the dot does not care.

! The clips repeat by themselves. Let each of them run twice. If they are marked as illustrations, say that they are not
recordings.

> The same test was run on an iPad Pro. There, SwiftUI moves a dot, and a blue square shows when the main thread is
blocked. The dot goes on.

# CLIP 2: UIKit on the same iPad
And this is UIKit, blocked in the same way. You will not see a difference, and there is hardly one to measure. One dot
covers 817 pixels a second, and the other 816.

! Call it the same speed. Do not make anything of the one pixel.

> With UIKit it looks just the same. Even the speed is the same, 816 pixels a second against 817. So on the iPad, you
cannot tell from the outside who does the work.

# CLIP 3: SwiftUI again, and another thread is stopped
Now the main thread is free, and I stop the other one, SwiftUI's own. And there it is. The dot waits, for almost half a
second.

! It was between 450 and 483 milliseconds.

> So I stopped SwiftUI's own thread and left the main thread alone. Now the dot stood still, for almost half a second.
If it stops with that thread, that thread was moving it.
)"},

        {"who-runs-it-control", R"(
# CLIP 1: SwiftUI on the iPad, with its own thread stopped
Here is the dot that waits. You could object that I have only disturbed the iPad, and that any dot would have stopped.
It is a good objection. So let's test it.

! This is the last clip of the previous slide. It is shown again so that you can compare.

> A test proves little if you do not know what would have happened without it. Perhaps the dot stands still because
stopping any thread upsets the whole app.

# CLIP 2: UIKit on the iPad, with the same stop
I do the same to an app that is made with UIKit. And nothing happens. So it is not the stop that holds the dot. It is
the thread.

! The speed is 816 pixels a second, as before.

> So the same stop was tried on an app made with UIKit. Its dot kept going at full speed, because the render server
moves it. The stop alone does no harm.

# CLIP 3: SwiftUI on an iPhone, with the same stop
And once more on an iPhone, to be sure that it is not just this one iPad. The dot waits there too, for about half a
second.

! It was between 467 and 500 milliseconds, on an iPhone 17 Pro Max. If the clip shows a counter, it is the render
server's.

> The iPhone gives the same result as the iPad. Two devices are not all devices, but I would now be surprised if a third
behaved differently.
)"},

        {"who-runs-it-bytes", R"(
# THE SHARED MEMORY: 112 bytes, and a colour for each part
SwiftUI writes 112 bytes into shared memory. I have given each part a colour. Coral stands for what we have been looking
for. It is the value: how solid the view is at this moment. The dark colour stands for zeros.

! The meaning of the bytes is my own reading. Apple does not document them. If the slide shows only the key to the
colours, say that the real bytes are not on it.

> If SwiftUI works out the values and the render server shows them, they must meet somewhere. They meet in a piece of
memory that both can read. It holds 112 bytes: a header, a few flags, and one number that changes from frame to frame.
That number is how solid the view is.

# A MESSAGE OF 72 BYTES: one for every frame
And a message is sent with every frame. You would expect the value to be in it, but it is not. The message only says
what time it is, and keeps a count.

! The coral here is a marker, and not the value. The colours mean something different in each picture.

> For every frame, there is also a small message of 72 bytes. You would expect to find the number in it, but there are
only times and a counter. It is like a knock at the door.

# A MESSAGE OF 84 BYTES: the same, and where to look
Another message is twelve bytes longer. Teal stands for the part that says where the shared memory is. So the message
tells the render server that there is something new, and the memory tells it what.

! Nobody should rely on this in an app. It can be different after the next update.

> Some messages are twelve bytes longer. They say which piece of memory holds the value. So the work is divided: the
memory holds the value, and the message says that it has changed.
)"},

        {"why-callback", R"(
# AN OBJECT CAN HOLD AN ANIMATION: the first card
Why does SwiftUI do all this by itself? Think of a layer. It is an object, and it stays where it is. You can hang an
animation on it, like a coat on a hook. In half a second, it will still be there.

> Core Animation attaches an animation to a layer. That is a good place for it, because the layer is an object, and it
will outlive the animation. The render server has a copy of both, and can do the rest alone.

# A VALUE CANNOT: the second card
And now think of a SwiftUI view. It is read once, and then it is gone. If you had hung your coat on it, you would now be
looking for your coat.

> A SwiftUI view is not there long enough. It is a description, and as soon as it has been read, nobody needs it any
more. An animation that belonged to it would be gone before the first frame.

# SO THE GRAPH HOLDS IT: the third card
But the graph stays. So the graph keeps the animation, and before each frame it calls and asks: what is the value now?
When somebody calls you back like that, it is a callback.

! Apple's reference for SwiftUI, for CustomAnimation.

> What stays in SwiftUI is the graph, so that is where the animation is kept. It is not a recording that plays by
itself. It is a piece of code that gives an answer when it is asked: at this time, the value is that.

# AND IT CAN BE INTERRUPTED: the fourth card
And what if a second animation arrives while the first one is still running? SwiftUI asks it: shouldMerge? If it says
yes, it takes over from the first one, speed and all. If it says no, both of them run, and SwiftUI adds them up.

! Apple's reference for SwiftUI, for shouldMerge. If you do not write it, the answer is no.

> This approach has an advantage. An animation that can be asked can also be interrupted. The new one may take over from
the old one, with the speed that it has at that moment. That is what springs do, and that is why a change of mind looks
so smooth.

@0
! This slide is about how SwiftUI is built. Why its makers chose it is my own reading.
@1
! A view that is "gone" is a value that nobody uses any more. Views made by AppKit or UIKit stay.
- A SwiftUI view has no memory of its own. Whatever has to last must be kept somewhere else.
@2
- When the animation has nothing more to say, it is over, and the graph lets go of it.
)"},

        {"swiftui-harmony", R"(
# STATE THE GOAL, NOT THE FRAMES: a ball on its way to a line
What does all this mean for you, on Monday morning? There are four rules. Here is the first. Say where you want to go,
and leave the frames to somebody else.

- If you find yourself counting frames, stop and look for the goal.
- A goal can be changed on the way. A list of frames cannot.

! The ball goes back to the start by itself.

> Most of this talk fits into four rules. The first is to say what you want to see, and not how to get there. Core
Animation and SwiftUI both know how to find the way, and they know it better than your timer.

# READ ONLY WHAT YOU NEED: a change runs through a graph
The second rule. Something changes at the top, and you see who has to work. Two of them stay still. They have not read
it.

- Whatever your view reads can wake it up.
- Give your view one name, not the whole address book.

! The orange ones depend on the change. The other two do not.

> The second rule is to read little. Everything that your view looks at is a reason to run it again. A view that gets a
whole address book has to run whenever anybody moves. A view that gets one name can sleep.

# FLATTEN HEAVY GRAPHICS: many layers, and one flat picture
The third. You can have many layers or one flat picture, and on the screen they look the same.

- If the parts have to move, keep the layers.
- If the parts do not have to move, make one picture of them.

! Five squares gather into one. If you have supplied the two X-ray pictures of the ten labels, they show instead.

> The third rule is about drawings with many parts. As long as each part is a layer of its own, each can move, and each
has its price. If nothing has to move, one flat picture is cheaper. But do it only where it helps, and measure before
and after.

# WORK IN HARMONY: four waves fall into step
And the fourth. Here are four waves: the rules, the capabilities, the limits, and your work. Look at the one on top. The
rules will not move for you.

- You have heard this one before: learn the rules first, and then make your plans.
- If something is hard to do, ask whether it was meant to be done that way.

! Wait until the waves run together, and then say the last sentence.

When your work falls into step with the others, it suddenly gets easy. That is what I wanted to tell you.

> The last rule holds the others together. The platform has rules, it can do some things very well, and it has limits.
You can work against that, and you may even win. But you will have to win again with every update. Work with it, and
much of the work is already done.
)"},

        {"all-along", R"(
# CORE GRAPHICS: it draws a house
That was the story. And here are the four that did the work. Core Graphics draws. Give it a pen and a few points, and it
builds you a house.

> Four tools have done the work in this story. Core Graphics came first, with the first Mac OS X. It draws whatever can
be described with lines, curves and colours.

# CORE IMAGE: it takes the colour out of a landscape
Core Image filters. It takes a finished picture and turns it into another. This one loses its colours, and it gets them
back.

> Core Image came with Tiger. It never begins with an empty page. It takes a picture and turns it into another, pixel by
pixel, on the graphics card.

# CORE ANIMATION: it moves three squares
Core Animation moves things, and puts them on top of each other. These squares were drawn once.

> Core Animation came with Leopard, and it separated two things that had always been one: drawing something and moving
it.

# CORE TEXT: it sets a word
And Core Text sets the type. First come the lines, and then the letters, each in its place.

> Core Text came with Leopard as well. It does its work so well that hardly anybody knows its name. You only notice type
when it is wrong.

# WE HAD IT ALL ALONG: four cards, and one sentence
Draw, filter, move, and set type. There is hardly anything on a screen that is not one of these. We keep waiting for the
next big thing. And we had it all along.

! Let the sentence on the slide come first, and then say it.

> None of them is new, and you use all of them every day, whether you call them yourself or leave that to SwiftUI. That
is how user interfaces are made on these platforms. The tools have been there all along.
)"},
    };
}

}
