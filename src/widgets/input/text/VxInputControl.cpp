#include "widgets/input/text/VxInputControl.h"

#include "platform/controls/Button.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"

#include <QPainter>

namespace {

constexpr double MenuWidth = 36;

} // namespace

QImage VxInputControl::menuSign()
{
    static QImage sign; // one for all, since forms have many
    if (sign.isNull() || sign.devicePixelRatio() != plat::Device::current().scale)
        sign = plat::drawn({14, 8}, [](QPainter &painter) {
            painter.setPen(QPen(QColor(142, 142, 147), 2, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
            painter.drawPolyline(QPolygonF({QPointF(1.5, 1.5), QPointF(7, 6.5), QPointF(12.5, 1.5)}));
        });
    return sign;
}

void VxInputControl::setMenu(std::function<void()> open)
{
    m_pMenu = add<plat::Button>();
    m_pMenu->setIcon(menuSign());
    m_pMenu->onTap = [open = std::move(open)](plat::Button &) { open(); };
}

void VxInputControl::showMenu(bool on)
{
    if (m_pMenu)
        m_pMenu->setHidden(!on);
}

double VxInputControl::roomForMenu() const
{
    return m_pMenu && !m_pMenu->isHidden() ? MenuWidth : 0;
}

void VxInputControl::layout()
{
    TextBox::layout();
    if (m_pMenu)
        m_pMenu->setFrame({bounds().right() - MenuWidth, bounds().top(), MenuWidth, bounds().height()});
}
