/*
 * Records edits that have been made as undo commands and plays them back into the view. record
 * pushes a command, which may merge into the typing before it; undo and redo later pass through
 * exchange to TextHistory::replace. Commands hold the history only weakly, through its era, so
 * those left in a host's stack do nothing once forget has begun a new era or the history is gone.
 */
#include "TextSystem/Editing/TextHistory.h"

#include "TextSystem/TextView.h"

namespace Platform {

class TextHistory::Command final : public QUndoCommand {
public:
    Command(const std::shared_ptr<TextHistory*>& era, Step step, const QString& title, std::optional<int> typingRun)
        : QUndoCommand(title)
        , m_era(era)
        , m_step(std::move(step))
        , m_typingRun(typingRun)
    {
    }

    void undo() override { exchange(m_step.newText, m_step.oldText, m_step.selectionBefore); }
    void redo() override
    {
        if (std::exchange(m_isOnStack, true)) // a stack redoes what it is given, but the edit has been made
            exchange(m_step.oldText, m_step.newText, {end(), 0});
    }

    // The stack offers a merge only between equal ids other than -1, so edits that are not typing
    // stay apart.
    int id() const override { return m_typingRun ? typingId : -1; }
    bool mergeWith(const QUndoCommand* command) override
    {
        const auto* const next = dynamic_cast<const Command*>(command);
        if (!next || next->m_typingRun != m_typingRun || next->m_era.lock() != m_era.lock())
            return false;
        // The next step may replace some of the new text, and go beyond it at either side.
        const Step& step = next->m_step;
        const qsizetype replacedEnd = step.start + step.oldText.size();
        // The replaced part must touch or cover the end of the new text; typing elsewhere becomes
        // a step of its own.
        if (step.start > end() || replacedEnd < end())
            return false;
        // Say "ab" was inserted at 5 and the next step replaces "xabc" at 4 with "d". One unit
        // lies before, so the old text becomes "xc", the start 4 and the new text "d". The old
        // text is extended first, because end() depends on the fields changed below.
        const qsizetype before = std::max<qsizetype>(m_step.start - step.start, 0);
        m_step.oldText.prepend(step.oldText.first(before)).append(step.oldText.last(replacedEnd - end()));
        m_step.start -= before;
        m_step.newText.truncate(step.start - m_step.start);
        m_step.newText += step.newText;
        return true;
    }

private:
    static constexpr int typingId = 0x54797065;

    qsizetype end() const { return m_step.start + m_step.newText.size(); }

    void exchange(const QString& present, const QString& wanted, TextRange selection)
    {
        if (const auto era = m_era.lock())
            (*era)->replace({m_step.start, present.size()}, wanted, selection);
        else
            setObsolete(true);
    }

    std::weak_ptr<TextHistory*> m_era;
    Step m_step;
    std::optional<int> m_typingRun;
    bool m_isOnStack = false;
};

TextHistory::TextHistory(TextView& view)
    : m_view(view)
    , m_era(std::make_shared<TextHistory*>(this))
{
}

QUndoStack& TextHistory::stack()
{
    QUndoStack* const hosts = m_view.delegate() ? m_view.delegate()->undoStack(m_view) : nullptr;
    return hosts ? *hosts : m_ownStack;
}

void TextHistory::record(Step step, const QString& title, bool isTyping)
{
    QUndoStack& stack = this->stack();
    if (m_lastStack && m_lastStack != &stack)
        forget();
    m_lastStack = &stack;
    stack.push(new Command(m_era, std::move(step), title, isTyping ? std::optional(m_typingRun) : std::nullopt));
}

void TextHistory::forget()
{
    m_era = std::make_shared<TextHistory*>(this);
    m_ownStack.clear();
}

void TextHistory::replace(TextRange range, const QString& text, TextRange selectionAfter)
{
    // A stack that a host drives is in the middle of a step, and bears no observer who edits.
    m_view.holdNoticesUntilNextTurn();
    endTyping();
    m_view.dropMarkedText();
    m_view.apply(range, text, selectionAfter);
    m_view.leaveHiddenLines();
}

}
