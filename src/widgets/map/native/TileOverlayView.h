#pragma once

#include "platform/core/Calls.h"
#include "platform/view/View.h"
#include "widgets/map/native/MapArea.h"
#include "widgets/map/native/TileOverlay.h"

#include <QCache>
#include <QImage>
#include <QSet>

#include <map>

// The ground of a map: tiles that it fetches in the background, and a grid where one is missing.
class TileOverlayView : public plat::View
{
public:
    explicit TileOverlayView(const QString &addressPattern); // with {x}, {y} and {z}; "": the grid alone

    void showArea(const MapArea &area);
    void retry() { m_failed.clear(); } // the next area asks for the failed tiles again
    std::function<void()> onRendered;  // whenever no tile that shows is awaited any more

    void paint(QPainter &painter) override;

private:
    void fetchMissing();
    void fetch(const ImageTile &tile);
    void paintTile(QPainter &painter, const ImageTile &tile, const QRectF &place);

    QString m_strPattern;
    MapArea m_area;
    QList<ImageTile> m_shown;
    QCache<QString, QImage> m_images{200}; // the key is the tile's imagePath(), as in the next two
    std::map<QString, std::shared_ptr<void>> m_requests;
    QSet<QString> m_failed; // asked for again after a retry(), or once they have left the screen
    plat::Calls m_calls;
};
