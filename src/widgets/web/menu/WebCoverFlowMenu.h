#pragma once

#include "widgets/web/menu/WebMenu.h"

// A row of covers to leaf through. Each opens the form of the menu entry with the same index.
class WebCoverFlowMenu : public WebBaseMenu
{
    STORED_CLASS(WebCoverFlowMenu, WebBaseMenu)
public:
    void initControl() override;
};
