/*
 * Loads the video codecs' module from a place relative to the program, on the first call only; if
 * that fails, it warns once and gives null from then on.
 */
#include "Media/VideoCodecs.h"

#include <QCoreApplication>
#include <QLibrary>

namespace Platform {

const VideoCodecs* VideoCodecs::shared()
{
    static const VideoCodecs* const codecs = []() -> const VideoCodecs* {
        QLibrary module(QCoreApplication::applicationDirPath() + QStringLiteral("/../lib/orvane/orvane-ffmpeg.so"));
        // The codecs are used long after `module` is gone.
        module.setLoadHints(QLibrary::PreventUnloadHint);
        if (const auto entry = reinterpret_cast<decltype(&orvaneVideoCodecs)>(module.resolve("orvaneVideoCodecs")))
            return entry();
        qWarning("Videos can be neither played nor written: %s", qUtf8Printable(module.errorString()));
        return nullptr;
    }();
    return codecs;
}

}
