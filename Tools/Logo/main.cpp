// Writes the program's icon in all its sizes, laid out as in a theme of icons. The build runs it.

#include "OrvaneHost/About/ApplicationIcon.h"

#include <QDir>
#include <QGuiApplication>
#include <iostream>

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "minimal");
    const QGuiApplication application(argc, argv);
    if (argc != 2) {
        std::cerr << "Usage: orvane-logo FOLDER\n";
        return 2;
    }
    const QIcon icon = Orvane::applicationIcon();
    for (const QSize size : icon.availableSizes()) {
        const QDir folder(application.arguments()[1] + QStringLiteral("/%1x%1/apps").arg(size.width()));
        if (!folder.mkpath(".") || !icon.pixmap(size, 1).save(folder.filePath("orvane.png"))) {
            std::cerr << "orvane-logo: cannot write into " << folder.path().toStdString() << '\n';
            return 1;
        }
    }
}
