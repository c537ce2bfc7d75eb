#include "Core/Bundle.h"

#include <QCoreApplication>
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
    static QStringList folders{QCoreApplication::applicationDirPath() + QStringLiteral("/../resources")};
    return folders;
}

}
