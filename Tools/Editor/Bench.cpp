#include "Bench.h"

#include "Steps.h"

#include "BrovikText/TextView/Scrolling.h"

#include <QApplication>
#include <QPlainTextEdit>
#include <QScrollBar>
#include <QTextBlock>
#include <cstdio>
#include <ctime>

using namespace BrovikKit::Native::TextView;

namespace {

constexpr QSize windowSize{900, 976}; // 60 lines
constexpr int repeats = 21;
constexpr int repeatsOfSlowWork = 3;

/// The median of `count` times.
double milliseconds(int count, const std::function<void(int)>& work)
{
    std::vector<double> times;
    for (int i = 0; i < count; ++i) {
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

/// In the order of `names`.
std::array<double, 5> measure(const Contender& editor, const QString& code, qsizetype lineCount)
{
    showOffScreen(*editor.view.window());
    const double open = milliseconds(1, [&](int) { editor.open(code); });
    const double jump = milliseconds(repeats, [&](int i) { editor.jump((lineCount / 2 + 1000 * i) % lineCount); });
    const double page = milliseconds(repeats, [&](int) { sendKey(editor.view, Qt::Key_PageDown); });
    const double plainLetter = letter(editor.view, repeats);

    const QString longLine = QString("value = 1; ").repeated(1'000'000 / 11);
    editor.open(longLine);
    editor.putCaret(longLine.size() / 2);
    return {open, jump, page, letter(editor.view, repeatsOfSlowWork), plainLetter};
}
constexpr std::array names{"open", "jump", "page", "long-line", "letter"};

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

    EditorWindow full({.fileName = "sample.cpp", .text = code, .size = windowSize, .hasFolds = false});
    showOffScreen(full);
    full.textView().setSelection({full.lines().starts()[lineCount / 2], 0});
    full.textView().scrollToCaret();
    times.back() = letter(full.textView(), repeats);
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
    const auto ours = measureOurs(code, lineCount), peer = measurePeer(code, lineCount);
    for (std::size_t i = 0; i < names.size(); ++i)
        std::printf("%s %.2f %.2f %.3f\n", names[i], ours[i], peer[i], ours[i] / peer[i]);
}
