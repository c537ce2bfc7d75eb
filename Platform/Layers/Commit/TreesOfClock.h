#pragma once

#include "Core/MediaClock.h"

#include <memory>
#include <vector>

namespace Platform {

class LayerTree;

/// The trees that go by one clock. They are committed together and with one time stamp, so that what was started in one
/// turn stays together in all of them.
class TreesOfClock : public std::enable_shared_from_this<TreesOfClock> {
public:
    /// Those of the clock that counts at this moment.
    static std::shared_ptr<TreesOfClock> current();

    explicit TreesOfClock(std::shared_ptr<MediaClock> clock);
    ~TreesOfClock();
    TreesOfClock(const TreesOfClock&) = delete;
    TreesOfClock& operator=(const TreesOfClock&) = delete;

    double now() const { return m_clock->now(); }
    void commit();

    std::vector<LayerTree*> trees;

private:
    std::shared_ptr<MediaClock> m_clock;
    MediaClock::CallId m_turnEnd;
};

}
