/*
 * Turns a range of text into clusters and glyphs. The range gets its direction levels, is cut into
 * items of one face, font, script and level, and HarfBuzz shapes the items one by one. Clusters
 * are appended in the order of the text, even where HarfBuzz gives its glyphs in the order of the
 * line. Styles are settled in a last pass, because an item may span runs that differ in more than
 * their font.
 */
#include "Graphics/Typesetting/TextShaping.h"

#include <hb.h>
#include <unicode/ubidi.h>

namespace Platform {

namespace {

/// Characters that are shaped together.
struct Item {
    // Offsets into the whole text, not into the range; `end` is the first one behind the item.
    qsizetype start = 0;
    qsizetype end = 0;
    int style = 0;
    const FontFace* face = nullptr;
    hb_script_t script = HB_SCRIPT_COMMON;
    // Odd levels run from right to left.
    std::uint8_t level = 0;
};

/// The levels of nested directions; none when all text runs from left to right.
std::vector<UBiDiLevel> directionLevels(QStringView text, TextDirection direction, UBiDiLevel& base)
{
    constexpr char16_t firstRightToLeft = 0x590;
    base = direction == TextDirection::rightToLeft;
    // Below this character no letter runs from right to left, so plain Latin text skips the bidi
    // algorithm. Surrogates lie above it, so an emoji goes the long way.
    if (base == 0 && std::ranges::all_of(text, [](QChar c) { return c < firstRightToLeft; }))
        return {};
    const std::unique_ptr<UBiDi, decltype(&ubidi_close)> bidi{ubidi_open(), ubidi_close};
    UErrorCode error = U_ZERO_ERROR;
    // Natural text takes its direction from its first strong character, and runs from left to
    // right when it has none.
    const UBiDiLevel given = direction == TextDirection::natural ? UBIDI_DEFAULT_LTR : base;
    ubidi_setPara(bidi.get(), text.utf16(), int(text.size()), given, nullptr, &error);
    if (U_FAILURE(error) || ubidi_getDirection(bidi.get()) == UBIDI_LTR)
        return {};
    base = ubidi_getParaLevel(bidi.get());
    // The array belongs to `bidi`, so it is copied out before that closes.
    const UBiDiLevel* const levels = ubidi_getLevels(bidi.get(), &error);
    return {levels, levels + text.size()};
}

bool isControl(char32_t c)
{
    return c < 0x20 || (c >= 0x7F && c < 0xA0) || c == QChar::LineSeparator || c == QChar::ParagraphSeparator;
}

char32_t characterAt(QStringView text, qsizetype offset)
{
    // A surrogate without its partner comes back as its own value, so that broken text still moves
    // on by one unit.
    if (text[offset].isHighSurrogate() && offset + 1 < text.size() && text[offset + 1].isLowSurrogate())
        return QChar::surrogateToUcs4(text[offset], text[offset + 1]);
    return text[offset].unicode();
}

/// Marks, and what makes another emoji of the one before it.
bool belongsToCharacterBefore(char32_t c)
{
    constexpr char32_t firstMark = 0x300;
    constexpr char32_t joiner = 0x200D;
    const bool isSkinTone = c >= 0x1F3FB && c <= 0x1F3FF;
    const bool isTagOfFlag = c >= 0xE0020 && c <= 0xE007F;
    // The comparison with `firstMark` spares common Latin text the lookup.
    return c >= firstMark && (QChar::isMark(c) || c == joiner || isSkinTone || isTagOfFlag);
}

/// The end of the character at `offset` with the marks that belong to it.
qsizetype endOfCharacter(QStringView text, qsizetype offset)
{
    // Both units make one line break and must not be parted.
    if (text.sliced(offset).startsWith(u"\r\n"))
        return offset + 2;
    const auto next = [&] { offset += QChar::requiresSurrogates(characterAt(text, offset)) ? 2 : 1; };
    // The first character is taken without a test, so a mark at the very start still moves the
    // offset on. A joiner is taken in but not what follows it; that comes as the next character,
    // and `itemsOf` puts both in one item if they share a face.
    next();
    while (offset < text.size() && belongsToCharacterBefore(characterAt(text, offset)))
        next();
    return offset;
}

/// The items of a range of the text, in its order. Control characters stand alone and have no face.
std::vector<Item> itemsOf(const StyledText& text, qsizetype start, qsizetype end, const std::vector<UBiDiLevel>& levels)
{
    const auto& runs = text.runs();
    // Cut at `end`, so that no character gathers marks from behind the range.
    const QStringView characters = QStringView(text.text()).first(end);
    std::vector<Item> items;
    int style = 0;
    // Remembers for which style the face was looked up, so that it is done once per style and not
    // per character.
    int facedStyle = -1;
    const FontFace* styleFace = nullptr;
    for (qsizetype i = start, next; i < end; i = next) {
        while (style + 1 < std::ssize(runs) && runs[style + 1].start <= i)
            ++style;
        if (style != facedStyle)
            styleFace = &faceNamed(runs[facedStyle = style].style.font.name);
        next = endOfCharacter(characters, i);
        const char32_t c = characterAt(characters, i);
        // Levels count from the start of the range: with `start` 100, the character at 103 has
        // `levels[3]`.
        Item item{i, next, style, nullptr, HB_SCRIPT_COMMON, levels.empty() ? UBiDiLevel(0) : levels[i - start]};
        if (!isControl(c)) {
            // The face is chosen for the character with its marks, so that they are not split
            // between two faces.
            item.face = &faceWith(characters.sliced(i, next - i), *styleFace, runs[style].style.font.usesDesktopFonts);
            item.script = hb_unicode_script(hb_unicode_funcs_get_default(), c);
            // Marks and unknown characters have no script to insist on, so they may join either
            // neighbour.
            if (item.script == HB_SCRIPT_INHERITED || item.script == HB_SCRIPT_UNKNOWN)
                item.script = HB_SCRIPT_COMMON;
        }
        if (!items.empty() && item.face) {
            Item& last = items.back();
            const bool sameScript
                = last.script == item.script || last.script == HB_SCRIPT_COMMON || item.script == HB_SCRIPT_COMMON;
            // A control character before this one has no face, so the first comparison keeps it
            // alone. Runs of one font stay together even if their colours differ, so that shaping
            // sees the neighbours.
            if (last.face == item.face && last.level == item.level && sameScript
                && (last.style == style || runs[last.style].style.font == runs[style].style.font)) {
                last.end = next;
                // The first real script names the item: "(a" starts out as common and becomes
                // Latin.
                if (last.script == HB_SCRIPT_COMMON)
                    last.script = item.script;
                continue;
            }
        }
        items.push_back(item);
    }
    return items;
}

/// Glyphs that depend on their neighbours are off: each character keeps its own, which can be coloured alone.
std::span<const hb_feature_t> featuresOf(const Font& font)
{
    const auto feature = [](const char(&tag)[5], std::uint32_t value) {
        return hb_feature_t{
            HB_TAG(tag[0], tag[1], tag[2], tag[3]), value, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    };
    static const hb_feature_t features[]{
        feature("calt", 0), feature("clig", 0), feature("liga", 0), feature("tnum", 1)};
    // `tnum` must stay last, as it is left out by taking the first three.
    return std::span(features).first(font.tabularDigits ? 4 : 3);
}

hb_buffer_t* emptyBuffer()
{
    // One buffer for each thread, used again for the next item: what is read from it holds until
    // the next call.
    static thread_local const std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer{
        hb_buffer_create(), hb_buffer_destroy};
    hb_buffer_clear_contents(buffer.get());
    return buffer.get();
}

void shapeItem(
    const StyledText& text, const Item& item, std::vector<TextCluster>& clusters, std::vector<TextGlyph>& glyphs)
{
    const Font& font = text.runs()[item.style].style.font;
    const bool rightToLeft = item.level & 1;
    static const hb_language_t language = hb_language_from_string("en", -1);
    hb_buffer_t* const buffer = emptyBuffer();
    // The whole text goes in with the item as a part of it: HarfBuzz sees the characters around
    // it, and its cluster values are offsets into the whole text.
    hb_buffer_add_utf16(buffer, reinterpret_cast<const std::uint16_t*>(text.text().utf16()), int(text.text().size()),
        unsigned(item.start), int(item.end - item.start));
    hb_buffer_set_direction(buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer, item.script == HB_SCRIPT_COMMON ? HB_SCRIPT_LATIN : item.script);
    hb_buffer_set_language(buffer, language);
    const auto features = featuresOf(font);
    hb_shape(item.face->shaper(), buffer, features.data(), unsigned(features.size()));

    // From font units to the size of the text: at size 16 with 2048 units, an advance of 1024
    // becomes 8.
    const double scale = font.size / item.face->unitsPerEm();
    const std::size_t firstCluster = clusters.size();
    unsigned count = 0;
    const hb_glyph_info_t* const infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* const positions = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count;) {
        TextCluster cluster{.start = infos[i].cluster,
            .firstGlyph = int(glyphs.size()),
            .style = item.style,
            .face = item.face,
            .level = item.level};
        // From right to left the offsets fall, so a cluster ends where the one before it in the
        // buffer starts. For an item from 4 to 7 with offsets 6, 5 and 4, the ends are 7, 6 and 5.
        // It must be read before the loop below moves `i`.
        const qsizetype before = i > 0 ? infos[i - 1].cluster : item.end;
        double pen = 0;
        for (; i < count && infos[i].cluster == cluster.start; ++i) {
            // Places count from the start of the cluster, as `pen` begins anew in each. HarfBuzz
            // counts upwards, the text downwards, hence the minus.
            glyphs.push_back(
                {infos[i].codepoint, (pen + positions[i].x_offset) * scale, -positions[i].y_offset * scale});
            pen += positions[i].x_advance;
        }
        const qsizetype behind = i < count ? infos[i].cluster : item.end;
        cluster.length = (rightToLeft ? before : behind) - cluster.start;
        cluster.glyphCount = int(glyphs.size()) - cluster.firstGlyph;
        cluster.width = pen * scale;
        clusters.push_back(cluster);
    }
    // Back into the order of the text. The glyphs stay put, as `firstGlyph` still points at them,
    // and clusters of earlier items are left alone.
    if (rightToLeft)
        std::reverse(clusters.begin() + firstCluster, clusters.end());
}

}

std::uint8_t shapeText(const StyledText& text, qsizetype start, qsizetype end, TextDirection direction,
    std::vector<TextCluster>& clusters, std::vector<TextGlyph>& glyphs)
{
    UBiDiLevel base = 0;
    const auto levels = directionLevels(QStringView(text.text()).sliced(start, end - start), direction, base);
    const std::size_t first = clusters.size();
    for (const Item& item : itemsOf(text, start, end, levels)) {
        if (item.face)
            shapeItem(text, item, clusters, glyphs);
        else
            clusters.push_back(
                {.start = item.start, .length = item.end - item.start, .style = item.style, .level = base});
    }
    // Items reach across changes of colour: each cluster takes the style of its own start.
    const auto& runs = text.runs();
    for (std::size_t i = first; i < clusters.size(); ++i) {
        TextCluster& cluster = clusters[i];
        // Starts go up from cluster to cluster, so the search resumes at the last style. With runs
        // at 0 and 3 and one item from 0 to 5, the clusters at 3 and 4 move on to style 1.
        cluster.style = std::max(cluster.style, i > first ? clusters[i - 1].style : 0);
        while (cluster.style + 1 < std::ssize(runs) && runs[cluster.style + 1].start <= cluster.start)
            ++cluster.style;
        // Added here because the kerning belongs to the final style, which may not be that of the
        // item.
        if (cluster.face)
            cluster.width += runs[cluster.style].style.kern;
    }
    return base;
}

}
