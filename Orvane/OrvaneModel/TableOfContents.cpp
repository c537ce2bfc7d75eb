/*
 * Groups a deck's slides into chapters once, in the constructor, and afterwards only reads the
 * result: one method finds the chapter that holds a slide index, the other writes the whole table
 * as Markdown. A chapter starts wherever the period differs from that of the slide before, so the
 * slides must arrive in deck order, and a period that comes back later opens a second chapter.
 */
#include "OrvaneModel/TableOfContents.h"

namespace Orvane {

namespace {

QString chapterTitle(std::optional<Period> period)
{
    return period ? title(*period) + ", " + years(*period) : "Opening and closing";
}

}

TableOfContents::TableOfContents(const std::vector<Slide>& slides)
    : slideCount(int(slides.size()))
{
    for (int i = 0; i < slideCount; ++i) {
        const Slide& slide = slides[i];
        // The test for 0 comes first: it keeps slides[-1] from being read and makes sure that
        // chapters.back() below has a chapter to return. Periods none, none, dots, none give three
        // chapters, the first and the last both titled "Opening and closing".
        if (i == 0 || slide.period != slides[i - 1].period)
            chapters.push_back({chapterTitle(slide.period), {}});
        chapters.back().entries.push_back({i, i + 1, slide.title, slide.kicker,
            slide.audience == Audience::presenterOnly, slide.audience == Audience::backup});
    }
}

// The pointer leads into chapters, so it holds only while this table lives and that vector is left
// unchanged.
const TableOfContents::Chapter* TableOfContents::chapterContaining(int slideIndex) const
{
    for (const Chapter& chapter : chapters) {
        for (const Entry& entry : chapter.entries) {
            if (entry.index == slideIndex)
                return &chapter;
        }
    }
    return nullptr;
}

QString TableOfContents::text() const
{
    QString text = "# Orvane: table of contents\n\n" + QString::number(slideCount)
        + " slides. Slides marked (presenter) are not in the public version; slides marked (backup) are out of the "
          "talk and shown only with --backup.\n";
    for (const Chapter& chapter : chapters) {
        text += "\n## " + chapter.title + "\n\n";
        for (const Entry& entry : chapter.entries) {
            text += QString::number(entry.number) + ". " + entry.title;
            if (entry.kicker)
                text += " (" + *entry.kicker + ")";
            // Both flags come from one audience value, so the constructor sets at most one of them
            // for a slide.
            if (entry.backup)
                text += " (backup)";
            else if (entry.presenterOnly)
                text += " (presenter)";
            text += '\n';
        }
    }
    return text;
}

}
