#pragma once

#include "OrvaneHost/MyNotes/MyNotesSession.h"

class QMenu;

/// Ways out for the presenter's own notes, each with a fresh PDF.
namespace Orvane::MyNotesExport {

/// Asks where to, and says in the session's status what became of it.
void saveAsPDF(MyNotesSession& notes, QWidget* parent);

/// Programs and people to give a copy to.
QMenu* makeShareMenu(MyNotesSession& notes, QWidget* parent);

}
