/*
 * Writes the deck without its backup slides into a PDF, in one of three kinds chosen by the first
 * word, while standard error counts what is done. Drawing goes piece by piece so that the count
 * can move, and finish comes after the last piece. A file error leaves as a UsageError with its
 * own sentence.
 */
#include "Core/Files.h"
#include "OrvaneModel/Talk/StoryDeck.h"
#include "OrvanePDF/DeckPDF.h"
#include "SlideArguments.h"

#include <cstdio>

void pdfCommand(const QStringList& arguments)
{
    using Kind = Orvane::DeckPDF::Kind;
    const std::pair<const char*, Kind> kinds[]{
        {"slides", Kind::slides}, {"notes", Kind::notes}, {"notes-with-sources", Kind::notesWithSources}};
    const SlideArguments read(arguments, {}, 2, 2);
    // The projection hands out the name of each pair, and comparing it with a QString compares
    // text, not pointers.
    const auto* const kind = std::ranges::find(kinds, read.words()[0], [](const auto& known) { return known.first; });
    if (kind == std::end(kinds))
        throw UsageError("a PDF has slides, notes or notes-with-sources");
    try {
        Orvane::DeckPDF document(
            kind->second, Orvane::StoryDeck::slidesWithoutBackup(), read.images(), read.words()[1]);
        while (document.done() < document.total()) {
            document.drawNext();
            std::fprintf(stderr, "\r%d of %d", document.done(), document.total());
        }
        document.finish();
        std::fprintf(stderr, "\n");
    } catch (const Platform::FileError& error) {
        throw UsageError(error.sentence());
    }
}
