#pragma once

#include "Graphics/CGContext.h"

namespace Platform {

/// Writes pages of any size to a PDF file: text stays text, pictures stay as they are. Shadows become pictures, and so
/// does all that lies under the blend modes from `plusLighter` on.
class PDFDocument {
public:
    struct Info {
        QString title{};
        QString author{};
    };
    /// Only `finish` writes to `path`, in one piece: a failure leaves an older file as it was.
    PDFDocument(const QString& path, const Info& info);
    ~PDFDocument();
    PDFDocument(const PDFDocument&) = delete;
    PDFDocument& operator=(const PDFDocument&) = delete;

    void addPage(CGSize size, const std::function<void(CGContext&)>& draw);
    /// Throws `FileError` when the file could not be written.
    void finish();

private:
    struct Writer;
    std::unique_ptr<Writer> m_writer;
};

}
