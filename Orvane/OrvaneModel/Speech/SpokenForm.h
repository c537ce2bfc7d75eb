#pragma once

#include <QString>

namespace Orvane::SpokenForm {

/// The text as it is pleasant to hear. Years and patent numbers read well on a slide, but are a burden in speech: they
/// go, and what is left is put in order.
QString speakable(QString text);

}
