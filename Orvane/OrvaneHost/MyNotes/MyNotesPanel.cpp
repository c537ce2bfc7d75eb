/*
 * Builds the sheet of paper from a header with buttons, the text editor and a status line, and
 * paints its ground. The session drives it: a change there runs refresh, which renews both lines
 * of text and loads the editor's page if the revision has moved on. A hidden panel leaves the page
 * alone and catches up when it is shown. The paper with its shadow is drawn once for a size in
 * pixels and then reused.
 */
#include "OrvaneHost/MyNotes/MyNotesPanel.h"

#include "Graphics/CGContext.h"
#include "OrvaneHost/MyNotes/MyNotesExport.h"
#include "Views/PlainText.h"
#include "Views/Symbol.h"

#include <QBoxLayout>
#include <QMenu>
#include <QPainter>
#include <QScrollBar>
#include <QToolButton>

namespace Orvane {

namespace {

constexpr CGColor paper = CGColor::rgb(0.96, 0.95, 0.91);
constexpr CGColor ink = CGColor::rgb(0.08, 0.09, 0.12);
constexpr double cornerRadius = 14;
// The widget is larger than the paper by this much on all sides. setPaper, the margins of the rows
// and paintEvent must agree on it.
constexpr int shadowReach = 20;

const char slimScrollBar[] = R"(
    QScrollBar { width: 9px; background: #f5f2e8; }
    QScrollBar::handle { min-height: 30px; margin: 2px; border-radius: 2px; background: #bebcb7; }
    QScrollBar::add-line, QScrollBar::sub-line { height: 0; }
)";

/// The panel's font in another size.
QFont sized(int pixels, QFont::Weight weight = QFont::Normal)
{
    // A default font sets no attribute itself, so the family still comes from the panel.
    QFont font;
    font.setPixelSize(pixels);
    font.setWeight(weight);
    return font;
}

/// A line of text that is cut short where it finds no room.
class Line final : public QLabel {
public:
    Line(const char* name, int size, double darkness, Qt::TextElideMode cut)
        : m_cut(cut)
    {
        setObjectName(name);
        setFont(sized(size));
        QPalette colors;
        colors.setColor(QPalette::WindowText, paper.mixed(ink, darkness).toQColor());
        setPalette(colors);
    }

private:
    // A label would ask for the width of its text; with 0, a long title cannot widen the panel.
    QSize minimumSizeHint() const override { return {0, sizeHint().height()}; }
    void paintEvent(QPaintEvent*) override
    {
        // Cut anew at each painting for the present width, while text() keeps the whole.
        const QString shown = fontMetrics().elidedText(text(), m_cut, width());
        QPainter(this).drawText(rect(), Qt::AlignVCenter | Qt::TextSingleLine, shown);
    }

    Qt::TextElideMode m_cut;
};

QToolButton* makeButton(const char* name, const char* help, const char* symbol = "")
{
    auto* const button = new QToolButton;
    button->setObjectName(name);
    button->setToolTip(help);
    button->setAccessibleName(help);
    button->setAutoRaise(true);
    button->setIcon(Platform::symbolIcon(symbol, ink));
    button->setIconSize({20, 20});
    return button;
}

QWidget* makeDivider()
{
    auto* const divider = new QWidget;
    divider->setFixedHeight(1);
    divider->setPalette(paper.mixed(ink, 0.2).toQColor());
    // A plain child widget leaves its background unpainted, so the colour would not show without
    // this.
    divider->setAutoFillBackground(true);
    return divider;
}

}

MyNotesPanel::MyNotesPanel(MyNotesSession& notes, std::function<void()> close, QWidget* parent)
    : QWidget(parent)
    , m_notes(notes)
    , m_slide(new Line("my-notes-slide", 11, 0.65, Qt::ElideRight))
    , m_status(new Line("my-notes-status", 11, 0.55, Qt::ElideMiddle))
    , m_editor(new MyNotesTextEditor(notes))
{
    setObjectName("my-notes-panel");
    setAccessibleName("My notes");
    // A click that no part of the panel handles would otherwise travel on to the parent widget.
    setAttribute(Qt::WA_NoMousePropagation);
    // Qt's order is window text, button, light, dark, mid, text, bright text, base, window.
    // Setting them all keeps ink on paper under a dark desktop theme too.
    setPalette(QPalette(ink.toQColor(), paper.toQColor(), Qt::white, Qt::darkGray, Qt::gray, ink.toQColor(),
        paper.toQColor(), paper.toQColor(), paper.toQColor()));
    setFont(QFont("Inter"));

    QFont writing = sized(16);
    writing.setFamily("Nimbus Sans"); // as in the PDF; Inter would turn a typed "->" into an arrow
    m_editor->setFont(writing);
    m_editor->setObjectName("my-notes-text");
    m_editor->setAccessibleName("My notes");
    m_editor->setFrameShape(QFrame::NoFrame);
    m_editor->document()->setDocumentMargin(12);
    m_editor->verticalScrollBar()->setStyleSheet(slimScrollBar);

    auto* const rows = new QVBoxLayout(this);
    constexpr int edge = shadowReach + 1; // the outline stays visible
    rows->setContentsMargins(edge, edge, edge, edge);
    rows->setSpacing(0);
    // Opaque parts within the round corners: the slides below can move without painting them again.
    const auto addInset = [rows](QWidget* part, int margin) {
        part->setAutoFillBackground(true);
        auto* const row = new QHBoxLayout;
        row->setContentsMargins(12, margin, 12, margin);
        row->addWidget(part);
        rows->addLayout(row);
    };
    addInset(makeHeader(std::move(close)), 8);
    rows->addWidget(makeDivider());
    // Takes all the spare height. It can go without an inset, as the rows above and below keep it
    // away from the round corners.
    rows->addWidget(m_editor, 1);
    rows->addWidget(makeDivider());
    addInset(m_status, 6);

    // Comes last because refresh uses the labels and the editor.
    m_observation = m_notes.observe([this] { refresh(); });
}

QWidget* MyNotesPanel::makeHeader(std::function<void()> close)
{
    auto* const header = new QWidget;
    auto* const row = new QHBoxLayout(header);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(10);
    auto* const title = new QLabel("My notes");
    title->setFont(sized(14, QFont::DemiBold));
    auto* const words = new QVBoxLayout;
    words->setSpacing(1);
    words->addWidget(title);
    // Made without a parent, like the editor and the status line; the layout gives it one, which
    // then deletes it.
    words->addWidget(m_slide);
    row->addLayout(words, 1);

    auto* const share = makeButton("my-notes-share", "Share my notes as a PDF", "square.and.arrow.up");
    // The button owns the menu, and the warnings about failed sharing appear over it.
    QMenu* const menu = MyNotesExport::makeShareMenu(m_notes, share);
    connect(share, &QToolButton::clicked, menu, [=] { menu->popup(share->mapToGlobal(share->rect().bottomLeft())); });
    row->addWidget(share);
    auto* const save = makeButton("my-notes-save", "Save my notes as a PDF", "square.and.arrow.down");
    connect(save, &QToolButton::clicked, this, [this] { MyNotesExport::saveAsPDF(m_notes, this); });
    row->addWidget(save);
    auto* const clear = makeButton("my-notes-clear", "Clear my notes of this slide");
    clear->setText("Clear");
    connect(clear, &QToolButton::clicked, this, [this] { m_editor->clearText(); });
    row->addWidget(clear);
    auto* const shut = makeButton("my-notes-close", "Close my notes", "xmark.circle.fill");
    // The connection keeps the function for as long as both the button and the panel live.
    connect(shut, &QToolButton::clicked, this, std::move(close));
    row->addWidget(shut);
    return header;
}

void MyNotesPanel::setPaper(const QRect& place)
{
    // A place at (100, 50) of 400 x 600 gives a widget at (80, 30) of 440 x 640.
    setGeometry(place.adjusted(-shadowReach, -shadowReach, shadowReach, shadowReach));
}

void MyNotesPanel::refresh()
{
    m_slide->setText(QStringLiteral("Slide %1: ").arg(m_notes.slideIndex() + 1) + m_notes.slideTitle());
    m_status->setText(m_notes.status().isEmpty() ? "Written as you go: " + m_notes.folderName() : m_notes.status());
    // The line may cut a long status in its middle; the tool tip has it in full.
    m_status->setToolTip(Platform::plainToolTip(m_notes.status()));
    // While hidden, m_revision stays behind on purpose, so the missed page is not taken for
    // loaded.
    if (isVisible() && m_revision != m_notes.revision()) {
        m_revision = m_notes.revision();
        m_editor->loadPage();
    }
}

void MyNotesPanel::showEvent(QShowEvent*)
{
    // Matches no revision that counts up from 0, so the page is loaded at each showing, also for
    // the same slide. Qt already reports the widget as visible here.
    m_revision = -1;
    refresh();
}

void MyNotesPanel::paintEvent(QPaintEvent*)
{
    const double scale = devicePixelRatioF();
    const CGSize area{double(width()), double(height())};
    // Rounded up to whole pixels: 301 wide at a scale of 1.5 is 451.5, so the picture gets 452.
    const CGSize pixels{std::ceil(area.width * scale), std::ceil(area.height * scale)};
    if (m_paper.size() != pixels)
        m_paper = CGContext::picture(area, scale, [&](CGContext& context) {
            const CGRect sheet = CGRect({}, area).inset(shadowReach);
            context.setFill(paper);
            // Offset and blur add up to 20, the room that shadowReach leaves.
            context.setShadow({0, -6}, 14, CGColor::black(0.35));
            context.fill(CGPath::roundedRect(sheet, cornerRadius));
            // Off again before the outline, which would cast a shadow of its own.
            context.setShadow({}, 0, {});
            context.setStroke(ink.withAlpha(0.25));
            // Half a unit inwards, a line of width 1 stays within the sheet; the smaller radius
            // keeps both curves parallel.
            context.stroke(CGPath::roundedRect(sheet.inset(0.5), cornerRadius - 0.5));
        });
    // Drawn at 452 / 1.5 rather than at the widget's width, so that the picture's pixels meet
    // those of the screen unscaled.
    QPainter(this).drawImage(QRectF({}, pixels * (1 / scale)), m_paper.pixels());
}

}
