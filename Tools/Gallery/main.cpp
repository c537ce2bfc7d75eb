#include "Sections.h"

#include "BrovikCore/Desktop/Application.h"
#include "BrovikCore/Drawing/Snapshot.h"

#include <QFile>
#include <QHBoxLayout>
#include <QScrollArea>
#include <cstdio>
#include <string_view>

using namespace BrovikKit;

namespace {

/// All there is, in one appearance. Its widgets take the palette from it.
std::unique_ptr<QWidget> makeSide(Studio::Appearance appearance)
{
    const Studio::Palette& colors = Studio::Palette::resolve(appearance, false);
    auto side = std::make_unique<QWidget>();
    side->setPalette(Native::Application::palette(colors));
    side->setAutoFillBackground(true);
    auto* const column = new QVBoxLayout(side.get());
    column->setContentsMargins(24, 20, 24, 24);
    column->setSpacing(10);
    for (const Gallery::Section& section : Gallery::sections(colors)) {
        column->addWidget(Gallery::heading(section.title).release());
        column->addWidget(Views::Factory::separator().release());
        for (const auto& row : section.rows)
            column->addWidget(row);
        column->addSpacing(12);
    }
    column->addStretch();
    return side;
}

/// Light and dark beside each other.
std::unique_ptr<QWidget> makeGallery()
{
    auto gallery = std::make_unique<QWidget>();
    auto* const row = new QHBoxLayout(gallery.get());
    row->setContentsMargins({});
    row->setSpacing(0);
    for (const Studio::Appearance appearance : Studio::allAppearances)
        row->addWidget(makeSide(appearance).release(), 1);
    return gallery;
}

/// Two pixels a point, as on a screen of high resolution.
int writePicture(const QString& path)
{
    const auto gallery = makeGallery();
    gallery->resize(gallery->sizeHint());
    gallery->ensurePolished();
    QFile file(path);
    if (file.open(QIODevice::WriteOnly) && file.write(Pixels::Snapshot::of(*gallery)->pngData()) > 0 && file.flush())
        return 0;
    std::fprintf(stderr, "brovik-gallery: cannot write %s: %s\n", qPrintable(path), qPrintable(file.errorString()));
    return 1;
}

}

int main(int argc, char** argv)
{
    const bool isPicture = argc == 3 && argv[1] == std::string_view("--picture");
    if (isPicture) { // needs no screen
        qputenv("QT_QPA_PLATFORM", "offscreen");
        qputenv("QT_SCALE_FACTOR", QByteArray::number(Pixels::Snapshot::scale));
    }
    QApplication application(argc, argv);
    const QStringList arguments = application.arguments().mid(1);
    if (isPicture)
        return writePicture(arguments[1]);
    if (!arguments.isEmpty()) {
        std::fputs("usage: brovik-gallery [--picture FILE.png]\n", stderr);
        return 2;
    }
    Native::Application::followDesktop();
    auto area = Views::Factory::scrollView();
    area->setWidgetResizable(true);
    area->setWidget(makeGallery().release());
    const auto window = Native::Window::make(std::move(area), "BrovikKit", {1160, 820});
    Native::Window::present(*window);
    return QApplication::exec();
}
