/*
 * Finds installed fonts through Fontconfig and opens them as FontFace. The public functions for a
 * family, a character or an emoji go through find(), which looks into the remembered answers, then
 * walks the fonts in Fontconfig's order of likeness and opens the first that fits. named() only
 * looks among files opened before. One Catalog holds the tables, and its mutex must be held around
 * their use.
 */
#include "Graphics/Typesetting/DesktopFonts.h"

#include <QMutex>
#include <fontconfig/fontconfig.h>
#include <hb-ot.h>
#include <map>
#include <span>

namespace Platform::DesktopFonts {

namespace {

using Pattern = std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)>;
using FontSet = std::unique_ptr<FcFontSet, decltype(&FcFontSetDestroy)>;

QByteArray textOf(const FcPattern& font, const char* property, int index = 0)
{
    // Stays null when the property has no value at `index`, which gives an empty array. Otherwise
    // the text is copied, as it belongs to the pattern.
    FcChar8* text = nullptr;
    FcPatternGetString(&font, property, index, &text);
    return reinterpret_cast<const char*>(text);
}

bool isOfFamily(const FcPattern& font, const QByteArray& family)
{
    // A font may carry several family names, for example in different languages. The first empty
    // answer ends the list.
    for (int i = 0; !textOf(font, FC_FAMILY, i).isEmpty(); ++i) {
        if (textOf(font, FC_FAMILY, i) == family)
            return true;
    }
    return false;
}

bool has(const FcPattern& font, char32_t character)
{
    FcCharSet* characters = nullptr;
    FcPatternGetCharSet(&font, FC_CHARSET, 0, &characters);
    return characters && FcCharSetHasChar(characters, character);
}

/// A face with what it points to. The heights of its lines are those of its file.
struct OpenedFont {
    OpenedFont(const QString& name, const QByteArray& path, int index)
        : name(name.toUtf8())
        , path(path)
        , face(this->name.constData(), family, this->path.constData(), index)
    {
        // Read here rather than in the initialisers, since the face must exist before it can be
        // asked. Descenders lie below zero in the file, while FontFamily wants them positive:
        // -0.21 becomes 0.21.
        family.ascent = face.metric(HB_OT_METRICS_TAG_HORIZONTAL_ASCENDER);
        family.descent = -face.metric(HB_OT_METRICS_TAG_HORIZONTAL_DESCENDER);
        family.lineGap = face.metric(HB_OT_METRICS_TAG_HORIZONTAL_LINE_GAP);
    }

    // The order matters: `face` is built last, as it keeps pointers into `name` and `path` and a
    // reference to `family`. For the same reason an OpenedFont must stay where it was built.
    const QByteArray name, path;
    FontFamily family{};
    const FontFace face;
};

struct Catalog {
    QMutex mutex;
    // Nodes of a std::map do not move when others are added, so pointers to these faces stay good
    // as long as no entry is erased.
    std::map<QString, OpenedFont, std::less<>> opened;
    std::map<std::pair<QByteArray, bool>, FontSet> sorted;
    std::map<std::tuple<QByteArray, bool, char32_t>, const FontFace*> found;

    /// All fonts, those first that stand in best for a family.
    std::span<FcPattern*> fontsLike(const QByteArray& family, bool isBold)
    {
        FontSet& fonts = sorted.try_emplace({family, isBold}, nullptr, FcFontSetDestroy).first->second;
        if (!fonts) {
            const Pattern wish{FcPatternCreate(), FcPatternDestroy};
            FcPatternAddString(wish.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(family.constData()));
            FcPatternAddInteger(wish.get(), FC_WEIGHT, isBold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
            // Applies the desktop's configuration, which turns general names such as "sans-serif"
            // into real families. Fontconfig wants both substitutions done before sorting.
            FcConfigSubstitute(nullptr, wish.get(), FcMatchPattern);
            FcDefaultSubstitute(wish.get());
            FcResult result = FcResultMatch;
            // FcFalse keeps fonts that add no new characters to those before them; without it a
            // family could be missing from the list.
            fonts.reset(FcFontSort(nullptr, wish.get(), FcFalse, nullptr, &result));
        }
        return fonts ? std::span(fonts->fonts, fonts->nfont) : std::span<FcPattern*>();
    }

    /// Null for files that are gone, damaged, or of a kind that cannot be shaped.
    const FontFace* open(const FcPattern& font)
    {
        int index = 0;
        FcPatternGetInteger(&font, FC_INDEX, 0, &index);
        const QByteArray path = textOf(font, FC_FILE);
        // Path and number make the name unique: "/fonts/a b.ttf" with index 0 becomes
        // "/fonts/a%20b.ttf#0". A "#" in the path is encoded too, so it cannot be taken for the
        // separator.
        const QString name = QString::fromUtf8(path.toPercentEncoding("/")) + '#' + QString::number(index);
        const FontFace& face = opened.try_emplace(name, name, path, index).first->second.face;
        // HarfBuzz gives an empty face instead of an error for a file it cannot read, so the lack
        // of glyphs is the sign of failure.
        return hb_face_get_glyph_count(hb_font_get_face(face.shaper())) > 0 ? &face : nullptr;
    }
};

Catalog& catalog()
{
    static auto* const catalog = new Catalog; // faces live as long as the program
    return *catalog;
}

/// The font most like `family` that has `character`; without a character, the best of that very family.
const FontFace* find(const QByteArray& family, bool isBold, char32_t character)
{
    Catalog& known = catalog();
    const QMutexLocker lock(&known.mutex);
    // The new entry starts as null and stays so if nothing fits, so that a vain search is not
    // repeated either.
    const auto [entry, isNew] = known.found.try_emplace({family, isBold, character});
    if (!isNew)
        return entry->second;
    for (const FcPattern* const font : known.fontsLike(family, isBold)) {
        // The list goes on with unlike fonts after the wanted family, hence the check of the name.
        // A file that does not open leaves null, and the next font gets its turn.
        if (character ? has(*font, character) : isOfFamily(*font, family))
            entry->second = known.open(*font);
        if (entry->second)
            break;
    }
    return entry->second;
}

}

const FontFace* ofFamily(const QString& family, bool isBold)
{
    return find(family.toUtf8(), isBold, 0);
}

const FontFace* with(char32_t character, bool isBold)
{
    return find("sans-serif", isBold, character);
}

const FontFace* emoji(char32_t character)
{
    const FontFace* const face = find("emoji", false, character);
    // Only the font that find() settled on is asked; a plain one gives null, and faceWith() goes
    // on with its other faces.
    return face && face->isColored() ? face : nullptr;
}

const FontFace* named(QStringView name)
{
    Catalog& known = catalog();
    const QMutexLocker lock(&known.mutex);
    const auto found = known.opened.find(name);
    return found == known.opened.end() ? nullptr : &found->second.face;
}

}
