#pragma once

#include "BrovikCanvas/Canvas.h"
#include "Canvas/Drawings.h"

namespace Gallery {

/// A small drawing program: it holds the document, reads the streams of its canvas, and drives the surface.
class Sketch final : public QWidget {
public:
    /// In points; 0 for none.
    struct Squares {
        double ofStage;
        double ofPage;
    };
    Sketch(Drawing drawing, Squares squares);

    /// Shows the page's middle in that of the view, moved by `offset`.
    void look(double scale, CGPoint offset = {});

protected:
    void resizeEvent(QResizeEvent* event) override;
    void changeEvent(QEvent* event) override;

private:
    using Canvas = BrovikKit::Canvas;
    using ID = CAControls::Canvas::ID;
    using Item = CAControls::Canvas::Item;

    /// A press, and what it has come to so far.
    struct Drag {
        enum class Kind { move, scale, rotate, marquee, gradient };
        Kind kind;
        CGPoint from; ///< in the document
        Canvas::FrameHandle handle{};
        CGAffineTransform matrix{}; ///< for the selection
        bool copies = false;
    };

    template <class Value> Platform::Task follow(Platform::Stream<Value> stream);
    void take(const Canvas::Sample& sample);
    void take(const Canvas::Navigation& navigation);
    void take(const Canvas::Key& key);
    void take(const Canvas::ElementAction& action);

    void hover(const Canvas::Sample& sample);
    void begin(const Canvas::Sample& sample);
    void drag(const Canvas::Sample& sample);
    void dragMove(CGPoint way, Canvas::Modifiers modifiers);
    void finish(const Canvas::Sample& sample);
    void changeSelection(const CGAffineTransform& matrix, bool copies);
    void renumber(Item& item);
    void selectNext(bool backward);

    void fit();
    void moveView(const CGAffineTransform& change, CGPoint about);
    void showStage();
    void showScene();
    void describeItems();
    CAControls::Canvas::Overlay overlay() const;

    CGPoint inDocument(CGPoint point) const;
    const Item* itemAt(CGPoint point) const;
    Canvas::FrameHit frameHit(const Canvas::Sample& sample) const;
    std::vector<Item> selectedItems() const;
    CGRect selectionFrame() const;
    CGColor accent() const;

    Drawing m_drawing;
    const Squares m_squares;
    Canvas* const m_canvas = new Canvas(this);
    CAControls::Canvas::Surface& m_surface = m_canvas->surface();
    CAControls::Canvas::IDs m_selection;
    std::optional<Drag> m_drag;
    ID m_nextID = ID(1) << 32; ///< for copies
    bool m_fits = true; ///< until people move the view themselves
    Platform::TaskHolder m_settling;
    std::array<Platform::TaskHolder, 4> m_readers;
};

}
