#pragma once

#include <QString>
#include <optional>
#include <variant>

namespace Orvane {

/// How far the export of the talk as a PDF has come, and how it ended.
struct PDFExportStatus {
    struct Drawing {
        int done = 0; ///< finished pages
        int total = 0;
        bool operator==(const Drawing&) const = default;
    };
    /// All pages are drawn.
    struct Composing {
        bool operator==(const Composing&) const = default;
    };
    struct Saved {
        QString path;
        bool operator==(const Saved&) const = default;
    };
    struct Failed {
        QString reason;
        bool operator==(const Failed&) const = default;
    };
    std::variant<std::monostate, Drawing, Composing, Saved, Failed> stage{}; ///< empty: nothing to report

    std::optional<QString> message() const;
    /// From 0 to 1; none while nobody can tell.
    std::optional<double> fraction() const;
    bool isBusy() const;
    bool operator==(const PDFExportStatus&) const = default;
};

}
