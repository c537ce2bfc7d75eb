#pragma once

#include <QImage>
#include <functional>

typedef struct _cairo cairo_t;

namespace Platform {

/// Lets Cairo draw on the pixels of a picture of 32 bits a pixel, premultiplied or opaque.
void withCairoOn(QImage& image, const std::function<void(cairo_t*)>& draw);

}
