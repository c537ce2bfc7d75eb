/*
 * Chooses which notes of a slide are shown and read aloud, for the outline or the essay and for
 * one step of the demonstration. visibleNotes makes the choice: an unstepped slide gives all its
 * notes, a stepped one those of the clamped step and, in an outline with its own steps, earlier
 * ones too. visibleNoteList and speechText build on that result, the latter keeping the current
 * notes and passing them through SpokenForm. Essay paragraphs travel as notes of kind say, so both
 * versions share one path.
 */
#include "OrvaneModel/SlideNotes.h"

#include "OrvaneModel/Speech/SpokenForm.h"

#include <QRegularExpression>

namespace Orvane {

namespace {

QString asSentence(QString text)
{
    return text.isEmpty() || QString(".!?:;").contains(text.back()) ? text : text + '.';
}

/// What is said stays a paragraph; the bullets between become one together, without their numbers.
std::vector<QString> paragraphsFromNotes(const std::vector<Note>& notes)
{
    static const QRegularExpression number("^\\d+\\. ", QRegularExpression::UseUnicodePropertiesOption);
    std::vector<QString> paragraphs;
    QStringList bullets;
    // A run of bullets ends at the next spoken note or at the end of the list. With bullets "1.
    // One" and "2. Two", then a spoken "Three.", the result is "One. Two." and "Three.". Cautions
    // and directions neither end a run nor appear.
    const auto endBullets = [&] {
        if (!bullets.isEmpty())
            paragraphs.push_back(bullets.join(' '));
        bullets.clear();
    };
    for (const Note& note : notes) {
        if (note.kind == Note::bullet)
            bullets += asSentence(QString(note.text).remove(number));
        if (note.kind == Note::say) {
            endBullets();
            paragraphs.push_back(note.text);
        }
    }
    endBullets();
    return paragraphs;
}

QString outlineText(const std::vector<Note>& notes)
{
    QStringList lines;
    for (const Note& note : notes) {
        if (note.kind == Note::say)
            lines += note.text;
        if (note.kind == Note::bullet && !note.text.isEmpty())
            lines += asSentence(note.text);
    }
    return lines.join('\n');
}

QString essayText(const std::vector<Note>& notes)
{
    QStringList lines;
    for (const Note& note : notes) {
        if (note.kind == Note::say)
            lines += note.text;
    }
    return lines.join('\n');
}

QString text(const std::vector<Note>& notes, NotesVersion version)
{
    return SpokenForm::speakable(version == NotesVersion::essay ? essayText(notes) : outlineText(notes));
}

std::vector<VisibleNote> allCurrent(std::vector<Note> notes)
{
    std::vector<VisibleNote> visible;
    for (Note& note : notes)
        visible.push_back({std::move(note), true});
    return visible;
}

bool isStepped(const Slide& slide, int stepCount)
{
    return stepCount >= 2 && hasSteppedNotes(slide);
}

}

QString title(NotesVersion version)
{
    return version == NotesVersion::outline ? "Outline" : "Essay";
}

bool hasNoteSteps(const Slide& slide)
{
    return !slide.noteSteps.empty() && slide.noteSteps.size() == slide.notes.size();
}

bool hasSteppedNotes(const Slide& slide)
{
    return hasNoteSteps(slide) || slide.demo == Demo(PlainDemo::attributeGraph);
}

std::vector<QString> essayParagraphs(const Slide& slide)
{
    return slide.essay.empty() ? paragraphsFromNotes(slide.notes) : slide.essay;
}

std::vector<Note> versionNotes(const Slide& slide, NotesVersion version)
{
    if (version == NotesVersion::outline)
        return slide.notes;
    std::vector<Note> notes;
    for (const QString& paragraph : essayParagraphs(slide))
        notes.push_back({Note::say, paragraph});
    return notes;
}

std::vector<Note> notesAtStep(const Slide& slide, int step, int stepCount)
{
    std::vector<Note> notes;
    int bullets = 0;
    // Called once for each note, in order, because it counts the bullets as it goes. With three
    // steps, the kinds say, bullet, bullet, bullet, caution get steps 0, 0, 1, 2, 2. A direction
    // gets -1, which no valid step equals.
    const auto dealtStep = [&](Note::Kind kind) {
        switch (kind) {
        case Note::say:
            return 0;
        case Note::bullet:
            return bullets++;
        case Note::caution:
            return stepCount - 1;
        case Note::direction:
            break;
        }
        return -1;
    };
    for (std::size_t i = 0; i < slide.notes.size(); ++i) {
        if (step == (hasNoteSteps(slide) ? slide.noteSteps[i] : dealtStep(slide.notes[i].kind)))
            notes.push_back(slide.notes[i]);
    }
    return notes;
}

std::vector<Note> essayNotesAtStep(const Slide& slide, int step, int stepCount)
{
    std::vector<Note> notes = notesAtStep(slide, step, stepCount);
    std::vector<QString> paragraphs;
    // The essay is dealt by its own steps only when each paragraph has one. Otherwise the
    // paragraphs are made from the outline notes of this step, even if the slide has an essay.
    if (!slide.essay.empty() && slide.essaySteps.size() == slide.essay.size()) {
        for (std::size_t i = 0; i < slide.essay.size(); ++i) {
            if (slide.essaySteps[i] == step)
                paragraphs.push_back(slide.essay[i]);
        }
    } else {
        paragraphs = paragraphsFromNotes(notes);
    }
    // Has to wait until here, because paragraphsFromNotes above still reads the bullets and spoken
    // notes that are dropped now.
    std::erase_if(notes, [](const Note& note) { return note.kind != Note::direction; });
    for (const QString& paragraph : paragraphs)
        notes.push_back({Note::say, paragraph});
    return notes;
}

std::vector<VisibleNote> visibleNotes(const Slide& slide, NotesVersion version, int step, int stepCount)
{
    if (!isStepped(slide, stepCount))
        return allCurrent(versionNotes(slide, version));
    // isStepped has made sure of at least two steps, so the upper bound is not below the lower
    // one, as std::clamp requires. Of four steps, step 7 becomes 3 and -1 becomes 0.
    step = std::clamp(step, 0, stepCount - 1);
    if (version == NotesVersion::essay)
        return allCurrent(essayNotesAtStep(slide, step, stepCount));
    if (!hasNoteSteps(slide))
        return allCurrent(notesAtStep(slide, step, stepCount));
    // hasNoteSteps holds here, so both lists have the same length and one index serves both. With
    // note steps 0, 1, 1, 2 at step 1, the first note is shown as past, the next two as current,
    // and the last is held back.
    std::vector<VisibleNote> visible;
    for (std::size_t i = 0; i < slide.notes.size(); ++i) {
        const bool isCurrent = slide.noteSteps[i] == step;
        if (isCurrent || (slide.noteSteps[i] < step && !slide.showsOnlyCurrentStepNotes))
            visible.push_back({slide.notes[i], isCurrent});
    }
    return visible;
}

std::vector<Note> visibleNoteList(const Slide& slide, NotesVersion version, int step, int stepCount)
{
    std::vector<Note> notes;
    for (VisibleNote& visible : visibleNotes(slide, version, step, stepCount))
        notes.push_back(std::move(visible.note));
    return notes;
}

QString speechText(const Slide& slide, NotesVersion version, int step, int stepCount)
{
    std::vector<Note> notes;
    for (VisibleNote& visible : visibleNotes(slide, version, step, stepCount)) {
        // Notes of earlier steps can still be visible, but reading them again at each step would
        // repeat them.
        if (visible.isCurrent)
            notes.push_back(std::move(visible.note));
    }
    return text(notes, version);
}

QString fullSpeechText(const Slide& slide, NotesVersion version)
{
    return text(versionNotes(slide, version), version);
}

QString outlineSpeechText(const Slide& slide)
{
    return fullSpeechText(slide, NotesVersion::outline);
}

SlideWords::SlideWords(const Slide& slide)
{
    for (const Note& note : slide.notes) {
        switch (note.kind) {
        case Note::say:
            paragraphs.push_back(note.text);
            break;
        case Note::bullet:
            bullets.push_back(note.text);
            break;
        case Note::caution:
            sources.push_back(note.text);
            break;
        case Note::direction:
            break;
        }
    }
    // A full essay takes the place of the spoken notes collected above; bullets and sources stay.
    if (!slide.essay.empty())
        paragraphs = slide.essay;
}

}
