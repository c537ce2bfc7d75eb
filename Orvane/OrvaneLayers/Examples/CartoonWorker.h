#pragma once

#include "OrvaneLayers/Examples/CartoonParts.h"

namespace Orvane::ExampleCartoonDemo {

/// A thread, as a little figure in a hard hat: it bobs while it runs, sleeps while it waits and shakes when blocked.
class Worker {
public:
    static constexpr double stature = 1.3; ///< the figure's height, in widths
    static constexpr double footing = 3.4; ///< the height of name and pill below it, in font sizes
    static CGSize extent(double size, double font) { return {size, stature * size + footing * font}; }

    Worker(const QString& name, const CGColor& color, double size, double scale, double font);

    /// Its position is its lower left corner.
    const CALayerPtr& root() const { return m_root; }
    void apply(ExampleActorState state) const;

private:
    void addEyes(CALayer& head, const Labels& label);
    void move(ExampleActorState state) const;

    CGColor m_color;
    CALayerPtr m_root;
    StatusPill m_pill;
    CALayerPtr m_bob; ///< the figure without name and pill
    CALayerPtr m_body;
    CALayerPtr m_openEyes;
    CALayerPtr m_sleepyEyes;
    CALayerPtr m_crossedEyes;
    std::vector<CALayerPtr> m_pupils;
};

}
