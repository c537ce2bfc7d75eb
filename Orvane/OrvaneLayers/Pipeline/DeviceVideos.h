#pragma once

#include "OrvaneLayers/Demonstration.h"
#include "OrvaneModel/Demo.h"

/// Clips from the pictures folder as silent loops, one a step, each with a sentence below it.
namespace Orvane::DeviceVideos {

/// Two dots on a Mac, of which one stands still; then the same on an iPad.
DemoLayer makeColdOpen(const DemoContext& context);
/// An iPad whose main thread is blocked, and then SwiftUI's own.
DemoLayer makeDevices(const DemoContext& context);
/// SwiftUI's own thread is stopped, in three apps.
DemoLayer makeThreadStopped(const DemoContext& context);
/// An app's window over the whole slide. Its sentence shows only on a page, or when the clip is missing.
DemoLayer makeAppVideo(const DemoContext& context, AppVideo video);

}
