/*
 * Reads build number, commit and version from loosely typed values and words them as a label. A
 * bad number or commit rejects the whole, a bad version is only left out.
 */
#include "OrvaneModel/BuildInfo.h"

#include <QRegularExpression>

namespace Orvane {

namespace {

// A missing or non-string value becomes an empty text, which fails the patterns below, as each
// needs at least one character.
QRegularExpressionMatch matchWhole(const QVariant& value, const QString& pattern)
{
    const QString text = value.typeId() == QMetaType::QString ? value.toString() : QString();
    return QRegularExpression(QRegularExpression::anchoredPattern(pattern)).match(text);
}

}

std::optional<BuildInfo> BuildInfo::make(const QVariantMap& information)
{
    const auto number = matchWhole(information["CFBundleVersion"], "\\+?[0-9]+");
    // "3fa9c21+" gives the commit "3fa9c21" and, by its plus sign, uncommitted changes.
    const auto commit = matchWhole(information["OrvaneCommit"], "([0-9A-Fa-f]+)(\\+?)");
    const auto version = matchWhole(information["CFBundleShortVersionString"], ".+");
    const qint64 value = number.captured().toLongLong(); // 0 when it is too large
    if (value <= 0 || !commit.hasMatch())
        return {};
    return BuildInfo{value, commit.captured(1), !commit.captured(2).isEmpty(),
        version.hasMatch() ? std::optional(version.captured()) : std::nullopt};
}

QString BuildInfo::label() const
{
    const QString build
        = QString("build %1 (%2%3)").arg(number).arg(commit, hasUncommittedChanges ? QString("+") : QString());
    // Without a version the label begins with a capital: "Build 57 (3fa9c21)".
    return version ? "v" + *version + " · " + build : "B" + build.mid(1);
}

}
