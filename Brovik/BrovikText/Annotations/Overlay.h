#pragma once

#include "BrovikEditorModel/Fold.h"
#include "BrovikText/Annotations/GhostRoom.h"
#include "BrovikText/Annotations/Note.h"
#include "BrovikText/Annotations/Placement.h"

/// Holds all that a host has annotated a text view with, carries it across edits, draws it and answers presses on it.
/// Where things stand is worked out anew each time that it is needed, and only for the lines in question.
///
/// Hosts go through the functions in Members.h and Folding.h, which give a view its overlay when it first needs one.
class BrovikTextAnnotationOverlay final : public Platform::TextAid {
public:
    using TextRange = Platform::TextRange;
    using Fold = BrovikKit::Text::Fold;
    using FoldRequest = BrovikKit::Text::FoldRequest;

    explicit BrovikTextAnnotationOverlay(Platform::TextView& view);
    ~BrovikTextAnnotationOverlay() override;

    // Whoever changes one of these calls `redraw`; for ghosts also `updateGhostAnchors`.
    std::vector<BrovikKit::Text::Chip> chips;
    std::vector<BrovikKit::Text::LineMark> marks;
    std::vector<BrovikKit::Text::RangeWash> washes;
    std::vector<BrovikKit::Text::GhostLine> ghosts;
    std::optional<bool> increasedContrast; ///< none follows the desktop

    bool placesRightToLeftLinesAtTheEdge = false; ///< see `updateRightEdge`
    BrovikTextGhostRoom room;

    /// Has the view and its ruler drawn anew.
    void redraw();
    void updateGhostAnchors();
    void updateRightEdge();
    const BrovikKit::Studio::Palette& studioPalette() const;

    // Where things stand

    /// The annotations of the paragraphs that meet the heights of `rect`.
    BrovikTextAnnotationPlacement placement(const CGRect& rect) const;

    struct MarkRow {
        qsizetype index;
        BrovikKit::Text::MarkSeverity severity;
        CGRect row;
    };
    /// The most severe come last.
    std::vector<MarkRow> markRows(const CGRect& rect) const;

    struct ChevronPlacement {
        qsizetype index;
        bool isFolded;
        CGRect row;
    };
    std::vector<ChevronPlacement> chevronPlacements(const CGRect& rect) const;
    /// None for a chip that does not show.
    std::optional<CGRect> chipFrame(qsizetype index) const;

    // Folds

    std::vector<Fold> folds; ///< see `applyFolds`
    bool showsChevrons = true;
    std::function<void(const FoldRequest&)> onFoldRequest; ///< after a request has changed a fold
    std::shared_ptr<const Fold::Wording> foldWording;
    std::weak_ptr<const Fold::LineSource> foldLines;

    /// Hides what `folds` says. Only the text that appears or disappears is laid out anew.
    void applyFolds();
    /// Grows each time that the folds are applied or carried across an edit.
    qsizetype foldGeneration() const { return m_foldGeneration; }
    bool foldsInOrder() const { return m_foldsInOrder; }
    /// Whether it changed a fold.
    bool handleFoldRequest(const FoldRequest& request);
    bool toggleFoldAtY(double y);
    /// The selection that is to be, in place of one in hidden text. May open folds.
    TextRange filterSelection(std::optional<TextRange> previous, TextRange proposed);
    /// The wording's, where there is one; else the fold's own.
    Fold::Words foldWords(qsizetype index) const;
    /// The place before the line break that ends at `index`, or else `index` itself.
    static qsizetype lineEndWithoutBreak(qsizetype index, const Platform::TextStorage& text);

    // Presses

    struct Target {
        enum class Kind { chip, mark, foldChip, chevron };
        Kind kind;
        qsizetype index;

        bool operator==(const Target&) const = default;
    };
    /// What a click at the point would act on.
    std::optional<Target> target(CGPoint point) const;
    void activate(Target target);
    /// Runs the action of the most severe mark on that row that has one.
    bool performMarkActionAtY(double y);

    // Screen readers

    /// Of what shows, in the order of reading.
    std::vector<BrovikTextNote> accessibilityNotes();
    std::vector<std::shared_ptr<BrovikTextAnnotationElement>> accessibilityElements();
    /// False when that annotation is gone, or does not show.
    bool pressNote(const BrovikTextNote::Identity& identity);

    void draw(CGContext& context, const CGRect& rect) override;
    bool pointerPressed(const Platform::PointerEvent& event) override;
    void pointerReleased(const Platform::PointerEvent& event) override;
    void pointerMoved(const std::optional<Platform::PointerEvent>& event) override;
    std::optional<Qt::CursorShape> pointerShape() const override;
    QString toolTip(CGPoint point) override;
    void appearanceChanged() override { redraw(); }
    std::vector<QAccessibleInterface*> accessibleElements() override;

private:
    /// The view's layout, with the room as its delegate.
    Platform::LayoutManager& layoutWithRoom();
    /// A band of one point, so that the work for a place is that for one line.
    CGRect strip(double y) const;
    void handOnWashes();
    void viewMoved();
    void moveAnnotations(const BrovikKit::Text::Edit& edit);

    BrovikKit::Text::FoldedRanges foldedRanges() const;
    bool toggle(qsizetype index);
    bool reveal(TextRange range);
    void moveFolds(const BrovikKit::Text::Edit& edit);
    void finishOpenedFolds();

    void drawWashMargins(CGContext& context, const CGRect& rect) const;
    void setHovered(std::optional<Target> target);
    std::function<void()> pressOf(Target target);

    const QPointer<Platform::TextView> m_livingView{&view()}; ///< the action of a chip may close the document
    qsizetype m_foldGeneration = 0;
    bool m_foldsInOrder = true;
    std::vector<TextRange> m_untoldReveals; ///< the edits that have opened folds, until the host has heard of them
    Platform::TaskHolder m_finishing;

    std::optional<Target> m_pressed;
    std::optional<Target> m_hovered;
    BrovikKit::Accessibility::StableElements<BrovikTextNote::Identity, BrovikTextAnnotationElement> m_noteCache;
    std::vector<Platform::NotificationCenter::Token> m_observations;
};
