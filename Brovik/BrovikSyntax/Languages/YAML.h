#pragma once

#include "BrovikSyntax/Languages/RuleLanguage.h"

namespace BrovikKit::Syntax {

/// Rules, and on top of them block scalars: after "key: |" all lines that are indented further are one text, whatever
/// they look like.
class YAML final : public Language {
public:
    explicit YAML(RuleLanguage rules)
        : m_rules(std::move(rules))
    {
    }

    const RuleLanguage& rules() const { return m_rules; }

    QString name() const override { return m_rules.name(); }
    std::optional<QString> lineComment() const override { return m_rules.lineComment(); }
    bool isProse() const override { return false; }
    Line scanLine(QStringView text, State start) const override;

private:
    RuleLanguage m_rules;
};

}
