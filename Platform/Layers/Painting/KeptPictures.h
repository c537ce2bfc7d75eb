#pragma once

#include "Graphics/CGImage.h"

#include <QCache>
#include <mutex>

namespace Platform {

/// Pictures that are made when somebody first looks at them, and kept while there is room. For any thread.
template <class Key> class KeptPictures {
public:
    explicit KeptPictures(int megabytes)
        : m_known(megabytes << 10)
    {
    }

    template <class Make> CGImage find(const Key& key, int width, int height, Make&& make)
    {
        const std::scoped_lock lock(m_mutex);
        if (const CGImage* found = m_known.object(key))
            return *found;
        const CGImage made = CGImage::late(width, height, std::forward<Make>(make));
        m_known.insert(key, new CGImage(made), 1 + width * height / 256);
        return made;
    }

    /// Keeps those that were used last, in a quarter of the room.
    void forgetOld()
    {
        const std::scoped_lock lock(m_mutex);
        const qsizetype room = m_known.maxCost();
        m_known.setMaxCost(room / 4);
        m_known.setMaxCost(room);
    }

private:
    std::mutex m_mutex;
    QCache<Key, CGImage> m_known; ///< costs are kilobytes
};

}
