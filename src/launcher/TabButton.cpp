#include "launcher/TabButton.h"

#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"

namespace {

QImage tinted(QImage icon, const QColor &colour)
{
    QPainter painter(&icon);
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(QRectF({0, 0}, icon.deviceIndependentSize()), colour);
    return icon;
}

} // namespace

TabButton::TabButton(const QRectF &frame, const QString &title, const QImage &icon) : Button(frame, title)
{
    static constexpr QColor usual(142, 142, 147);
    static constexpr QColor chosen(41, 171, 226);
    static constexpr QColor missing(210, 210, 214);
    for (const auto &[look, colour] : {std::pair{Normal, usual}, {Selected, chosen}, {Disabled, missing}}) {
        setTitleColour(colour, look);
        setIcon(tinted(icon, colour), look);
    }
    label().setFont(plat::systemFont(10));
    // Both stand side by side by nature. These shifts bring them to the middle, one above the other.
    const double iconWidth = icon.deviceIndependentSize().width();
    const double titleWidth = label().textSize().width();
    setInsets({-iconWidth, 30, 0, 0}, {0, -14, -titleWidth, 0});
}
