#include "widgets/chat/views/MessengerScreen.h"

#include "platform/io/Bundle.h"

MessengerScreen::MessengerScreen(double footHeight)
    : m_pTitleBar(add()), m_pTable(add<plat::Table>()), m_nFootHeight(footHeight)
{
    m_pTitleBar->setBackground(Qt::white);
    m_pTitleBar->setBorder(1, Qt::lightGray);
    m_pTable->setOwner(this);
}

QImage MessengerScreen::getDefaultProfileImage()
{
    return plat::Bundle::image("icon_person");
}

void MessengerScreen::layout()
{
    const double width = bounds().width();
    m_pTitleBar->setFrame({0, 0, width, TitleHeight});
    m_pTable->setFrame({0, TitleHeight, width, qMax(0.0, bounds().height() - TitleHeight - m_nFootHeight)});
}
