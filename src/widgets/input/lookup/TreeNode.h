#pragma once

#include <QStringList>

#include <memory>
#include <vector>

// A row of a query that stands in a tree of rows. Nothing here recurses: a script may build a tree of any depth.
class TreeNode
{
public:
    TreeNode() = default; // a root, which doesn't show
    explicit TreeNode(const QStringList &dataRow) : m_dataRow(dataRow) {}
    ~TreeNode();
    Q_DISABLE_COPY(TreeNode)

    TreeNode *addChildNode(std::unique_ptr<TreeNode> node);
    void removeChildNode(const TreeNode *node);
    void removeAllChildNodes();
    bool hasChildNodes() const { return !m_arChildNodes.empty(); }
    const std::vector<std::unique_ptr<TreeNode>> &getChildNodes() const { return m_arChildNodes; }
    // All nodes that show below this one: the children of an open node, and what is open among them.
    std::vector<TreeNode *> getOpenedChildNodesList() const;
    std::vector<TreeNode *> withDescendants(); // the node itself first, and each node before its children
    void closeNode();                          // closes all nodes below, too

    TreeNode *parent() const { return m_objParent; }
    const QStringList &dataRow() const { return m_dataRow; }
    int level() const { return m_nLevel; } // the root has 0
    bool isOpenedStatus() const { return m_bOpenedStatus; }
    void setOpenedStatus(bool isOpen) { m_bOpenedStatus = isOpen; }
    bool isDoneDBIO() const { return m_bDoneDBIO; } // the children are loaded
    void setDoneDBIO(bool isDone) { m_bDoneDBIO = isDone; }
    bool isFoundEmpty() const { return m_bFoundEmpty; } // there were no children when somebody tried to open the node
    void setFoundEmpty(bool isEmpty) { m_bFoundEmpty = isEmpty; }
    const QString &uniqueNumber() const { return m_uniqueNumber; } // of a node that a script has added
    void setUniqueNumber(const QString &number) { m_uniqueNumber = number; }

private:
    std::vector<std::unique_ptr<TreeNode>> m_arChildNodes;
    TreeNode *m_objParent = nullptr;
    QStringList m_dataRow;
    int m_nLevel = 0;
    bool m_bOpenedStatus = false;
    bool m_bDoneDBIO = false;
    bool m_bFoundEmpty = false;
    QString m_uniqueNumber;
};
