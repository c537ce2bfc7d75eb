#pragma once

#include "OrvaneModel/History/Framework.h"

/// The drawing frameworks that SwiftUI was seen to call.
namespace Orvane::SwiftUICalls {

struct Row {
    Framework framework;
    QString role; // what SwiftUI uses it for
    bool operator==(const Row&) const = default;
};

const std::vector<Row>& rows();
inline constexpr char measuredOn[] = "macOS 27.2, 6 November 2026";
inline constexpr char alsoCalled[] = "Also AppKit and Apple's private renderer. Not only these.";

}
