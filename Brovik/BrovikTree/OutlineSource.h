#pragma once

#include "BrovikFolder/Search/Outline.h"
#include "BrovikTree/Row.h"

namespace BrovikKit::Tree {

/// The results of a folder search as rows. It tells nobody of changes: its host reloads the view. Indexes of rows that
/// are not there do no harm.
class OutlineSource final : public Source {
public:
    using Outline = Folder::Search::Outline;

    explicit OutlineSource(Outline outline)
        : outline(std::move(outline))
    {
    }

    Outline outline;
    bool showsChecks = true;

    int rowCount() const override { return outline.rowCount(); }
    std::optional<Row> row(int index) const override;

    void toggleCheck(int index);
    void toggleOpen(int index);
    /// Answers where the match is, if the row is one.
    std::optional<Outline::Place> select(int index);

    // How rows come about

    struct Line {
        QString text;
        QList<TextRange> ranges;
        bool operator==(const Line&) const = default;
    };
    static Row treeRow(const Outline::Row& row);
    /// With what the first range becomes: "let old → new = 1".
    static Line previewedLine(const Line& line, const std::optional<QString>& replacement);
    /// Without its indentation, and of a long line only the part around the first range.
    static Line clippedLine(const Line& line);
    /// "old becomes new"; none while nothing is to be replaced.
    static std::optional<QString> replacementWords(const Outline::Row& row);

private:
    std::optional<Outline::RowId> idAt(int index) const;
};

}
