/*
 * Keeps each appended note and its step at the same index, and derives a changed copy or plain
 * text from a slide without altering it.
 */
#include "OrvaneModel/Slide.h"

namespace Orvane {

void SteppedNotes::append(Note note, int step)
{
    notes.push_back(std::move(note));
    steps.push_back(step);
}

Slide Slide::withAudience(Audience audience) const
{
    Slide slide = *this;
    slide.audience = audience;
    return slide;
}

QString Slide::notesText() const
{
    QStringList lines;
    for (const Note& note : notes)
        lines += note.text;
    return lines.join('\n');
}

}
