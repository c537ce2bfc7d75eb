#pragma once

#include "OrvaneModel/Demo.h"
#include "OrvaneModel/Note.h"

namespace Orvane {

enum class Audience {
    everyone,
    presenterOnly,
    backup, // out of the talk, unless the presenter asks for it
};

enum class Theme { dark, light };

/// How a slide comes in.
enum class Effect {
    springIn, // the title block fades and springs in
    pixelsToSharp, // and the picture goes from pixels to sharp
    confetti,
    dotsToGraph, // the opening overture
};

/// A file of the pictures folder.
struct ImageReference {
    QString name;
    std::optional<QString> caption = {};
    bool operator==(const ImageReference&) const = default;
};

/// One slide of the talk. A value: the talk is built once and never changed.
struct Slide {
    QString id; // "dots-1984"
    std::optional<QString> kicker = {}; // the short line above the title
    QString title;
    std::optional<QString> subtitle = {};
    std::optional<QString> year = {};
    std::optional<ImageReference> image = {};
    std::vector<ImageReference> extraImages = {}; // for the demonstration
    Theme theme = Theme::dark;
    Effect effect = Effect::springIn;
    std::optional<Demo> demo = {};
    std::optional<Period> period = {}; // none in the opening and the closing

    std::vector<Note> notes = {};
    std::vector<int> noteSteps = {}; // the step of each note; empty when the notes are not stepped
    bool showsOnlyCurrentStepNotes = false; // else every note up to the current step
    std::vector<QString> essay = {}; // the notes told in full, one paragraph each
    std::vector<int> essaySteps = {}; // the step of each paragraph, or empty
    Audience audience = Audience::everyone;

    Slide withAudience(Audience audience) const;
    QString notesText() const; // all notes, a line each
    bool operator==(const Slide&) const = default;
};

}
