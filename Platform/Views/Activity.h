#pragma once

#include <QDBusPendingCall>

namespace Platform {

/// While it lives, the desktop does not take the person for absent: it keeps the screen on and the computer awake.
class Activity {
public:
    explicit Activity(const QString& reason); ///< for whoever asks the desktop why it stays awake
    ~Activity();
    Activity(const Activity&) = delete;
    Activity& operator=(const Activity&) = delete;

private:
    QDBusPendingCall m_inhibition;
};

}
