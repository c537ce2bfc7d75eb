#pragma once

#include "TextSystem/TextView.h"

class QScrollBar;

namespace Platform {

/// Puts a ruler, a text view and its scroll bars side by side. A bar shows while there is something to scroll. What
/// shows of the document, and the notices about it, are the text view's.
class TextScrollView : public QWidget {
public:
    /// Becomes the parent of `view`.
    explicit TextScrollView(TextView* view = new TextView, QWidget* parent = nullptr);

    TextView& textView() const { return *m_view; }
    QScrollBar& verticalBar() const { return *m_vertical; }
    QScrollBar& horizontalBar() const { return *m_horizontal; }

    /// The widget to the left of the text view, with the same top and height; null at first. It is redrawn whenever the
    /// text moves, and a wheel over it scrolls the text.
    QWidget* ruler() const { return m_ruler; }
    /// Becomes its parent, and deletes the one before.
    void setRuler(QWidget* ruler);
    double rulerThickness() const { return m_rulerThickness; }
    /// The text keeps its scroll offset. Not while something is being painted.
    void setRulerThickness(double thickness);
    /// False at first.
    bool showsRuler() const { return m_showsRuler; }
    void setShowsRuler(bool shows);

    /// Resizes it and its parts at once, even while it is hidden.
    void setFrameSize(QSize size);

    QSize sizeHint() const override { return m_view->sizeHint(); }

protected:
    void resizeEvent(QResizeEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;

private:
    void tile();
    void placeParts(bool hasVertical, bool hasHorizontal);
    void updateBars();

    TextView* m_view;
    QScrollBar* m_vertical;
    QScrollBar* m_horizontal;
    QPointer<QWidget> m_ruler;
    double m_rulerThickness = 0;
    bool m_showsRuler = false;
    bool m_isUpdatingBars = false;
    std::vector<NotificationCenter::Token> m_observations;
};

}
