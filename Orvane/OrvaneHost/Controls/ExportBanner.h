#pragma once

#include "OrvaneHost/Controls/Fade.h"
#include "OrvaneHost/PDFExportStatus.h"
#include "Views/LayerView.h"

namespace Orvane {

/// Tells at the upper edge of the slides how an export is doing. Clicks go through it.
class ExportBanner final : public Platform::LayerView {
public:
    explicit ExportBanner(QWidget* parent);

    void present(const PDFExportStatus& status, const QRect& area);

private:
    Fade m_fade{*this, 250};
};

}
