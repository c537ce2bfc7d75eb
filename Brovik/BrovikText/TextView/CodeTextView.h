#pragma once

#include "TextSystem/TextView.h"

/// The text view that hosts make for code. It lets them see each key first, and tells them when somebody types into it
/// while it is read-only.
///
/// All else that an editor has (caret shapes, guides, line numbers, annotations …) are functions in
/// `BrovikKit::Native::TextView`, which work on any text view.
class BrovikCodeTextView : public Platform::TextView {
public:
    using KeyHandler = std::function<bool(const Platform::KeyPress&)>;

    using Platform::TextView::TextView;

    /// Sees each key once, before the menus and the view do, but not while an input method composes. True takes it.
    /// A modifier alone is no key.
    KeyHandler keyHandler;
    /// In place of a key that would have changed the read-only text.
    std::function<void()> onBlockedEdit;

protected:
    bool event(QEvent* event) override;

private:
    bool offer(const QKeyEvent& key);
    bool takesPress(const QKeyEvent& key);

    /// What the handler said when Qt asked about the key whose press is to come.
    struct Offer {
        QKeyCombination key;
        quint64 time;
        bool isTaken;
    };
    std::optional<Offer> m_offer;
};

namespace BrovikKit::Native::TextView {

// Other text views than a `BrovikCodeTextView` have neither, and keep neither.

BrovikCodeTextView::KeyHandler keyHandler(const Platform::TextView& view);
void setKeyHandler(Platform::TextView& view, BrovikCodeTextView::KeyHandler handler);

std::function<void()> onBlockedEdit(const Platform::TextView& view);
void setOnBlockedEdit(Platform::TextView& view, std::function<void()> handler);

}
