/*
 * Holds the data of an animated walk through one update of a view: the displayed source, the cast
 * and its places, the edges and the ordered steps. A step plays its cues at once and then its
 * trips one by one, and each trip ends in the cues of its arrival. Moods, values and glances build
 * up from step to step, so a jump needs stateBefore to replay what lies ahead of the target. The
 * lists are static and handed out by reference, so spans into them stay valid after the call.
 */
#include "OrvaneLayers/GraphStories/AttributeGraphScript.h"

namespace Orvane::AttributeGraphStory {

namespace {

using enum NodeCharacter::Mood;

// Indices into codeLines(), counted from 0, so a line added or moved there shifts these too. With
// -1 no line is lit.
constexpr int noLine = -1, stateLine = 1, bodyLine = 2, stackLine = 3, countLine = 4, labelLine = 5, buttonLine = 6;

// The edges serve both as drawn lines in edges() and as ways of the token in steps(), so the token
// runs along the line that is seen.
constexpr CharacterEdge reads{count, body};
// A positive curve bends upwards and a negative one downwards: 0.08 of 120 points lifts both
// control points by 9.6.
constexpr CharacterEdge countOutput{body, countText, 0.08};
constexpr CharacterEdge layout{body, stack};
constexpr CharacterEdge labelOutput{body, labelText, -0.08};
constexpr CharacterEdge draws{coreText, coreGraphics};
constexpr CharacterEdge into{coreGraphics, countLayer};
constexpr CharacterEdge link{.from = countText, .to = countLayer, .isLink = true};

constexpr auto pop = &NodeCharacter::pop;
constexpr auto shake = &NodeCharacter::shake;

// The null value keeps the words on the card; only the mood changes, and the card shakes.
constexpr Cue markDirty(Node node)
{
    return {node, dirty, nullptr, shake};
}
constexpr Cue showNewCount{countText, awake, "\"Count: 1\"", pop};
constexpr Cue remeasure{stack, working, "re-measured: x 8 to 9", pop};
constexpr Cue markForRedraw{countLayer, dirty, "new frame, redraw", shake};
constexpr Cue drawGlyphs{coreGraphics, working};
constexpr Cue finishRedraw{countLayer, happy, "redrawn in place", pop};

}

const QStringList& codeLines()
{
    // The counter line contains a parenthesis followed by a quote, which would end a raw string
    // without its own delimiter. Keep indents in fours, as the panel halves them.
    static const QStringList lines{
        "struct CounterView: View {",
        "    @State private var count = 0",
        "    var body: some View {",
        "        VStack {",
        R"code(            Text("Count: \(count)"))code",
        R"code(            Text("Static label"))code",
        R"code(            Button("Add") { count += 1 })code",
        "        }",
        "    }",
        "}",
    };
    return lines;
}

const std::array<Role, nodeCount>& roles()
{
    // The order must match Node, whose numbers index this array. A place is the centre of a card
    // with y running upwards, so 0.88 is the top row. Apart from the link, edges enter at the left
    // side of their target, which therefore stands to the right of its source.
    static constexpr std::array<Role, nodeCount> all{{
        {"count", "@State = 0", CGColor::rgb(0.55, 0.8, 1), {0.14, 0.88}},
        {"CounterView.body", "a view value", CGColor::rgb(0.78, 0.66, 1), {0.5, 0.88}},
        {"Text", "\"Count: 0\"", CGColor::rgb(0.55, 0.92, 0.7), {0.86, 0.88}},
        {"VStack layout", "no layer", CGColor::rgb(1, 0.8, 0.45), {0.86, 0.62}},
        {"Text", "\"Static label\"", CGColor::rgb(0.55, 0.92, 0.7), {0.86, 0.36}},
        {"Core Text", "lays out the line", CGColor::rgb(1, 0.7, 0.6), {0.14, 0.1}},
        {"Core Graphics", "draws the glyphs", CGColor::rgb(0.6, 0.85, 1), {0.5, 0.1}},
        {"Count layer", "a CALayer", CGColor::rgb(0.85, 0.7, 1), {0.86, 0.1}},
    }};
    return all;
}

const std::vector<CharacterEdge>& edges()
{
    static const std::vector all{reads, countOutput, layout, labelOutput, draws, into, link};
    return all;
}

const std::vector<Step>& steps()
{
    // A mood or value lasts until a later cue replaces it, so a dirty node must be given a new
    // mood explicitly: count turns dirty in the fourth step and awake again in the eighth.
    // labelText gets no mood in any step and so sleeps to the end.
    static const std::vector<Step> all{
        {noLine, {},
            {"Each node in this graph, called an attribute, maps to a fine-grained piece of the UI.",
                "Apple, WWDC 2023 session 10156. The nodes drawn here are approximate, as in Apple's own diagrams.",
                true}},
        {buttonLine, {count},
            {"SwiftUI doesn't immediately update your views. Instead, it creates a new transaction.",
                "Apple, WWDC 2025 session 306.", true},
            {{count, awake, "@State = 1", pop}}},
        {buttonLine, {count, body},
            {"Right after the setter returns, no body has run and nothing is marked. The update is only queued.",
                "Measured on macOS 27.2."},
            {{.node = count, .looksAt = body}}},
        {stateLine, {count, body},
            {"SwiftUI walks down the chain of attributes that depend on the now-outdated attribute...",
                "Apple, session 306. The timing, in the same run-loop turn, is measured. Which nodes get the flag is "
                "inferred.",
                true},
            {{count, dirty}, {.node = body, .looksAt = count}}, {{reads, 0.7, {markDirty(body)}}}},
        {stateLine, {body, countText},
            {"...marking each one as outdated by setting a flag.",
                "Apple, session 306. Which nodes get the flag is inferred.", true},
            {}, {{countOutput, 0.5, {markDirty(countText)}}}},
        {stateLine, {body, countText},
            {"No additional work happens just yet.", "Apple, session 306. That nothing has run yet is measured.",
                true}},
        {bodyLine, {body},
            {"SwiftUI must update all the dependencies of this information to decide what to draw.",
                "Apple, session 306. That body runs once is measured.", true},
            {{body, working}}},
        {countLine, {body},
            {"It runs again, producing a brand new Text struct value with an updated string.",
                "Apple, session 306. Measured.", true},
            {{body, happy, nullptr, pop}, {count, awake}}},
        {countLine, {body, countText},
            {"That value goes to the Text's attribute, which now holds the new string.",
                "Measured on macOS 27.2: body ran once and the text changed."},
            {}, {{countOutput, 0.7, {showNewCount}}}},
        {labelLine, {countText, labelText},
            {"The static label's value is equal to the old one, so nothing below it runs again: it is not measured and "
             "not redrawn.",
                "The outcome is measured. The comparison itself was not observed: inferred."},
            {{.node = labelText, .value = "same value, skipped"}, {body, awake}}, {{labelOutput, 0.5}}},
        {stackLine, {body, stack},
            {"The VStack has no layer. Its layout step runs again, measures only the changed text, finds it 2 points "
             "narrower and re-centres it.",
                "Measured on macOS 27.2."},
            {}, {{layout, 0.7, {remeasure}}}},
        {noLine, {stack, countLayer},
            {"A display list gathers what draws. No layer is created or removed: the Count layer gets a new frame and "
             "is marked to redraw. The static label's layer is left alone.",
                "The layers: measured on macOS 27.2. What the display list holds: measured too. When it is built was "
                "not observed here."},
            {{stack, awake}}, {{link, 0.7, {markForRedraw}}}},
        {noLine, {countLayer},
            {"In the same turn Core Animation commits, and only the Count layer draws.",
                "Measured on macOS 27.2, on the main thread."},
            {{countLayer, working}}},
        {noLine, {countLayer, coreText}, {"Core Text lays out the line.", "Measured: CTLineDraw, on the main thread."},
            {{coreText, working}}},
        {noLine, {coreText, coreGraphics, countLayer},
            {"Core Graphics draws the glyphs.", "Measured: CGContextShowGlyphsWithAdvances, on the main thread."}, {},
            {{draws, 0.45, {{coreText, happy}, drawGlyphs}}, {into, 0.45, {{coreGraphics, happy}, finishRedraw}}}},
        {noLine, {},
            {"The render server composites the app's layers with the other processes' layers into the frame.",
                "Apple, Xcode documentation. What crosses the process boundary was not observed."},
            {{count, awake}, {body, awake}, {countText, awake}, {stack, awake}, {coreText, awake},
                {coreGraphics, awake}, {countLayer, happy, "to the render server"}}},
    };
    return all;
}

// Folds the earlier cues into one. For step 4, counted from 0, count comes out dirty, with the
// value "@State = 1" and its look on body, each set by a different step.
Cue stateBefore(int step, Node node)
{
    // Before its first cue a node sleeps, shows its first value and looks at itself, which centres
    // the pupils.
    Cue state{.node = node, .mood = asleep, .value = roles()[node].firstValue, .looksAt = node};
    const auto follow = [&](const std::vector<Cue>& cues) {
        for (const Cue& cue : cues) {
            if (cue.node != node)
                continue;
            // An unset mood or look and a null value mean no change. The gesture is not copied, or
            // it would play again at every jump.
            state.mood = cue.mood ? cue.mood : state.mood;
            state.value = cue.value ? cue.value : state.value;
            state.looksAt = cue.looksAt ? cue.looksAt : state.looksAt;
        }
    };
    // first() requires that step is not above the number of steps; go clamps it before calling.
    for (const Step& earlier : std::span(steps()).first(step)) {
        // Cues come before arrivals, as on the stage, so that the last one to name a field wins.
        follow(earlier.cues);
        for (const Trip& trip : earlier.trips)
            follow(trip.arrival);
    }
    return state;
}

}
