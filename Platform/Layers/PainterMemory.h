#pragma once

namespace Platform {

/// The painter keeps pictures from frame to frame, and cannot know when they will never show again. Once all that was
/// on screen has been replaced, this lets go of most of them. No frame looks different for it.
void forgetOldPictures();

}
