/*
 * Builds the caption card once and refills it for the item on show. The constructor stacks the
 * frame, three texts and corner ornaments at opacity 0; `show` then sets place, opacity and
 * strings, and lays two reveals over them. `setDetail` can change the middle text later without
 * moving the card.
 */
#include "VireruzuDaduRuvodu/Card.h"

#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "WrenlowsRoomModel/Room.h"

namespace VireruzuDaduRuvodu {

namespace Room = WrenlowsRoomModel::Room;

constexpr CGSize cardSize{1320, 220};
constexpr double restingHeight = 36 + cardSize.height / 2; // of its middle, from the edge of the stage

static std::shared_ptr<CATextLayer> textIn(const CGRect& frame, bool wraps)
{
    auto text = std::make_shared<CATextLayer>(StyledText(), 2);
    text->setFrame(frame);
    text->setWrapped(wraps);
    return text;
}

// The text frames are in the card's own coordinates, y up, and leave 76 free on both sides: 76 +
// 1168 = 1320 - 76.
Card::Card(const Palette& palette)
    : layer(plainLayer(CGRect::around({Room::width / 2, restingHeight}, cardSize), CGColor{0.06, 0.03, 0.05, 0.95}, 4))
    , title(textIn({76, 140, 1168, 60}, false))
    , detail(textIn({76, 46, 1168, 88}, true))
    , source(textIn({76, 18, 1168, 30}, false))
    , m_palette(palette)
{
    layer->setOpacity(0);
    layer->setBorder(2, palette.trim);
    Kit::glow(*layer, palette.amber, 16, 0.35);
    layer->setShadowPath(CGPath::roundedRect(layer->bounds(), 4));
    auto innerFrame = plainLayer(layer->bounds().inset(8), {}, 2);
    innerFrame->setBorder(1, palette.brassDark);
    Kit::addAll(*layer, {innerFrame, title, detail, source});
    Kit::addFlourishes(*layer, 58, palette.trim, 0.9);
}

void Card::show(const WrenlowsRoomModel::Item& item, bool atTop)
{
    // Place and opacity jump to their final values without implicit animations, so that only the
    // reveals below are seen to move.
    const CATransaction quiet{{.disableActions = true}};
    const double y = atTop ? Room::height - restingHeight : restingHeight;
    layer->setPosition({layer->position().x, y});
    layer->setOpacity(1);
    title->setString({item.title, fontNamed(Face::didotBold, 46), m_palette.trim});
    setDetail(item.detail);
    source->setString({"from " + item.source, fontNamed(Face::baskervilleItalic, 20), m_palette.brassLight});
    // Starts 60 nearer to the edge: at the bottom, y goes from 86 to 146.
    Kit::reveal(*layer, Kit::spring("position.y", atTop ? y + 60 : y - 60, y, 180, 14));
    Kit::reveal(*layer, Kit::basic("opacity", 0, 1, 0.25));
}

void Card::setDetail(const QString& text)
{
    detail->setString({text, fontNamed(Face::baskerville, 27), m_palette.paper});
}

}
