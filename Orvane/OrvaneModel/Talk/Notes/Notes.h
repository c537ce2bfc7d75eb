#pragma once

#include "OrvaneModel/Slide.h"

#include <QStringList>

// What the speaker says, slide by slide, in a file for each chapter. The notation:
//
//     # THE SECOND CARD: what was read        what the slide shows, in one line; begins the next step
//     A paragraph to be said. It goes on
//     until an empty line or another mark.
//
//     - A short point.
//     ! A source, or how to put a thing carefully. It is never spoken.
//     > The same story told in full: a paragraph of the essay.
//     @0                                      what follows belongs to step 0 again
//
// Notes without a `#` belong to the whole slide.

namespace Orvane::Talk {

/// The id of each slide, and its notes.
using Notes = std::vector<std::pair<QString, QString>>;

Notes openingNotes();
Notes dotsNotes();
Notes curvesNotes();
Notes glassNotes();
Notes layersNotes();
Notes motionNotes();
Notes graphNotes();
Notes closingNotes();

/// Puts the texts of a list, in the notation, in the places that notes keep for them with a `{}`.
QString fillIn(const QStringList& texts, const QString& notes);

/// "BEAT 2: The change is sent once", from the heading "2. The change is sent once". Cut to `longest` characters of it.
QString beatCaption(int number, const QString& heading, int longest = -1);

/// For each beat of a demonstration its caption, and what it says as a paragraph of the essay.
template <class Beat> QStringList captions(const std::vector<Beat>& beats, int longest = -1)
{
    QStringList texts;
    for (const Beat& beat : beats)
        texts += "# " + beatCaption(int(texts.size()) + 1, beat.heading, longest) + "\n> " + beat.words + '\n';
    return texts;
}

/// Reads notes into their slide.
void addNotes(Slide& slide, const QString& notes);

}
