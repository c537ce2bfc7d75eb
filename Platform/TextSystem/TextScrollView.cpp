/*
 * Lays out a ruler, a text view and two scroll bars, and keeps the bars and the text at the same
 * offset. Changes of size, document or ruler end in `tile`, which places the parts, measures the
 * document, shows or hides bars until they fit it, and then sets their values from the view. A bar
 * that the user moves scrolls the view, whose notice leads back to the bars; a flag keeps that
 * from going round in a circle.
 */
#include "TextSystem/TextScrollView.h"

#include <QCoreApplication>
#include <QScopedValueRollback>
#include <QScrollBar>
#include <QStyleOptionSlider>
#include <QWheelEvent>

namespace Platform {

namespace {

/// Is drawn anew only when it looks different. In a long text most steps leave its knob on the same pixel, and a style
/// may take as long over a bar as the view over its text.
class CalmScrollBar final : public QScrollBar {
public:
    using QScrollBar::QScrollBar;

private:
    void sliderChange(SliderChange change) override
    {
        // Only painting updates `m_drawn`, so small steps add up: the look is compared with what
        // is on the screen, not with the step before.
        if (look() != m_drawn)
            QScrollBar::sliderChange(change);
    }
    void paintEvent(QPaintEvent* event) override
    {
        // A partial paint in a new look leaves the rest of the bar in the old one. The record is
        // then emptied, so that the next change repaints the whole bar.
        if (event->rect() == rect())
            m_drawn = look();
        else if (look() != m_drawn)
            m_drawn = {};
        QScrollBar::paintEvent(event);
    }

    /// The knob, and whether the arrows have somewhere to go.
    using Look = std::tuple<QRect, bool, bool>;
    Look look() const
    {
        QStyleOptionSlider option;
        initStyleOption(&option);
        return {style()->subControlRect(QStyle::CC_ScrollBar, &option, QStyle::SC_ScrollBarSlider, this),
            value() > minimum(), value() < maximum()};
    }

    Look m_drawn;
};

}

TextScrollView::TextScrollView(TextView* view, QWidget* parent)
    : QWidget(parent)
    , m_view(view)
    , m_vertical(new CalmScrollBar(Qt::Vertical, this))
    , m_horizontal(new CalmScrollBar(Qt::Horizontal, this))
{
    view->setParent(this);
    setFocusProxy(view);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    // Offsets grow to the right, even where the interface runs from right to left.
    m_horizontal->setLayoutDirection(Qt::LeftToRight);

    using enum TextView::Notice;
    for (const auto notice : {hiddenRangesChanged, resized, documentSizeChanged, scrolled}) {
        m_observations.push_back(view->observe(notice, [this] {
            tile();
            if (m_ruler)
                m_ruler->update();
        }));
    }
    // The bar holds whole pixels. Without the flag, an offset of 10.4 would set the bar to 10, and
    // that would scroll the text by -0.4.
    connect(m_vertical, &QScrollBar::valueChanged, this, [this](int y) {
        if (!m_isUpdatingBars)
            m_view->scrollBy(0, y - m_view->scrollOffset().y);
    });
    connect(m_horizontal, &QScrollBar::valueChanged, this, [this](int x) {
        if (!m_isUpdatingBars)
            m_view->scrollBy(x - m_view->scrollOffset().x, 0);
    });
    tile();
}

void TextScrollView::setRuler(QWidget* ruler)
{
    if (ruler == m_ruler)
        return;
    // The check above keeps a ruler that is set a second time from being deleted here.
    delete m_ruler;
    m_ruler = ruler;
    if (ruler)
        ruler->setParent(this);
    tile();
}

void TextScrollView::setRulerThickness(double thickness)
{
    m_rulerThickness = thickness;
    tile();
}

void TextScrollView::setShowsRuler(bool shows)
{
    m_showsRuler = shows;
    tile();
}

void TextScrollView::setFrameSize(QSize size)
{
    resize(size);
    // Qt holds back the resize event of a hidden widget until it is shown.
    tile();
}

void TextScrollView::resizeEvent(QResizeEvent*)
{
    tile();
}

void TextScrollView::wheelEvent(QWheelEvent* event)
{
    // A wheel event that the ruler leaves alone arrives here. Its position has to be given in the
    // view's coordinates.
    QWheelEvent copy(m_view->mapFromParent(event->position()), event->globalPosition(), event->pixelDelta(),
        event->angleDelta(), event->buttons(), event->modifiers(), event->phase(), event->inverted(), event->source(),
        event->pointingDevice());
    QCoreApplication::sendEvent(m_view, &copy);
}

/// A bar takes room from the text, which may then need the other one.
void TextScrollView::tile()
{
    const TextView::Operation operation(*m_view); // its notices come back here afterwards
    constexpr int mostPasses = 3;
    // The first pass may find a vertical bar missing, the second a horizontal one because the view
    // became narrower, and the third places both. The last pass stops before it touches the bars,
    // so that those which show match the places just given, even if the needs still alternate.
    for (int pass = 0; pass < mostPasses; ++pass) {
        const bool hasVertical = !m_vertical->isHidden(), hasHorizontal = !m_horizontal->isHidden();
        placeParts(hasVertical, hasHorizontal);
        const CGSize document = m_view->documentSize();
        const bool needsVertical = document.height > m_view->height(),
                   needsHorizontal = document.width > m_view->width();
        if ((needsVertical == hasVertical && needsHorizontal == hasHorizontal) || pass + 1 == mostPasses)
            break;
        m_vertical->setHidden(!needsVertical);
        m_horizontal->setHidden(!needsHorizontal);
    }
    updateBars();
}

void TextScrollView::placeParts(bool hasVertical, bool hasHorizontal)
{
    const int left = m_ruler && m_showsRuler ? int(std::ceil(m_rulerThickness)) : 0;
    // With a width of 300, a bar of 15 and a ruler of 30, the view reaches from 30 to 285. The
    // lower limits keep the view's size from going negative in a tiny widget.
    const int right = std::max(width() - (hasVertical ? m_vertical->sizeHint().width() : 0), left);
    const int bottom = std::max(height() - (hasHorizontal ? m_horizontal->sizeHint().height() : 0), 0);
    m_vertical->setGeometry(right, 0, width() - right, bottom);
    m_horizontal->setGeometry(0, bottom, right, height() - bottom);
    if (m_ruler) {
        m_ruler->setGeometry(0, 0, left, bottom);
        m_ruler->setHidden(!m_showsRuler);
    }
    // An unchanged frame costs no layout here, which matters because each scroll notice comes
    // through this function.
    if (const QRect frame(left, 0, right - left, bottom); frame != m_view->geometry()) {
        m_view->setGeometry(frame);
        m_view->layoutVisibleText(); // a hidden widget hears of no new size
    }
}

void TextScrollView::updateBars()
{
    const QScopedValueRollback updating(m_isUpdatingBars, true);
    const auto set = [&](QScrollBar& bar, double document, int shown, double offset) {
        // A document 1000.4 high in a view of 300 gives a maximum of 701. The cap comes before the
        // cast, since converting a double too large for an int is undefined.
        bar.setRange(0, int(std::min<double>(std::ceil(document - shown), std::numeric_limits<int>::max())));
        bar.setPageStep(shown);
        bar.setSingleStep(int(m_view->layoutManager().lineHeight()));
        // Comes after the range, because Qt cuts a value to the range that is set at the time.
        bar.setValue(int(std::min<double>(std::round(offset), bar.maximum())));
    };
    set(*m_vertical, m_view->documentSize().height, m_view->height(), m_view->scrollOffset().y);
    set(*m_horizontal, m_view->documentSize().width, m_view->width(), m_view->scrollOffset().x);
}

}
