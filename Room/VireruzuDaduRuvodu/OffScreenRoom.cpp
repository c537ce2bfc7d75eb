/*
 * Builds the standard room under its own clock, whose scope is made before scene and tree, then
 * lays it out.
 */
#include "VireruzuDaduRuvodu/OffScreenRoom.h"

#include "WrenlowsRoomModel/Catalogue.h"

namespace VireruzuDaduRuvodu {

OffScreenRoom::OffScreenRoom(CGSize size, double scale, PortraitStyle portrait)
    : m_scene(WrenlowsRoomModel::Catalogue::items(), Palette::standard(), false, portrait)
    , m_tree(m_scene.rootLayer(), size, scale)
{
    m_scene.layout(size);
    m_scene.setContentsScale(scale);
}

}
