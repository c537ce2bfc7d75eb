// Compiles only while the framework leaves a host its own names, and Qt's keywords.

#include <QObject>

struct Core { };
struct Views { };
struct Common { };
struct Frame { };
struct Scanner { };
struct Color { };
struct Font { };
struct Task { };

#include "AllHeaders.h"
#include "LayerKit/Makers.h"
#include "LayerKit/Motion.h"

struct Everything : Core, Views, Common, Frame, Scanner, Color, Font, Task { };

static_assert(CAMediaTiming::forever > 0);

#if !defined(signals) || !defined(emit) || !defined(foreach) || defined(QT_NO_CAST_FROM_BYTEARRAY)
#error "Orvane's way with Qt is forced on the host"
#endif
