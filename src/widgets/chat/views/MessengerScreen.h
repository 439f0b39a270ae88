#pragma once

#include "platform/scroll/Table.h"

// What the list of rooms and a room have in common: a title bar above a table.
class MessengerScreen : public plat::View, protected plat::TableOwner
{
public:
    static QImage getDefaultProfileImage();

    void layout() override;

protected:
    static constexpr double TitleHeight = 50;

    explicit MessengerScreen(double footHeight); // stays free below the table

    plat::View *m_pTitleBar; // title bar and table belong to this view
    plat::Table *m_pTable;

private:
    double m_nFootHeight;
};
