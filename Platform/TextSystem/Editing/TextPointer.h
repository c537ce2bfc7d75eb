#pragma once

#include "Core/Characters.h"
#include "Core/Task.h"
#include "Views/InputEvents.h"

class QHelpEvent;

namespace Platform {

class TextAid;
class TextView;

/// What mouse and wheel do in a text view: they are offered to its aids, select, and scroll.
class TextPointer {
public:
    explicit TextPointer(TextView& view);

    /// Whether the event was one of the pointer, and has been dealt with.
    bool handle(QEvent& event);

private:
    /// A press that selects, for as long as the button is held.
    struct Drag {
        int clicks = 1;
        TextRange origin; ///< the place, word or paragraph that stays selected
        CGPoint location; ///< in the widget
    };

    PointerEvent inDocument(PointerEvent event) const;
    void press(const PointerEvent& event);
    void release(const PointerEvent& event);
    void hover(const std::optional<PointerEvent>& event);
    void drag();
    TextRange unitAt(CGPoint point, int clicks) const;
    void scroll(const ScrollEvent& event);
    bool showToolTip(const QHelpEvent& event);

    TextView& m_view;
    PointerReader m_reader;
    std::optional<Drag> m_drag;
    std::weak_ptr<TextAid> m_claimant;
    TaskHolder m_autoscroll;
};

}
