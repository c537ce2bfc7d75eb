#pragma once

#include "Graphics/CGContext.h"
#include "Graphics/Faces.h"
#include "TextSystem/LayoutDelegate.h"
#include "TextSystem/TextStorage.h"

#include <unordered_map>

namespace Platform {

class ShapedText;

/// Says where the characters of a storage stand, and draws them. All points and rectangles are *document coordinates*:
/// from the top left corner of the view's whole document, the inset included, y down.
///
/// It is lazy. A paragraph has an estimated height until somebody asks for its geometry, which makes it exact and may
/// move all that lies below it. Asking never runs a handler of a notice. Offsets and ranges are cut to the text.
class LayoutManager {
public:
    /// Between the edges of the text container and its lines.
    static constexpr double padding = 5;

    struct Settings {
        Font font = fontNamed(Face::systemMono, 13);
        double tabInterval = 28;
        bool wraps = true;
        CGSize inset; ///< around the text container
        double viewWidth = 100;

        bool operator==(const Settings&) const = default;
    };

    /// The storage has no other layout, and is not edited after this one has gone.
    explicit LayoutManager(TextStorage& storage);
    ~LayoutManager();

    const Settings& settings() const { return m_settings; }
    void setSettings(const Settings& settings);
    /// Of every line: the font's, rounded up to whole points.
    double lineHeight() const { return m_lineHeight; }
    double spaceWidth() const { return m_spaceWidth; }

    /// With the inset. Without wrapping it is as wide as the widest line seen so far, and at least as the view.
    CGSize documentSize() const;
    /// The document without its inset.
    CGRect containerRect() const;

    // Lines. Wholly hidden paragraphs have none.

    /// Those that meet the heights of `band`, whatever its x; the extra one too.
    std::vector<LineFragment> fragments(const CGRect& band);
    /// Those that have a character of `range`. All its visible text is shaped: cut a long range to what shows.
    std::vector<LineFragment> fragments(TextRange range);
    /// Where a caret at `offset` stands; at the end of the text that may be the extra one.
    std::optional<LineFragment> fragmentAt(qsizetype offset);
    /// The empty line of an empty text, or behind a final break.
    std::optional<LineFragment> extraFragment() const;
    /// The characters of the paragraphs that meet `band`, or of their lines where they are shaped. It shapes nothing.
    TextRange rangeIn(const CGRect& band) const;

    // Characters. Boxes and carets are `textHeight` high.

    /// Around the visible characters of `range`; over several lines, as wide as the container. An empty range gives the
    /// caret. Shapes only the paragraphs of its two ends.
    CGRect box(TextRange range);
    /// Line by line, and more than one in a line where directions mix. A break has no width, hidden text no box.
    std::vector<CGRect> boxes(TextRange range);
    /// Without width, at the front of the character: its right edge in text that runs from right to left. In a wholly
    /// hidden paragraph it has no height either.
    CGRect caretRect(qsizetype offset);
    /// The place for a caret that is nearest to the point.
    qsizetype offsetAt(CGPoint point);
    /// The start of the character under the point; none beside the text.
    std::optional<qsizetype> characterAt(CGPoint point);
    bool isHidden(qsizetype offset) const;
    /// The parts of `range` that are not hidden.
    std::vector<TextRange> visibleRanges(TextRange range) const;

    // The delegate

    LayoutDelegate* delegate() const { return m_delegate; }
    /// It stays its owner's, who takes it away before it goes. Invalidates nothing.
    void setDelegate(LayoutDelegate* delegate) { m_delegate = delegate; }
    /// The delegate adjusts the fragments of these paragraphs otherwise now. Shapes nothing.
    void invalidate(TextRange range);
    /// Other characters of `range` are hidden now. Shapes nothing. The view tells of it.
    void invalidateHidden(TextRange range);

    // Temporary colours: they are drawn in place of the storage's, and changing them is no edit.

    const TextAttribute<Color>& temporaryColors() const { return m_temporaryColors; }
    void setTemporaryColor(TextRange range, const std::optional<Color>& color);
    /// In place of all there are.
    void setTemporaryColors(std::span<const ColorRun> runs);
    [[nodiscard]] NotificationCenter::Token observeTemporaryColors(std::function<void(TextRange)> handler) const;
    /// Calls with the colour that shows, temporary or else stored or else none, for every character of `range` once.
    void forEachColor(TextRange range, const std::function<void(const std::optional<Color>&, TextRange)>& call) const;

    /// The glyphs within `rect`, on a flipped context.
    void draw(CGContext& context, const CGRect& rect);
    /// How often a paragraph has been shaped so far.
    qsizetype shapedCount() const { return m_shapedCount; }

private:
    friend class TextView;

    /// What is shaped at one time: a paragraph, several joined ones, or a part of a very long one. Or else, without
    /// height, paragraphs that are wholly hidden. The value is a key of `m_shapes`, where the shape may be no more.
    using Stretches = RunList<std::uint64_t>;
    using Place = Stretches::Place;

    /// The stretch at the top of the view, and how far it is scrolled out.
    struct TopLine {
        qsizetype start = 0;
        double above = 0;
        double height = 0;
    };

    void follow(const TextEdit& edit);
    void estimatePending();
    void estimate(TextRange range);
    bool isBoundary(qsizetype offset) const;
    TextRange stretchesAround(TextRange range) const;
    std::optional<TopLine> topLine() const;
    void restore(const std::optional<TopLine>& line);
    void dropShapes(TextRange range);
    void dropShapesOutOfSight();
    void changed(bool needsDisplay) const;

    const ShapedText& shape(const Place& place);
    ShapedText makeShape(TextRange range) const;
    StyledText styledText(const std::vector<TextRange>& parts) const;
    LineFragment placed(LineFragment fragment, const Place& place) const;
    Place caretPlace(qsizetype offset) const;
    Place nearestPlace(double y);
    void forEachStretch(const CGRect& band, const std::function<void(const Place&, const ShapedText&)>& call);
    void forEachStretch(TextRange range, const std::function<void(const Place&, const ShapedText&)>& call);
    LineFragment acrossContainer(LineFragment fragment) const;
    double topOf(const Place& place) const { return m_settings.inset.height + place.top; }
    double baseline() const;
    double containerWidth() const;
    double wrapWidth() const;

    void setAppearance(const QPalette& palette, const Color& textColor);
    void temporaryColorsChanged(TextRange range);

    TextStorage& m_storage;
    LayoutDelegate* m_delegate = nullptr;
    Settings m_settings;
    double m_lineHeight = 0;
    double m_spaceWidth = 0;
    QPalette m_palette;
    Color m_textColor = QPalette::Text;
    TextAttribute<Color> m_temporaryColors;

    Stretches m_stretches;
    std::vector<TextRange> m_pending; ///< to be estimated anew
    bool m_awaitsEdit = false; ///< between the first and the third step of an edit
    std::optional<TopLine> m_topBeforeEdit;
    double m_widestLine = 0;

    std::unordered_map<std::uint64_t, std::unique_ptr<const ShapedText>> m_shapes;
    qsizetype m_shapedUnits = 0; ///< since shapes were last dropped
    qsizetype m_shapedCount = 0;

    // Shared with the view.
    double m_viewTop = 0; ///< its scroll offset, which moves with the text when heights above it change
    bool m_hiddenChanged = false;
    std::function<void(bool needsDisplay)> m_onChange;
};

}
