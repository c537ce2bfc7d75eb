#pragma once

#include "BrovikCore/Drawing/Colors.h"
#include "BrovikCore/Layout/Regions.h"
#include "BrovikCore/Views/TopLeftView.h"

#include <QFont>
#include <QWidget>
#include <functional>
#include <memory>

class QBoxLayout;
class QLabel;
class QPushButton;
class QScrollArea;

namespace BrovikKit {

/// What lies behind the parts of a window. The desktops here cannot blur what is beneath a window, so these are plain.
enum class VisualEffectMaterial { sidebar, headerView, contentBackground, menu, popover, titlebar };
Color platformMaterial(VisualEffectMaterial material);

/// Ready-made controls and backgrounds. Colours follow the appearance by themselves.
namespace Views::Factory {

using Action = std::function<void()>;

struct LabelLook {
    Color color = Colors::label();
    int maximumLines = 1; ///< 0 for as many as there are
    bool truncates = true; ///< a line that is too long ends in "…"; else it goes on in the next, up to the last
    double size = 13;
    QFont::Weight weight = QFont::Normal;
};
std::unique_ptr<QLabel> label(const QString& text, const LabelLook& look = {});
std::unique_ptr<QLabel> monospacedLabel(
    const QString& text, const Color& color, double size, QFont::Weight weight = QFont::Normal);

std::unique_ptr<QPushButton> button(const QString& title, Action action);
/// `description` is what a screen reader says, and the tooltip.
std::unique_ptr<QPushButton> symbolButton(
    const QString& symbol, const QString& description, Action action, double size = 16);
/// For the one thing that people most likely want to do.
std::unique_ptr<QPushButton> filledButton(const QString& title, const Color& color, Action action);

std::unique_ptr<QWidget> separator();
std::unique_ptr<Controls::TopLeftView> roundedBackground(const Color& color, double cornerRadius);
/// A background for menus and panels of one's own.
std::unique_ptr<QWidget> menuBackdrop();
/// Scrolls up and down and has no background.
std::unique_ptr<QScrollArea> scrollView();
std::unique_ptr<QWidget> symbolImageView(const QString& symbol, const Color& color, double size);

/// Views in a row or a column.
class Stack : public QWidget {
public:
    Stack(Layout::StackAxis axis, Layout::StackAlignment alignment, double spacing);
    void add(std::unique_ptr<QWidget> view);

private:
    QBoxLayout* m_layout;
    Qt::Alignment m_alignment;
};
std::unique_ptr<Stack> stack(Layout::StackAxis axis, Layout::StackAlignment alignment, double spacing);

}

}
