/*
 * Gives the program its colours and windows, and asks short questions in dialogs. The palette is
 * built from the framework's tones, set once at the start and again whenever the desktop's
 * settings change. Both kinds of question share one dialog builder and differ in what they make of
 * its result. They return while the dialog is still open, so the answer arrives later through a
 * callback, except where the window is not visible: then it comes before the call returns.
 */
#include "BrovikCore/Desktop/Application.h"

#include "BrovikCore/Input/Observations.h"
#include "BrovikCore/Views/ViewFactory.h"
#include "Views/DesktopSettings.h"
#include "Views/PlainText.h"

#include <QDialog>
#include <QDialogButtonBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QScreen>
#include <QVBoxLayout>

namespace BrovikKit::Native {

QPalette Application::palette(const Studio::Palette& colors)
{
    const auto solid = [&](const Studio::Tone& tone) { return tone.over(colors.surface).cgColor().toQColor(); };
    // The constructor derives a full set of roles from a button and a window colour. The list
    // below replaces some of them, and the others keep what was derived.
    QPalette palette(solid(colors.raised), solid(colors.surface)); // with the shades of their edges
    const std::pair<QPalette::ColorRole, Studio::Tone> roles[]{
        {QPalette::WindowText, colors.text},
        {QPalette::Base, colors.raised},
        {QPalette::AlternateBase, colors.surface},
        {QPalette::Text, colors.text},
        {QPalette::ButtonText, colors.text},
        {QPalette::PlaceholderText, colors.quiet},
        {QPalette::ToolTipBase, colors.pop},
        {QPalette::ToolTipText, colors.text},
        {QPalette::Highlight, colors.accentFill},
        {QPalette::HighlightedText, Studio::Tone::hex(0xFFFFFF)},
        {QPalette::Link, colors.accentText},
        {QPalette::Mid, colors.backdrop},
    };
    // Without a colour group, `setColor` sets the active, inactive and disabled colours alike. The
    // paler disabled text therefore has to come after this loop.
    for (const auto& [role, tone] : roles)
        palette.setColor(role, solid(tone));
    for (const auto role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        palette.setColor(QPalette::Disabled, role, solid(colors.text.withAlpha(0.35)));
    return palette;
}

void Application::followDesktop()
{
    const auto follow = [] {
        using enum Studio::Appearance;
        const Platform::DesktopSettings& desktop = Platform::DesktopSettings::current();
        QApplication::setPalette(
            palette(Studio::Palette::resolve(desktop.isDark ? dark : light, desktop.increasesContrast)));
    };
    // Being static, it is made by the first call and lasts as long as the program. Further calls
    // add no second observation and just apply the colours again.
    static const BrovikNotificationObservation observation(
        Platform::DesktopSettings::changed, [follow](auto&) { follow(); });
    follow();
}

void Application::bringToFront()
{
    for (QWidget* const window : QApplication::topLevelWidgets()) {
        if (!window->isVisible())
            continue;
        // The windows are activated one after another, so the last visible one in the list is the
        // last to ask for the keyboard.
        window->raise();
        window->activateWindow();
    }
}

std::unique_ptr<QWidget> Window::make(std::unique_ptr<QWidget> content, const QString& title, QSize contentSize)
{
    auto window = std::make_unique<QWidget>();
    window->setWindowTitle(title);
    auto* const layout = new QVBoxLayout(window.get());
    layout->setContentsMargins({});
    // The layout makes the window the parent of the content, which from then on is deleted with
    // it.
    layout->addWidget(content.release());
    window->resize(contentSize);
    // Centring needs the final size, so it follows `resize`. A window 400 wide on a free area 1920
    // wide that starts at 0 gets its left edge at 760.
    QRect frame = window->geometry();
    frame.moveCenter(window->screen()->availableGeometry().center());
    window->setGeometry(frame);
    return window;
}

void Window::present(QWidget& window)
{
    window.show();
    window.raise();
    window.activateWindow();
}

namespace {

constexpr int alertWidth = 300;

/// Over the window of `view`, and not opened yet. It is deleted when it has been answered.
QDialog* makeAlert(QWidget& view, const Question& question, QWidget* accessory = nullptr)
{
    auto* const alert = new QDialog(view.window());
    alert->setAttribute(Qt::WA_DeleteOnClose);
    alert->setAccessibleName(question.message);
    alert->setAccessibleDescription(question.information);
    auto* const column = new QVBoxLayout(alert);
    column->setContentsMargins(20, 18, 20, 16);
    column->setSpacing(10);
    column->setSizeConstraint(QLayout::SetFixedSize);
    const auto addText = [column](const QString& text, const Views::Factory::LabelLook& look) {
        auto label = Views::Factory::label(text, look);
        label->setMinimumWidth(alertWidth);
        column->addWidget(label.release());
    };
    addText(question.message, {.maximumLines = 0, .weight = QFont::Bold});
    if (!question.information.isEmpty())
        addText(question.information, {.maximumLines = 0, .size = 12});
    // The layout hands the accessory to the alert, which deletes it along with itself.
    if (accessory)
        column->addWidget(accessory);

    auto* const buttons = new QDialogButtonBox;
    column->addWidget(buttons);
    // As the default button it is also pressed by Return, even while a text field has the focus.
    buttons->addButton(Platform::plainTitle(question.confirmTitle), QDialogButtonBox::AcceptRole)->setDefault(true);
    buttons->addButton(Platform::plainTitle(question.cancelTitle), QDialogButtonBox::RejectRole);
    QObject::connect(buttons, &QDialogButtonBox::accepted, alert, &QDialog::accept);
    QObject::connect(buttons, &QDialogButtonBox::rejected, alert, &QDialog::reject);
    return alert;
}

}

void confirm(QWidget& view, const Question& question, std::function<void(bool)> answer)
{
    if (!view.window()->isVisible())
        return answer(false);
    QDialog* const alert = makeAlert(view, question);
    // `finished` comes after accepting and rejecting alike, and Escape rejects too, so one
    // connection covers each way of answering.
    QObject::connect(alert, &QDialog::finished, alert,
        [answer = std::move(answer)](int result) { answer(result == QDialog::Accepted); });
    alert->open();
}

void promptForText(QWidget& view, const TextQuestion& question, std::function<void(std::optional<QString>)> answer)
{
    if (!view.window()->isVisible())
        return answer({});
    // Made only after the check above, as it has no owner until `makeAlert` puts it into the
    // dialog.
    auto* const field = new QLineEdit(question.text);
    field->setPlaceholderText(question.placeholder);
    field->setAccessibleName(question.message);
    field->setObjectName(question.identifier);
    QDialog* const alert = makeAlert(view, question, field);
    // The field can still be read here: closing the dialog only schedules its deletion. Confirming
    // an empty field answers with an empty text, not with none.
    QObject::connect(alert, &QDialog::finished, alert, [field, answer = std::move(answer)](int result) {
        answer(result == QDialog::Accepted ? std::optional(field->text()) : std::nullopt);
    });
    alert->open();
    field->setFocus();
    // Typing then replaces the suggested text at once.
    field->selectAll();
}

}
