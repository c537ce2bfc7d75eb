#pragma once

#include "BrovikIconsModel/Folder/Kind.h"

namespace BrovikKit::Icons::Folder {

/// A folder in the colour of its kind; a locked one is of brass and has a padlock.
struct Picture : Surroundings {
    Kind kind = Kind::plain;
    Tone tone;
    File::Glyph glyph;
    bool isLocked = false;
    bool isRepository = false;

    static Picture make(
        Kind kind, const Surroundings& surroundings = {}, bool isLocked = false, bool isRepository = false);

    /// In words, for those who hear it: "Source folder, locked, Git repository".
    QString summary() const;

    std::optional<Tone> edge() const { return edgeAround(tone); }
    Tone backTone() const { return darkened(tone, 0.78); }
    Tone frontTone() const { return lightened(tone, increasesContrast ? 0 : 0.14); } ///< at its top
    Tone lipTone() const { return lightened(tone, 0.28); }

    bool operator==(const Picture&) const = default;

    // Places are parts of the side, from the top left corner.
    static constexpr CGPoint outline[]{
        {0.08, 0.14}, {0.4, 0.14}, {0.46, 0.22}, {0.92, 0.22}, {0.92, 0.86}, {0.08, 0.86}};
    static constexpr double cornerRadius = 0.05;
    static constexpr CGRect frontBox{0.08, 0.3, 0.84, 0.56};
    static constexpr CGRect lipBox{0.14, 0.31, 0.72, 0.026};
    static constexpr CGRect glyphBox{0.24, 0.32, 0.52, 0.46};
    static constexpr CGRect lockBox{0.6, 0.52, 0.36, 0.4};
    static constexpr Tone lockedTone = Tone::hex(0x92610A);
    static constexpr Tone lockBodyTone = white;
    static constexpr Tone lockInkTone = Tone::hex(0x4A3000);
    static constexpr Tone ink = white;
};

}
