/*
 * Supplies the notes and essay text for five slides of the motion chapter, as pairs of a slide id
 * and a text in the notation of Notes.h. Nothing is parsed here: makeSlides() in StoryDeck.cpp
 * calls motionNotes(), puts the pairs into a hash by id, and hands each text to addNotes(), which
 * splits it into notes, steps and essay paragraphs. The id is the link between a text and its
 * slide, so it has to be the same string on both sides. The place of a `#` line matters as well,
 * because it decides to which step the lines after it belong.
 */
#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

// The pairs can stand in any order, because makeSlides() looks up each text by the id of its
// slide. An id that no slide of the chapter has is passed over without a message, and a slide
// without a pair gets an empty text, from which addNotes() makes no notes. If an id stood here
// twice, the later text would replace the earlier one in the hash. "period-motion" has the form
// that chapterEntry() builds, "period-" and then the raw value of the period, so this key depends
// on how rawValue() spells it.
Talk::Notes Talk::motionNotes()
{
    // Line breaks count in these strings. A wrapped line is joined to the one above with a space,
    // but if the wrapping put a "- " or "! " at the start of a line, a new note would begin there.
    // The empty line after each opening bracket does nothing. "springs" has three `#` lines, so it
    // has steps 0, 1 and 2, and its four essay paragraphs get the steps 0, 1, 2 and 2. "disney"
    // has five, with one paragraph each. "spring-witness" has none: its two paragraphs both get
    // step 0, and addNotes() then clears the list of essay steps.
    return {
        {"period-motion", R"(
Chapter five. Motion. 2013 to 2018.
- The things on the screen begin to move as if they had weight.
! The letters fall in one after another. Wait for the last one.
)"},

        {"springs", R"(
# A FINGER HAS SPEED: it lets go of a card, and the card flies on
A finger pushes this card, and then it lets go. Does the card stop? No. It flies on, a little too far, and then it comes
back to its place.

- When a finger lets go, it is still moving. The card picks up that speed, and so it feels as if you had thrown it.

> You push something on the screen, and you let go. Your finger was fast, so the thing should be fast as well. If it
stops dead, or sets off at some speed of its own, your hand notices at once, even if you could not say what is wrong.

# 2013 TO 2016: a ball on a spring, and the curve that it draws
- A spring can take over from the finger. The ball falls, swings and comes to rest, and the curve beside it shows how.
- You can start a spring at any speed, and it will always come to rest where you want it.

! Springs come to UIKit with iOS 7, and to Core Animation with iOS 9. With iOS 10, you can interrupt them.

> A spring does not mind how fast something is moving. It picks up that speed, and it pulls until the thing is where it
belongs. The lists on the iPhone have moved like that from day one. With iOS 7, in 2013, UIKit gives springs to
everybody, and Core Animation follows two years later.

# 2018, THEN 2023: a touch on the way, and a new direction
- Watch the green card. It sets off to the right, somebody touches it, and it has to go somewhere else. It does not stop
and start again. It turns, in one curve.
- Some years ago, in 2018, Apple explained how such motion is made. But a spring still needed three numbers from you:
mass, stiffness and damping.
- Today a spring needs two numbers. How long should it take, and how much should it bounce?

> People change their minds, and they do so while things are moving. Then the motion has to change as well, without
stopping. Apple's designers explained in 2018 how they do it, and they called it a fluid interface.

> The physics of a spring is not what a designer has in mind, though. Who knows how stiff a menu should be? Today it is
enough to say how long the motion takes and how much it bounces.
)"},

        {"disney", R"(
# ANTICIPATION: a ball ducks, and then it jumps
Look at the ball. Before it jumps, it ducks. People who draw cartoons call that anticipation. It tells your eye that
something is about to happen.

! The names come from Disney's animators. Two of them wrote them down in a book, The Illusion of Life, in 1981.

> Long before there were computers to do it, people drew motion by hand, picture after picture. They found out what
makes it look alive, and they gave their tricks names. Anticipation is one of them: before you jump, you bend your
knees.

# FOLLOW-THROUGH: a ball goes too far, and swings back
This ball goes too far, and then it swings back. That is follow-through. Nothing that has weight can stop dead.

> Another one is follow-through. Things do not stop where they are told to. If you run and then stand still, your coat
keeps moving for a moment.

# SLOW IN AND SLOW OUT: two balls, and only one of them looks alive
These two balls leave together, and they arrive together. The orange one always has the same speed, and it looks like a
machine. The purple one starts gently and stops gently.

> The third is called slow in and slow out. A motion begins gently and ends gently. Two balls can cover the same
distance in the same time, and one will seem to be pushed, while the other moves by itself.

# THREE DATES: and a sentence below them
Now three events. In 1986, one of the founders of Apple buys the group that becomes Pixar. Twenty years later, Disney
buys Pixar. And a few months after that, Apple files the patent for Core Animation. Are they connected? I cannot prove
it. But I like seeing them in one list.

! The last line on the slide says it as well. Do not make more of it than that.

> There is a link between these animators and Apple, or at least there might be. In 1986, one of Apple's founders bought
the group that became Pixar. Twenty years later, Disney bought Pixar, and in the same year Apple filed the patent for
Core Animation. It may mean nothing at all.

# A SPRING: a ball hangs on it and bobs
And here is our spring again. It goes too far and swings back, and it comes to rest gently. Nobody has to draw that.
Only the ducking is missing, because a spring does not know that it is about to jump.

> And what does a spring do? It goes too far, it swings back, and it ends gently. What animators had to draw by hand, it
does naturally. The one thing it cannot do is duck before a jump. For that you still need somebody who knows what will
happen next.

! If somebody asks for anticipation: you can add it, with a small movement the other way.
)"},

        {"curves", R"(
A timing function answers a simple question: half the time has gone, so how far have we come?

- A straight line says: halfway. The speed is always the same.
- A curve that begins flat says: not far yet. The motion starts slowly.
- Two handles pull each of these curves into shape. The letters on this slide are curves of the same kind.
)"},

        {"spring-witness", R"(
There are two dots in every column. The left one is a spring animation on a layer. The right one is placed by a formula.

- The columns differ in one thing: how strongly the spring is damped.
- The first spring bounces for a while. The second is the one used all over this talk. The third does not bounce at all.

Now watch the two dots of one column. They rise together, and they come to rest together.

! "Closed form" means that you can work out any moment directly, without all the moments before it.

> A spring looks like something that you can only follow step by step. How fast is it now? How hard does it pull? Where
does that take it? But there is a formula for it. You put in a time, and out comes a position.

> This slide shows the idea. In each pair, one dot is a spring animation on a layer, and the other is placed by the
formula. They stay side by side, whether the spring bounces or not.
)"},
    };
}

}
