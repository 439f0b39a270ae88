/*
 * Lays out up to four pictures in one view and reports a tap with the index of its cell. The
 * constructor does all the work: it decodes the first picture, lets its shape choose between the
 * two layouts, and adds the cells. Other pictures need a new grid.
 */
#include "widgets/picture/multimedia/PictureGrid.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/touch/Tap.h"

namespace {

constexpr int kMostCells = 4;

// The place of a cell, with the large cell on top.
QRectF cellBelow(int index, int count, QSizeF size)
{
    // In a grid of 300 by 300, four pictures give a large cell of 300 by 200 and three of 100 by
    // 100 below it. Two pictures get 300 by 150 each.
    const int parts = count > 3 ? 3 : 2;
    const double width = count == 2 ? size.width() : size.width() / parts;
    const double height = size.height() / parts;
    if (index == 0)
        return {0, 0, size.width(), size.height() - height};
    return {width * (index - 1), size.height() - height, width, height};
}

// The place of a cell, with the large cell at the left.
QRectF cellBeside(int index, int count, QSizeF size)
{
    // The layout is worked out for a grid with its sides swapped, then swapped back. For 600 by
    // 300 and four pictures, cell 1 is at (0, 400) with 100 by 200, which becomes (400, 0) with
    // 200 by 100.
    const QRectF cell = cellBelow(index, count, size.transposed());
    return {cell.topLeft().transposed(), cell.size().transposed()};
}

void coverWithMore(plat::View &cell)
{
    auto *label = cell.add<plat::Label>(cell.bounds(), plat::Bundle::text("More"));
    label->setAlign(Qt::AlignCenter);
    label->setColour(Qt::white);
    label->setBackground(QColor(0, 0, 0, 128));
    label->setBorder(1, Qt::white);
}

} // namespace

PictureGrid::PictureGrid(const QRectF &frame, const QByteArrayList &pictures) : View(frame)
{
    const int count = int(qMin(pictures.size(), qsizetype(kMostCells)));
    // value(0) gives empty bytes for an empty list, where pictures[0] would be out of range. The
    // count is then 0 and no cell is added.
    const QImage first = decoded(pictures.value(0));
    if (count == 1) {
        addCell(0, first, bounds(), true)->setBackground(Qt::white);
        return;
    }
    setBorder(1, Qt::black);
    const auto place = first.width() >= first.height() ? cellBelow : cellBeside;
    for (int i = 0; i < count; ++i) {
        plat::View *cell = addCell(i, i == 0 ? first : decoded(pictures[i]), place(i, count, frame.size()), false);
        if (i == kMostCells - 1)
            coverWithMore(*cell);
    }
}

// Twice the pixels of the grid leave room for a form that is enlarged, and for what a cell cuts off.
QImage PictureGrid::decoded(const QByteArray &bytes) const
{
    const plat::Device &device = plat::Device::current();
    // On a screen of scale 2, a grid of 150 by 100 asks for 300 points, hence a side of 600
    // pixels. The screen's height is the upper limit, and a grid without a size still asks for one
    // point.
    const double points = qBound(1.0, 2 * qMax(bounds().width(), bounds().height()), device.screen.height());
    const int side = int(points * device.scale);
    return plat::decoded(bytes, {side, side});
}

plat::View *PictureGrid::addCell(int index, const QImage &image, const QRectF &place, bool isAlone)
{
    auto *cell = add<plat::ImageView>(place, image);
    cell->setMode(isAlone ? plat::ImageView::Fit : plat::ImageView::Fill);
    cell->setBorder(1, Qt::black);
    cell->takesTouches = true;
    // The index is captured by value, so each cell reports its own place in the list given to the
    // constructor.
    cell->addGesture<plat::Tap>()->onChange = [this, index](plat::Gesture &) { plat::notify(onTap, index); };
    return cell;
}
