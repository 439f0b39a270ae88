#pragma once

#include "widgets/input/lookup/TreeNode.h"
#include "widgets/list/base/Browse.h"
#include "widgets/list/tree/TreeConditions.h"

// A list whose rows fold open. The children of a node are loaded when it is first opened, or a script adds them. Rows
// are counted among those that show.
//
// TreeScript.cpp holds the members for scripts.
class Tree : public Browse
{
    STORED_CLASS(Tree, Browse)
public:
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    void setRunmode() override;
    void initControl() override;
    void drawItem() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    bool browseStart(int operation) override;
    bool isTree() const override { return true; }
    void reloadTableView() override;
    void refreshHeaderColumn() override;
    QStringList getSelectedRowData() const override { return m_loadFieldValue; }
    void reDBIO(const QStringList &cells) override;

    // For the tree's view
    const std::vector<TreeNode *> &shownNodes() const;
    const TreeNode *selectedNode() const { return m_pSelectedNode; }
    // The value in the format of the column, unless it is a title or comes from a script.
    QString shownValue(const TreeNode &node, int valueIndex) const;
    void expandButtonTapped(int row);
    void selectRow(int row);
    void doProcessMangerForTouch(int eventId, int row); // behind the busy indicator

protected:
    QString parsingWhere(const QString &where, const QString &browseVar, int dbIndex) const override;
    ScriptResult get_ItemProperty(int id, const CVarArrayX &args, VariantX &value) override;

private:
    int treeType() const;
    TreeNode *nodeAt(int row) const; // nullptr outside
    void makeRootNode();
    // false: the query has failed, or the node may have gone meanwhile.
    [[nodiscard]] bool loadChildNodes(TreeNode &node, bool isTop);
    void addNodes(TreeNode &top, std::vector<std::unique_ptr<TreeNode>> nodes) const;
    void nodesChanged();

    ScriptResult set_ColumnState(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult get_TreeType(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_TreeType(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_AddNode(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_RemoveNode(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_InsertColumn(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<Tree> s_members[];
    static const ScriptAction<Tree> s_actions[];
    TreeConditions m_conditions;
    std::unique_ptr<TreeNode> m_rootNode = std::make_unique<TreeNode>();
    mutable std::optional<std::vector<TreeNode *>> m_treeItemList; // made when first asked for
    const TreeNode *m_pSelectedNode = nullptr;
    QStringList m_loadFieldValue; // the row by which following lists search
    unsigned m_nStarts = 0;
    bool m_bHandsOverFirstRow = false;

    QHash<QString, TreeNode *> m_userDefineData; // the script's nodes by their numbers
    TreeNode m_unshownNodes;                     // holds the script's nodes that are not below the root
    int m_nLastNumber = 0;
};
