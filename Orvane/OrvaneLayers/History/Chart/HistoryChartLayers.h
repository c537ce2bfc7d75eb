#pragma once

#include "OrvaneLayers/Kit/Kit.h"
#include "OrvaneModel/History/History.h"

namespace Orvane {

/// The talk's timeline: an axis of years with a band for each chapter, a poster on a post where a chapter starts, and a
/// pin with a dated tag for each milestone. It shows the whole history, or one chapter with its large card.
class HistoryChartLayers {
public:
    /// The slide's picture and its extra ones are those of the chapters; some may be missing.
    explicit HistoryChartLayers(const DemoContext& context);
    HistoryChartLayers(const HistoryChartLayers&) = delete;

    const CALayerPtr& root() const { return m_root; }

    /// Slides the axis to a position of `HistoryWindow::forPosition`. Needed once before anything is in its place.
    void reveal(int position, bool animated);
    /// Comes to a chapter from the position before it, after a moment there. With `enlarges` its card at last moves to
    /// the middle of the slide, and all else turns dark.
    void arrive(Period period, bool enlarges);
    /// Whether no arrival is on its way.
    bool isSettled() const;
    /// Lets the card of a chapter grow until it covers `area`.
    void fill(Period period, const CGRect& area, double duration);

private:
    struct Tick {
        int year;
        CALayerPtr line;
        CALayerPtr label;
    };
    struct Sign {
        CALayerPtr band;
        CALayerPtr post;
        CALayerPtr board; ///< the small poster on the post
        CALayerPtr card; ///< the large one
        CGRect cardFrame; ///< at full size
    };
    struct Mark {
        Period period;
        double year;
        double depth; ///< of its head below the bands, where the tag hangs
        CALayerPtr pin;
        CALayerPtr stem;
        CALayerPtr head;
        CALayerPtr tag;
    };
    double x(double year, const HistoryWindow& window) const;
    void addAxis();
    void addSign(Period period, const CGImage& picture);
    void addMarks(Period period, double tagSize);
    CALayerPtr makeTag(const HistoryMilestone& milestone, double size) const;
    Mark makeMark(const HistoryMilestone& milestone, const CALayerPtr& tag, double depth);
    void slide(CALayer& layer, double year, bool animated) const;
    void revealSign(Period period, std::optional<Period> shown, bool animated);
    void showCaption(std::optional<Period> period, bool animated);
    void enlarge(Period period);
    void zoomCard(Period period, double factor, CGPoint center, double duration);

    CALayerPtr m_root;
    CGRect m_slide; ///< the whole slide in the root's coordinates
    Palette m_palette;
    Labels m_label;
    CGSize m_size;
    HistoryWindow m_window = HistoryWindow::whole();
    std::vector<Tick> m_ticks;
    std::vector<Sign> m_signs; ///< by chapter
    std::vector<Mark> m_marks;
    CALayerPtr m_caption;
    CALayerPtr m_dimmer;
    Platform::TaskHolder m_slideOn;
    Platform::TaskHolder m_enlarge;
    double m_arrival = 0; ///< when the last one ends, on the media clock
};

}
