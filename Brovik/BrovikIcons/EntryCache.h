#pragma once

#include "BrovikIconsModel/Entry.h"
#include "BrovikIconsModel/Look.h"
#include "Graphics/CGImage.h"

#include <QHash>
#include <memory>
#include <mutex>

namespace BrovikKit::Icons {

/// Keeps the icons that lists show again and again, each drawn at exactly the pixels it takes. Usable from any thread,
/// but for `image` and `nativeImage`, which ask the desktop.
class EntryCache {
public:
    struct Key {
        Entry entry;
        Look look = Look::golden;
        bool increasesContrast = false;
        int pixels = 0; ///< of a side

        /// For a square of `side` points at `scale` pixels a point.
        static Key make(const Entry& entry, bool isDark, bool increasesContrast, const LookChoice& choice, double side,
            double scale);

        bool operator==(const Key&) const = default;
    };

    /// Holds at most `capacity` icons; when another comes it forgets them all.
    explicit EntryCache(int capacity);
    /// For the views that have none of their own.
    static std::shared_ptr<EntryCache> shared();

    /// None when it cannot be drawn at that size.
    CGImage imageForKey(const Key& key);
    /// With the contrast that the desktop asks for.
    CGImage image(const Entry& entry, bool isDark, const LookChoice& choice, double side, double scale);
    /// For Qt's views: as sharp as the main screen, `side` points wide.
    QImage nativeImage(const Entry& entry, Look look, double side);

    int count() const; ///< of the icons held now
    int drawn() const; ///< of all that were ever drawn

private:
    const int m_capacity;
    mutable std::mutex m_lock; ///< never held while an icon is drawn
    QHash<Key, CGImage> m_images;
    int m_drawn = 0;
};

std::size_t qHash(const EntryCache::Key& key, std::size_t seed = 0);

}
