/*
 * Has libqrencode encode the text and unpacks its flat array, row after row, into rows of
 * booleans.
 */
#include "Graphics/QRCode.h"

#include <qrencode.h>

namespace Platform {

QRModules qrModules(const QString& text, QRLevel level)
{
    // Indexed by `QRLevel`, so both have to keep the same order.
    constexpr QRecLevel levels[]{QR_ECLEVEL_L, QR_ECLEVEL_M, QR_ECLEVEL_Q, QR_ECLEVEL_H};
    constexpr int smallestThatFits = 0;
    const QByteArray bytes = text.toUtf8();
    const std::unique_ptr<QRcode, decltype(&QRcode_free)> code(
        QRcode_encodeData(int(bytes.size()), reinterpret_cast<const unsigned char*>(bytes.constData()),
            smallestThatFits, levels[int(level)]),
        QRcode_free);
    if (!code)
        return {};
    const int side = code->width;
    QRModules rows(side, std::vector<bool>(side));
    // Only the lowest bit tells dark from light.
    for (int i = 0; i < side * side; ++i)
        rows[i / side][i % side] = code->data[i] & 1;
    return rows;
}

}
