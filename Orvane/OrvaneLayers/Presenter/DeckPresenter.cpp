/*
 * Runs one deck window, from the slide on its stage to the notes beside it. m_cursor holds the
 * slide, and the SlideScene built for it holds the step. next, back and jump, which remote
 * commands reach too, either change the step within the scene or go through moveTo to showSlide,
 * which lays out the window, builds a new scene and notes panel and ends in refreshAfterStep. From
 * there the observers and the narrator hear of the step, and the narrator can call next in turn.
 * No slide appears until resize has brought a size that is not empty.
 */
#include "OrvaneLayers/Presenter/DeckPresenter.h"

#include "Core/Fatal.h"
#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane {

// Builds the empty layers; the first resize brings the slide. startsFullSlide counts in presenter
// mode alone. The callbacks given to m_narrator hold `this`, so the presenter must stay at its
// address while the narrator can call them.
DeckPresenter::DeckPresenter(Deck deck, std::shared_ptr<const ImageLoading> images, Options options)
    : m_deck(std::move(deck))
    , m_images(std::make_shared<PreparedImages>(std::move(images)))
    , m_mode(options.mode)
    , m_focus(options.startsFullSlide && m_mode == PresentationMode::presenter ? PageFocus::slide : PageFocus::split)
    , m_cursor(int(m_deck.slides.size()), 0)
    , m_scale(options.scale)
    , m_root(plainLayer({}))
    , m_stage(plainLayer({}))
    , m_narrator(std::move(options.speaker), talkToNarrate())
{
    m_root->setName("deck");
    m_root->setMasksToBounds(true);
    if (m_mode == PresentationMode::presenter)
        m_root->setBackgroundColor(CGColor::rgb(0.04, 0.04, 0.06));
    m_stage->setName("stage");
    m_stage->setMasksToBounds(true);
    m_root->addSublayer(m_stage);
}

Narrator::Talk DeckPresenter::talkToNarrate()
{
    return {
        .spokenText = [this] { return spokenText(); },
        .isSettled = [this] { return !m_scene || m_scene->isSettled(); },
        .isAtEnd = [this] { return isAtEnd(); },
        .next = [this] { next(); },
        .speechChanged = [this] { notify(onSpeechChange); },
        .modeChanged = [this] { notify(onChange); },
        .voiceChanged = [this] { quietly([&] { rebuildNotesPanel(); }); },
    };
}

QString DeckPresenter::spokenText() const
{
    return speechText(
        currentSlide(), m_notesVersion, m_scene ? m_scene->currentStep() : 0, m_scene ? m_scene->stepCount() : 1);
}

// Without a scene, being on the last slide is enough. With one, its last step must be reached too:
// step 4 of 5.
bool DeckPresenter::isAtEnd() const
{
    return m_cursor.isLast() && (!m_scene || m_scene->currentStep() >= m_scene->stepCount() - 1);
}

void DeckPresenter::resize(double width, double height, double scale)
{
    const CGSize size{width, height};
    // A change of scale alone still goes through, because the scene, the pictures and the notes
    // are made for it.
    if (size.isEmpty() || (size == m_size && scale == m_scale))
        return;
    m_size = size;
    m_scale = scale;
    quietly([&] { m_root->setFrame({{}, size}); });
    showSlide({});
}

// Slides are 16:9 and stand at the top, where y is largest. A window of 1600 by 900 gives
// min(1528.9, 954.8) = 954.8 for the width and about 537 for the height; the notes take the
// remaining 585 on the right. Without a second rectangle there is no notes panel.
DeckPresenter::Layout DeckPresenter::layout() const
{
    constexpr double margin = 20;
    const auto [w, h] = m_size;
    const CGRect window{0, 0, w, h};
    if (m_mode == PresentationMode::audience || m_focus == PageFocus::slide)
        return {window};

    const bool isPortrait = h > w;
    const double slideWidth
        = isPortrait ? w - 2 * margin : std::min((h - 2 * margin) * 16 / 9, (w - 3 * margin) * 0.62);
    const double slideHeight = slideWidth * 9 / 16;
    const CGRect slide{margin, h - margin - slideHeight, slideWidth, slideHeight};
    // The slide keeps a frame though its stage is hidden, so the scene can still be built and
    // stepped through.
    if (m_focus == PageFocus::notes)
        return {slide, window.inset(margin)};
    if (isPortrait) {
        // Stays free below the notes. At 1000 by 1400 the slide's lower edge is at 840, which
        // leaves 840 - 20 - 64 = 756 for them.
        constexpr double bottom = 64;
        return {slide, CGRect{margin, bottom, slideWidth, std::max(80.0, slide.minY() - margin - bottom)}};
    }
    return {
        slide, CGRect{slide.maxX() + margin, margin, std::max(80.0, w - slide.maxX() - 2 * margin), h - 2 * margin}};
}

// `from` is the side the new slide comes in from. Empty means no transition, as for replay, a new
// size or a change of focus.
void DeckPresenter::showSlide(std::optional<From> from)
{
    if (m_size.width <= 0)
        return;
    const Slide& slide = currentSlide();
    // A pending move after a fill belongs to the slide that was filled. Rebuilding the same slide,
    // for a new size say, leaves it in place.
    if (m_shownSlide && m_shownSlide->id != slide.id)
        m_fillTask = {};
    // Must come before the pictures, the scene and the notes, which take their sizes from
    // m_layout.
    m_layout = layout();
    preparePictures();

    std::unique_ptr<SlideScene> scene;
    quietly([&] {
        m_stage->setFrame(m_layout.slide);
        m_stage->setHidden(m_focus == PageFocus::notes);
        scene = std::make_unique<SlideScene>(
            slide, m_images, SlideScene::Stage{.size = m_layout.slide.size, .scale = m_scale, .deckRoot = m_root});
        if (m_scene)
            m_scene->rootLayer()->removeFromSuperlayer();
        m_stage->addSublayer(scene->rootLayer());
        scene->playEntrance();
        if (from) {
            // Compares with m_shownSlide, so it has to run before that is replaced below.
            const bool fades = fadesInto(slide, from);
            m_stage->add(
                CATransition{
                    .type = fades ? CATransition::Type::fade : CATransition::Type::push,
                    .subtype = *from,
                    .timing
                    = {.duration = fades ? 1.0 : 0.45, .timingFunction = CAMediaTimingFunction::easeInEaseOut()},
                },
                "slide");
        }
        rebuildNotesPanel();
    });
    m_shownSlide = slide;
    notify(onSlideShown);
    // The notes panel was built while m_scene was still the old scene. refreshAfterStep has to
    // follow this line to set the panel to the new scene's step.
    m_scene = std::move(scene);
    refreshAfterStep();
}

/// Of this slide, and of those that one key leads to.
void DeckPresenter::preparePictures()
{
    QStringList names;
    for (const int index : {slideIndex(), slideIndex() + 1, slideIndex() - 1}) {
        if (index < 0 || index >= m_cursor.count())
            continue;
        const Slide& slide = m_deck.slides[index];
        if (slide.image)
            names += slide.image->name;
        for (const ImageReference& extra : slide.extraImages)
            names += extra.name;
    }
    // Size in pixels: a slide 954.8 points wide at a scale of 2 asks for about 1910.
    m_images->prepare(names, m_layout.slide.size * m_scale);
}

/// A chart that stands on a chapter fades into that chapter's opening; all else pushes.
bool DeckPresenter::fadesInto(const Slide& slide, std::optional<From> from) const
{
    // An empty `from` is unequal to From::right too, so a rebuild without direction ends here.
    if (from != From::right || !m_shownSlide || !m_shownSlide->demo || !slide.demo)
        return false;
    const auto* chart = std::get_if<HistoryChartDemo>(&*m_shownSlide->demo);
    const auto* entry = std::get_if<PeriodEntryDemo>(&*slide.demo);
    return chart && entry && chart->period == entry->period;
}

// Compares the cursor before and after the jump, so a request that leaves it in place neither
// disturbs the narrator nor rebuilds the slide.
void DeckPresenter::moveTo(int index)
{
    const int previous = m_cursor.index();
    m_cursor.jump(index);
    if (m_cursor.index() == previous)
        return;
    m_narrator.stepWillChange();
    showSlide(m_cursor.index() > previous ? From::right : From::left);
}

// Tries in this order: another step of the scene, the scene's closing fill, the next slide. A
// request made during the fill is dropped, and so is one made before the scene has settled, unless
// the narrator itself is moving on.
void DeckPresenter::next()
{
    m_narrator.moveWasAskedFor();
    if (m_fillTask.isRunning())
        return;
    if (m_scene) {
        // Reading through has waited long enough when it moves on.
        if (!m_scene->isSettled() && !m_narrator.isMovingOn())
            return;
        if (m_scene->advance())
            return showStep();
    }
    if (m_cursor.isLast())
        return;
    constexpr double fillTime = 0.9;
    // The move waits 0.9 + 0.7 = 1.6 s, so the filled picture stands for a moment. Meanwhile
    // m_fillTask makes next, back and jump do nothing but tell the narrator.
    if (m_scene && m_scene->fill(fillTime))
        m_fillTask = Platform::after(fillTime + 0.7, [this] { moveTo(m_cursor.index() + 1); });
    else
        moveTo(m_cursor.index() + 1);
}

// Unlike next, it does not wait for the scene to settle.
void DeckPresenter::back()
{
    m_narrator.moveWasAskedFor();
    if (m_fillTask.isRunning())
        return;
    if (m_scene && m_scene->stepBack())
        return showStep();
    moveTo(m_cursor.index() - 1);
}

void DeckPresenter::replay()
{
    showSlide({});
}

void DeckPresenter::jump(int index)
{
    m_narrator.moveWasAskedFor();
    if (!m_fillTask.isRunning())
        moveTo(index);
}

// Gives the narrator the same pair of calls as a change of slide: stepWillChange here or in
// moveTo, then stepIsShown at the end of refreshAfterStep.
void DeckPresenter::showStep()
{
    m_narrator.stepWillChange();
    refreshAfterStep();
}

void DeckPresenter::refreshAfterStep()
{
    if (!m_scene)
        return;
    if (m_notesPanel)
        m_notesPanel->showStep(m_scene->currentStep(), m_scene->stepCount());
    notify(onChange);
    m_narrator.stepIsShown();
}

// Used wherever something the panel is built from has changed: slide, version, voice, text scale
// or frame. The old layer leaves the tree first, and where the layout has no room for notes the
// panel stays null, which its users check for.
void DeckPresenter::rebuildNotesPanel()
{
    if (m_notesPanel)
        m_notesPanel->layer()->removeFromSuperlayer();
    m_notesPanel.reset();
    if (!m_layout.notes)
        return;
    // `next` points into m_deck.slides and is null on the last slide, where index + 1 would lie
    // past the end.
    const NotesPanel::Contents contents{
        .slide = currentSlide(),
        .index = m_cursor.index(),
        .count = m_cursor.count(),
        .next = m_cursor.isLast() ? nullptr : &m_deck.slides[m_cursor.index() + 1],
        .version = m_notesVersion,
        .voice = m_narrator.voiceName(),
        .buildLabel = m_buildLabel,
    };
    m_notesPanel = std::make_unique<NotesPanel>(contents, *m_layout.notes, m_scale, m_notesTextScale);
    m_root->addSublayer(m_notesPanel->layer());
    if (m_scene)
        m_notesPanel->showStep(m_scene->currentStep(), m_scene->stepCount());
}

// Does nothing for an audience window, before the first size or when the focus stays the same. The
// push lies on the root and so carries slide and notes together; showSlide therefore gets no
// direction of its own.
void DeckPresenter::setFocus(PageFocus focus)
{
    if (m_mode != PresentationMode::presenter || m_size.width <= 0 || focus == m_focus)
        return;
    m_focus = focus;
    quietly([&] {
        m_root->add(
            CATransition{
                .type = CATransition::Type::push,
                .subtype = focus == PageFocus::split ? From::left : From::right,
                .timing = {.duration = 0.5, .timingFunction = CAMediaTimingFunction::easeInEaseOut()},
            },
            "page-focus");
        showSlide({});
    });
    notify(onSpeechChange);
    notify(onChange);
}

// From the full slide this goes straight to the notes, not by way of the split view.
void DeckPresenter::toggleNotesFocus()
{
    setFocus(m_focus == PageFocus::notes ? PageFocus::split : PageFocus::notes);
}

void DeckPresenter::toggleSlideFocus()
{
    setFocus(m_focus == PageFocus::slide ? PageFocus::split : PageFocus::slide);
}

void DeckPresenter::leaveFocus()
{
    m_narrator.stopReadThrough();
    setFocus(PageFocus::split);
}

void DeckPresenter::leaveNotesFocus()
{
    if (m_focus == PageFocus::notes)
        setFocus(PageFocus::split);
}

// Switching off changes nothing unless the slide has the focus, so a page of notes stays open.
void DeckPresenter::setFullSlide(bool on)
{
    if (on)
        setFocus(PageFocus::slide);
    else if (m_focus == PageFocus::slide)
        setFocus(PageFocus::split);
}

std::optional<double> DeckPresenter::notesScrollFraction() const
{
    return m_notesPanel ? std::optional(m_notesPanel->scrollFraction()) : std::nullopt;
}

// At a limit the clamped value equals the current one, and changeNotesTextScale then skips the
// rebuild: 2.4 × 1.1 = 2.64 becomes 2.5, and a further step up has no effect.
void DeckPresenter::scaleNotesText(double factor)
{
    changeNotesTextScale(std::clamp(m_notesTextScale * factor, 0.7, 2.5));
}

void DeckPresenter::resetNotesText()
{
    changeNotesTextScale(1);
}

void DeckPresenter::changeNotesTextScale(double scale)
{
    if (scale == m_notesTextScale)
        return;
    m_notesTextScale = scale;
    quietly([&] { rebuildNotesPanel(); });
    refreshAfterStep();
}

void DeckPresenter::scrollNotes(double distance)
{
    if (m_notesPanel)
        m_notesPanel->scrollBy(distance);
}

void DeckPresenter::scrollNotesByPage(double pages)
{
    if (m_notesPanel)
        m_notesPanel->scrollByPage(pages);
}

// The track counts as 10 points wider on both sides, which makes it easier to hit.
bool DeckPresenter::hitsNotesThumb(CGPoint point) const
{
    return m_notesPanel && m_notesPanel->canScroll() && m_notesPanel->trackRect().inset(-10, 0).contains(point);
}

void DeckPresenter::dragNotesThumb(CGPoint point)
{
    if (!m_notesPanel)
        return;
    const CGRect track = m_notesPanel->trackRect();
    // The fraction runs from 0 at the top to 1 at the bottom: on a track from 20 to 880, y = 450
    // gives 430 / 860 = 0.5. The check keeps a track without height from dividing by zero.
    if (track.height() > 0)
        m_notesPanel->scrollTo((track.maxY() - point.y) / track.height());
}

// In notes focus the layout still has a slide frame, so the focus must be checked before the
// point.
bool DeckPresenter::hitsSlide(CGPoint point) const
{
    return m_mode == PresentationMode::audience || (m_focus != PageFocus::notes && m_layout.slide.contains(point));
}

void DeckPresenter::setNotesVersion(NotesVersion version)
{
    if (version == m_notesVersion)
        return;
    // Speech stops first, because the spoken text depends on the version that is about to change.
    m_narrator.fallSilent();
    m_notesVersion = version;
    quietly([&] { rebuildNotesPanel(); });
    notify(onChange);
}

void DeckPresenter::toggleNotesVersion()
{
    setNotesVersion(m_notesVersion == NotesVersion::outline ? NotesVersion::essay : NotesVersion::outline);
}

// The argument's meaning depends on the kind: a slide index for jump, on or off for speak and
// fullSlide, and a page forward or, when 0, back for scrollNotes.
void DeckPresenter::handleRemoteCommand(const RemoteCommand& command)
{
    switch (command.kind) {
    case RemoteCommand::scrollNotes:
        return scrollNotesByPage(command.argument ? 1 : -1);
    case RemoteCommand::jump:
        return jump(command.argument);
    case RemoteCommand::speak:
        return m_narrator.setSpeaksAsYouGo(command.argument, true);
    case RemoteCommand::fullSlide:
        return setFullSlide(command.argument);
    case RemoteCommand::next:
        return next();
    case RemoteCommand::back:
        return back();
    case RemoteCommand::replay:
        return replay();
    case RemoteCommand::togglePause:
        return m_narrator.togglePause();
    }
}

RemoteState DeckPresenter::remoteState() const
{
    RemoteState state{
        .deck = m_mode == PresentationMode::presenter ? RemoteState::Deck::presenter : RemoteState::Deck::publicVersion,
        .slideIndex = m_cursor.index(),
        .slideCount = m_cursor.count(),
        .step = m_scene ? m_scene->currentStep() : 0,
        .stepCount = m_scene ? m_scene->stepCount() : 1,
    };
    state.modes.setFlag(RemoteState::speaksAsYouGo, m_narrator.speaksAsYouGo());
    state.modes.setFlag(RemoteState::speechPaused, m_narrator.isPaused());
    state.modes.setFlag(RemoteState::slideFullPage, m_focus == PageFocus::slide);
    state.modes.setFlag(RemoteState::essayNotes, m_notesVersion == NotesVersion::essay);
    return state;
}

// The badge is made anew for each text, and an empty text takes it away.
void DeckPresenter::showRemoteBadge(const QString& text)
{
    if (m_mode != PresentationMode::presenter)
        return;
    quietly([&] {
        if (m_remoteBadge)
            m_remoteBadge->removeFromSuperlayer();
        m_remoteBadge.reset();
        if (text.isEmpty())
            return;
        m_remoteBadge = Labels{m_scale}(
            text, Face::medium, 15, Hue::amber, {24, m_size.height - 24, std::max(200.0, 0.6 * m_size.width), 22});
        // Keeps the badge in front of notes panels that are added to the root after it.
        m_remoteBadge->setZPosition(100);
        m_root->addSublayer(m_remoteBadge);
    });
}

}
