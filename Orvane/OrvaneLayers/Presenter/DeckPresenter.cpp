#include "OrvaneLayers/Presenter/DeckPresenter.h"

#include "Core/Fatal.h"
#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane {

DeckPresenter::DeckPresenter(Deck deck, std::shared_ptr<const ImageLoading> images, Options options)
    : m_deck(std::move(deck))
    , m_images(std::move(images))
    , m_mode(options.mode)
    , m_speaker(std::move(options.speaker))
    , m_focus(options.startsFullSlide && m_mode == PresentationMode::presenter ? PageFocus::slide : PageFocus::split)
    , m_cursor(int(m_deck.slides.size()), 0)
    , m_scale(options.scale)
    , m_root(plainLayer({}))
    , m_stage(plainLayer({}))
{
    m_root->setName("deck");
    m_root->setMasksToBounds(true);
    if (m_mode == PresentationMode::presenter)
        m_root->setBackgroundColor(CGColor::rgb(0.04, 0.04, 0.06));
    m_stage->setName("stage");
    m_stage->setMasksToBounds(true);
    m_root->addSublayer(m_stage);
    if (m_speaker) {
        m_speaker->onSpeakingChange = [this] { notify(onSpeechChange); };
        m_speaker->onFinished = [this] {
            if (m_isReadingThrough)
                continueReadThrough();
        };
        m_speaker->onReady = [this] { greetSpeaker(); };
    }
}

DeckPresenter::~DeckPresenter()
{
    if (m_speaker) {
        m_speaker->onSpeakingChange = {};
        m_speaker->onFinished = {};
        m_speaker->onReady = {};
    }
}

void DeckPresenter::resize(double width, double height, double scale)
{
    const CGSize size{width, height};
    if (size.isEmpty() || (size == m_size && scale == m_scale))
        return;
    m_size = size;
    m_scale = scale;
    quietly([&] { m_root->setFrame({{}, size}); });
    showSlide({});
}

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
    if (m_focus == PageFocus::notes)
        return {slide, window.inset(margin)};
    if (isPortrait) {
        constexpr double bottom = 64;
        return {slide, CGRect{margin, bottom, slideWidth, std::max(80.0, slide.minY() - margin - bottom)}};
    }
    return {
        slide, CGRect{slide.maxX() + margin, margin, std::max(80.0, w - slide.maxX() - 2 * margin), h - 2 * margin}};
}

void DeckPresenter::showSlide(std::optional<From> from)
{
    if (m_size.width <= 0)
        return;
    if (from)
        stopSpeaker();
    const Slide& slide = currentSlide();
    if (m_shownSlide && m_shownSlide->id != slide.id)
        m_fillTask = {};
    m_layout = layout();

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
    m_scene = std::move(scene);
    refreshAfterStep();
}

/// A chart that stands on a chapter fades into that chapter's opening; all else pushes.
bool DeckPresenter::fadesInto(const Slide& slide, std::optional<From> from) const
{
    if (from != From::right || !m_shownSlide || !m_shownSlide->demo || !slide.demo)
        return false;
    const auto* chart = std::get_if<HistoryChartDemo>(&*m_shownSlide->demo);
    const auto* entry = std::get_if<PeriodEntryDemo>(&*slide.demo);
    return chart && entry && chart->period == entry->period;
}

void DeckPresenter::moveTo(int index)
{
    const int previous = m_cursor.index();
    m_cursor.jump(index);
    if (m_cursor.index() == previous)
        return;
    prepareSpeech();
    showSlide(m_cursor.index() > previous ? From::right : From::left);
}

void DeckPresenter::next()
{
    userMoves();
    if (m_fillTask.isRunning())
        return;
    if (m_scene) {
        // Reading through has waited long enough when it moves on.
        if (!m_scene->isSettled() && !m_readThroughMoves)
            return;
        if (m_scene->advance())
            return showStep();
    }
    if (m_cursor.isLast())
        return;
    constexpr double fillTime = 0.9;
    if (m_scene && m_scene->fill(fillTime))
        m_fillTask = Platform::after(fillTime + 0.7, [this] { moveTo(m_cursor.index() + 1); });
    else
        moveTo(m_cursor.index() + 1);
}

void DeckPresenter::back()
{
    userMoves();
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
    userMoves();
    if (!m_fillTask.isRunning())
        moveTo(index);
}

void DeckPresenter::showStep()
{
    prepareSpeech();
    refreshAfterStep();
}

void DeckPresenter::refreshAfterStep()
{
    if (!m_scene)
        return;
    if (m_notesPanel)
        m_notesPanel->showStep(m_scene->currentStep(), m_scene->stepCount());
    notify(onChange);
    readOn();
}

void DeckPresenter::rebuildNotesPanel()
{
    if (m_notesPanel)
        m_notesPanel->layer()->removeFromSuperlayer();
    m_notesPanel.reset();
    if (!m_layout.notes)
        return;
    std::optional<QString> voiceName;
    for (const SpeechVoiceInfo& voice : voices()) {
        if (voice.id == voiceIdentifier())
            voiceName = voice.name;
    }
    const NotesPanel::Contents contents{
        .slide = currentSlide(),
        .index = m_cursor.index(),
        .count = m_cursor.count(),
        .next = m_cursor.isLast() ? nullptr : &m_deck.slides[m_cursor.index() + 1],
        .version = m_notesVersion,
        .voice = voiceName,
        .buildLabel = m_buildLabel,
    };
    m_notesPanel = std::make_unique<NotesPanel>(contents, *m_layout.notes, m_scale, m_notesTextScale);
    m_root->addSublayer(m_notesPanel->layer());
    if (m_scene)
        m_notesPanel->showStep(m_scene->currentStep(), m_scene->stepCount());
}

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
    stopReadThrough();
    setFocus(PageFocus::split);
}

void DeckPresenter::leaveNotesFocus()
{
    if (m_focus == PageFocus::notes)
        setFocus(PageFocus::split);
}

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

bool DeckPresenter::hitsNotesThumb(CGPoint point) const
{
    return m_notesPanel && m_notesPanel->canScroll() && m_notesPanel->trackRect().inset(-10, 0).contains(point);
}

void DeckPresenter::dragNotesThumb(CGPoint point)
{
    if (!m_notesPanel)
        return;
    const CGRect track = m_notesPanel->trackRect();
    if (track.height() > 0)
        m_notesPanel->scrollTo((track.maxY() - point.y) / track.height());
}

bool DeckPresenter::hitsSlide(CGPoint point) const
{
    return m_mode == PresentationMode::audience || (m_focus != PageFocus::notes && m_layout.slide.contains(point));
}

}
