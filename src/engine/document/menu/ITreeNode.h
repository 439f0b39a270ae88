#pragma once

#include <QString>

#include <memory>
#include <vector>

class ITreeNode;
using TreeNodeList = std::vector<std::shared_ptr<ITreeNode>>;

// What a tree view needs to know of each of its rows. The node remembers whether it is open.
class ITreeNode
{
public:
    virtual ~ITreeNode() = default;

    virtual QString getTitle() const = 0;
    virtual TreeNodeList getChildNodeList() const = 0;
    virtual bool hasChildNode() const = 0;

    bool isOpenedStatus() const { return m_bOpenStatus; }
    void setOpenedStatus(bool isOpen) { m_bOpenStatus = isOpen; }
    int getLevel() const { return m_nLevel; }
    void setLevel(int level) { m_nLevel = level; }

private:
    bool m_bOpenStatus = false;
    int m_nLevel = 0; // the tree view counts on from the level of its first rows
};
