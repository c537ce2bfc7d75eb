/*
 * Tests which notes the panel shows at a step, and what is read aloud from them. A slide's notes
 * have kinds and may carry step numbers; an essay, where there is one, can replace the sentences
 * made from the bullets. The tests vary one sample slide and write each result as a short string,
 * so that a whole panel fits on a line of the table.
 */
#include "OrvaneModel/SlideNotes.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

const std::vector<Note> outline{
    {Note::say, "A"},
    {Note::bullet, "B1"},
    {Note::bullet, "B2"},
    {Note::caution, "C"},
    {Note::direction, "D"},
};

/// "A B1*": the visible notes, those of the current step marked.
std::string shown(const Slide& slide, NotesVersion version, int step, int stepCount)
{
    QStringList texts;
    for (const auto& [note, isCurrent] : visibleNotes(slide, version, step, stepCount))
        texts += note.text + (isCurrent ? "*" : "");
    return texts.join(' ').toStdString();
}

std::string joined(const std::vector<QString>& texts)
{
    return QStringList(texts.begin(), texts.end()).join('|').toStdString();
}

}

TEST(SlideNotes, panelShowsWhatBelongsToTheStep)
{
    // Has to stand before the using enum below: from there on, outline means the version and no
    // longer the list of notes.
    const Slide plain{.notes = outline};
    Slide dealt = plain;
    // With a demo but no steps of their own, the notes are dealt out over the steps: four, without
    // the direction, over three steps give 2, 1 and 1.
    dealt.demo = PlainDemo::attributeGraph;
    Slide stepped = plain;
    stepped.noteSteps = {0, 0, 1, 2, 2};
    // Shows B2 alone at step 1, where the slide without this flag keeps A and B1 in view,
    // unmarked.
    Slide single = stepped;
    single.showsOnlyCurrentStepNotes = true;
    Slide told = stepped;
    told.essay = {"E0", "E1", "E1b"};
    told.essaySteps = {0, 1, 1};
    Slide toldWithoutSteps = told;
    // One step for three paragraphs does not match, so the essay is passed over and the bullets
    // speak instead.
    toldWithoutSteps.essaySteps = {0};

    using enum NotesVersion;
    // Steps outside the range count as the nearest one, so -1 acts as 0 and 7 as the last. With a
    // single step the step numbers have no effect and all notes are current.
    const struct {
        const Slide& slide;
        NotesVersion version;
        int step, stepCount;
        const char* expected;
    } cases[] = {
        {plain, outline, 1, 3, "A* B1* B2* C* D*"},
        {plain, essay, 1, 3, "A* B1. B2.*"},
        {dealt, outline, 0, 3, "A* B1*"},
        {dealt, outline, 1, 3, "B2*"},
        {dealt, outline, 7, 3, "C*"},
        {stepped, outline, -1, 3, "A* B1*"},
        {stepped, outline, 1, 3, "A B1 B2*"},
        {stepped, outline, 2, 3, "A B1 B2 C* D*"},
        {stepped, outline, 1, 1, "A* B1* B2* C* D*"},
        {stepped, essay, 2, 3, "D*"},
        {single, outline, 1, 3, "B2*"},
        {told, essay, 1, 3, "E1* E1b*"},
        {told, essay, 2, 3, "D*"},
        {toldWithoutSteps, essay, 1, 3, "B2.*"},
    };
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        const auto& [slide, version, step, stepCount, expected] = cases[i];
        EXPECT_EQ(shown(slide, version, step, stepCount), expected) << "case " << i;
    }
    // Only the current step is spoken; step 2 holds just a caution and a direction, which are not
    // read aloud.
    EXPECT_EQ(speechText(stepped, outline, 1, 3), "B2.");
    EXPECT_EQ(speechText(stepped, outline, 2, 3), "");
    EXPECT_EQ(speechText(told, essay, 1, 3), "E1\nE1b");
}

TEST(SlideNotes, bulletsBecomeSentencesAndParagraphs)
{
    const Slide slide{.notes = {
                          {Note::bullet, "12. Twelve"},
                          {Note::bullet, "1.5 times"},
                          {Note::caution, "source"},
                          {Note::bullet, ".hidden"},
                          {Note::bullet, "Why?"},
                          {Note::say, "Said"},
                          {Note::bullet, "List:"},
                          {Note::bullet, ""},
                      }};
    // A number with a point and a blank is a label and is dropped here, while 1.5 stays. The
    // caution is left out without ending the paragraph, but the said note stands alone and splits
    // the bullets around it.
    EXPECT_EQ(joined(essayParagraphs(slide)), "Twelve. 1.5 times. .hidden. Why?|Said|List: ");
    // Here each note is a line of its own, labels are kept and the empty bullet adds no line.
    EXPECT_EQ(outlineSpeechText(slide), "12. Twelve.\n1.5 times.\n.hidden.\nWhy?\nSaid\nList:");

    Slide told = slide;
    told.essay = {"Essay"};
    const SlideWords words(told);
    EXPECT_EQ(joined(words.paragraphs), "Essay");
    EXPECT_EQ(joined(words.sources), "source");
    EXPECT_EQ(words.bullets.size(), 6);
}
