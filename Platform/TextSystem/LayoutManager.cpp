/*
 * Keeps a list of stretches that covers the whole text, each with a height that is a guess until
 * it is shaped. An edit takes two steps: follow() makes the list fit the new text and queues the
 * touched range, then estimatePending() divides what is queued anew and puts the view back on its
 * old top line. shape() makes shapes on demand and keeps them under a key that the stretch
 * carries, so they can be dropped and made again. Whatever changes heights above the view must
 * also move m_viewTop.
 */
#include "TextSystem/LayoutManager.h"

#include "Core/Fatal.h"
#include "TextSystem/Layout/ShapedText.h"
#include "TextSystem/Layout/StretchEstimator.h"

// How the stretches follow the text and get their shapes. The questions about geometry are in Layout/Geometry.cpp.

namespace Platform {

namespace {

constexpr double unlimited = std::numeric_limits<double>::infinity();

/// So many units are shaped before those out of sight are dropped. Each takes about 100 bytes.
constexpr qsizetype cachedUnits = 300'000;
constexpr qsizetype unitsOfEmptyShape = 10;
/// More than any screen shows.
constexpr double linesInSight = 250;

const QString temporaryColorsName = QStringLiteral("LayoutManagerTemporaryColorsChanged");

}

LayoutManager::LayoutManager(TextStorage& storage)
    : m_storage(storage)
    , m_lineHeight(std::ceil(m_settings.font.lineHeight()))
    , m_spaceWidth(lineWidth(" ", m_settings.font))
{
    m_settings.font.usesDesktopFonts = true;
    storage.m_followers.push_back({
        .beforeWill = [this](const TextEdit& edit) { follow(edit); },
        .beforeDid = [this](const TextEdit&) { estimatePending(); },
    });
    follow({{0, storage.length()}, storage.length(), true});
    estimatePending();
}

LayoutManager::~LayoutManager() = default;

void LayoutManager::setSettings(const Settings& settings)
{
    Settings old = m_settings;
    if (!settings.wraps) // no line depends on the width then
        old.viewWidth = settings.viewWidth;
    auto top = topLine();
    m_settings = settings;
    if (old != settings) {
        m_lineHeight = std::ceil(settings.font.lineHeight());
        m_spaceWidth = lineWidth(" ", settings.font);
        m_widestLine = 0;
        m_shapes.clear();
        estimate({0, m_storage.length()});
        // Keeps the same share of the stretch scrolled out: 30 of 60 points become 20 when the new
        // height is 40.
        if (top)
            top->above = std::floor(top->above / top->height * m_stretches.at(top->start)->height);
        restore(top);
    }
    changed(true);
}

double LayoutManager::wrapWidth() const
{
    const double width = m_settings.viewWidth - 2 * (m_settings.inset.width + padding);
    return m_settings.wraps ? std::max(width, m_spaceWidth) : unlimited;
}

void LayoutManager::changed(bool needsDisplay) const
{
    if (m_onChange)
        m_onChange(needsDisplay);
}

// Following the text

/// Makes one stretch of those that the edit has touched, so that the list counts in the new text while observers
/// invalidate parts of it. What is hidden is not known before they have had their turn.
void LayoutManager::follow(const TextEdit& edit)
{
    // From here until estimatePending(), shape() refuses to work and invalidate() only queues, as
    // the touched stretch has no proper height yet.
    m_awaitsEdit = true;
    m_topBeforeEdit = topLine();
    if (!edit.changesCharacters)
        return dropShapes(edit.range);

    const TextRange old = edit.oldRange();
    // The top line moves with its text: from 500 it goes to 520 when 20 characters are inserted at
    // 100. If the edit reaches across its start, there is nothing to hold on to, and the scroll
    // offset stays.
    if (m_topBeforeEdit && old.start < m_topBeforeEdit->start) {
        if (old.end() <= m_topBeforeEdit->start)
            m_topBeforeEdit->start += edit.changeInLength;
        else
            m_topBeforeEdit.reset();
    }
    if (old.length == m_stretches.length()) {
        m_widestLine = 0;
        m_shapes.clear();
    }
    m_temporaryColors.replace(old, edit.range.length);
    // The character behind is included because deleting a break joins the next paragraph to this
    // one.
    const TextRange touched = stretchesAround(old);
    Stretches::Runs joined;
    if (const qsizetype length = touched.length + edit.changeInLength; length > 0)
        joined.append({.length = length});
    m_stretches.replace(touched, std::move(joined));
    m_pending.push_back(edit.range);
}

void LayoutManager::estimatePending()
{
    m_awaitsEdit = false;
    if (!m_pending.empty()) {
        for (const TextRange range : std::exchange(m_pending, {}))
            estimate(range);
        restore(m_topBeforeEdit);
    }
    changed(true);
}

void LayoutManager::invalidate(TextRange range)
{
    m_pending.push_back(range.clamped(m_storage.length()));
    if (!m_awaitsEdit) {
        m_topBeforeEdit = topLine();
        estimatePending();
    }
}

void LayoutManager::invalidateHidden(TextRange range)
{
    m_hiddenChanged = true;
    invalidate(range);
}

/// Those that hold `range` and the character behind it.
TextRange LayoutManager::stretchesAround(TextRange range) const
{
    const Place last = m_stretches.at(range.end());
    const Place first = m_stretches.at(std::min(range.start, m_stretches.length() - 1));
    return TextRange::between(first.start, last ? last.end() : m_stretches.length());
}

void LayoutManager::estimate(TextRange range)
{
    range = stretchesAround(range);
    qsizetype start = range.start, end = range.end();
    // Widened until both ends are boundaries, because a hidden break makes one line of the
    // paragraphs on both sides of it, which must be divided together.
    while (!isBoundary(start))
        start = m_stretches.at(start - 1).start;
    while (!isBoundary(end))
        end = m_stretches.at(end).end();
    range = TextRange::between(start, end);
    const double columns = wrapWidth() / m_spaceWidth;
    m_stretches.replace(range, StretchEstimator(m_storage, m_lineHeight, columns).divide(range, visibleRanges(range)));
}

/// Whether the stretches before and behind `offset`, where two have met until now, do not depend on each other.
bool LayoutManager::isBoundary(qsizetype offset) const
{
    if (offset == 0 || offset == m_storage.length())
        return true;
    // That character may be a hidden break, which would join both sides into one line.
    if (isHidden(offset - 1))
        return false;
    const TextRange paragraph = m_storage.paragraphRange(offset);
    // The cuts in a very long paragraph stay boundaries, so an edit in it divides only the
    // stretches nearby anew. A cut that has come to lie inside a character is given up.
    return paragraph.start == offset
        || (paragraph.length > StretchEstimator::longestParagraph && m_storage.characterRange(offset).start == offset);
}

std::optional<LayoutManager::TopLine> LayoutManager::topLine() const
{
    const double y = m_viewTop - m_settings.inset.height;
    const Place place = m_stretches.atHeight(y);
    if (y <= 0 || !place)
        return {};
    return TopLine{place.start, y - place.top, place->height};
}

void LayoutManager::restore(const std::optional<TopLine>& line)
{
    if (!line)
        return;
    const Place place = m_stretches.at(line->start);
    // If the stretch now begins elsewhere or has no height, its top goes to the top of the view.
    const double above = place && place->height > 0 && place.start == line->start ? line->above : 0;
    if (above > 0 && above >= place->height) // an estimate that is too low would leave the stretch above the view
        m_stretches.change(place, std::max(line->height, above + 1), 0);
    m_viewTop = m_settings.inset.height + place.top + above;
}

// Hidden text

bool LayoutManager::isHidden(qsizetype offset) const
{
    return m_delegate && !m_delegate->hiddenRanges({offset, 1}).empty();
}

std::vector<TextRange> LayoutManager::visibleRanges(TextRange range) const
{
    range = range.clamped(m_storage.length());
    std::vector<TextRange> visible;
    qsizetype start = range.start;
    if (m_delegate && range.length > 0) {
        // A hidden range may reach past either end: with 10 to 30 asked for, and 5 to 12 and 20 to
        // 35 hidden, only 12 to 20 is visible.
        for (const TextRange hidden : m_delegate->hiddenRanges(range)) {
            if (hidden.start > start)
                visible.push_back(TextRange::between(start, hidden.start));
            start = hidden.end();
        }
    }
    if (start < range.end())
        visible.push_back(TextRange::between(start, range.end()));
    return visible;
}

// Shapes

const ShapedText& LayoutManager::shape(const Place& place)
{
    require(!m_awaitsEdit, "A layout was asked for geometry before it had followed an edit");
    if (const auto known = m_shapes.find(place->value); known != m_shapes.end())
        return *known->second;
    // Done before the new shape is made, so that this one is not dropped itself. References from
    // earlier calls may end here.
    if (m_shapedUnits > cachedUnits)
        dropShapesOutOfSight();

    // Counts from 1, which leaves 0 for stretches that have no shape.
    const auto key = std::uint64_t(++m_shapedCount);
    const ShapedText& shaped = *(m_shapes[key] = std::make_unique<ShapedText>(makeShape(place.range())));
    m_shapedUnits += std::min(place->length, StretchEstimator::longestParagraph) + unitsOfEmptyShape;
    const double growth = shaped.height() - place->height;
    // A stretch wholly above the view pushes it along: guessed at 16 and shaped at 48, it moves
    // the offset by 32, and the text on the screen stays in place.
    if (m_settings.inset.height + place.bottom() <= m_viewTop)
        m_viewTop += growth;
    m_stretches.change(place, shaped.height(), key);
    const bool isWidest = !m_settings.wraps && shaped.widestLine() > m_widestLine;
    if (isWidest)
        m_widestLine = shaped.widestLine();
    if (growth != 0 || isWidest)
        changed(false);
    return shaped;
}

ShapedText LayoutManager::makeShape(TextRange range) const
{
    auto parts = visibleRanges(range);
    require(!parts.empty(), "Text was hidden without invalidating its layout");
    // Needs the parts in offsets of the storage, so it comes before the loop that makes them count
    // from the stretch's start.
    const StyledText text = styledText(parts);
    for (TextRange& part : parts)
        part.start -= range.start;

    const TextRange paragraphs = m_storage.paragraphRange(range);
    const TextDirection direction = text.paragraphs().front().style.direction;
    const ShapedText::Frame frame{
        .length = range.length,
        .left = m_settings.inset.width + padding,
        .lineHeight = m_lineHeight,
        .baseline = baseline(),
        .wraps = m_settings.wraps,
        .endsParagraph = range.end() == paragraphs.end(),
        .isRightToLeft
        = direction == TextDirection::natural ? text.text().isRightToLeft() : direction == TextDirection::rightToLeft,
    };
    const auto adjust = [&](LineFragment fragment) {
        fragment.range.start += range.start;
        fragment.paragraphs = paragraphs;
        return m_delegate ? m_delegate->adjustment(acrossContainer(fragment)) : LayoutDelegate::Adjustment{};
    };
    return {layoutText(text, {wrapWidth(), unlimited}), std::move(parts), frame, adjust};
}

StyledText LayoutManager::styledText(const std::vector<TextRange>& parts) const
{
    const Font& font = m_settings.font;
    const auto [direction, alignment] = m_storage.directions().at(parts.front().start).value_or(ParagraphDirection{});
    // The spacing fills the font's height and gap up to m_lineHeight: with 15.25 and 0, it is 0.75
    // of 16.
    const ParagraphStyle style{
        .alignment = alignment,
        .lineSpacing = m_lineHeight - font.lineHeight() - font.lineGap(),
        .tabInterval = m_settings.tabInterval,
        .direction = direction,
    };
    StyledText text;
    for (const TextRange part : parts) {
        forEachColor(part, [&](const std::optional<Color>& color, TextRange run) {
            text.append(
                {m_storage.text(run), {.font = font, .color = color.value_or(m_textColor).in(m_palette)}, style});
        });
    }
    return text;
}

/// Their heights stay.
void LayoutManager::dropShapes(TextRange range)
{
    if (range.length > cachedUnits)
        return m_shapes.clear();
    // The stretches keep their old keys; shape() no longer finds them and makes new shapes.
    for (Place place = m_stretches.at(range.start); place && place.start < range.end(); ++place)
        m_shapes.erase(place->value);
}

void LayoutManager::dropShapesOutOfSight()
{
    auto all = std::exchange(m_shapes, {});
    const double top = m_viewTop - m_settings.inset.height;
    // Moves back the shapes from the top of the view to 250 lines below it, which is 4000 points
    // at 16 a line. A key without a shape gives an empty node, and inserting that does nothing.
    for (Place place = m_stretches.atHeight(top); place && place.top < top + linesInSight * m_lineHeight; ++place)
        m_shapes.insert(all.extract(place->value));
    // Starts from zero although some shapes stay, or else, with much in sight, each new shape
    // could set off another drop.
    m_shapedUnits = 0;
}

// Colours

void LayoutManager::setAppearance(const QPalette& palette, const Color& textColor)
{
    m_palette = palette;
    m_textColor = textColor;
    // Colours are resolved when a shape is made, so the old ones hold those of the former palette.
    // Heights do not depend on them and stay.
    m_shapes.clear();
    changed(true);
}

void LayoutManager::setTemporaryColor(TextRange range, const std::optional<Color>& color)
{
    m_temporaryColors.set(range, color);
    temporaryColorsChanged(range.clamped(m_storage.length()));
}

void LayoutManager::setTemporaryColors(std::span<const ColorRun> runs)
{
    m_temporaryColors.assign({}, runs);
    temporaryColorsChanged({0, m_storage.length()});
}

void LayoutManager::temporaryColorsChanged(TextRange range)
{
    if (range.length == 0)
        return;
    // The shapes go before the notice is posted, so that a handler that asks for geometry or draws
    // gets the new colours.
    dropShapes(range);
    changed(true);
    NotificationCenter::standard().post({temporaryColorsName, this, {{"range", QVariant::fromValue(range)}}});
}

NotificationCenter::Token LayoutManager::observeTemporaryColors(std::function<void(TextRange)> handler) const
{
    const auto tell = [handler](const Notification& notice) { handler(notice.info["range"].value<TextRange>()); };
    return NotificationCenter::standard().observe(temporaryColorsName, tell, this);
}

void LayoutManager::forEachColor(
    TextRange range, const std::function<void(const std::optional<Color>&, TextRange)>& call) const
{
    // With a temporary colour on 5 to 8, and 0 to 10 asked for, the calls come for 0 to 5, 5 to 8
    // and 8 to 10, the outer two split further where stored colours change.
    m_temporaryColors.forEach(range, [&](const std::optional<Color>& temporary, TextRange run) {
        if (temporary)
            call(temporary, run);
        else
            m_storage.colors().forEach(run, call);
    });
}

}
