#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

Talk::Notes Talk::motionNotes()
{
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

- When the finger lets go, it has a speed. The card takes over that speed, and so it feels as if you had thrown it.

> You push something on the screen, and you let go. Your finger was fast, so the thing should be fast as well. If it
stops dead, or sets off at some speed of its own, your hand notices at once, even if you could not say what is wrong.

# 2013 TO 2016: a ball on a spring, and the curve that it draws
- The answer is a spring. This ball falls, swings and comes to rest, and the curve beside it shows how.
- You can start a spring at any speed, and it will always come to rest where you want it.

! Springs come to UIKit with iOS 7, and to Core Animation with iOS 9. With iOS 10, you can interrupt them.

> A spring does not mind how fast something is. It takes over the speed, and it pulls until the thing is where it
belongs. The lists on the iPhone have moved like that from the first day. In 2013, UIKit gives springs to everybody, and
Core Animation follows two years later.

# 2018, THEN 2023: a touch on the way, and a new direction
- Now watch the green card. It sets out to the right, somebody touches it, and it has to go somewhere else. It does not
stop and start again. It turns, in one curve.
- Apple explained in 2018 how such motion is made. But a spring wanted three numbers from you: a mass, a stiffness and a
damping.
- Today it wants two. How long should it take, and how much should it bounce?

> People change their minds, and they do so while things are moving. Then the motion has to change as well, without a
stop. In 2018, Apple's designers explain how they do it, and they call it a fluid interface.

> The physics of a spring is not what a designer has in mind, though. Who knows how stiff a menu should be? Today it is
enough to say how long the motion takes and how much it bounces.
)"},

        {"disney", R"(
# ANTICIPATION: a ball ducks, and then it jumps
Look at the ball. Before it jumps, it ducks. People who draw cartoons call that anticipation. It tells your eye that
something is about to happen.

! The names come from Disney's animators. Two of them wrote them down in a book, The Illusion of Life, in 1981.

> Long before there were computers to do it, people drew motion by hand, picture after picture. They found out what
makes it look alive, and they gave names to it. Anticipation is one of them: whoever wants to jump has to bend the knees
first.

# FOLLOW-THROUGH: a ball goes too far, and swings back
This ball goes too far, and then it swings back. That is follow-through. Nothing that has a weight can stop at once.

> Another one is follow-through. Things do not stop where they are told to. If you run and then stand still, your coat
goes on for a moment.

# SLOW IN AND SLOW OUT: two balls, and only one of them looks alive
These two balls leave together, and they arrive together. The orange one always has the same speed, and it looks like a
machine. The purple one starts gently and stops gently.

> The third is called slow in and slow out. A motion begins gently and ends gently. Two balls can take the same way in
the same time, and you will say of one that it is being moved, and of the other that it moves.

# THREE DATES: and a sentence below them
Now three dates. In 1986, one of the founders of Apple buys the group that becomes Pixar. Twenty years later, Disney
buys Pixar. And a few months after that, Apple files the patent for Core Animation. Does one have to do with the other?
I cannot prove it. But I like to see them in one list.

! The last line on the slide says it as well. Do not make more of it than that.

> There is a link between these animators and Apple, or at least there might be. In 1986, one of Apple's founders bought
the group that became Pixar. Twenty years later, Disney bought Pixar, and in the same year Apple filed the patent for
Core Animation. It may mean nothing at all.

# A SPRING: a ball hangs on it and bobs
And here is our spring again. It goes too far and swings back, and it comes to rest gently. Nobody has to draw that.
Only the ducking is missing, for a spring does not know that it is about to jump.

> And what does a spring do? It goes too far, it swings back, and it ends gently. What animators had to draw by hand, it
does by its nature. It only cannot duck before a jump. For that you still need somebody who knows what will happen next.

! If somebody asks for anticipation: you can add it, with a small movement the other way.
)"},

        {"curves", R"(
A timing function answers a simple question: half of the time is over, so how far have we come?

- A straight line says: half of the way. The speed is always the same.
- A curve that begins flat says: not far yet. The motion starts slowly.
- Two handles pull each of these curves into shape. The letters on this slide are curves of the same kind.
)"},

        {"spring-witness", R"(
There are two dots in every column. Core Animation moves the left one. The right one follows a formula.

- The columns differ in one thing: how strongly the spring is slowed down.
- The first spring bounces for a while. The second is the one used all over this talk. The third does not bounce at all.

Now watch the two dots of one column. They rise together, and they come to rest together.

! "Closed form" means that you can work out any moment directly, without all the moments before it.

> A spring looks like something that you can only follow step by step. How fast is it now? How hard does it pull? Where
does that take it? But there is a formula for it. You put in a time, and out comes a place.

> This slide is the test. In each pair, Core Animation moves one dot and the formula moves the other. They stay side by
side, whether the spring bounces or not.
)"},
    };
}

}
