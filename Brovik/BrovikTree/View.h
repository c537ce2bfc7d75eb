#pragma once

#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikCore/Views/InteractiveView.h"
#include "BrovikIcons/EntryCache.h"
#include "BrovikTree/Key.h"
#include "BrovikTree/RowElement.h"
#include "BrovikTree/Shine.h"
#include "BrovikTree/Typesetter.h"
#include "BrovikTree/Words.h"

#include <ranges>

namespace BrovikKit::Tree {

/// Shows the rows of a source, and scrolls by itself. What it costs depends on the rows that show, not on how many
/// there are.
///
/// It changes only its selection and how far it is scrolled. All else it leaves to its host:
///
///     view.setSource(source);
///     view.onToggle = [&](int row) {
///         source->toggleOpen(row);
///         view.reload();
///     };
class View : public Controls::InteractiveView {
public:
    using Font = Platform::Font;

    explicit View(QWidget* parent = nullptr);

    // What the host hears

    std::function<void(int row)> onSelect;
    /// A row is to open or to close; or any row has been double-clicked.
    std::function<void(int row)> onToggle;
    /// Follows `onToggle` for a row that can open.
    std::function<void(int row, bool opens)> onToggleDirection;
    std::function<void(int row)> onCheck;
    /// A screen reader has chosen one of the row's `actions`.
    std::function<void(int row, const QString& name)> onRowAction;
    /// After scrolling; not after `setPosition`.
    std::function<void(double position)> onPositionChange;
    /// Sees each key first. When it answers true, the view leaves the key alone.
    std::function<bool(const Key& key)> onKey;

    // Rows

    /// The view does not keep it alive.
    std::shared_ptr<Source> source() const { return m_source.lock(); }
    void setSource(std::weak_ptr<Source> source);
    /// To be called whenever the rows of the source have changed. The selection keeps its number.
    virtual void reload();
    int rowCount() const { return m_rowCount; }
    virtual std::optional<Row> row(int index) const;

    std::optional<int> selectedRow() const { return m_selectedRow; }
    /// Neither scrolls nor tells the host.
    void setSelectedRow(std::optional<int> row) { restyle(m_selectedRow, row); }
    /// Selects the row so many further down, reveals it and tells the host.
    void moveSelection(int rows);

    // Scrolling

    /// From the top of the first row to the top of the view.
    double position() const { return m_position; }
    void setPosition(double position);
    virtual double maxPosition() const;
    void scroll(double distance);
    /// Brings the row to the top, or to the middle.
    void scrollToRow(int row, bool centred);
    /// Scrolls no more than it takes to show the row whole.
    void reveal(int row);

    // Where things are

    using Rows = std::ranges::iota_view<int, int>;
    struct Span {
        double x, width;
    };
    virtual Rows visibleRows() const;
    std::optional<int> rowIndex(double y) const;
    double rowTop(int index) const { return index * m_rowHeight - m_position; }
    CGRect rowRect(int index) const { return {0, rowTop(index), double(width()), m_rowHeight}; }
    virtual Span titleSpan(const Row& row) const;
    /// None while all rows fit.
    std::optional<CGRect> scrollerKnob() const;
    /// A line for each row that shows, with tabs between its parts.
    virtual QString visibleText() const;

    QSize sizeHint() const override { return {240, 320}; }

    // Measures

    const Font& font() const { return m_font; }
    void setFont(const Font& font) { remeasure(m_font, font); }
    const Font& detailFont() const { return m_detailFont; }
    void setDetailFont(const Font& font) { remeasure(m_detailFont, font); }
    /// For the host to go by when it chooses the fonts.
    bool followsTextSize() const { return m_followsTextSize; }
    void setFollowsTextSize(bool follows) { remeasure(m_followsTextSize, follows); }
    double rowPadding() const { return m_rowPadding; }
    void setRowPadding(double padding) { remeasure(m_rowPadding, padding); }
    /// These two follow from the font and the padding, and do so anew when one of those is set.
    double rowHeight() const { return m_rowHeight; }
    void setRowHeight(double height) { restyle(m_rowHeight, std::max(1.0, height)); }
    double indentWidth() const { return m_indentWidth; }
    void setIndentWidth(double width) { restyle(m_indentWidth, width); }
    /// Any other number has the rows measured again at the next layout, for one line.
    int measuredTitleLines = 1;

    // Look

    const Color& textColor() const { return m_textColor; }
    void setTextColor(const Color& color) { restyle(m_textColor, color); }
    const Color& secondaryColor() const { return m_secondaryColor; }
    void setSecondaryColor(const Color& color) { restyle(m_secondaryColor, color); }
    const Color& canvasColor() const { return m_canvasColor; }
    void setCanvasColor(const Color& color) { restyle(m_canvasColor, color); }
    const Color& selectionColor() const { return m_selectionColor; }
    void setSelectionColor(const Color& color) { restyle(m_selectionColor, color); }
    double selectionCornerRadius() const { return m_selectionCornerRadius; }
    void setSelectionCornerRadius(double radius) { restyle(m_selectionCornerRadius, radius); }
    const Icons::LookChoice& iconChoice() const { return m_iconChoice; }
    void setIconChoice(const Icons::LookChoice& choice) { restyle(m_iconChoice, choice); }
    /// Pixels a point for the icons of entries; without a number, those of the screen.
    std::optional<double> iconScale() const { return m_iconScale; }
    void setIconScale(std::optional<double> scale) { restyle(m_iconScale, scale); }
    const Icons::EntryCache& entryIcons() const { return m_entryIcons; }
    /// Has all drawn anew with the next frame.
    void redraw();

    // The shine

    /// Points at the row that holds the file being edited, or (not `isFile`) its folder.
    void startShine(int row, bool isFile, bool still);
    void endShine(bool quickly);
    const Shine& shine() const { return m_shine; }
    std::optional<int> shinedRow() const { return m_shinedRow; }
    /// For when that row has got another number.
    void setShinedRow(std::optional<int> row) { restyle(m_shinedRow, row); }
    /// The shine shows while this is above 0.
    double shineStrength() const { return m_shineStrength; }
    void setShineStrength(double strength) { restyle(m_shineStrength, strength); }
    const Color& shineColor() const { return m_shineColor; }
    void setShineColor(const Color& color) { restyle(m_shineColor, color); }
    QString shineSentence; ///< what the shine means

    // Screen readers

    using RowElements = std::vector<std::shared_ptr<RowElement>>;
    /// Of the rows that show, and of one more at each end.
    RowElements accessibilityRows();
    RowElements accessibilityVisibleRows();
    RowElements accessibilitySelectedRows();

    bool announcesKeySelection = false;
    /// May answer with other words.
    std::function<std::optional<QString>(Change change, int row, const QString& proposed)> onAnnounce;
    /// Gets announcements in place of the screen reader.
    std::function<void(const QString& text)> announcer;
    void announce(Change change, int row);

protected:
    virtual void drawRow(const Row& row, int index, CGContext& context, double top);
    /// Lays the shine over its row, or hides it.
    virtual void placeShine();

    void layoutHook() override;
    void appearanceHook() override;
    void pointerPressed(CGPoint point) override;
    void pointerDragged(CGPoint point) override;
    void pointerReleased(CGPoint point) override;
    void scrollBy(double dx, double dy) override;
    void paintEvent(QPaintEvent* event) override;
    bool event(QEvent* event) override;

private:
    friend class RowElement;

    template <class Value> void restyle(Value& field, const Value& value)
    {
        field = value;
        redraw();
    }
    template <class Value> void remeasure(Value& field, const Value& value)
    {
        field = value;
        remeasure();
    }
    void remeasure();

    /// The left edges of what a row shows.
    struct Columns {
        double chevron, check, icon, title;
    };
    static constexpr double scrollerWidth = 14;
    Columns columns(const Row& row) const;
    double iconWidth() const { return 1.3 * m_font.size; }
    Span detailSpan(const Row& row) const;
    Platform::StyledText titleText(const Row& row) const;
    Platform::StyledText detailText(const Row& row) const;

    // ViewDrawing.cpp
    void drawContent(CGContext& context);
    void drawEntryIcon(CGContext& context, const Icons::Entry& entry, const CGRect& rect);

    // ViewInput.cpp
    int page() const;
    void select(int index);
    void toggle(int index, const Row& row);
    bool handleKey(const Key& key);
    bool handleSpecialKey(const Key& key);
    void moveSelectionByKey(int rows);
    void setSelectedOpen(bool open);
    void pressScroller(double y, const CGRect& knob);
    void pressRow(int index, const Row& row, double x);
    void tellPosition();

    // ViewAccessibility.cpp
    void describeToReaders();
    void tellReaders();
    std::vector<Accessibility::Action> treeActions();
    void chooseRow(int index);
    void toggleRow(int index);
    void performRowAction(int index, const QString& name);
    void checkRow(int index);

    std::weak_ptr<Source> m_source;
    int m_rowCount = 0;
    mutable QHash<int, Row> m_cache;
    std::optional<int> m_selectedRow;
    double m_position = 0;
    std::optional<double> m_scrollerDrag; ///< how far below its top the knob is held

    Font m_font = Fonts::system(13, QFont::Medium);
    Font m_detailFont = Fonts::monospacedSystem(12);
    bool m_followsTextSize = true;
    double m_rowPadding = 10;
    double m_rowHeight = 24;
    double m_indentWidth = 14;

    Color m_textColor = Colors::label();
    Color m_secondaryColor = Colors::secondaryLabel();
    Color m_canvasColor = Colors::textBackground();
    Color m_selectionColor = Colors::dynamic(0xCFE3FF, 0x37506E);
    double m_selectionCornerRadius = 5;
    Icons::LookChoice m_iconChoice;
    std::optional<double> m_iconScale;
    Icons::EntryCache m_entryIcons{128};
    mutable Typesetter m_typesetter;
    const CALayerPtr m_content;
    bool m_needsDisplay = true;

    Shine m_shine;
    std::optional<int> m_shinedRow;
    double m_shineStrength = 0;
    Color m_shineColor = Colors::dynamic(0xE0A100, 0xFFD25A);

    Accessibility::StableElements<int, RowElement> m_rowElements;
    QPointer<RowElement> m_focusedElement;
};

}
