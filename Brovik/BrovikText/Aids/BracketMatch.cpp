/*
 * Finds the partner of the bracket at the caret, and draws a box around both. One search serves
 * plain strings and the storage of a view alike. The aid keeps no result: it searches anew
 * whenever it draws or is asked, so after a change of colour or of the inert places a redraw is
 * all it needs.
 */
#include "BrovikText/Aids/BracketMatch.h"

namespace BrovikKit::Text {

using Platform::TextRange;

namespace {

constexpr QStringView openings = u"([{";
constexpr QStringView closings = u")]}";

// Both strings must list the kinds in the same order, since the index in one is used in the other:
// "[" and "]" are both at 1.
std::optional<QChar> counterpart(QChar bracket, QStringView among, QStringView others)
{
    const qsizetype index = among.indexOf(bracket);
    return index < 0 ? std::nullopt : std::optional(others[index]);
}

/// `text` is a string or a storage.
std::optional<BracketMatch> findIn(const auto& text, qsizetype caret, const BracketMatch::IsInert& isInert)
{
    const auto counts = [&](qsizetype location) { return !isInert || !isInert(location); };
    const auto isBracket = [&](qsizetype location) {
        // The range is tested first, because caret - 1 may be -1 and the caret may stand behind
        // the last unit.
        return location >= 0 && location < text.length()
            && (openings.contains(text.at(location)) || closings.contains(text.at(location))) && counts(location);
    };
    // Between "(" and ")" the opening one is taken, as it stands before the caret.
    const qsizetype from = isBracket(caret - 1) ? caret - 1 : caret;
    if (caret > text.length() || !isBracket(from))
        return {};

    const QChar own = text.at(from);
    const auto closing = BracketMatch::closingFor(own);
    const QChar partner = closing ? *closing : *BracketMatch::openingFor(own);
    // Forward the search may go to the last unit, backward to the first. With 10 units and a
    // bracket at 3, that is 6 steps or 3.
    const qsizetype reach = std::min(closing ? text.length() - 1 - from : from, BracketMatch::searchLimit);
    // Brackets of the same kind are counted. From 0 in "(a(b))" the depth is 1 at 2, 0 at 4 and -1
    // at 5, which is the partner. Other kinds are passed over, so in "([)" 0 and 2 are a pair.
    for (qsizetype distance = 1, depth = 0; distance <= reach; ++distance) {
        const qsizetype location = closing ? from + distance : from - distance;
        const QChar unit = text.at(location);
        if ((unit != own && unit != partner) || !counts(location))
            continue;
        depth += unit == own ? 1 : -1;
        // A search backward meets the opening bracket last, hence the smaller and the larger
        // location.
        if (depth < 0)
            return BracketMatch{std::min(from, location), std::max(from, location)};
    }
    return {};
}

class BrovikBracketMatchView final : public Platform::TextAid {
public:
    using TextAid::TextAid;

    Color color = CGColor::black();
    BracketMatch::IsInert isInert;

    std::optional<BracketMatch> currentMatch() const
    {
        return view().selection().isEmpty() ? findIn(view().storage(), view().caret(), isInert) : std::nullopt;
    }

    void draw(CGContext& context, const CGRect& rect) override
    {
        const auto match = currentMatch();
        if (!match)
            return;
        context.setAntialias(false);
        context.setStroke(color.in(view().palette()));
        context.setLine({.width = 1});
        Platform::LayoutManager& layout = view().layoutManager();
        for (const qsizetype location : {match->open, match->close}) {
            // Boxes are asked for only where a bracket lies in the part to be drawn. Half a unit
            // inward, a stroke of width 1 stays inside its box.
            for (const CGRect& box : layout.boxes(TextRange{location, 1}.intersected(layout.rangeIn(rect))))
                context.stroke(box.inset(0.5));
        }
    }
};

}

std::optional<QChar> BracketMatch::closingFor(QChar opening)
{
    return counterpart(opening, openings, closings);
}

std::optional<QChar> BracketMatch::openingFor(QChar closing)
{
    return counterpart(closing, closings, openings);
}

std::optional<BracketMatch> BracketMatch::find(QStringView text, qsizetype caret, const IsInert& isInert)
{
    return findIn(text, caret, isInert);
}

bool BracketMatch::rangesContain(std::span<const TextRange> ranges, qsizetype location)
{
    // The first range that ends behind the location is the only one that can hold it. With 2 to 5
    // and 8 to 10, location 5 leads to the second, which does not contain it.
    const auto found = std::ranges::upper_bound(ranges, location, {}, &TextRange::end);
    return found != ranges.end() && found->contains(location);
}

}

namespace BrovikKit::Native::TextView {

using Text::BrovikBracketMatchView;

void showBracketMatch(Platform::TextView& view, const std::optional<Color>& color, Text::BracketMatch::IsInert isInert)
{
    if (!color)
        return view.removeAid(view.aid<BrovikBracketMatchView>());
    auto& boxes = view.requireAid<BrovikBracketMatchView>();
    boxes.color = *color;
    // Replaced on each call: without a new function, all brackets count again.
    boxes.isInert = std::move(isInert);
    view.redraw();
}

void refreshBracketMatch(Platform::TextView& view)
{
    if (view.aid<BrovikBracketMatchView>())
        view.redraw();
}

std::optional<Text::BracketMatch> bracketMatch(const Platform::TextView& view)
{
    const auto* const boxes = view.aid<BrovikBracketMatchView>();
    return boxes ? boxes->currentMatch() : std::nullopt;
}

}
