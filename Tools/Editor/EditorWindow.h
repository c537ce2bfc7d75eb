/*
 * Joins a code text view with its highlighter, folds, selection observer, landing mark and minimap
 * in one window. The aids are optional members, filled in once the view is set up, and the public
 * calls work with or without them.
 */
#pragma once

#include "FoldKeeper.h"
#include "Highlighter.h"
#include "Window.h"

#include "BrovikEditorModel/LineNumbers.h"
#include "BrovikMinimap/TextBinding.h"
#include "BrovikText/Aids/Landing.h"
#include "BrovikText/Observers/ViewDelegates.h"
#include "BrovikText/TextView/Services.h"

/// A code editor as a host puts it together, through public calls only.
class EditorWindow : public Window {
public:
    explicit EditorWindow(const Options& options);

    BrovikCodeTextView& textView() const { return m_editor.textView; }
    /// The ruler keeps them up to date.
    const BrovikKit::Text::LineNumbers& lines() const;

    /// Shows where the caret has landed.
    void goToLine(qsizetype line) override;
    // A window without folds answers false for any line.
    bool toggleFoldAt(qsizetype line) override { return m_folds && m_folds->toggle(line); }
    std::optional<QString> wholeText() const override { return textView().storage().text(); }
    QJsonObject state() const override;

protected:
    void resizeEvent(QResizeEvent* event) override;

private:
    void addAids(const Options& options);
    void addMinimap();
    BrovikKit::Minimap::Slice coloredSlice(const std::vector<qsizetype>& numbers);
    void selectionChanged();

    // Declared first and so destroyed last of these members: the highlighter, folds and binding
    // below refer to its view.
    BrovikKit::Native::TextView::ScrollingCodeTextView m_editor;
    std::unique_ptr<BrovikKit::Text::ViewSelectionObserver> m_selection;
    std::optional<Highlighter> m_highlighter;
    std::optional<FoldKeeper> m_folds;
    Platform::NotificationCenter::Token m_spanEdits;
    BrovikKit::Text::Landing::Mark m_landing;
    // Null as long as no minimap has been added; state() and resizeEvent() check for that.
    BrovikKit::Minimap::View* m_minimap = nullptr;
    std::optional<BrovikKit::Minimap::TextBinding> m_minimapBinding;
};
