/*
 * Turns slides into PDF pages in two overlapping steps: drawNext() draws a slide on the caller's
 * thread, then hands the picture to a background task that adds its pages. The previous task is
 * waited for before a new one starts, so pages keep the order of the slides and m_document is used
 * by one thread at a time. An exception in a task comes out of the following drawNext() or of
 * finish().
 */
#include "OrvanePDF/DeckPDF.h"

#include "OrvaneLayers/Demonstration.h"
#include "OrvaneModel/SlideNotes.h"
#include "OrvaneModel/Talk/StoryDeck.h"

namespace Orvane {

namespace {

constexpr CGSize slideSize{1280, 720};
constexpr CGSize paper{595.28, 841.89}; // A4
constexpr double margin = 48;

const char sourcesHeading[] = "Sources and limits\n";

SlideExporter makeExporter(DeckPDF::Kind kind, std::shared_ptr<const ImageLoading> images)
{
    return SlideExporter(std::move(images), slideSize, kind == DeckPDF::Kind::slides ? 2 : 1.5);
}

/// As many lines as fit, but no heading that is left alone at the foot of the page.
Platform::TextLayout layoutPage(const Platform::StyledText& text, CGSize box, qsizetype start)
{
    // If the heading is the last line while text still follows, the text is laid out again in a
    // box that ends at the top of that line, and the heading opens the next page. A heading at
    // `start` stays, or the page would be empty; without one, indexOf() gives -1, which returns
    // the first layout too.
    const Platform::TextLayout page = Platform::layoutText(text, box, start);
    const qsizetype heading = text.text().indexOf(QLatin1String(sourcesHeading));
    const auto& lines = page.lines();
    if (heading <= start || lines.empty() || lines.back().start != heading || page.end() == text.text().size())
        return page;
    return Platform::layoutText(text, {box.width, lines.back().top()}, start);
}

}

DeckPDF::DeckPDF(Kind kind, std::vector<Slide> slides, std::shared_ptr<const ImageLoading> images, const QString& path)
    : m_kind(kind)
    , m_slides(std::move(slides))
    , m_exporter(makeExporter(kind, std::move(images)))
    , m_document(path, {.title = QStringLiteral("Orvane: ") + StoryDeck::talkTitle, .author = StoryDeck::author})
{
    if (m_slides.empty())
        throw Failure(QStringLiteral("There are no slides to export."));
}

DeckPDF::~DeckPDF()
{
    // wait() and not get(), which could throw the task's exception out of the destructor.
    if (m_page.valid())
        m_page.wait();
}

void DeckPDF::drawNext()
{
    // Needs done() < total(), as the index is not checked. The task gets its own copy, since
    // m_done moves on while it runs.
    const int index = m_done;
    const CGImage picture = m_exporter.finalPicture(m_slides[index], pageDelay);
    if (!picture)
        throw Failure(QStringLiteral("The slide \"%1\" could not be drawn.").arg(m_slides[index].id));
    if (m_page.valid())
        m_page.get();
    m_page = std::async(std::launch::async, [this, index, picture] {
        if (m_kind == Kind::slides)
            m_document.addPage(slideSize, [&](CGContext& context) { context.draw(picture, CGRect{{}, slideSize}); });
        else
            addNotesPages(m_slides[index], index, picture);
    });
    // Counts slides handed over; the pages of the latest may still be in the making.
    ++m_done;
}

void DeckPDF::finish()
{
    if (m_page.valid())
        m_page.get();
    m_document.finish();
}

void DeckPDF::addNotesPages(const Slide& slide, int index, const CGImage& picture)
{
    const Platform::StyledText text = notesText(slide, m_kind == Kind::notesWithSources);
    // Numbers the slide and not the page: index 2 of 68 gives "3 of 68" on all pages of that
    // slide.
    const Platform::StyledText footer(QStringLiteral("%1 of %2").arg(index + 1).arg(m_slides.size()),
        Platform::fontNamed(Platform::Face::regular, 8.5), CGColor::gray(0.5));
    constexpr double width = paper.width - 2 * margin;
    constexpr double bottom = 76.8;
    qsizetype start = 0;
    do {
        m_document.addPage(paper, [&](CGContext& context) {
            double top = paper.height - margin;
            // Heights count from the foot of the page. A 16:9 picture is 499.28 wide and about
            // 280.8 high, which leaves about 418 for the text below it; further pages have the
            // full height.
            if (start == 0) {
                const double height = picture.height() * width / picture.width();
                const CGRect place{margin, top - height, width, height};
                context.draw(picture, place);
                context.setStroke(CGColor::gray(0.78));
                context.setLine({.width = 0.5});
                context.stroke(place);
                top = place.minY() - 18;
            }
            const CGRect box{margin, bottom, width, top - bottom};
            const Platform::TextLayout page = layoutPage(text, box.size, start);
            context.draw(page, box);
            const double footerWidth = Platform::measureText(footer).width;
            context.draw(footer, CGPoint{paper.width - margin - footerWidth, 24});
            // Goes on behind the last character laid out; if nothing fitted, jumps to the end, so
            // that the loop stops. The loop's condition reads this, so addPage() has to call back
            // before it returns.
            start = page.end() > start ? page.end() : text.text().size();
        });
    } while (start < text.text().size());
}

Platform::StyledText DeckPDF::notesText(const Slide& slide, bool withSources)
{
    const SlideWords words(slide);
    Platform::StyledText text;
    const auto add = [&](const QString& line, const char* font, double size, double gray, double spacing,
                         double firstIndent = 0, double indent = 0) {
        text.append(Platform::StyledText(line,
            Platform::TextStyle{.font = Platform::fontNamed(font, size), .color = CGColor::gray(gray)},
            {.spacingBefore = spacing, .lineSpacing = 2.5, .firstIndent = firstIndent, .indent = indent}));
    };
    add(slide.title + '\n', Platform::Face::bold, 11, 0.1, 0);
    for (const QString& paragraph : words.paragraphs)
        add(paragraph + '\n', Platform::Face::regular, 11, 0.1, 7);
    for (const QString& bullet : words.bullets)
        add(QStringLiteral("• ") + bullet + '\n', Platform::Face::regular, 11, 0.1, 4, 4, 16);
    if (withSources && !words.sources.empty()) {
        // layoutPage() finds this heading by its exact words and compares its place with the start
        // of a line.
        add(sourcesHeading, Platform::Face::bold, 11, 0.4, 12);
        for (const QString& source : words.sources)
            add(QStringLiteral("• ") + source + '\n', Platform::Face::regular, 10, 0.4, 4, 4, 16);
    }
    return text;
}

}
