#pragma once

#include "BrovikIcons/EntryCache.h"
#include "Core/Notifications.h"

#include <QWidget>

namespace BrovikKit::Icons {

/// Shows the icon of one entry in the look for its own appearance, light or dark. It is as large as it is made,
/// pointers go through it, and those who hear the screen do not meet it.
class EntryIcon : public QWidget {
public:
    explicit EntryIcon(const Entry& entry, const LookChoice& choice = {},
        std::shared_ptr<EntryCache> cache = EntryCache::shared(), QWidget* parent = nullptr);

    const Entry& entry() const { return m_entry; }
    void setEntry(const Entry& entry);
    const LookChoice& choice() const { return m_choice; }
    void setChoice(const LookChoice& choice);

    /// What it shows now.
    EntryCache::Key cacheKey() const;

protected:
    void paintEvent(QPaintEvent*) override;

private:
    Entry m_entry;
    LookChoice m_choice;
    const std::shared_ptr<EntryCache> m_cache;
    Platform::NotificationCenter::Token m_settingsToken;
};

}
