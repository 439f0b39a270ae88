#include "foundation/dialogs/DialogView.h"

#include "foundation/device/SystemLib.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"

namespace {

bool isTablet()
{
    return SystemLib::getUIUserInterfaceIdiom() == 1;
}

} // namespace

DialogView::DialogView(const QRectF &frame, int interfaceOrientation)
    : VxModalView(SystemLib::getDeviceWindowRect(interfaceOrientation)),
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
