/*
 * Supplies the build's details, collected once, and looks up resources in a list of folders, where
 * an earlier folder hides the same name in a later one.
 */
#include "Core/Bundle.h"

#include "OrvaneRevision.h" // written by the build

#include <QCoreApplication>
#include <QDir>
#include <QFileInfo>

namespace Platform {

const QVariantMap& bundleInformation()
{
    static const QVariantMap information = [] {
        QVariantMap all{
            {QStringLiteral("CFBundleName"), QStringLiteral(BUNDLE_NAME)},
            {QStringLiteral("CFBundleShortVersionString"), QStringLiteral(BUNDLE_VERSION)},
            {QStringLiteral("CFBundleVersion"), QStringLiteral(BUNDLE_BUILD)},
            {QStringLiteral("OrvaneCommit"), QStringLiteral(BUNDLE_COMMIT)},
        };
        // Empty entries are left out, so looking one up gives an invalid variant, not an empty
        // text.
        all.removeIf([](const auto& entry) { return entry.value().toString().isEmpty(); });
        return all;
    }();
    return information;
}

QString findResource(const QString& name)
{
    for (const QString& folder : resourceFolders()) {
        if (const QString path = folder + u'/' + name; QFileInfo::exists(path))
            return path;
    }
    return {};
}

QStringList& resourceFolders()
{
    // Needs the application object at the first call. A program in /usr/bin gets
    // /usr/share/orvane.
    static QStringList folders{
        QStringLiteral(":/orvane"), // compiled in
        QDir::cleanPath(QCoreApplication::applicationDirPath() + QStringLiteral("/../share/orvane")),
    };
    return folders;
}

}
