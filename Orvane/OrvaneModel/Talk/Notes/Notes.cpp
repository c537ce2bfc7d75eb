/*
 * Turns text in the notation of Notes.h into the notes, essay and steps of a slide, and helps to
 * write such text. fillIn() and beatCaption() work on strings before they are parsed. addNotes()
 * then reads the finished text once, line by line, and carries along the current step and the text
 * that a wrapped line goes on with.
 */
#include "OrvaneModel/Talk/Notes/Notes.h"

#include "Core/Fatal.h"

#include <QRegularExpression>

namespace Orvane {

QString Talk::fillIn(const QStringList& texts, const QString& notes)
{
    // The split comes first, so a `{}` inside one of the texts stays as it is.
    const QStringList written = notes.split("{}");
    // Two places cut the notes into three pieces. With fewer pieces, written[i + 1] would run past
    // the end.
    Platform::require(written.size() == texts.size() + 1, "notes with a wrong number of places to fill in");
    QString result = written.front();
    for (int i = 0; i < texts.size(); ++i)
        result += texts[i] + written[i + 1];
    return result;
}

QString Talk::beatCaption(int number, const QString& heading, int longest)
{
    static const QRegularExpression beforeFirstLetter("^\\P{L}+");
    // The cut comes after the removal: "2. 3D view" with a `longest` of 4 gives "D vi". With -1,
    // left() keeps everything.
    return QString("BEAT %1: ").arg(number) + QString(heading).remove(beforeFirstLetter).left(longest);
}

void Talk::addNotes(Slide& slide, const QString& notes)
{
    SteppedNotes read;
    int steps = 0;
    int step = 0;
    QString* open = nullptr; // what the next line may go on with
    const auto begin = [&](Note::Kind kind, const QString& text) {
        read.append({kind, text}, step);
        // Appending can move the notes in memory, so the pointer is taken anew after each append.
        open = &read.notes.back().text;
    };
    for (const QString& line : notes.split('\n')) {
        const QString text = line.mid(2);
        if (line.isEmpty()) {
            open = nullptr;
        } else if (line.startsWith("# ")) {
            // Lines before the first `#` share step 0 with it. An `@` does not change the count,
            // so the next `#` still gets a new number.
            step = steps++;
            begin(Note::direction, text);
            open = nullptr;
        } else if (line.startsWith("- ")) {
            begin(Note::bullet, text);
        } else if (line.startsWith("! ")) {
            begin(Note::caution, text);
        } else if (line.startsWith("> ")) {
            slide.essay.push_back(text);
            slide.essaySteps.push_back(step);
            open = &slide.essay.back();
        } else if (line.startsWith('@')) {
            step = line.mid(1).toInt();
            open = nullptr;
        } else if (open) {
            *open += ' ' + line;
        } else {
            begin(Note::say, line);
        }
    }
    slide.notes = std::move(read.notes);
    slide.showsOnlyCurrentStepNotes = steps > 0;
    if (steps > 0)
        slide.noteSteps = std::move(read.steps);
    // An essay that stays in step 0 gets no steps, even if the notes have several.
    if (std::all_of(slide.essaySteps.begin(), slide.essaySteps.end(), [](int step) { return step == 0; }))
        slide.essaySteps.clear();
}

}
