#pragma once

#include "BrovikSyntax/Scan.h"

/// The lines that give a Markdown text its structure. Colours and folds go by the same rules.
namespace BrovikKit::Syntax::MarkdownBlocks {

/// What is indented further belongs to a paragraph, or is code.
inline constexpr qsizetype greatestIndentation = 3;

/// Where a line's text begins; none when it is indented too far, or blank.
std::optional<qsizetype> textStart(QStringView line, qsizetype from = 0);

/// The number of "#" signs, 1 to 6, of the heading that starts at `position`; 0 when none does.
int headingLevel(QStringView line, qsizetype position);

/// The line of grave accents or tildes around a block of code.
struct Fence {
    char16_t unit = u'`';
    qint64 length = 0;

    bool operator==(const Fence&) const = default;
};

/// The fence that starts at `position`. Behind one of grave accents stands no other: that would be code within a line.
std::optional<Fence> openingFence(QStringView line, qsizetype position);

/// Where the signs stand with which this line ends the block that `fence` opened.
std::optional<Range> closingFence(QStringView line, const Fence& fence);

}
