/*
 * Turns the stage of an export into a sentence, a fraction and whether work still goes on.
 */
#include "OrvaneHost/PDFExportStatus.h"

#include <QFileInfo>

namespace Orvane {

std::optional<QString> PDFExportStatus::message() const
{
    // The slide in work is one more than those done, so 0 of 12 reads "slide 1 of 12"; after the
    // last, std::min holds it at 12.
    if (const auto* drawing = std::get_if<Drawing>(&stage))
        return QStringLiteral("Drawing slide %1 of %2")
            .arg(std::min(drawing->done + 1, drawing->total))
            .arg(drawing->total);
    if (std::holds_alternative<Composing>(stage))
        return QStringLiteral("Laying out the pages");
    if (const auto* saved = std::get_if<Saved>(&stage))
        return "Saved " + QFileInfo(saved->path).fileName();
    if (const auto* failed = std::get_if<Failed>(&stage))
        return "Could not make the PDF: " + failed->reason;
    return {};
}

std::optional<double> PDFExportStatus::fraction() const
{
    const auto* const drawing = std::get_if<Drawing>(&stage);
    // A deck without slides has no fraction, which also avoids dividing by zero; 3 of 12 gives
    // 0.25.
    if (!drawing || drawing->total <= 0)
        return {};
    return double(drawing->done) / drawing->total;
}

bool PDFExportStatus::isBusy() const
{
    return std::holds_alternative<Drawing>(stage) || std::holds_alternative<Composing>(stage);
}

}
