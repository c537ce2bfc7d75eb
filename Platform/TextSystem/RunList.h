#pragma once

#include "Core/Characters.h"

#include <algorithm>
#include <span>
#include <vector>

namespace Platform {

/// Stretches of a text, one behind the other, each with a height and a value. None knows its offset, so a change costs
/// the same anywhere; finding one among a million takes a fraction of a microsecond. No run is empty.
template <class Value> class RunList {
    struct Block;

public:
    struct Run {
        qsizetype length = 0;
        double height = 0;
        [[no_unique_address]] Value value{};
    };

    /// Runs that are to go into a list. They are gathered in blocks at once: copying a million takes longer than
    /// finding them.
    class Runs {
    public:
        void append(Run run) { appendTo(m_blocks, std::move(run), blockSize); }

        /// Null while there is none.
        const Run* last() const { return m_blocks.empty() ? nullptr : &m_blocks.back().runs.back(); }
        void lengthenLast(qsizetype length)
        {
            m_blocks.back().runs.back().length += length;
            m_blocks.back().sums.length += length;
        }

    private:
        friend RunList;
        std::vector<Block> m_blocks;
    };

    /// A run and where it stands, or the end of the list. It holds until runs are replaced.
    class Place {
    public:
        qsizetype start = 0;
        double top = 0;
        qsizetype number = 0; ///< of the runs before it

        /// False at the end of the list.
        explicit operator bool() const { return m_block < m_list->m_blocks.size(); }
        const Run* operator->() const { return &m_list->m_blocks[m_block].runs[m_index]; }
        qsizetype end() const { return start + (*this)->length; }
        double bottom() const { return top + (*this)->height; }
        TextRange range() const { return {start, (*this)->length}; }

        Place& operator++()
        {
            start = end();
            top = bottom();
            ++number;
            if (++m_index == m_list->m_blocks[m_block].runs.size()) {
                ++m_block;
                m_index = 0;
            }
            return *this;
        }

    private:
        friend RunList;
        const RunList* m_list = nullptr;
        std::size_t m_block = 0;
        std::size_t m_index = 0;
    };

    qsizetype length() const { return m_total.length; }
    double height() const { return m_total.height; }
    qsizetype count() const { return m_total.count; }

    /// The run that holds `offset`; the end of the list from `length` on.
    Place at(qsizetype offset) const
    {
        return first([offset](const Sums& end) { return end.length > offset; });
    }
    /// The first run whose bottom lies below `y`.
    Place atHeight(double y) const
    {
        return first([y](const Sums& end) { return end.height > y; });
    }

    /// Puts `runs` in the place of those in `range`, whose ends are ends of runs.
    void replace(TextRange range, Runs runs)
    {
        std::vector<Block>& blocks = runs.m_blocks;
        if (m_blocks.empty())
            return replaceBlocks(0, 0, std::move(blocks));
        const auto [firstBlock, firstIndex] = gapAt(range.start);
        const auto [lastBlock, lastIndex] = gapAt(range.end());
        const Span before = Span(m_blocks[firstBlock].runs).first(firstIndex);
        const Span behind = Span(m_blocks[lastBlock].runs).subspan(lastIndex);
        if (blocks.size() <= 1) {
            blocks = evenBlocks({before, blocks.empty() ? Span() : blocks.front().runs, behind});
        } else {
            std::ranges::move(evenBlocks({before}), std::inserter(blocks, blocks.begin()));
            std::ranges::move(evenBlocks({behind}), std::back_inserter(blocks));
        }
        replaceBlocks(firstBlock, lastBlock + 1, std::move(blocks));
    }

    /// Changes a run where it stands: places before it, and its own, still hold.
    void change(const Place& place, double height, Value value)
    {
        Block& block = m_blocks[place.m_block];
        Run& run = block.runs[place.m_index];
        if (const double growth = height - run.height; growth != 0) {
            block.sums.height += growth;
            m_total.height += growth;
            forgetEndsFrom(place.m_block);
        }
        run = {run.length, height, std::move(value)};
    }

private:
    using Span = std::span<const Run>;
    static constexpr std::size_t blockSize = 256;

    struct Sums {
        qsizetype length = 0;
        double height = 0;
        qsizetype count = 0;

        Sums operator+(const Sums& other) const
        {
            return {length + other.length, height + other.height, count + other.count};
        }
        Sums operator-() const { return {-length, -height, -count}; }
    };
    struct Block {
        std::vector<Run> runs;
        Sums sums;
    };

    /// The first run whose end satisfies `reaches`.
    Place first(auto reaches) const
    {
        while (m_ends.size() < m_blocks.size() && (m_ends.empty() || !reaches(m_ends.back())))
            m_ends.push_back(sumsBefore(m_ends.size()) + m_blocks[m_ends.size()].sums);
        Place place;
        place.m_list = this;
        place.m_block = std::ranges::partition_point(m_ends, std::not_fn(reaches)) - m_ends.begin();
        const Sums before = sumsBefore(place.m_block);
        place.start = before.length;
        place.top = before.height;
        place.number = before.count;
        while (place && !reaches(Sums{place.end(), place.bottom()}))
            ++place;
        return place;
    }

    Sums sumsBefore(std::size_t block) const { return block > 0 ? m_ends[block - 1] : Sums{}; }
    void forgetEndsFrom(std::size_t block) { m_ends.resize(std::min(m_ends.size(), block)); }

    /// The block, and the index in it, of the gap between two runs.
    std::pair<std::size_t, std::size_t> gapAt(qsizetype offset) const
    {
        if (const Place place = at(offset))
            return {place.m_block, place.m_index};
        return {m_blocks.size() - 1, m_blocks.back().runs.size()};
    }

    static void appendTo(std::vector<Block>& blocks, Run run, std::size_t runsInBlock)
    {
        if (blocks.empty() || blocks.back().runs.size() == runsInBlock)
            blocks.emplace_back().runs.reserve(runsInBlock);
        blocks.back().sums = blocks.back().sums + Sums{run.length, run.height, 1};
        blocks.back().runs.push_back(std::move(run));
    }

    /// One block, until it is twice as full as it should be.
    static std::vector<Block> evenBlocks(std::initializer_list<Span> parts)
    {
        std::size_t count = 0;
        for (const Span part : parts)
            count += part.size();
        const std::size_t blockCount = std::max<std::size_t>(count / blockSize, 1);
        std::vector<Block> blocks;
        for (const Span part : parts) {
            for (const Run& run : part)
                appendTo(blocks, run, (count + blockCount - 1) / blockCount);
        }
        return blocks;
    }

    void replaceBlocks(std::size_t from, std::size_t to, std::vector<Block> blocks)
    {
        for (std::size_t i = from; i < to; ++i)
            m_total = m_total + -m_blocks[i].sums;
        for (const Block& block : blocks)
            m_total = m_total + block.sums;
        forgetEndsFrom(from);
        if (blocks.size() == to - from) {
            std::ranges::move(blocks, m_blocks.begin() + from);
        } else {
            const auto gap = m_blocks.erase(m_blocks.begin() + from, m_blocks.begin() + to);
            m_blocks.insert(gap, std::move_iterator(blocks.begin()), std::move_iterator(blocks.end()));
        }
    }

    std::vector<Block> m_blocks;
    Sums m_total;
    mutable std::vector<Sums> m_ends; ///< of the first blocks: added up again as far as somebody asks
};

}
