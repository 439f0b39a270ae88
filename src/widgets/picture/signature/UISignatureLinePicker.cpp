/*
 * Shows a column of buttons with drawn sample lines and passes the width of the tapped one to
 * setLineWidth. The picker neither remembers the choice nor closes itself; both are left to the
 * handler.
 */
#include "widgets/picture/signature/UISignatureLinePicker.h"

#include "platform/controls/Button.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"

#include <QPainter>

namespace {

QImage sampleLine(QSizeF size, int width)
{
    return plat::drawn(size, [&](QPainter &painter) {
        // The round caps reach half the width past the ends, 7.5 at width 15, which the margin of
        // 20 leaves room for.
        painter.setPen(QPen(QColor::fromRgbF(0.3f, 0.3f, 0.3f), width, Qt::SolidLine, Qt::RoundCap));
        painter.drawLine(QLineF(20, size.height() / 2, size.width() - 20, size.height() / 2));
    });
}

} // namespace

UISignatureLinePicker::UISignatureLinePicker(const QRectF &frame) : View(frame)
{
    setBackground(plat::Colours::bar);
    setBorder(1, plat::Colours::line);
    setCorner(10);
    // The rows start at 13, 46, 79 and 112, and the last ends at 142, so the frame must be at
    // least that high.
    QRectF place(10, 13, frame.width() - 20, 30);
    for (const int width : {1, 5, 10, 15}) {
        auto *button = add<plat::Button>(place);
        button->tag = width;
        button->setBack(sampleLine(place.size(), width));
        button->onTap = [this, width](plat::Button &) { plat::notify(setLineWidth, width); };
        place.translate(0, 33);
    }
}
