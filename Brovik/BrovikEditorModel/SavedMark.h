#pragma once

#include "BrovikEditorModel/Edit.h"
#include "Core/NamedCases.h"

namespace BrovikKit::Text {

/// The text as it was last saved, to tell whether there is anything to save.
class SavedMark {
public:
    enum class State { unknown, saved, changed };

    void mark(const QString& text) { m_stored = text; }
    void clear() { m_stored.reset(); }
    bool isSet() const { return m_stored.has_value(); }

    State state(QStringView text) const;
    /// Reads the text piece by piece, up to the first difference; one of another length not at all.
    State state(qsizetype textLength, const TextReader& read) const;

private:
    std::optional<QString> m_stored;
};

constexpr auto caseNames(SavedMark::State)
{
    return std::array{"unknown", "saved", "changed"};
}

}
