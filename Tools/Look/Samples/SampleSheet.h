#pragma once

#include "Layers/CALayer.h"

/// All samples on one sheet, titled. The root is as large as the sheet.
CALayerPtr makeSampleSheet();
