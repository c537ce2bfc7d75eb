/*
 * Times the same editing steps in the project's own editor and in QPlainTextEdit. Both go through
 * measure() as a Contender, a view with functions to open text, jump and place the caret, so they
 * get the same steps. measureOurs() then overwrites the figures for minimap, rows and letter with
 * runs that have those features switched on. The clock runs on while the events that a step has
 * caused are handled, so their cost is part of its time.
 */
#include "Bench.h"

#include "EditorWindow.h"
#include "RowsWindow.h"
#include "Steps.h"

#include "BrovikText/TextView/Scrolling.h"

#include <QApplication>
#include <QLayout>
#include <QPlainTextEdit>
#include <QScrollBar>
#include <QTextBlock>
#include <cstdio>
#include <ctime>

using namespace BrovikKit;
using namespace BrovikKit::Native::TextView;

namespace {

constexpr QSize windowSize{900, 976}; // 60 lines
constexpr qsizetype manyRows = 100'000'000;
// Odd counts, so the middle of the sorted times is a true median: of 21 times, the one at index
// 10.
constexpr int repeats = 21;
constexpr int repeatsOfSlowWork = 3;

/// The median of `count` times.
double milliseconds(int count, const std::function<void(int)>& work)
{
    std::vector<double> times;
    for (int i = 0; i < count; ++i) {
        // Events still waiting from earlier work are handled before the clock starts, so they do
        // not count.
        QApplication::processEvents();
        const std::clock_t start = std::clock();
        work(i);
        QApplication::processEvents();
        QApplication::processEvents(); // a frame that the first round has asked for
        times.push_back(1000.0 * double(std::clock() - start) / CLOCKS_PER_SEC);
    }
    std::ranges::sort(times);
    return times[times.size() / 2];
}

struct Contender {
    QWidget& view;
    std::function<void(const QString&)> open;
    std::function<void(qsizetype line)> jump;
    std::function<void(qsizetype offset)> putCaret;
};

double letter(QWidget& view, int count)
{
    return milliseconds(count, [&](int) { sendKey(view, Qt::Key_X, "x"); });
}

double pageDown(QWidget& view)
{
    return milliseconds(repeats, [&](int) { sendKey(view, Qt::Key_PageDown); });
}

/// By the names of the rows.
using Times = std::map<std::string, double>;
constexpr std::array names{"open", "jump", "page", "long-line", "letter", "minimap", "rows"};

/// The last three are without colours, minimap and rows view, as the peer is.
Times measure(const Contender& editor, const QString& code, qsizetype lineCount)
{
    showOffScreen(*editor.view.window());
    const double open = milliseconds(1, [&](int) { editor.open(code); });
    const double jump = milliseconds(repeats, [&](int i) { editor.jump((lineCount / 2 + 1000 * i) % lineCount); });
    const double page = pageDown(editor.view);
    const double plainLetter = letter(editor.view, repeats);
    const double newLine = milliseconds(repeats, [&](int) { sendKey(editor.view, Qt::Key_Return); });

    // The piece has 11 characters, so this makes one line of 999,999. It replaces the sample code,
    // so the steps that need many lines come before it.
    const QString longLine = QString("value = 1; ").repeated(1'000'000 / 11);
    editor.open(longLine);
    editor.putCaret(longLine.size() / 2);
    return {{"open", open}, {"jump", jump}, {"page", page}, {"long-line", letter(editor.view, repeatsOfSlowWork)},
        {"letter", plainLetter}, {"minimap", newLine}, {"rows", page}};
}

/// The colours of sample code, for all its lines at once.
void storeColors(const EditorWindow& editor)
{
    const auto block = MadeUpRows(sampleBlock().size(), Syntax::Catalog::entryForFileName("sample.cpp").language)
                           .rows({0, sampleBlock().size()});
    std::vector<Text::ForegroundRun> runs;
    // Line n takes the colours of line n modulo the block's length, which fits as long as the code
    // is that block repeated. The runs count from the start of their line and are shifted to
    // offsets in the whole text.
    for (std::size_t line = 0; const qsizetype start : editor.lines().starts()) {
        for (const Rows::Run& run : block[line++ % block.size()].runs)
            runs.push_back({{start + run.range.start, run.range.length}, run.color});
    }
    applyForegroundRuns(editor.textView(), editor.textView().colors().text, runs);
}

/// With line numbers and colours that were set beforehand; the tiles that other threads draw count too.
double returnWithMinimap(const QString& code)
{
    EditorWindow editor({.text = code, .size = windowSize, .isBare = true});
    storeColors(editor);
    Minimap::View minimap;
    editor.layout()->addWidget(&minimap);
    const Minimap::TextBinding binding(minimap, editor.textView());
    showOffScreen(editor);
    editor.textView().setSelection({editor.lines().starts()[editor.lines().count() / 2], 0});
    scrollRangeToVisible(editor.textView(), editor.textView().selection(), true);
    return milliseconds(repeats, [&](int) {
        sendKey(editor.textView(), Qt::Key_Return);
        // The step ends when the minimap has caught up with the new line count and stopped
        // drawing. The loop sleeps until events come instead of spinning, which would itself cost
        // processor time.
        while (minimap.lineCount() != editor.lines().count() || minimap.isDrawing())
            QApplication::processEvents(QEventLoop::WaitForMoreEvents);
        minimap.update();
    });
}

double pageOfRows()
{
    RowsWindow window({.fileName = "sample.cpp", .size = windowSize, .madeUpRows = manyRows});
    showOffScreen(window);
    window.goToLine(manyRows / 2);
    return pageDown(*window.focusWidget());
}

auto measureOurs(const QString& code, qsizetype lineCount)
{
    EditorWindow bare({.size = windowSize, .isBare = true});
    Platform::TextView& view = bare.textView();
    const auto putCaret = [&](qsizetype offset) {
        view.setSelection({offset, 0});
        scrollRangeToVisible(view, view.selection(), true);
    };
    const auto jump = [&](qsizetype line) { putCaret(bare.lines().starts()[line]); };
    auto times = measure({view, [&](const QString& text) { view.setText(text); }, jump, putCaret}, code, lineCount);

    times["minimap"] = returnWithMinimap(code);
    times["rows"] = pageOfRows();

    // Has the highlighter and the other aids; folds and minimap stay off, so their work does not
    // enter the time of a letter.
    EditorWindow full(
        {.fileName = "sample.cpp", .text = code, .size = windowSize, .hasFolds = false, .hasMinimap = false});
    showOffScreen(full);
    full.textView().setSelection({full.lines().starts()[lineCount / 2], 0});
    full.textView().scrollToCaret();
    // std::clock counts the threads of the whole process, so background scanning that opening and
    // scrolling have started has to end before the timing.
    Platform::BackgroundWork::finishAll();
    times["letter"] = letter(full.textView(), repeats);
    return times;
}

auto measurePeer(const QString& code, qsizetype lineCount)
{
    QPlainTextEdit edit;
    QFont font("DejaVu Sans Mono");
    font.setPixelSize(13);
    edit.setFont(font);
    edit.setLineWrapMode(QPlainTextEdit::NoWrap);
    edit.resize(windowSize);
    const auto putCaret = [&](qsizetype offset) {
        QTextCursor cursor(edit.document());
        cursor.setPosition(int(offset));
        edit.setTextCursor(cursor);
        edit.centerCursor();
    };
    const auto jump = [&](qsizetype line) { putCaret(edit.document()->findBlockByNumber(int(line)).position()); };
    return measure({edit, [&](const QString& text) { edit.setPlainText(text); }, jump, putCaret}, code, lineCount);
}

}

void runBench(qsizetype lineCount)
{
    const QString code = sampleCode(lineCount);
    // A ratio below 1 means that ours took less time: 2 ms against 4 ms prints 0.500.
    const auto ours = measureOurs(code, lineCount), peer = measurePeer(code, lineCount);
    for (const char* name : names)
        std::printf("%s %.2f %.2f %.3f\n", name, ours.at(name), peer.at(name), ours.at(name) / peer.at(name));
}
