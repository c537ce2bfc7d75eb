#pragma once

#include "BrovikSyntax/Scan.h"

#include <QStringList>
#include <array>

namespace BrovikKit::Syntax {

/// What a language looks like, for one whose comments, strings and keywords follow the usual rules.
struct Rules {
    QString name;
    QStringList lineComments{}; ///< what opens a comment to the end of the line; of two that fit the first counts
    QString blockCommentOpen{}, blockCommentClose{};
    QString quotes{}; ///< each character opens and closes strings
    QStringList keywords{};
    bool colorsNumbers = true;
    bool isProse = false;

    bool operator==(const Rules&) const = default;
};

/// A language that is described by rules alone. Strings end with their line; comments in blocks do not nest.
class RuleLanguage final : public Language {
public:
    /// Empty markers are left out, and so are comments in blocks when one of their two markers is empty.
    explicit RuleLanguage(Rules rules);

    /// For whatever nothing is known about.
    static const RuleLanguage& generic();
    static const RuleLanguage& cStyle();

    const Rules& rules() const { return m_rules; }

    QString name() const override { return m_rules.name; }
    std::optional<QString> lineComment() const override;
    bool isProse() const override { return m_rules.isProse; }
    Line scanLine(QStringView text, State start) const override;

private:
    friend class BrovikRuleLineScanner;

    Rules m_rules;
    Scan::WordTable m_keywords;
    /// What can begin with each ASCII unit, and last with all others. Most begin nothing and are passed over quickly.
    std::array<quint8, 129> m_beginnings{};
};

}
