#include "widgets/device/link/BTPeripheralViewController.h"

#include "foundation/dialogs/TitleBar.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Device.h"
#include "platform/core/Handler.h"
#include "platform/io/Bundle.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"

BTPeripheralViewController::~BTPeripheralViewController()
{
    if (m_pTableView)
        m_pTableView->setOwner(nullptr);
}

void BTPeripheralViewController::reloadTableView(const QStringList &names)
{
    m_saNames = names;
    if (!m_pTableView)
        return;
    m_pTableView->reload();
    m_pNoDevices->setHidden(!names.isEmpty());
}

void BTPeripheralViewController::loadView()
{
    const QSizeF screen = plat::Device::current().shownScreen();
    setView(std::make_unique<plat::View>(QRectF({}, screen)));
    view()->setBackground(Qt::black);

    auto *bar = view()->add<TitleBar>(screen.width(), m_bHorizonalView, plat::Bundle::text("Devices"));
    bar->closeButton().onTap = [this](plat::Button &) { dismiss(false); };

    const double top = bar->frame().bottom();
    m_pTableView = view()->add<plat::Table>(QRectF(0, top, screen.width(), screen.height() - top));
    m_pTableView->lines = true;
    m_pTableView->lineInset = 0;
    m_pTableView->setOwner(this);

    m_pNoDevices = view()->add<plat::Label>(m_pTableView->frame(), plat::Bundle::text("No devices"));
    m_pNoDevices->setAlign(Qt::AlignCenter);
    m_pNoDevices->setHidden(!m_saNames.isEmpty());
}

int BTPeripheralViewController::orientations() const
{
    return plat::Device::current().landscape ? Landscape : Portrait;
}

plat::Cell *BTPeripheralViewController::cell(plat::Table &table, int row)
{
    auto *cell = static_cast<plat::TextCell *>(table.used("Cell"));
    if (!cell)
        cell = new plat::TextCell("Cell");
    const QString name = m_saNames.value(row);
    cell->label->setText(name.isEmpty() ? "N/A" : name);
    return cell;
}

void BTPeripheralViewController::rowTapped(plat::Table &, int row)
{
    plat::notify(selectTableViewRow, row);
    dismiss(false);
}
