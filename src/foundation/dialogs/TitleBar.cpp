#include "foundation/dialogs/TitleBar.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"

namespace {

constexpr double BarHeight = 40;

} // namespace

TitleBar::TitleBar(double width, bool isHorizontal, const QString &title, double closeMargin)
    : View(QRectF(0, isHorizontal ? 0 : int(plat::Device::current().statusBar), width, BarHeight))
{
    setBackground(Qt::white);
    auto *label = add<plat::Label>(QRectF(15, 0, width / 2, BarHeight), title);
    QFont font = label->font();
    font.setPixelSize(14);
    label->setFont(font);

    const int side = plat::Device::current().tablet ? 50 : 35;
    const double top = BarHeight / 2 - side / 2;
    m_pClose = add<plat::Button>(QRectF(width - side - closeMargin, top, side, side), QStringLiteral("X"));
    m_pClose->setTitleColour(Qt::black);
}
