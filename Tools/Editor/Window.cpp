/*
 * Picks the kind of window that the options ask for, gives both kinds the same frame and supplies
 * sample code. One block of C++ lines is repeated for the sample text as well as for the made-up
 * rows.
 */
#include "Window.h"

#include "EditorWindow.h"
#include "RowsWindow.h"

#include "BrovikEditorModel/IndentGuides.h"

#include <QHBoxLayout>

std::unique_ptr<Window> Window::make(const Options& options)
{
    if (options.showsRows)
        return std::make_unique<RowsWindow>(options);
    return std::make_unique<EditorWindow>(options);
}

Window::Window(const Options& options)
{
    setWindowTitle(options.fileName);
    resize(options.size);
    auto* const row = new QHBoxLayout(this);
    row->setContentsMargins({});
    row->setSpacing(0);
}

int Window::indentUnit(const Options& options)
{
    constexpr int linesThatTell = 200;
    // Made-up rows have no text in the options, so the unit is detected from sample code instead.
    return BrovikKit::Text::IndentGuides::detectUnit(
        options.madeUpRows > 0 ? sampleCode(linesThatTell) : options.text, linesThatTell);
}

const QStringList& sampleBlock()
{
    static const QStringList block{
        "/// Adds up the values that lie above a limit.",
        "double sumAbove(const std::vector<double>& values, double limit)",
        "{",
        "    double sum = 0;",
        "    for (const double value : values) {",
        "        if (value > limit * 1.5)",
        "            sum += value; // \"far\" above",
        "    }",
        "",
        "    log(\"The sum is {}.\", sum);",
        "    return sum;",
        "}",
        "",
    };
    return block;
}

QString sampleCode(qsizetype lineCount)
{
    const QStringList& block = sampleBlock();
    // One line is held back so that the tail is never empty and no break follows it: 200 lines are
    // 199 / 13 = 15 blocks and the first 199 % 13 + 1 = 5 lines.
    QString code = (block.join('\n') + '\n').repeated((lineCount - 1) / block.size());
    return code += block.first((lineCount - 1) % block.size() + 1).join('\n');
}
