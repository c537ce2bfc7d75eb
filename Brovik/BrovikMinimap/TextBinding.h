#pragma once

#include "BrovikEditorModel/LineNumbers.h"
#include "BrovikMinimap/View.h"
#include "TextSystem/TextView.h"

namespace BrovikKit::Minimap {

/// Makes a minimap show the text of a text view, with its colours, and scroll it, for as long as it lives. Either view
/// may go first. All edits of one turn reach the minimap together, in the next.
class TextBinding final : private QObject {
public:
    TextBinding(View& minimap, Platform::TextView& textView);

    const Text::LineNumbers& lineIndex();
    /// As much of each line as a minimap shows; an empty one for a number outside the text.
    Slice slice(const std::vector<qsizetype>& numbers);

    /// Brings the minimap up to date now.
    void refresh();
    void syncViewport();
    /// Brings a fractional line to the top.
    void scrollText(double line);
    /// Opens the folds that hide it.
    void revealLine(double line);

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
    void observeText();
    void noteStorageEdit(const Platform::TextEdit& edit);
    void noteEdit(Range range);
    Range shownPart(qsizetype line);
    void crossFold(double from, double wanted);

    const QPointer<View> m_minimap;
    const QPointer<Platform::TextView> m_textView;
    std::optional<Text::LineNumbers> m_lines; ///< made when it is needed
    std::vector<Platform::NotificationCenter::Token> m_observations;

    // Since the last refresh
    std::optional<Range> m_edited;
    bool m_charactersEdited = false;
    Platform::TaskHolder m_pendingRefresh;
};

}
