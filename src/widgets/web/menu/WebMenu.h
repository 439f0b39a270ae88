#pragma once

#include "engine/document/menu/ITreeNode.h"
#include "widgets/web/WebAtom.h"

class MenuItemX;

// Shows a menu file of the app inside a form. This base reads the file and opens the forms.
class WebMenu : public WebAtom
{
    STORED_CLASS(WebMenu, WebAtom)
public:
    void setRunmode() override;

protected:
    virtual void openMenu(); // a file that cannot be read changes nothing
    virtual void makeMenuItemList();
    QString menuPath() const;
    QString findMenuFile(const QString &path) const; // "": there is none
    void openForm(const QString &model);
    void openFormOf(const ITreeNode &item); // of an archived menu

    TreeNodeList m_menuItemList; // the first level

private:
    std::shared_ptr<MenuItemX> m_rootMenuItem;
};

// The base of the slide menu and of the cover flow.
class WebBaseMenu : public WebMenu
{
    STORED_CLASS(WebBaseMenu, WebMenu)
};
