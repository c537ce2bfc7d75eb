/*
 * Checks how lists of diagnostics are sorted, carried through edits, searched by place and stepped
 * through. The expected lists are in sorted order, by start first, and an edit is written as its
 * start, the length removed and the length added.
 */
#include "BrovikEditorModel/Diagnostic.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Text;
using enum Diagnostic::Severity;
using List = Diagnostic::List;

TEST(Diagnostic, sortsByPlaceSeverityLengthAndMessage)
{
    // Severity goes before length: at 2 the error of length 8 precedes the warning of length 1.
    const List sorted{
        {{1, 9}, information}, {{2, 8}, error}, {{2, 1}, warning, "z"}, {{2, 2}, warning, "a"}, {{2, 2}, warning, "b"}};
    EXPECT_EQ(Diagnostic::sorted({sorted.rbegin(), sorted.rend()}), sorted);
}

TEST(Diagnostic, survivesEditsThatLeaveItWhole)
{
    // Three units inserted at 10 push {10, 5} to 13 but fall inside {8, 4}, which is dropped.
    EXPECT_EQ(Diagnostic::adjusted({{{10, 5}}, {{5, 5}}, {{8, 4}}, {{10, 0}}}, {10, 0, 3}),
        (List{{{13, 5}}, {{5, 5}}, {{13, 0}}}));
    EXPECT_EQ(Diagnostic::adjusted({{{12, 0}}, {{10, 0}}, {{15, 0}}}, {10, 5, 0}), (List{{{10, 0}}, {{10, 0}}}));
}

TEST(Diagnostic, isFoundByPlaceAndByStepping)
{
    const List list{{{5, 1}, error}, {{12, 3}, warning}, {{20, 0}, error}};
    EXPECT_EQ(Diagnostic::atLocation(15, list), list[1]);
    EXPECT_FALSE(Diagnostic::atLocation(16, list));
    EXPECT_EQ(Diagnostic::indexOfRange({20, 0}, list), 2);

    // Stepping on from 20, the last start, wraps to index 0 and says so; the rotors below give
    // nothing at the end instead.
    const std::tuple<int, bool, int, bool> steps[]{
        {5, true, 1, false}, {20, true, 0, true}, {20, false, 1, false}, {5, false, 2, true}};
    for (const auto& [location, forward, index, wrapped] : steps) {
        const auto found = Diagnostic::step(location, forward, list).value();
        EXPECT_EQ(std::pair(int(found.index), found.wrapped), std::pair(index, wrapped)) << location;
    }
    EXPECT_FALSE(Diagnostic::step(0, true, {}));

    EXPECT_EQ(step(Diagnostic::Rotor::errors, 0, true, list), 2);
    EXPECT_FALSE(step(Diagnostic::Rotor::errors, 2, true, list));
    EXPECT_EQ(step(Diagnostic::Rotor::warnings, {}, false, list), 1);
    EXPECT_EQ(step(Diagnostic::Rotor::problems, 2, false, list), 1);
}

TEST(Diagnostic, findsTheWorstOfEachRange)
{
    // The empty error at 4 counts for the range that ends there, while the warning over 2 to 8
    // does not reach the range that begins at 8.
    EXPECT_EQ(Diagnostic::worstSeverities({{{4, 0}, error}, {{2, 6}, warning}}, {{0, 4}, {5, 4}, {8, 2}}),
        (std::map<qsizetype, Diagnostic::Severity>{{0, error}, {1, warning}}));
}
