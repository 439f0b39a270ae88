#pragma once

#include "widgets/list/base/BrowseAttrib.h"

// The record of a tree: how its rows find their parents, and whether one row stands above all.
class TreeAttrib : public BrowseAttrib
{
    STORED_CLASS(TreeAttrib, BrowseAttrib)
public:
    enum Type { LevelKey, ParentAndChild, ScriptBuilt };

    void serialize(CArchiveX &archive) override;

    int treeType() const { return m_nTreeType; }
    bool isRootItem() const { return m_bRootItem; }
    const QString &rootItemTitle() const { return m_strRootItemTitle; }

private:
    int m_nTreeType = LevelKey;
    bool m_bRootItem = false;
    QString m_strRootItemTitle = "";
};
