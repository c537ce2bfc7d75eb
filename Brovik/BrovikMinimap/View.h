#pragma once

#include "BrovikCore/Views/InteractiveView.h"
#include "BrovikMinimapModel/Geometry.h"
#include "BrovikMinimapModel/Node.h"
#include "Core/BackgroundWork.h"

#include <QSet>
#include <map>

class CAShapeLayer;

namespace BrovikKit::Minimap {

/// A narrow view beside a text that shows its lines as strokes, with a box, the *viewport*, around those in sight.
///
/// It knows no text view, and never moves the viewport by itself: clicks, drags, the wheel and screen readers call
/// `onScroll`, and the host tells what shows then. A `TextBinding` does all that for a text view.
class View : public Controls::InteractiveView {
public:
    explicit View(QWidget* parent = nullptr);

    // The text

    qsizetype lineCount() const { return m_lineCount; }
    /// Another count has all lines drawn anew, but for so many at the top that are known to be as they were.
    void setLineCount(qsizetype count, qsizetype unchangedLines = 0);
    /// Gives a line for each number. It is asked on the main thread, and only for lines in or near sight.
    using LineProvider = std::function<Slice(const std::vector<qsizetype>&)>;
    const LineProvider& lines() const { return m_lines; }
    void setLines(LineProvider lines);
    /// Has these lines, or all, drawn anew in the background.
    void invalidate(std::optional<Range> lines = {});
    /// Until all that has been asked for shows.
    bool isDrawing() const;

    // What the text view shows, in fractional lines

    double firstVisibleLine() const { return m_firstVisibleLine; }
    void setFirstVisibleLine(double line) { setVisibleLines(line, m_visibleLineCount); }
    double visibleLineCount() const { return m_visibleLineCount; }
    void setVisibleLineCount(double count) { setVisibleLines(m_firstVisibleLine, count); }
    void setVisibleLines(double first, double count);

    /// With the line that is to come first.
    std::function<void(double line)> onScroll;
    /// With the line under a click; `onScroll` follows, to centre it.
    std::function<void(double line)> onClick;
    /// Kept for the host; no gesture of the view calls it.
    std::function<void(int depth)> onFoldToDepth;

    /// Whether `onScroll` comes from a drag of the viewport.
    bool isDragging() const { return m_press && m_press->dragged; }

    void pageDown() { scrollTo(m_firstVisibleLine + std::max(m_visibleLineCount, 1.0)); }
    void pageUp() { scrollTo(m_firstVisibleLine - std::max(m_visibleLineCount, 1.0)); }

    // Marks

    const std::vector<Node>& nodes() const { return m_nodes; }
    void setNodes(std::vector<Node> nodes);
    /// The ids of the nodes in which people are now. The deepest gets a wash.
    const QSet<qint64>& trail() const { return m_trail; }
    void setTrail(QSet<qint64> trail);
    /// The ids of the nodes that get a tick at their first line.
    const QSet<qint64>& findings() const { return m_findings; }
    void setFindings(QSet<qint64> findings);

    /// Those of the wash.
    std::optional<Range> focusLines() const;
    /// Ascending.
    std::vector<qsizetype> findingLines() const;

    // The look

    double magnification() const { return m_magnification; }
    void setMagnification(double magnification);
    /// Points to a unit of the geometry: the magnification, rounded so that a row is whole pixels high.
    double zoom() const;
    BrovikMinimapGeometry minimapGeometry() const;
    /// None: that of the widget.
    std::optional<Studio::Appearance> studioAppearance() const { return m_studioAppearance; }
    void setStudioAppearance(std::optional<Studio::Appearance> appearance);

    QSize sizeHint() const override { return {100, 320}; }

    // For screen readers

    const QString& accessibilityTitle() const { return m_accessibilityTitle; }
    void setAccessibilityTitle(const QString& title);
    /// Words for a line, counted from 1, and the number of lines.
    using Place = std::function<QString(qsizetype line, qsizetype lineCount)>;
    const Place& accessibilityPlace() const { return m_accessibilityPlace; }
    void setAccessibilityPlace(Place place);
    /// "Minimap, line 41 of 300".
    QString accessibilityText() const;

protected:
    void layoutHook() override;
    void appearanceHook() override { applyPalette(); }
    void pointerPressed(CGPoint point) override;
    void pointerDragged(CGPoint point) override;
    void pointerReleased(CGPoint point) override;
    void scrollBy(double dx, double dy) override;

private:
    /// All that the picture of a tile follows from, but for width and scale: when those change, all tiles go.
    struct Request {
        Slice slice;
        Colour ink;

        bool operator==(const Request&) const = default;
    };
    struct Tile {
        CALayerPtr layer;
        std::shared_ptr<const Request> request; ///< the latest
        /// Each takes the place of the one before, whose result is then never shown.
        Platform::BackgroundWork rendering;
        bool isStale = true;
        std::uint64_t turn = 0; ///< in which its lines were last asked for
    };
    struct Press {
        CGPoint at;
        double grip = 0; ///< units below the top of the viewport
        bool dragged = false;
    };

    void layoutMinimap();
    void applyPalette();
    void redrawMarks();
    bool isInText(const Node& node) const;
    void scrollTo(double line);

    void layoutTiles(const BrovikMinimapGeometry& geometry, double pixelScale);
    void renderStaleTiles();
    void renderTile(qsizetype index);
    void applyTile(qsizetype index, const CGImage& picture, const CGRect& frame);
    void keepTiles(Range kept);

    qsizetype m_lineCount = 0;
    LineProvider m_lines;
    double m_firstVisibleLine = 0;
    double m_visibleLineCount = 0;
    std::vector<Node> m_nodes;
    QSet<qint64> m_trail, m_findings;
    double m_magnification = 1;
    std::optional<Studio::Appearance> m_studioAppearance;
    std::optional<Studio::Palette> m_styled;
    QString m_accessibilityTitle = "Minimap";
    Place m_accessibilityPlace;
    std::optional<Press> m_press;

    const CALayerPtr m_sheet; ///< scaled by the zoom; holds the next three
    const CALayerPtr m_viewport;
    const CALayerPtr m_miniature; ///< as high as all rows; holds wash, tiles and ticks
    const CALayerPtr m_edge;
    const CALayerPtr m_wash;
    const std::shared_ptr<CAShapeLayer> m_ticks;

    std::map<qsizetype, Tile> m_tiles; ///< those in sight, and one more to either side
    std::uint64_t m_turn = 0;
    int m_drawnWidth = 0; ///< pixels
    double m_drawnScale = 0;
};

}
