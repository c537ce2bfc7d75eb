#pragma once

#include <QStringList>

namespace BrovikKit::Search {

/// A pattern with stars and question marks, read.
struct Wildcard {
    QStringList pieces; ///< regular expressions for what stands between the stars; never empty
    bool asksForSomething = false; ///< holds more than stars

    static Wildcard parse(const QString& text);

    /// The regular expression for the whole. One of stars alone never matches.
    QString pattern() const;

    bool operator==(const Wildcard&) const = default;
};

}
