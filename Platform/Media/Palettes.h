#pragma once

#include <QImage>

namespace Platform {

/// An opaque picture of 32 bits a pixel in the 256 colours or fewer that suit it best (`Format_Indexed8`), undithered.
QImage withOwnPalette(const QImage& picture);

}
