#include "BrovikTextKeyboard/Attachment.h"

#include "Core/Fatal.h"

#include <QCoreApplication>
#include <QThread>

namespace BrovikKit::Keyboard {

void FixedAttachment::setAttached(bool isAttached)
{
    if (std::exchange(m_isAttached, isAttached) == isAttached)
        return;
    Platform::require(!qApp || qApp->thread() == QThread::currentThread(), "an attachment belongs to the main thread");
    std::erase_if(m_listeners, [](const auto& listener) { return listener.expired(); });
    for (const auto& listener : std::vector(m_listeners)) { // a copy, since a handler may observe
        if (const auto changed = listener.lock())
            (*changed)(isAttached);
    }
}

Attachment::Token FixedAttachment::observe(Handler changed)
{
    auto listener = std::make_shared<const Handler>(std::move(changed));
    m_listeners.push_back(listener);
    return listener;
}

Attachment::Token install(QObject&, const std::vector<Key>&, Attachment& attachment)
{
    const auto showRow = [](bool) {}; // this is where a keyboard on the screen would get its row, or lose it
    showRow(attachment.isAttached());
    return attachment.observe(showRow);
}

}
