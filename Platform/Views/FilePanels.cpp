/*
 * Runs a save panel until its answer has a fitting extension and replaces no file without consent.
 */
#include "Views/FilePanels.h"

#include "Core/Files.h"

#include <QFileDialog>

namespace Platform {

namespace {

QString filterOf(const FileKind& kind)
{
    // Extensions "jpg" and "jpeg" give "(*.jpg *.jpeg)" after the name.
    return kind.name + " (*." + kind.extensions.join(" *.") + ")";
}

}

QString askWhereToSave(QWidget* parent, const QString& title, const QString& name, const FileKind& kind)
{
    QFileDialog panel(parent, title, documentsFolder(), filterOf(kind));
    panel.setAcceptMode(QFileDialog::AcceptSave);
    panel.setDefaultSuffix(kind.extensions.value(0));
    panel.selectFile(name);
    while (panel.exec() == QDialog::Accepted) {
        const QString path = panel.selectedFiles().value(0);
        if (kind.extensions.contains(QFileInfo(path).suffix(), Qt::CaseInsensitive))
            return path;
        // "Talk 1.2" has a suffix of another kind. The panel asks again if its whole name is taken.
        const QString whole = path + "." + kind.extensions.value(0);
        // "Talk 1.2" becomes "Talk 1.2.pdf". A free name needs no consent; a taken one goes back
        // into the panel, whose own question then covers it.
        if (!QFileInfo::exists(whole))
            return whole;
        panel.selectFile(whole);
    }
    return {};
}

}
