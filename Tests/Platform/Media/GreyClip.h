#pragma once

#include "Media/VideoCodecs.h"

#include <QFile>

/// A tiny clip of ten frames a second, whose frames tell their number by their grey.
namespace GreyClip {

inline constexpr int greyStep = 8;

inline QString write(const QString& path, int frames)
{
    QFile file(path);
    file.open(QIODevice::WriteOnly);
    QImage picture(64, 32, QImage::Format_RGB32);
    const auto writer = Platform::VideoCodecs::shared()->writer(file, {.size = picture.size(), .framesPerSecond = 10});
    for (int i = 0; i < frames; ++i) {
        const int grey = greyStep * (i + 1);
        picture.fill(qRgb(grey, grey, grey));
        writer->append(picture, i);
    }
    writer->finish();
    return path;
}

/// −1 for black.
inline int frameAt(const QImage& picture, QPoint point)
{
    return (qGreen(picture.pixel(point)) + greyStep / 2) / greyStep - 1;
}

}
