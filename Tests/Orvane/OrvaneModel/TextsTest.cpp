/*
 * Gathers the talk's texts into two lists, one for what is read and one for what is heard, and
 * searches them with patterns for traces of bad editing. Shown texts are checked as they stand.
 * Spoken texts first go through SpokenForm and are then compared with what they were, so that a
 * word dropped on the way to speech is noticed.
 */
#include "OrvaneModel/Factory/Case.h"
#include "OrvaneModel/History/History.h"
#include "OrvaneModel/Scenes/ParadigmPlan.h"
#include "OrvaneModel/Scenes/PropertyLivesPlan.h"
#include "OrvaneModel/Scenes/QuickDrawToQuartz.h"
#include "OrvaneModel/Scenes/WorkedExample.h"
#include "OrvaneModel/SlideFootnotes.h"
#include "OrvaneModel/Speech/SpokenForm.h"
#include "OrvaneModel/Talk/StoryDeck.h"

#include <QRegularExpression>
#include <gtest/gtest.h>

using namespace Orvane;

// What a reader or a listener would stumble over, in all texts of the talk.

namespace {

QStringList shownTexts()
{
    QStringList texts;
    for (const Slide& slide : StoryDeck::slides()) {
        // "-" stands for a text that a slide does not have. An empty string would count as a flaw,
        // so a title, subtitle or footnote that is there but empty still fails.
        texts << slide.title << slide.kicker.value_or("-") << slide.subtitle.value_or("-")
              << SlideFootnotes::footnote(slide.id).value_or("-");
        for (const Note& note : slide.notes)
            texts += note.text;
        if (!slide.demo)
            continue;
        // The demo is an optional that holds a variant, so it may be opened only after the check
        // above. A kind of demo not asked for here adds no texts.
        if (const auto* demo = std::get_if<PictureCardsDemo>(&*slide.demo)) {
            for (const PictureCard& card : demo->cards)
                texts << card.headline << card.detail;
        }
        if (const auto* demo = std::get_if<CardsWithSceneDemo>(&*slide.demo)) {
            for (const PictureCard& card : demo->cards)
                texts << card.headline << card.detail;
        }
    }
    for (const HistoryMilestone& milestone : HistoryTimeline::milestones())
        texts << milestone.text << milestone.source;
    for (const auto& beat : ParadigmPlan::beats())
        texts << beat.heading << beat.words;
    for (const auto& beat : PropertyLivesPlan::beats())
        texts << beat.heading << beat.words;
    for (const auto& page : ExampleSource::pages())
        texts << page.heading << page.footnote;
    for (const auto& step : ExampleSequence::steps())
        texts << step.heading << step.cells;
    for (const auto& each : FactoryModel::Case::all())
        texts << each.title << each.appCost << each.renderCost << each.advice().value_or("-");
    return texts;
}

QStringList spokenTexts()
{
    QStringList texts;
    for (const Slide& slide : StoryDeck::slides()) {
        for (const Note& note : slide.notes) {
            // Cautions and captions are not read aloud; the essay's paragraphs are.
            if (note.kind == Note::say || note.kind == Note::bullet)
                texts += note.text;
        }
        for (const QString& paragraph : slide.essay)
            texts += paragraph;
    }
    return texts;
}

/// Words that need something behind them, and have it no longer: "the Mac of was new", "it came in."
std::string stumps(const QString& text)
{
    // In "the Mac of was new" it finds "of was", and in "it came in." it finds "in.".
    static const QRegularExpression stump("\\b(?:a|an|the|of|in|from|to|until|till|by|with|and|or|between|before|after|"
                                          "around|about|at|on|than|as|for|is|was|"
                                          "since)(?:[.,;:!?]|$| (?:is|was|were|are|and|to|of|it|the)\\b)",
        QRegularExpression::CaseInsensitiveOption);
    QStringList found;
    for (auto all = stump.globalMatch(text); all.hasNext();)
        found += all.next().captured();
    return found.join(" / ").toStdString();
}

// Finds empty texts, spaces at the ends, doubled or before a mark, clashing marks such as ",.",
// and brackets left empty. Three dots pass, because the first of two clashing marks may not be a
// full stop.
const QRegularExpression flaw("^$|^\\s|\\s$|\\s\\s|\\s[.,;:!?]|[,;:][.,;:]|\\{\\}|\\(\\)");

}

TEST(Texts, areWhole)
{
    for (const QString& text : shownTexts())
        EXPECT_FALSE(text.contains(flaw)) << text.toStdString();
}

TEST(Texts, areWholeWhenSpoken)
{
    // A closing quotation mark or a colon also counts as an end. An empty text slips through this
    // pattern, but not through flaw.
    const QRegularExpression endsWithoutMark("[^.!?:\"]$");
    for (const QString& text : spokenTexts()) {
        const QString spoken = SpokenForm::speakable(text);
        EXPECT_FALSE(spoken.contains(flaw) || spoken.contains(endsWithoutMark)) << spoken.toStdString();
        // Good English may end in "what it is.", so stumps are not forbidden. They must only be
        // the same before and after, which shows that speakable() made no new ones.
        EXPECT_EQ(stumps(spoken), stumps(text)) << spoken.toStdString();
    }
}
