#pragma once

class QString;

namespace Platform {

/// Shows a file or folder, selected, in the desktop's file manager; where that cannot be asked, opens the folder.
void showInFileManager(const QString& path);

}
