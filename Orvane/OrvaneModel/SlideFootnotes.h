#pragma once

#include <QString>
#include <optional>

namespace Orvane::SlideFootnotes {

/// The line at the foot of a slide that names what it rests on.
std::optional<QString> footnote(const QString& slideID);

}
