/*
 * Sets the pointer's shape at two levels. For a view, a helper object among its children keeps the
 * rectangles, watches mouse moves and changes the view's cursor. For the whole program, a list
 * under a lock records pushes and pops, while Qt's override cursor is changed on the application's
 * thread, so from other threads the list can be ahead of the screen.
 */
#include "BrovikCore/Input/Pointer.h"

#include <QGuiApplication>
#include <QMouseEvent>
#include <QMutex>
#include <QWidget>
#include <ranges>

namespace BrovikKit::Pointer {

namespace {

// Made when a view gets its first rectangle; the view is its parent and deletes it.
class CursorRects final : public QObject {
public:
    explicit CursorRects(QWidget& view)
        : QObject(&view)
    {
        // Without tracking, moves arrive only while a button is down.
        view.setMouseTracking(true);
        view.installEventFilter(this);
    }

    static CursorRects* of(const QWidget& view)
    {
        for (QObject* const child : view.children())
            if (auto* const rects = dynamic_cast<CursorRects*>(child))
                return rects;
        return nullptr;
    }

    std::vector<std::pair<CGRect, Cursor>> rects;

private:
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() == QEvent::MouseMove) {
            const QPointF place = static_cast<QMouseEvent*>(event)->position();
            const auto holds = [&](const auto& rect) { return rect.first.contains({place.x(), place.y()}); };
            const auto found = std::ranges::find_if(rects | std::views::reverse, holds);
            const bool isOver = found != rects.rend();
            if (isOver)
                set(static_cast<QWidget&>(*parent()), found->second);
            else if (m_wasOver)
                static_cast<QWidget*>(parent())->unsetCursor();
            // Remembered so that the cursor is unset once on leaving, not on each move outside,
            // where the view may have been given another shape.
            m_wasOver = isOver;
        }
        return false;
    }

    bool m_wasOver = false;
};

QMutex stackLock;
std::vector<Cursor> stack;

}

Qt::CursorShape platformCursor(Cursor cursor)
{
    static constexpr Qt::CursorShape shapes[]{
        Qt::ArrowCursor, Qt::PointingHandCursor, Qt::SplitHCursor, Qt::SplitVCursor, Qt::IBeamCursor};
    return shapes[int(cursor)];
}

void set(QWidget& view, Cursor cursor)
{
    view.setCursor(platformCursor(cursor));
}

void addCursorRect(QWidget& view, Cursor cursor, const CGRect& rect)
{
    CursorRects* rects = CursorRects::of(view);
    if (!rects)
        rects = new CursorRects(view);
    rects->rects.emplace_back(rect, cursor);
}

void removeCursorRects(QWidget& view)
{
    // The helper stays, so the next move can still unset the shape of a rectangle that is gone.
    if (CursorRects* const rects = CursorRects::of(view))
        rects->rects.clear();
}

void push(Cursor cursor)
{
    QMutexLocker lock(&stackLock);
    stack.push_back(cursor);
    // Unlocked first because on the application's thread the call below runs at once, and Qt
    // should not work while the mutex is held.
    lock.unlock();
    QMetaObject::invokeMethod(qApp, [cursor] { QGuiApplication::setOverrideCursor(platformCursor(cursor)); });
}

void pop()
{
    QMutexLocker lock(&stackLock);
    if (!stack.empty())
        stack.pop_back();
    lock.unlock();
    QMetaObject::invokeMethod(qApp, [] { QGuiApplication::restoreOverrideCursor(); });
}

std::vector<Cursor> pushed()
{
    const QMutexLocker lock(&stackLock);
    return stack;
}

}
