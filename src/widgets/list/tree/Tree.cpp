#include "widgets/list/tree/Tree.h"

#include "engine/data/query/ListQuery.h"
#include "engine/document/VudirERer.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/list/rows/CellText.h"
#include "widgets/list/tree/TreeAttrib.h"
#include "widgets/list/tree/UITree.h"

#include <QScopedValueRollback>

bool Tree::clearContent(bool isLoadFieldEmpty, bool)
{
    if (isLoadFieldEmpty)
        browseStart(0);
    return true;
}

void Tree::setRunmode()
{
    if (const auto *attrib = getAttrib<TreeAttrib>())
        m_conditions = TreeConditions(*attrib);
    Browse::setRunmode();
    prepareSerialSearch();
}

void Tree::initControl()
{
    if (getAttrib<TreeAttrib>())
        makeControl<UITree>(*this);
}

void Tree::drawItem()
{
    Browse::drawItem();
    if (auto *view = control<UITree>())
        view->draw(getRectangle().getRect().normalized(), getFont());
}

bool Tree::browseStart(int)
{
    makeRootNode();
    return true;
}

void Tree::reloadTableView()
{
    if (auto *view = control<UITree>())
        view->reload();
}

void Tree::refreshHeaderColumn()
{
    if (auto *view = control<UITree>())
        view->rebuild();
}

void Tree::reDBIO(const QStringList &cells)
{
    m_loadFieldValue = cells;
    Browse::reDBIO(QStringList(cells)); // events may remove the node that holds the cells
}

const std::vector<TreeNode *> &Tree::shownNodes() const
{
    if (!m_treeItemList) {
        m_rootNode->setOpenedStatus(true);
        m_treeItemList = m_rootNode->getOpenedChildNodesList();
    }
    return *m_treeItemList;
}

QString Tree::shownValue(const TreeNode &node, int valueIndex) const
{
    const QString value = node.dataRow().value(valueIndex);
    const BrowseAtom *column = findBrowseAtomWithID(valueIndex);
    const bool isTitle = node.level() == 1 && getAttrib<TreeAttrib>()->isRootItem();
    if (!column || isTitle || treeType() == TreeAttrib::ScriptBuilt)
        return value;
    return CellText::modifyDataValue(value, *column);
}

void Tree::expandButtonTapped(int row)
{
    TreeNode *node = nodeAt(row);
    if (!node || (!node->isDoneDBIO() && !loadChildNodes(*node, row == 0 && getAttrib<TreeAttrib>()->isRootItem())))
        return;
    const auto before = int(shownNodes().size());
    if (!node->hasChildNodes())
        node->setFoundEmpty(true);
    else if (node->isOpenedStatus())
        node->closeNode();
    else
        node->setOpenedStatus(true);
    m_treeItemList.reset();
    if (auto *view = control<UITree>())
        view->showFolding(row, int(shownNodes().size()) - before);
}

void Tree::selectRow(int row)
{
    if (m_objDoc)
        m_objDoc->setSelectedAtom(this); // the widget that loses the focus may raise events
    const TreeNode *node = nodeAt(row);
    if (!node || !isInForm())
        return;
    m_pSelectedNode = node;
    reloadTableView();
    reDBIO(node->dataRow());
}

void Tree::doProcessMangerForTouch(int eventId, int row)
{
    runBehindWaitView([this, eventId, row] {
        if (nodeAt(row))
            raiseEvent(eventId, CVarArrayX::arguments({getRealReturnIndex(row)}));
    });
}

QString Tree::parsingWhere(const QString &where, const QString &, int dbIndex) const
{
    if (m_loadFieldValue.isEmpty())
        return "";
    QStringList values;
    for (int column : getLoadFieldIndexList()) {
        if (column < m_loadFieldValue.size())
            values.append(m_conditions.withoutFill(m_loadFieldValue[column], column));
    }
    return fillWhere(where, values, dbIndex);
}

int Tree::treeType() const
{
    const auto *attrib = getAttrib<TreeAttrib>();
    return attrib ? attrib->treeType() : -1;
}

TreeNode *Tree::nodeAt(int row) const
{
    return row >= 0 && size_t(row) < shownNodes().size() ? shownNodes()[row] : nullptr;
}

void Tree::makeRootNode()
{
    const auto *attrib = getAttrib<TreeAttrib>();
    if (!attrib)
        return;
    ++m_nStarts;
    auto root = std::make_unique<TreeNode>();
    if (attrib->isRootItem())
        root->addChildNode(std::make_unique<TreeNode>(QStringList{attrib->rootItemTitle()}));
    else if (!loadChildNodes(*root, true))
        return;
    std::unique_ptr<TreeNode> old = std::exchange(m_rootNode, std::move(root));
    if (!m_userDefineData.isEmpty() && old->hasChildNodes()) // the numbers of the script's nodes stay valid
        m_unshownNodes.addChildNode(std::move(old));
    m_pSelectedNode = nullptr;
    nodesChanged();
    // The row may load a record, which may empty the form and so start this tree again.
    if (m_rootNode->hasChildNodes() && !m_bHandsOverFirstRow) {
        const QScopedValueRollback handing(m_bHandsOverFirstRow, true);
        reDBIO(m_rootNode->getChildNodes().front()->dataRow());
    }
}

bool Tree::loadChildNodes(TreeNode &node, bool isTop)
{
    if (treeType() == TreeAttrib::ScriptBuilt)
        return true;
    const unsigned start = m_nStarts;
    const ListQuery query(*this, listSqlIndex());
    const std::optional<QString> where =
        isTop ? m_conditions.ofRoot(query.source())
              : m_conditions.ofChildren(node.dataRow().value(m_conditions.getFieldKeyIndex()), query.source());
    const QString sql = where ? query.statement(*where) : QString();
    if (sql.isEmpty()) {
        VxLog::info(NoStatementLine);
        return true;
    }
    const std::shared_ptr<VxDataTable> table = query.run(sql);
    if (!table || start != m_nStarts || !isInForm())
        return false;
    std::vector<std::unique_ptr<TreeNode>> nodes;
    for (const VxDataTable::Row &row : table->rowList())
        nodes.push_back(std::make_unique<TreeNode>(row->toStringList()));
    addNodes(node, std::move(nodes));
    node.setDoneDBIO(isTop || node.hasChildNodes());
    return true;
}

// Where keys are not filled up, the condition for the top holds for the rows of all levels.
void Tree::addNodes(TreeNode &top, std::vector<std::unique_ptr<TreeNode>> nodes) const
{
    const auto keyOf = [this](const auto &node) { return m_conditions.levelKeyOf(node->dataRow()); };
    std::ranges::stable_sort(nodes, {}, [&](const auto &node) { return keyOf(node).size(); });
    QHash<QString, TreeNode *> byKey;
    for (std::unique_ptr<TreeNode> &node : nodes) {
        const QString key = keyOf(node);
        TreeNode *parent = byKey.value(m_conditions.keyAbove(key), &top);
        parent->setDoneDBIO(true);
        TreeNode *added = parent->addChildNode(std::move(node));
        if (!key.isEmpty())
            byKey.insert(key, added);
    }
}

void Tree::nodesChanged()
{
    m_treeItemList.reset();
    reloadTableView();
}
