#pragma once

#include "BrovikCore/Views/InteractiveView.h"
#include "BrovikRows/Line.h"
#include "Core/Task.h"
#include "TextSystem/TextInput.h"

#include <unordered_map>

namespace BrovikKit::Rows {

/// Shows any number of rows of text, with a gutter at the left and a scroller at the right.
///
/// It holds no text: it asks its source for the rows in and near sight, and keeps a bounded number of them. Nor does it
/// edit. It reports an `Edit`, which the host applies at the caret or to the selection; the host then calls
/// `reloadData` and `placeCaret`.
class View : public Controls::InteractiveView, public Platform::TextInputClient {
    Q_OBJECT

public:
    explicit View(QWidget* parent = nullptr);

    // The rows

    /// The view does not keep it alive.
    std::shared_ptr<Source> source() const { return m_source.lock(); }
    void setSource(std::weak_ptr<Source> source);
    /// After any change of the rows. It ends the selection, and keeps the caret.
    virtual void reloadData();
    qsizetype rowCount() const { return m_rowCount; }
    /// Empty for a row that there is not.
    QString rowText(qsizetype row) const;
    /// With line feeds between them: the value that screen readers get.
    QString visibleRowsText() const;

    // The look

    const Platform::Font& textFont() const { return m_font; }
    void setTextFont(const Platform::Font& font);
    const Color& textColor() const { return m_textColor; }
    void setTextColor(const Color& color);
    const Color& gutterColor() const { return m_gutterColor; }
    void setGutterColor(const Color& color);
    const Color& canvasColor() const { return m_canvasColor; }
    void setCanvasColor(const Color& color) { change(m_canvasColor, color); }
    const Color& selectionColor() const { return m_selectionColor; }
    void setSelectionColor(const Color& color) { change(m_selectionColor, color); }
    /// The room for the rows' labels; without any there is no gutter.
    int gutterDigits() const { return m_gutterDigits; }
    void setGutterDigits(int digits);
    /// Columns from one guide to the next, and from tab stop to tab stop. None: no guides.
    std::optional<int> indentGuideUnit() const { return m_indentGuideUnit; }
    void setIndentGuideUnit(std::optional<int> unit);
    /// Ticks in the scroller.
    const std::vector<Mark>& marks() const { return m_marks; }
    void setMarks(std::vector<Mark> marks) { change(m_marks, std::move(marks)); }
    /// Fetches and shapes the rows anew. Unlike `reloadData`, it keeps their number and the selection.
    virtual void refreshAppearance() { invalidateLines(); }

    // Places, in points from the top left corner

    double rowHeight() const { return m_rowHeight; }
    double ascent() const { return m_ascent; }
    double characterWidth() const { return m_characterWidth; }
    double gutterWidth() const;
    /// Of those that have been fetched.
    double widestRow() const { return m_widestRow; }
    double rowTop(qsizetype row) const { return double(row) * m_rowHeight - m_position; }
    Range visibleRows() const;
    /// The nearest one; none without rows.
    std::optional<Position> positionAtPoint(CGPoint point) const;
    /// None when all rows fit.
    std::optional<CGRect> scrollerKnob() const;
    /// The columns by which a row that has been fetched is indented. A blank one goes by its neighbours.
    qsizetype indentLevel(qsizetype row, int tabWidth) const;

    QSize sizeHint() const override { return {480, 320}; }

    // Scrolling

    /// How far the rows have moved up.
    double position() const { return m_position; }
    double maximumPosition() const;
    /// Kept within the rows. It alone does not call `onPositionChange`.
    void setPosition(double position);
    /// How far the text has moved left; the gutter stays.
    double horizontalOffset() const { return m_horizontalOffset; }
    void scrollRowsBy(double down, double right = 0);
    void scrollToRow(qsizetype row, bool centred);
    /// Up or down only.
    void scrollCaretIntoView();

    std::function<void(double position)> onPositionChange;

    // Caret and selection

    std::optional<Position> caret() const { return m_caret; }
    /// As it is given; the selection stays.
    void setCaret(std::optional<Position> caret);
    std::optional<Selection> selection() const { return m_selection; }
    /// The end of the selection that stays when it is extended.
    std::optional<Position> selectionAnchor() const { return m_selectionAnchor; }

    // These keep the caret within the rows, and scroll to it.
    void placeCaret(std::optional<Position> position);
    void extendSelection(Position position);
    void moveByCharacter(bool forward, bool extend);
    void moveByWord(bool forward, bool extend);
    void moveByRows(qsizetype count, bool extend);
    void moveToRowEdge(bool end, bool extend);
    void moveToDocumentEdge(bool end, bool extend);

    enum class Motion { left, right, up, down, lineStart, lineEnd, none };
    /// Shift extends, option goes by words, command to the edges. False for `none`.
    bool handleMotionKey(Motion motion, Platform::Modifiers modifiers);

    // These leave the caret where it is.
    void select(std::optional<Selection> selection);
    void selectWord(Position position);
    void selectRow(qsizetype row);
    void selectAll();

    /// None without a selection or a source, and when it has more than `limit` bytes in UTF-8.
    std::optional<QString> selectedText(qsizetype limit) const;

    std::function<void()> onSelectionChange;
    /// After a single click.
    std::function<void(Position, bool withCommand)> onActivate;
    /// Over a link, the command key turns the pointer into a hand.
    std::function<bool(Position)> isLink;

    // Editing

    /// False at first; the arrow keys then scroll.
    bool isEditable() const { return m_isEditable; }
    void setEditable(bool editable);

    /// `DeleteBackward` has to remove the selection, if there is one. Marked text is reported when the focus goes, even
    /// while the window is being destroyed: a host that is that window clears this in its destructor.
    std::function<void(const Edit&)> onEdit;
    std::function<void()> onUndo, onRedo;
    struct UndoRedo {
        bool undo = false;
        bool redo = false;
    };
    std::function<UndoRedo()> canUndoRedo;
    /// Writes to the clipboard, unless it is replaced.
    std::function<void(const QString&)> pasteboardWrite;

    // For a host's menus; the desktop's usual keys call them too.

    static constexpr qsizetype copyLimit = 50'000'000; ///< bytes in UTF-8
    /// Whether all of the selection has been copied.
    bool copySelection();
    virtual void copyCommand() { copySelection(); }
    /// Deletes nothing that it could not copy.
    virtual void cutCommand();
    virtual void pasteCommand();
    virtual void undoCommand();
    virtual void redoCommand();
    enum class Item { copy, cut, paste, undo, redo, selectAll };
    virtual bool validateItem(Item item) const;

    // For input methods. Ranges lie in the `displayedText` of the caret's row.

    const std::optional<Composition>& composition() const { return m_composition; }
    /// With the marked text.
    QString displayedText(qsizetype row) const;
    Range selectedRange() const;
    std::optional<Range> markedRange() const;
    struct Substring {
        QString text;
        Range range; ///< as much of the proposed one as there is
    };
    /// None without a caret.
    std::optional<Substring> substringForProposedRange(Range range) const;
    CGRect rectForCharacters(Range range) const;
    /// The same on the screen.
    CGRect firstRectForCharacterRange(Range range) const;
    /// The column at a point of the screen, as if there were no marked text; none outside the caret's row.
    std::optional<qsizetype> characterIndexForPoint(CGPoint point) const;

    void insertTypedText(const QString& text, std::optional<Range> replaced = {});
    void setMarkedText(const QString& text, Range selected, std::optional<Range> replaced);
    void setMarkedText(const QString& text, Range selected) final { setMarkedText(text, selected, {}); }
    bool hasMarkedText() const final { return m_composition.has_value(); }
    void unmarkText() final;
    /// Reports the marked text as an insertion, and tells the input method that it is over.
    void commitComposition() { m_input.commit(); }
    /// What the keys that type no character do. The last drops the marked text.
    enum class Command { insertNewline, insertTab, deleteBackward, deleteForward, cancelOperation };
    void doCommand(Command command);

    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override { return m_input.inputMethodQuery(query); }
    /// Keyboards on the screen ask so for the column at a point of the view.
    Q_INVOKABLE QVariant inputMethodQuery(Qt::InputMethodQuery query, const QVariant& argument) const;

protected:
    /// In an editable view, before a key may scroll. Answers whether it has taken the key.
    virtual bool handleTypedKey(const Platform::KeyPress& key);
    virtual void drawCaret(CGContext& context);
    virtual void updateLinkCursor(CGPoint point, bool commandHeld);

    void layoutHook() override { setPosition(m_position); }
    void appearanceHook() override { invalidateLines(); }
    void pointerPressed(CGPoint point) override;
    void pointerDragged(CGPoint point) override;
    void pointerReleased(CGPoint point) override;
    void pointerMoved(CGPoint point) override { updateLinkCursor(point, pointerEvent().modifiers.command); }
    void scrollBy(double dx, double dy) override;

    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override { m_input.inputMethodEvent(*event); }
    bool focusNextPrevChild(bool next) override;

private:
    static constexpr double scrollerWidth = 14;
    static constexpr double caretWidth = 1.5;

    struct CachedRow {
        Row row;
        Line line;
        std::optional<Line> gutter;
    };
    struct Press {
        int count = 1;
        bool withCommand = false;
        bool isOnScroller = false;
        bool moved = false;
        std::optional<double> knobGrip{}; ///< below the knob's top, while it is held
    };
    struct Gathered {
        QString text;
        bool isComplete = false;
    };

    /// Sets what shows in the picture.
    template <class Value> void change(Value& property, Value value)
    {
        if (std::exchange(property, std::move(value)) != property)
            update();
    }

    // View.cpp
    void invalidateLines();
    void ensureRowsCached(Range rows) const;
    const CachedRow* cached(qsizetype row) const;
    const CachedRow* fetched(qsizetype row) const;
    Platform::StyledText styled(QString text, const Color& color) const;
    Platform::StyledText attributed(const Row& row, const Composition* marked = nullptr) const;
    CachedRow layoutRow(Row row) const;
    double textLeft() const;
    double contentHeight() const { return double(m_rowCount) * m_rowHeight; }
    void scrollTo(double position);

    // ViewSelection.cpp
    Position clamped(Position position) const;
    Position endOf(qsizetype row) const { return {row, rowText(row).size()}; }
    std::optional<Position> motionStart(bool forward, bool extend) const;
    void moveTo(Position target, bool extend);
    Position stepFrom(Position from, std::optional<qsizetype> column, bool forward) const;
    void spanSelection(Position anchor, Position end);
    void selectionChanged();
    bool hasSelectedText() const { return m_selection && !m_selection->isEmpty(); }
    std::optional<Gathered> gatherSelection(qsizetype limit) const;

    // ViewKeys.cpp
    std::function<void()> menuCommand(const QKeyEvent& event);
    std::optional<double> scrollingFor(const Platform::KeyPress& key) const;
    bool claims(const QKeyEvent& event);
    void report(const Edit& edit);

    // ViewInput.cpp
    bool acceptsInput() const final { return m_isEditable; }
    Surroundings inputSurroundings() const final;
    CGRect inputCaretRect() const final;
    void insertInput(const QString& text, std::optional<Range> replaced) final;
    bool selectReplacementRange(std::optional<Range> range);
    void dropComposition();
    Line displayedLine(qsizetype row, const CachedRow& cached) const;

    // ViewPointer.cpp
    bool isInScroller(CGPoint point) const { return point.x >= width() - scrollerWidth; }
    void pressScroller(const CGRect& knob, double y);
    void dragScrollerKnob(double y);
    void watchModifierFlags();

    // ViewAccessibility.cpp
    class AccessibleRows;
    static void installAccessibility();
    void tellReaders();

    // ViewDrawing.cpp
    CGRect drawnRect(qsizetype row) const;
    void drawContent(CGContext& context);
    void drawSelection(CGContext& context, qsizetype index, const CachedRow& row) const;
    void fillSelected(CGContext& context, qsizetype index, const std::vector<CGRect>& boxes) const;
    void drawIndentGuides(CGContext& context, qsizetype index) const;
    void drawText(CGContext& context, qsizetype index, const CachedRow& row) const;
    void drawScrollerMarks(CGContext& context) const;

    std::weak_ptr<Source> m_source;
    qsizetype m_rowCount = 0;
    mutable std::unordered_map<qsizetype, CachedRow> m_cache;
    mutable double m_widestRow = 0; ///< since the cache was last emptied

    Platform::Font m_font;
    double m_rowHeight = 0;
    double m_ascent = 0;
    double m_characterWidth = 0;
    Color m_textColor = Colors::label();
    Color m_gutterColor = Colors::secondaryLabel();
    Color m_canvasColor = Colors::textBackground();
    Color m_selectionColor = Colors::dynamic(0xB3D7FF, 0x264F78);
    int m_gutterDigits = 0;
    std::optional<int> m_indentGuideUnit;
    std::vector<Mark> m_marks;

    double m_position = 0;
    double m_horizontalOffset = 0;
    std::optional<Position> m_caret;
    std::optional<Selection> m_selection;
    std::optional<Position> m_selectionAnchor;
    bool m_isEditable = false;
    std::optional<Composition> m_composition;
    Platform::TextInput m_input{*this, *this};

    Platform::TaskHolder m_telling; ///< of the changes of this turn, to screen readers
    Press m_press;
    std::unique_ptr<BrovikEventMonitor> m_monitor; ///< while the view shows
};

}
