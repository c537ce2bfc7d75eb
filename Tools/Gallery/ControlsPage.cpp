/*
 * Builds a page that shows buttons, fields, symbols, text styles and tones once in each
 * appearance. One function for each section makes the widgets and returns them in a Section;
 * makeSide() puts all sections into a column with a palette of its own, and makeSides() sets these
 * columns next to each other in a scroll view. The widgets travel as plain pointers until a Qt
 * layout takes them, so each row has to be added exactly once. Texts and tones are handed the
 * palette, since they choose colours before their widgets have a parent.
 */
#include "Page.h"

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikCore/Controls/ChoiceButton.h"
#include "BrovikCore/Controls/ColorWell.h"
#include "BrovikCore/Controls/CommandField.h"
#include "BrovikCore/Controls/Native.h"
#include "BrovikCore/Controls/SegmentedControl.h"
#include "BrovikCore/Desktop/Application.h"
#include "BrovikCore/Desktop/Pasteboard.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikCore/Views/TopLeftView.h"
#include "BrovikCore/Views/ViewFactory.h"
#include "BrovikStudioHierarchy/CardLadder.h"
#include "BrovikStudioHierarchy/InfoMark.h"
#include "BrovikStudioTokens/Measures.h"
#include "Layers/CAShapeLayer.h"
#include "Layers/CATextLayer.h"
#include "Layers/CATransaction.h"

#include <QGridLayout>
#include <QLabel>
#include <QPushButton>
#include <QScrollArea>
#include <QSlider>

namespace Gallery {

using namespace BrovikKit;
using namespace BrovikKit::Views;

namespace {

// Does not own its rows: copying a section copies only the pointers, and makeSide() gives the
// widgets their parent.
struct Section {
    QString title;
    std::vector<QWidget*> rows; ///< without parents yet
};

// Takes over the views and adds them from left to right, as the comma fold keeps the order of the
// arguments. The caller has to give the returned widget a parent, or it is never freed.
template <class... View> QWidget* row(std::unique_ptr<View>... views)
{
    auto stack = Factory::stack(Layout::StackAxis::horizontal, Layout::StackAlignment::center, Studio::Grid::gap);
    (stack->add(std::move(views)), ...);
    stack->layout()->setAlignment(Qt::AlignLeading);
    return stack.release();
}

std::unique_ptr<QPushButton> menuButton()
{
    auto button = Factory::button("Menu", [] {});
    // Two groups of entries, made by a function instead of being handed over as a list. They carry
    // only what is shown, with no action, and the one in the second group is disabled.
    const auto sections = [] {
        return std::vector<std::vector<Menus::ContextEntry>>{
            {{.title = "Edit", .symbol = "square.and.pencil"}, {.title = "Share", .symbol = "square.and.arrow.up"}},
            {{.title = "Remove", .isEnabled = false}},
        };
    };
    Native::setContextMenu(*button, sections, true);
    return button;
}

std::unique_ptr<QPushButton> questionButton()
{
    auto button = Factory::button("Rename…", {});
    // Connected afterwards because the handler needs the button, which exists only once the
    // factory has returned. It captures the plain pointer, which stays right when the unique_ptr
    // is moved into a row. Having the button as context ends the connection with it.
    QObject::connect(button.get(), &QPushButton::clicked, button.get(), [button = button.get()] {
        // Made anew at each click, so that it carries the title the button has by then, including
        // one from an earlier renaming.
        const Native::TextQuestion question{{"What is it called?", "The name shows on the button.", "Rename", "Cancel"},
            "Name", Native::title(*button)};
        Native::promptForText(*button, question, [button](const std::optional<QString>& name) {
            // Without a name the title stays as it is.
            if (name)
                Native::setTitle(*button, *name);
        });
    });
    return button;
}

Section buttons()
{
    auto plain = Factory::button("Button", [] {});
    auto off = Factory::button("Off", [] {});
    off->setEnabled(false);
    auto toggle = Factory::button("Toggle", [] {});
    // Has to come before setChecked(), which Qt ignores on a button that is not checkable.
    Native::makeToggle(*toggle);
    toggle->setChecked(true);
    auto text = Factory::button({}, [] {});
    Native::styleAsTextButton(*text, "Text button");

    auto share = Factory::symbolButton("square.and.arrow.up", "Share", {});
    // As in questionButton(), the handler needs its own button, here as the view to share from,
    // and so is connected after the button is made.
    QObject::connect(share.get(), &QPushButton::clicked, share.get(),
        [button = share.get()] { Sharing::shareText("BrovikKit", *button); });
    auto tinted = Factory::symbolButton("checkmark", "Done", [] {});
    Native::setTintColor(*tinted, Colors::controlAccent());
    return {"Buttons",
        {
            row(Factory::filledButton("Filled button", Colors::controlAccent(), [] {}), std::move(plain),
                std::move(off), std::move(toggle), std::move(text)),
            row(menuButton(), questionButton(), std::move(share), std::move(tinted),
                Factory::symbolButton("chevron.left", "Back", [] {}),
                Factory::symbolButton("chevron.right", "Forward", [] {}),
                std::make_unique<Native::ColorWell>(QColor(0x0A85FF))),
        }};
}

Section fields()
{
    auto segments = std::make_unique<Native::SegmentedControl>(QStringList{"Day", "Week", "Month"});
    segments->setSelectedSegment(0);
    auto slider = std::make_unique<QSlider>(Qt::Horizontal);
    // QSlider itself counts in whole numbers, so a range from 0 to 1 with 0.4 as its value cannot
    // be set on it directly.
    Native::configureRange(*slider, 0, 1, 0.4);
    slider->setAccessibleName("Amount");
    auto choice = std::make_unique<Controls::ChoiceButton>(QStringList{"Choice button", "Second", "Third"}, 0);
    choice->setAccessibleName("Choice");
    auto heard = Factory::label("Return runs it");
    auto field = std::make_unique<Controls::CommandField>("Command");
    // Both pointers are read before the widgets move into their row below; moving a unique_ptr
    // leaves the widget at its address. Typing "build" and pressing Return shows "Return: build".
    field->onReturn = [heard = heard.get(), field = field.get()](bool withShift) {
        heard->setText((withShift ? "Shift and return: " : "Return: ") + field->text());
    };
    return {"Choices and fields",
        {row(std::move(choice), std::move(segments), std::move(slider)), row(std::move(field), std::move(heard))}};
}

/// The mark for "more about this", drawn with layers that take their colours from the view.
class InfoView final : public Controls::TopLeftView {
public:
    InfoView()
    {
        constexpr int side = 32;
        setFixedSize(side, side);
        Accessibility::markAsImage(*this);
        Accessibility::setLabel(*this, "Information");
        const Studio::InfoMark mark(side);
        // The dot must stay last, as appearanceHook() knows it by its place at the end of m_parts.
        for (const CGPath& path : {mark.ring, mark.stem, mark.dot}) {
            m_parts.push_back(std::make_shared<CAShapeLayer>());
            m_parts.back()->setPath(path);
            m_parts.back()->setLine({.width = 2.5, .cap = LineCap::round});
            backingLayer()->addSublayer(m_parts.back());
        }
        // Gives the new layers their first colours; it runs after the loop because it goes through
        // m_parts.
        appearanceHook();
    }

private:
    void appearanceHook() override
    {
        const CGColor color = studioPalette().dim.cgColor();
        for (const auto& part : m_parts) {
            // The dot is a filled shape and the other two are lines, so each part gets the colour
            // in one role and nothing in the other. Both are set every time, which leaves no old
            // colour behind.
            const bool isDot = part == m_parts.back();
            part->setFill(isDot ? std::optional(color) : std::nullopt);
            part->setStroke(isDot ? std::nullopt : std::optional(color));
        }
    }
    std::vector<std::shared_ptr<CAShapeLayer>> m_parts;
};

Section pictures()
{
    auto symbols = Factory::stack(Layout::StackAxis::horizontal, Layout::StackAlignment::center, Studio::Grid::gap);
    symbols->add(std::make_unique<InfoView>());
    for (const char* name : {"play.fill", "pause.fill", "doc.text", "list.bullet", "speaker.wave.2", "eye.slash"})
        symbols->add(Factory::symbolImageView(name, Colors::secondaryLabel(), 24));
    symbols->layout()->setAlignment(Qt::AlignLeading);
    return {"Symbols", {symbols.release()}};
}

/// One line of people's own text, drawn with a layer and cut where the view ends.
class OwnTextView final : public Controls::TopLeftView {
public:
    explicit OwnTextView(const QString& text)
        : m_text(text)
    {
        setFixedHeight(20);
        Accessibility::setRole(*this, QAccessible::StaticText);
        Accessibility::setLabel(*this, text);
        // Together with the frame set in layoutHook(), this cuts the text at the view's width
        // instead of letting it run on.
        m_line->setTruncated(true);
        backingLayer()->addSublayer(m_line);
        appearanceHook();
    }

private:
    void layoutHook() override
    {
        // Lives until the end of the method and turns off implicit animations, so the line follows
        // a resize at once instead of gliding after it.
        const CATransaction quiet{{.disableActions = true}};
        m_line->setFrame(backingLayer()->bounds());
        m_line->setContentsScale(devicePixelRatioF());
    }
    // Font and colour are part of the string, so a change of appearance needs the whole string
    // again; this is why m_text is kept.
    void appearanceHook() override { m_line->setString({m_text, Fonts::system(15), studioPalette().text.cgColor()}); }

    const QString m_text;
    const std::shared_ptr<CATextLayer> m_line = std::make_shared<CATextLayer>();
};

// The number is carried over unchanged, so the weights of the hierarchy must be on the same scale
// as Qt's.
QFont::Weight qtWeight(Studio::Hierarchy::Weight weight)
{
    return QFont::Weight(int(weight));
}

// Works for levels of a page and of a card alike, since the type of `level` picks the spec() to
// call. The colour comes from the palette passed in, as the label has no parent yet to take one
// from.
template <class Level> QWidget* sample(const char* name, Level level, const Studio::Palette& colors)
{
    const Studio::Hierarchy::Spec& look = spec(level);
    return Factory::label(
        name, {.color = tone(look.ink, colors).cgColor(), .size = look.size, .weight = qtWeight(look.weight)})
        .release();
}

// In here, Page and Card stand for levels of text; the local Page hides the gallery's own type of
// that name.
Section texts(const Studio::Palette& colors)
{
    using Page = Studio::Hierarchy::Level;
    using Card = Studio::CardLadder::Level;
    return {"Texts",
        {
            sample("Title of a page", Page::title, colors),
            sample("Section of a page", Page::section, colors),
            sample("Content, in the size of most text", Page::content, colors),
            sample("Fine print", Page::finePrint, colors),
            sample("Title of a card", Card::title, colors),
            Factory::monospacedLabel("let code = monospaced(13)", Colors::label(), 13).release(),
            new OwnTextView(
                "漢字 かな 한글 हिन्दी ไทย שלום 👩🏽‍💻 🇳🇴 ☕ Whatever "
                "people write, on one line that is cut where the room ends"),
        }};
}

Section tones(const Studio::Palette& colors)
{
    using Tone = Studio::Tone Studio::Palette::*;
    using P = Studio::Palette;
    // Each name is paired with a pointer to a member, not with a colour, so the one table serves
    // every palette: `colors.*tone` reads the tone from the palette at hand. A new tone needs only
    // a new pair.
    static constexpr std::pair<const char*, Tone> tones[]{{"surface", &P::surface}, {"raised", &P::raised},
        {"well", &P::well}, {"pop", &P::pop}, {"backdrop", &P::backdrop}, {"text", &P::text}, {"dim", &P::dim},
        {"quiet", &P::quiet}, {"hairline", &P::hairline}, {"separator", &P::separator}, {"headerBand", &P::headerBand},
        {"edge", &P::edge}, {"hover", &P::hover}, {"field", &P::field}, {"selection", &P::selection},
        {"accent", &P::accent}, {"accentFill", &P::accentFill}, {"accentText", &P::accentText},
        {"success", &P::success}, {"failure", &P::failure}, {"caution", &P::caution}, {"comment", &P::comment},
        {"string", &P::string}, {"keyword", &P::keyword}, {"thread", &P::thread}, {"threadText", &P::threadText}};
    constexpr int columns = 6;
    auto* const grid = new QWidget;
    auto* const layout = new QGridLayout(grid);
    layout->setContentsMargins({});
    int index = 0;
    for (const auto& [name, tone] : tones) {
        auto cell = Factory::stack(Layout::StackAxis::vertical, Layout::StackAlignment::fill, 3);
        auto swatch = Factory::roundedBackground((colors.*tone).cgColor(), Studio::Grid::smallCornerRadius);
        swatch->setFixedHeight(28);
        // The edge keeps a swatch visible when its tone is the same as the background behind it.
        swatch->backingLayer()->setBorder(1, colors.edge.cgColor());
        cell->add(std::move(swatch));
        cell->add(Factory::label(name, {.color = Colors::secondaryLabel(), .size = 11}));
        // Fills row by row: the 26 tones take five rows, and the last one, with index 25, lands in
        // row 4, column 1, counted from 0.
        layout->addWidget(cell.release(), index / columns, index % columns);
        ++index;
    }
    return {"Colours", {grid}};
}

/// All there is, in one appearance. Its widgets take the palette from it.
std::unique_ptr<QWidget> makeSide(Studio::Appearance appearance)
{
    const Studio::Palette& colors = Studio::Palette::resolve(appearance, false);
    auto side = std::make_unique<QWidget>();
    // Set on the side itself, so that the widgets added below inherit it from their parent and the
    // two sides can differ within one window.
    side->setPalette(Native::Application::palette(colors));
    // A plain child widget does not paint its background by itself; without this the colour of the
    // parent would show through.
    side->setAutoFillBackground(true);
    auto* const column = new QVBoxLayout(side.get());
    column->setContentsMargins(24, 20, 24, 24);
    column->setSpacing(10);
    // All sections are built before the first one is added, so their widgets have no parent until
    // addWidget() hands them to the side.
    for (const Section& section : {buttons(), fields(), pictures(), texts(colors), tones(colors)}) {
        column->addWidget(
            Factory::label(section.title, {.size = Studio::TypeScale::heading, .weight = QFont::DemiBold}).release());
        column->addWidget(Factory::separator().release());
        for (const auto& row : section.rows)
            column->addWidget(row);
        column->addSpacing(12);
    }
    column->addStretch();
    return side;
}

/// Light and dark beside each other.
std::unique_ptr<QWidget> makeSides(const QCommandLineParser&)
{
    auto sides = std::make_unique<QWidget>();
    auto* const row = new QHBoxLayout(sides.get());
    row->setContentsMargins({});
    row->setSpacing(0);
    // The same stretch for every side gives them equal shares of the width.
    for (const Studio::Appearance appearance : Studio::allAppearances)
        row->addWidget(makeSide(appearance).release(), 1);
    auto area = Factory::scrollView();
    // Lets the sides grow with the area; otherwise they would keep their own size in a larger
    // window. The area then owns them through setWidget().
    area->setWidgetResizable(true);
    area->setWidget(sides.release());
    return area;
}

}

// The page takes no options, and makeSides() ignores the arguments it is given.
Page controlsPage()
{
    return {.name = "controls", .size = {1160, 820}, .make = makeSides};
}

}
