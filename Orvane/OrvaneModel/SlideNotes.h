#pragma once

#include "OrvaneModel/Slide.h"

namespace Orvane {

/// The notes of a slide come in points or told in full.
enum class NotesVersion { outline, essay };
constexpr auto caseNames(NotesVersion)
{
    return std::array{"outline", "essay"};
}
QString title(NotesVersion version);

struct VisibleNote {
    Note note;
    bool isCurrent; // belongs to the step on screen
    bool operator==(const VisibleNote&) const = default;
};

// `stepCount` is the number of steps of the slide's demonstration, 1 without one. A `step` outside of it counts as the
// nearest one. With a single step everything belongs to it.

/// What the notes panel shows at a step.
std::vector<VisibleNote> visibleNotes(const Slide& slide, NotesVersion version, int step, int stepCount);
std::vector<Note> visibleNoteList(const Slide& slide, NotesVersion version, int step, int stepCount);

/// What is read aloud at a step, in its spoken form. Empty where there is nothing to say.
QString speechText(const Slide& slide, NotesVersion version, int step, int stepCount);
QString fullSpeechText(const Slide& slide, NotesVersion version);
QString outlineSpeechText(const Slide& slide);

/// Whether each note names its step.
bool hasNoteSteps(const Slide& slide);
/// Whether the notes change with the steps: those with note steps, and the attribute graph's.
bool hasSteppedNotes(const Slide& slide);

/// All notes of a version, whatever the step.
std::vector<Note> versionNotes(const Slide& slide, NotesVersion version);
/// The essay; without one, paragraphs made of the outline.
std::vector<QString> essayParagraphs(const Slide& slide);

// What belongs to one step, which lies within the count. Notes without steps of their own are dealt out: what is said
// to the first step, one bullet to each, the cautions to the last.
std::vector<Note> notesAtStep(const Slide& slide, int step, int stepCount);
std::vector<Note> essayNotesAtStep(const Slide& slide, int step, int stepCount);

/// The words of a slide as the printed notes order them.
struct SlideWords {
    std::vector<QString> paragraphs; // the essay, or what is said
    std::vector<QString> bullets;
    std::vector<QString> sources;

    explicit SlideWords(const Slide& slide);
    bool operator==(const SlideWords&) const = default;
};

}
