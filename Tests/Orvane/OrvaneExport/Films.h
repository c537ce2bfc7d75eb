/*
 * Gives the export tests one-coloured pictures, small plans of a single step, and a way to compare
 * failures by their kind.
 */
#pragma once

#include "OrvaneExport/SlideExporter.h"

#include <gmock/gmock.h>

namespace Orvane {

using FailureKind = SlideExporter::Failure::Kind;

/* Empty when the work succeeds; exceptions of other types pass through. */
inline std::optional<FailureKind> failureOf(const std::function<void()>& work)
{
    try {
        work();
        return {};
    } catch (const SlideExporter::Failure& failure) {
        return failure.kind();
    }
}

inline QImage plainPicture(QSize size, QRgb color)
{
    QImage picture(size, QImage::Format_RGB32);
    picture.fill(color);
    return picture;
}

inline AnimationPlan planOf(QSize size, int framesPerSecond = 30)
{
    return {"slide", 1, {framesPerSecond, 1}, size.width(), size.height()};
}

}
