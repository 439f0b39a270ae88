#include "widgets/map/native/TileOverlayView.h"

#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Net.h"

#include <QPainter>

namespace {

constexpr size_t MostRequests = 6;
constexpr int MostEnlargedLevels = 4;
constexpr int GridCells = 8; // along a tile

void paintGrid(QPainter &painter, const QRectF &place)
{
    const QColor line(222, 220, 212);
    painter.fillRect(place, QColor(243, 241, 235));
    for (int i = 0; i < GridCells; ++i) {
        const double step = std::round(place.width() * i / GridCells);
        painter.fillRect(QRectF(place.left() + step, place.top(), 1, place.height()), line);
        painter.fillRect(QRectF(place.left(), place.top() + step, place.width(), 1), line);
    }
}

} // namespace

TileOverlayView::TileOverlayView(const QString &addressPattern) : m_strPattern(addressPattern)
{
    takesTouches = false;
}

void TileOverlayView::showArea(const MapArea &area)
{
    m_area = area;
    m_shown = TileOverlay::tilesInMapRect(area.onMap(bounds()), area.scale);
    m_images.setMaxCost(std::max(m_images.maxCost(), 2 * m_shown.size())); // or the tiles would drive each other out
    QSet<QString> paths;
    for (const ImageTile &tile : std::as_const(m_shown))
        paths.insert(tile.imagePath());
    std::erase_if(m_requests, [&paths](const auto &request) { return !paths.contains(request.first); });
    m_failed.intersect(paths);
    fetchMissing();
    redraw();
}

void TileOverlayView::paint(QPainter &painter)
{
    painter.setRenderHint(QPainter::Antialiasing, false); // smooth edges would show the seams
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    for (const ImageTile &tile : std::as_const(m_shown))
        paintTile(painter, tile, m_area.inView(tile.frame()));
}

void TileOverlayView::fetchMissing()
{
    for (const ImageTile &tile : std::as_const(m_shown)) {
        if (m_strPattern.isEmpty() || m_requests.size() >= MostRequests)
            break;
        const QString path = tile.imagePath();
        if (!m_images.object(path) && !m_failed.contains(path) && !m_requests.contains(path))
            fetch(tile);
    }
    if (m_requests.empty() && !m_shown.isEmpty())
        plat::notify(onRendered);
}

void TileOverlayView::fetch(const ImageTile &tile)
{
    QString address = m_strPattern;
    address.replace("{x}", QString::number(tile.column))
        .replace("{y}", QString::number(tile.row))
        .replace("{z}", QString::number(tile.level));
    const QString path = tile.imagePath();
    const auto ends = [this, path](const plat::Reply &reply) {
        const QImage image = reply.isGood() ? plat::decoded(reply.body, {512, 512}) : QImage();
        if (image.isNull())
            m_failed.insert(path);
        else
            m_images.insert(path, new QImage(image.convertedTo(QImage::Format_ARGB32_Premultiplied)));
        redraw();
        m_calls.after(0, [this, path] {
            m_requests.erase(path);
            fetchMissing();
        });
    };
    m_requests[path] = plat::Net::start(
        {.url = QUrl(address), .headers = {{"User-Agent", "veltra"}}, .timeout = 20, .mostBytes = 4 << 20},
        {.ends = ends});
}

// Until a tile has come, its part of a coarser one stands in.
void TileOverlayView::paintTile(QPainter &painter, const ImageTile &tile, const QRectF &place)
{
    const int coarsest = std::max(0, tile.level - MostEnlargedLevels);
    for (ImageTile source = tile; source.level >= coarsest; source = source.parent()) {
        if (const QImage *image = m_images.object(source.imagePath())) {
            const double pixels = image->width() / source.frame().width();
            const QPointF corner = tile.frame().topLeft() - source.frame().topLeft();
            painter.drawImage(place, *image, {corner * pixels, tile.frame().size() * pixels});
            return;
        }
    }
    paintGrid(painter, place);
}
