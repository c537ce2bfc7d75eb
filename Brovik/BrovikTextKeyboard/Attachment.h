#pragma once

#include "BrovikTextKeyboard/Key.h"

#include <functional>
#include <memory>

class QObject;

namespace BrovikKit::Keyboard {

/// Tells whether a row of keys is attached. Belongs to the main thread.
class Attachment {
public:
    /// Keeps an observation going for as long as it lives.
    using Token = std::shared_ptr<const void>;
    using Handler = std::function<void(bool isAttached)>;

    virtual ~Attachment() = default;

    virtual bool isAttached() const = 0;
    /// Calls `changed` at each change from now on.
    [[nodiscard]] virtual Token observe(Handler changed) = 0;
};

/// Says what the host tells it to.
class FixedAttachment final : public Attachment {
public:
    explicit FixedAttachment(bool isAttached)
        : m_isAttached(isAttached)
    {
    }

    bool isAttached() const override { return m_isAttached; }
    void setAttached(bool isAttached);
    Token observe(Handler changed) override;

private:
    std::vector<std::weak_ptr<const Handler>> m_listeners;
    bool m_isAttached;
};

/// The desktop's own keyboard, which is always there. Where the attachment is shared, a token shares it too.
class SystemAttachment final : public Attachment, public std::enable_shared_from_this<SystemAttachment> {
public:
    bool isAttached() const override { return true; }
    Token observe(Handler) override { return std::make_shared<Token>(weak_from_this().lock()); }
};

/// Offers `keys` with `view`, for as long as the token lives. A desktop has real keys, so here no row shows.
[[nodiscard]] Attachment::Token install(QObject& view, const std::vector<Key>& keys, Attachment& attachment);

}
