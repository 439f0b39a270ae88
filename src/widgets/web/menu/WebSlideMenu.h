#pragma once

#include "engine/document/menu/UITreeView.h"
#include "widgets/web/menu/WebMenu.h"

// A menu whose first rows fold open, from an archived file or from XML. Only the XML menu tells the script of a choice.
class WebSlideMenu : public WebBaseMenu, private UITreeViewDelegate
{
    STORED_CLASS(WebSlideMenu, WebBaseMenu)
public:
    void serialize(CArchiveX &archive) override;
    void initControl() override;

private:
    void openMenu() override;
    void makeMenuItemList() override;
    void actionForSelectedRow(ITreeNode &node) override { openFormOf(node); }
    void doProcessManagerForClick(const QStringList &args) override;

    bool isXml() const { return menuPath().endsWith(".QMX"); }

    QString m_xmlString;
};
