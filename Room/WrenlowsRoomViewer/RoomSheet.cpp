/*
 * Builds a dialog around a new room view, sizes it to the screen, puts a Close button over the
 * room's corner and opens it without blocking. The Qt parent chain owns the parts: the dialog
 * holds the room, and the room holds the button.
 */
#include "WrenlowsRoomViewer/RoomSheet.h"

#include "Views/Windows.h"
#include "WrenlowsRoomViewer/WrenlowsRoomView.h"

#include <QDialog>
#include <QHBoxLayout>
#include <QPushButton>
#include <QScreen>
#include <QStyle>

namespace WrenlowsRoomViewer {

namespace {

constexpr QSize smallest{960, 540};
constexpr QSize usual{1280, 720};
constexpr int buttonInset = 14;

void addCloseButton(QWidget& room, QDialog& sheet)
{
    auto* button = new QPushButton("Close");
    // Buttons in a dialog are auto-default otherwise, and Return could then press this one.
    button->setAutoDefault(false);
    // A click leaves the keyboard focus where it is, so the room goes on getting its keys.
    button->setFocusPolicy(Qt::TabFocus);
    button->setStyleSheet("QPushButton { background: #ff9500; color: #1a0d05; font-weight: 600; padding: 4px 14px;"
                          " border: 2px solid #ff9500; border-radius: 6px; outline: none }"
                          "QPushButton:pressed { background: #d97f00 } QPushButton:focus { border-color: white }");
    QObject::connect(button, &QPushButton::clicked, &sheet, &QDialog::reject);
    auto* corner = new QHBoxLayout(&room);
    corner->setContentsMargins(buttonInset, buttonInset, buttonInset, buttonInset);
    corner->addWidget(button, 0, Qt::AlignTop | Qt::AlignRight);
}

}

QDialog* roomSheet(QWidget& window, std::optional<Item::ID> initialFocus, PortraitStyle portrait)
{
    auto* sheet = new QDialog(&window);
    Platform::closeOnEscape(*sheet);
    // The returned pointer dangles once the sheet has closed.
    sheet->setAttribute(Qt::WA_DeleteOnClose);
    sheet->setWindowTitle("Wrenlow's Room");
    sheet->setWindowFlag(Qt::WindowMaximizeButtonHint);
    sheet->setMinimumSize(smallest);
    // In the middle of the screen, for a window that has only just been shown does not know its own place yet.
    const QRect screen = window.screen()->availableGeometry();
    // The usual size shrinks in proportion to fit 95% of the screen, but not below the smallest:
    // 1920x1080 gives 1280x720, 1280x720 gives 1216x684, and 800x600 gives 960x540, which is
    // larger than that screen.
    const QSize size = usual.boundedTo(usual.scaled(screen.size() * 0.95, Qt::KeepAspectRatio)).expandedTo(smallest);
    sheet->setGeometry(QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter, size, screen));

    auto* room = new WrenlowsRoomView(initialFocus, portrait);
    addCloseButton(*room, *sheet);
    auto* layout = new QHBoxLayout(sheet);
    layout->setContentsMargins({});
    layout->addWidget(room);
    sheet->open();
    return sheet;
}

}
