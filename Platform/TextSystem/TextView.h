#pragma once

#include "Core/Task.h"
#include "TextSystem/LayoutManager.h"
#include "TextSystem/TextAid.h"
#include "TextSystem/TextInput.h"

#include <QPointer>
#include <QWidget>

class QMenu;
class QUndoStack;

namespace Platform {

class TextCommands;
class TextHistory;
class TextPointer;
class TextScrollView;

/// Has a say in what a text view does. The view does not keep it alive.
class TextViewDelegate : public QObject {
public:
    /// The selection that is to be, in place of the proposed one.
    virtual TextRange filterSelection(TextView&, TextRange /*old*/, TextRange proposed) { return proposed; }
    virtual void selectionChanged(TextView&) { }
    /// Before the context menu for the place `offset` opens.
    virtual void extendMenu(TextView&, QMenu&, qsizetype /*offset*/) { }
    /// In place of the view's own. Asked at each use.
    virtual QUndoStack* undoStack(TextView&) { return nullptr; }
};

/// Shows and edits plain text in one font, with colours.
///
/// The widget is only as large as what shows. All points and rectangles that it takes and gives are *document
/// coordinates*; `toWidget` and `toDocument` convert. It scrolls by itself; a `TextScrollView` adds bars and a ruler.
class TextView : public QWidget, public TextInputClient {
public:
    explicit TextView(QWidget* parent = nullptr);
    ~TextView() override;

    TextStorage& storage() const { return *m_storage; }
    LayoutManager& layoutManager() const { return *m_layout; }
    /// Null when it stands in none.
    TextScrollView* scrollView() const;
    TextViewDelegate* delegate() const { return m_delegate; }
    void setDelegate(TextViewDelegate* delegate) { m_delegate = delegate; }

    // The look

    const Font& textFont() const { return m_layout->settings().font; }
    void setTextFont(const Font& font);
    bool wrapsLines() const { return m_layout->settings().wraps; }
    void setWrapsLines(bool wraps);
    double tabInterval() const { return m_layout->settings().tabInterval; }
    void setTabInterval(double points);
    /// The margin around the text container, whose origin thus lies at (width, height).
    CGSize inset() const { return m_layout->settings().inset; }
    void setInset(CGSize inset);

    struct Colors {
        Color text = QPalette::Text;
        Color background = QPalette::Base;
        Color selection{QPalette::Highlight, 0.32}; ///< behind the glyphs, which keep their colours
        Color caret = QPalette::Text; ///< a clear one does not blink

        bool operator==(const Colors&) const = default;
    };
    const Colors& colors() const { return m_colors; }
    void setColors(const Colors& colors);

    /// What a host wishes of spelling and substitution. The view only keeps it.
    struct Checking {
        bool spelling = false;
        bool grammar = false;
        bool detectsLinks = false;
        bool detectsData = false;
        bool smartInsertDelete = false;
        bool substitutes = false; ///< quotes, dashes, corrections, replacements and completions

        bool operator==(const Checking&) const = default;
    };
    Checking checking;

    // The text

    /// In place of the text there is, with the caret at its start. Ends the undo history.
    void setText(const QString& text);
    bool isEditable() const { return m_isEditable; }
    void setEditable(bool editable);
    /// Edits as people do: only in an editable view, for undo, and with the caret behind the new text. It replaces the
    /// selection unless a range is given. `QUndoStack::beginMacro` makes one step of several.
    void insertText(const QString& text, std::optional<TextRange> range = {});
    /// The same for a key: it joins the step of the key before, and scrolls to the caret.
    void typeText(const QString& text, std::optional<TextRange> range = {});
    /// A step of its own, however much has been typed before. It scrolls to the caret.
    void deleteText(TextRange range);
    void cut();
    void copy() const;
    void paste();
    void selectAll() { setSelection({0, m_storage->length()}); }

    /// The delegate's, or else the view's own. What is undone or redone through it is told in the next turn.
    QUndoStack& undoStack();
    /// Never in a view that is not editable.
    bool canUndo();
    bool canRedo();
    void undo();
    void redo();
    /// For a menu: "Undo Typing".
    QString undoTitle();
    QString redoTitle();

    /// What an input method is composing stands in the storage, underlined.
    std::optional<TextRange> markedRange() const;
    bool hasMarkedText() const final { return m_marked.has_value(); }
    void setMarkedText(const QString& text, TextRange selected) final;
    void unmarkText() final;

    /// The view's own entries, extended by the delegate.
    std::unique_ptr<QMenu> makeContextMenu(qsizetype offset);

    // The selection

    TextRange selection() const { return TextRange::between(m_anchor, m_caret); }
    /// The end of the selection that moves, and the one that stays.
    qsizetype caret() const { return m_caret; }
    qsizetype anchor() const { return m_anchor; }
    /// Cut to the text and filtered by the delegate. Neither scrolls.
    void setSelection(TextRange range) { select(range.start, range.end()); }
    void select(qsizetype anchor, qsizetype caret);

    // What shows

    /// At least as large as the widget.
    CGSize documentSize() const;
    CGRect visibleRect() const { return {scrollOffset(), {double(width()), double(height())}}; }
    /// It moves with the text when heights above it change.
    CGPoint scrollOffset() const { return {m_scrollX, m_layout->m_viewTop}; }
    /// Kept within the document.
    void setScrollOffset(CGPoint offset);
    /// Moves the text by just so much, even where heights were estimates.
    void scrollBy(double dx, double dy);
    /// Scrolls as little as it can.
    void scrollToVisible(const CGRect& rect);
    void scrollToCaret();
    /// Makes the heights of what shows exact, and tells what that has changed.
    void layoutVisibleText();

    /// As the view draws: the document lies on whole pixels.
    CGRect toWidget(const CGRect& rect) const;
    CGPoint toDocument(CGPoint point) const;

    /// Whether the caret's line shows. While drawing, ask this first: the geometry of a line above moves the document.
    bool isCaretInSight() const;

    void redraw() { update(); }
    void redraw(const CGRect& rect);

    // Aids

    /// Makes `Aid(*this, arguments…)` and keeps it.
    template <class Aid, class... Arguments> Aid& addAid(Arguments&&... arguments)
    {
        return static_cast<Aid&>(keepAid(std::make_shared<Aid>(*this, std::forward<Arguments>(arguments)...)));
    }
    /// The first of that class; null when there is none.
    template <class Aid> Aid* aid() const
    {
        for (const auto& known : m_aids) {
            if (auto* const found = dynamic_cast<Aid*>(known.get()))
                return found;
        }
        return nullptr;
    }
    /// The same, made when there is none.
    template <class Aid> Aid& requireAid()
    {
        Aid* const known = aid<Aid>();
        return known ? *known : addAid<Aid>();
    }
    /// Ends it; nothing for null.
    void removeAid(const TextAid* aid);
    /// From the lowest to the topmost. A copy, so that the list may change while it is gone through.
    std::vector<std::shared_ptr<TextAid>> aids() const { return m_aids; }
    /// Asks the aids again which shape the pointer is to have.
    void updatePointerShape();

    // Notices. They are told in this order when the call that caused them ends, and never within each other. What a
    // mere question to the layout or an invalidation has changed is told before the next frame.

    enum class Notice {
        selectionChanged,
        hiddenRangesChanged,
        resized,
        documentSizeChanged,
        scrolled,
        textChanged, ///< by typing, `insertText` and undo; not by `setText` or the storage's own edits
    };
    [[nodiscard]] NotificationCenter::Token observe(Notice notice, std::function<void()> handler) const;

    QSize sizeHint() const override { return {480, 320}; }
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    bool focusNextPrevChild(bool next) override;

private:
    friend TextHistory;
    friend TextPointer;
    friend TextScrollView;

    /// Holds the notices back for as long as it lives.
    class Operation {
    public:
        explicit Operation(TextView& view)
            : m_view(&view)
        {
            view.beginOperation();
        }
        Operation(const Operation&) = delete;
        ~Operation()
        {
            if (m_view)
                m_view->endOperation();
        }

    private:
        QPointer<TextView> m_view;
    };

    struct Marked {
        TextRange range;
        QString replaced;
        TextRange selectionBefore;
    };
    /// What observers know.
    struct Told {
        TextRange selection;
        QSize size;
        CGSize documentSize;
        CGPoint scrollOffset;
    };

    bool acceptsInput() const final { return m_isEditable; }
    Surroundings inputSurroundings() const final;
    CGRect inputCaretRect() const final;
    void insertInput(const QString& text, std::optional<TextRange> replaced) final;
    TextRange surroundingRange() const;

    void edit(std::optional<TextRange> place, const QString& text, const QString& title, bool isTyping);
    void apply(TextRange range, const QString& text, TextRange selectionAfter);
    void dropMarkedText();
    void followStorage();
    void follow(const TextEdit& edit);
    void storeSelection(qsizetype anchor, qsizetype caret);
    void leaveHiddenLines();

    TextAid& keepAid(std::shared_ptr<TextAid> aid);
    void changeSettings(const std::function<void(LayoutManager::Settings&)>& change);
    void followSize();
    double greatestScrollY() const;
    void scrollToEnd();
    void keepWithinDocument();
    void settleSoon();
    void beginOperation() { ++m_openOperations; }
    void endOperation();
    void holdNoticesUntilNextTurn();
    std::optional<Notice> takeNotice();
    void tell(Notice notice);

    CGPoint drawingOffset() const;
    void draw(CGContext& context, const CGRect& rect);
    void drawSelection(CGContext& context, const CGRect& rect);
    bool showsCaret() const;
    CGRect caretRectAt(qsizetype offset) const;
    void restartBlink();
    void blinkLater();

    std::unique_ptr<TextStorage> m_storage;
    std::unique_ptr<LayoutManager> m_layout;
    std::unique_ptr<TextHistory> m_history;
    std::unique_ptr<TextCommands> m_commands;
    std::unique_ptr<TextPointer> m_pointer;
    TextInput m_input;
    QPointer<TextViewDelegate> m_delegate;
    std::vector<std::shared_ptr<TextAid>> m_aids;

    Colors m_colors;
    bool m_isEditable = true;
    qsizetype m_anchor = 0;
    qsizetype m_caret = 0;
    double m_scrollX = 0;
    std::optional<Marked> m_marked;
    std::optional<TextRange> m_selectionAfterEdit; ///< while the view itself edits the storage

    bool m_isCaretOn = true;
    TaskHolder m_blink;

    Told m_told;
    bool m_textChanged = false;
    int m_openOperations = 0;
    bool m_willSettle = false;
};

}
