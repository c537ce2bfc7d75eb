#pragma once

#include "Graphics/CGImage.h"

/// `picture` at half its size, for drawing it strongly reduced. Its pixels are made when they are first seen, and kept
/// while the picture is in use. None for a picture that has no half.
CGImage halved(const CGImage& picture);
