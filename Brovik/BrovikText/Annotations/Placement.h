#pragma once

#include "Graphics/Text.h"

/// Where the annotations of some lines go, in document coordinates. Indexes point into the overlay's lists.
struct BrovikTextAnnotationPlacement {
    struct Chip {
        qsizetype index;
        CGRect rect;

        bool operator==(const Chip&) const = default;
    };
    struct Underline {
        CGRect wave;
        CGRect characters;

        bool operator==(const Underline&) const = default;
    };
    /// One whose own line is elsewhere has underlines only.
    struct Mark {
        qsizetype index;
        std::optional<CGRect> row;
        std::optional<CGRect> dot; ///< only where no ruler shows the mark
        std::optional<CGRect> label;
        std::vector<Underline> underlines;

        bool operator==(const Mark&) const = default;
    };
    struct Ghost {
        qsizetype index;
        CGRect row;
        double baseline; ///< below the top of the row

        bool operator==(const Ghost&) const = default;
    };
    struct Fold {
        qsizetype index;
        CGRect row;
        std::optional<CGRect> chip; ///< while it is folded

        bool operator==(const Fold&) const = default;
    };

    std::vector<Chip> chips;
    std::vector<Mark> marks;
    std::vector<Ghost> ghosts;
    std::vector<Fold> folds;

    bool operator==(const BrovikTextAnnotationPlacement&) const = default;
};

namespace BrovikKit::Text {

/// The sizes of annotations. They grow with the font of the text.
struct AnnotationMetrics {
    explicit AnnotationMetrics(const Platform::Font& textFont);

    double scale; ///< 1 at 13 points
    Platform::Font font;
    double gapAfterText = 16 * scale;
    double gapBetween = 4 * scale;
    double chipPadding = 8 * scale; ///< at either side
    double labelPadding = 6 * scale;
    double narrowestLabel = 32 * scale;
    double labelRadius = 4 * scale;
    double largestDot = 8 * scale;
    double waveHeight = 3 * scale;
    double strokeWidth = std::max(1.0, scale);
};

}
