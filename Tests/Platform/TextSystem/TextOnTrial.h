#pragma once

#include "Core/MediaClock.h"
#include "TextSystem/TextScrollView.h"

#include <QApplication>
#include <QTest>
#include <gmock/gmock.h>

namespace Platform {

inline void PrintTo(const TextRange& range, std::ostream* out)
{
    *out << '(' << range.start << ", " << range.length << ')';
}

/// "line 0" to "line `count` − 1", each with a break.
inline QString numberedLines(int count)
{
    QString text;
    for (int i = 0; i < count; ++i)
        text += "line " + QString::number(i) + '\n';
    return text;
}

/// Hides ranges, and opens room below the paragraph that holds an offset.
struct FoldsOnTrial final : LayoutDelegate {
    std::vector<TextRange> hidden;
    std::optional<qsizetype> roomAt;

    std::vector<TextRange> hiddenRanges(TextRange range) const override
    {
        std::vector<TextRange> found;
        std::ranges::copy_if(
            hidden, std::back_inserter(found), [&](TextRange one) { return !one.intersected(range).isEmpty(); });
        return found;
    }
    Adjustment adjustment(const LineFragment& line) const override
    {
        return {.roomBelow = roomAt && line.isLast && line.paragraphs.contains(*roomAt) ? 32.0 : 0.0};
    }
};

/// A text view with the keyboard, in a window of ten lines, on a clock that is moved by hand.
template <class View = TextView> struct TextOnTrial {
    explicit TextOnTrial(const QString& text = {})
    {
        window.resize(400, 160);
        view.setText(text);
        window.show();
        window.activateWindow();
        view.setFocus();
        QApplication::processEvents();
    }

    QString text() const { return view.storage().text(); }
    /// Chords as Qt writes them, with blanks between: "Ctrl+End Shift+Left".
    void press(const QString& chords)
    {
        for (const QString& chord : chords.split(' ')) {
            const QKeyCombination key = QKeySequence(chord)[0];
            QTest::keyClick(&view, key.key(), key.keyboardModifiers());
        }
    }
    void type(const QString& letters) { QTest::keyClicks(&view, letters); }
    /// In the widget: just behind the front of a character.
    QPoint pointAt(qsizetype offset) const
    {
        const CGRect caret = view.toWidget(layout.caretRect(offset));
        return {int(caret.minX() + 2), int(caret.midY())};
    }

    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>();
    ClockScope scope{clock};
    View& view = *new View;
    TextScrollView window{&view};
    LayoutManager& layout = view.layoutManager();
};

}
