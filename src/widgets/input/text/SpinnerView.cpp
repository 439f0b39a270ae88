#include "widgets/input/text/SpinnerView.h"

#include "platform/controls/Button.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Colours.h"
#include "platform/drawing/Drawing.h"

#include <QPainter>

namespace {

QImage sign(bool isPlus, const QColor &colour)
{
    return plat::drawn({16, 16}, [&](QPainter &painter) {
        painter.setPen(QPen(colour, 2, Qt::SolidLine, Qt::RoundCap));
        painter.drawLine(QPointF(2, 8), QPointF(14, 8));
        if (isPlus)
            painter.drawLine(QPointF(8, 2), QPointF(8, 14));
    });
}

} // namespace

SpinnerView::SpinnerView()
    : m_pMinus(add<plat::Button>()), m_pPlus(add<plat::Button>()), m_pNumber(add<plat::TextBox>())
{
    m_pMinus->onTap = [this](plat::Button &) { onStep(-1); };
    m_pPlus->onTap = [this](plat::Button &) { onStep(1); };
    m_pNumber->setAlign(Qt::AlignCenter);
}

void SpinnerView::setColour(const QColor &colour)
{
    m_pMinus->setIcon(sign(false, colour));
    m_pPlus->setIcon(sign(true, colour));
}

void SpinnerView::setEnabled(bool on)
{
    m_pMinus->setEnabled(on);
    m_pPlus->setEnabled(on);
    m_pNumber->setEditable(on);
}

// Buttons as wide as a finger, where there is room.
void SpinnerView::layout()
{
    const QSizeF size = bounds().size();
    const double side = qMin(qMax(size.height(), 44.0), size.width() / 3);
    m_pMinus->setFrame({0, 0, side, size.height()});
    m_pPlus->setFrame({size.width() - side, 0, side, size.height()});
    m_pNumber->setFrame({side, 0, size.width() - 2 * side, size.height()});
}

void SpinnerView::paint(QPainter &painter)
{
    for (const double x : {m_pNumber->frame().left(), m_pNumber->frame().right()})
        painter.fillRect(QRectF(x - 0.5, 0, 1, bounds().height()), plat::Colours::line);
}
