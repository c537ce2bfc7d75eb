#pragma once

#include "OrvaneModel/Slide.h"

namespace Orvane {

/// The slides of a deck in chapters: a chapter is a run of slides of the same period.
struct TableOfContents {
    struct Entry {
        int index; // in the deck
        int number; // as shown, from 1
        QString title;
        std::optional<QString> kicker;
        bool presenterOnly;
        bool backup;
        bool operator==(const Entry&) const = default;
    };
    struct Chapter {
        QString title; // "Layers, 2006 to 2012"
        std::vector<Entry> entries;
        bool operator==(const Chapter&) const = default;
    };
    std::vector<Chapter> chapters;
    int slideCount = 0;

    explicit TableOfContents(const std::vector<Slide>& slides);
    const Chapter* chapterContaining(int slideIndex) const; // null when there is none
    QString text() const; // in Markdown
    bool operator==(const TableOfContents&) const = default;
};

}
