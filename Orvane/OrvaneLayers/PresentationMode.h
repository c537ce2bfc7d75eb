#pragma once

namespace Orvane {

/// Whom a deck window is for: the audience sees the slide alone, the presenter also the notes.
enum class PresentationMode { audience, presenter };

/// What fills a presenter's window: slide and notes side by side, or one of them.
enum class PageFocus { split, slide, notes };

}
