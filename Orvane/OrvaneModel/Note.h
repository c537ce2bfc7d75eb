#pragma once

#include <QString>
#include <vector>

namespace Orvane {

/// One line of the speaker's notes.
struct Note {
    enum Kind {
        say, // a paragraph to be said
        bullet, // a short point; spoken too
        caution, // a source, or how to put a thing carefully; never spoken
        direction, // what the slide shows at this step; never spoken, not in the PDF
    };
    Kind kind;
    QString text;
    bool operator==(const Note&) const = default;
};

/// Notes with the step of the demonstration to which each belongs, counted from 0.
struct SteppedNotes {
    std::vector<Note> notes;
    std::vector<int> steps;

    void append(Note note, int step);
    bool operator==(const SteppedNotes&) const = default;
};

}
