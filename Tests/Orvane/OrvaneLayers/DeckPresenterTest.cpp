/*
 * Drives a whole DeckPresenter by hand, without real time, sound or images. The fixture puts a
 * hand-moved clock in place, and a test alternates between a command to the presenter and an
 * advance of that clock, then checks the slide, step, layout or spoken words. The voice is a fake
 * that records what it is told and ends a text when the test says so, which lets the tests play
 * both sides of the talk between narrator and voice.
 */
#include "OrvaneLayers/Presenter/DeckPresenter.h"

#include "Core/MediaClock.h"
#include "OrvaneLayers/Kit/Kit.h"
#include "OrvaneModel/Talk/StoryDeck.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

// A voice without sound. speak() marks it as speaking until stop() or finish(), since nothing here
// ends by itself, and pausing leaves it speaking.
class FakeSpeaker final : public NotesSpeaking {
public:
    void speak(const QString& text) override
    {
        said << text;
        speaking = true;
    }
    void stop() override { speaking = paused = false; }
    void pause() override { paused = true; }
    void resume() override { paused = false; }
    bool isSpeaking() const override { return speaking; }
    bool isPaused() const override { return paused; }
    std::optional<QString> currentSentence() const override { return {}; }
    std::vector<SpeechVoiceInfo> voices() const override { return {}; }
    std::optional<QString> voiceIdentifier() const override { return {}; }
    void setVoice(const QString&) override { }
    QString problem() const override { return fault; }
    void finish()
    {
        // Cleared before the callback, because the callback may start the next text through
        // speak(), and clearing afterwards would wipe that out.
        speaking = false;
        onFinished();
    }

    QStringList said;
    bool speaking = false;
    bool paused = false;
    // What problem() reports; a test sets it to play a voice that fails.
    QString fault;
};

class NoImages final : public ImageLoading {
public:
    CGImage image(const QString&) const override { return {}; }
    std::optional<QString> text(const QString&) const override { return {}; }
    std::optional<QUrl> url(const QString&) const override { return {}; }
};

Slide slide(const QString& id, const QString& words)
{
    Slide slide{.id = id, .title = id};
    // Without words the slide gets no note at all, which is what the narrator has to pass over.
    if (!words.isEmpty())
        slide.notes = {{Note::say, words}};
    return slide;
}

class DeckPresenterTest : public testing::Test {
protected:
    // Builds a presenter of 1500 by 860 points, so that it has a size before a test touches it.
    // The deck is dereferenced unchecked, so the slides must make a valid one. The fake voice is
    // handed over in presenter mode alone; the audience mode gets null.
    std::unique_ptr<DeckPresenter> present(PresentationMode mode, std::vector<Slide> slides)
    {
        auto presenter = std::make_unique<DeckPresenter>(*Deck::make(std::move(slides)), std::make_shared<NoImages>(),
            DeckPresenter::Options{.mode = mode, .speaker = mode == PresentationMode::presenter ? speaker : nullptr});
        presenter->resize(1500, 860, 1);
        return presenter;
    }

    // Must stay above `scope`, which is built from it: members are initialised in the order of
    // their declaration. The presenters are locals of the tests and so are gone before either is
    // destroyed.
    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    Platform::ClockScope scope{clock};
    std::shared_ptr<FakeSpeaker> speaker = std::make_shared<FakeSpeaker>();
};

}

TEST_F(DeckPresenterTest, laysOutSlideAndNotes)
{
    const auto presenter = present(PresentationMode::presenter, {slide("a", {})});
    const auto near = [](const CGRect& rect, const CGRect& expected) {
        return std::abs(rect.minX() - expected.minX()) < 0.01 && std::abs(rect.minY() - expected.minY()) < 0.01
            && std::abs(rect.width() - expected.width()) < 0.01 && std::abs(rect.height() - expected.height()) < 0.01;
    };
    // Side by side: 892.8 + 547.2 and a gap of 20 fill the 1460 points between margins of 20. The
    // slide keeps 16:9, 892.8 * 9 / 16 = 502.2, and ends at 840, level with the notes.
    EXPECT_TRUE(near(presenter->layout().slide, {20, 337.8, 892.8, 502.2}));
    EXPECT_TRUE(near(*presenter->layout().notes, {932.8, 20, 547.2, 820}));
    presenter->resize(800, 1200, 1);
    // In a tall window the two are stacked: the slide takes the full 760 points of width, and the
    // notes end at 64 + 668.5 = 732.5, a gap of 20 before the slide.
    EXPECT_TRUE(near(presenter->layout().slide, {20, 752.5, 760, 427.5}));
    EXPECT_TRUE(near(*presenter->layout().notes, {20, 64, 760, 668.5}));
    presenter->toggleSlideFocus();
    EXPECT_TRUE(near(presenter->layout().slide, {0, 0, 800, 1200}));
    EXPECT_FALSE(presenter->notesRect());
    presenter->toggleNotesFocus();
    EXPECT_TRUE(near(*presenter->notesRect(), {20, 20, 760, 1160}));
    // The point lay within the slide in the stacked layout, so this shows that a slide out of view
    // takes no hits.
    EXPECT_FALSE(presenter->hitsSlide({100, 1000}));
}

TEST_F(DeckPresenterTest, goesThroughStepsBeforeTheNextSlide)
{
    std::vector<Slide> slides{slide("a", {}), slide("b", {}), slide("c", {})};
    slides[1].demo = PlainDemo::pdfBlackBox;
    const auto presenter = present(PresentationMode::audience, slides);
    const auto place = [&] { return std::pair(presenter->slideIndex(), presenter->scene()->currentStep()); };
    std::vector<std::pair<int, int>> way;
    for (int i = 0; i < 5; ++i) {
        presenter->next();
        // Gives each change time to finish, so that the next press meets a presenter at rest.
        clock->advance(10);
        way.push_back(place());
    }
    // The demo has steps 0 to 2, and a press at the end of the deck changes nothing.
    EXPECT_EQ(way, (std::vector<std::pair<int, int>>{{1, 0}, {1, 1}, {1, 2}, {2, 0}, {2, 0}}));
    presenter->back();
    // Going back enters the earlier slide at its first step, not at the step where it was left.
    EXPECT_EQ(place(), std::pair(1, 0));
    presenter->jump(-3);
    EXPECT_EQ(place(), std::pair(0, 0));
}

TEST_F(DeckPresenterTest, fillsTheSlideWithAChartBeforeItsChapterOpens)
{
    std::vector<Slide> slides{slide("chart", {}), slide("entry", {}), slide("c", {})};
    slides[0].demo = HistoryChartDemo{Period::layers};
    slides[1].demo = PeriodEntryDemo{Period::layers};
    const auto presenter = present(PresentationMode::audience, slides);
    clock->advance(20); // the chart has arrived
    presenter->next();
    clock->advance(1);
    presenter->next(); // nothing: it fills already
    EXPECT_EQ(presenter->slideIndex(), 0);
    // The first press alone carries the move through: the slide changes between one and two
    // seconds after it, with no further press.
    clock->advance(1);
    EXPECT_EQ(presenter->slideIndex(), 1);
    const CAAnimation* const change = presenter->rootLayer()->named("stage")->animation("slide");
    ASSERT_TRUE(change);
    EXPECT_EQ(std::get<CATransition>(*change).type, CATransition::Type::fade);
}

TEST_F(DeckPresenterTest, readsThroughTheWholeDeckByItself)
{
    const auto presenter
        = present(PresentationMode::presenter, {slide("a", "One."), slide("b", {}), slide("c", "Three.")});
    presenter->narrator().toggleReadThrough();
    EXPECT_EQ(speaker->said, QStringList{"One."});
    speaker->finish();
    // Slide "b" has nothing to say, so no finish() comes for it and the clock has to carry the
    // reading on.
    clock->advance(1); // over the slide without words
    EXPECT_EQ(presenter->slideIndex(), 2);
    EXPECT_EQ(speaker->said.last(), "Three.");
    speaker->finish();
    clock->advance(1);
    EXPECT_FALSE(presenter->narrator().isReadingThrough());

    presenter->jumpToFirst();
    presenter->narrator().toggleReadThrough();
    presenter->next(); // by hand
    EXPECT_FALSE(presenter->narrator().isReadingThrough());
    // A move by hand ends the reading and also silences the text under way.
    EXPECT_FALSE(speaker->speaking);
}

TEST_F(DeckPresenterTest, doesNotWaitForAVoiceThatCannotSpeak)
{
    const auto presenter = present(PresentationMode::presenter, {slide("a", "One."), slide("b", "Two.")});
    presenter->narrator().toggleReadThrough();
    speaker->fault = "no sound";
    // The fault appears after the text was handed over, and reading through stops on this report
    // instead of waiting for a finish that will not come.
    speaker->onReady();
    EXPECT_FALSE(presenter->narrator().isReadingThrough());
    presenter->narrator().toggleReadThrough();
    // One text for each toggle: a known fault does not keep a new attempt from being made.
    EXPECT_EQ(speaker->said.size(), 2) << "it may have come back";
    speaker->onReady();
    EXPECT_FALSE(presenter->narrator().isReadingThrough());
}

TEST_F(DeckPresenterTest, speaksWhatItShowsOnlyWhenAskedTo)
{
    const auto presenter = present(PresentationMode::presenter, {slide("a", "One."), slide("b", "Two.")});
    presenter->next();
    EXPECT_TRUE(speaker->said.isEmpty());
    presenter->narrator().setSpeaksAsYouGo(true, false);
    presenter->back();
    // The list holds nothing but "One.", so turning the mode on did not speak the slide then on
    // show.
    EXPECT_EQ(speaker->said, QStringList{"One."});
    presenter->narrator().speakCurrentStep();
    // Asked for while a text is being spoken, it stops the voice instead of starting again. The
    // check below shows that the mode itself stays on.
    EXPECT_FALSE(speaker->speaking);
    const RemoteState state = presenter->remoteState();
    EXPECT_TRUE(state.modes.testFlag(RemoteState::speaksAsYouGo));
}

TEST_F(DeckPresenterTest, goesThroughTheWholeTalkAndBack)
{
    const auto presenter = present(PresentationMode::presenter, StoryDeck::slides());
    const int last = presenter->cursor().count() - 1;
    // The limit of 1000 presses keeps a presenter that gets stuck from hanging the test; the check
    // after the loop then fails instead.
    for (int i = 0; i < 1000 && presenter->slideIndex() < last; ++i) {
        presenter->next();
        clock->advance(15);
    }
    EXPECT_EQ(presenter->slideIndex(), last);
    for (int i = 0; i < 1000 && presenter->slideIndex() > 0; ++i) {
        presenter->back();
        clock->advance(1);
    }
    EXPECT_EQ(presenter->slideIndex(), 0);
}

TEST_F(DeckPresenterTest, keepsNothingOfSlidesThatHaveGone)
{
    std::vector<Slide> slides{slide("a", "One."), slide("b", "Two.")};
    slides[1].demo = PlainDemo::graphicsGallery;
    const auto presenter = present(PresentationMode::audience, slides);
    presenter->next();
    // Held weakly, so that the test does not itself keep the layer alive.
    const std::weak_ptr<CALayer> gone = presenter->scene()->rootLayer();
    presenter->back();
    clock->advance(20);
    presenter->next();
    clock->advance(20);
    // The same slide is on show again, yet its first layer is gone: the second visit has a scene
    // of its own.
    EXPECT_TRUE(gone.expired());
}
