#pragma once

#include <QJsonObject>
#include <QWidget>

/// What the program shows, and what its steps need of it.
class Window : public QWidget {
public:
    struct Options {
        QString fileName; ///< tells the language
        QString text;
        QSize size{900, 640};
        bool showsRows = false; ///< the rows view, in place of the text view
        qsizetype madeUpRows = 0; ///< so many of sample code in place of `text`, made when they show
        bool wraps = false;
        bool isReadOnly = false;
        bool hasFolds = true;
        bool hasMinimap = true;
        bool isBare = false; ///< line numbers only: no colours, aids, folds, annotations or minimap
    };
    static std::unique_ptr<Window> make(const Options& options);

    /// Counted from 1. Puts the caret there.
    virtual void goToLine(qsizetype line) = 0;
    /// False where no fold begins on that line.
    virtual bool toggleFoldAt(qsizetype /*line*/) { return false; }
    /// None for rows that are made up.
    virtual std::optional<QString> wholeText() const = 0;
    virtual QJsonObject state() const = 0;

protected:
    static constexpr double fontSize = 13;

    /// It lays its views out side by side.
    explicit Window(const Options& options);
    static int indentUnit(const Options& options);
};

/// The lines of C++ of which sample code consists, over and over.
const QStringList& sampleBlock();
/// So many of them, the last one without a break.
QString sampleCode(qsizetype lineCount);
