/*
 * Gives the colours of a stretch of pixels, taken from a gradient's table or a picture. The
 * constructor works out the way from the canvas to the source once. `row` then hands out the
 * picture's own pixels where they fall on the canvas one to one, or else finds a place in the
 * source for each pixel and looks up its colour there. The steps pass their work on in the member
 * arrays, so `count` may not exceed `longest`.
 */
#include "Layers/Painting/Shader.h"

namespace {

// Only a shift by whole pixels passes: 3.00005 gives 3, while 3.5 rounds to 4 and fails, being
// half a pixel off.
std::optional<QPoint> wholeOffset(const QTransform& transform)
{
    // An error of this size in the scale moves a place 1000 pixels away by a tenth of a pixel.
    constexpr double tolerance = 1e-4;
    const auto near = [](double a, double b) { return std::abs(a - b) < tolerance; };
    const QPoint offset(qRound(transform.dx()), qRound(transform.dy()));
    const bool fits = transform.isAffine() && near(transform.m11(), 1) && near(transform.m22(), 1)
        && near(transform.m12(), 0) && near(transform.m21(), 0) && near(transform.dx(), offset.x())
        && near(transform.dy(), offset.y());
    return fits ? std::optional(offset) : std::nullopt;
}

}

Shader::Shader(const Paint& paint, const Placement& placement)
    : m_gradient(std::get_if<GradientPaint>(&paint))
    , m_picture(std::get_if<PicturePaint>(&paint))
{
    // Undoes the placement: with a scale of 2 and x = 10, pixel 30 goes back to 30 / 2 - 10 / 2 =
    // 10.
    const double size = 1 / placement.scale;
    const QTransform toList(size, 0, 0, size, -placement.x * size, -placement.y * size);
    // In Qt the left factor of a product is applied first.
    m_toSource = toList * (m_gradient ? m_gradient->toGradient : m_picture->toPicture);
    if (m_picture) {
        m_pixels = &m_picture->picture.pixels();
        m_tint = m_picture->tint.toQColor().rgba();
        if (!m_picture->smaller)
            m_offset = wholeOffset(m_toSource);
    }
}

std::span<const QRgb> Shader::row(int x, int y, int count)
{
    if (m_offset) {
        const QPoint from = QPoint(x, y) + *m_offset;
        // A stretch that leaves the picture even in part takes the slower way below, which clamps
        // each place to the border.
        if (from.x() >= 0 && from.x() + count <= m_pixels->width() && from.y() >= 0 && from.y() < m_pixels->height()) {
            const auto* line = reinterpret_cast<const QRgb*>(m_pixels->constScanLine(from.y())) + from.x();
            if (m_tint == 0xffffffff)
                return {line, std::size_t(count)};
            std::copy_n(line, count, m_colors.begin());
            Pixels::tint({m_colors.data(), std::size_t(count)}, m_tint);
            return {m_colors.data(), std::size_t(count)};
        }
    }
    findSpots(x, y, count);
    if (m_gradient) {
        readGradient(count);
        return {m_colors.data(), std::size_t(count)};
    }
    readPicture(*m_pixels, m_colors.data(), count);
    if (m_picture->smaller) {
        readPicture(m_picture->smaller.pixels(), m_others.data(), count);
        // `mixed` takes its share in 256ths, so 0.25 becomes 64.
        const unsigned share = std::lround(m_picture->share * 256);
        for (int i = 0; i < count; ++i)
            m_colors[i] = Pixels::mixed(m_colors[i], m_others[i], share);
    }
    if (m_tint != 0xffffffff)
        Pixels::tint({m_colors.data(), std::size_t(count)}, m_tint);
    return {m_colors.data(), std::size_t(count)};
}

/// Where the middle of each pixel lies in the source.
void Shader::findSpots(int x, int y, int count)
{
    const QTransform& t = m_toSource;
    const double middle = y + 0.5;
    // What is the same for the whole row is summed up as double; only the steps along it are
    // float.
    const float startX = t.m21() * middle + t.m31(), startY = t.m22() * middle + t.m32();
    const float stepX = t.m11(), stepY = t.m12();
    for (int i = 0; i < count; ++i) {
        const float at = float(x + i) + 0.5f;
        m_spots[i] = {startX + stepX * at, startY + stepY * at};
    }
    if (t.isAffine())
        return;
    const float start = t.m23() * middle + t.m33(), step = t.m13();
    for (int i = 0; i < count; ++i) {
        // The lower limit also keeps places beyond the horizon from changing their sign.
        const float size = 1 / std::max(start + step * (float(x + i) + 0.5f), 1e-6f); // 0 on the horizon
        m_spots[i] = {m_spots[i].x * size, m_spots[i].y * size};
    }
}

void Shader::readGradient(int count)
{
    const ColorTable& colors = *m_gradient->colors;
    const float last = colors.size() - 1;
    for (int i = 0; i < count; ++i) {
        const Spot spot = m_spots[i];
        const float at = m_gradient->isRadial ? std::sqrt(spot.x * spot.x + spot.y * spot.y) : spot.x;
        // Takes the nearest entry: of 256, the middle 0.5 gives 127.5 + 0.5 = 128. Places before
        // the start or past the end get the end colours, and clamping comes before the conversion,
        // which is undefined for a float that no int can hold.
        m_colors[i] = colors[int(std::clamp(at * last + 0.5f, 0.0f, last))];
    }
}

void Shader::readPicture(const QImage& pixels, QRgb* out, int count) const
{
    // Spots count in pixels of the full picture. In one half as wide, spot 100 lies at 50.
    const float scaleX = float(pixels.width()) / m_pixels->width(),
                scaleY = float(pixels.height()) / m_pixels->height();
    const int right = pixels.width() - 1, bottom = pixels.height() - 1;
    const auto line = [&](int y) { return reinterpret_cast<const QRgb*>(pixels.constScanLine(y)); };
    if (!m_picture->isSmooth) {
        for (int i = 0; i < count; ++i) {
            const float x = std::clamp(m_spots[i].x * scaleX, 0.0f, float(right));
            const float y = std::clamp(m_spots[i].y * scaleY, 0.0f, float(bottom));
            out[i] = line(int(y))[int(x)];
        }
        return;
    }
    for (int i = 0; i < count; ++i) {
        // The middle of a pixel lies at a half. Spot 3.5 becomes 3 and gives pixel 3 unmixed; 3.75
        // becomes 3.25 and takes 64/256 of pixel 4.
        const float x = std::clamp(m_spots[i].x * scaleX - 0.5f, 0.0f, float(right));
        const float y = std::clamp(m_spots[i].y * scaleY - 0.5f, 0.0f, float(bottom));
        const int left = x, top = y;
        const unsigned partX = (x - left) * 256, partY = (y - top) * 256;
        // On the last column the pixel is mixed with itself, so nothing is read past the row.
        const int next = std::min(left + 1, right);
        const QRgb* upper = line(top);
        const QRgb* lower = line(std::min(top + 1, bottom));
        out[i] = Pixels::mixed(
            Pixels::mixed(upper[left], upper[next], partX), Pixels::mixed(lower[left], lower[next], partX), partY);
    }
}
