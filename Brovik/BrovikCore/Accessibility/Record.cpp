/*
 * Keeps what was said about a view in a child object of it, which `find` looks up among the
 * children and which dies with the view. Descriptions are put together anew at each call, while
 * elements are kept between calls to see which have gone.
 */
#include "BrovikCore/Accessibility/Record.h"

#include "BrovikCore/Accessibility/Interfaces.h"

#include <QScopedValueRollback>

namespace BrovikKit::Accessibility {

Record* Record::find(const QObject& view)
{
    for (QObject* const child : view.children())
        if (auto* const record = dynamic_cast<Record*>(child))
            return record;
    return nullptr;
}

Record& Record::of(QWidget& view)
{
    if (Record* const known = find(view))
        return *known;
    dropInterface(view);
    installInterfaces();
    return *new Record(&view);
}

Description Record::description() const
{
    Description now = given;
    if (amend)
        amend(now);
    now.actions.insert(now.actions.end(), rotors.begin(), rotors.end());
    return now;
}

Elements Record::elements()
{
    // A `list` that leads back here gets the elements known so far, not endless recursion.
    if (!list || m_isAsking)
        return m_elements;
    const QScopedValueRollback asking(m_isAsking, true);
    const Elements before = std::exchange(m_elements, list());
    if (before != m_elements) {
        m_gone.insert(m_gone.end(), before.begin(), before.end());
        if (!m_forgetting.isRunning())
            m_forgetting = Platform::after(0, [this] { m_gone.clear(); });
    }
    return m_elements;
}

}
