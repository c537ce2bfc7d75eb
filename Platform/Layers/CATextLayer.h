#pragma once

#include "Layers/CALayer.h"

/// Shows text from the top edge of its bounds, wrapped at their width. Lines that do not fit whole are left out, but
/// the first always shows. It is set anew only when text, size or `contentsScale` change.
class CATextLayer : public CALayer {
public:
    static const LayerProperty<Platform::StyledText> stringKey;
    /// Off: lines break only where the text says so, and may run past the bounds.
    static const LayerProperty<bool> isWrappedKey;
    /// On: there is one line, which ends in "…" where it does not fit.
    static const LayerProperty<bool> isTruncatedKey;

    explicit CATextLayer(const Platform::StyledText& text = {}, double contentsScale = 1);

    const Platform::LayerKind& kind() const override;

    Platform::StyledText string() const { return get(stringKey); }
    void setString(const Platform::StyledText& text) { set(stringKey, text); }
    void setWrapped(bool wrapped) { set(isWrappedKey, wrapped); }
    void setTruncated(bool truncated) { set(isTruncatedKey, truncated); }

protected:
    std::shared_ptr<const void> makeRecord(
        const Platform::LayerNode& node, const Platform::LayerNode* before, double time) override;
};
