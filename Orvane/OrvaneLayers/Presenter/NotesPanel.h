#pragma once

#include "OrvaneLayers/TextLayer.h"
#include "OrvaneModel/SlideNotes.h"

namespace Orvane {

/// The speaker's notes of one slide: its place in the talk, what to say at this step, and what comes next. Made anew
/// for another slide, layout, version, voice or text size; within a slide it follows the steps.
class NotesPanel {
public:
    struct Contents {
        const Slide& slide;
        int index; ///< from 0
        int count;
        const Slide* next; ///< null on the last slide
        NotesVersion version;
        std::optional<QString> voice;
        std::optional<QString> buildLabel;
    };
    NotesPanel(const Contents& contents, const CGRect& frame, double scale, double textScale);

    const CALayerPtr& layer() const { return m_layer; }
    void showStep(int step, int stepCount);

    /// Positive distances go toward the end of the notes.
    void scrollBy(double distance);
    void scrollByPage(double pages);
    /// 0 shows the top of the notes, 1 their end.
    void scrollTo(double fraction);
    double scrollFraction() const { return m_scrollFraction; }
    bool canScroll() const;
    /// The scroll bar, in the coordinates of the panel's parent.
    CGRect trackRect() const;

private:
    double addHeader(const Contents& contents, double top);
    void addFooter(const Contents& contents);
    void layOutNotes();
    void applyScroll();
    double viewportHeight() const { return m_viewport->bounds().height(); }
    double hiddenHeight() const { return std::max(0.0, m_contentHeight - viewportHeight()); }

    Slide m_slide;
    NotesVersion m_version;
    CGColor m_accent;
    double m_scale;
    double m_textScale;
    CALayerPtr m_layer;
    CALayerPtr m_viewport; ///< the window on the column of notes
    CALayerPtr m_content; ///< the column
    CALayerPtr m_track;
    CALayerPtr m_thumb;
    std::shared_ptr<TextLayer> m_stepLabel;
    int m_step = 0;
    int m_stepCount = 1;
    double m_contentHeight = 0;
    double m_newestOffset = 0; ///< from the top of the column to the first note of this step
    double m_scrollFraction = 0;
};

}
