/*
 * Pins the talk's slides down by id, order, notes and essay steps, so that an edit to the deck
 * shows up as a changed row. The two helpers press a slide's notes and essay into short strings,
 * which the first test compares with its table. The later tests work on the same list of slides:
 * they check that the steps have something to say, that backup slides stay out of the shown decks,
 * and how many slides have a footnote.
 */
#include "OrvaneModel/Talk/StoryDeck.h"
#include "OrvaneModel/Deck.h"
#include "OrvaneModel/SlideFootnotes.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

/// The kinds of the notes by their first letters; of stepped notes "3 steps:" and how many are said, are points and are
/// cautions.
std::string notes(const Slide& slide)
{
    // The kind is used as an index into "sbcd", so the order of the enum's values matters: a new
    // kind put between them would change the letters in the table below. Kind 3, the 'd', is the
    // caption of a step.
    std::string kinds;
    for (const Note& note : slide.notes)
        kinds += "sbcd"[note.kind];
    if (slide.noteSteps.empty())
        return kinds;
    // Each number brings its own leading space; substr(1) takes it off the first. Counting
    // captions gives the number of steps, as in "3 steps: 3 0 1".
    const auto count = [&](char kind) { return ' ' + std::to_string(std::count(kinds.begin(), kinds.end(), kind)); };
    return count('d').substr(1) + " steps:" + count('s') + count('b') + count('c');
}

/// The steps of the essay's paragraphs.
std::string essay(const Slide& slide)
{
    // Without steps the number of paragraphs is given instead, so an essay that lost its steps
    // differs from a slide that has no essay.
    if (slide.essaySteps.empty())
        return slide.essay.empty() ? "" : std::to_string(slide.essay.size()) + " unstepped";
    std::string steps;
    for (const int step : slide.essaySteps)
        steps += (steps.empty() ? "" : " ") + std::to_string(step);
    return steps;
}

}

TEST(StoryDeck, slidesStandInOrderWithTheNotesOfTheirSteps)
{
    // An essay may give several paragraphs to one step: "dots" has eight paragraphs for six steps,
    // with 3 and 5 occurring twice. Notes and essay are stepped independently, as
    // "attribute-graph" shows, whose notes have no steps while its essay has 16. A change to a
    // slide's notes or essay needs the same change here.
    const struct {
        const char* id;
        const char* notes;
        const char* essay;
    } rows[] = {
        {"title", "sc", "1 unstepped"},
        {"cold-open", "2 steps: 2 0 2", "0 1"},
        {"method", "3 steps: 3 0 1", "0 1 2"},
        {"swiftui-calls", "5 steps: 2 3 4", "0 1 2 3 4"},
        {"history", "7 steps: 7 0 3", "0 1 2 3 4 5 6"},
        {"period-dots", "sbc", ""},
        {"dots-1984", "2 steps: 1 5 3", "0 1"},
        {"dots", "6 steps: 8 0 3", "0 1 2 3 3 4 5 5"},
        {"period-curves", "sbsc", ""},
        {"bill", "2 steps: 2 5 1", "0 1"},
        {"pdf", "2 steps: 2 5 2", "0 1"},
        {"pdf-page99", "3 steps: 4 2 2", "0 1 2"},
        {"pdf-black-box", "3 steps: 3 3 1", "0 1 2"},
        {"quartz-parts", "3 steps: 3 3 1", "0 1 2"},
        {"why-not-pay", "2 steps: 3 1 3", "0 1"},
        {"qd-vs-cg", "8 steps: 2 7 9", "0 1 2 3 4 5 6 7 7"},
        {"qd-rewrite", "5 steps: 2 4 7", "0 1 2 3 4"},
        {"cg", "sbbcbs", ""},
        {"period-glass", "ssbcc", ""},
        {"windows", "3 steps: 3 3 1", "0 1 1 2"},
        {"ci", "ssbbcs", ""},
        {"ci-transitions", "sbbcc", ""},
        {"period-layers", "sbc", ""},
        {"layers", "10 steps: 9 0 7", "0 1 2 3 4 5 6 7 8"},
        {"iphone", "4 steps: 3 5 5", "0 1 2 3"},
        {"ipad", "5 steps: 7 9 5", "0 1 2 3 4"},
        {"space", "sbbbscc", ""},
        {"cpu-gpu", "4 steps: 8 2 4", "0 1 2 3"},
        {"offscreen", "8 steps: 18 6 9", "0 1 2 3 4 5 6 7"},
        {"factory", "6 steps: 13 6 6", "0 1 2 3 4 5"},
        {"replicator", "6 steps: 8 5 6", "0 1 2 3 4 5"},
        {"snow", "6 steps: 8 7 4", "0 1 2 3 4 5"},
        {"watch", "7 steps: 9 3 8", "0 1 2 3 4 5 6"},
        {"tv", "sbbcbcc", ""},
        {"ct", "5 steps: 7 4 3", "0 1 2 3 4"},
        {"ct-curve", "3 steps: 3 3 1", "0 1 2"},
        {"rasterize", "7 steps: 7 8 6", "0 1 2 3 4 5 6"},
        {"drawinggroup", "5 steps: 5 5 10", "0 1 2 3 4"},
        {"period-motion", "sbc", ""},
        {"springs", "3 steps: 1 6 1", "0 1 2 2"},
        {"disney", "5 steps: 5 0 3", "0 1 2 3 4"},
        {"curves", "sbbb", ""},
        {"spring-witness", "sbbsc", "2 unstepped"},
        {"period-graph", "sbsc", ""},
        {"graph", "3 steps: 4 3 4", "0 1 2 2"},
        {"paradigm", "5 steps: 5 0 5", "0 1 2 3 4"},
        {"labels-video", "sbc", "1 unstepped"},
        {"clock-video", "sbc", "1 unstepped"},
        {"property-lives", "6 steps: 6 0 6", "0 1 2 3 4 5"},
        {"attribute-graph", "sbbbbbbbbbbbbbbbbcccccccc", "0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15"},
        {"swiftui-lineage", "4 steps: 6 13 4", "0 1 2 3"},
        {"swiftui-recompute", "2 steps: 2 6 2", "0 1"},
        {"example-code", "4 steps: 4 0 2", "0 1 2 3"},
        {"example-steps", "6 steps: 6 0 6", "0 1 2 3 4 5"},
        {"example-cartoon-appkit-uikit", "4 steps: 4 0 4", "0 1 2 3"},
        {"example-cartoon-swiftui-mac", "4 steps: 4 0 4", "0 1 2 3"},
        {"example-cartoon-swiftui-ios", "5 steps: 5 0 5", "0 1 2 3 4"},
        {"who-runs-it", "7 steps: 7 0 10", "0 1 2 3 4 5 6"},
        {"who-runs-it-devices", "3 steps: 3 0 3", "0 1 2"},
        {"who-runs-it-control", "3 steps: 3 0 3", "0 1 2"},
        {"who-runs-it-bytes", "3 steps: 3 0 3", "0 1 2"},
        {"why-callback", "4 steps: 4 2 4", "0 1 2 3"},
        {"swiftui-harmony", "4 steps: 5 8 4", "0 1 2 3"},
        {"all-along", "5 steps: 5 0 1", "0 1 2 3 4"},
        {"reveal", "sbbss", ""},
        {"close", "ssc", ""},
        {"hosted", "4 steps: 4 4 3", "0 1 2 3"},
        {"end", "sc", ""},
    };
    const auto& slides = StoryDeck::slides();
    // A wrong size or id ends the test, since rows[i] could lie outside the table or belong to
    // another slide. Wrong notes or essays only count as failures, so one run lists them all.
    ASSERT_EQ(slides.size(), std::size(rows));
    for (std::size_t i = 0; i < slides.size(); ++i) {
        ASSERT_EQ(slides[i].id, rows[i].id) << i;
        EXPECT_EQ(notes(slides[i]), rows[i].notes) << rows[i].id;
        EXPECT_EQ(essay(slides[i]), rows[i].essay) << rows[i].id;
    }
}

TEST(StoryDeck, everyStepHasOneCaptionAndSomethingToSay)
{
    for (const Slide& slide : StoryDeck::slides()) {
        std::map<int, std::string> kinds;
        // Notes and steps are parallel lists: noteSteps[i] is the step of notes[i]. A slide
        // without steps leaves the map empty and passes.
        for (std::size_t i = 0; i < slide.noteSteps.size(); ++i)
            kinds[slide.noteSteps[i]] += "sbcd"[slide.notes[i].kind];
        // Inside this loop the name means the letters of one step; the map of the same name is
        // hidden.
        for (const auto& [step, kinds] : kinds) {
            EXPECT_EQ(std::count(kinds.begin(), kinds.end(), 'd'), 1) << slide.id.toStdString() << " step " << step;
            // The last step of "layers" has a caption and nothing else, which is why its row
            // counts 10 steps while its essay ends at 8. The comparison works both ways: another
            // step with a lone caption fails, and so does this one if it gets a note.
            const bool isEmptySlide = slide.id == "layers" && step == 9;
            EXPECT_EQ(kinds.size() == 1, isEmptySlide) << slide.id.toStdString() << " step " << step;
        }
    }
}

TEST(StoryDeck, backupSlidesAreInNoOtherDeck)
{
    const Deck deck{StoryDeck::slides()};
    // The table above has 68 slides, so ten are backup. "cold-open" stands second there, but here
    // "method" does, so "cold-open" is one of those left out.
    EXPECT_EQ(deck.presenterVersion()->slides.size(), 58);
    EXPECT_EQ(deck.publicVersion(), deck.presenterVersion());
    EXPECT_EQ(StoryDeck::slidesWithoutBackup()[1].id, "method");
}

TEST(StoryDeck, someSlidesHaveAFootnote)
{
    const auto& slides = StoryDeck::slides();
    // Footnotes are found by the slide's id. An id renamed on one side only would lose its
    // footnote without an error; the count reveals it.
    const auto hasFootnote = [](const Slide& slide) { return SlideFootnotes::footnote(slide.id).has_value(); };
    EXPECT_EQ(std::count_if(slides.begin(), slides.end(), hasFootnote), 25);
}
