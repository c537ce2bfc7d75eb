#pragma once

#include "BrovikStudioTokens/Palette.h"

#include <QApplication>
#include <functional>
#include <memory>
#include <optional>

/// The outermost layer of a program: its start, its windows, and short questions.
namespace BrovikKit::Native {

namespace Application {

/// Qt's colours for its own controls, to match the framework's.
QPalette palette(const Studio::Palette& colors);
/// Has all controls look light, dark or rich in contrast as the desktop does, now and after each change.
void followDesktop();

/// Runs a program: makes the one `Delegate` when everything is ready for windows, and ends it when the program quits.
///
///     int main(int argc, char** argv)
///     {
///         return BrovikKit::Native::Application::main<Editor>(argc, argv);
///     }
template <class Delegate> int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    followDesktop();
    Delegate delegate;
    return QApplication::exec();
}

/// Asks the desktop to bring the program's windows before those of others.
void bringToFront();

}

namespace Window {

/// A window around `content`, in the middle of the screen; not shown yet.
std::unique_ptr<QWidget> make(std::unique_ptr<QWidget> content, const QString& title, QSize contentSize);
/// Shows it in front, ready to type into.
void present(QWidget& window);

}

struct Question {
    QString message;
    QString information{}; ///< smaller, below
    QString confirmTitle;
    QString cancelTitle;
};

/// Asks over the window of `view`, which waits meanwhile; the program goes on. `answer` is called once. Where the view
/// is in no window, nobody is asked, and the answer is false at once.
void confirm(QWidget& view, const Question& question, std::function<void(bool)> answer);

struct TextQuestion : Question {
    QString placeholder{};
    QString text{};
    QString identifier{}; ///< of the text field, for tests and tools
};

/// The same for a line of text: none when the person cancels.
void promptForText(QWidget& view, const TextQuestion& question, std::function<void(std::optional<QString>)> answer);

}
