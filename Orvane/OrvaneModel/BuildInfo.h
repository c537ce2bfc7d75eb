#pragma once

#include <QVariantMap>
#include <optional>

namespace Orvane {

/// Which build of the program is running.
struct BuildInfo {
    qint64 number;
    QString commit; // in hexadecimal digits
    bool hasUncommittedChanges;
    std::optional<QString> version;

    /// From what a build says about itself (see `Platform::bundleInformation`); none without a sound number and commit.
    static std::optional<BuildInfo> make(const QVariantMap& information);

    QString label() const; // "v1.4 · build 57 (3fa9c21+)"
    bool operator==(const BuildInfo&) const = default;
};

}
