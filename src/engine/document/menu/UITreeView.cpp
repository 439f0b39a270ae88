/*
 * Shows a tree as a flat table. m_treeNodeList holds the visible rows from top to bottom and
 * m_rowDepths the depth of each, so the two must change together. The table asks for its rows
 * through cell() and reports a tap to rowTapped(), which folds a group open or closed by adding or
 * removing the rows below it and then calls selected(). Subclasses change what counts as a group,
 * where the open state is kept and what a choice does.
 */
#include "engine/document/menu/UITreeView.h"

#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"

namespace {

constexpr double labelEnd = 320; // on screens of every width

int pixelSize(const std::optional<Font> &font)
{
    static constexpr int usualSize = 13;
    return Font("", 0, font ? font->size() : usualSize).getPixelSize();
}

} // namespace

// One row: the background picture, the icon and the text.
class UITreeView::Row : public plat::TextCell
{
public:
    explicit Row(const QString &kind) : TextCell(kind), background(new plat::ImageView)
    {
        content->insert(background, 0);
    }
    void layout() override
    {
        Cell::layout();
        const QSizeF size = icon->picture().image.deviceIndependentSize();
        const double height = bounds().height();
        background->setFrame(bounds());
        // The icon ends IconGap before the text: with labelX 42 and a width of 20 it reaches from
        // 17 to 37. The label then gets 320 - 42 = 278, and never less than 0.
        icon->setFrame({{labelX - size.width() - IconGap, (height - size.height()) / 2}, size});
        label->setFrame({labelX, 0, qMax(0.0, labelEnd - labelX), height});
    }

    plat::ImageView *background;
    double labelX = 0;
};

UITreeView::UITreeView(const QRectF &frame) : View(frame), m_pTable(add<plat::Table>(QRectF({0, 0}, frame.size())))
{
    m_pTable->lines = true;
    m_pTable->lineInset = 0;
    m_pTable->setOwner(this);
}

void UITreeView::setLook(const TreeLook &look)
{
    m_look = look;
    m_pTable->reload();
}

void UITreeView::setTableRowHeight(int height)
{
    m_tableRowHeight = height;
    m_pTable->reload();
}

void UITreeView::setTreeNodeList(const TreeNodeList &nodes)
{
    m_treeNodeList.clear();
    m_rowDepths.clear();
    addRows(nodes, 0);
    m_pTable->reload();
}

void UITreeView::addRows(const TreeNodeList &nodes, int depth)
{
    for (const auto &node : nodes) {
        m_treeNodeList.push_back(node);
        m_rowDepths.push_back(depth);
        // Nodes that are still open from an earlier view show their children at once.
        if (isOpen(*node))
            addRows(node->getChildNodeList(), depth + 1);
    }
}

void UITreeView::layout()
{
    m_pTable->setFrame(bounds());
}

bool UITreeView::isGroup(const ITreeNode &node) const
{
    // With a depth of 3, levels 0 and 1 fold open and level 2 does not, even if it has children.
    // With the initial depth of 0, no node from level 0 up is a group.
    return node.hasChildNode() && node.getLevel() <= m_nDepth - 2;
}

bool UITreeView::isHeading(const ITreeNode &node) const
{
    return isGroup(node);
}

double UITreeView::labelX(const ITreeNode &node, double iconWidth) const
{
    return iconWidth + node.getLevel() * 10 + 12;
}

void UITreeView::selected(ITreeNode &node)
{
    if (m_pDelegate && !isGroup(node))
        m_pDelegate->actionForSelectedRow(node);
}

void UITreeView::setOpen(ITreeNode &node, bool isOpen)
{
    node.setOpenedStatus(isOpen);
    // Levels are handed down one step at a time, so a child has its level before its row is first
    // drawn.
    for (const auto &child : node.getChildNodeList())
        child->setLevel(node.getLevel() + 1);
}

void UITreeView::followOpenState()
{
    // The old rows are set aside because addRows() writes to the members. Only rows of depth 0 are
    // needed from them; the rest follows from the open state.
    const TreeNodeList before = std::exchange(m_treeNodeList, {});
    const QList<int> depths = std::exchange(m_rowDepths, {});
    for (int row = 0; row < depths.size(); ++row) {
        if (depths[row] == 0)
            addRows({before[row]}, 0);
    }
    // If the rows come out the same, the table is left alone.
    if (m_treeNodeList != before)
        m_pTable->reload();
}

plat::Cell *UITreeView::cell(plat::Table &table, int row)
{
    // Rows that the table no longer uses are taken up again, so show() has to set everything that
    // differs between nodes.
    static const QString kind = "UITreeViewCellIdentifier";
    auto *cell = static_cast<Row *>(table.used(kind));
    if (!cell)
        cell = new Row(kind);
    show(*cell, *m_treeNodeList[row]);
    return cell;
}

void UITreeView::show(Row &cell, const ITreeNode &node) const
{
    const bool isHeading = this->isHeading(node), isOpen = this->isOpen(node);
    const QImage &icon = isOpen ? m_look.imageForOpened : isHeading ? m_look.imageForClosed : m_look.imageForClosedSub;
    const QImage &back = isHeading ? m_look.imageForCellBack : m_look.imageForCellBackSub;
    cell.icon->setPicture(icon);
    cell.background->setPicture(back);
    // The colour for an open row comes before all else. A closed row with a background picture
    // gets no colour, so none shines through the picture.
    cell.content->setBackground(isOpen           ? m_look.colorForOpenedCell
                                : !back.isNull() ? QColor(Qt::transparent)
                                : isHeading      ? m_look.colorForClosedCell
                                                 : m_look.colorForClosedCellSub);
    cell.label->setText(node.getTitle());
    cell.label->setColour(isHeading ? m_look.textColor : m_look.textColorSub);
    cell.label->setFont(plat::systemFont(pixelSize(isHeading ? m_look.textFont : m_look.textFontSub)));
    cell.labelX = labelX(node, icon.deviceIndependentSize().width());
    // layout() places icon and text from labelX and the icon's size, which have just changed.
    cell.relayout();
}

void UITreeView::rowTapped(plat::Table &table, int row)
{
    const std::shared_ptr<ITreeNode> node = m_treeNodeList[row]; // the delegate may set other ones
    if (isGroup(*node)) {
        if (isOpen(*node))
            closeNode(row);
        else
            openNode(row);
        // The number still fits, as opening and closing only touch rows below this one. There may
        // be no cell to redraw.
        if (auto *cell = static_cast<Row *>(table.cellAt(row)))
            show(*cell, *node);
        table.showRow(row, plat::Table::Middle, true);
    }
    selected(*node);
}

void UITreeView::openNode(int row)
{
    ITreeNode &node = *m_treeNodeList[row];
    // Comes before the children are added, since it gives them their level.
    setOpen(node, true);
    const int depth = m_rowDepths[row] + 1;
    for (const auto &child : node.getChildNodeList()) {
        // Children go straight below in their order: two children of row 2 become rows 3 and 4.
        // The list changes before the table is told, because rowCount() reads it.
        m_treeNodeList.insert(m_treeNodeList.begin() + ++row, child);
        m_rowDepths.insert(row, depth);
        m_pTable->rowAdded(row, true);
    }
}

void UITreeView::closeNode(int row)
{
    setOpen(*m_treeNodeList[row], false);
    const int next = row + 1;
    // Removes the rows below that are deeper. With depths 0, 1, 2, 1, 0, closing row 0 takes out
    // three rows and stops at the next 0. The index stays the same, as the rows move up.
    while (next < m_rowDepths.size() && m_rowDepths[next] > m_rowDepths[row]) {
        // Groups inside are closed too, because openNode() adds direct children only; one left
        // open would look open without its rows.
        setOpen(*m_treeNodeList[next], false);
        m_treeNodeList.erase(m_treeNodeList.begin() + next);
        m_rowDepths.removeAt(next);
        m_pTable->rowRemoved(next, true);
    }
}
