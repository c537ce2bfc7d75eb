#pragma once

#include "Core/Characters.h"
#include "Graphics/CGGeometry.h"

#include <QVariant>

class QInputMethodEvent;
class QWidget;

namespace Platform {

/// What input methods need of a view in which people type. A composed letter arrives as an insertion, without a key
/// press.
class TextInputClient {
public:
    /// The text around the caret, without marked text: its paragraph, or a part of a long one.
    struct Surroundings {
        QString text;
        qsizetype anchor = 0; ///< of the selection, within `text`
        qsizetype caret = 0;
    };

    virtual bool acceptsInput() const = 0;
    virtual Surroundings inputSurroundings() const = 0;
    /// In the widget's coordinates.
    virtual CGRect inputCaretRect() const = 0;

    /// Puts `text` in the place of the marked text or the selection, or of `replaced`, a range of the surroundings.
    virtual void insertInput(const QString& text, std::optional<TextRange> replaced) = 0;
    /// Shows what is being composed, with `selected` counted from its start. An empty text drops the composition.
    virtual void setMarkedText(const QString& text, TextRange selected) = 0;
    virtual bool hasMarkedText() const = 0;
    /// Makes the marked text ordinary text, as it stands.
    virtual void unmarkText() = 0;

protected:
    ~TextInputClient() = default;
};

/// Stands between Qt's input methods and a widget, which hands it the two events of that name.
class TextInput {
public:
    TextInput(QWidget& widget, TextInputClient& client);

    void inputMethodEvent(const QInputMethodEvent& event);
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const;

    /// Ends a composition and keeps its text: before a press, and when the focus goes.
    void commit();
    /// Has the input method forget a composition that the client has ended by itself.
    void discard();
    /// Call it when the caret has moved, or `acceptsInput` has changed.
    void update();

private:
    QWidget& m_widget;
    TextInputClient& m_client;
    bool m_isDiscarding = false;
};

}
