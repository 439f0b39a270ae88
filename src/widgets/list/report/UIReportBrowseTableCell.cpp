#include "widgets/list/report/UIReportBrowseTableCell.h"

#include "platform/controls/Label.h"

#include <QPainter>

void UIReportBrowseTableCell::setLabelCount(size_t count)
{
    for (; m_labels.size() > count; m_labels.pop_back())
        m_labels.back()->remove();
    while (m_labels.size() < count)
        m_labels.push_back(content->add<plat::Label>());
}

void UIReportBrowseTableCell::setPatches(const QList<Patch> &patches)
{
    if (patches == m_patches)
        return;
    m_patches = patches;
    redraw();
}

void UIReportBrowseTableCell::paint(QPainter &painter)
{
    for (const Patch &patch : std::as_const(m_patches))
        painter.fillRect(patch.frame, patch.colour);
}
