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
