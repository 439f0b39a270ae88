#pragma once

#include "engine/document/menu/ITreeNode.h"

class CArchiveX;

// An entry of an app's menu. It opens a form, or holds further entries.
class MenuItemX : public ITreeNode
{
public:
    void serialize(CArchiveX &archive);

    QString getTitle() const override { return m_strTitle; }
    QString filePath() const { return m_strExecute; } // of the form, "": none
    const std::vector<std::shared_ptr<MenuItemX>> &childList() const { return m_childList; }
    TreeNodeList getChildNodeList() const override { return {m_childList.begin(), m_childList.end()}; }
    bool hasChildNode() const override { return !m_childList.empty(); }

private:
    QString m_strTitle = "";
    QString m_strExecute = "";
    std::vector<std::shared_ptr<MenuItemX>> m_childList;
};
