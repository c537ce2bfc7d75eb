/*
 * Walks a layer tree from back to front and collects the ink of each visible text as a polygon in
 * the slide's coordinates. Each layer hands its transform, clip and opacity down to its sublayers
 * in a Place, passed by value so that siblings do not affect each other. The list of texts is
 * shared by the whole walk, and an opaque panel removes from it the texts already met that it
 * covers. At the end each text is reported for its own fault and for each text it overlaps.
 */
#pragma once

#include "Layers/LayerGeometry.h"
#include "OrvaneLayers/TextLayer.h"

#include <QPolygonF>
#include <QStringList>

namespace Orvane {

/// Reads the texts of a tree as they show at this moment.
class TextReader {
public:
    /// Those that cannot be read: cut off at an edge, short of their last words, or lying over each other.
    static QStringList unreadable(const CALayer& slide)
    {
        TextReader reader;
        reader.visitSublayers(slide, {.window = slide.bounds()});
        QStringList found;
        for (auto text = reader.m_texts.begin(); text != reader.m_texts.end(); ++text) {
            if (!text->fault.isEmpty())
                found << text->fault + ": " + text->words;
            // Stops at the text itself, so each pair is compared once and no text with itself.
            for (auto other = reader.m_texts.begin(); other != text; ++other) {
                if (other->ink.intersects(text->ink))
                    found << text->words + " over " + other->words;
            }
        }
        return found;
    }

private:
    struct Place {
        CATransform3D toSlide{};
        QRectF window{};
        double opacity = 1;

        QPolygonF corners(const CGRect& box) const { return toSlide.projected().map(QPolygonF(QRectF(box))); }
    };
    struct Text {
        QString words;
        QPolygonF ink; // turned with its layer
        QString fault;
    };

    // The values on screen in mid-animation, or the model's where there is no presentation.
    static LayerValues shown(const CALayer& layer) { return layer.presentation().value_or(layer.values()); }

    void visitSublayers(const CALayer& layer, Place place)
    {
        place.toSlide = Platform::placeOfSublayers(shown(layer)).then(place.toSlide);
        std::vector<CALayerPtr> children = layer.sublayers();
        // Stable, so layers of equal zPosition keep their order in the list, as Core Animation
        // draws them. A wrong order would make forgetBelow drop the wrong texts.
        std::ranges::stable_sort(children, {}, &CALayer::zPosition);
        for (const CALayerPtr& child : children)
            visit(*child, place);
    }

    void visit(const CALayer& layer, Place place)
    {
        const LayerValues values = shown(layer);
        // Opacities multiply down the tree: 0.2 inside 0.2 gives 0.04, below the limit, and the
        // whole branch is skipped.
        place.opacity *= values.get(CALayer::opacityKey);
        if (place.opacity < 0.05 || values.get(CALayer::hiddenKey))
            return;
        place.toSlide = Platform::placeInSuperlayer(values).then(place.toSlide);
        const QPolygonF area = place.corners(values.get(CALayer::boundsKey));
        if (values.get(CALayer::masksToBoundsKey))
            place.window &= area.boundingRect();
        // Has to come before read, or a text layer with an opaque background would remove its own
        // words.
        if (values.get(CALayer::backgroundColorKey).value_or(CGColor::clear()).alpha * place.opacity > 0.9)
            forgetBelow(area);
        if (const auto* text = dynamic_cast<const TextLayer*>(&layer))
            read(*text, place);
        visitSublayers(layer, place);
    }

    /// What a panel covers whole is meant to be gone.
    void forgetBelow(const QPolygonF& panel)
    {
        // A text goes only if all its corners lie in the panel; one that is partly covered stays
        // in the list.
        std::erase_if(m_texts, [&](const Text& text) {
            return std::ranges::all_of(text.ink, [&](QPointF p) { return panel.containsPoint(p, Qt::WindingFill); });
        });
    }

    void read(const TextLayer& layer, const Place& place)
    {
        // Starts null, which adds nothing to a union, so a layer without outlines leaves it null
        // and is skipped. Measuring outlines rather than bounds keeps empty margins from counting
        // as overlap.
        CGRect box = CGRect::null();
        for (const auto& outline : layer.outlines())
            box = box.united(outline.path.boundingBox());
        if (box.isNull())
            return;
        Text text{layer.text(), place.corners(box)};
        // Wholly outside the window means not on show, which is no fault; only a text partly
        // inside is cut off.
        if (!text.ink.boundingRect().intersects(place.window))
            return;
        // The index where the layout stopped; anything but blanks after it means that words did
        // not fit.
        const qsizetype end = Platform::layoutText(layer.string(), layer.bounds().size, 0, true).end();
        if (!place.window.contains(text.ink.boundingRect()))
            text.fault = "cut off";
        else if (!layer.text().mid(end).trimmed().isEmpty())
            text.fault = "words missing";
        m_texts.push_back(text);
    }

    std::vector<Text> m_texts;
};

inline QStringList unreadableTexts(const CALayer& slide)
{
    return TextReader::unreadable(slide);
}

}
