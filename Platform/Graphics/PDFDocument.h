#pragma once

#include "Graphics/CGContext.h"

namespace Platform {

/// Writes pages of any size to a PDF file: text stays text, pictures stay as they are.
class PDFDocument {
public:
    struct Info {
        QString title{};
        QString author{};
    };
    /// Written beside `path` first and put in its place by `finish`, so that a failure leaves an older file as it was.
    PDFDocument(const QString& path, const Info& info);
    ~PDFDocument(); ///< an unfinished document leaves no file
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
