#pragma once

#include "BrovikIconsModel/File/Kind.h"
#include "BrovikIconsModel/Folder/Kind.h"
#include "BrovikIconsModel/Language/Kind.h"

#include <variant>

namespace BrovikKit::Icons::Language {

/// A gallery of all pictures: where it stands, and what it says about each.
class Browser {
public:
    struct LockableFolder {
        Folder::Kind kind = Folder::Kind::plain;
        bool isLocked = false;

        bool operator==(const LockableFolder&) const = default;
    };
    using Item = std::variant<File::Kind, Kind, LockableFolder>;

    enum class Step { previous, next, first, last, previousPage, nextPage };
    static constexpr int pageSize = 8;

    /// Swift files, languages with a design, folders, and a locked one. Files of one picture share an item.
    static const std::vector<Item>& items();

    explicit Browser(int index = 0, bool showsOverview = false);

    int index() const { return m_index; }
    const Item& item() const { return items()[std::size_t(m_index)]; }
    /// Stops at both ends.
    void move(Step step);

    /// Whether all icons are shown in place of the current one.
    bool showsOverview() const { return m_showsOverview; }
    bool toggleOverview() { return m_showsOverview = !m_showsOverview; }

    /// "Swift source, 1 of 56".
    static QString position(int index);
    QString summary() const;
    /// What is said after a step; at an end it says that there is no further icon.
    static QString announcement(Step step, int before, int after);

    bool operator==(const Browser&) const = default;

private:
    int m_index = 0;
    bool m_showsOverview = false;
};

constexpr auto caseNames(Browser::Step)
{
    return std::array{"previous", "next", "first", "last", "previousPage", "nextPage"};
}
QString title(Browser::Step step);

/// What a gallery tells about one icon.
struct Card {
    /// Where the mark comes from, and on what terms.
    struct Provenance {
        QString origin;
        QString terms;
        std::optional<QString> credit{};
    };
    /// How well the mark stands out on what it lies on.
    struct ContrastRatios {
        double standard = 1;
        double increased = 1;
    };

    QString title;
    QString summary;
    QString colourNote; ///< whose colours it has
    QString markDescription; ///< what the mark shows
    Provenance provenance;
    std::optional<QString> typeIdentifier;
    QString sourceReference; ///< where the picture is defined, for developers
    Tone sheetTone{};
    ContrastRatios contrastRatios{};

    static Card of(const Browser::Item& item);
};

}
