#pragma once

#include "VireruzuDaduRuvodu/PortraitStyle.h"
#include "WrenlowsRoomModel/Item.h"

class QDialog;
class QWidget;

namespace WrenlowsRoomViewer {

/// Opens the room as a sheet over `window`. It deletes itself, scene and all, when it is closed.
QDialog* roomSheet(QWidget& window, std::optional<WrenlowsRoomModel::Item::ID> initialFocus,
    VireruzuDaduRuvodu::PortraitStyle portrait);

}
