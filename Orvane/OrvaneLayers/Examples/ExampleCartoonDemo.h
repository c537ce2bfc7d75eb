#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Who works and who waits while a view fades: the threads of the app and of the render server, beat by beat.
namespace Orvane::ExampleCartoonDemo {

DemoLayer makeDemo(const DemoContext& context, ExampleStack stack);

}
