#pragma once

#include <QString>
#include <vector>

namespace Platform {

/// How much of a code may be lost: about 7, 15, 25 and 30 per cent.
enum class QRLevel { low, medium, quartile, high };

/// The rows of a square from the top, true where a module is dark. There is no quiet zone around them.
using QRModules = std::vector<std::vector<bool>>;

/// The code of the UTF-8 bytes of `text`; no rows when it is empty or too long.
QRModules qrModules(const QString& text, QRLevel level);

}
