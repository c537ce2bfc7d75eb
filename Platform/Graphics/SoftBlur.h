#pragma once

#include <QImage>

namespace Platform {

/// Gaussian-like blur with `sigma` in pixels, in place, of premultiplied ARGB32 and Alpha8 pictures. Outside its edges
/// the picture counts as transparent, so leave about 3 × sigma around what should fade out whole.
void softBlur(QImage& image, double sigma);

}
