#pragma once

#include <QString>
#include <QStringList>

class QWidget;

namespace Platform {

struct FileKind {
    QString name; ///< "PDF document"
    QStringList extensions; ///< "pdf"
};

/// Asks for a file to open; empty when the person thinks better of it. Both panels wait for the answer.
QString askForFile(QWidget* parent, const QString& title, const FileKind& kind);

/// Asks where to save, beginning in the documents folder with `name`. The answer has one of the kind's extensions, and
/// the person has agreed that a file of that name is replaced.
QString askWhereToSave(QWidget* parent, const QString& title, const QString& name, const FileKind& kind);

}
