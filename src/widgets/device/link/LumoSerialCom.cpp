/*
 * Shows a picture in place of a serial link. initControl makes the image view once, and drawItem
 * fits it to the widget's rectangle.
 */
#include "widgets/device/link/LumoSerialCom.h"

#include "platform/controls/ImageView.h"
#include "platform/io/Bundle.h"

void LumoSerialCom::initControl()
{
    makeControl<plat::ImageView>(QRectF(), plat::Bundle::image("arduino_serial_icon"));
}

void LumoSerialCom::drawItem()
{
    Look::drawItem();
    const QRectF rect = getRectangle().getRect().normalized();
    // The height serves as width too: a 100 by 40 widget gets a 40 by 40 icon at its left edge.
    if (plat::View *icon = control())
        icon->setFrame({rect.left(), rect.top(), rect.height(), rect.height()});
}
