#pragma once

#include "OrvaneModel/MyNotes/MyNotesStore.h"

namespace Orvane::MyNotesPDF {

/// What the document shows of a slide.
struct Sheet {
    MyNotesStore::Page page;
    std::vector<QByteArray> slidePictures; ///< of each step, as JPEG; or none
};

/// Writes the folder's "My notes.pdf", in one piece: each slide's pictures, with its notes below them. Throws
/// `Platform::FileError`, also when a page of the folder cannot be read. Works on any thread.
void write(const MyNotesStore& store, const std::vector<Sheet>& sheets);

}
