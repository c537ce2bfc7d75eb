/*
 * Supplies the speaker's texts for one chapter of a talk, as a list of pairs: a short key such as
 * "ipad", then a block of plain text. There is no logic, no input and no shared state, so a call
 * simply builds the list and hands it to the caller. The structure lies inside the texts, where
 * the first character of a line sets headings, points, asides and longer prose apart. A change to
 * the wording is therefore a change to data, and the marks and keys matter as much as the
 * sentences.
 */
#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

// The result is built from the literals on each call and returned by value, so nothing is cached
// here and a caller that needs the texts often may want to keep its copy. The function reads no
// members and has no failure path of its own beyond running out of memory. The keys are plain
// strings, so the compiler cannot notice a misspelt one. They are all different at present, and a
// new entry should keep it that way, because a key is all that tells one text from another.
Talk::Notes Talk::layersNotes()
{
    // Raw literals keep every character: the text starts with a line break, indentation would
    // become part of it, a backslash is no escape, and a closing parenthesis followed directly by
    // a double quote ends it early. Lines such as "@2" attach what follows to a heading counted
    // from zero. In "iphone", @2 belongs to the third heading, NOT YET, and in "watch", @5 belongs
    // to the sixth, A TRANSITION. They need not be in order, as "watch" puts @5 before @3. Adding,
    // removing or moving a heading shifts the count, so the numbers below it must be changed too.
    return {
        {"period-layers", R"(
Chapter four. Layers. 2006 to 2012.
- Now the picture is cut into pieces. Each piece is drawn once, and then it can move.
! The cards fly in from far behind, and then they keep swaying. You can go on at any time.
)"},

        {"layers", R"(
# BEFORE ANYTHING MOVES: the title, and an empty stage
Say you want a picture to fly across your window, spin once and come to rest. When this chapter begins, in 2006, you
write that in OpenGL.

> Suppose you want something on your screen to fly. It should come out of the distance, turn around and stop in front of
you. When this chapter begins, in 2006, many developers on the Mac learn OpenGL just for that.

# THE LOGO FLIES IN: it turns, and comes to rest
OpenGL talks to the graphics card, and so it is fast. But it has no idea what a button is. It wants to hear about
triangles, and about every corner of every one of them.

! OpenGL is looked after by a group called Khronos. The name and the logo belong to them.

> OpenGL is the way to the graphics card, and the graphics card is fast. But it knows nothing of buttons, text or
windows. It knows triangles. To move a button, you first have to turn it into triangles, and then keep track of time,
corners and pixels.

# A COMET: the logo catches fire
And after a week of that, this is what you feel like doing to it.

! This is a joke about the work, not about OpenGL. Give people time to laugh.

> It can be done, and it was done. It was also a lot of work for a button that slides to the left.

# EMBERS: nothing is left of the logo
OpenGL did not really burn, of course. Games went on using it for years. But if all you wanted was a moving button, you
were soon free of it.

> OpenGL did not go away after that, and games needed it for many more years. But for everything else, something easier
was on its way. And it had been growing inside Apple for a while.

# LAYER KIT: a code name, and the three who made it
The easier way has a code name: Layer Kit. Three engineers build the first version.

! I have no document that says which of them built what. Say "the three of them".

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
The patent is filed in 2006 with only three days to spare. Then Apple shows Leopard on stage, and for the first time
people see what these layers can do. You know them by their public name: Core Animation.

! Say "filed". The number on the card was given when the patent was granted, and that took years.

> The patent is filed in 2006 just three days before Apple shows Leopard to developers. Layer Kit is part of Leopard,
and it gets the name we know it by: Core Animation.

# ONE OF THE THREE: a thesis about caches
One of the three had written a doctoral thesis, and it had nothing to do with graphics. It was about a computer's cache,
the place where it keeps what it will need again. Now think of a layer. It is a drawing that you keep, because you will
need it again.

! The thesis is from Warwick, 1999. The link to the layers is my own thought, so present it that way.

> One of the three engineers came from another field. The doctoral thesis was about caches, the small memory where a
computer keeps what it will soon need again. I like to think that this was no detour. What is a layer, if not a drawing
that is kept because it will soon be needed again?

# EAZEL, THEN APPLE: letters, filters, layers
The road to Apple went through a small company called Eazel. And at Apple it went through text and filters before it
came to layers.

! Eazel made a file manager for Linux. It closed in 2001.

> Before Apple there was Eazel, a young company that wanted to make Linux easy to use. At Apple, the same engineer
worked on the text in Core Graphics first, and on Core Image after that. So whoever built the layers knew what goes into
them.

# THE EMPTY SLIDE: the last words have left
)"},

        {"iphone", R"(
# LEOPARD: a window on a Mac, October 2007
This is Leopard, the first system that comes with Core Animation. You flip through your files like records in a shop.
That is the kind of motion that layers were made for.

- On the Mac, a view may have a layer. It does not need one.

> Leopard is the first system for the Mac that has Core Animation in it. You notice that when you flip through your
files: the covers tip over and slide past as if they were real. But most of what you see on a Mac still has no layer. It
works as it did before.

# THE IPHONE: the window shrinks until it fits into a hand
And here is the iPhone. It even came out a few months earlier. The idea inside is the same: a tree of layers.

- On the phone, every view has a layer. There is no other way to show anything.

> The iPhone is in the shops four months before Leopard, and it has the same idea inside. Here it is not an optional
extra. Every button, every list and every picture is a layer, and a finger can push it around. A small computer of that
time could not have done it any other way.

# NOT YET: what the layers of the phone could not do in 2008
A year after the iPhone comes out, in 2008, you can write programs for it yourself. And you find out what is missing.

- The layers on the phone have no rounded corners yet, no borders, no masks and no shadows.
- If you want a shadow on the phone, you paint one.

> A year later, in 2008, everybody can write programs for the phone, and some things are missing. The layers there have
no rounded corners yet, no borders, no masks and no shadows, although the Mac has them all. If you need a shadow, you
paint it into a picture.

# BACK TO THE MAC: the phone grows into a window again
- The tree of layers is the same on the Mac and on the phone. If you have learned one, you know the other.

> All the same, it is one idea on two machines. What you learn about layers on the Mac helps you on the phone, and the
other way around. That has not changed.

! Apple's press releases on the iPhone, June 2007, and on Leopard, October 2007.

@0
! This way of looking at files is called Cover Flow. If your audience is very young, explain what a record is.
@1
! The words beside the phone come in one by one. Wait for the last one before you speak.
! The slide credits the remark to a developer. Do not add a name to it.
@2
! "Not yet" is about the phone; on the Mac, layers had all six from the start. Do not promise that the phone got them
all: filters and layout managers stayed on the Mac.
)"},

        {"ipad", R"(
# THE IPAD ARRIVES: a tablet lifts, and its shadow grows
Three years after the iPhone, in 2010, there is a larger screen: the iPad. And its layers can cast a shadow.

Look at the tablet. When it lifts, the shadow gets wider and softer, and you believe that it is nearer to you.

- A shadow costs time, because somebody has to work out its shape.
- If you hand over a shadow's shape as a path, nobody has to work it out.

! Apple's reference for Core Animation, for shadowPath.

> The iPad comes three years after the iPhone, in 2010, and with it the layers of the smaller devices learn to cast
shadows. A shadow tells the eye what lies above what. It can be expensive, because its shape has to be worked out from
the pixels. With a path, you supply the shape yourself.

# MORE PIXELS, THE SAME TIME: a hundred tiles, and one red bar
The iPad has five times as many pixels as the first iPhone. And the time for a picture is still the same.

- Sixty pictures a second: that leaves 16.7 milliseconds for each.
- The red bar is a picture that was not ready in time, so the motion stutters.
- What does not change can be drawn once and kept as a picture. That is called rasterizing.

! 16.7 milliseconds is the figure for sixty pictures a second. Newer iPads can show twice as many.

> A larger screen has more pixels, and all of them want a colour, sixty times a second. For one picture there are 16.7
milliseconds. If it takes longer, the old picture stays on the screen, and you see a stutter. It helps to draw less:
whatever stands still can be kept as a finished picture.

# UIKIT LEARNS NEW WORDS: six of them, one after another
A larger screen needs different furniture too. On the phone, one thing follows another. Here, two can stand side by
side.

- A split view puts the list next to the page. A popover is a bubble that points at what it belongs to.
- A gesture recognizer can tell a tap from a pinch, so you do not have to.

! Apple's programming guide for the iPad.

> The phone shows one thing at a time. On the iPad there is room for more, and UIKit, the framework for everything you
touch, gets new words for that: popovers, split views and sheets. It also learns to recognize gestures, to draw paths
and to set text with Core Text.

# ONE OF THEM, THE POPOVER: a single line goes all around it
Here is the popover up close. Follow the line: it runs around the corners, over the arrow and back to where it began.
All of that is one path.

- The popover's outline also serves as its shadow path. You describe the shape once, and use it twice.

! It says UIBezierPath below the picture. That is the name of the class. "A path" is all you need to say.

> The popover shows how the new words belong together. Its outline, with four rounded corners and an arrow, is a single
path. You fill it, and there is the bubble. You hand the same path to the shadow, and nobody has to guess.

# THEN THE WATCH: a card comes up, and is gone
And then the screen gets small again. You lift your arm, you look, and you let it drop.

On the iPad we were short of pixels per second. Here we are short of your attention.

- A card on the Watch is called a glance, and it takes no longer than one.

! Glances came with the first Watch and went away later. Talk about the first one.

> The Watch turns everything around. The screen is tiny, so pixels are not the problem. What is scarce is the time
anybody spends looking at it. For the third time, a new device brings a new limit. And for the third time, there are
layers underneath.
)"},

        {"space", R"(
Here are five cards. Each of them has been drawn once. That was the job of Core Graphics, and it is done.

- Core Animation's job is to turn the cards, tilt them and move them apart.
- The cards themselves are flat. Only their positions have depth. That is why it is called two and a half dimensions.
- The line below keeps count. However long you watch, no card is drawn again.

This is the idea of the whole chapter. One framework draws, and another one moves what was drawn.

! The count is real. It goes up whenever a card is drawn.
! Apple's Core Animation Programming Guide.
)"},

        {"cpu-gpu", R"(
# YOUR APP: an event, and the commit
This is your app, and two things happen in it. First comes an event. Somebody touches the screen, or a message arrives.

Then comes the commit. Everything gets its place, and whatever has changed is drawn. All of this is done by the CPU, the
processor that runs your code.

! Tech Talk 10856, on the commit phase.

> A frame is one of the sixty pictures that you see in a second. It begins in the app, with an event: a touch, a timer,
a message from the network. Then comes the commit. Every layer gets its size and its place, and those that need it are
drawn. This is work for the CPU, the processor that runs all programs.

# THE RENDER SERVER: it makes a plan
The app hands the result to the render server. That is a separate program, and it works for all apps.

It does not draw yet. It makes a plan first: what has to be drawn, from back to front. And look at the label. This is
still the CPU.

- Once it has committed, your app is done with the picture and can take care of the next touch.

! Tech Talk 10857, on the render phase.

> What the app has committed goes to another program, the render server. It goes through the layers from back to front
and writes a list of everything that has to be drawn. That, too, is done by the CPU. Meanwhile the app is free again.

# THE GPU: it draws
And now the orange box: the GPU, the processor for pictures. It takes the plan and draws it, step by step.

Everybody talks about the GPU. Here it has one box out of four.

! After this, the finished picture still waits for the display. You do not have to mention it.

> Only now is it the turn of the GPU, the processor that everybody counts on. It goes through the list and draws one
step after another into the final picture. It is very good at that. But it could not begin any earlier.

# ALL FOUR TOGETHER: and a word for when it takes too long
Each of the four can take too long. Then the picture comes late, and you see a little stutter.

So if your app stutters, do not blame the GPU right away. Three of the four boxes belong to the CPU.

- Apple has a word for a picture that comes too late. It is a hitch.

! Tech Talk 10855, on hitches. All three talks are from 2020.

> If one of the four phases takes too long, the picture is late, and the eye notices. Apple calls that a hitch. It is
worth finding out which phase it was, because each needs a different remedy. And three of the four run on the CPU.
)"},

        {"offscreen", R"(
# THE POINT OF THIS TALK: rules first, wishes later
When I begin something new, I have a list of what would be nice to have. You probably have one too.

The platform has not read our lists. It has rules. Some things it does very well, and some it does not do at all.

So first I learn what it can do, and then I plan my work around that. If you take one thing home today, let it be this.

! This is the point of the whole talk. Take your time.

> Most of us begin with a wish: this is how it should look. The platform underneath has its own rules, strengths and
limits, and it does not change them for us. It pays to learn them first. Build with them, and your work runs fast almost
by itself. Build against them, and it stays slow, however clever it is.

# THREE COSTS: read, write, passes
What does a picture cost? There are three questions. How many pixels have to be read? How many have to be written?

And the orange one: how often does the GPU have to finish one picture before it can begin the next? That is the question
that most people forget.

- Drawing one picture from beginning to end is called a pass.

! Apple's talks for developers, 2011.

> The cost of a frame comes down to three numbers. The first is how many pixels the GPU reads, and the second is how
many it writes. The third is the number of passes. A pass is one picture, drawn from beginning to end, and every extra
pass makes the GPU stop, switch to another picture and start again.

# AN OFFSCREEN PASS: the long way to the screen
At the top, a layer goes straight to the screen. That takes one pass.

Below, it has a mask or a shadow. So it has to be drawn somewhere else first, and then it is copied back.

- Offscreen means a piece of memory that you never get to see.

! A blur can cause such a pass as well. Leave that for the questions.

> Usually a layer is drawn right where you will see it. With some effects that does not work. To cut something out of a
layer, or to give it a shadow, the GPU needs the finished layer first. So it draws it into a hidden picture, works on
that, and copies the result to the screen. That is an offscreen pass.

# SOLID AND SEE-THROUGH: green is cheap, red is not
The green squares are solid. Each pixel is written once, and nobody cares what lies behind.

You can see through the red ones. So the GPU has to fetch the pixel behind, and mix the two. With ten of them on top of
each other, it does that ten times.

- You can check your own app. There is a switch that paints solid layers green and blended ones red.

! The switch is called Color Blended Layers. Xcode's Simulator has it in the Debug menu.

> A solid layer hides what is behind it, so each of its pixels is written just once. If a layer is see-through, the
pixel behind it has to be fetched and mixed with the new one. For one layer that is nothing. It adds up when many of
them lie on top of each other. A switch in the developer tools shows it: it paints solid layers green, and blended ones
red.

# SHADOWS: without a path, and with one
A shadow is the shape of a layer, blurred. At the top, nobody has said what the shape is. So it is worked out and
blurred again, for every single picture.

At the bottom, we hand over the shape. The shadow is blurred once, and then it is kept.

- Giving a shadow its shape takes a single line of code: you set shadowPath.

! Apple's reference for Core Animation, for shadowPath.

> To cast a shadow, a layer needs a shape. Left alone, Core Animation gets it from the pixels of the layer and blurs it
again for every frame. If you say what the shape is, with a shadow path, it does so once and keeps the result. It is one
line of code, and it saves work in every frame that follows.

# ROUNDED CORNERS: one of the three ways is red
A rounded corner looks harmless. But if it has to clip a picture, that is a mask, and a mask costs a pass.

The two green ways do without it. You draw the picture with rounded corners in the first place, or you let the layer
round its own background, and nothing has to be cut.

- Before you clip a corner, ask whether anything sticks out at all.

! The slide says 2020 because of the talk. The property cornerCurve came with iOS 13, a year earlier.

> Rounded corners are everywhere, and they can be surprisingly expensive. If the content of a layer has to be cut at the
corner, the layer is masked, and that takes an extra pass. Often nothing sticks out, and it is enough to round the
background. Or the picture can be drawn with rounded corners from the start. It looks the same and costs nothing more.

# SIX YEARS, ONE LESSON: 2009 to 2020
Look at these years. Apple's engineers have told us the same thing six times, in different words each time.

If I had to choose one, I would take the green one. Measure first.

! Apple's talks for developers in these years. The words on the slide are paraphrases, not quotations.
! The four kinds named in 2020 are shadows, masks, rounded corners, and effects such as blur.

> None of this is a secret. For more than ten years, Apple's engineers have explained it again and again: avoid
offscreen passes, tell Core Animation what it cannot work out by itself, and measure. The last is the most important,
because our guesses about speed are usually wrong.

# SWIFTUI: the lesson is built in
And SwiftUI? It has taken the lesson to heart. In its first year, it made a native view for every element. Now it makes
a layer only for what really draws.

If a part of your screen is heavy, you say drawingGroup, and the whole part becomes one picture.

And if you want something to move, you get a spring, and you do not even have to ask.

- The ball on the right needs no help. It was told once how to bounce, and it keeps bouncing.

! The layers were counted in small examples. The default spring is from 2023.

> SwiftUI was made by people who know these rules. In its first year, 2019, it still made a native view for every
element. These days, only what draws gets a layer. With drawingGroup you can turn a heavy part of the screen into one
picture. And a movement is a spring unless you ask for something else. A good deal of what we had to learn is now simply
done for us.
)"},

        {"factory", R"(
# THE FACTORY: three halls, and one belt
Welcome to the factory. The first hall is your app. The second one is the render server, and the last one is the
display.

What you put on the belt is not a picture. It is a note with instructions, and you can see it there, at the very
beginning.

- By the end of the belt, your note has become something you can see.

! The factory is a metaphor. The stations are those of Apple's talks on rendering.

> Think of a factory with three halls. In the first one, your app, somebody puts a note on the belt: please show this
word. In the second one, the render server, the note becomes a drawing. The third hall is the display. Between the note
and the word on your screen there are ten stations.

# TEXT: drawn once, placed every time
Here some text is being made. The CPU draws the letters into a bitmap, which is a picture made of pixels.

It has to do this only once. From now on, the GPU takes the finished picture and puts it in its place.

- The verdict on text is GOOD.

! Tech Talk 10856, for the drawing in the commit phase.

> The first thing on the belt is some text. At one of the stations in your app, the CPU draws it into a bitmap, a
picture made of pixels. This happens once. In all the frames that follow, the GPU only has to put the bitmap where it
belongs. Nothing is wasted, and so the verdict is good.

# A SHADOW WITHOUT A PATH: down into the bay
Now a layer with a shadow. It has left the belt and is down in the bay, because nobody has said what shape the shadow
is.

So the layer is drawn there, just to find that out. And for the next picture, it goes down there again.

- The verdict on a shadow without a path is BAD. One detour would be fine, but this one is repeated for every picture.

! Tech Talk 10857, for shadows without a path.

> Below the belt there is a bay for special cases. A layer whose shadow has no path ends up there. It is drawn once just
to find out its shape, then it is blurred, and only then may it go on. For the next frame, everything that was found out
is forgotten, and it goes back to the bay. That is why it is bad.

# A SHADOW WITH A PATH: the second picture passes the bay
This is the same shadow, but now it has a path. And we are looking at the second picture. The bay is empty.

The shadow was made for the first picture, and it was kept.

- The verdict on a shadow with a path is WATCH. It is nearly free, but the first picture still had to pay.

! Apple's reference for Core Animation, for shadowPath.

> With a shadow path, the same layer goes to the bay only once. The shadow is made for the first frame and then kept,
and from the second frame on the layer rides past. It is not quite free, so the verdict is to watch it.

# A SHAPE LAYER: an outline waits for its size
A shape layer brings no picture at all, only an outline. Here it is a star.

The outline has to wait until its final size is known. Then it is turned into pixels, and only once.

- The more segments an outline has, the longer it takes to turn into pixels. So the verdict on a shape layer is WATCH,
too.

! Where this happens, in your app or in the render server, is not settled. Say so if somebody asks.

> A shape layer carries an outline instead of a picture. How many pixels it needs is not clear until its final size is
known. Then the CPU turns it into pixels. For a star, that is quick. For a map with all its coastlines, it is not.

# THE DISPLAY DOES NOT WAIT: five pictures at two speeds
And then there is the display, which waits for nobody. Sixty times a second it wants the next picture, and in the bottom
row twice as often.

Look at the third picture in each row. It took too long. So the display shows the old one again, and that is called a
dropped frame.

You may not see what went wrong. But your finger feels it.

- At sixty pictures a second, you have 16.7 milliseconds for each. At a hundred and twenty, you have 8.3.

! VSYNC, on the slide, is the moment when the display takes the next picture.

> The last hall sets the pace. A display takes a new picture sixty or a hundred and twenty times a second, on a fixed
beat. That leaves 16.7 or 8.3 milliseconds for all the stations together. If a picture is not ready, the old one is
shown again. One dropped frame is hard to see. Still, people say that the app feels slow.
)"},

        {"replicator", R"(
# ONE DOT: drawn once
This is a dot. It lights up and fades away, again and again. That is all it can do.

! Wait until it has lit up twice.

> At the beginning there is a single dot. It was drawn once, and it has one animation: it lights up and fades away.

# SIXTEEN DOTS: a ring of copies
Now there are sixteen, and I have not drawn a single new one. A replicator layer makes copies, and it turns each a
little further than the one before.

- The copies all light up together, because they are all the same dot.

! Apple's reference for Core Animation, for CAReplicatorLayer.

> A replicator layer takes what is in it and shows it many times. Here it makes sixteen dots out of one and turns each a
little further, until they form a ring. They light up at the same moment, since there is still only one dot and one
animation.

# A SPOT GOES ROUND: each copy is a little late
One number has changed. Each copy is now a tenth of a second behind its neighbour.

And you see a light that goes round. But nothing goes round here. There are only sixteen dots that fade, one after the
other.

- You have all spent hours looking at a ring like this. It is the little wheel that asks you to wait.

! The tenth of a second is called instanceDelay.

> Then every copy gets a small delay, a tenth of a second more than the one before. At once there is a bright spot that
runs around the ring. Nothing is running. The eye sees movement in sixteen dots that fade in turn. You know this from
the wheels that ask us to wait.

# A WAVE: one bar, fourteen times
The same goes for a bar. It stretches and shrinks. Fourteen copies stand in a line, each a little later, and there is
your wave.

- In the wave, the colour shifts a little with each copy.

! The wave needs no formula. It is one animation on one bar.

> It works with a bar too. It stretches and shrinks, and its copies stand beside it and follow one after another. What
you see is a wave in changing colours. What was made is one bar that goes up and down.

# A REFLECTION: one word, and one copy
And this is a word above the water. The reflection is one more copy, turned upside down and made fainter.

- When the word rises, its reflection sinks. Nobody had to tell it.

! The copy is mirrored by a scale of minus one.

> One copy is enough for a reflection. It is turned upside down, and it is fainter than the word above. When the word
moves, the reflection follows in its own direction, as it does in water.

# ALL THREE TOGETHER: a ring, a wave, a reflection
A ring, a wave and a reflection. You see thirty-two things, and three of them were drawn: a dot, a bar and a word.

If you can describe one thing well, let somebody else do the copying.

- If I made the one dot red, the whole ring would be red.

! The sum is sixteen dots, fourteen bars and two words.

> Thirty-two things move here, and only three of them were ever drawn. The others are copies that cost next to nothing
to describe. If you want a red ring, you change one dot.
)"},

        {"snow", R"(
# AN EMPTY SLIDE: it is not snowing yet
Let's make it snow. How would you begin? You could take a flake, draw it, and let it fall. And then the next one.

You would still be at it in spring.

! The slide is meant to be empty. Only the line at the bottom can be seen.

> How do you make it snow on a screen? You could draw every flake and let every flake fall, and you would never be done.
There is a layer that is made for large numbers of small things.

# THE EMITTER: a dashed line along the top
The dashed line up there is an emitter. That is a place where things come from. It is still idle, because nobody has
told it what to make.

- What comes out of an emitter is described by a cell. A cell is like a seed: one description for many flakes.

> It is called an emitter layer. An emitter is a place where things come from, and here it is a line above the top of
the screen. What comes out of it is described by cells. As long as there is no cell, nothing happens.

# THE FIRST CELL: a crystal with six arms
And there they are. I drew one crystal with six arms, and the emitter makes about seven of them a second.

- Each crystal turns a little as it falls.

! It takes a few seconds for the first ones to reach the bottom. Let people watch.

> The first cell is a crystal with six arms, drawn once with Core Graphics. The emitter releases about seven of them
every second, and each turns as it falls.

# THE SECOND CELL: a soft dot
Now it looks like snow. All that was added is a soft white dot, about twenty-two times a second.

- The dots are smaller than the crystals, and they fall more slowly.
- Smaller and slower is all your eye needs to decide that they are further away.

> A few pretty crystals do not make a snowfall. So there is a second cell, and it is only a soft dot. The dots are small
and slow, and there are three times as many of them. You take them for the snow in the distance, and suddenly the
picture has depth.

# NUMBERS, EACH WITH A RANGE: no two flakes are alike
Try to find two flakes that do the same thing. You can't.

- A cell says how long a flake lives, how fast it falls, how it spins, how large it is and how it fades.
- Each number in a cell has a range, and every flake gets its own value from it.

! Apple's reference for Core Animation, for CAEmitterCell.

> A cell is more than a picture. It says how long a flake lives, how fast it falls and spins, how large it is, and how
it fades. None of these is a fixed number. Each has a range, and every flake rolls its own dice. That is why the snow
does not look like a pattern.

# 280 FLAKES: and nobody has animated one
There are about two hundred and eighty flakes on the screen now. I described two.

When one of them melts away, the next one is on its way.

- The snow could fall all winter, and I would not have to do anything.

! Say "about". The number goes up and down a little.

> At any moment there are about 280 flakes in the air. Old ones fade, and new ones follow. What has been written down is
one line, one crystal and one dot.
)"},

        {"watch", R"(
# A FLOWER BLOOMS: one petal becomes a watch
Look at this flower. Twelve petals open. Eleven of them fade, and one of them turns into something else.

It is a watch. And nobody has drawn the steps in between.

! The flower takes about four seconds. Say "It is a watch" when you can see one.

> A flower opens with twelve petals. Then eleven of them wither, and the last one grows wider and darker, until it is
the case of a watch. Both shapes were drawn with Core Graphics. Core Animation found everything in between.

# THE RULE: both are built from the same parts
It works because both shapes are built from the same parts. Each has one starting point and four curves.

- Every point of the petal has a partner in the watch, and simply goes there.

! Apple's reference for Core Animation: if two paths differ in their number of points, the result is undefined.

> There is no magic to it. The petal and the watch have the same structure: one starting point and four curves. So each
point of one has a partner in the other, and Core Animation only has to move it there.

# TWO LETTERS: an A, and no way to a B
Now we want to turn an A into a B. The A is made of two lines, one around the letter and one around its hole. But a B
has two holes. So it has three lines, and one of them has no partner.

! The numbers on the slide are counted in the letters themselves.

> With letters it is different. An A has an outline and one hole, which makes two closed lines. A B has two holes, so it
has three. No matter how you pair them, one is left over.

# THE BLEND: every point goes to its number
What if we insist? We make a list of points on the A, and another list on the B. Number one goes to number one, and so
on.

And this is what you get halfway. It looks nothing like an A, and nothing like a B.

! It takes more than five seconds for the halfway shape to stand still. Hold the second paragraph until then.

> You can force it. Put the same number of points on both letters, and send each to the one with the same number. It
does arrive at a B. But on the way there is a tangle that nobody would call a letter.

# THE TANGLE STAYS: time to look at it
Let's leave it there for a moment. The computer has done exactly what we asked for. We asked for the wrong thing.

! The line below the letter is somebody's opinion. Read it out, or let people read it.

> It is worth looking at this tangle for a while. No mistake was made. Every point took the shortest way to its partner.
The question was wrong, because an A does not want to become a B.

# A TRANSITION: the A fades out, the B fades in
So we leave the shapes alone. We take a picture of the A and a picture of the B, and one fades into the other.

- A fade from one picture to another is called a transition. It does not care what is in the pictures.

> There is a way out, and it is much simpler. You take a picture of the old and a picture of the new, and let one fade
into the other. It is called a transition, and it works with everything, because it does not have to understand what it
shows.

# FILTERS CAN DO IT TOO: on the Mac, with Core Image
On the Mac, you can choose something other than a fade. The effects come from Core Image.

- You have already seen Core Image's transitions, when one landscape turned into another.

! Apple's reference for Core Animation, for the filter of a transition. It exists on the Mac only.

> And a fade is only the plainest way. On the Mac, Core Image has others: the new picture can come in like a page being
turned, or in ripples.

@5
! The letter waits for a second before it changes.
@3
! Each of the two lists has 360 points.
)"},

        {"tv", R"(
With a television, you cannot touch the screen. So how do you know which icon you have chosen? It comes towards you,
and it tilts.

- This icon is a stack of flat layers, and there is some room between them.
- When the stack tilts, the front layer moves more than the back one. Our eyes read that as depth.

! Apple's Human Interface Guidelines for Apple TV, the part on layered images.

- Here too, nothing is redrawn. The layers only change position.

! Here the icon tilts by itself. On Apple TV it follows your finger on the remote.
! Talk about the three layers of this icon. Others can have more.
)"},

        {"ct", R"(
# TWO WORDS IN TYPE: large, and filled
Setting these two words is a job for Core Text. It knows how wide each letter is, and how close the next one may come.

- The shape that a font gives a letter is called a glyph.

> You write letters, and you see shapes. In between there is Core Text. It takes each letter's shape, called a glyph,
from the font and gives it its place in the line.

# THE OUTLINE: with orange points
Now we take the colour away and follow the line around the letters. Core Text hands it to us as a path.

A path is something that Core Graphics can draw. So a letter is a drawing like any other.

- At each orange point, one piece of the line ends and the next one begins.

> You can ask Core Text for the outline of a glyph, and you get a path, the same kind of path that Core Graphics draws.
It consists of short pieces. At the end of each piece there is a point.

# THE GREEN POINTS: they pull at the line
The green points do not lie on the line. They pull at it, and so a straight piece becomes a curve.

- A curve that points pull into shape is called a bezier curve. All the letters in this talk are made of such curves.

> Two points alone make a straight line. So there are other points beside the line, and they bend it towards themselves.
The result is a bezier curve. A few points are enough for a letter, and that is why a whole font fits into a small file.

# ZOOM IN: the C up close
This is a piece of the C. A dashed line joins each green point to the end of the curve that it pulls at.

- Even very close up, a letter is still sharp. A curve has no pixels to show.

> However close you go, the edge of a letter stays clean. No picture is being enlarged. The curve is worked out again at
the size you see.

# ONLY LINES: both words once more
And here are both words again. This is the heart of a font: a few points for each letter, and how to connect them.

Each letter has its own. An A can tell you nothing about a B. You have seen what happens if you try it anyway.

> At heart, then, a font is a collection of such outlines, and each stands alone. Nothing leads from one letter to
another. But since they are paths, you can fill them, cut something out with them, or send something along them.

@1
! The line takes almost three seconds to draw itself. The points come after it.
@2
! The points are counted in the font that is installed here. The numbers are on the slide.
@0
! Apple's Core Text Programming Guide.
)"},

        {"ct-curve", R"(
# A SENTENCE ON A CURVE: it stands still
Text does not need a straight line. This sentence lies on a curve, and it leans into the bends.

- Read the sentence on the curve. It is the rest of this talk in six words.

> Text usually sits on a straight line, but nothing forces it to. Here a sentence follows a curve that swings up and
down, and each letter is turned the way the curve runs.

# A BOX AROUND EACH LETTER: thirty layers
These boxes show how it is done. Each letter is a layer of its own.

- Core Text knows how wide a letter is, and so we know where the next one begins.

> There are thirty letters, and each is a small layer. Core Text says how wide every letter is. Add up the widths, go
that far along the curve, and you are where the next letter belongs.

# THE LETTERS RUN: one path for all of them
And now they run. All of them follow the same path, and turn with it as they go. That is a job for Core Animation.

- Not one letter is redrawn as it moves.

! A trip takes eleven seconds, and then it begins again. You can go on at any time.

> Then the letters begin to move. Each has an animation along the same curve, and they keep their distance. No letter
has to be drawn again, because a layer that moves or turns keeps its picture.
)"},

        {"rasterize", R"(
# THIRTY BUTTERFLIES: each is drawn again in every frame
These are thirty butterflies. Each is a line with about three hundred pieces, and it is drawn again for every picture.

- Thirty butterflies of three hundred pieces each, sixty times a second: that is half a million pieces.

> Thirty butterflies flap their wings. The outline of each consists of about three hundred pieces, and all of them are
redrawn in every frame. That makes half a million pieces a second. It works, but it is a lot of effort for a few
butterflies.

# ZOOM IN: the edge stays sharp
Let's zoom in, and look at the one in the middle. Its edge is perfectly sharp.

- A sharp edge is what we get for all that work. The line is redrawn at exactly this size.

> There is something to be said for it. If you zoom in, the butterfly is as sharp as before, because it is drawn for the
size that you are looking at.

# SHOULDRASTERIZE: each butterfly becomes a picture
Now I set one property, shouldRasterize. Each butterfly is drawn once, and the picture is kept.

- The dashed boxes show you what is kept. From here on, it is only copied, and copying is easy.

> With one property, shouldRasterize, Core Animation draws a layer once and keeps the result as a picture. In the
following frames it only copies that. For things that are hard to draw and do not change, this helps a lot.

# ZOOM IN AGAIN: now you see the pixels
And we zoom in again. Do you see the little steps at the edge?

- Zooming in on a kept picture is like holding a magnifying glass to a photograph. There is no more detail to find.

> But a picture has only as many pixels as it was made with. If you zoom in now, they are enlarged with it, and the edge
breaks up into little steps.

# A LARGER PICTURE: sharp again, and nine times the pixels
You can ask for a larger picture. Then everything is sharp again.

- A picture three times as wide and three times as high has nine times the pixels.

> There is a remedy, and its name is rasterizationScale. It lets you keep a picture that is larger than needed, so that
it is still good when somebody comes closer. Three times the size means nine times the memory.

# THE FIRST WARNING: it has to be worth keeping
So what you save in time, you pay in memory. And that is only a good deal if the picture is used again.

- If a layer changes all the time, it is drawn, kept and thrown away, for every frame. Such a layer is better left
alone.

> So it is a trade, memory against time, and sometimes it is a bad one. If a layer changes in each frame, its picture is
never used twice. It is drawn, kept and thrown away, and that takes longer than just drawing it.

# THE SECOND WARNING: size and masks
There are two more things that you should know before you try this at home.

- You choose the picture's size beforehand. If somebody zooms in further, the little steps are back.
- Rasterizing does not help with a mask. The mask has to be worked out all the same.

> And two more things. The size of the picture is fixed once it is made, so you should know how close people can get.
And a layer with a mask gains nothing, because the mask is applied in every frame as before.

! Apple's reference for Core Animation, for shouldRasterize and rasterizationScale.

@0
! "Half a million" is 30 times 300 times 60, rounded down.
@2
! They go on flapping, because the finished picture can still be squeezed.
@3
! Give people a moment to find the steps.
@4
! Nobody else sets this for you. Left alone, the scale is one, even on a sharp display.
@5
! Apple's talks for developers, 2010.
)"},

        {"drawinggroup", R"(
# TEN LABELS: eleven layers
Here are ten labels, written in SwiftUI. I have counted the layers behind them, and there are eleven.

- One layer is for the view, and each label has one of its own.

> I wrote a small app with ten labels and counted its layers. There are eleven: one for the view that holds everything,
and one for each label. That is perfectly fine. But what if there were a thousand?

# DRAWINGGROUP: three layers
Now there is one more line in the code. It says drawingGroup. And we are down to three layers.

- With drawingGroup, the labels are one picture.

> Then I added a single line, drawingGroup, and counted again. Three layers are left. SwiftUI draws all ten labels into
one picture and shows that.

# PLAIN, IN THE X-RAY: one layer for each label
Think of this as an X-ray: it shows the layers, not the words. This is the plain version, and every label has a layer of
its own.

> An X-ray view of the app shows its layers instead of their contents. Without drawingGroup, there is one around every
label.

# FLAT, IN THE X-RAY: one layer for all
And this is the version with drawingGroup. One layer holds all ten of them.

- A single layer is cheap to show, but nothing in it can move on its own.

> With drawingGroup, there is one large layer with everything in it. For a heavy drawing, this can be just right. The
price is the same as ever: what has become one picture cannot be taken apart any more.

# THE OTHER FRAMEWORKS: AppKit has it too, UIKit does not
The idea is older than SwiftUI. AppKit has a property for it, with a very long name. UIKit has none.

- The nearest thing in UIKit is shouldRasterize. You saw it with the butterflies.

! The long name is canDrawSubviewsIntoLayer. You do not have to say it.

> AppKit could do this before, with a property called canDrawSubviewsIntoLayer. UIKit has nothing of the kind. It can
only keep a picture of its layers, as we saw with the butterflies, and the layers stay.

@0
! Say "on the Mac". I counted there, on macOS 27.2, in November 2026.
! The boxes on the slide are a diagram, with one box for each layer.
@1
! Apple's reference for SwiftUI, for drawingGroup.
! It is made for what SwiftUI draws itself. Views that come from AppKit or UIKit may be missing from the picture.
@2
! CGDrawingLayer is the name that the running app gives to these layers. Apple does not document it.
@3
! The same is true of RBDrawingLayer. Do not explain the letters. I do not know what they stand for.
@4
! Ten plain AppKit views had 22 layers, and 3 with this property. That was measured.
! There is no such property in the iOS SDK.
! AppKit has had it since macOS 10.9.

- Whichever framework you use, ask the same question: does this have to move, or can it be one picture?
)"},
    };
}

}
