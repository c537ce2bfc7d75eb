#pragma once

#include <QString>
#include <map>

/// The last line of defence for notes that cannot be written to their folder.
namespace Orvane::MyNotesRescue {

using Texts = std::map<QString, QString>; ///< by the key of their page

/// Writes the texts into a new folder: among the documents, else in the program's state folder, else among the
/// temporary files. Answers that folder, or an empty text when none of them takes it.
QString copyElsewhere(const Texts& texts);

/// All of them as one text, each below the name of its page.
QString joined(const Texts& texts);

}
