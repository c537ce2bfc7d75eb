#pragma once

#include "Window.h"

/// What was asked for makes no sense.
struct UsageError : std::runtime_error {
    explicit UsageError(const QString& sentence)
        : std::runtime_error(sentence.toStdString())
    {
    }
};

/// A line for each step.
QString stepsHelp();

/// Opens an editor and does the steps with real events. After each it comes to rest, on a clock that is moved by hand.
/// Throws `UsageError` or `FileError`.
void performSteps(const Window::Options& options, const QStringList& steps);

/// Shows a window that has the keyboard, without a display.
void showOffScreen(QWidget& window);

/// Presses and releases a key.
void sendKey(QWidget& receiver, QKeyCombination key, const QString& text = {});

/// Throws `UsageError` unless `text` is a whole number from `least` on.
int numberIn(const QString& text, int least);
