/*
 * Links rows into a tree in which each node owns its children, and walks it with vectors of plain
 * pointers. Closing and deleting both start from withDescendants(). Those pointers hold only until
 * their nodes are removed.
 */
#include "widgets/input/lookup/TreeNode.h"

TreeNode::~TreeNode()
{
    removeAllChildNodes();
}

TreeNode *TreeNode::addChildNode(std::unique_ptr<TreeNode> node)
{
    node->m_objParent = this;
    // Nodes already below the added one keep their old levels, so build from the top down.
    node->m_nLevel = m_nLevel + 1;
    return m_arChildNodes.emplace_back(std::move(node)).get();
}

void TreeNode::removeChildNode(const TreeNode *node)
{
    std::erase_if(m_arChildNodes, [node](const std::unique_ptr<TreeNode> &child) { return child.get() == node; });
}

void TreeNode::removeAllChildNodes()
{
    if (!hasChildNodes())
        return;
    // A child's pointer is popped before its parent's clear() deletes the child.
    std::vector<TreeNode *> nodes = withDescendants();
    for (; !nodes.empty(); nodes.pop_back()) // from below, so that each node goes without children
        nodes.back()->m_arChildNodes.clear();
}

std::vector<TreeNode *> TreeNode::getOpenedChildNodesList() const
{
    std::vector<TreeNode *> shown;
    std::vector<TreeNode *> waiting; // the next node stands last
    for (const TreeNode *node = this;;) {
        if (node->m_bOpenedStatus) {
            // Backwards, so that the first child is taken first: open A with child A1, then B,
            // gives A, A1, B.
            for (auto child = node->m_arChildNodes.rbegin(); child != node->m_arChildNodes.rend(); ++child)
                waiting.push_back(child->get());
        }
        if (waiting.empty())
            return shown;
        node = shown.emplace_back(waiting.back());
        waiting.pop_back();
    }
}

std::vector<TreeNode *> TreeNode::withDescendants()
{
    std::vector<TreeNode *> nodes = {this};
    // By index, since push_back() may move the vector's storage.
    for (size_t i = 0; i < nodes.size(); ++i) {
        for (const std::unique_ptr<TreeNode> &child : nodes[i]->m_arChildNodes)
            nodes.push_back(child.get());
    }
    return nodes;
}

void TreeNode::closeNode()
{
    for (TreeNode *node : withDescendants())
        node->m_bOpenedStatus = false;
}
