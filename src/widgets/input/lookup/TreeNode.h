#pragma once

#include <QStringList>

#include <memory>
#include <vector>

// A row of a query that stands in a tree of rows.
class TreeNode
{
public:
    TreeNode() = default; // a root, which doesn't show
    explicit TreeNode(const QStringList &dataRow) : m_dataRow(dataRow) {}
    Q_DISABLE_COPY(TreeNode)

    TreeNode *addChildNode(std::unique_ptr<TreeNode> node);
    bool hasChildNodes() const { return !m_arChildNodes.empty(); }
    const std::vector<std::unique_ptr<TreeNode>> &getChildNodes() const { return m_arChildNodes; }
    // All that show below it: its children if it is open, and what is open among them.
    std::vector<TreeNode *> getOpenedChildNodesList() const;

    TreeNode *parent() const { return m_objParent; }
    const QStringList &dataRow() const { return m_dataRow; }
    int level() const { return m_nLevel; } // the root has 0
    bool isOpenedStatus() const { return m_bOpenedStatus; }
    void setOpenedStatus(bool isOpen) { m_bOpenedStatus = isOpen; }

private:
    std::vector<std::unique_ptr<TreeNode>> m_arChildNodes;
    TreeNode *m_objParent = nullptr;
    QStringList m_dataRow;
    int m_nLevel = 0;
    bool m_bOpenedStatus = false;
};
