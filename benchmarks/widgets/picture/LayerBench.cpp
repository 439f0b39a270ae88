/*
 * Compares a finger that drags a new line over a layer of 500 freehand strokes with QPainter
 * drawing those strokes again. The strokes are entered through press, move and release, the way a
 * user draws them, before the timing starts.
 */
#include "Row.h"

#include "platform/drawing/Drawing.h"
#include "support/Bench.h"
#include "widgets/picture/layer/ScanLayerDrawView.h"

#include <QPainter>

// A finger that draws on a full layer, beside QPainter with the same strokes.
namespace {

double moveRatio()
{
    plat::Bench bench;
    auto *canvas = bench.screen().add<ScanLayerDrawView>(QRectF(0, 0, 390, 600));
    canvas->setScale(1);
    canvas->setEditMode(true);
    canvas->setDrawType(DrawType::FreeLine);
    QList<QPolygonF> strokes(500);
    for (int index = 0; index < strokes.size(); ++index) {
        // Stroke 1 starts at (37, 53); its point 3 lies 18 to the right and 10 down.
        for (int step = 0; step < 10; ++step)
            strokes[index] << QPointF(index * 37 % 330 + step * 6, index * 53 % 560 + step * step % 7 * 5);
        plat::Screen::press(strokes[index].first());
        for (const QPointF &point : strokes[index].mid(1))
            plat::Screen::move(point);
        plat::Screen::release();
    }

    canvas->setDrawType(DrawType::Line);
    // This press has no release, so the moves below belong to one unfinished line.
    plat::Screen::press({10, 10});
    int moves = 0;
    const auto move = [&] {
        plat::Screen::move({100.0 + ++moves % 100, 300});
        plat::Screen::picture(canvas);
    };
    const auto paint = [&](QPainter &painter) {
        for (const QPolygonF &stroke : std::as_const(strokes))
            painter.drawPolyline(stroke);
    };
    return compare(move, [&] { plat::drawn(canvas->bounds().size(), paint); });
}

const Row s_row("A finger moves on a layer of 500 objects, against QPainter", 2, moveRatio, "x");

} // namespace
