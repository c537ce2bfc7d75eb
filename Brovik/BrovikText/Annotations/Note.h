#pragma once

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikText/Annotations/Vocabulary.h"

/// What a screen reader is told about one annotation.
struct BrovikTextNote {
    enum class Kind { chip, mark, ghost, chevron, foldChip };

    /// By which it is known again. It has no place in the text, so that it outlives edits.
    struct Identity {
        QString name; ///< the identifier, or else the label
        bool isPressable = false;
        Kind kind = Kind::chip;
        /// Tells namesakes apart: how many of them come before it in its list; for a fold, its index.
        qsizetype ordinal = 0;

        bool operator==(const Identity&) const = default;
    };

    Identity identity;
    CGRect rect; ///< in the document
    QString label;
    std::function<void()> press;
    std::optional<QString> identifier;
    QString value;
    std::vector<BrovikKit::Text::LineMark::Detail> details;
};

inline std::size_t qHash(const BrovikTextNote::Identity& identity, std::size_t seed = 0)
{
    return qHashMulti(seed, identity.name, identity.isPressable, int(identity.kind), identity.ordinal);
}

/// Stands for a note among the children of a text view: a button when it can be pressed, else a text.
class BrovikTextAnnotationElement final : public BrovikKit::Accessibility::Element {
public:
    BrovikTextAnnotationElement(QWidget& parent, bool isPressable);

    /// The note's details become the element's help.
    void configure(const BrovikTextNote& note, std::function<bool()> newPress, const CGRect& frameInParent);
};
