/*
 * Translates tones, severities and ghost kinds into palette colours, signs and other tones, mostly
 * through tables indexed by the enum's number.
 */
#include "BrovikText/Annotations/Vocabulary.h"

namespace BrovikKit::Text {

Studio::Tone ink(AnnotationTone tone, const Studio::Palette& palette)
{
    // The order is that of `AnnotationTone`, and the index is unchecked, so a new case needs an
    // entry here and in `fill`.
    return std::array{palette.dim, palette.accentText, palette.success, palette.caution, palette.failure}[int(tone)];
}

Studio::Tone fill(AnnotationTone tone, const Studio::Palette& palette)
{
    return std::array{palette.field, palette.accentWash(), palette.successWash(), palette.cautionWash(),
        palette.failureWash()}[int(tone)];
}

Studio::Tone fill(WashTone tone, const Studio::Palette& palette)
{
    // Follows `WashTone`, whose numbers differ: 2 is info here, but success above.
    return std::array{palette.selection, palette.hover, palette.accentWash(), palette.successWash(),
        palette.cautionWash(), palette.failureWash()}[int(tone)];
}

AnnotationTone tone(MarkSeverity severity)
{
    return std::array{AnnotationTone::info, AnnotationTone::caution, AnnotationTone::failure}[int(severity)];
}

QString sign(GhostLine::Kind kind)
{
    return kind == GhostLine::Kind::added ? "+" : "\u2212";
}

AnnotationTone tone(GhostLine::Kind kind)
{
    return kind == GhostLine::Kind::added ? AnnotationTone::success : AnnotationTone::failure;
}

}
