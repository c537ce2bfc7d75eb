#pragma once

#include <QStringList>
#include <QVariantMap>

namespace Platform {

/// What the build says about itself, all of it text: "CFBundleName", "CFBundleShortVersionString" (the version),
/// "CFBundleVersion" (the build's number) and "OrvaneCommit" (the source revision, with a "+" at its end when there
/// were uncommitted changes). The last two are missing in a build outside a repository.
const QVariantMap& bundleInformation();

/// The file or folder `name` in the first of the resource folders that has it; empty when none has. What lies in the
/// folder `Resources` of a module is found under the module's name: "BrovikSyntax/Languages".
QString findResource(const QString& name);

/// The folders that are searched, in order. Tests may put their own in place.
QStringList& resourceFolders();

}
