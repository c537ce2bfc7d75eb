/*
 * Maps names of faces to font files on the system and reads each file when it is first needed.
 * `faceNamed` turns a name into an entry of one constant table, and `faceWith` picks another entry
 * when the glyphs of a character are lacking there. The table is constant but the loading state of
 * its entries is not, so `shaper` and `open` go through `load` before they touch the HarfBuzz
 * data. The metrics of a `Font` look its face up by name on each call and scale the result by the
 * size.
 */
#include "Graphics/Fonts.h"

#include "Core/Fatal.h"
#include "Graphics/Text.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>

namespace Platform {

namespace {

// The numbers are fractions of the font size, set by hand and not read from the files: an ascent
// of 0.95 at size 20 gives 19. Families that share files can thus still differ in their line
// metrics, as the two of DejaVu Sans Mono do.
constexpr FontFamily interDisplay{"opentype/inter", "fonts-inter", 0.95, 0.21, 0.03};
constexpr FontFamily inter{"opentype/inter", "fonts-inter", 0.95, 0.24, 0};
constexpr FontFamily nimbusSans{"opentype/urw-base35", "fonts-urw-base35", 0.77, 0.23, 0.15};
constexpr FontFamily robotoCondensed{"truetype/roboto/unhinted", "fonts-roboto-unhinted", 1.00, 0.36, 0};
constexpr FontFamily berenis{"truetype/adf", "fonts-adf-berenis", 0.95, 0.25, 0.03};
constexpr FontFamily baskervald{"truetype/adf", "fonts-adf-baskervald", 0.88, 0.25, 0.02};
constexpr FontFamily dejaVuMono{"truetype/dejavu", "fonts-dejavu-core", 0.87, 0.22, 0.07};
constexpr FontFamily dejaVuSystemMono{"truetype/dejavu", "fonts-dejavu-core", 0.93, 0.24, 0};
constexpr FontFamily dejaVuSans{"truetype/dejavu", "fonts-dejavu-core", 0.93, 0.24, 0};
constexpr FontFamily symbola{"truetype/ancient-scripts", "fonts-symbola", 0.93, 0.24, 0};

// The first entry doubles as the fallback for unknown names, so it has to stay first. Several
// names may share a file; each entry then loads it for itself.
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
    // Threads may ask for the same face at once: one of them loads it while the others wait, and
    // later calls return immediately.
    std::call_once(m_loaded, [this] {
        const auto path
            = QStringLiteral("/usr/share/fonts/%1/%2").arg(QLatin1String(family.folder), QLatin1String(file));
        m_data = hb_blob_create_from_file_or_fail(path.toUtf8().constData());
        if (!m_data)
            fatal(QStringLiteral("The font %1 is missing. Install the package %2.")
                      .arg(path, QLatin1String(family.package)));
        hb_face_t* const face = hb_face_create(m_data, 0);
        m_shaper = hb_font_create(face);
        // Once immutable, the font can be read by several threads without a lock. It holds its own
        // reference to the face, which is why ours can be dropped.
        hb_font_make_immutable(m_shaper);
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
    // No scale was set on the font, so positions come in font units, and dividing by the units per
    // em gives a fraction of the size: 1400 of 2000 is 0.7. Where the file lacks the metric,
    // HarfBuzz supplies an estimate.
    hb_ot_metrics_get_position_with_fallback(shaper(), hb_ot_metrics_tag_t(tag), &value);
    return value / unitsPerEm();
}

FT_Face FontFace::open(FT_Library library) const
{
    load();
    unsigned length = 0;
    const char* const bytes = hb_blob_get_data(m_data, &length);
    FT_Face face = nullptr;
    // FreeType does not copy the bytes, so m_data has to outlive the face. The caller owns the
    // face and has to release it before the library.
    const auto error = FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(bytes), length, 0, &face);
    require(!error, "A font file is damaged");
    return face;
}

bool FontFace::has(char32_t character) const
{
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(shaper(), character, &glyph);
}

/// Characters that only say how their neighbours are drawn: no font needs them.
static bool isInvisible(char32_t character)
{
    // Variation selectors need a range of their own, because Unicode classes them as marks and not
    // as format characters.
    return hb_unicode_general_category(hb_unicode_funcs_get_default(), character) == HB_UNICODE_GENERAL_CATEGORY_FORMAT
        || (character >= 0xFE00 && character <= 0xFE0F);
}

const FontFace& faceNamed(QStringView name)
{
    const auto found
        = std::ranges::find_if(faces, [&](const FontFace& face) { return name == QLatin1String(face.name); });
    return found == std::end(faces) ? faces[0] : *found;
}

const FontFace& faceWith(QStringView character, const FontFace& face)
{
    // The common case of a single UTF-16 unit avoids the conversion and the search.
    if (character.size() == 1 && face.has(character.front().unicode()))
        return face;
    const QList<uint> parts = character.toUcs4();
    static const FontFace& neue = faceNamed(u"HelveticaNeue");
    static const FontFace& sans = faceNamed(u"DejaVuSans");
    static const FontFace& symbols = faceNamed(u"Symbola");
    // One face has to cover all parts, so that a base and its marks are not torn between fonts.
    // The requested face comes first, and the one with symbols last.
    for (const FontFace* candidate : {&face, &neue, &sans, &symbols}) {
        if (std::ranges::all_of(parts, [&](uint part) { return candidate->has(part) || isInvisible(part); }))
            return *candidate;
    }
    // If no face has the whole sequence, the first code point alone decides. A surrogate pair
    // counts as one, so the second call has a single part and cannot recurse again.
    return parts.size() > 1 ? faceWith(character.first(QChar::requiresSurrogates(parts.front()) ? 2 : 1), face) : face;
}

Font fontNamed(const QString& name, double size)
{
    // Stores the name that was found, not the one asked for, so an unknown name becomes that of
    // the fallback.
    return {QString::fromLatin1(faceNamed(name).name), size};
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
    // Unlike the ascent, this comes from the font file, so the first call may have to load it.
    return faceNamed(name).metric(HB_OT_METRICS_TAG_CAP_HEIGHT) * size;
}

double Font::xHeight() const
{
    return faceNamed(name).metric(HB_OT_METRICS_TAG_X_HEIGHT) * size;
}

}
