/*
 * Adapts the tree view to XML menus: the open state lives in a set of keys here instead of in the
 * nodes, and a click on any row reaches the delegate as five strings.
 */
#include "engine/document/menu/UITreeExView.h"

#include "engine/document/menu/XmlMenuItem.h"

#include <algorithm>

bool UITreeExView::isHeading(const ITreeNode &node) const
{
    return static_cast<const XmlMenuItem &>(node).isHeading();
}

double UITreeExView::labelX(const ITreeNode &node, double iconWidth) const
{
    // Level 1 gives 22; an icon 30 wide pushes the label on to 35.
    return std::max(node.getLevel() * 10 + 12.0, iconWidth + IconGap); // a wide icon stands at the edge
}

void UITreeExView::selected(ITreeNode &node)
{
    // A tap can open or close other groups with the same key, so their rows are brought in line
    // before the delegate is called.
    followOpenState();
    const auto &item = static_cast<const XmlMenuItem &>(node);
    const QString script = item.clientSideOnClick();
    if (m_pDelegate)
        m_pDelegate->doProcessManagerForClick(
            {isQPGMenuItem(script) ? getQPGFileName(script) : "", "", item.key(), item.getTitle(), "0"});
}

bool UITreeExView::isOpen(const ITreeNode &node) const
{
    return isGroup(node) && m_openedStatus.contains(static_cast<const XmlMenuItem &>(node).key());
}

void UITreeExView::setOpen(ITreeNode &node, bool isOpen)
{
    const QString key = static_cast<const XmlMenuItem &>(node).key();
    if (isOpen)
        m_openedStatus.insert(key);
    else
        m_openedStatus.remove(key);
}

bool UITreeExView::isQPGMenuItem(const QString &script)
{
    static const QStringList forms{".QPG", ".QWP", ".QPM", "DB:\\"};
    return script.contains("OpenFrm") &&
           std::any_of(forms.begin(), forms.end(), [&](const QString &form) { return script.contains(form); });
}

QString UITreeExView::getQPGFileName(const QString &script)
{
    if (!script.contains("OpenFrm") || !script.contains('$'))
        return "";
    // OpenFrm('Stock.QPG$1') gives Stock.QPG: the text before the first $, without the call.
    return script.section('$', 0, 0).remove("OpenFrm('");
}
