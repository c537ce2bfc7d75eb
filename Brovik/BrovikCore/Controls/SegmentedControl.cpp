/*
 * Draws a row of radio buttons as one rounded track with the chosen button filled in. The button
 * group uses positions in the label list as ids, so titles, buttons and the selection share one
 * index. A click toggles buttons in the group, whose signal is passed on to `onChoose`; the
 * program's own selection goes through the same group with its signals blocked.
 */
#include "BrovikCore/Controls/SegmentedControl.h"

#include "BrovikCore/Controls/ControlLooks.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "Views/PlainText.h"

#include <QHBoxLayout>
#include <QPainter>
#include <QRadioButton>

namespace BrovikKit::Native {

namespace {

constexpr double cornerRadius = 6;
// Added to the measured title: one 40 wide with a line spacing of 16 makes a segment of 64 by 26.
constexpr QSize roomAroundTitle{24, 10};

/// To keys and readers it is a radio button.
class Segment final : public QRadioButton {
public:
    QSize sizeHint() const override
    {
        return QSize(fontMetrics().size(Qt::TextShowMnemonic, text()).width(), fontMetrics().lineSpacing())
            + roomAroundTitle;
    }
    QSize minimumSizeHint() const override { return sizeHint(); }

private:
    // The whole segment takes clicks, not just the places where the style would put a radio
    // button's mark and title.
    bool hitButton(const QPoint& place) const override { return rect().contains(place); }

    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        prepare(painter, *this);
        // The fill lies 2 inside the edges, hence its radius of 6 - 2 = 4.
        if (isChecked() || isDown())
            fillRounded(painter, QRectF(rect()).adjusted(2, 2, -2, -2), cornerRadius - 2,
                (isChecked() ? Colors::controlAccent() : Colors::systemFill()).in(palette()));
        painter.setPen(
            palette().color(QPalette::Active, isChecked() ? QPalette::HighlightedText : QPalette::WindowText));
        painter.drawText(rect(), Qt::AlignCenter | Qt::TextShowMnemonic, text());
        drawFocusRing(painter, *this, rect(), cornerRadius - 1);
    }
};

}

SegmentedControl::SegmentedControl(const QStringList& labels, QWidget* parent)
    : QWidget(parent)
{
    auto* const row = new QHBoxLayout(this);
    row->setContentsMargins({});
    row->setSpacing(0);
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    // Choosing another segment toggles two buttons, the old one off and the new one on. Without
    // the test for `isChosen`, `onChoose` would run for both.
    connect(&m_segments, &QButtonGroup::idToggled, this, [this](int index, bool isChosen) {
        if (isChosen && onChoose)
            onChoose(index);
    });
    setLabels(labels);
}

void SegmentedControl::setLabels(const QStringList& labels)
{
    // `segmentCount()` still counts the old labels here, so the new ones must be stored after this
    // loop. Going from three labels to one removes buttons 1 and 2.
    for (int i = int(labels.size()); i < segmentCount(); ++i) {
        QAbstractButton* const old = m_segments.button(i);
        m_segments.removeButton(old);
        old->hide();
        old->deleteLater(); // a click on it may be the caller
    }
    m_labels = labels;
    for (int i = 0; i < segmentCount(); ++i) {
        if (!segment(i)) {
            m_segments.addButton(new Segment, i);
            layout()->addWidget(segment(i));
        }
        m_segments.button(i)->setText(Platform::plainTitle(labels[i]));
    }
}

std::optional<QString> SegmentedControl::segmentLabel(int index) const
{
    return segment(index) ? std::optional(m_labels[index]) : std::nullopt;
}

QWidget* SegmentedControl::segment(int index) const
{
    return m_segments.button(index);
}

bool SegmentedControl::isSegmentEnabled(int index) const
{
    // Asks about the segment itself: it can be enabled while the whole control is disabled.
    return segment(index) && segment(index)->isEnabledTo(this);
}

void SegmentedControl::setSegmentEnabled(bool enabled, int index)
{
    if (segment(index))
        segment(index)->setEnabled(enabled);
}

void SegmentedControl::setSelectedSegment(int index)
{
    const QSignalBlocker notByAPerson(m_segments);
    if (segment(index))
        return m_segments.button(index)->setChecked(true);
    m_segments.setExclusive(false); // else one has to stay
    for (QAbstractButton* const button : m_segments.buttons()) {
        button->setChecked(false);
        button->setFocusPolicy(Qt::StrongFocus); // Tab has passed over all but the chosen one
    }
    m_segments.setExclusive(true);
}

void SegmentedControl::setFontSize(double size)
{
    setFont(Fonts::forControls(size));
}

void SegmentedControl::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    prepare(painter, *this);
    fillRounded(painter, rect(), cornerRadius, Colors::systemFill().in(palette()));
}

}
