/*
 * Looks up each step in one table, which also yields the help, and passes the argument to the
 * function found there. Keys, input method text, clicks and the wheel become Qt events sent
 * straight to a widget; other steps call the window's own methods. Between steps a clock is moved
 * by hand and background work is finished, so that a step meets an editor at rest. What makes no
 * sense ends the run with a `UsageError`.
 */
#include "Steps.h"

#include "BrovikEditorConfiguration/Keys/Chord.h"
#include "Core/BackgroundWork.h"
#include "Core/Characters.h"
#include "Core/Files.h"
#include "Core/MediaClock.h"
#include "Graphics/CGImage.h"

#include <QApplication>
#include <QJsonDocument>
#include <QKeyEvent>
#include <cstdio>

using namespace BrovikKit;

namespace {

// Command becomes Qt's Control and control its Meta, as Qt has it on a Mac. Named keys other than
// space go without text. Other keys bring their character: shift+a sends Key_A with "A", and a
// alone sends the same key with "a".
void sendChord(QWidget& receiver, const EditorKeys::Chord& chord)
{
    using enum EditorKeys::Modifier;
    Qt::KeyboardModifiers held;
    held.setFlag(Qt::ControlModifier, chord.has(command)).setFlag(Qt::AltModifier, chord.has(option));
    held.setFlag(Qt::MetaModifier, chord.has(control)).setFlag(Qt::ShiftModifier, chord.has(shift));

    static const QHash<QString, QString> qtNames{
        {"delete", "Backspace"}, {"forwarddelete", "Del"}, {"pageup", "PgUp"}, {"pagedown", "PgDown"}};
    const QString& name = chord.key();
    if (name != "space" && EditorKeys::Chord::namedKeys().contains(name))
        return sendKey(receiver, held | QKeySequence(qtNames.value(name, name))[0].key());
    const QString character = name == "space" ? " " : name == "plus" ? "+" : name;
    sendKey(receiver, held | Qt::Key(character.toUpper().toUcs4().front()),
        chord.has(shift) ? character.toUpper() : character);
}

void keys(Window& editor, const QString& chords)
{
    const auto sequence = EditorKeys::Sequence::parse(chords);
    if (!sequence)
        throw UsageError("These are no keys: " + chords);
    // The focus is asked for anew, as a chord may move it. The whole string has been parsed by
    // now, so one bad chord means that none is sent.
    for (const EditorKeys::Chord& chord : sequence->chords())
        sendChord(*editor.focusWidget(), chord);
}

void type(Window& editor, const QString& text)
{
    // A composed character is one key press, however many code points it has. The key comes from
    // the first one of its capital form, but the text is complete: "ß" is sent as Key_S with "ß".
    for (const QString& character : Platform::composedCharacters(text)) {
        const auto key = character == "\n" ? Qt::Key_Return
            : character == "\t"            ? Qt::Key_Tab
                                           : Qt::Key(character.toUpper().toUcs4().front());
        sendKey(*editor.focusWidget(), key, character);
    }
}

void sendInput(Window& editor, const QString& marked, const QString& committed)
{
    // The event replaces the marked text, so committing with an empty one ends the composition.
    QInputMethodEvent event(marked, {});
    event.setCommitString(committed);
    QApplication::sendEvent(editor.focusWidget(), &event);
}

void click(Window& editor, const QString& place)
{
    const QPoint point(numberIn(place.section(',', 0, 0), 0), numberIn(place.section(',', 1), 0));
    QWidget* const receiver = editor.childAt(point);
    if (!receiver)
        throw UsageError("Nothing is at " + place);
    for (const auto type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
        // The receiver wants its own coordinates, while the place was given in those of the
        // window. On release the left button is no longer held, so only the press lists it as
        // down.
        QMouseEvent event(type, receiver->mapFrom(&editor, point), editor.mapToGlobal(point), Qt::LeftButton,
            type == QEvent::MouseButtonPress ? Qt::LeftButton : Qt::NoButton, {});
        QApplication::sendEvent(receiver, &event);
    }
}

void wheel(Window& editor, const QString& notches)
{
    constexpr int most = 1'000'000;
    // Qt's positive angles turn upward, so 3 notches down are -360. The limit keeps the product,
    // at most 120,000,000, within an int.
    const int angle = -QWheelEvent::DefaultDeltasPerStep * std::min(numberIn(notches, -most), most);
    QWidget& receiver = *editor.focusWidget();
    const QPoint point = receiver.rect().center();
    QWheelEvent event(point, receiver.mapToGlobal(point), {}, {0, angle}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(&receiver, &event);
}

void fold(Window& editor, const QString& line)
{
    if (!editor.toggleFoldAt(numberIn(line, 1)))
        throw UsageError("No fold begins on line " + line);
}

void writeText(Window& editor, const QString& path)
{
    const std::optional<QString> text = editor.wholeText();
    if (!text)
        throw UsageError("Rows that are made up have no text to write.");
    Platform::writeFile(path, text->toUtf8());
}

void state(Window& editor, const QString&)
{
    std::puts(QJsonDocument(editor.state()).toJson(QJsonDocument::Compact).constData());
}

// An empty `argument` means that the step takes none; otherwise it is the placeholder shown in the
// help.
struct Step {
    QString name;
    QString argument;
    QString meaning;
    void (*perform)(Window&, const QString&);
};

const Step knownSteps[]{
    {"keys", "CHORDS", "presses them: cmd+a shift+left", keys},
    {"type", "TEXT", "a key for each character", type},
    {"compose", "TEXT", "as an input method shows it", [](auto& editor, auto& text) { sendInput(editor, text, {}); }},
    {"commit", "TEXT", "as an input method inserts it", [](auto& editor, auto& text) { sendInput(editor, {}, text); }},
    {"click", "X,Y", "in the window", click},
    {"wheel", "N", "notches downward", wheel},
    {"line", "N", "goes there", [](auto& editor, auto& line) { editor.goToLine(numberIn(line, 1)); }},
    {"fold", "LINE", "folds what begins there, or opens it", fold},
    {"picture", "FILE.png", "draws the window",
        [](auto& editor, auto& path) { Platform::writeFile(path, CGImage(editor.grab().toImage()).png()); }},
    {"text", "FILE", "writes the text", writeText},
    {"state", "", "prints one line of JSON", state},
};

void perform(Window& editor, const QString& step)
{
    const QString argument = step.section(' ', 1);
    const auto* const known = std::ranges::find(knownSteps, step.section(' ', 0, 0), &Step::name);
    // An argument must be given just where the table names one, so "state x" is refused. Only TEXT
    // may be left empty: "compose" alone clears the marked text.
    if (known == std::end(knownSteps) || (known->argument.isEmpty() != argument.isEmpty() && known->argument != "TEXT"))
        throw UsageError("This is no step: " + step);
    known->perform(editor, argument);
}

}

QString stepsHelp()
{
    QString help;
    for (const Step& step : knownSteps)
        help += "  " + (step.name + ' ' + step.argument).leftJustified(20) + step.meaning + '\n';
    return help;
}

void performSteps(const Window::Options& options, const QStringList& steps)
{
    constexpr double rest = 2; // seconds; whole blinks, so that pictures show the caret
    const auto clock = std::make_shared<Platform::HandClock>();
    // Set before the editor is made and, being declared first, ended after it is gone.
    const Platform::ClockScope scope(clock);
    const auto editor = Window::make(options);
    showOffScreen(*editor);
    for (const QString& step : steps) {
        // The rest comes first, so a step sees what the one before led to: time passes, background
        // work ends, and the events waiting by then are handled.
        clock->advance(rest);
        Platform::BackgroundWork::finishAll();
        QApplication::processEvents();
        perform(*editor, step);
    }
}

void showOffScreen(QWidget& window)
{
    window.show();
    window.activateWindow();
    QApplication::processEvents();
}

void sendKey(QWidget& receiver, QKeyCombination key, const QString& text)
{
    for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease}) {
        QKeyEvent event(type, key.key(), key.keyboardModifiers(), text);
        QApplication::sendEvent(&receiver, &event);
    }
}

int numberIn(const QString& text, int least)
{
    bool isNumber = false;
    const int number = text.toInt(&isNumber);
    // Empty text, "12a" and numbers too large for an int all fail to convert.
    if (!isNumber || number < least)
        throw UsageError(QString("\"%1\" is no whole number from %2 on.").arg(text, QString::number(least)));
    return number;
}
