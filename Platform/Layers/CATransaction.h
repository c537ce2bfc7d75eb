#pragma once

#include "Layers/CAAnimation.h"

/// What is left out stays as it is outside.
struct CATransactionSettings {
    std::optional<bool> disableActions{};
    std::optional<double> animationDuration{};
    std::optional<CAMediaTimingFunction> timingFunction{}; ///< of changes that move by themselves
};

/// Changes made while one lives share its settings; they nest, and an inner one begins with the settings of the outer.
///
///     CATransaction quiet{ { .disableActions = true } };
///
/// Without one, a change of an animatable property on a shown layer moves there in 0.25 s.
class CATransaction {
public:
    explicit CATransaction(const CATransactionSettings& settings = {});
    ~CATransaction();
    CATransaction(const CATransaction&) = delete;
    CATransaction& operator=(const CATransaction&) = delete;

    static bool disableActions();
    static double animationDuration();
    static CAMediaTimingFunction timingFunction();
    /// Commits the trees of the current clock now instead of at the end of the turn.
    static void flush();

private:
    CATransactionSettings m_previous;
};
