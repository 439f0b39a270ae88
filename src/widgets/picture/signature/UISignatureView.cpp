/*
 * Joins a drawing area, three tools and a start button into a pad that can sit in a scrolling
 * form. setSigning() is the one switch: it lets the drawing area and the colour button take
 * touches and tells the form to stand still. The start button turns it on; save() and clear() turn
 * it off through stop(). The drawing itself stays in the draw view.
 */
#include "widgets/picture/signature/UISignatureView.h"

#include "platform/controls/Button.h"
#include "platform/core/Handler.h"
#include "platform/io/Bundle.h"
#include "widgets/picture/signature/VxDrawView.h"

UISignatureView::UISignatureView(const QRectF &frame) : View(frame), m_drawView(add<VxDrawView>(bounds()))
{
    // On a narrow pad the third tool gets what is left: a width of 120 gives 50, 50 and 20, a
    // width of 80 gives 40, 40 and 0.
    const double width = frame.width(), each = std::min(50.0, width / 2);
    m_colorPickerButton = addTool(0, each, "zorel_ico35_color", [this] { plat::notify(showColorPicker, *this); });
    addTool(each, each, "zorel_ico35_save", [this] { save(); });
    addTool(2 * each, std::min(50.0, width - 2 * each), "zorel_ico35_del", [this] { clear(); });

    m_startButton = add<plat::Button>(QRectF(width * 0.1, (frame.height() - 50) / 2, width * 0.8, 40),
                                      plat::Bundle::text("Start Signing"));
    m_startButton->setTitleColour(Qt::white);
    m_startButton->setBack({plat::Bundle::image("zorel_button_gray"), 12, 0});
    m_startButton->setBack({plat::Bundle::image("zorel_button_gray_press"), 12, 0}, plat::Button::Highlighted);
    m_startButton->onTap = [this](plat::Button &start) {
        start.setHidden(true);
        setSigning(true);
    };
    // No handler can be set yet, so this only keeps the drawing area and the colour button from
    // taking touches until the start button is tapped.
    stop();
}

QColor UISignatureView::lineColor() const
{
    return m_drawView->lineColor();
}

void UISignatureView::setColor(const QColor &colour)
{
    m_drawView->setLineColor(colour);
}

QImage UISignatureView::image() const
{
    return m_drawView->getImage();
}

void UISignatureView::deleteImage()
{
    m_drawView->deleteImage();
}

void UISignatureView::stop()
{
    setSigning(false);
}

plat::Button *UISignatureView::addTool(double left, double width, const QString &icon, std::function<void()> tapped)
{
    auto *button = add<plat::Button>(QRectF(left, 0, width, 50));
    button->setIcon(plat::Bundle::image(icon));
    button->onTap = [tapped = std::move(tapped)](plat::Button &) { tapped(); };
    return button;
}

void UISignatureView::setSigning(bool on)
{
    m_colorPickerButton->takesTouches = m_drawView->takesTouches = on;
    plat::notify(setScrollable, !on);
}

void UISignatureView::save()
{
    const QImage signature = image();
    // Without a signature the tap does nothing, and signing goes on.
    if (signature.isNull())
        return;
    // The form may scroll again before the handler runs, so this holds even if the handler removes
    // the pad.
    stop();
    plat::notify(saveSignatureImage, signature);
}

void UISignatureView::clear()
{
    deleteImage();
    // Only here does the start button come back. After save() it stays hidden, so the pad takes
    // new strokes only once it has been cleared.
    m_startButton->setHidden(false);
    stop();
}
