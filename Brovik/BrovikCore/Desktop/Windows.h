#pragma once

#include <QPointer>
#include <QWidget>
#include <functional>
#include <memory>

/// Widgets that speak for the window they are put into, and a say in when the program quits.
namespace BrovikKit::Windows {

/// Notices when it comes into a window: as a child, or with its parents.
class WindowWatcher : public QWidget {
public:
    using QWidget::QWidget;

protected:
    virtual void movedToWindow() = 0;
    /// Null while the view has no parent.
    QWidget* hostWindow() const;
    bool event(QEvent* event) override;

private:
    QPointer<QWidget> m_lastWindow;
};

/// Marks its window as one with changes that are not saved.
class DocumentView final : public WindowWatcher {
public:
    bool isEdited() const { return m_isEdited; }
    void setEdited(bool edited);

private:
    void movedToWindow() override;
    bool eventFilter(QObject* watched, QEvent* event) override;
    void markWindow();
    bool m_isEdited = false;
};

/// Such a mark as a value; see `SwiftBridge::Representable`.
struct DocumentEdited {
    using BrovikViewType = DocumentView;
    bool isEdited = false;

    std::unique_ptr<DocumentView> makeBrovikView() const { return std::make_unique<DocumentView>(); }
    void updateBrovikView(DocumentView& view) const { view.setEdited(isEdited); }
    bool operator==(const DocumentEdited&) const = default;
};

/// Brings its window to the front once it is in one, for people to type into.
class KeyView final : public WindowWatcher {
public:
    using Scheduler = std::function<void(std::function<void()>)>;
    /// Runs an action when what runs now is done.
    static void nextTurn(std::function<void()> action);

    explicit KeyView(Scheduler scheduler = nextTurn)
        : m_schedule(std::move(scheduler))
    {
    }
    std::function<void()> onKey; ///< called then

private:
    void movedToWindow() override;
    Scheduler m_schedule;
};

struct MadeKey {
    using BrovikViewType = KeyView;
    std::function<void()> onKey;

    std::unique_ptr<KeyView> makeBrovikView() const { return std::make_unique<KeyView>(); }
    void updateBrovikView(KeyView& view) const { view.onKey = onKey; }
    bool operator==(const MadeKey&) const { return false; } // nobody can compare functions: the newest one counts
};

class QuitAsking {
public:
    virtual ~QuitAsking() = default;
    virtual bool mayQuit() = 0;
    /// The program is about to end.
    virtual void willQuit() = 0;
};

/// Asks before the program quits, for as long as it lives; where closing the last window ends it, before that closes.
class QuitGuard final : private QObject {
public:
    QuitGuard();
    std::shared_ptr<QuitAsking> asker; ///< without one, nothing is asked

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
    bool mayQuit();
    bool m_hasAgreed = false; ///< to the quitting that is under way
};

/// Quits unless a guard objects.
void requestQuit();

}
