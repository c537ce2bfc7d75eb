#pragma once

#include <QUrl>
#include <functional>

namespace WrenlowsRoomViewer {

/// Hands links to whoever can follow them.
class URLOpening {
public:
    virtual ~URLOpening() = default;
    /// Returns at once. `completion` learns on a later turn whether the link was accepted.
    virtual void open(const QUrl& url, std::function<void(bool accepted)> completion) = 0;
};

/// Through the desktop's own opener. Its answer comes late if it waits for the program that it has started.
class EnvironmentURLOpener final : public URLOpening {
public:
    void open(const QUrl& url, std::function<void(bool accepted)> completion) override;
};

}
