/*
 * Lays text out at a commit and leaves a bitmap for the frames to place. `makeRecord` builds a
 * `TextPicture` from the committed values and keeps it as the node's record, which `show` reads
 * back. As the size comes from the model, an animation of the bounds does not set the text anew.
 */
#include "Layers/CATextLayer.h"

#include "Layers/Frames/FrameBuilder.h"

#include <QPainter>

using namespace Platform;

using Text = CATextLayer;

const LayerProperty<StyledText> Text::stringKey{"string", {}};
const LayerProperty<bool> Text::isWrappedKey{"isWrapped", true};
const LayerProperty<bool> Text::isTruncatedKey{"isTruncated", false};

namespace {

/// What the picture of a text follows from.
struct TextSetting {
    StyledText text;
    CGSize size;
    double scale;
    bool isWrapped;
    bool isTruncated;

    explicit TextSetting(const LayerValues& values)
        : text(values.get(Text::stringKey))
        , size(values.get(CALayer::boundsKey).size)
        , scale(values.get(CALayer::contentsScaleKey))
        , isWrapped(values.get(Text::isWrappedKey))
        , isTruncated(values.get(Text::isTruncatedKey))
    {
    }
    // Decides whether an old picture is kept, so whatever else comes to shape the picture has to
    // be a member here. The origin of the bounds is left out, as it only moves the picture.
    bool operator==(const TextSetting&) const = default;
};

/// The picture covers the lines alone. `origin` is its top left corner in the layer, from there and y down.
struct TextPicture {
    TextSetting setting;
    CGPoint origin{};
    CGImage bitmap{};
};

/// Where the lines stand in the layer, when they do not all fit into its width.
double shiftOf(const StyledText& text, double missing)
{
    // The first paragraph decides for the whole text: 40 missing points give -40 for right and -20
    // for centre. `pictureOf` returns for empty text before it gets here.
    const auto alignment = text.paragraphs().front().style.alignment;
    return alignment == TextAlignment::right ? -missing : alignment == TextAlignment::center ? -missing / 2 : 0;
}

TextPicture pictureOf(const TextSetting& setting)
{
    TextPicture picture{setting};
    if (setting.text.isEmpty() || setting.scale <= 0)
        return picture;
    CGSize box = setting.size;
    const Platform::StyledText text = setting.isTruncated ? Platform::truncated(setting.text, box.width) : setting.text;
    // The box grows to the measured text so that its width breaks no line; text of 140 in a layer
    // of 100 leaves 40 for `shiftOf`.
    if (!setting.isWrapped && !setting.isTruncated)
        box.width = std::max(box.width, measureText(setting.text).width);
    const TextLayout layout = layoutText(text, box, 0, true);

    const CGPoint origin{shiftOf(setting.text, box.width - setting.size.width), 0};
    CGRect covered = CGRect::null();
    for (const auto& line : layout.lines()) {
        const double overhang = (line.ascent + line.descent) / 4; // of slanted and decorated letters
        covered = covered.united(
            CGRect(origin.x + line.x, line.top(), line.width, line.bottom() - line.top()).inset(-overhang));
    }
    if (covered.isEmpty())
        return picture;
    const double scale = setting.scale;
    const CGRect pixels = CGRect(covered.origin * scale, covered.size * scale).integral();
    picture.origin = pixels.origin * (1 / scale);
    // Captures by value, since the function may run after this one has returned.
    picture.bitmap = CGImage::late(int(pixels.width()), int(pixels.height()), [=] {
        QImage target(int(pixels.width()), int(pixels.height()), QImage::Format_ARGB32_Premultiplied);
        target.fill(Qt::transparent);
        QPainter painter(&target);
        // Comes before the scale because the offset is in pixels already and would otherwise be
        // multiplied by `scale`.
        painter.translate(-pixels.origin.x, -pixels.origin.y);
        painter.scale(scale, scale);
        drawText(painter, layout, origin);
        return target;
    });
    return picture;
}

void show(const LayerNode& node, const LayerValues& shown, double time, FrameBuilder& builder)
{
    const auto& [setting, origin, bitmap] = *static_cast<const TextPicture*>(node.record.get());
    const CGRect bounds = shown.get(CALayer::boundsKey);
    // The rectangle moves in by `origin.y` at top and bottom alike: a height of 100 and an origin
    // of -4 make it run from -4 to 104.
    builder.bitmap(bitmap,
        {bounds.minX() + origin.x, bounds.minY() + origin.y, bounds.width(), bounds.height() - 2 * origin.y},
        setting.scale);
    builder.addSublayers(node, shown, time);
}

}

Text::CATextLayer(const StyledText& text, double contentsScale)
{
    setString(text);
    setContentsScale(contentsScale);
}

const LayerKind& Text::kind() const
{
    static constexpr LayerKind kind{"CATextLayer", show};
    return kind;
}

std::shared_ptr<const void> Text::makeRecord(const LayerNode& node, const LayerNode* before, double)
{
    const TextSetting setting(node.values);
    // Sharing the old record keeps its bitmap too. Even empty text has a record, a picture without
    // a bitmap, so `show` can read it unchecked.
    if (before && static_cast<const TextPicture*>(before->record.get())->setting == setting)
        return before->record;
    return std::make_shared<const TextPicture>(pictureOf(setting));
}
