/*
 * Builds the layers of the notes beside a slide and keeps them in line with the step and the
 * scroll position. The constructor works from the outside in: the header takes its height from the
 * top, the line about the next slide from the bottom, and the viewport gets what remains.
 * layOutNotes fills the column inside the viewport and records its height, from which applyScroll
 * places the column and the thumb, so it has to run first. Later, showStep lays the column out
 * anew, and scrolling just changes m_scrollFraction and applies it. Vertical positions grow
 * upward, while the notes are measured from the top down.
 */
#include "OrvaneLayers/Presenter/NotesPanel.h"

#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane {

namespace {

constexpr double margin = 22;
const CGColor quietInk = CGColor::rgb(0.62, 0.64, 0.7);
const CGColor faintInk = CGColor::rgb(0.45, 0.47, 0.54);
const CGColor amber = Hue::amber;

/// Puts `parts` together as far as they fit into a line of `width`; the first one always stands.
QString fittingLine(const QStringList& parts, const char* font, double size, double width)
{
    // Needs at least one part. The loop stops at the first part that does not fit and tries no
    // shorter one after it, so the line is always an unbroken beginning of the list.
    QString line = parts.first();
    for (qsizetype i = 1; i < parts.size(); ++i) {
        const QString longer = line + parts[i];
        if (TextLayer::measure(longer, font, size).width > width)
            break;
        line = longer;
    }
    return line;
}

struct PlacedNote {
    CALayerPtr layer;
    double height;
};

/// Sets notes in a column of one width.
struct NoteSetter {
    // Width of the column in points. Text sizes are multiplied by textScale, the width is not, so
    // larger text wraps into more lines.
    double width;
    double textScale;
    Labels label;
    CGColor accent;

    PlacedNote set(const Note& note) const
    {
        switch (note.kind) {
        case Note::say:
            return text(note.text, Face::regular, 23, CGColor::gray(0.96));
        case Note::direction:
            return text(note.text, Face::bold, 16, accent);
        case Note::bullet:
            return bullet(note.text);
        case Note::caution:
            return caution(note.text);
        }
        return {};
    }

    PlacedNote text(const QString& text, const char* font, double size, const CGColor& color) const
    {
        // Measured at the size and width it is drawn with, so that the frame holds all wrapped
        // lines. The origin stays 0 until layOutNotes places the layer.
        const double height = TextLayer::measure(text, font, size * textScale, width).height;
        return {label(text, font, size * textScale, color, {0, 0, width, height}), height};
    }

    PlacedNote bullet(const QString& text) const
    {
        // Grows with the text: 26 points at scale 1, 39 at 1.5. The height is measured at the
        // narrower width that the text really gets.
        const double indent = 26 * textScale;
        const double height = TextLayer::measure(text, Face::regular, 21 * textScale, width - indent).height;
        auto layer = plainLayer({0, 0, width, height});
        // The frame starts 8 points lower and is 8 higher, so its top edge still meets that of the
        // text.
        layer->addSublayer(label(QStringLiteral("•"), Face::bold, 21 * textScale, accent, {4, -8, indent, 8 + height}));
        layer->addSublayer(
            label(text, Face::regular, 21 * textScale, CGColor::gray(0.9), {indent, 0, width - indent, height}));
        return {layer, height};
    }

    PlacedNote caution(const QString& text) const
    {
        // The 30 points are 18 on the left, past the stripe, and 12 on the right; the 24 added
        // below are 12 above and 12 under the text.
        const double textHeight = TextLayer::measure(text, Face::medium, 16 * textScale, width - 30).height;
        const double height = textHeight + 24;
        auto box = plainLayer({0, 0, width, height}, CGColor::rgb(0.26, 0.19, 0.06), 8);
        box->addSublayer(plainLayer({0, 0, 4, height}, amber));
        box->addSublayer(
            label(text, Face::medium, 16 * textScale, CGColor::rgb(1, 0.82, 0.45), {18, 12, width - 30, textHeight}));
        return {box, height};
    }
};

// The first rule wins: whatever follows a direction stays close to it, at 8 points. A bullet after
// a bullet gets 6, a caution after something said 12, and something said after a bullet 16.
double gap(Note::Kind before, Note::Kind kind)
{
    if (before == Note::direction)
        return 8;
    if (before == kind && (kind == Note::bullet || kind == Note::caution))
        return 6;
    return kind == Note::caution ? 12 : 16;
}

}

// Contents refers to slides owned elsewhere. The current one is copied into m_slide, because
// showStep lays out its notes long after the constructor has returned.
NotesPanel::NotesPanel(const Contents& contents, const CGRect& frame, double scale, double textScale)
    : m_slide(contents.slide)
    , m_version(contents.version)
    , m_accent(contents.slide.period ? periodColor(*contents.slide.period) : quietInk)
    , m_scale(scale)
    , m_textScale(textScale)
    , m_layer(plainLayer(frame, CGColor::rgb(0.09, 0.09, 0.12), 14))
{
    m_layer->setName("notes");
    const double width = frame.width();
    const double top = addHeader(contents, frame.height() - margin);

    const QString next = contents.next ? "Next: " + contents.next->title : QStringLiteral("This is the last slide.");
    const double nextHeight = std::max(20.0, TextLayer::measure(next, Face::medium, 15, width - 2 * margin).height);
    const double bottom = nextHeight + 70;
    // Ends 38 points from the right edge, 10 short of the scroll bar. It keeps a height of 60 even
    // if header and footer leave less.
    m_viewport = plainLayer({margin, bottom, width - 60, std::max(60.0, top - bottom)});
    m_viewport->setMasksToBounds(true);
    m_content = plainLayer({});
    m_viewport->addSublayer(m_content);
    m_layer->addSublayer(m_viewport);

    m_track = plainLayer({width - 28, bottom, 8, viewportHeight()}, CGColor::white(0.1), 4);
    m_thumb = plainLayer({}, m_accent, 4);
    m_track->addSublayer(m_thumb);
    m_layer->addSublayer(m_track);
    // Needs the content layer; applyScroll then needs the height found here as well as the track
    // and the thumb.
    layOutNotes();
    applyScroll();

    m_layer->addSublayer(
        Labels{m_scale}(next, Face::medium, 15, quietInk, {margin, 62, width - 2 * margin, nextHeight}));
    addFooter(contents);
}

double NotesPanel::addHeader(const Contents& contents, double top)
{
    const Labels label{m_scale};
    const double width = m_layer->bounds().width() - 2 * margin;
    // Empty until showStep fills it. Made before the lines below, because the first of them must
    // end short of its frame.
    m_stepLabel = label({}, Face::bold, 15, amber, {m_layer->bounds().width() - 182, top - 24, 160, 22});
    m_layer->addSublayer(m_stepLabel);

    QStringList place{QStringLiteral("%1 of %2").arg(contents.index + 1).arg(contents.count)};
    if (contents.slide.period)
        place += "   " + title(*contents.slide.period);
    place += QStringLiteral("   ·   ") + title(contents.version);
    const auto line = [&](const QString& text, double size, const CGColor& color, double gapBelow) {
        const double height = TextLayer::measure(text, Face::bold, size, width).height;
        top -= height;
        m_layer->addSublayer(label(text, Face::bold, size, color, {margin, top, width, height}));
        top -= gapBelow;
    };
    // In a panel 600 wide the step label begins at 418, which leaves 386 points for the place in
    // the talk.
    const double besideStep = m_stepLabel->frame().minX() - margin - 10;
    line(fittingLine(place, Face::bold, 17, besideStep), 17, m_accent, 6);
    line(contents.slide.title, 20, CGColor::white(), 14);
    return top;
}

void NotesPanel::addFooter(const Contents& contents)
{
    const Labels label{m_scale};
    const double width = m_layer->bounds().width();
    if (contents.voice)
        m_layer->addSublayer(
            label("Voice: " + *contents.voice, Face::regular, 13, faintInk, {margin, 40, width - 2 * margin, 18}));
    if (contents.buildLabel)
        m_layer->addSublayer(label(*contents.buildLabel, Face::medium, 13, faintInk,
            {width / 2, 40, width / 2 - margin, 18}, Platform::TextAlignment::right));
    // The keys at the end are the first to go in a narrow panel, so the order of this list decides
    // which ones stay visible.
    const QStringList keys{"right: next", "   left: back", "   R: replay", "   S: speak this",
        "   G: speak what I show", "   A: drive and speak", "   P: pause", "   E: essay or outline",
        "   H: hide controls", "   T: notes full page", "   F: slide full page", "   N: my notes", "   esc: back"};
    m_layer->addSublayer(label(fittingLine(keys, Face::regular, 13, width - 2 * margin), Face::regular, 13, faintInk,
        {margin, 14, width - 2 * margin, 20}));
}

void NotesPanel::layOutNotes()
{
    m_content->removeAllSublayers();
    std::vector<VisibleNote> notes = visibleNotes(m_slide, m_version, m_step, m_stepCount);
    // Stands in as a current note, so that it shows at full strength and the column is never
    // empty.
    if (notes.empty())
        notes.push_back({{Note::say, QStringLiteral("No notes for this slide.")}, true});

    const NoteSetter setter{m_layer->bounds().width() - 64, m_textScale, {m_scale}, m_accent};
    double depth = 0; // from the top of the column
    std::optional<double> newest;
    std::vector<std::pair<PlacedNote, double>> placed;
    // Goes from the top down and just collects depths, because the frames count from the bottom
    // and need the total height first.
    for (std::size_t i = 0; i < notes.size(); ++i) {
        if (i > 0)
            depth += gap(notes[i - 1].note.kind, notes[i].note.kind);
        // Keeps the first current note; later ones of the same step do not move the place to
        // scroll to.
        if (notes[i].isCurrent && !newest)
            newest = depth;
        placed.emplace_back(setter.set(notes[i].note), depth);
        placed.back().first.layer->setOpacity(notes[i].isCurrent ? 1 : 0.45);
        depth += placed.back().first.height;
    }
    m_contentHeight = depth;
    m_newestOffset = newest.value_or(0);
    for (const auto& [note, top] : placed) {
        // Turns depth into a position from the bottom. Two notes 30 and 20 high with a gap of 16
        // make a column of 66: the first lies at 66 - 0 - 30 = 36, the second at 66 - 46 - 20 = 0.
        note.layer->setFrame({0, m_contentHeight - top - note.height, setter.width, note.height});
        m_content->addSublayer(note.layer);
    }
}

void NotesPanel::showStep(int step, int stepCount)
{
    quietly([&] {
        // Set before the early return, since the step number also changes on slides whose notes
        // stay the same.
        m_stepLabel->setText(stepCount < 2 ? QString() : QStringLiteral("step %1 of %2").arg(step + 1).arg(stepCount));
        // Returning here for an unchanged step keeps the place the speaker has scrolled to.
        if (!hasSteppedNotes(m_slide) || (step == m_step && stepCount == m_stepCount))
            return;
        m_step = step;
        m_stepCount = stepCount;
        layOutNotes();
        const bool startsAtStep = hasNoteSteps(m_slide) && hiddenHeight() > 0;
        // Brings the first note of the step to the top of the viewport. With 400 points hidden, an
        // offset of 300 gives 0.75; one of 500 is held at 1, the end of the notes.
        m_scrollFraction = startsAtStep ? std::clamp(m_newestOffset / hiddenHeight(), 0.0, 1.0) : 0;
        applyScroll();
        m_content->add(
            CABasicAnimation{.keyPath = "opacity", .fromValue = 0, .toValue = 1, .timing = {.duration = 0.35}}, "fade");
    });
}

void NotesPanel::scrollBy(double distance)
{
    // Turns points into a share of the hidden height: 100 of 400 adds 0.25. The check avoids
    // dividing by zero when everything fits.
    if (hiddenHeight() > 0)
        scrollTo(m_scrollFraction + distance / hiddenHeight());
}

void NotesPanel::scrollByPage(double pages)
{
    // A page is 0.8 of the viewport, so a fifth of what was visible stays in view.
    scrollBy(0.8 * viewportHeight() * pages);
}

void NotesPanel::scrollTo(double fraction)
{
    m_scrollFraction = std::clamp(fraction, 0.0, 1.0);
    applyScroll();
}

bool NotesPanel::canScroll() const
{
    // Half a point of overflow or less counts as fitting, so rounding does not bring up a scroll
    // bar.
    return hiddenHeight() > 0.5;
}

CGRect NotesPanel::trackRect() const
{
    // The track's frame is relative to the panel, so the panel's own origin is added.
    return m_track->frame().offset(m_layer->frame().minX(), m_layer->frame().minY());
}

void NotesPanel::applyScroll()
{
    quietly([&] {
        const double scrolled = canScroll() ? hiddenHeight() * m_scrollFraction : 0;
        // A column of 500 in a viewport of 300 lies at -200 for fraction 0, its top edges meeting,
        // and at 0 for fraction 1. Shorter notes get a positive offset and stay at the top.
        m_content->setFrame(
            {0, viewportHeight() - m_contentHeight + scrolled, m_viewport->bounds().width(), m_contentHeight});
        m_track->setHidden(!canScroll());
        const double track = m_track->bounds().height();
        // The thumb covers the visible share of the track, 180 of 300 in that case, but never less
        // than 36 while there is something to scroll. It sits at 120 for fraction 0 and sinks to 0
        // at the end.
        const double thumb = canScroll() ? std::max(36.0, viewportHeight() * track / m_contentHeight) : 0;
        m_thumb->setFrame({0, (track - thumb) * (1 - m_scrollFraction), 8, thumb});
    });
}

}
