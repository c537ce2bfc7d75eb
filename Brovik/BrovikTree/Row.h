#pragma once

#include "BrovikCore/Drawing/Colors.h"
#include "BrovikCore/Drawing/VectorIcon.h"
#include "BrovikIconsModel/Entry.h"
#include "Core/Characters.h"

#include <QStringList>

/// A tree of rows that open and close: `View` shows what a `Source` says.
namespace BrovikKit::Tree {

using Platform::TextRange;

/// One line of a tree.
struct Row {
    enum class Check { on, mixed, off };

    int depth = 0;
    // Of these three, the last that is there shows before the title.
    std::optional<QString> symbol{};
    std::optional<Icons::Vector> icon{};
    std::optional<Icons::Entry> entry{};
    std::optional<Color> symbolColor{}; ///< also of `icon`; without one, the view's secondary colour
    QString title{};
    QString detail{}; ///< at the end of the line
    bool isExpandable = false;
    bool isExpanded = false;
    bool isLoading = false; ///< its children are on their way

    // For screen readers
    std::optional<int> position{}; ///< among its siblings, from 1
    std::optional<int> siblingCount{};
    std::optional<QString> kindWord{};
    QStringList actions{}; ///< the host hears of them through `View::onRowAction`
    std::optional<QString> valueWords{}; ///< in place of all that would be said after the title
    std::optional<QString> openName{}; ///< in place of "Open"
    std::optional<QString> closeName{};

    std::optional<Check> check{}; ///< none for a row without a check box
    QList<TextRange> marks{}; ///< parts of the title that are bold and underlined

    bool hasIcon() const { return symbol || icon || entry; }
    bool operator==(const Row&) const = default;
};

/// Knows the rows that a tree shows now, from top to bottom. It is asked only for those that people see or hear; when
/// they change, its host calls `View::reload`.
class Source {
public:
    virtual ~Source() = default;

    virtual int rowCount() const = 0;
    /// None when there is no such row.
    virtual std::optional<Row> row(int index) const = 0;
};

}
