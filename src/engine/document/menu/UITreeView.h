#pragma once

#include "engine/document/menu/ITreeNode.h"
#include "foundation/graphics/Font.h"
#include "platform/scroll/TableOwner.h"
#include "platform/view/View.h"

#include <QImage>

#include <optional>

namespace plat {
class Table;
}

// Hears which row of a tree view the user chose.
class UITreeViewDelegate
{
public:
    virtual ~UITreeViewDelegate() = default;
    virtual void actionForSelectedRow(ITreeNode & /*node*/) {} // of a UITreeView: an entry without others below it
    // Of a UITreeExView, any entry: the form that it opens or "", "", its key, its label, "0".
    virtual void doProcessManagerForClick(const QStringList & /*args*/) {}
};

// How the rows look. "Sub" are those that don't head a group. A picture covers the colour behind it.
struct TreeLook
{
    QImage imageForOpened, imageForClosed, imageForClosedSub; // beside the text
    QImage imageForCellBack, imageForCellBackSub;
    QColor colorForOpenedCell = Qt::transparent, colorForClosedCell = Qt::transparent,
           colorForClosedCellSub = Qt::transparent;
    QColor textColor = Qt::black, textColorSub = Qt::black;
    std::optional<Font> textFont, textFontSub; // only the size counts
};

// A menu whose groups fold open. The nodes keep their open state, also for the next view that shows them.
class UITreeView : public plat::View, private plat::TableOwner
{
public:
    explicit UITreeView(const QRectF &frame);

    void setDelegate(UITreeViewDelegate *delegate) { m_pDelegate = delegate; } // lives longer than this view
    void setLook(const TreeLook &look);
    void setTableRowHeight(int height);
    void setDepth(int depth) { m_nDepth = depth; } // 2 more than the deepest level whose nodes fold open
    void setTreeNodeList(const TreeNodeList &nodes);
    const TreeNodeList &treeNodeList() const { return m_treeNodeList; } // all rows as they show now

    void layout() override;

protected:
    static constexpr double IconGap = 5; // between icon and text

    virtual bool isGroup(const ITreeNode &node) const;   // folds open
    virtual bool isHeading(const ITreeNode &node) const; // looks like the head of a group
    virtual double labelX(const ITreeNode &node, double iconWidth) const;
    virtual void selected(ITreeNode &node);
    virtual bool isOpen(const ITreeNode &node) const { return node.isOpenedStatus(); }
    virtual void setOpen(ITreeNode &node, bool isOpen);
    void followOpenState(); // after it has changed for rows that were not tapped

    UITreeViewDelegate *m_pDelegate = nullptr;

private:
    class Row;
    int rowCount(plat::Table &) override { return int(m_treeNodeList.size()); }
    double rowHeight(plat::Table &, int) override { return m_tableRowHeight; }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &table, int row) override;
    void addRows(const TreeNodeList &nodes, int depth);
    void openNode(int row);
    void closeNode(int row);
    void show(Row &cell, const ITreeNode &node) const;

    plat::Table *m_pTable;
    TreeNodeList m_treeNodeList;
    QList<int> m_rowDepths; // of each row, not of its node: a menu can hold one node in two places
    TreeLook m_look;
    int m_tableRowHeight = 0;
    int m_nDepth = 0;
};
