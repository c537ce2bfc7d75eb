/*
 * Builds the whole talk from eight chapters, once, and keeps it for as long as the program runs.
 * makeSlides() goes through the table of chapters, calls the two functions of each, and joins
 * slides and notes by id. slides() holds the result, and slidesWithoutBackup() derives a second
 * list from it through Deck.
 */
#include "OrvaneModel/Talk/StoryDeck.h"

#include "OrvaneModel/Deck.h"
#include "OrvaneModel/Talk/Chapters.h"
#include "OrvaneModel/Talk/Notes/Notes.h"

#include <QHash>

namespace Orvane {

namespace {

// Holds functions, not slides, so nothing is built before makeSlides() calls them. The opening and
// the closing have no period.
struct Chapter {
    std::optional<Period> period;
    std::vector<Slide> (*slides)();
    Talk::Notes (*notes)();
};

// The order of this table is the order of the talk.
constexpr Chapter chapters[] = {
    {{}, Talk::opening, Talk::openingNotes},
    {Period::dots, Talk::dots, Talk::dotsNotes},
    {Period::curves, Talk::curves, Talk::curvesNotes},
    {Period::glass, Talk::glass, Talk::glassNotes},
    {Period::layers, Talk::layers, Talk::layersNotes},
    {Period::motion, Talk::motion, Talk::motionNotes},
    {Period::graph, Talk::graph, Talk::graphNotes},
    {{}, Talk::closing, Talk::closingNotes},
};

// A slide named here is only marked as backup. It stays in slides().
const QStringList backupIDs{"cold-open", "example-code", "example-steps", "example-cartoon-swiftui-mac",
    "example-cartoon-swiftui-ios", "who-runs-it", "who-runs-it-devices", "who-runs-it-control", "who-runs-it-bytes",
    "why-callback"};

std::vector<Slide> makeSlides()
{
    std::vector<Slide> slides;
    for (const Chapter& chapter : chapters) {
        // A new hash for each chapter, so the same id in two chapters would not mix up their
        // notes.
        QHash<QString, QString> notes;
        for (const auto& [id, text] : chapter.notes())
            notes.insert(id, text);
        for (Slide& slide : chapter.slides()) {
            Talk::addNotes(slide, notes.value(slide.id));
            slide.period = chapter.period;
            slide.audience = backupIDs.contains(slide.id) ? Audience::backup : Audience::everyone;
            // The move comes last, because the lines above still need the slide and its id.
            slides.push_back(std::move(slide));
        }
    }
    return slides;
}

}

const std::vector<Slide>& StoryDeck::slides()
{
    static const std::vector<Slide> all = makeSlides();
    return all;
}

const std::vector<Slide>& StoryDeck::slidesWithoutBackup()
{
    // The Deck is a temporary and ends with this line, so the slides are kept in a vector of their
    // own.
    static const std::vector<Slide> kept = Deck{slides()}.presenterVersion()->slides;
    return kept;
}

Slide Talk::chapterEntry(Period period)
{
    // The id is also the key for the notes, as in "period-motion".
    return {
        .id = "period-" + rawValue(period),
        .title = title(period),
        .demo = PeriodEntryDemo{period},
    };
}

}
