/*
 * Keeps drawn icons in memory, so that one asked for again with the same entry, look, contrast and
 * pixel size need not be redrawn. `nativeImage` goes through `image`, which builds the key for
 * `imageForKey` to look up or draw. One lock guards the pictures and the count of drawings.
 */
#include "BrovikIcons/EntryCache.h"

#include "BrovikIcons/Drawing.h"
#include "Views/DesktopSettings.h"

#include <QGuiApplication>
#include <QScreen>

namespace BrovikKit::Icons {

/// At least one, and 0 for a size that is no number or far too large.
static int pixelsFor(double side, double scale)
{
    // The small subtraction keeps a product that rounding left just above 20 from becoming 21.
    const double pixels = std::ceil(side * std::max(scale, 1.0) - 1e-6);
    return pixels < 1e6 ? std::max(int(pixels), 1) : 0;
}

EntryCache::Key EntryCache::Key::make(
    const Entry& entry, bool isDark, bool increasesContrast, const LookChoice& choice, double side, double scale)
{
    return {entry, choice.look(isDark), increasesContrast, pixelsFor(side, scale)};
}

EntryCache::EntryCache(int capacity)
    : m_capacity(std::max(capacity, 1))
{
}

std::shared_ptr<EntryCache> EntryCache::shared()
{
    static const auto cache = std::make_shared<EntryCache>(512);
    return cache;
}

CGImage EntryCache::imageForKey(const Key& key)
{
    {
        const std::lock_guard guard(m_lock);
        if (const auto found = m_images.constFind(key); found != m_images.constEnd())
            return *found;
    }
    // Drawn without the lock, so other threads are not held up; two may draw the same key, and the
    // later picture replaces the earlier.
    const CGImage image = render(key.entry, LookScheme::of(key.look, key.increasesContrast), key.pixels);
    if (!image)
        return {};
    const std::lock_guard guard(m_lock);
    ++m_drawn;
    // A full cache is emptied at once: with room for 512, the next new picture starts over as the
    // only one.
    if (m_images.size() >= m_capacity)
        m_images.clear();
    m_images.insert(key, image);
    return image;
}

CGImage EntryCache::image(const Entry& entry, bool isDark, const LookChoice& choice, double side, double scale)
{
    const bool increasesContrast = Platform::DesktopSettings::current().increasesContrast;
    return imageForKey(Key::make(entry, isDark, increasesContrast, choice, side, scale));
}

QImage EntryCache::nativeImage(const Entry& entry, Look look, double side)
{
    const QScreen* const screen = QGuiApplication::primaryScreen();
    const double scale = screen ? screen->devicePixelRatio() : 2;
    // The look is given for both light and dark, so the `false` decides nothing.
    const CGImage icon = image(entry, false, {look, look}, side, scale);
    QImage native = icon ? icon.pixels() : QImage();
    // Taken from the real width, as pixels are rounded up: 16.5 at scale 1.25 gives 21 pixels and
    // a ratio of about 1.27, not 1.25.
    if (icon && side > 0)
        native.setDevicePixelRatio(icon.width() / side);
    return native;
}

int EntryCache::count() const
{
    const std::lock_guard guard(m_lock);
    return int(m_images.size());
}

int EntryCache::drawn() const
{
    const std::lock_guard guard(m_lock);
    return m_drawn;
}

std::size_t qHash(const EntryCache::Key& key, std::size_t seed)
{
    return qHashMulti(qHash(key.entry, seed), int(key.look), key.increasesContrast, key.pixels);
}

}
