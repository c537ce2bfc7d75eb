#include "Graphics/TextGlyphs.h"

#include <QGlyphRun>
#include <QHash>
#include <QPainter>
#include <QRawFont>
#include <QThreadStorage>

namespace Platform {

namespace {

/// The fonts that one thread paints with. Opening a file is slow, and another size of an open font is almost free.
class RawFonts {
public:
    const QRawFont& get(const FontFace& face, double size)
    {
        constexpr int enough = 100; // sizes follow the window's while somebody drags its edge
        if (m_sized.size() > enough)
            m_sized.clear();
        QRawFont& font = m_sized[{&face, size}];
        if (!font.isValid()) {
            QRawFont& opened = m_opened[&face];
            if (!opened.isValid())
                opened.loadFromData(face.data(), size, QFont::PreferNoHinting);
            font = opened;
            font.setPixelSize(size);
        }
        return font;
    }

private:
    QHash<const FontFace*, QRawFont> m_opened;
    QHash<std::pair<const FontFace*, double>, QRawFont> m_sized;
};

/// Painters without antialiasing fill the outline: pixels of one colour only.
void drawOutlines(QPainter& painter, const QGlyphRun& run, CGPoint origin)
{
    QPainterPath outline;
    outline.setFillRule(Qt::WindingFill);
    const QList<quint32> numbers = run.glyphIndexes();
    const QList<QPointF> positions = run.positions();
    for (qsizetype i = 0; i < numbers.size(); ++i)
        outline.addPath(run.rawFont().pathForGlyph(numbers[i]).translated(origin + positions[i]));
    painter.fillPath(outline, painter.pen().color());
}

RawFonts& rawFonts()
{
    // Threads drop what they store in the opposite order: Qt's own font data, made here first, has to outlive ours.
    static QThreadStorage<RawFonts> fonts = [] {
        RawFonts().get(faceNamed({}), 12);
        return QThreadStorage<RawFonts>();
    }();
    return fonts.localData();
}

}

void drawText(QPainter& painter, const TextLayout& text, CGPoint origin)
{
    const TextLayout::Glyphs& all = text.glyphs();
    const bool smooth = painter.renderHints() & (QPainter::TextAntialiasing | QPainter::Antialiasing);
    const QPen pen = painter.pen();
    for (const TextBar& bar : all.backgrounds())
        painter.fillRect(bar.rect.offset(origin.x, origin.y), bar.color.toQColor());
    for (const GlyphRun& run : all.runs()) {
        QList<quint32> numbers;
        QList<QPointF> positions;
        all.forEachGlyph(run, [&](quint32 number, CGPoint place) {
            numbers.push_back(number);
            positions.push_back(place);
        });
        QGlyphRun line;
        line.setRawFont(rawFonts().get(run.face, run.style.font.size));
        line.setGlyphIndexes(numbers);
        line.setPositions(positions);
        painter.setPen(run.style.color.toQColor());
        if (smooth)
            painter.drawGlyphRun(origin + run.origin(), line);
        else
            drawOutlines(painter, line, origin + run.origin());
    }
    for (const TextBar& bar : all.strokes())
        painter.fillRect(bar.rect.offset(origin.x, origin.y), bar.color.toQColor());
    painter.setPen(pen);
}

}
