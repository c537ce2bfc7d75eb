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

        {"layers", R"(
# BEFORE ANYTHING MOVES: the title, and an empty stage
You want a picture to fly through your window, turn around once and come to rest. On a Mac in 2006, you write that in
OpenGL.

> Suppose that you want something on your screen to fly. It should come out of the distance, turn around and stop in
front of you. In 2006, many developers on the Mac learn OpenGL just for that.

# THE LOGO FLIES IN: it turns, and comes to rest
OpenGL talks to the graphics card, and so it is fast. But it has no idea what a button is. It wants to hear about
triangles, and about every corner of every one of them.

! OpenGL is looked after by a group called Khronos. The logo belongs to them.

> OpenGL is the way to the graphics card, and the graphics card is fast. But it knows nothing of buttons, texts or
windows. It knows triangles. Whoever wants to move a button has to turn it into triangles first, and then count time,
corners and pixels.

# A COMET: the logo catches fire
And after a week of that, this is what you would like to do with it.

! This is a joke about the work, not about OpenGL. Give people time to laugh.

> It can be done, and it was done. It was also a lot of work for a button that slides to the left.

# EMBERS: nothing is left of the logo
OpenGL did not really burn, of course. Games went on using it for years. But if all you wanted was a moving button, you
were soon free of it.

> OpenGL did not go away after that, and games needed it for many more years. But for everything else, something easier
was on its way. And it had been growing inside Apple for a while.

# LAYER KIT: a code name, and the three who made it
The easier way has a code name: Layer Kit. Three engineers build the first version.

! I have no document that says who of them built what. Say "the three of them".

> The new framework is called Layer Kit at first. Three engineers build it. It takes on the work that everybody had been
doing alone: it knows what a picture is, where it should go, and how much time it has to get there.

# A TREE OF LAYERS: it draws itself below the words
A layer is a picture with a place. A layer can hold other layers, and so they form a tree. Your program keeps the tree,
and a copy of it goes to somebody else, who walks through it sixty times a second. Your program may be busy. The copy
keeps moving.

! US patent 8,130,226, for the tree of layers and the render tree.

> The idea is simple to draw. A layer is a picture that has a place, and it can hold more layers. That makes a tree. The
program changes its own tree whenever it likes. A copy of it, the render tree, lives in another thread or even in
another process, and is walked through sixty times a second. Since the copy does not wait for the program, the motion
does not stop when the program is busy.

# THE PATENT: filed on 4 August 2006
On 4 August 2006, the patent is filed. Three days later, Leopard is on a stage, and for the first time people see what
these layers can do. You know them by their later name: Core Animation.

! Say "filed". The number on the card was given when the patent was granted, and that took years.

> The patent is filed on 4 August 2006. Three days later, Apple shows Leopard to developers, and Layer Kit is part of
it. It gets the name under which we know it: Core Animation.

# ONE OF THE THREE: a thesis about caches
One of the three had written a doctoral thesis, and it had nothing to do with graphics. It was about the cache of a
computer, the place where it keeps what it will need again. Now think of a layer. It is a drawing that you keep, because
you will need it again.

! The thesis is from Warwick, 1999. That it led to the layers is my own thought, so say it as one.

> One of the three engineers came from another field. The doctoral thesis was about caches, the small memory where a
computer keeps what it will soon need again. I like to think that this was no detour. What else is a layer than a
drawing that is kept, because it will soon be needed again?

# EAZEL, THEN APPLE: letters, filters, layers
The way to Apple led through a small company called Eazel. And at Apple it led through text and through filters, before
it came to layers.

! Eazel made a file manager for Linux. It closed in 2001.

> Before Apple there was Eazel, a young company that wanted to make Linux easy to use. At Apple, the same engineer
worked on the text in Core Graphics first, and on Core Image after that. So whoever built the layers knew what goes into
them.

# THE EMPTY SLIDE: the last words have left
)"},

        {"iphone", R"(
# LEOPARD: a window on a Mac, October 2007
This is Leopard, the first system that comes with Core Animation. You leaf through your files as if they were records,
and every cover is a layer.

- On the Mac, a view may have a layer. It does not need one.

> Leopard is the first system for the Mac that has Core Animation in it. You notice that when you leaf through your
files: the covers tip over and slide past as if they were real. But most of what you see on a Mac still has no layer. It
works as it did before.

# THE IPHONE: the window shrinks until it fits into a hand
And here is the iPhone. It even came out a few months earlier. The idea inside is the same: a tree of layers.

- On the phone, every view has a layer. There is no other way to show anything.

> The iPhone is in the shops four months before Leopard, and it has the same idea inside. Here it is no extra. Every
button, every list and every picture is a layer, and a finger can push it around. A small computer of that time could
not have done it any other way.

# NOT YET: what the layers of the phone could not do in 2008
Then other people were allowed to write programs for it, and they found out what was missing.

- No round corners, no borders, no masks, no shadows. Everything on this list was still to come.
- If you wanted a shadow, you painted one.

> In 2008, everybody can write programs for the phone, and some things are missing. The layers there have no round
corners yet, no borders, no masks and no shadows, although the Mac has them all. Whoever needs a shadow paints one into
a picture.

# BACK TO THE MAC: the phone grows into a window again
- And back again. If you have learned it on one of them, you know the other.

> All the same, it is one idea on two machines. What you learn about layers on the Mac helps you on the phone, and the
other way around. It is still so today.

! Apple's press releases on the iPhone, June 2007, and on Leopard, October 2007.

@0
! The picture is Cover Flow. Say "as if they were records" only if your audience still knows records.
@1
! The words beside the phone come in one by one. Wait for the last one before you speak.
! I know this remark secondhand. Do not add a name to it.
@2
! "Not yet" is about the phone. On the Mac, the layers had all six from the beginning.
)"},

        {"ipad", R"(
# THE IPAD ARRIVES: a tablet lifts, and its shadow grows
In 2010, there is a larger screen: the iPad. And its layers can cast a shadow.

Look at the tablet. When it lifts, the shadow gets wider and softer, and you believe that it is nearer to you.

- A shadow costs time, because somebody has to find out what shape it has.
- If you hand over the shape as a path, that question is settled.

! Apple's reference for Core Animation, for shadowPath.

> The iPad comes in 2010, and with it the layers of the smaller devices learn to cast shadows. A shadow tells the eye
what lies above what. It can be expensive, because its shape has to be found out from the pixels. With a path, you say
the shape yourself.

# MORE PIXELS, THE SAME TIME: a hundred tiles, and one red bar
It has five times as many pixels as the first iPhone. The time for a picture is the same.

- Sixty pictures a second: that leaves 16.7 milliseconds for each.
- One of these bars is red. Its picture was not ready in time, and the motion stumbles.
- What does not change can be drawn once and kept as a picture. That is called rasterizing.

! 16.7 milliseconds belong to sixty pictures a second. Newer iPads can show twice as many.

> A larger screen has more pixels, and all of them want a color, sixty times a second. For one picture there are 16.7
milliseconds. If it takes longer, the old picture stays on the screen, and you see a small jerk. It helps to draw less:
whatever stands still can be kept as a finished picture.

# UIKIT LEARNS NEW WORDS: six of them, one after another
A larger screen needs other furniture too. On the phone, one thing follows another. Here, two can stand side by side.

- A split view puts the list next to the page. A popover is a bubble that points at what it belongs to.
- And a gesture recognizer can tell a tap from a pinch, so you do not have to.

! Apple's programming guide for the iPad.

> The phone shows one thing at a time. On the iPad there is room for more, and UIKit, the framework for everything you
touch, gets new words for that: popovers, split views and sheets. It also learns to recognize gestures, to draw paths
and to set text with Core Text.

# ONE OF THEM, THE POPOVER: a single line goes all around it
Here is the popover from close up. Follow the line: it runs around the corners, over the arrow and back to where it
began. All of that is one path.

- The same path also serves the shadow. You describe the shape once, and use it twice.

! It says UIBezierPath below the picture. That is the name of the class. "A path" is all you need to say.

> The popover shows how the new words belong together. Its outline, with four round corners and an arrow, is a single
path. You fill it, and there is the bubble. You hand the same path to the shadow, and nobody has to guess.

# THEN THE WATCH: a card comes up, and is gone
And then the screen gets small again. You lift your arm, you look, and you let it drop.

On the iPad we were short of pixels per second. Here we are short of your attention.

- This card is called a glance, and it takes no longer than one.

! Glances came with the first Watch and went away later. Speak of the first one.

> The Watch turns everything around. The screen is tiny, so the pixels are no worry. What is short is the moment in
which somebody looks at it. For the third time, a new device brings a new limit. And for the third time, there are
layers below.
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
