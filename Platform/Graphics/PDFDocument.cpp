/*
 * Draws pages through Cairo into a PDF that is collected in memory and written to disk only at the
 * end. The constructor opens the stream, `addPage` adds one page per call, and `finish` completes
 * the bytes, checks for errors and saves them.
 */
#include "Graphics/PDFDocument.h"

#include "Core/Files.h"

#include <cairo-pdf.h>

namespace Platform {

struct PDFDocument::Writer {
    QString path;
    QByteArray bytes{};
    cairo_surface_t* surface = nullptr;
    cairo_t* cairo = nullptr;

    // The body runs before the members are destroyed, so `bytes` still exists if Cairo writes to
    // it here.
    ~Writer()
    {
        cairo_destroy(cairo);
        cairo_surface_destroy(surface); // may still write
    }
};

PDFDocument::PDFDocument(const QString& path, const Info& info)
    : m_writer(new Writer{path})
{
    const auto write = [](void* bytes, const uchar* data, unsigned length) {
        static_cast<QByteArray*>(bytes)->append(reinterpret_cast<const char*>(data), length);
        return CAIRO_STATUS_SUCCESS;
    };
    // The size is a placeholder, since `addPage` sets the real one before it draws.
    m_writer->surface = cairo_pdf_surface_create_for_stream(write, &m_writer->bytes, 1, 1);
    cairo_pdf_surface_set_metadata(m_writer->surface, CAIRO_PDF_METADATA_TITLE, info.title.toUtf8().constData());
    cairo_pdf_surface_set_metadata(m_writer->surface, CAIRO_PDF_METADATA_AUTHOR, info.author.toUtf8().constData());
    m_writer->cairo = cairo_create(m_writer->surface);
}

PDFDocument::~PDFDocument() = default;

void PDFDocument::addPage(CGSize size, const std::function<void(CGContext&)>& draw)
{
    cairo_pdf_surface_set_size(m_writer->surface, size.width, size.height);
    {
        // The inner block ends the context before the page is emitted.
        CGContext context(m_writer->cairo, size);
        draw(context);
    }
    cairo_show_page(m_writer->cairo);
}

void PDFDocument::finish()
{
    cairo_surface_finish(m_writer->surface);
    // Errors in Cairo stick to its objects, so one check here covers the drawing on all pages.
    for (const cairo_status_t status : {cairo_status(m_writer->cairo), cairo_surface_status(m_writer->surface)})
        if (status != CAIRO_STATUS_SUCCESS && status != CAIRO_STATUS_SURFACE_FINISHED)
            throw FileError(FileError::Kind::notWritable,
                QString("“%1” could not be drawn: %2.").arg(m_writer->path, cairo_status_to_string(status)));
    writeFile(m_writer->path, m_writer->bytes);
}

}
