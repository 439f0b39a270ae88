/*
 * Builds the views of a row once and refills them for each app. The constructor fixes every frame
 * but that of the price tag, which depends on its text and is set by loadCell().
 */
#include "store/tab/DOZStoreListCell.h"

#include "engine/app/MarketAppInfo.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "store/look/StoreLook.h"
#include "store/market/DOZStoreHelper.h"

DOZStoreListCell::DOZStoreListCell(double width) : Cell(Kind), m_dWidth(width)
{
    m_iconImageView = StoreLook::addImage(*content, {10, 10, 80, 80});
    m_name = StoreLook::addLabel(*content, {100, 15, width - 170, 20}, "", 15, StoreLook::darkGrey);
    m_categoryName = StoreLook::addLabel(*content, {100, 35, width - 100, 15}, "", 12, StoreLook::grey);
    m_description = StoreLook::addLabel(*content, {100, 50, width - 100, 15}, "", 12, StoreLook::grey);
    m_scoreImageView = StoreLook::addImage(*content, {100, 70, 60, 12});
    m_price = StoreLook::addLabel(*content, {}, "", 12, StoreLook::pink, Qt::AlignHCenter);
    m_price->setBorder(1, StoreLook::pink);
    m_price->setCorner(5);
}

// A cell is used again for other apps, so each view that shows app data has to be set here, or it
// would keep the former app's.
void DOZStoreListCell::loadCell(const MarketAppInfo &app, const MarketManager &market)
{
    StoreLook::loadIcon(*m_iconImageView, market, app);
    m_name->setText(app.appName);
    m_categoryName->setText(DOZStoreHelper::getCategoryNameWithGroupCode(app.category));
    m_description->setText(app.description);
    m_scoreImageView->setPicture(StoreLook::getScoreImage(app.userScore));

    m_price->setText(StoreLook::stateText(app));
    // The tag's right edge stays 10 from the cell's: in a cell 300 wide, a text of 40 gives a
    // width of 60 at x 230, and a text of 120 is held to 100 at x 190.
    const double width = qMin(80.0, m_price->textSize().width()) + 20;
    m_price->setFrame({m_dWidth - width - 10, m_scoreImageView->frame().center().y() - 10, width, 20});
}

QImage DOZStoreListCell::getIconImage() const
{
    return StoreLook::loadedIcon(*m_iconImageView);
}
