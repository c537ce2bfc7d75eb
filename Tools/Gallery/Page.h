#pragma once

#include "BrovikStudioTokens/Palette.h"

#include <QCommandLineParser>
#include <QWidget>
#include <functional>
#include <memory>

namespace Gallery {

/// One thing that the gallery shows. Each is a small example of how to host what is on it, has a file of its own, and
/// stands in the list in main.cpp.
struct Page {
    QString name; ///< for `--page`
    QSize size; ///< of the window
    QList<QCommandLineOption> options{}; ///< its own

    /// Colours come from the palette, and the direction from the program: `--dark` and `--right-to-left` set them.
    std::function<std::unique_ptr<QWidget>(const QCommandLineParser& arguments)> make;
    /// For `--frames`, where a page has it: changes what `make` gave as people would, before each frame that is timed.
    std::function<void(QWidget& page, int frame)> move{};
};

Page controlsPage();
Page treePage();
Page studioPage();
Page canvasPage();

}
