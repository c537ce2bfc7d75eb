#pragma once

#include "Graphics/Text.h"
#include "Graphics/Typesetting/Fonts.h"

#include <span>

typedef struct _cairo cairo_t;

namespace Platform {

/// A glyph's number in its font file and its place from the start of its cluster on the baseline, y down.
struct TextGlyph {
    std::uint32_t number = 0;
    double x = 0;
    double y = 0;
};

/// The smallest part of a line, which no caret and no line break divides: a character as people see it.
struct TextCluster {
    qsizetype start = 0;
    qsizetype length = 0;
    double x = 0; ///< from the start of the line
    double width = 0;
    int firstGlyph = 0;
    int glyphCount = 0;
    int style = 0; ///< index in `StyledText::runs`
    const FontFace* face = nullptr;
    std::uint8_t level = 0; ///< of nested directions: text of odd ones runs from right to left

    bool isRightToLeft() const { return level & 1; }
    double front() const { return isRightToLeft() ? x + width : x; }
    double back() const { return isRightToLeft() ? x : x + width; }
};

/// Neighbours in a line with the same look and font file.
struct GlyphRun {
    const TextLayout::Line& line;
    const TextStyle& style;
    const FontFace& face;
    std::span<const TextCluster> clusters; ///< from left to right

    /// Where the line starts, on the baseline, from the top left corner of the box.
    CGPoint origin() const { return {line.x, line.baseline}; }
};

/// A background, an underline or a line through text.
struct TextBar {
    CGRect rect; ///< from the top left corner of the box, y down
    CGColor color;
};

struct TextLayout::Glyphs {
    StyledText text;
    std::vector<Line> lines;
    std::vector<std::size_t> lineEnds; ///< behind the last cluster of each line
    std::vector<TextCluster> clusters; ///< line by line, from left to right
    std::vector<TextGlyph> glyphs;
    CGSize size;
    qsizetype end = 0;
    bool isInTextOrder = true; ///< nothing runs from right to left

    std::span<const TextCluster> clustersOf(std::size_t line) const;
    /// All of them, or at least those that show in a part of the box.
    std::vector<GlyphRun> runs(const std::optional<CGRect>& visible = {}) const;
    /// Calls with the number of each glyph of a run and its place from the run's origin, y down.
    void forEachGlyph(const GlyphRun& run, const auto& call) const
    {
        for (const TextCluster& cluster : run.clusters)
            forEachGlyph(cluster, call);
    }
    void forEachGlyph(const TextCluster& cluster, const auto& call) const
    {
        for (int i = cluster.firstGlyph; i < cluster.firstGlyph + cluster.glyphCount; ++i)
            call(glyphs[i].number, CGPoint{cluster.x + glyphs[i].x, glyphs[i].y});
    }
};

std::vector<TextBar> backgroundsOf(const std::vector<GlyphRun>& runs);
std::vector<TextBar> strokesOf(const std::vector<GlyphRun>& runs);

/// Adds the outline of a run to a path. `place` maps the space of the box, y down, to that of the path.
void addOutline(CGPath& path, const TextLayout::Glyphs& text, const GlyphRun& run, const CGAffineTransform& place);

/// Draws lines on a bitmap or page whose user space has y down, with the box's top left corner at `topLeft`. A page
/// keeps the words behind the glyphs, so that they can be searched and copied.
void showText(cairo_t* target, const TextLayout& text, CGPoint topLeft);
/// Only the glyphs of one run, with the box's corner at the origin.
void showRun(cairo_t* target, const TextLayout::Glyphs& text, const GlyphRun& run);

}
