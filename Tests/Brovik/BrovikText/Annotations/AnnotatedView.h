#pragma once

#include "BrovikText/Annotations/Folding.h"
#include "BrovikText/Annotations/Overlay.h"
#include "BrovikText/Ruler/LineNumberRuler.h"
#include "Platform/TextSystem/TextOnTrial.h"

/// A text view of 400 × 200 points with lines of 16, on a clock that is moved by hand. Its text is six lines of ten
/// units, "line 0000" and so on, and the empty one behind them.
class AnnotatedView : public testing::Test, protected Platform::TextOnTrial<> {
protected:
    using TextRange = Platform::TextRange;
    using Fold = BrovikKit::Text::Fold;

    AnnotatedView()
    {
        view.setInset({10, 0});
        view.setText(lines(6));
        window.setFrameSize({400, 200});
    }

    static QString lines(int count)
    {
        QString text;
        for (int line = 0; line < count; ++line)
            text += QString("line %1\n").arg(line % 10000, 4, 10, QChar('0'));
        return text;
    }
    /// Lines count from 0; the first one stays.
    static Fold foldOf(int first, int last, bool isFolded = true)
    {
        return {first * 10, TextRange::between(first * 10 + 10, last * 10 + 10), isFolded, "…", "Open", "Fold"};
    }

    BrovikTextAnnotationOverlay& overlay() { return view.requireAid<BrovikTextAnnotationOverlay>(); }
    BrovikTextAnnotationPlacement placement() { return overlay().placement(view.visibleRect()); }
    double top(qsizetype offset) { return layout.caretRect(offset).minY(); }
    QPoint inWidget(const CGRect& rect) { return QPointF(view.toWidget(rect).center()).toPoint(); }

    Platform::TextStorage& storage = view.storage();
    QString heard;
    std::function<void()> say(const QString& word)
    {
        return [this, word] { heard += word; };
    }
};
