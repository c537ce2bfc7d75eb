/*
 * Keeps one set of animation settings for the whole program: a `CATransaction` lays its own over
 * them while it lives and puts the former ones back at its end, so nested ones must end in reverse
 * order.
 */
#include "Layers/CATransaction.h"

#include "Layers/Commit/TreesOfClock.h"

using namespace Platform;

namespace {

CATransactionSettings current;

}

CATransaction::CATransaction(const CATransactionSettings& settings)
    : m_previous(current)
{
    // Only what is given replaces the outer setting; an outer duration of 1 still holds inside a
    // transaction that sets just `disableActions`.
    if (settings.disableActions)
        current.disableActions = settings.disableActions;
    if (settings.animationDuration)
        current.animationDuration = settings.animationDuration;
    if (settings.timingFunction)
        current.timingFunction = settings.timingFunction;
}

CATransaction::~CATransaction()
{
    current = m_previous;
}

bool CATransaction::disableActions()
{
    return current.disableActions.value_or(false);
}

double CATransaction::animationDuration()
{
    return current.animationDuration.value_or(0.25);
}

CAMediaTimingFunction CATransaction::timingFunction()
{
    return current.timingFunction.value_or(CAMediaTimingFunction::standard());
}

void CATransaction::flush()
{
    TreesOfClock::current()->commit();
}
