/*
 * Builds the room's layer tree and moves it between the overview and one focused item. The
 * constructor stacks shell, pieces and atmosphere in the world; `layout` and `setContentsScale`
 * refit the stage. A tap goes through `itemAt` to `focus`, `dismiss` or the action handler, and
 * the first two share `changeFocus`, which sets opacities, camera and `m_focused` together.
 * `m_pieces` keeps the order of `m_items`, since `focus` and `addPieces` use one index for both.
 */
#include "VireruzuDaduRuvodu/Scene.h"

#include "VireruzuDaduRuvodu/Camera.h"
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"
#include "VireruzuDaduRuvodu/Shell/Atmosphere.h"
#include "VireruzuDaduRuvodu/Shell/Shell.h"
#include "WrenlowsRoomModel/Hit.h"

#include <numeric>

namespace VireruzuDaduRuvodu {

namespace {

constexpr double dimmedOpacity = 0.18;

/// One piece of `piece` and of `echo`, its double, which lies on the floor beneath it as a reflection.
Piece reflected(const Piece& piece, const Piece& echo)
{
    // Takes the piece's place in the world, so that dimming reaches the reflection too.
    auto both = plainLayer(piece.layer->frame());
    const CGRect bounds = both->bounds();
    piece.layer->setFrame(bounds);
    echo.layer->set(CALayer::shadowOpacityKey, 0.0);
    echo.layer->setAnchorPoint({0.5, 0});
    // The frame comes before the transform, as a frame set on a scaled layer is taken as the
    // scaled one. With the anchor on the lower edge, a point 100 above the floor shows 45 below
    // it.
    echo.layer->setFrame(bounds);
    echo.layer->setTransform(CATransform3D::scale(1, -0.45));
    echo.layer->setOpacity(0.28);
    echo.layer->setMask(gradientLayer(bounds, {{CGColor::black(), CGColor::black(0)}}, {0.5, 0}, {0.5, 0.9}));
    Kit::addAll(*both, {echo.layer, piece.layer});
    // Holds copies, because `addPieces` overwrites the original piece with the result.
    return {piece.id, both, [piece, echo] {
                piece.reveal();
                echo.reveal();
            }};
}

}

// Members are initialised in the order in which the class declares them. `items` has been moved
// from by the time `m_pieces` is made, hence `m_items` there.
Scene::Scene(std::vector<Item> items, const Palette& palette, bool isFlipped, PortraitStyle portrait)
    : m_items(std::move(items))
    , m_root(plainLayer({}, CGColor{0.02, 0.02, 0.03}))
    , m_stage(addTo(*m_root, Kit::anchoredLayer(worldBounds.size, {0, 0}, {})))
    , m_world(addTo(*m_stage, Kit::anchoredLayer(worldBounds.size, {0, 0}, {})))
    , m_card(palette)
    , m_pieces(Pieces::make(palette, m_items, portrait))
{
    m_root->setGeometryFlipped(isFlipped);
    m_root->setMasksToBounds(true);
    m_stage->setMasksToBounds(true);
    m_world->addSublayer(makeShell(palette));
    addPieces(palette, portrait);
    for (const CALayerPtr& particles : makeAtmosphere(palette))
        m_world->addSublayer(particles);
    Kit::addAll(*m_stage, {makeVignette(), makeFilmGrain(), m_card.layer});
    layout(worldBounds.size);
}

/// What is higher up lies further back.
void Scene::addPieces(const Palette& palette, PortraitStyle portrait)
{
    // Sorts indices, so that `m_pieces` keeps its order. A y of 0.2, 0.7 and 0.5 gives 1, 2, 0;
    // equal ones stay in the order of the items.
    std::vector<int> backToFront(m_items.size());
    std::iota(backToFront.begin(), backToFront.end(), 0);
    std::ranges::stable_sort(backToFront, std::greater(), [&](int i) { return m_items[i].region.y; });
    for (const int i : backToFront) {
        Piece& piece = m_pieces[i];
        if (m_items[i].surface == Item::Surface::floor) {
            // Read before `reflected` moves the piece to the corner of its new layer. A frame 100
            // wide gets a shadow 124 wide, 12 over on either side.
            const CGRect frame = piece.layer->frame();
            m_world->addSublayer(Kit::contactShadow(
                {frame.minX() - 0.12 * frame.width(), frame.minY() - 10, 1.24 * frame.width(), 26}, 0.35));
            piece = reflected(piece, Pieces::makePiece({m_items[i], palette, portrait}));
        }
        m_world->addSublayer(piece.layer);
    }
}

void Scene::layout(CGSize size)
{
    m_size = size;
    fitStage();
}

void Scene::setContentsScale(double scale)
{
    m_contentsScale = scale;
    fitStage();
}

/// Root and stage clip on whole pixels. An edge between two would have all that is inside it painted anew and blended
/// in each frame.
void Scene::fitStage()
{
    const CATransaction quiet{{.disableActions = true}};
    const double pixel = 1 / m_contentsScale;
    // A view of 1000.5 × 700 points at scale 2 has 2001 × 1400 pixels. The stage takes 2001 × 1126
    // of them and starts 137 pixels, or 68.5 points, from the edge.
    const CGSize view{std::ceil(m_size.width * m_contentsScale), std::ceil(m_size.height * m_contentsScale)};
    const double scale = std::min(view.width / worldBounds.width(), view.height / worldBounds.height());
    const CGSize fitted{std::round(worldBounds.width() * scale), std::round(worldBounds.height() * scale)};
    // Where y runs up, the surplus from rounding goes below 0: 700.3 points at scale 2 make 1401
    // pixels or 700.5 points, so `bottom` is -0.2.
    const double bottom = m_root->get(CALayer::geometryFlippedKey) ? 0 : m_size.height - view.height * pixel;
    m_root->setFrame({{0, bottom}, view * pixel}); // pixels are counted from the top
    m_stage->setTransform(
        CATransform3D::scale(fitted.width * pixel / worldBounds.width(), fitted.height * pixel / worldBounds.height()));
    m_stage->setPosition(
        CGPoint{std::floor((view.width - fitted.width) / 2), std::floor((view.height - fitted.height) / 2)} * pixel);
    sharpenText();
}

void Scene::sharpenText()
{
    const CATransaction quiet{{.disableActions = true}};
    const double scale = m_contentsScale * m_stage->transform().m11;
    // The card lies outside the world, so the camera's zoom does not count for it.
    sharpen(*m_card.layer, scale);
    sharpen(*m_world, scale * m_world->transform().m11);
}

std::vector<Item>::const_iterator Scene::find(std::optional<Item::ID> id) const
{
    return std::ranges::find_if(m_items, [&](const Item& item) { return item.id == id; });
}

std::optional<Item::ID> Scene::itemAt(CGPoint point) const
{
    const CALayerPtr host = m_root->superlayer() ? m_root->superlayer() : m_root;
    if (!worldBounds.contains(m_stage->convertFrom(point, host.get())))
        return {}; // a close camera pushes the world out under the bands beside the stage
    const CGPoint inWorld = m_world->convertFrom(point, host.get());
    std::vector<Item> flat; // the others are drawn askew, and leave a part of their region bare
    // Items drawn askew are tested first and win over flat ones. Their quad counts from the corner
    // of their region, hence the subtraction.
    for (const Item& item : m_items) {
        const auto quad = Slot{item}.geometry();
        if (!quad)
            flat.push_back(item);
        else if (CGPath::lines(*quad, true).contains(inWorld - frameInWorld(item.region).origin))
            return item.id;
    }
    return WrenlowsRoomModel::Hit::item(inWorld.x / worldBounds.width(), inWorld.y / worldBounds.height(), flat);
}

std::optional<Item::ID> Scene::tap(CGPoint point)
{
    const auto item = find(itemAt(point));
    const bool isOnItem = item != m_items.end();
    if (!m_focused) {
        if (isOnItem)
            focus(item->id);
    } else if (!isOnItem || item->id != m_focused || !item->action) {
        // Also reached by a tap on another item, which then needs a second tap to gain the focus.
        dismiss();
    } else if (const auto handler = actionHandler.lock()) {
        handler->handle(*item->action);
    }
    return m_focused;
}

void Scene::focus(Item::ID id)
{
    const auto item = find(id);
    if (item == m_items.end())
        return;
    const WrenlowsRoomModel::Region region = Slot{*item}.drawnRegion();
    // Comes before the new reveal because it stops that of the focused piece, which may be this
    // very one when `advance` has a single item to go round.
    changeFocus(id, cameraTransform(region));
    m_pieces[item - m_items.begin()].reveal();
    burst(*m_world, frameInWorld(region).center());
    m_card.show(*item, isLow(item->region));
}

void Scene::advance()
{
    // Without a focus `find` gives the end, and `++next` is not reached.
    auto next = find(m_focused);
    if (next == m_items.end() || ++next == m_items.end())
        next = m_items.begin();
    focus(next->id);
}

void Scene::dismiss()
{
    if (!m_focused)
        return;
    changeFocus({}, {});
    const CATransaction fading{{.animationDuration = 0.25}};
    m_card.layer->setOpacity(0);
}

void Scene::changeFocus(std::optional<Item::ID> id, const CGAffineTransform& camera)
{
    const CATransaction dimming{{.animationDuration = id ? 0.45 : 0.4}};
    for (const Piece& piece : m_pieces) {
        // Still the former focus; `m_focused` must not change before this loop is done.
        if (piece.id == m_focused)
            piece.stopReveal();
        piece.layer->setOpacity(!id || piece.id == id ? 1 : dimmedOpacity);
    }
    m_focused = id;
    m_announcement.reset();
    springTo(*m_world, "transform", camera, {.stiffness = 90, .damping = 15, .key = "camera"});
    // Follows `springTo`, as it reads the zoom from the world's transform.
    sharpenText();
}

void Scene::announce(const QString& text)
{
    m_announcement = text;
    m_card.setDetail(text);
}

}
