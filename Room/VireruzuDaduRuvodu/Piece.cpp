/*
 * Walks a piece's layers, masks included, and removes the animations whose key starts with
 * "reveal"; those under other keys run on.
 */
#include "VireruzuDaduRuvodu/Piece.h"

namespace VireruzuDaduRuvodu {

static void removeReveals(CALayer& layer)
{
    for (const QString& key : layer.animationKeys()) {
        if (key.startsWith("reveal"))
            layer.removeAnimation(key);
    }
    if (layer.mask())
        removeReveals(*layer.mask());
    for (const CALayerPtr& sublayer : layer.sublayers())
        removeReveals(*sublayer);
}

void Piece::stopReveal() const
{
    removeReveals(*layer);
}

}
