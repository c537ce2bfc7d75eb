#pragma once

#include "Core/Notifications.h"
#include "Graphics/Text.h"
#include "TextSystem/TextAttribute.h"
#include "Views/Color.h"

namespace Platform {

/// One change of a storage.
struct TextEdit {
    TextRange range; ///< in the new text
    qsizetype changeInLength = 0;
    bool changesCharacters = false; ///< or else attributes only

    /// What was replaced, in the old text.
    TextRange oldRange() const { return {range.start, range.length - changeInLength}; }
    /// Where an offset of the old text is now. One within what was replaced goes to its start.
    qsizetype carried(qsizetype offset) const
    {
        return offset >= oldRange().end() ? offset + changeInLength : std::min(offset, range.start);
    }
    bool operator==(const TextEdit&) const = default;
};

/// Which way a paragraph runs, and at which side it stands. Its first character decides.
struct ParagraphDirection {
    TextDirection direction = TextDirection::natural;
    TextAlignment alignment = TextAlignment::natural;

    bool operator==(const ParagraphDirection&) const = default;
};

struct ColorRun {
    TextRange range;
    Color color;

    bool operator==(const ColorRun&) const = default;
};

/// LF, CR, U+0085, U+2028 or U+2029.
constexpr bool isParagraphBreak(QChar c)
{
    return c == u'\n' || c == u'\r' || c == u'\x85' || c == u'\u2028' || c == u'\u2029';
}

/// The characters of a text that is edited, with their colours and directions. An edit costs the same in two million
/// lines as in ten. Ranges are cut to the text.
///
/// An edit goes in this order:
/// 1. Characters, attributes and paragraphs change; a view's selection is carried along.
/// 2. *Will process.* Handlers may read the text and invalidate layout, but not ask for geometry.
/// 3. The layout follows.
/// 4. *Did process.* Handlers may ask for geometry, and set attributes, which are told afterwards.
/// 5. A view tells of its selection, its document's size and its scroll offset, then that its text changed.
/// Changing characters in step 2 or 4 stops the program.
class TextStorage {
public:
    TextStorage() = default;
    TextStorage(const TextStorage&) = delete;
    TextStorage& operator=(const TextStorage&) = delete;

    qsizetype length() const { return m_slices.length(); }
    /// U+0000 outside the text. Quick for neighbouring offsets.
    QChar at(qsizetype offset) const;
    QString text(TextRange range) const;
    /// A copy of everything: not for what runs at each key or frame.
    QString text() const { return text({0, length()}); }

    /// The paragraph that holds `offset`, with its break; CR LF is one. After a final break comes an empty one.
    TextRange paragraphRange(qsizetype offset) const;
    /// The whole paragraphs that have a character of `range`.
    TextRange paragraphRange(TextRange range) const;
    /// Counted from 0.
    qsizetype paragraphNumber(qsizetype offset) const;
    /// Whether the text is empty or ends with a break.
    bool endsWithEmptyParagraph() const { return length() == 0 || isParagraphBreak(at(length() - 1)); }
    /// The character, as people see it, that holds `offset`; CR LF is one. Empty at the end of the text.
    TextRange characterRange(qsizetype offset) const;

    /// These go past a view's undo history, and so end it. The new characters take the attributes before them.
    void replace(TextRange range, const QString& text);
    void setText(const QString& text) { replace({0, length()}, text); }

    /// Characters without a colour have that of their view.
    const TextAttribute<Color>& colors() const { return m_colors; }
    void setColor(TextRange range, const std::optional<Color>& color);
    /// Of the whole text. Where runs overlap the later one wins.
    void setColors(const std::optional<Color>& base, std::span<const ColorRun> runs = {});

    const TextAttribute<ParagraphDirection>& directions() const { return m_directions; }
    void setDirection(TextRange range, const std::optional<ParagraphDirection>& direction);

    /// Changes of attributes between these are told as one. Each replacement of characters is told alone all the same.
    void beginEditing() { ++m_openGroups; }
    void endEditing();

    using EditHandler = std::function<void(const TextEdit&)>;
    [[nodiscard]] NotificationCenter::Token observeWillProcess(EditHandler handler) const;
    [[nodiscard]] NotificationCenter::Token observeDidProcess(EditHandler handler) const;

private:
    friend class LayoutManager;
    friend class StretchEstimator;
    friend class TextView;

    /// The layout and the view, which have their own steps in an edit.
    struct Follower {
        EditHandler beforeChange, beforeWill, beforeDid, afterDid;
    };
    struct Slice {
        QString characters; ///< shared with its neighbours
        qsizetype start = 0;
    };
    using Paragraphs = RunList<std::monostate>;

    void replaceCharacters(TextRange range, const QString& text);
    void replaceParagraphs(TextRange range, qsizetype newLength);
    void forEachPiece(TextRange range, const std::function<void(QStringView)>& call) const;
    void attributesChanged(TextRange range);
    void tellAttributes();
    void tell(const TextEdit& edit);
    void callFollowers(EditHandler Follower::*step, const TextEdit& edit) const;

    RunList<Slice> m_slices;
    Paragraphs m_paragraphs;
    TextAttribute<Color> m_colors;
    TextAttribute<ParagraphDirection> m_directions;

    mutable QStringView m_lastSlice; ///< that `at` has read
    mutable qsizetype m_lastSliceStart = 0;

    std::vector<Follower> m_followers;
    std::optional<TextEdit> m_edit; ///< while it is being told
    std::optional<TextRange> m_untoldAttributes;
    int m_openGroups = 0;
};

}
