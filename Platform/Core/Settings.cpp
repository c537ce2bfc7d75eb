/*
 * Keeps the settings in memory and in a JSON file. The file is read once at the start and again at
 * each change, and a FileError caught on the way is only logged.
 */
#include "Core/Settings.h"

#include "Core/Files.h"

#include <QFileInfo>
#include <QJsonDocument>

namespace Platform {

// Only a missing file counts as a plain new beginning. Other read errors, broken JSON and JSON
// that is no object all lead to putAside.
static QJsonObject readSettings(const QString& path)
{
    try {
        const QJsonDocument document = QJsonDocument::fromJson(readFile(path));
        if (document.isObject())
            return document.object();
    } catch (const FileError& error) {
        if (error.kind() == FileError::Kind::notFound)
            return {};
    }
    putAside(path);
    return {};
}

Settings::Settings(const QString& path)
    : m_path(path)
{
    try {
        m_values = readSettings(path);
    } catch (const FileError& error) {
        qWarning("%s", error.what());
    }
}

Settings& Settings::standard()
{
    static Settings settings(settingsFolder() + QStringLiteral("/settings.json"));
    return settings;
}

void Settings::set(const QString& key, const QJsonValue& value)
{
    // Memory comes first, so the change holds even if writing fails.
    m_values.insert(key, value);
    try {
        QJsonObject stored = readSettings(m_path); // another run of the program may have written since
        stored.insert(key, value);
        makeFolder(QFileInfo(m_path).path());
        writeFile(m_path, QJsonDocument(stored).toJson(), FileRights::ownerOnly);
    } catch (const FileError& error) {
        qWarning("%s", error.what());
    }
}

}
