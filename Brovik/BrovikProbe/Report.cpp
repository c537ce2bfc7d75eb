/*
 * Turns samples and summaries into text and leaves the writing to the caller. csv() puts a header
 * before the rows and hands row() the sample before each one, from which the interval comes.
 * summaryText() explains its terms once and then adds a section for each label. fileName() reduces
 * a label to plain characters.
 */
#include "BrovikProbe/Report.h"

#include "Core/Characters.h"

#include <QStringList>

namespace BrovikKit::FrameProbe::Report {

namespace {

QString fixed(double value, int decimals)
{
    // QString::number ignores the user's locale, so the decimal sign is a point and cannot be
    // taken for the comma between columns.
    return QString::number(value, 'f', decimals);
}

template <class Number> QString fixedOr(std::optional<Number> value, int decimals, const char* none)
{
    return value ? fixed(*value, decimals) : QString(none);
}

QString quoted(QString field)
{
    static const QString special = ",\"\r\n";
    const bool isPlain = std::ranges::none_of(field, [](QChar c) { return special.contains(c); });
    // Quotes inside the field are doubled before it is wrapped: say "hi" becomes "say ""hi""".
    return isPlain ? field : '"' + field.replace('"', "\"\"") + '"';
}

QString row(const Sample& sample, const Sample* previous)
{
    // The first sample, and the first of a new run, have no interval; their field stays empty
    // rather than 0.
    const bool follows = previous && previous->run == sample.run;
    const auto since = [&](double time) { return fixed((time - sample.timestamp) * 1000, 6); };
    // The order of the fields must match the header in csv().
    return QStringList{
        quoted(sample.label),
        QString::number(sample.run),
        fixed(sample.timestamp, 9),
        fixed(sample.targetTimestamp, 9),
        fixed(sample.duration, 9),
        fixed(sample.arrival, 9),
        follows ? fixed((sample.timestamp - previous->timestamp) * 1000, 6) : QString(),
        since(sample.targetTimestamp),
        since(sample.arrival),
        fixed(sample.frameRates.minimum, 1),
        fixed(sample.frameRates.maximum, 1),
        fixedOr(sample.frameRates.preferred, 1, ""),
    }
        .join(',');
}

QString textOf(const std::vector<Rates>& rates)
{
    QStringList texts;
    for (const Rates& rate : rates)
        texts.append(fixed(rate.minimum, 1) + " to " + fixed(rate.maximum, 1) + ", preferred "
            + fixedOr(rate.preferred, 1, "none"));
    return texts.isEmpty() ? "none" : texts.join("; ");
}

}

QString fileName(const QString& label)
{
    QString name;
    for (const QString& character : Platform::composedCharacters(QString(label).replace("\r\n", "\n"))) {
        // A character of several units, such as an emoji, becomes a blank here and so a single
        // hyphen in the name.
        const char16_t c = character.size() == 1 ? character[0].unicode() : u' ';
        // isLetterOrNumber() also accepts letters of other scripts, hence the bound of 128: an é
        // turns into a hyphen.
        const bool stays = c < 128 && (QChar(c).isLetterOrNumber() || c == '-' || c == '_');
        name += stays ? QChar(c) : QChar('-');
    }
    // Each character of the label leaves one in the name, so only an empty label ends up as
    // "unnamed".
    return "frame-probe-" + (name.isEmpty() ? "unnamed" : name) + ".csv";
}

QString csv(const std::vector<Sample>& samples)
{
    QString text = "label,run,timestamp_s,target_timestamp_s,duration_s,arrival_s,interval_ms,lead_ms,"
                   "arrival_after_timestamp_ms,rate_minimum,rate_maximum,rate_preferred\n";
    const Sample* previous = nullptr;
    for (const Sample& sample : samples) {
        text += row(sample, previous) + '\n';
        previous = &sample;
    }
    return text;
}

QString summaryText(const std::vector<Summary>& summaries)
{
    QString text = R"(BrovikKit.FrameProbe summary
interval: the timestamp of a frame less the timestamp of the frame before it in the same run, in milliseconds
median: the middle of the sorted values, the mean of the two middle ones when their count is even
p95: nearest rank, the value at place ceil(95 n / 100) of the n sorted intervals, counted from 1
lead: targetTimestamp less timestamp, in milliseconds
below 9 ms and above 12 ms: shares of the intervals, strictly below and strictly above
)";
    for (const Summary& summary : summaries) {
        const std::pair<const char*, QString> lines[]{
            {"frames", QString::number(summary.frames)},
            {"runs", QString::number(summary.runs)},
            {"intervals", QString::number(summary.intervals)},
            {"interval median ms", fixedOr(summary.medianInterval, 6, "none")},
            {"interval p95 ms", fixedOr(summary.percentile95Interval, 6, "none")},
            {"interval max ms", fixedOr(summary.maximumInterval, 6, "none")},
            {"lead median ms", fixedOr(summary.medianLead, 6, "none")},
            {"share below 9 ms", fixedOr(summary.shareFast, 6, "none")},
            {"share above 12 ms", fixedOr(summary.shareSlow, 6, "none")},
            {"preferred frame rates", textOf(summary.frameRates)},
        };
        // The label stands here as it is; quoting is done for the table only.
        text += "\n[" + summary.label + "]\n";
        for (const auto& [name, value] : lines)
            text += QString(name) + ": " + value + '\n';
    }
    return text;
}

}
