#pragma once

#include "BrovikProbe/Sample.h"
#include "Core/MediaClock.h"

#include <QHash>
#include <QStringList>
#include <functional>
#include <vector>

/// Measures how regularly an animation or a scroll gets its frames.
///
///     FrameProbe::Recorder recorder(FrameProbe::isEnabled(arguments, environment));
///     recorder.record("scroll", timestamp, targetTimestamp, duration, rates); // for each frame
///     recorder.finishRun("scroll"); // writes the files
///
/// A program started with "-BrovikFrameProbe yes", or with BrovikFrameProbe=yes in its environment, switches it on.
namespace BrovikKit::FrameProbe {

inline constexpr const char* launchArgument = "-BrovikFrameProbe";
inline constexpr const char* environmentKey = "BrovikFrameProbe";
inline constexpr int defaultCapacity = 20000;
inline constexpr const char* rowMomentum = "row-momentum"; ///< the label for rows that roll to a stop

bool isEnabled(const QStringList& arguments, const QHash<QString, QString>& environment);

/// Writes a text under a name; throws when it cannot.
using FileWriting = std::function<void(const QString& text, const QString& fileName)>;
/// Into the user's documents, in place of an earlier file; throws `Platform::FileError`.
void writeToDocuments(const QString& text, const QString& fileName);

/// Keeps the newest samples, and costs next to nothing for each. One that is not enabled does nothing at all.
class Recorder {
public:
    explicit Recorder(bool isEnabled, int capacity = defaultCapacity, std::function<double()> now = CACurrentMediaTime,
        FileWriting write = writeToDocuments);

    void record(
        const QString& label, double timestamp, double targetTimestamp, double duration, const Rates& frameRates);
    /// What is recorded under the label from now on is another run. Writes all files.
    void finishRun(const QString& label);
    /// Writes a table for each label and a summary of all. Throws what the writing throws, and then leaves the rest.
    void flush() const;

    /// The oldest first.
    std::vector<Sample> chronologicalSamples() const;
    /// How many samples there is room for at this moment.
    int storageCapacity() const { return int(m_ring.capacity()); }

private:
    bool m_isEnabled;
    std::size_t m_capacity;
    std::function<double()> m_now;
    FileWriting m_write;
    std::vector<Sample> m_ring;
    std::size_t m_oldest = 0; ///< once the ring is full
    QHash<QString, int> m_runs;
};

}
