#pragma once

#include "BrovikStudioTokens/Tone.h"

#include <array>

namespace BrovikKit::Studio {

enum class Appearance { light, dark };
inline constexpr std::array allAppearances{Appearance::light, Appearance::dark};

/// The colours of one look of the views.
struct Palette {
    Tone surface, raised, well, pop, backdrop;
    Tone text, dim, quiet;
    Tone hairline, separator, headerBand, edge;
    Tone hover, field, selection;
    Tone accent, accentFill, accentText;
    Tone success, failure, caution;
    Tone comment, string, keyword;
    Tone thread, threadText;

    static const Palette light, lightContrast, dark, darkContrast;
    static const Palette& resolve(Appearance appearance, bool increasedContrast);

    /// Whether text is lighter than what it stands on.
    bool isDark() const;

    /// Translucent colours that tint what lies beneath.
    Tone failureWash() const { return failure.withAlpha(isDark() ? 0.12 : 0.08); }
    Tone cautionWash() const { return caution.withAlpha(isDark() ? 0.12 : 0.08); }
    Tone successWash() const { return success.withAlpha(isDark() ? 0.12 : 0.1); }
    Tone accentWash() const { return accent.withAlpha(0.12); }
    Tone threadWash() const { return thread.withAlpha(isDark() ? 0.22 : 0.16); }

    /// The contrast of a foreground on a translucent layer that lies on an opaque backdrop.
    static double layeredContrast(const Tone& foreground, const Tone& layer, const Tone& backdrop);

    bool operator==(const Palette&) const = default;
};

/// The colours of the thread that ties related things together.
enum class ThreadTone { lichen, neutral };
inline constexpr std::array allThreadTones{ThreadTone::lichen, ThreadTone::neutral};

inline constexpr Tone lichenThread = Tone::hex(0x56821A);
inline constexpr Tone lichenThreadText = Tone::hex(0x3F6A0E);

Tone thread(ThreadTone tone, Appearance appearance);
Tone threadText(ThreadTone tone, Appearance appearance);

}
