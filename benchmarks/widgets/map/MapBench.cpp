/*
 * Compares a frame of a dragged map that has 1,000 markers with painting the same tiles and pins
 * by QPainter. A local server answers the tile requests with one green image, so no outside
 * service is involved. The order of the setup matters: the tile address is set before the map
 * exists, and tiles are fetched in the settling rounds, before the timing.
 */
#include "Row.h"

#include "platform/core/Clock.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "support/Bench.h"
#include "support/TestServer.h"
#include "widgets/map/native/VxMapView.h"

#include <QApplication>
#include <QPainter>
#include <QWidget>

namespace {

constexpr int PinCount = 1000;

double draggedMap()
{
    plat::Bench bench;
    TestServer server;
    QImage tile(256, 256, QImage::Format_ARGB32_Premultiplied);
    tile.fill(Qt::darkGreen);
    server.on("/*", TestServer::Reply(plat::png(tile), "image/png"));
    plat::Bundle::setProperty("map.standard.tiles", server.url("/{z}/{x}/{y}"));
    plat::Screen::open();
    const QSizeF size = bench.screen().bounds().size();
    for (QWidget *window : QApplication::topLevelWidgets())
        window->resize(size.toSize());
    QApplication::processEvents(); // from now on the window is painted

    // 25 pins per row and 40 rows: pin 26 stands at (34, 59), the last one at (356, 781).
    const auto spot = [](int pin) { return QPointF(20 + pin % 25 * 14, 40 + pin / 25 * 19); };
    const double scale = Mercator::zoomScale(12);
    const QPointF middle = Mercator::mapPoint({37.5, 127});
    QList<VxMarker> markers;
    // The screen offset from the centre is divided by the zoom scale to get map units, so a marker
    // shows up at its spot().
    for (int pin = 0; pin < PinCount; ++pin)
        markers.append({Mercator::coordinate(middle + (spot(pin) - bench.screen().bounds().center()) / scale)});
    auto *map = bench.screen().add<VxMapView>(0, QString());
    map->setFrame(bench.screen().bounds());
    map->setMarkers(markers);
    map->showRegion({37.5, 127}, 12);
    for (int round = 0; round < 4; ++round) { // a few tiles are fetched at a time
        bench.step(1);
        bench.settle();
    }

    int frame = 0;
    const QImage pinImage = plat::Bundle::image("map_pin");
    QImage screen = plat::drawn(
        size, [](QPainter &) {}, 0, true);
    return compare(
        [&] {
            // Shifts by 1, 2, 3 and 0 pixels in turn: the centre changes with each frame but stays
            // near the tiles already fetched.
            map->centerCoord(Mercator::coordinate(middle + QPointF(++frame % 4, 0) / scale), false);
            plat::Clock::step(0);
        },
        [&] {
            QPainter painter(&screen);
            painter.setRenderHint(QPainter::SmoothPixmapTransform);
            for (int x = 0; x < size.width(); x += tile.width()) {
                for (int y = 0; y < size.height(); y += tile.height())
                    painter.drawImage(x, y, tile);
            }
            for (int pin = 0; pin < PinCount; ++pin)
                painter.drawImage(spot(pin) - QPointF(13, 36), pinImage);
        });
}

} // namespace

static const Row s_row("A frame of a dragged map with 1,000 pins, against QPainter", 2, draggedMap, "x");
