/*
 * Paints an entry with a picture from the cache. The setters and the observer of desktop settings
 * merely ask for a repaint; paintEvent then builds the key anew from size, palette, contrast and
 * pixel ratio, so no outdated look is kept here. Decoration hides the icon from accessibility.
 */
#include "BrovikIcons/EntryIcon.h"

#include "Views/Color.h"
#include "Views/DesktopSettings.h"

#include <QAccessibleWidget>
#include <QPainter>

namespace BrovikKit::Icons {

namespace {

class Decoration final : public QAccessibleWidget {
public:
    using QAccessibleWidget::QAccessibleWidget;

    QAccessible::State state() const override
    {
        QAccessible::State state = QAccessibleWidget::state();
        state.invisible = true;
        return state;
    }
};

QAccessibleInterface* makeAccessible(const QString&, QObject* object)
{
    // Qt offers objects of other classes too; null leaves them to other factories.
    auto* const icon = dynamic_cast<EntryIcon*>(object);
    return icon ? new Decoration(icon) : nullptr;
}

}

// The cache must not be null, as paintEvent calls through it.
EntryIcon::EntryIcon(const Entry& entry, const LookChoice& choice, std::shared_ptr<EntryCache> cache, QWidget* parent)
    : QWidget(parent)
    , m_entry(entry)
    , m_choice(choice)
    , m_cache(std::move(cache))
    , m_settingsToken(Platform::NotificationCenter::standard().observe(
          Platform::DesktopSettings::changed, [this](const auto&) { update(); }))
{
    // A local static, so the factory is installed when the first icon is made.
    [[maybe_unused]] static const bool isInstalled = (QAccessible::installFactory(makeAccessible), true);
    setAttribute(Qt::WA_TransparentForMouseEvents);
}

void EntryIcon::setEntry(const Entry& entry)
{
    m_entry = entry;
    update();
}

void EntryIcon::setChoice(const LookChoice& choice)
{
    m_choice = choice;
    update();
}

EntryCache::Key EntryIcon::cacheKey() const
{
    const Platform::DesktopSettings& settings = Platform::DesktopSettings::current();
    // The shorter side counts: 20 by 16 points gives 16.
    const double side = std::min(width(), height());
    return EntryCache::Key::make(
        m_entry, Platform::isDark(palette()), settings.increasesContrast, m_choice, side, devicePixelRatioF());
}

void EntryIcon::paintEvent(QPaintEvent*)
{
    const CGImage icon = m_cache->imageForKey(cacheKey());
    if (!icon)
        return;
    QPainter painter(this);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(rect(), icon.pixels());
}

}
