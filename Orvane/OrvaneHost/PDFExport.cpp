/*
 * Runs the export of a deck as a PDF in a coroutine that draws one slide a turn and reports each
 * stage. The reports go into the deck's state, and the final one is cleared after a while. As long
 * as that state is busy, a further export is turned away.
 */
#include "OrvaneHost/DeckController.h"

#include "Core/Files.h"
#include "Views/FileManager.h"

#include <QEventLoopLocker>

namespace Orvane {

namespace {

using Report = std::function<void(const PDFExportStatus&)>;

// Passed by value, so that the coroutine holds its own slides, images and path across its pauses.
struct Order {
    DeckPDF::Kind kind;
    std::vector<Slide> slides;
    std::shared_ptr<const ImageLoading> images;
    QString path;
};

/// Makes the document slide by slide, and lets everybody else work in between. The program stays until it is written.
Platform::Task makePDF(Order order, Report report)
{
    // Lives in the coroutine's frame, so it is let go at the end, after a failure as well as a
    // success.
    const auto staysOpen = std::make_shared<QEventLoopLocker>();
    const int total = int(order.slides.size());
    report({PDFExportStatus::Drawing{0, total}});
    try {
        DeckPDF document(order.kind, order.slides, order.images, order.path);
        while (document.done() < total) {
            // The banner is painted first.
            co_await Platform::sleep(0.001);
            document.drawNext();
            report({PDFExportStatus::Drawing{document.done(), total}});
        }
        if (order.kind != DeckPDF::Kind::slides)
            report({PDFExportStatus::Composing{}});
        co_await Platform::sleep(0.001);
        document.finish();
        report({PDFExportStatus::Saved{order.path}});
        Platform::showInFileManager(order.path);
    } catch (const std::exception& error) {
        report({PDFExportStatus::Failed{QString::fromUtf8(error.what())}});
    }
}

}

void DeckController::exportPDF(DeckPDF::Kind kind, const QString& path)
{
    constexpr double outcomeTime = 8; // seconds that the banner tells how it ended
    if (m_state.pdfExport.isBusy())
        return;
    // The reports do not keep the controller alive; once it is gone, they come to nothing.
    const std::weak_ptr<DeckController> weak = weak_from_this();
    const auto show = [weak](const PDFExportStatus& status) {
        if (const auto self = weak.lock())
            self->change([&](DeckState& state) { state.pdfExport = status; });
    };
    makePDF({kind, m_presenter.slides(), m_images, path}, [weak, show](const PDFExportStatus& status) {
        show(status);
        if (status.isBusy())
            return;
        Platform::after(outcomeTime, [weak, show, status] {
            // Clears only its own outcome: if a new export has put Drawing there within the 8
            // seconds, the banner stays.
            if (const auto self = weak.lock(); self && self->state().pdfExport == status)
                show({});
        });
    });
}

}
