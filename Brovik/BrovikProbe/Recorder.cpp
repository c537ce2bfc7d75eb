/*
 * Collects frame samples in a ring of fixed capacity and writes them out by label. record() fills
 * the ring and then overwrites the oldest place. finishRun() raises the label's run number and
 * calls flush(), which groups the samples in time order, writes a table for each label and the
 * summary last.
 */
#include "BrovikProbe/Recorder.h"

#include "BrovikProbe/Report.h"
#include "Core/Files.h"

#include <QSet>
#include <map>

namespace BrovikKit::FrameProbe {

namespace {

bool saysYes(const QString& text)
{
    return QStringList{"yes", "true", "1"}.contains(text.toLower());
}

/// Two labels may differ only in what a file name cannot hold. The second one gets a number.
QString freeFileName(const QString& label, QSet<QString>& taken)
{
    const QString wanted = Report::fileName(label);
    QString name = wanted;
    // Labels "a b" and "a/b" both want frame-probe-a-b.csv; the second gets frame-probe-a-b-2.csv.
    for (int number = 2; taken.contains(name); ++number)
        name = QString(wanted).insert(wanted.lastIndexOf('.'), QString("-%1").arg(number));
    taken.insert(name);
    return name;
}

}

bool isEnabled(const QStringList& arguments, const QHash<QString, QString>& environment)
{
    // When the switch is the last argument, value() finds nothing after it and gives an empty
    // text, which is not a yes.
    const qsizetype place = arguments.indexOf(launchArgument);
    return (place >= 0 && saysYes(arguments.value(place + 1))) || saysYes(environment.value(environmentKey));
}

void writeToDocuments(const QString& text, const QString& fileName)
{
    const QString folder = Platform::documentsFolder();
    Platform::makeFolder(folder);
    Platform::writeFile(folder + '/' + fileName, text.toUtf8());
}

// A capacity below 1 becomes 1, for record() divides by it.
Recorder::Recorder(bool isEnabled, int capacity, std::function<double()> now, FileWriting write)
    : m_isEnabled(isEnabled)
    , m_capacity(std::size_t(std::max(capacity, 1)))
    , m_now(std::move(now))
    , m_write(std::move(write))
{
}

void Recorder::record(
    const QString& label, double timestamp, double targetTimestamp, double duration, const Rates& frameRates)
{
    if (!m_isEnabled)
        return;
    // Read before the sample is stored, so that the time this takes does not count.
    const double arrival = m_now();
    m_ring.reserve(m_capacity); // once, so that no frame waits for memory later
    Sample sample{label, m_runs.value(label), timestamp, targetTimestamp, duration, arrival, frameRates};
    if (m_ring.size() < m_capacity) {
        m_ring.push_back(std::move(sample));
    } else {
        // With room for 3, the fourth sample takes place 0 and place 1 becomes the oldest.
        m_ring[m_oldest] = std::move(sample);
        m_oldest = (m_oldest + 1) % m_capacity;
    }
}

void Recorder::finishRun(const QString& label)
{
    if (!m_isEnabled)
        return;
    // Samples already in the ring keep their run number; later ones get the new one.
    ++m_runs[label];
    flush();
}

void Recorder::flush() const
{
    if (!m_isEnabled)
        return;
    std::map<QString, std::vector<Sample>> byLabel;
    for (Sample& sample : chronologicalSamples())
        byLabel[sample.label].push_back(std::move(sample));
    std::vector<Summary> summaries;
    QSet<QString> taken;
    for (const auto& [label, samples] : byLabel) {
        m_write(Report::csv(samples), freeFileName(label, taken));
        summaries.push_back(Statistics::summary(label, samples));
    }
    m_write(Report::summaryText(summaries), Report::summaryFileName);
}

std::vector<Sample> Recorder::chronologicalSamples() const
{
    std::vector<Sample> samples = m_ring;
    // Until the ring is full m_oldest is 0 and nothing turns. Places holding 4, 2, 3 with the
    // oldest at 1 become 2, 3, 4.
    std::ranges::rotate(samples, samples.begin() + std::ptrdiff_t(m_oldest));
    return samples;
}

}
