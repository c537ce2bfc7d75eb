#pragma once

#include "OrvaneExport/Films/AnimationPlan.h"

namespace Orvane {

/// Finds the smallest box on which any frame draws. The top left pixel of each frame counts as its background.
class DrawnExtent final : public AnimationFrameWriter {
public:
    void begin(const AnimationPlan& plan) override;
    void append(const AnimationFrame& frame) override;

    /// Columns from the left and rows from the top; null while nothing was drawn.
    QRect pixels() const { return m_pixels; }
    /// The same in slide points, one pixel larger all around, within the framed part. None without a framing.
    std::optional<CGRect> drawnRect() const;

private:
    std::optional<AnimationPlan> m_plan;
    QRect m_pixels;
};

/// Tells whether a film moves, and whether it ends as it began.
class FrameChangeCounter final : public AnimationFrameWriter {
public:
    void begin(const AnimationPlan&) override { *this = {}; }
    void append(const AnimationFrame& frame) override;
    void finish() override { cancel(); }
    void cancel() noexcept override { m_first = m_previous = {}; }

    qint64 frameCount() const { return m_frameCount; }
    /// Those that differ from the one before.
    qint64 changedFrames() const { return m_changedFrames; }
    bool lastDiffersFromFirst() const { return m_lastDiffersFromFirst; }

private:
    qint64 m_frameCount = 0;
    qint64 m_changedFrames = 0;
    bool m_lastDiffersFromFirst = false;
    QImage m_first;
    QImage m_previous;
};

}
