#pragma once

#include <QIcon>

namespace Orvane {

/// The program's own icon: the six chapters of the talk, from dots to a graph.
QIcon applicationIcon();

}
