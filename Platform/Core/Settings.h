#pragma once

#include <QJsonObject>
#include <QString>

namespace Platform {

/// What the program remembers between two runs. A change is in the file at once, and only the owner can read it.
///
///     const bool shown = Settings::standard().value("orvane.controlsVisible").toBool(true);
///
/// A file that cannot be understood is put aside under another name, for somebody to look at, and a new one begun.
class Settings {
public:
    explicit Settings(const QString& path);

    /// The settings of this program. Tests assign others, with a path of their own.
    static Settings& standard();

    /// Undefined when there is none. Conversions answer with their default for a value of another type.
    QJsonValue value(const QString& key) const { return m_values[key]; }
    /// An undefined value removes the key. When the file cannot be written, the change holds for this run.
    void set(const QString& key, const QJsonValue& value);
    void remove(const QString& key) { set(key, QJsonValue::Undefined); }

private:
    QString m_path;
    QJsonObject m_values;
};

}
