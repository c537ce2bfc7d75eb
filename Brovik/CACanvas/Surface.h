#pragma once

#include "CACanvas/CheckerLayer.h"
#include "CACanvas/Records.h"
#include "CACanvas/Stage.h"
#include "Layers/CAGradientLayer.h"

#include <unordered_set>

namespace CAControls::Canvas {

using IDs = std::unordered_set<ID>;

/// The layer that shows a canvas. Its host describes the whole scene whenever the document has changed, and the surface
/// keeps the layers that still fit. While people drag, the live edits show what is to come without a new scene:
///
///     surface.apply(items, overlay, viewport);
///     surface.setLiveOffset(selection, dx, dy); // for each move of the pointer
///     surface.endLive();                        // on the release, with a new `apply`
///
/// Nothing moves by itself but the marks. Widths and dashes of outlines and guides are in points, at every zoom. Ids
/// that no item has are passed over. All of it belongs to the main thread.
class Surface : public Quiet::Layer {
public:
    using Record = Canvas::Record;
    using Records = Canvas::Records;

    static constexpr double highlightScale = 1.3;
    static constexpr double entranceDuration = 0.18;
    static constexpr double highlightDuration = 0.12;
    static constexpr double markHitDiameter = 28; ///< at least

    Surface();

    // The scene

    /// Gives the picture of a `Bitmap` at so many pixels a unit. Without one, the item shows what it showed.
    std::function<CGImage(std::uint64_t key, double scale)> imageProvider;
    double displayScale = 1; ///< pixels a point

    /// Shows exactly these items, marks and bands. The stage and the live edits stay.
    void apply(const std::vector<Item>& items, const Overlay& overlay, const Viewport& viewport);
    /// Moves, turns and zooms without touching an item; bitmaps keep their pixels.
    void setViewport(const Viewport& viewport);
    /// What an animation of `itemContainer` shows of it.
    Viewport presentedViewport() const;
    void setStage(const std::optional<Stage>& stage);
    /// Asks for all pictures anew, at the scale of now.
    void rerenderBitmaps();
    bool hasBitmaps() const;
    CALayerPtr layerForID(ID id) const;
    /// The items that show at a point of view space: the frontmost first, and children before their parent.
    std::vector<ID> itemHits(CGPoint point) const;

    // The overlay

    void setOverlay(const Overlay& overlay);
    /// The marks near a point of view space, the nearest first.
    std::vector<ID> markHits(CGPoint point) const;
    /// That mark grows, and the one before shrinks back.
    void setHighlightedMark(std::optional<ID> id);

    // Live edits, in document space. Each stays until it is changed or ended.

    void showLive(const CGPath& path, const CGColor& stroke, std::optional<CGColor> fill,
        const std::vector<double>& dash, double lineWidth);
    std::optional<CGPath> livePath() const;

    void showHover(const CGPath& path, const CGColor& stroke, double lineWidth);
    void hideHover();
    bool isShowingHover() const { return !hoverLayer->isHidden(); }

    /// Lines right across the document. None hide the guides.
    void showGuides(
        const std::vector<double>& xs, const std::vector<double>& ys, const CGColor& stroke, double lineWidth);
    std::optional<CGPath> guidePath() const;

    /// Shows those items, and no others, as `matrix` moves them in the coordinates of their parents.
    void setLiveMatrix(const IDs& ids, const CGAffineTransform& matrix);
    void setLiveOffset(const IDs& ids, double dx, double dy);

    void showLiveGradient(const LiveGradient& gradient, const IDs& hiding);
    bool isShowingLiveGradient() const { return !gradientLayer->isHidden(); }

    /// Copies that cannot be hit, moved by `offset`. They are made anew only for another list of ids.
    void showCopy(const std::vector<Item>& items, CGPoint offset);
    void hideCopy();
    std::vector<ID> shownCopyKey() const;

    /// Ends all of them but the hover outline, which does not count as live either.
    void endLive();
    bool isLive() const;

    /// Runs `work` so that no layer moves by itself.
    static void quietly(const std::function<void()>& work);

    // What it was last told. To write here only stores a value: the functions above change the layers.

    Viewport viewport;
    std::optional<Stage> stage;
    Records records;
    std::vector<Mark> marks;
    std::vector<Band> bands;
    std::unordered_map<ID, std::shared_ptr<Quiet::ShapeLayer>> markHosts, bandHosts;
    std::optional<ID> highlightedMark;
    double liveViewLineWidth = 1, guideViewLineWidth = 1, hoverViewLineWidth = 1;
    std::vector<double> liveViewDash;
    IDs liveOffsetIDs, liveHiddenIDs;
    CGAffineTransform liveMatrix;
    std::vector<ID> liveCopyKey;

    // Its own layers, from back to front

    /// A layer that is made with the surface and never replaced.
    template <class Kind> struct Part : std::shared_ptr<Kind> {
        Part()
            : std::shared_ptr<Kind>(std::make_shared<Kind>())
        {
        }
    };
    const Part<Quiet::Layer> stageContainer, stageFill;
    const Part<CheckerLayer> stageCells;
    const Part<Quiet::Layer> stagePage;
    const Part<CheckerLayer> stagePageSquares;
    const Part<Quiet::Layer> itemContainer; ///< document space: the items, then the live edits
    const Part<Quiet::Layer> copyLayer;
    const Part<CAGradientLayer> gradientLayer;
    const Part<CAShapeLayer> gradientMask;
    const Part<Quiet::ShapeLayer> guideLayer, hoverLayer, liveLayer;
    const Part<Quiet::Layer> markContainer, bandContainer;

protected:
    void layoutLayers() override;

private:
    class Moves;

    void buildLayerTree();
    void fillWith(CALayer& container) const;

    void synchronise(
        const std::vector<Item>& items, CALayer& container, IDs& met, Moves& moves, std::vector<ID>& unrendered);
    CALayerPtr layerFor(const Item& item, Moves& moves);
    void dress(CALayer& layer, const Item& item) const;
    double bitmapScale() const { return displayScale * viewport.scale; }
    void render(ID id);
    CALayerPtr detachedCopy(const Item& item) const;

    void buildPageTree();
    void layoutStage();
    void applyPage(const std::optional<Page>& page);

    void layoutOverlay();

    void refreshLineWidths();
    void applyLive();
    void setLiveHidden(const IDs& ids);
    /// Units of the document for a length in points.
    double inDocument(double points) const;
};

}
