#pragma once

#include <QString>
#include <optional>

namespace Orvane::SpokenSentence {

/// The sentence that is spoken at an offset, in UTF-16 units: the last one behind the end, none in a blank text.
std::optional<QString> containing(qsizetype location, const QString& text);

}
