#pragma once

#include "Core/Characters.h"
#include "Graphics/CGGeometry.h"

#include <functional>

class QKeyEvent;

namespace Platform {

class TextView;

/// What the keys do in a text view. They are those that the desktop has for all its texts.
class TextCommands {
public:
    explicit TextCommands(TextView& view)
        : m_view(view)
    {
    }

    /// Empty for a key that means nothing here, and for one that would edit a view that is not editable.
    std::function<void()> commandFor(const QKeyEvent& key);

private:
    enum class Motion {
        right,
        left,
        wordRight,
        wordLeft,
        down,
        up,
        pageDown,
        pageUp,
        lineStart,
        lineEnd,
        paragraphStart,
        paragraphEnd,
        textStart,
        textEnd,
    };

    std::function<void()> editFor(const QKeyEvent& key);
    void move(Motion motion, bool extends);
    qsizetype target(Motion motion, bool extends);
    qsizetype sideways(Motion motion, bool extends) const;
    qsizetype lineBeside(bool isDown) const;
    qsizetype pageBeside(bool isDown) const;
    qsizetype lineStart() const;
    qsizetype lineEnd() const;
    qsizetype beforeBreak(TextRange range) const;
    CGRect lineRect() const;
    void deleteTo(qsizetype offset);
    void deleteCharacter(qsizetype farSide);
    QString lineBreak() const;

    TextView& m_view;
    /// The x to which up and down return, for as long as the caret is where they have left it.
    double m_goalX = 0;
    std::optional<qsizetype> m_goalCaret;
};

}
