#pragma once

#include <QString>
#include <QStringList>

class QWidget;

namespace Platform {

struct FileKind {
    QString name; ///< "PDF document"
    QStringList extensions; ///< "pdf"
};

/// Asks where to save, beginning in the documents folder with `name`. The answer has one of the kind's extensions, and
/// the person has agreed that a file of that name is replaced; it is empty when they think better of it. Waits for the
/// answer.
QString askWhereToSave(QWidget* parent, const QString& title, const QString& name, const FileKind& kind);

}
