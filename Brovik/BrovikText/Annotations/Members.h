#pragma once

#include "BrovikText/Annotations/Vocabulary.h"

class BrovikTextAnnotationOverlay;
namespace Platform {
class TextView;
}

/// How a host annotates a text view. The lists follow the edits of the text, so they read back as they stand now.
///
///     setLineMarks(view, {{.characterIndex = 120, .severity = Text::MarkSeverity::error, .label = "Expected ;"}});
namespace BrovikKit::Native::TextView {

/// Null until the view is first given something to show.
BrovikTextAnnotationOverlay* annotationOverlay(const Platform::TextView& view);

std::vector<Text::Chip> annotationChips(const Platform::TextView& view);
void setAnnotationChips(Platform::TextView& view, std::vector<Text::Chip> chips);

std::vector<Text::LineMark> lineMarks(const Platform::TextView& view);
void setLineMarks(Platform::TextView& view, std::vector<Text::LineMark> marks);

std::vector<Text::RangeWash> rangeWashes(const Platform::TextView& view);
void setRangeWashes(Platform::TextView& view, std::vector<Text::RangeWash> washes);

std::vector<Text::GhostLine> ghostLines(const Platform::TextView& view);
void setGhostLines(Platform::TextView& view, std::vector<Text::GhostLine> ghosts);

/// None follows the desktop.
std::optional<bool> annotationIncreasedContrast(const Platform::TextView& view);
void setAnnotationIncreasedContrast(Platform::TextView& view, std::optional<bool> increased);

/// Whether paragraphs that are set to run from right to left end at the view's right edge, also without wrapping.
bool placesRightToLeftLinesAtTheEdge(const Platform::TextView& view);
void setPlacesRightToLeftLinesAtTheEdge(Platform::TextView& view, bool places);

/// Does what a click at that point of the document would do to an annotation; false where there is none to press.
bool activateAnnotation(Platform::TextView& view, CGPoint point);
/// In document coordinates; none for a chip that does not show.
std::optional<CGRect> annotationChipFrame(const Platform::TextView& view, qsizetype index);

}
