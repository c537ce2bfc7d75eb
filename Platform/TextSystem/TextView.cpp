/*
 * Lays out, paints and scrolls a text widget no larger than its visible part, and announces what
 * has changed. The vertical offset lives in the layout, which moves it as estimated heights above
 * become exact, so measuring text can scroll the view; several methods here therefore repeat until
 * the offset stays put. Public calls that change something hold an `Operation`, and when the
 * outermost one ends, `endOperation` pulls the scroll offset back into the document and tells the
 * differences from what observers last knew, one by one. Changes that the layout reports by itself
 * go through `settleSoon`, which does the same from the event loop.
 */
#include "TextSystem/TextView.h"

#include "TextSystem/AccessibleText.h"
#include "TextSystem/Editing/TextCommands.h"
#include "TextSystem/Editing/TextHistory.h"
#include "TextSystem/Editing/TextPointer.h"
#include "TextSystem/TextScrollView.h"
#include "TextSystem/TextViewAccessibility.h"
#include "Views/WidgetDrawing.h"

#include <QApplication>
#include <QPaintEvent>

// How a text view looks, scrolls and tells. Its edits are in Editing/ViewEditing.cpp.

namespace Platform {

namespace {

/// Estimated heights become exact in a pass or two; this only ends what would never settle.
constexpr int mostPasses = 8;
constexpr double caretWidth = 1;
/// So many blanks stay in sight beside the caret.
constexpr double caretMargin = 3;

void redrawRuler(const TextView& view)
{
    if (const TextScrollView* const scrollView = view.scrollView(); scrollView && scrollView->ruler())
        scrollView->ruler()->update();
}

// Used for both observing and posting, so the two agree: `resized`, the third enumerator, gives
// "TextViewNotice2".
QString nameOf(TextView::Notice notice)
{
    return "TextViewNotice" + QString::number(int(notice));
}

/// The start of a span of `size` that lies as near as can be to `start` and holds `low` to `high`, or at least `low`.
double shownFrom(double start, double size, double low, double high)
{
    // With start 100 and size 50, showing 160 to 170 gives max(100, 120) = 120. When the stretch
    // is longer than the span, `low` wins: 100 to 200 gives min(150, 100) = 100.
    return std::min(std::max(start, high - size), low);
}

}

// The layout is built on `*m_storage`, so the storage has to be declared, and thus made, before
// it.
TextView::TextView(QWidget* parent)
    : QWidget(parent)
    , m_storage(std::make_unique<TextStorage>())
    , m_layout(std::make_unique<LayoutManager>(*m_storage))
    , m_history(std::make_unique<TextHistory>(*this))
    , m_commands(std::make_unique<TextCommands>(*this))
    , m_pointer(std::make_unique<TextPointer>(*this))
    , m_input(*this, *this)
{
    installTextViewAccessibility();
    // Qt no longer clears the background before a paint, so `draw` must cover every pixel of the
    // rectangle it is given.
    setAttribute(Qt::WA_OpaquePaintEvent);
    setAttribute(Qt::WA_InputMethodEnabled);
    setInputMethodHints(Qt::ImhMultiLine);
    setFocusPolicy(Qt::StrongFocus);
    // Move events then come without a button held too, which the pointer's shape over an aid
    // depends on.
    setMouseTracking(true);
    setCursor(Qt::IBeamCursor);
    followStorage();
    m_layout->setAppearance(palette(), m_colors.text);
    m_layout->m_onChange = [this](bool needsDisplay) {
        if (needsDisplay)
            update();
        settleSoon();
    };
    followSize();
}

TextView::~TextView()
{
    // The count now stays above zero, so operations opened while the aids go end at 1 or more and
    // tell nothing.
    beginOperation(); // and never end it: nobody is told any more
    while (!m_aids.empty())
        removeAid(m_aids.back().get());
    // From here on `event` finds no pointer and hands everything to QWidget.
    m_pointer.reset();
}

TextScrollView* TextView::scrollView() const
{
    return dynamic_cast<TextScrollView*>(parentWidget());
}

// The look

void TextView::changeSettings(const std::function<void(LayoutManager::Settings&)>& change)
{
    LayoutManager::Settings settings = m_layout->settings();
    change(settings);
    // Opened before the comparison, so that its end looks for notices even if the settings are
    // equal. A change of height alone alters no setting here, yet has to be told as `resized`.
    const Operation operation(*this);
    if (settings == m_layout->settings())
        return;
    m_layout->setSettings(settings);
    redrawRuler(*this);
}

void TextView::setTextFont(const Font& font)
{
    changeSettings([&](auto& settings) { settings.font = font; });
}

void TextView::setWrapsLines(bool wraps)
{
    changeSettings([&](auto& settings) { settings.wraps = wraps; });
}

void TextView::setTabInterval(double points)
{
    // An interval below one point, zero and negative ones included, becomes 1.
    changeSettings([&](auto& settings) { settings.tabInterval = std::max(points, 1.0); });
}

void TextView::setInset(CGSize inset)
{
    changeSettings([&](auto& settings) { settings.inset = inset; });
}

void TextView::followSize()
{
    changeSettings([&](auto& settings) { settings.viewWidth = width(); });
}

void TextView::setColors(const Colors& colors)
{
    // `std::exchange` stores the new colours and returns the old ones. Only the text colour
    // concerns the layout; the others are read at each paint.
    if (std::exchange(m_colors, colors).text != colors.text)
        m_layout->setAppearance(palette(), colors.text);
    redrawRuler(*this);
    // The caret's colour may have turned clear or visible, which stops or starts its blinking.
    restartBlink();
    update();
}

// What shows

CGSize TextView::documentSize() const
{
    const CGSize size = m_layout->documentSize();
    return {std::max<double>(size.width, width()), std::max<double>(size.height, height())};
}

double TextView::greatestScrollY() const
{
    // Never negative, since `documentSize` is at least as high as the widget.
    return documentSize().height - height();
}

void TextView::setScrollOffset(CGPoint offset)
{
    // The sum is NaN as soon as one coordinate is, and a NaN would slip through the comparisons
    // that limit the offset.
    if (offset == scrollOffset() || std::isnan(offset.x + offset.y))
        return;
    const Operation operation(*this);
    // Who asks for the end means the real one, wherever the estimates have put it.
    const bool wantsEnd = offset.y > 0 && offset.y != m_layout->m_viewTop && offset.y >= greatestScrollY();
    m_scrollX = offset.x;
    // Only the lower bound is applied here; `keepWithinDocument` sees to the upper one and to both
    // sides of `m_scrollX`.
    m_layout->m_viewTop = std::max(offset.y, 0.0);
    if (wantsEnd)
        scrollToEnd();
    keepWithinDocument();
    settleSoon();
    update();
}

void TextView::scrollToEnd()
{
    // Laying out the end makes its heights exact, which may move the end itself. In a view 300
    // high, a document of 1000 puts the top at 700; if shaping makes it 1040, the next pass goes
    // to 740. The first pass runs in any case, as the top may already equal an estimated end.
    for (int pass = 0; pass < mostPasses && (pass == 0 || m_layout->m_viewTop != greatestScrollY()); ++pass) {
        m_layout->m_viewTop = greatestScrollY();
        m_layout->fragments(visibleRect());
    }
    m_layout->m_viewTop = greatestScrollY();
}

void TextView::keepWithinDocument()
{
    // Laying out what shows may lengthen the document enough for the offset to be valid after all;
    // only if it is still too great does the view go to the end.
    if (m_layout->m_viewTop > greatestScrollY())
        m_layout->fragments(visibleRect()); // an estimate may just be too low
    if (m_layout->m_viewTop > greatestScrollY())
        scrollToEnd();
    // `std::clamp` needs ordered bounds, which holds because the document is at least as wide as
    // the widget.
    m_scrollX = std::clamp(m_scrollX, 0.0, documentSize().width - width());
}

void TextView::scrollBy(double dx, double dy)
{
    const Operation operation(*this);
    // Shaping what is to come in from above moves the offset with the text.
    for (int pass = 0; dy < 0 && -dy <= 2 * height() && pass < mostPasses; ++pass) {
        // With the top at 1000 and `dy` at -50, the band from 950 to 1000 is laid out. If that
        // moves the top to 1012, the band from 962 to 1012 is next; once the top stays, the scroll
        // goes to 962. Jumps of more than two view heights skip this, so that they need not shape
        // all they pass.
        const double top = m_layout->m_viewTop;
        m_layout->fragments(CGRect{0, top + dy, 0, -dy});
        if (m_layout->m_viewTop == top)
            break;
    }
    setScrollOffset(scrollOffset() + CGPoint{dx, dy});
}

void TextView::scrollToVisible(const CGRect& rect)
{
    const CGRect shown = visibleRect();
    setScrollOffset({shownFrom(shown.minX(), shown.width(), rect.minX(), rect.maxX()),
        shownFrom(shown.minY(), shown.height(), rect.minY(), rect.maxY())});
}

void TextView::scrollToCaret()
{
    // Keeps the passes below from telling intermediate offsets; observers hear of the final one.
    const Operation operation(*this);
    const auto target = [this] {
        // The negative insets widen the rectangle. At the first line or the end of the text it
        // also takes in the vertical margin, so that the view scrolls all the way to the
        // document's edge.
        const CGRect caret = m_layout->caretRect(m_caret);
        const bool isAtAnEnd = caret.minY() <= inset().height || m_caret == m_storage->length();
        return caret.inset(-caretMargin * m_layout->spaceWidth(), isAtAnEnd ? -inset().height : 0);
    };
    // Each scroll may bring in lines with estimated heights, whose layout moves the caret again.
    // It is done when a pass leaves the offset as it was.
    for (int pass = 0; pass < mostPasses; ++pass) {
        layoutVisibleText();
        const CGRect rect = target();
        const CGPoint before = scrollOffset();
        scrollToVisible(rect);
        if (scrollOffset() == before)
            break;
    }
}

void TextView::layoutVisibleText()
{
    const Operation operation(*this);
    // The width comes first, because wrapping and so the heights depend on it.
    followSize();
    m_layout->fragments(visibleRect());
}

CGPoint TextView::drawingOffset() const
{
    const double scale = devicePixelRatioF();
    return {std::round(m_scrollX * scale) / scale, std::round(m_layout->m_viewTop * scale) / scale};
}

CGRect TextView::toWidget(const CGRect& rect) const
{
    return {rect.origin - drawingOffset(), rect.size};
}

CGPoint TextView::toDocument(CGPoint point) const
{
    return point + drawingOffset();
}

void TextView::redraw(const CGRect& rect)
{
    // Rounded outwards to whole pixels, so that partly covered edges are repainted too.
    if (const CGRect part = toWidget(rect.intersected(visibleRect())); !part.isEmpty())
        update(QRectF(part).toAlignedRect());
}

// Aids

TextAid& TextView::keepAid(std::shared_ptr<TextAid> aid)
{
    update();
    // Keeps the list sorted by level, with a new aid above its equals: among levels 0, 1, 1, 2
    // another 1 goes in before the 2.
    const auto place = std::ranges::upper_bound(m_aids, aid->level(), {}, &TextAid::level);
    return **m_aids.insert(place, std::move(aid));
}

void TextView::removeAid(const TextAid* aid)
{
    // Compares addresses only, so null or an aid that is not in the list ends here without effect.
    const auto found = std::ranges::find(m_aids, aid, &std::shared_ptr<TextAid>::get);
    if (found == m_aids.end())
        return;
    const auto last = std::move(*found); // it goes when the list is in order again
    m_aids.erase(found);
    update();
}

void TextView::updatePointerShape()
{
    Qt::CursorShape shape = Qt::IBeamCursor;
    // The list runs from lowest to topmost, so the highest aid that asks for a shape has the last
    // word.
    for (const auto& aid : m_aids)
        shape = aid->pointerShape().value_or(shape);
    if (cursor().shape() != shape)
        setCursor(shape);
}

// Notices

NotificationCenter::Token TextView::observe(Notice notice, std::function<void()> handler) const
{
    return NotificationCenter::standard().observe(
        nameOf(notice), [handler](auto&) { handler(); }, this);
}

/// Before the next frame: what is told may move the ruler and the scroll bars.
void TextView::settleSoon()
{
    // However many changes come in one turn, a single call is queued. The flag is cleared before
    // the work starts, so that a change during it can queue another.
    if (std::exchange(m_willSettle, true))
        return;
    const auto settle = [this] {
        m_willSettle = false;
        const Operation operation(*this);
        if (isVisible())
            layoutVisibleText();
    };
    // With the view as its context, Qt drops the queued call if the view is destroyed first.
    QMetaObject::invokeMethod(this, settle, Qt::QueuedConnection);
}

void TextView::endOperation()
{
    const QPointer alive(this);
    // Only the outermost operation tells. The count stays at 1 meanwhile, so an operation that a
    // handler opens ends silently and this loop picks up its changes. Each round starts again from
    // the first kind of notice and from a valid offset.
    while (m_openOperations == 1) {
        keepWithinDocument();
        const auto notice = takeNotice();
        if (!notice)
            break;
        tell(*notice);
        // A handler may have deleted the view, after which no member may be touched.
        if (!alive)
            return;
    }
    --m_openOperations;
}

/// Unless an operation is open, whose end comes soon enough.
void TextView::holdNoticesUntilNextTurn()
{
    if (m_openOperations > 0)
        return;
    // Left open on purpose: the queued `endOperation` is its counterpart, and the two must stay
    // paired.
    beginOperation();
    QMetaObject::invokeMethod(this, &TextView::endOperation, Qt::QueuedConnection);
}

std::optional<TextView::Notice> TextView::takeNotice()
{
    // Compares with what was last told and records the new value at once, so each difference is
    // reported once. Scrolling from 0 to 50 and back within one operation tells nothing. The order
    // of the checks below is the order of the notices.
    const auto differs = [](auto& told, const auto& now) { return std::exchange(told, now) != now; };
    // `hadSelection` has to be read first, since `differs` overwrites the old selection.
    if (const bool hadSelection = m_told.selection.length > 0; differs(m_told.selection, selection())) {
        AccessibleText::tellSelection(*this, selection(), m_caret, hadSelection);
        return Notice::selectionChanged;
    }
    if (std::exchange(m_layout->m_hiddenChanged, false))
        return Notice::hiddenRangesChanged;
    if (differs(m_told.size, size()))
        return Notice::resized;
    if (differs(m_told.documentSize, documentSize()))
        return Notice::documentSizeChanged;
    if (differs(m_told.scrollOffset, scrollOffset()))
        return Notice::scrolled;
    if (std::exchange(m_textChanged, false))
        return Notice::textChanged;
    return {};
}

void TextView::tell(Notice notice)
{
    if (notice == Notice::scrolled)
        update();
    m_input.update();
    if (notice == Notice::selectionChanged) {
        restartBlink();
        if (m_delegate)
            m_delegate->selectionChanged(*this);
    }
    NotificationCenter::standard().post({nameOf(notice), this});
}

// Events

bool TextView::event(QEvent* event)
{
    if (!m_pointer) // the view is being made, or taken apart
        return QWidget::event(event);
    if (isEnabled() && m_pointer->handle(*event))
        return true;
    switch (event->type()) {
    case QEvent::ShortcutOverride: {
        const auto& key = static_cast<QKeyEvent&>(*event);
        // Accepting the override makes Qt deliver the key as an ordinary key press instead of
        // triggering a shortcut with the same keys.
        if (!(key.modifiers() & Qt::AltModifier) && m_commands->commandFor(key)) // Alt is the menu bar's
            event->accept();
        break;
    }
    case QEvent::Resize:
        layoutVisibleText();
        break;
    case QEvent::PaletteChange:
        m_layout->setAppearance(palette(), m_colors.text);
        for (const auto& aid : aids())
            aid->appearanceChanged();
        break;
    case QEvent::Show:
    case QEvent::Hide:
        restartBlink();
        for (const auto& aid : aids())
            aid->windowChanged();
        break;
    case QEvent::FocusAboutToChange:
    case QEvent::FocusOut:
        m_input.commit();
        [[fallthrough]];
    case QEvent::FocusIn:
        restartBlink();
        // The whole view, not just the caret, since the selection is paler without focus.
        update();
        break;
    default:
        break;
    }
    return QWidget::event(event);
}

/// Tab is typed; Shift+Tab leaves the view.
bool TextView::focusNextPrevChild(bool next)
{
    // Refusing to move the focus lets QWidget pass Tab on as a key press. In a view that is not
    // editable, Tab moves on as usual.
    return !(next && m_isEditable) && QWidget::focusNextPrevChild(next);
}

// Painting

void TextView::paintEvent(QPaintEvent* event)
{
    // Must come before the offset is read, because exact heights can move it.
    m_layout->fragments(visibleRect());
    const QRect dirty = event->rect();
    const CGPoint offset = drawingOffset();
    beginOperation(); // what an aid changes is told after the frame
    drawOnWidget(*this, *event, [&](CGContext& context) {
        context.translate(-offset.x, -offset.y);
        draw(context, CGRect(dirty.x(), dirty.y(), dirty.width(), dirty.height()).offset(offset.x, offset.y));
    });
    // A plain decrement in place of `endOperation`, which would run observers in the middle of
    // painting.
    --m_openOperations;
}

void TextView::draw(CGContext& context, const CGRect& rect)
{
    // Each aid draws between a save and a restore, so its clip, colours and transforms do not
    // reach the next.
    const auto drawAids = [&](void (TextAid::*draw)(CGContext&, const CGRect&), const CGRect& part) {
        for (const auto& aid : aids()) {
            context.save();
            if (part != rect)
                context.clip(part);
            (*aid.*draw)(context, part);
            context.restore();
        }
    };
    const CGColor background = m_colors.background.in(palette());
    // A translucent background needs something opaque beneath it, as Qt has not cleared the
    // widget.
    if (background.alpha < 1) {
        context.setFill(Color(QPalette::Window).in(palette()));
        context.fill(rect);
    }
    context.setFill(background);
    context.fill(rect);

    const CGRect container = m_layout->containerRect();
    // Cut to the container's width but not its height, so aids behind the text stay out of the
    // side margins.
    if (const CGRect part = rect.intersected({container.minX(), rect.minY(), container.width(), rect.height()});
        !part.isEmpty())
        drawAids(&TextAid::drawBehind, part);
    drawSelection(context, rect);
    m_layout->draw(context, rect);
    if (m_marked) {
        context.setFill(m_colors.text.in(palette()));
        for (const CGRect& box : m_layout->boxes(m_marked->range.intersected(m_layout->rangeIn(rect))))
            context.fill(CGRect{box.minX(), box.maxY() - 1, box.width(), 1});
    }
    if (showsCaret() && m_isCaretOn && isCaretInSight()) {
        context.setFill(m_colors.caret.in(palette()));
        context.fill(caretRectAt(m_caret));
    }
    drawAids(&TextAid::draw, rect);
}

void TextView::drawSelection(CGContext& context, const CGRect& rect)
{
    const CGColor color = m_colors.selection.in(palette());
    // Without focus the selection has half its opacity: 0.32 becomes 0.16.
    context.setFill(hasFocus() ? color : color.withAlpha(color.alpha / 2));
    const double scale = devicePixelRatioF();
    // Edges on whole device pixels let neighbouring translucent boxes meet without a seam or a
    // darker overlap.
    const auto snapped = [scale](double x) { return std::round(x * scale) / scale; };
    const auto fill = [&](double left, double right, const CGRect& line) {
        context.fill(CGRect::between({snapped(left), line.minY()}, {snapped(right), line.maxY()}));
    };
    for (const LineFragment& line :
        m_layout->fragments(selection().intersected(m_layout->rangeIn(visibleRect().intersected(rect))))) {
        for (const CGRect& box : m_layout->boxes(line.range.intersected(selection())))
            fill(box.minX(), box.maxX(), box);
        // A selected break looks like a blank.
        if (selection().end() >= line.range.end() && isParagraphBreak(m_storage->at(line.range.end() - 1))) {
            // The blank goes where the line ends in reading direction. With a blank 4 wide, a
            // left-to-right line ending at 200 gets 200 to 204, and a right-to-left one whose left
            // edge is 100 gets 96 to 100.
            const double left
                = line.isRightToLeft ? line.usedRect.minX() - m_layout->spaceWidth() : line.usedRect.maxX();
            fill(left, left + m_layout->spaceWidth(), line.usedRect);
        }
    }
}

// The caret

bool TextView::showsCaret() const
{
    return hasFocus() && isVisible() && m_anchor == m_caret && m_colors.caret.in(palette()).alpha > 0;
}

bool TextView::isCaretInSight() const
{
    const TextRange shown = m_layout->rangeIn(visibleRect());
    // Both ends count, as a caret may stand behind the last character that shows.
    return shown.start <= m_caret && m_caret <= shown.end();
}

CGRect TextView::caretRectAt(qsizetype offset) const
{
    const CGRect place = m_layout->caretRect(offset);
    // Blanks hang over the edges of a wrapped text.
    const double x = std::clamp(std::round(place.minX()), 0.0, documentSize().width - caretWidth);
    return {x, place.minY(), caretWidth, place.height()};
}

void TextView::restartBlink()
{
    // Starts with the caret on, so that it is visible right after it has moved.
    m_isCaretOn = true;
    blinkLater();
}

void TextView::blinkLater()
{
    // Qt gives the time of a full cycle in milliseconds, so 1000 makes half a second on and half a
    // second off. Zero means no blinking, and the caret stays on.
    const double phase = QApplication::cursorFlashTime() / 2000.0;
    if (!showsCaret() || phase <= 0)
        return m_blink.cancel();
    m_blink = after(phase, [this] {
        m_isCaretOn = !m_isCaretOn;
        // The state flips out of sight as well, but the caret's place is asked for only in sight,
        // as measuring lines above could move the document.
        if (isCaretInSight())
            redraw(caretRectAt(m_caret));
        blinkLater();
    });
}

}
