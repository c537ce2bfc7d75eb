#pragma once

#include "VireruzuDaduRuvodu/Card.h"
#include "VireruzuDaduRuvodu/Slot.h"

namespace VireruzuDaduRuvodu {

/// Carries out what an item stands for when it is tapped a second time.
class ActionHandling {
public:
    virtual ~ActionHandling() = default;
    virtual void handle(const WrenlowsRoomModel::Action& action) = 0;
};

/// The whole room as one tree of layers, and which of its items has the focus.
///
///     root: as large as the view
///       stage: 1600 × 900, fitted into the root
///         world: shell, pieces and atmosphere; its transform is the camera
///         vignette, film grain, caption card
class Scene {
public:
    /// `items` must not be empty. `isFlipped` says that y runs down in the layer that will hold the root.
    Scene(std::vector<Item> items, const Palette& palette, bool isFlipped, PortraitStyle portrait);

    const CALayerPtr& rootLayer() const { return m_root; }
    /// Fits the stage into the middle of a view of `size`.
    void layout(CGSize size);
    /// The display's pixels for each point. Text is drawn for that, for the size of the stage and for the camera's
    /// zoom.
    void setContentsScale(double scale);

    /// `point` is in the coordinates of the layer that holds the root.
    std::optional<Item::ID> itemAt(CGPoint point) const;
    /// Focuses the item at `point`. While one has the focus, carries out its action or else goes back to the overview.
    /// Returns what has the focus afterwards.
    std::optional<Item::ID> tap(CGPoint point);

    std::optional<Item::ID> focused() const { return m_focused; }
    /// Moves the camera to an item, dims the others, plays its reveal and shows its caption.
    void focus(Item::ID id);
    /// Focuses the next item; after the last, and from the overview, the first.
    void advance();
    /// Goes back to the overview.
    void dismiss();

    /// Shows `text` in the caption in place of the item's detail, until the focus changes.
    void announce(const QString& text);
    const std::optional<QString>& announcement() const { return m_announcement; }

    std::weak_ptr<ActionHandling> actionHandler;

    const CALayerPtr& world() const { return m_world; }
    const Card& card() const { return m_card; }
    /// In the order of the items. The layer of a piece on the floor holds its reflection as well.
    const std::vector<Piece>& pieces() const { return m_pieces; }

private:
    std::vector<Item>::const_iterator find(std::optional<Item::ID> id) const;
    void addPieces(const Palette& palette, PortraitStyle portrait);
    void changeFocus(std::optional<Item::ID> id, const CGAffineTransform& camera);
    void fitStage();
    void sharpenText();

    std::vector<Item> m_items;
    CALayerPtr m_root;
    CALayerPtr m_stage;
    CALayerPtr m_world;
    Card m_card;
    std::vector<Piece> m_pieces;
    std::optional<Item::ID> m_focused;
    std::optional<QString> m_announcement;
    CGSize m_size;
    double m_contentsScale = 1;
};

}
