#include "foundation/dialogs/DialogView.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

namespace {

bool isTablet()
{
    return SystemLib::getUIUserInterfaceIdiom() == 1;
}

double buttonWidth()
{
    return isTablet() ? 100 : 80;
}

plat::View *addBar(plat::View &box, double width)
{
    const double height = DialogView::getDialogViewTableRowHeight();
    return box.add(QRectF((box.bounds().width() - width) / 2, box.bounds().height() - height - 20, width, height));
}

void addButton(plat::View &bar, double left, const char *title, const char *picture, std::function<void()> tapped)
{
    const QRectF frame(left, 0, buttonWidth(), bar.bounds().height());
    auto *button = bar.add<plat::Button>(frame, plat::Bundle::text(title));
    button->setBack(plat::Picture(plat::Bundle::image(picture), 12, 0));
    button->setTitleColour(Qt::white);
    button->label().setFont(plat::fontNamed("Arial", DialogView::getFontSize()));
    button->onTap = [tapped = std::move(tapped)](plat::Button &) { tapped(); };
}

void addCancel(plat::View &bar, DialogView &dialog)
{
    addButton(bar, bar.bounds().width() - buttonWidth(), "Cancel", "zorel_button_orange",
              [&dialog] { dialog.DialogView::backKeyPressed(); });
}

} // namespace

DialogView::DialogView(const QRectF &frame)
    : VxModalView(SystemLib::getDeviceWindowRect()),
      m_userInterfaceIdiom(SystemLib::getUIUserInterfaceIdiom()),
      m_dialogView(add(QRectF({0, 0}, frame.size())))
{
    m_dialogView->setPosition(bounds().center());
    m_dialogView->add<plat::ImageView>(QRectF({0, 0}, frame.size()),
                                       plat::Picture(plat::Bundle::image("zorel_pop_body"), 50, 60));
    m_dialogView->add<plat::ImageView>(QRectF(12, 12, frame.width() - 24, 45),
                                       plat::Picture(plat::Bundle::image("zorel_pop_titlebg"), 12, 0));
}

void DialogView::modifyLayout()
{
    setIcomImageLayout();
    setTitleLayout();
}

void DialogView::backKeyPressed()
{
    if (const auto close = m_close)
        close();
    else
        remove();
}

plat::View *DialogView::addConfirmCancelButton(std::function<void()> confirm, std::function<void()> close)
{
    plat::View *bar = addBar(*m_dialogView, isTablet() ? 230 : 180);
    addButton(*bar, 0, "OK", "zorel_button_green", std::move(confirm));
    m_close = std::move(close);
    addCancel(*bar, *this);
    return bar;
}

plat::View *DialogView::addCancelButton(std::function<void()> close)
{
    plat::View *bar = addBar(*m_dialogView, buttonWidth());
    m_close = std::move(close);
    addCancel(*bar, *this);
    return bar;
}

void DialogView::setIcomImageLayout()
{
    if (m_pIcon)
        m_pIcon->remove();
    if (!m_iconImageName.isEmpty())
        m_pIcon = m_dialogView->add<plat::ImageView>(QRectF(15, 15, 35, 35), plat::Bundle::image(m_iconImageName));
}

void DialogView::setTitleLayout()
{
    if (m_pTitle)
        m_pTitle->remove();
    if (m_dialogTitle.isEmpty())
        return;
    const QRectF place(55, 10, m_dialogView->bounds().width() - 70, 45);
    auto *title = m_dialogView->add<plat::Label>(place, m_dialogTitle);
    title->setFont(plat::fontNamed("Arial", getFontSize()));
    title->setColour(Qt::white);
    m_pTitle = title;
}

double DialogView::getFontSize()
{
    return isTablet() ? 17 : 15;
}

double DialogView::getDialogViewTableRowHeight()
{
    return isTablet() ? 42 : 30;
}

QRectF DialogView::getDialogViewDefaultTableRect()
{
    return isTablet() ? QRectF(20, 55, 349, 380) : QRectF(20, 55, 220, 210);
}
