/*
 * Wraps the image's own pixels in a Cairo surface, so that whatever the callback draws lands in
 * the image without a copy.
 */
#include "Graphics/CairoImage.h"

#include <cairo.h>

void Platform::withCairoOn(QImage& image, const std::function<void(cairo_t*)>& draw)
{
    cairo_surface_t* const surface = cairo_image_surface_create_for_data(
        image.bits(), CAIRO_FORMAT_ARGB32, image.width(), image.height(), int(image.bytesPerLine()));
    cairo_t* const cairo = cairo_create(surface);
    draw(cairo);
    cairo_destroy(cairo);
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);
}
