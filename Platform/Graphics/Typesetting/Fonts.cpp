/*
 * Holds the table of the program's fonts and decides which face draws what. faceNamed() turns a
 * name into a face, from the table or from the desktop fonts opened so far, and the measures of
 * Font build on it. faceWith() starts from a given face and looks for a substitute when that lacks
 * a character. A face reads its file through load() at first use and then keeps the bytes for
 * FreeType and the font for HarfBuzz.
 */
#include "Graphics/Typesetting/Fonts.h"

#include "Core/Fatal.h"
#include "Graphics/BoldFont.h"
#include "Graphics/Text.h"
#include "Graphics/Typesetting/DesktopFonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>
#include <unicode/uchar.h>

namespace Platform {

namespace {

constexpr FontFamily interDisplay{"opentype/inter", "fonts-inter", 0.95, 0.21, 0.03};
constexpr FontFamily inter{"opentype/inter", "fonts-inter", 0.95, 0.24, 0};
// The heights are multiplied by the size: at 20 points this family gives an ascent of 15.4, a
// descent of 4.6 and a gap of 3.
constexpr FontFamily nimbusSans{"opentype/urw-base35", "fonts-urw-base35", 0.77, 0.23, 0.15};
constexpr FontFamily robotoCondensed{"truetype/roboto/unhinted", "fonts-roboto-unhinted", 1.00, 0.36, 0};
constexpr FontFamily berenis{"truetype/adf", "fonts-adf-berenis", 0.95, 0.25, 0.03};
constexpr FontFamily baskervald{"truetype/adf", "fonts-adf-baskervald", 0.88, 0.25, 0.02};
constexpr FontFamily dejaVuMono{"truetype/dejavu", "fonts-dejavu-core", 0.87, 0.22, 0.07};
// The same files as for `dejaVuMono`, but with taller lines and no gap between them, so the two
// need separate records.
constexpr FontFamily dejaVuSystemMono{"truetype/dejavu", "fonts-dejavu-core", 0.93, 0.24, 0};
constexpr FontFamily dejaVuSans{"truetype/dejavu", "fonts-dejavu-core", 0.93, 0.24, 0};
constexpr FontFamily symbola{"truetype/ancient-scripts", "fonts-symbola", 0.93, 0.24, 0};

// Built at compile time, so it can be used while other statics are being made, and no file is
// touched before load(). The first entry must remain the system face: faceNamed() falls back on
// it.
constinit const FontFace faces[]{
    {"System", inter, "Inter-Regular.otf"},
    {"System-Medium", inter, "Inter-Medium.otf"},
    {"System-Semibold", inter, "Inter-SemiBold.otf"},
    {"System-Bold", inter, "Inter-Bold.otf"},
    {"SystemMono", dejaVuSystemMono, "DejaVuSansMono.ttf"},
    {"SystemMono-Medium", dejaVuSystemMono, "DejaVuSansMono.ttf"},
    {"SystemMono-Semibold", dejaVuSystemMono, "DejaVuSansMono-Bold.ttf"},
    {"SystemMono-Bold", dejaVuSystemMono, "DejaVuSansMono-Bold.ttf"},
    {"HelveticaNeue", interDisplay, "InterDisplay-Regular.otf"},
    {"HelveticaNeue-Thin", interDisplay, "InterDisplay-ExtraLight.otf"},
    {"HelveticaNeue-Medium", interDisplay, "InterDisplay-Medium.otf"},
    {"HelveticaNeue-Bold", interDisplay, "InterDisplay-Bold.otf"},
    {"HelveticaNeue-Italic", interDisplay, "InterDisplay-Italic.otf"},
    {"Helvetica", nimbusSans, "NimbusSans-Regular.otf"},
    {"Helvetica-Bold", nimbusSans, "NimbusSans-Bold.otf"},
    {"Menlo-Regular", dejaVuMono, "DejaVuSansMono.ttf"},
    {"Menlo-Bold", dejaVuMono, "DejaVuSansMono-Bold.ttf"},
    {"AvenirNextCondensed-DemiBold", robotoCondensed, "RobotoCondensed-Medium.ttf"},
    {"AvenirNextCondensed-Heavy", robotoCondensed, "RobotoCondensed-Bold.ttf"},
    {"Didot", berenis, "BerenisADFPro-Regular.otf"},
    {"Didot-Bold", berenis, "BerenisADFPro-Bold.otf"},
    {"Baskerville", baskervald, "BaskervaldADFStd.otf"},
    {"Baskerville-Bold", baskervald, "BaskervaldADFStd-Bold.otf"},
    {"Baskerville-Italic", baskervald, "BaskervaldADFStd-Italic.otf"},
    {"DejaVuSans", dejaVuSans, "DejaVuSans.ttf"},
    {"Symbola", symbola, "Symbola_hint.ttf"},
};

}

void FontFace::load() const
{
    std::call_once(m_loaded, [this] {
        const QByteArray path = family.folder ? QByteArray("/usr/share/fonts/") + family.folder + '/' + file : file;
        m_data = hb_blob_create_from_file(path.constData());
        // HarfBuzz answers a missing file with an empty blob. For the program's own fonts that is
        // fatal; a desktop font goes on with an empty face, which DesktopFonts recognises by its
        // lack of glyphs.
        if (family.folder && hb_blob_get_length(m_data) == 0)
            fatal(QStringLiteral("The font %1 is missing. Install the package %2.")
                      .arg(QLatin1String(path), QLatin1String(family.package)));
        hb_face_t* const face = hb_face_create(m_data, index);
        // Colour comes either as embedded PNG pictures or as layers of outlines in several
        // colours.
        m_isColored = hb_ot_color_has_png(face) || hb_ot_color_has_layers(face);
        m_shaper = hb_font_create(face);
        // The font is shared by threads, so nobody may change it. Its scale stays at HarfBuzz's
        // default, the units per em, which keeps positions in units of the file.
        hb_font_make_immutable(m_shaper);
        // Gives up only the reference held here; the font keeps its own.
        hb_face_destroy(face);
    });
}

hb_font_t* FontFace::shaper() const
{
    load();
    return m_shaper;
}

double FontFace::unitsPerEm() const
{
    return hb_face_get_upem(hb_font_get_face(shaper()));
}

double FontFace::metric(unsigned tag) const
{
    hb_position_t value = 0;
    hb_ot_metrics_get_position_with_fallback(shaper(), hb_ot_metrics_tag_t(tag), &value);
    // An ascender of 1900 in a face of 2048 units gives about 0.93.
    return value / unitsPerEm();
}

FT_Face FontFace::open(FT_Library library) const
{
    load();
    unsigned length = 0;
    const char* const bytes = hb_blob_get_data(m_data, &length);
    FT_Face face = nullptr;
    // FreeType does not copy the bytes: they stay in `m_data`, which must outlive the face. The
    // caller owns the face, together with its library.
    const auto error = FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(bytes), length, index, &face);
    require(!error, "A font file is damaged");
    return face;
}

bool FontFace::has(char32_t character) const
{
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(shaper(), character, &glyph);
}

bool FontFace::isColored() const
{
    load();
    return m_isColored;
}

/// Characters that only say how their neighbours are drawn: no font needs them.
static bool isInvisible(char32_t character)
{
    // Joiners such as U+200D belong to the format category. Variation selectors count as marks in
    // Unicode, so they need the range of their own.
    return hb_unicode_general_category(hb_unicode_funcs_get_default(), character) == HB_UNICODE_GENERAL_CATEGORY_FORMAT
        || (character >= 0xFE00 && character <= 0xFE0F);
}

/// Whether a character with its marks is meant as a coloured picture rather than as a sign among letters.
static bool isEmoji(const QList<uint>& parts)
{
    constexpr uint asText = 0xFE0E;
    constexpr uint asEmoji = 0xFE0F;
    const auto isPicture = [](uint c) { return c == asEmoji || u_hasBinaryProperty(c, UCHAR_EMOJI_PRESENTATION); };
    // The text selector overrules everything else. U+2764, a heart, is a sign by itself and a
    // picture with U+FE0F behind it; U+1F600 is a picture unless U+FE0E follows.
    return !parts.contains(asText) && std::ranges::any_of(parts, isPicture);
}

const FontFace& faceNamed(QStringView name)
{
    const auto found
        = std::ranges::find_if(faces, [&](const FontFace& face) { return name == QLatin1String(face.name); });
    // Names must match exactly. A desktop font is found only under the name it got when it was
    // opened, not by its family.
    const FontFace* const face = found == std::end(faces) ? DesktopFonts::named(name) : found;
    return face ? *face : faces[0];
}

const FontFace& faceWith(QStringView character, const FontFace& face, bool usesDesktopFonts)
{
    constexpr char16_t firstEmoji = 0x231A;
    const bool mayBeEmoji = usesDesktopFonts && character.front() >= firstEmoji;
    // The short way for ordinary letters, without a list of code points. Surrogates and characters
    // with marks do not pass here. `character` must not be empty.
    if (character.size() == 1 && !mayBeEmoji && face.has(character.front().unicode()))
        return face;

    const QList<uint> parts = character.toUcs4();
    // One face has to serve the letter and its marks together, since marks are placed by the font
    // that draws their letter.
    const auto serves = [&](const FontFace* candidate) {
        return candidate
            && std::ranges::all_of(parts, [&](uint part) { return candidate->has(part) || isInvisible(part); });
    };
    // Asked before `face` itself, which may have a plain sign for the same character and would
    // otherwise win.
    if (usesDesktopFonts && isEmoji(parts)) {
        if (const FontFace* const emoji = DesktopFonts::emoji(parts.front()); serves(emoji))
            return *emoji;
    }
    static const FontFace& neue = faceNamed(u"HelveticaNeue");
    static const FontFace& sans = faceNamed(u"DejaVuSans");
    static const FontFace& symbols = faceNamed(u"Symbola");
    for (const FontFace* candidate : {&face, &neue, &sans}) {
        if (serves(candidate))
            return *candidate;
    }
    if (usesDesktopFonts) {
        // Semibold, at 600, already counts as bold, so that a substitute does not look thin beside
        // its neighbours.
        const bool isBold = hb_style_get_value(face.shaper(), HB_STYLE_TAG_WEIGHT) >= 600;
        if (const FontFace* const other = DesktopFonts::with(parts.front(), isBold); serves(other))
            return *other;
    }
    if (serves(&symbols))
        return symbols;
    // The last resort is to drop the marks and search for the first character alone, which takes
    // two units when it is a surrogate pair. With a single code point left, the second call cannot
    // come here again. If that fails too, `face` is given although it lacks the character.
    const QStringView withoutMarks = character.first(QChar::requiresSurrogates(parts.front()) ? 2 : 1);
    return parts.size() > 1 ? faceWith(withoutMarks, face, usesDesktopFonts) : face;
}

std::optional<Font> desktopFont(const QString& family, double size, bool isBold)
{
    const FontFace* const face = DesktopFonts::ofFamily(family, isBold);
    if (!face)
        return {};
    return Font{.name = QString::fromUtf8(face->name), .size = size, .usesDesktopFonts = true};
}

Font bold(Font font)
{
    if (const FontFace* const face = DesktopFonts::named(font.name)) {
        char family[128] = "";
        unsigned length = sizeof family;
        // The name of a desktop font is a path, so its family has to be read from the file. Where
        // the family has no bold face, value_or() keeps the font as it was.
        hb_ot_name_get_utf8(hb_font_get_face(face->shaper()), HB_OT_NAME_ID_FONT_FAMILY, nullptr, &length, family);
        // Only the name is taken over; the other settings of the font stay.
        font.name = desktopFont(QString::fromUtf8(family), font.size, true).value_or(font).name;
    } else if (const QString name = font.name.section('-', 0, 0) + "-Bold"; fontNamed(name, font.size).name == name) {
        // An unknown name comes back from fontNamed() as "System", so an unchanged one proves that
        // the face exists. "HelveticaNeue-Medium" becomes "HelveticaNeue-Bold"; "Symbola" has no
        // bold face and stays.
        font.name = name;
    }
    return font;
}

Font fontNamed(const QString& name, double size)
{
    return {QString::fromUtf8(faceNamed(name).name), size};
}

double Font::ascent() const
{
    return faceNamed(name).family.ascent * size;
}

double Font::descent() const
{
    return faceNamed(name).family.descent * size;
}

double Font::lineGap() const
{
    return faceNamed(name).family.lineGap * size;
}

double Font::capHeight() const
{
    // Unlike the line heights, which the family may set by itself, this is measured from the file.
    return faceNamed(name).metric(HB_OT_METRICS_TAG_CAP_HEIGHT) * size;
}

}
