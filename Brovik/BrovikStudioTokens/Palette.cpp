#include "BrovikStudioTokens/Palette.h"

namespace BrovikKit::Studio {

static constexpr Tone black(double alpha)
{
    return Tone::gray(0, alpha);
}

static constexpr Tone white(double alpha)
{
    return Tone::gray(1, alpha);
}

constexpr Palette Palette::light{
    .surface = Tone::hex(0xF5F5F7),
    .raised = Tone::hex(0xFFFFFF),
    .well = Tone::hex(0xEBEBF0),
    .pop = Tone::hex(0xFFFFFF),
    .backdrop = Tone::hex(0xE4E4E9),
    .text = black(0.88),
    .dim = black(0.62),
    .quiet = black(0.56),
    .hairline = black(0.1),
    .separator = Tone::hex(0x707076),
    .headerBand = Tone::hex(0xE8E8ED),
    .edge = black(0.18),
    .hover = black(0.045),
    .field = black(0.06),
    .selection = Tone::hex(0x0A85FF, 0.16),
    .accent = Tone::hex(0x0A85FF),
    .accentFill = Tone::hex(0x0071E3),
    .accentText = Tone::hex(0x0050A8),
    .success = Tone::hex(0x1B7431),
    .failure = Tone::hex(0xD70015),
    .caution = Tone::hex(0xB82F00),
    .comment = Tone::hex(0x176B30),
    .string = Tone::hex(0x9A4500),
    .keyword = Tone::hex(0x8A3FBF),
    .thread = lichenThread,
    .threadText = lichenThreadText,
};

constexpr Palette Palette::dark{
    .surface = Tone::hex(0x1B1C21),
    .raised = Tone::hex(0x2B2D34),
    .well = Tone::hex(0x0A0B0D),
    .pop = Tone::hex(0x32343C),
    .backdrop = Tone::hex(0x111216),
    .text = white(0.96),
    .dim = white(0.62),
    .quiet = white(0.52),
    .hairline = white(0.09),
    .separator = Tone::hex(0x767780),
    .headerBand = Tone::hex(0x26272E),
    .edge = white(0.18),
    .hover = white(0.05),
    .field = white(0.07),
    .selection = Tone::hex(0x0A85FF, 0.22),
    .accent = Tone::hex(0x0A85FF),
    .accentFill = Tone::hex(0x0071E3),
    .accentText = Tone::hex(0x4DA3FF),
    .success = Tone::hex(0x32D74B),
    .failure = Tone::hex(0xFF6961),
    .caution = Tone::hex(0xFF9F0A),
    .comment = Tone::hex(0x73C991),
    .string = Tone::hex(0xFF9F4A),
    .keyword = Tone::hex(0xC792EA),
    .thread = Tone::hex(0xA8D26B),
    .threadText = Tone::hex(0xA8D26B),
};

/// What is faint by design becomes clearer; `line` is the alpha of both kinds of thin lines.
static constexpr Palette withMoreContrast(Palette palette, Tone (*ink)(double), double line, int separator)
{
    palette.dim = ink(0.8);
    palette.quiet = ink(0.72);
    palette.hairline = palette.edge = ink(line);
    palette.separator = Tone::hex(separator);
    return palette;
}

constexpr Palette Palette::lightContrast = withMoreContrast(Palette::light, black, 0.46, 0x4A4A50);
constexpr Palette Palette::darkContrast = withMoreContrast(Palette::dark, white, 0.36, 0xA0A1AA);

const Palette& Palette::resolve(Appearance appearance, bool increasedContrast)
{
    if (appearance == Appearance::dark)
        return increasedContrast ? darkContrast : dark;
    return increasedContrast ? lightContrast : light;
}

bool Palette::isDark() const
{
    return text.over(surface).relativeLuminance() > surface.relativeLuminance();
}

double Palette::layeredContrast(const Tone& foreground, const Tone& layer, const Tone& backdrop)
{
    return contrastRatio(foreground, layer.over(backdrop));
}

Tone thread(ThreadTone tone, Appearance appearance)
{
    if (tone == ThreadTone::lichen)
        return appearance == Appearance::dark ? Palette::dark.thread : lichenThread;
    return Tone::hex(appearance == Appearance::dark ? 0x9A9BA4 : 0x76767E);
}

Tone threadText(ThreadTone tone, Appearance appearance)
{
    if (tone == ThreadTone::lichen)
        return appearance == Appearance::dark ? Palette::dark.threadText : lichenThreadText;
    return Tone::hex(appearance == Appearance::dark ? 0xB4B5BD : 0x55555C);
}

}
