#pragma once

#include "BrovikSyntax/Highlighting.h"

#include <QStringList>

namespace BrovikKit::Syntax {

/// Knows what rules alone cannot say about Swift: comments that nest, texts over several lines, raw texts between "#"
/// signs, types and calls.
class SwiftLanguage final : public Language {
public:
    static const QStringList& keywords();

    QString name() const override { return QStringLiteral("Swift"); }
    std::optional<QString> lineComment() const override { return QStringLiteral("//"); }
    bool isProse() const override { return false; }
    Line scanLine(QStringView text, State start) const override;
};

}
