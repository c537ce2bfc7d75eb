#include "BrovikCore/Desktop/Application.h"

#include "BrovikCore/Input/Observations.h"
#include "Graphics/CGColor.h"
#include "Views/DesktopSettings.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QLineEdit>
#include <QMessageBox>
#include <QPushButton>
#include <QScreen>
#include <QVBoxLayout>

namespace BrovikKit::Native {

QPalette Application::palette(const Studio::Palette& colors)
{
    const auto solid = [&](const Studio::Tone& tone) { return tone.over(colors.surface).cgColor().toQColor(); };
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
    static const BrovikNotificationObservation observation(
        Platform::DesktopSettings::changed, [follow](auto&) { follow(); });
    follow();
}

void Application::bringToFront()
{
    for (QWidget* const window : QApplication::topLevelWidgets()) {
        if (!window->isVisible())
            continue;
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
    layout->addWidget(content.release());
    window->resize(contentSize);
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

void confirm(QWidget& view, const Question& question, std::function<void(bool)> answer)
{
    if (!view.window()->isVisible())
        return answer(false);
    auto* const alert = new QMessageBox(view.window());
    alert->setAttribute(Qt::WA_DeleteOnClose);
    alert->setTextFormat(Qt::PlainText);
    alert->setText(question.message);
    alert->setInformativeText(question.information);
    QPushButton* const confirm = alert->addButton(question.confirmTitle, QMessageBox::AcceptRole);
    alert->setDefaultButton(confirm);
    alert->setEscapeButton(alert->addButton(question.cancelTitle, QMessageBox::RejectRole));
    QObject::connect(alert, &QDialog::finished, alert,
        [=, answer = std::move(answer)] { answer(alert->clickedButton() == confirm); });
    alert->open();
}

void promptForText(QWidget& view, const TextQuestion& question, std::function<void(std::optional<QString>)> answer)
{
    if (!view.window()->isVisible())
        return answer({});
    auto* const alert = new QDialog(view.window());
    alert->setAttribute(Qt::WA_DeleteOnClose);
    auto* const column = new QVBoxLayout(alert);
    for (const QString& text : {question.message, question.information}) {
        if (text.isEmpty())
            continue;
        auto* const label = new QLabel(text);
        label->setTextFormat(Qt::PlainText);
        label->setWordWrap(true);
        column->addWidget(label);
    }

    auto* const field = new QLineEdit(question.text);
    field->setMinimumWidth(260);
    field->setPlaceholderText(question.placeholder);
    field->setAccessibleName(question.message);
    field->setObjectName(question.identifier);
    column->addWidget(field);

    auto* const buttons = new QDialogButtonBox;
    buttons->addButton(question.confirmTitle, QDialogButtonBox::AcceptRole)->setDefault(true);
    buttons->addButton(question.cancelTitle, QDialogButtonBox::RejectRole);
    column->addWidget(buttons);
    QObject::connect(buttons, &QDialogButtonBox::accepted, alert, &QDialog::accept);
    QObject::connect(buttons, &QDialogButtonBox::rejected, alert, &QDialog::reject);
    QObject::connect(alert, &QDialog::finished, alert, [field, answer = std::move(answer)](int result) {
        answer(result == QDialog::Accepted ? std::optional(field->text()) : std::nullopt);
    });
    alert->open();
    field->setFocus();
}

}
