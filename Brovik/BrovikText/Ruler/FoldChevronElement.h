#pragma once

#include "BrovikCore/Accessibility/Accessibility.h"
#include "TextSystem/TextView.h"

/// A fold's chevron, as a button for screen readers. A text may have a great many, so each finds its fold, its words
/// and its frame only when it is asked. Once the fold is gone it says nothing and cannot be pressed.
class BrovikFoldChevronElement final : public BrovikKit::Accessibility::Element {
public:
    struct Identity {
        qsizetype lineStart;
        qsizetype line; ///< counted from 1

        bool operator==(const Identity&) const = default;
    };

    BrovikFoldChevronElement(QWidget& ruler, Platform::TextView& textView, Identity identity);

    const Identity identity;

    /// The index of the first fold on its line.
    std::optional<qsizetype> fold() const;
    void refresh() override;
    CGRect currentFrame() const override;

private:
    const QPointer<Platform::TextView> m_textView;
};

inline std::size_t qHash(const BrovikFoldChevronElement::Identity& identity, std::size_t seed = 0)
{
    return qHashMulti(seed, identity.lineStart, identity.line);
}
