#include "widgets/web/menu/WebSlideMenu.h"

#include "engine/document/menu/UITreeExView.h"
#include "engine/document/menu/XmlMenuItem.h"
#include "engine/widget/Events.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VariantX.h"
#include "platform/drawing/Drawing.h"
#include "widgets/web/menu/WebSlideMenuAttrib.h"

#include <QFile>

namespace {

TreeLook lookOf(const WebMenuAttrib &attrib)
{
    const MenuBrush &closed = attrib.getMenuBrushes(MenuBrush::Closed);
    const MenuBrush &opened = attrib.getMenuBrushes(MenuBrush::Opened);
    const MenuBrush &sub = attrib.getMenuBrushes(MenuBrush::SubClosed);
    return {.imageForOpened = plat::decoded(opened.m_dataImageMenuHead),
            .imageForClosed = plat::decoded(closed.m_dataImageMenuHead),
            .imageForClosedSub = plat::decoded(sub.m_dataImageMenuHead),
            .imageForCellBack = plat::decoded(closed.m_dataImageMenuBar),
            .imageForCellBackSub = plat::decoded(sub.m_dataImageMenuBar),
            .colorForOpenedCell = opened.m_backColor.getColor(),
            .colorForClosedCell = closed.m_backColor.getColor(),
            .colorForClosedCellSub = sub.m_backColor.getColor(),
            .textColor = closed.m_fontColor.getColor(),
            .textColorSub = sub.m_fontColor.getColor(),
            .textFont = closed.m_fontSelect,
            .textFontSub = sub.m_fontSelect};
}

} // namespace

void WebSlideMenu::serialize(CArchiveX &archive)
{
    WebBaseMenu::serialize(archive);
    if (archive.getVersion("__CAttrib") > 133)
        archive.toInt64(); // not used
}

void WebSlideMenu::initControl()
{
    const auto *attrib = getAttrib<WebSlideMenuAttrib>();
    if (!attrib)
        return;
    UITreeView *tree = isXml() ? makeControl<UITreeExView>(QRectF()) : makeControl<UITreeView>(QRectF());
    if (!tree)
        return;
    tree->setDelegate(this);
    tree->setTableRowHeight(attrib->itemHeight());
    tree->setDepth(2);
    tree->setLook(lookOf(*attrib));
    tree->setTreeNodeList(m_menuItemList);
}

void WebSlideMenu::openMenu()
{
    if (!isXml()) {
        WebBaseMenu::openMenu();
        return;
    }
    QFile file(findMenuFile(menuPath()));
    if (file.exists() && file.open(QFile::ReadOnly))
        m_xmlString = QString::fromUtf8(file.readAll());
}

void WebSlideMenu::makeMenuItemList()
{
    if (isXml())
        m_menuItemList = XmlMenuItem::read(m_xmlString);
    else
        WebBaseMenu::makeMenuItemList();
}

void WebSlideMenu::doProcessManagerForClick(const QStringList &args)
{
    if (args.size() != 5)
        return;
    const QString &form = args[0], &key = args[2], &label = args[3];
    if (!form.isEmpty())
        openForm(form);
    raiseEvent(WidgetEvent::Click, CVarArrayX::arguments({form, label, key}));
}
