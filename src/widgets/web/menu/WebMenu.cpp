#include "widgets/web/menu/WebMenu.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/document/menu/QorMenuDoc.h"
#include "engine/roles/FormOpener.h"
#include "widgets/web/menu/WebMenuAttrib.h"

void WebMenu::setRunmode()
{
    openMenu();
    makeMenuItemList();
    WebAtom::setRunmode();
}

void WebMenu::openMenu()
{
    QorMenuDoc menu;
    if (menu.open(findMenuFile(menuPath().replace("QMX", "QMU"))))
        m_rootMenuItem = menu.getRootOfNode();
}

void WebMenu::makeMenuItemList()
{
    if (m_rootMenuItem && m_rootMenuItem->hasChildNode())
        m_menuItemList = m_rootMenuItem->getChildNodeList();
}

QString WebMenu::menuPath() const
{
    const auto *attrib = getAttrib<WebMenuAttrib>();
    return attrib ? attrib->menuPath() : "";
}

QString WebMenu::findMenuFile(const QString &path) const
{
    const AppSetting *setting = appSetting();
    return setting ? AppManager::getModelPath(path, setting->appId()) : "";
}

void WebMenu::openForm(const QString &model)
{
    FormOpener *opener = FormOpener::sharedInstance();
    if (!opener || !m_objDoc)
        return;
    opener->openModel({.model = model,
                       .appSetting = m_objDoc->sharedAppSetting(),
                       .fromView = getAtomView(),
                       .fromController = screen()});
}

void WebMenu::openFormOf(const ITreeNode &item)
{
    const auto *entry = dynamic_cast<const MenuItemX *>(&item);
    if (entry && !entry->filePath().isEmpty()) // a mere heading has no form
        openForm(entry->filePath());
}
