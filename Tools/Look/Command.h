#pragma once

#include <QCommandLineParser>
#include <stdexcept>

/// Something that the person at the keyboard has to put right; said in one line on standard error.
class UsageError : public std::runtime_error {
public:
    explicit UsageError(const QString& sentence)
        : std::runtime_error(sentence.toStdString())
    {
    }
};

/// Reads the words behind a command: its options, and between `least` and `most` words without a name, which the parser
/// then gives as `positionalArguments`. Anything else is a `UsageError`.
void readArguments(QCommandLineParser& parser, const QStringList& arguments, int least, int most);

/// Puts a picture into a PNG file.
void savePicture(const QImage& picture, const QString& path);

// The commands, each in its own file. They get the words behind their name.
void samplesCommand(const QStringList& arguments);
void showCommand(const QStringList& arguments);
void symbolsCommand(const QStringList& arguments);
void listCommand(const QStringList& arguments);
void stillCommand(const QStringList& arguments);
void sheetCommand(const QStringList& arguments);
void treeCommand(const QStringList& arguments);
void framesCommand(const QStringList& arguments);
void filmCommand(const QStringList& arguments);
void pdfCommand(const QStringList& arguments);
void roomCommand(const QStringList& arguments);
