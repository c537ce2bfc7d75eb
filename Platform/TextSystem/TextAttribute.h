#pragma once

#include "TextSystem/RunList.h"

#include <optional>

namespace Platform {

/// What each character of a text has of one attribute, if anything. Ranges are cut to the text.
template <class Value> class TextAttribute {
public:
    std::optional<Value> at(qsizetype offset) const
    {
        const auto place = m_runs.at(offset);
        return place && offset >= 0 ? m_table[place->value] : std::nullopt;
    }

    /// Calls with the value, or none, and the range of each longest run within `range`.
    void forEach(TextRange range, const auto& call) const
    {
        range = range.clamped(m_runs.length());
        for (auto place = m_runs.at(range.start); range.length > 0 && place && place.start < range.end(); ++place)
            call(m_table[place->value], place.range().intersected(range));
    }

    void set(TextRange range, const std::optional<Value>& value)
    {
        range = range.clamped(m_runs.length());
        if (range.length > 0)
            put(range, range.length, numberOf(value));
    }

    /// Gives the whole text `base`, then each run its value. Runs that are in order cost one pass.
    /// A run is a struct of a range and a value.
    template <class Run> void assign(const std::optional<Value>& base, std::span<const Run> runs)
    {
        const qsizetype length = m_runs.length();
        m_table = {std::nullopt};
        const Number plain = numberOf(base);
        Stretches stretches;
        qsizetype end = 0;
        for (; !runs.empty() && runs.front().range.start >= end; runs = runs.subspan(1)) {
            const auto& [wanted, value] = runs.front();
            const TextRange range = wanted.clamped(length);
            append(stretches, range.start - end, plain);
            append(stretches, range.length, numberOf(value));
            end = range.end();
        }
        append(stretches, length - end, plain);
        m_runs.replace({0, length}, std::move(stretches));
        for (const auto& [range, value] : runs)
            set(range, value);
    }

    /// Follows an edit. The new characters take the value before them, or at the start that of the first one.
    void replace(TextRange range, qsizetype newLength)
    {
        const auto before = m_runs.at(range.start - 1);
        put(range, newLength, before ? before->value : 0);
    }

private:
    using Number = std::uint32_t; ///< of a value in the table
    using Stretches = RunList<Number>::Runs;

    Number numberOf(const std::optional<Value>& value)
    {
        const auto number = Number(std::ranges::find(m_table, value) - m_table.begin());
        if (number == m_table.size())
            m_table.push_back(value);
        return number;
    }

    static void append(Stretches& stretches, qsizetype length, Number number)
    {
        if (stretches.last() && stretches.last()->value == number)
            stretches.lengthenLast(length);
        else if (length > 0)
            stretches.append({.length = length, .value = number});
    }

    /// Takes the neighbours along, so that equal values stay one run.
    void put(TextRange range, qsizetype newLength, Number number)
    {
        const auto before = m_runs.at(range.start - 1);
        const auto behind = m_runs.at(range.end());
        Stretches stretches;
        if (before)
            append(stretches, range.start - before.start, before->value);
        append(stretches, newLength, number);
        if (behind)
            append(stretches, behind.end() - range.end(), behind->value);
        m_runs.replace(TextRange::between(before.start, behind ? behind.end() : range.end()), std::move(stretches));
    }

    RunList<Number> m_runs;
    std::vector<std::optional<Value>> m_table{std::nullopt};
};

}
