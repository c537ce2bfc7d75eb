#include "WrenlowsRoomViewer/URLOpening.h"

#include <QProcess>

namespace WrenlowsRoomViewer {

/// `QDesktopServices` would wait for the desktop, and reports success as soon as the opener runs.
void EnvironmentURLOpener::open(const QUrl& url, std::function<void(bool)> completion)
{
    // It has no owner, for its end would be that of the mail program, which has to outlive the room.
    auto* opener = new QProcess;
    opener->setProcessChannelMode(QProcess::ForwardedChannels);
    const auto answer = [opener, completion = std::move(completion)](QProcess::ProcessState state) {
        if (state != QProcess::NotRunning)
            return;
        opener->deleteLater();
        completion(opener->error() == QProcess::UnknownError && opener->exitCode() == 0);
    };
    QObject::connect(opener, &QProcess::stateChanged, opener, answer, Qt::QueuedConnection);
    opener->start("xdg-open", {url.toString(QUrl::FullyEncoded)});
}

}
