#include "widgets/input/lookup/TreeNode.h"

TreeNode *TreeNode::addChildNode(std::unique_ptr<TreeNode> node)
{
    node->m_objParent = this;
    node->m_nLevel = m_nLevel + 1;
    return m_arChildNodes.emplace_back(std::move(node)).get();
}

std::vector<TreeNode *> TreeNode::getOpenedChildNodesList() const
{
    std::vector<TreeNode *> shown;
    if (!m_bOpenedStatus)
        return shown;
    for (const std::unique_ptr<TreeNode> &child : m_arChildNodes) {
        shown.push_back(child.get());
        const std::vector<TreeNode *> below = child->getOpenedChildNodesList();
        shown.insert(shown.end(), below.begin(), below.end());
    }
    return shown;
}
