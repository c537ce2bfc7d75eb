/*
 * Draws the lines in tiles, strips of rows, of which only those near sight exist. Changes to text,
 * provider or colours just mark tiles as stale; `renderStaleTiles` then asks the provider for
 * their lines and has the pictures made in the background, and `applyTile` shows them.
 * `layoutTiles` drops tiles that have gone out of reach and adds new ones, which start out stale.
 */
#include "BrovikMinimap/View.h"

#include "BrovikMinimapModel/Raster.h"
#include "Layers/CAShapeLayer.h"
#include "Layers/CATransaction.h"

namespace BrovikKit::Minimap {

void View::setLineCount(qsizetype count, qsizetype unchangedLines)
{
    const qsizetype before = std::exchange(m_lineCount, count);
    if (before == count)
        return;
    const bool samplesAlike = Plan::linesPerRow(before) == Plan::linesPerRow(count);
    // With other lines to a row, each row stands for other lines and nothing can stay. Otherwise,
    // at one line to a row and 300 unchanged lines, 300 / 128 is 2, so tiles 0 and 1 keep their
    // pictures.
    const qsizetype firstStale = samplesAlike ? minimapGeometry().tiles({unchangedLines, 1}).start : 0;
    // Tiles keep their pictures until the new ones are there: else the minimap would blink at each Return.
    for (auto& [index, tile] : m_tiles)
        tile.isStale |= index >= firstStale;
    layoutHook();
}

void View::setLines(LineProvider lines)
{
    m_lines = std::move(lines);
    invalidate();
}

void View::invalidate(std::optional<Range> lines)
{
    const BrovikMinimapGeometry geometry = minimapGeometry();
    for (auto& [index, tile] : m_tiles)
        tile.isStale |= !lines || geometry.tiles(*lines).contains(index);
    renderStaleTiles();
}

bool View::isDrawing() const
{
    return std::ranges::any_of(m_tiles, [](const auto& entry) { return entry.second.rendering.isRunning(); });
}

void View::layoutTiles(const BrovikMinimapGeometry& geometry, double pixelScale)
{
    const int width = int(std::lround(geometry.width * pixelScale));
    if (width != m_drawnWidth || pixelScale != m_drawnScale) {
        m_drawnWidth = width;
        m_drawnScale = pixelScale;
        // A request does not hold width or scale, so an old tile would pass for up to date and
        // keep a picture of the wrong size.
        keepTiles({});
    }
    const Range visible = geometry.visibleTiles();
    // One more tile to either side is ready before it scrolls into sight: with 3 and 4 visible, 2
    // to 5 are kept.
    const Range wanted = visible.isEmpty()
        ? visible
        : Range::between(visible.start - 1, visible.end() + 1).clamped(geometry.tileCount());
    keepTiles(wanted);

    for (qsizetype index = wanted.start; index < wanted.end(); ++index) {
        Tile& tile = m_tiles[index];
        if (!tile.layer) {
            tile.layer = std::make_shared<CALayer>();
            tile.layer->setFilters(ContentsFilter::nearest, ContentsFilter::nearest);
            // Right below the ticks, and so above the wash.
            m_miniature->insertBelow(tile.layer, m_ticks);
        }
    }
    renderStaleTiles();
}

void View::keepTiles(Range kept)
{
    for (const auto& [index, tile] : m_tiles) {
        // The miniature holds the layer too, so erasing the tile alone would leave its picture in
        // place.
        if (!kept.contains(index))
            tile.layer->removeFromSuperlayer();
    }
    std::erase_if(m_tiles, [kept](const auto& entry) { return !kept.contains(entry.first); });
}

/// The line provider may call back, so tiles may come and go with each one that is rendered.
void View::renderStaleTiles()
{
    // Searches from the beginning after each tile, since an iterator may not outlive a call of the
    // provider.
    const auto firstStale
        = [this] { return std::ranges::find_if(m_tiles, [](auto& entry) { return entry.second.isStale; }); };
    for (auto stale = firstStale(); stale != m_tiles.end(); stale = firstStale())
        renderTile(stale->first);
}

void View::renderTile(qsizetype index)
{
    const BrovikMinimapGeometry geometry = minimapGeometry();
    const CGRect frame = geometry.tileRect(index);
    const std::vector<qsizetype> numbers = geometry.linesOfTile(index);
    // Cleared before the provider is asked, so that an `invalidate` during the call marks the tile
    // again and is not lost.
    m_tiles.at(index).isStale = false;
    const std::uint64_t turn = m_tiles.at(index).turn = ++m_turn;
    Slice slice = m_lines ? m_lines(numbers) : Slice::empty();
    // The tile may have gone, or been asked for again, during the call; then this answer is the
    // older one. A tile made anew has turn 0, which no request gets.
    if (!m_tiles.contains(index) || m_tiles.at(index).turn != turn)
        return;

    Tile& tile = m_tiles.at(index);
    if (!m_lines) {
        tile.request.reset();
        // Without this a picture still in the making could appear after the tile has been emptied.
        tile.rendering.cancel();
        return applyTile(index, {}, frame);
    }

    const auto [red, green, blue, alpha] = m_styled->quiet;
    Request request{std::move(slice), {red, green, blue, alpha}};
    // One line for each row: a short answer is filled up with empty lines, a long one cut, so that
    // the picture fits the frame.
    request.slice.lines.resize(std::ssize(numbers));
    if (tile.request && *tile.request == request) // as all tiles below the one in which a letter was typed
        return;
    tile.request = std::make_shared<const Request>(std::move(request));
    // Works on a shared constant request and on copies of width and scale, so the background reads
    // no member of the view.
    tile.rendering = Platform::BackgroundWork(
        [request = tile.request, width = m_drawnWidth, scale = m_drawnScale] {
            const auto& [slice, ink] = *request;
            return BrovikMinimapRaster(Plan(slice.lines, slice.runs).rows, slice.colours, width, ink, scale)
                .makeImage();
        },
        [this, index, frame](const CGImage& picture) { applyTile(index, picture, frame); });
}

void View::applyTile(qsizetype index, const CGImage& picture, const CGRect& frame)
{
    const CATransaction quiet{{.disableActions = true}};
    CALayer& layer = *m_tiles.at(index).layer;
    layer.setFrame(frame);
    layer.setContents(picture);
}

}
