#pragma once

#include "BrovikCore/Accessibility/Accessibility.h"
#include "Core/Task.h"

namespace BrovikKit::Accessibility {

/// All that was said about a view, for the interface that readers get of it. The view owns it.
class Record final : public QObject {
public:
    /// Null when nothing was said.
    static Record* find(const QObject& view);
    static Record& of(QWidget& view);

    Description given;
    std::function<void(Description&)> amend;
    std::function<Elements()> list;
    std::vector<Action> rotors;
    bool isIgnored = false;

    /// As it is now.
    Description description() const;
    /// Asks for them. Those that are gone live until the next turn, for a reader may be speaking to one.
    Elements elements();

private:
    using QObject::QObject;

    Elements m_elements, m_gone;
    Platform::TaskHolder m_forgetting;
    bool m_isAsking = false;
};

}
