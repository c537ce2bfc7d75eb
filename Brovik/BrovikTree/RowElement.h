#pragma once

#include "BrovikCore/Accessibility/Accessibility.h"

namespace BrovikKit::Tree {

class View;

/// What screen readers see of the row with a certain number. It does nothing any more when its view has gone.
class RowElement final : public Accessibility::Element {
public:
    RowElement(View& view, int rowNumber);

    const int rowNumber;

    /// Reads its row again.
    void refresh() override;

private:
    /// A handler that runs `work` on the view and this row.
    template <class Work> std::function<void()> action(Work work) const;
};

}
