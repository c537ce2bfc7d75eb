#pragma once

#include "Graphics/PDFDocument.h"
#include "OrvaneExport/SlideExporter.h"

#include <future>

namespace Orvane {

/// The talk as a PDF document: its slides, a page each, or a handout with the notes of each slide below its picture.
///
///     DeckPDF document(DeckPDF::Kind::slides, slides, images, path);
///     while (document.done() < document.total())
///         document.drawNext(); // say how far it is, let others work, go on
///     document.finish();
///
/// Whoever makes it stays in charge between the slides. Pictures are put into the document on another thread, while the
/// next slide is drawn.
class DeckPDF {
public:
    enum class Kind { slides, notes, notesWithSources };

    class Failure : public std::runtime_error {
    public:
        explicit Failure(const QString& sentence)
            : std::runtime_error(sentence.toStdString())
        {
        }
    };

    /// Throws `Failure` without slides.
    DeckPDF(Kind kind, std::vector<Slide> slides, std::shared_ptr<const ImageLoading> images, const QString& path);
    ~DeckPDF();

    int done() const { return m_done; }
    int total() const { return int(m_slides.size()); }
    void drawNext();
    /// Writes the file; an older one is replaced only now. Throws `Platform::FileError`.
    void finish();

    static Platform::StyledText notesText(const Slide& slide, bool withSources);

private:
    void addNotesPages(const Slide& slide, int index, const CGImage& picture);

    Kind m_kind;
    std::vector<Slide> m_slides;
    SlideExporter m_exporter;
    Platform::PDFDocument m_document;
    std::future<void> m_page; ///< the work on the document's latest pages
    int m_done = 0;
};

}
