#pragma once

#include "OrvaneModel/Slide.h"

#include <QStringList>

namespace Orvane {

/// The folder of the presenter's own notes: plain files, named after their slides. Every call reads or writes them.
///
/// A page's key ("03-method") holds the slide's place in the deck, so a deck with backup slides has pages of its own.
struct MyNotesStore {
    QString directory;

    struct Page {
        QString key;
        int number; ///< of the slide, from 1
        QString title;
        bool hasHandwriting; ///< drawn with another program
        bool hasText;

        QStringList files() const;
        bool operator==(const Page&) const = default;
    };

    /// Letters and digits of `source` stay, whatever else it holds becomes "-".
    static QString pageKey(int slideIndex, const QString& source);

    QString textPath(const QString& key) const { return path(key + ".txt"); }
    QString drawingPath(const QString& key) const { return path(key + ".drawing"); }
    QString picturePath(const QString& key) const { return path(key + ".png"); } ///< of the drawing
    QString indexPath() const { return path("index.txt"); }
    QString pdfPath() const { return path("My notes.pdf"); }

    /// None when there is no text, or none that can be read.
    std::optional<QString> readText(const QString& key) const;
    /// Makes the folder if need be. A blank text removes the page's file; a file that cannot be read is put aside.
    /// Throws `Platform::FileError`.
    void writeText(const QString& text, const QString& key) const;
    /// Writes another version of a page beside it, under a name that is free, and answers that name. Throws
    /// `Platform::FileError`.
    QString writeOtherVersion(const QString& text, const QString& key) const;

    /// The pages that are there, in the order of the slides.
    std::vector<Page> pages(const std::vector<Slide>& slides) const;
    /// What the folder holds, for people who look into it.
    static QString indexText(const std::vector<Page>& pages);
    /// Throws `Platform::FileError`.
    void writeIndex(const std::vector<Page>& pages) const;

private:
    QString path(const QString& file) const { return directory + u'/' + file; }
};

}
