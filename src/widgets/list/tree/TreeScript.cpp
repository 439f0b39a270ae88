// The members of a tree for scripts.

#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "widgets/list/base/ListScript.h"
#include "widgets/list/tree/Tree.h"
#include "widgets/list/tree/TreeAttrib.h"

namespace {

// The one item property that get_ItemProperty() works out itself; the others go on to
// getColumnProperty().
constexpr int ColumnRole = 421;

// The roles of columns, as scripts name them
enum Role { PlainColumn = 1176, ParentColumn, ChildColumn };
// In the order of displayOrHide(): the id less ShownColumn is 0 for a shown column and 1 for a
// hidden one.
enum State { ShownColumn = 1200, HiddenColumn };
// Indexed by TreeAttrib::Type, so the order must follow that enum: LevelKey is 1180,
// ParentAndChild 1181, ScriptBuilt 1156.
constexpr int TreeTypes[] = {1180, 1181, 1156};

} // namespace

// A nullptr stands where a member has no reader or no writer. Handlers that serve several ids
// receive the id and tell them apart by it.
const ScriptMember<Tree> Tree::s_members[] = {
    // short number, id, read, write
    {0, MemberId::DataSource, &Tree::get_ItemProperty, nullptr},
    {1, MemberId::Table, &Tree::get_ItemProperty, nullptr},
    {2, MemberId::Field, &Tree::get_ItemProperty, nullptr},
    {3, MemberId::FieldType, &Tree::get_ItemProperty, nullptr},
    {4, MemberId::ColumnLabel, &Tree::get_ItemProperty, &Tree::set_ItemProperty},
    {5, MemberId::ColumnVariable, &Tree::get_ItemProperty, &Tree::set_NULL_EX},
    {6, ListMember::IsLoadField, &Tree::get_ItemProperty, nullptr},
    {7, ColumnRole, &Tree::get_ItemProperty, nullptr},
    {8, 422, nullptr, &Tree::set_ColumnState},
    {16, 425, &Tree::get_TreeType, &Tree::set_TreeType},
    {20, MemberId::BorderStyle, &Tree::get_WindowProperty, &Tree::set_WindowProperty},
    {21, MemberId::Hidden, nullptr, &Tree::set_GdiProperty},
    {22, MemberId::Vanish, nullptr, &Tree::set_GdiProperty},
    {23, MemberId::Disabled, nullptr, &Tree::set_GdiProperty},
    {24, MemberId::BackColour, &Tree::get_WindowProperty, &Tree::set_WindowProperty},
    {25, MemberId::Font, &Tree::get_GdiProperty, &Tree::set_GdiProperty},
    {26, MemberId::VariableName, &Tree::get_RefProperty, nullptr},
    {27, MemberId::ReferenceVariable, &Tree::get_RefProperty, &Tree::set_RefProperty},
    {30, MemberId::Width, &Tree::get_AtomProperty, &Tree::set_AtomProperty},
    {31, MemberId::Height, &Tree::get_AtomProperty, &Tree::set_AtomProperty},
};

// Adding and removing a node can each be reached by two ids. The handlers take no id, so both ways
// do the same.
const ScriptAction<Tree> Tree::s_actions[] = {
    {36, MemberId::Move, &Tree::raw_MoveAtom},
    {39, MemberId::InsertRow, &Tree::raw_AddNode},
    {40, MemberId::DeleteRow, &Tree::raw_RemoveNode},
    {41, ListMember::InsertColumn, &Tree::raw_InsertColumn},
    {52, 472, &Tree::raw_AddNode},
    {53, 473, &Tree::raw_RemoveNode},
};

ScriptResult Tree::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Tree::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Tree::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult Tree::get_ItemProperty(int id, const CVarArrayX &args, VariantX &value)
{
    if (!getAttrib<TreeAttrib>())
        return ScriptResult::NoRecord;
    if (args.isEmpty())
        return ScriptResult::BadArguments;
    // Set before the search, so that the label or role of an unknown column reads as an empty text
    // instead of failing.
    value.setValueWithString("");
    const BrowseAtom *column = findBrowseAtomWithID(columnOf(args[1]));
    if (!column)
        return id == MemberId::ColumnLabel || id == ColumnRole ? ScriptResult::Done : ScriptResult::NoRecord;
    if (id != ColumnRole)
        return getColumnProperty(*this, *column, id, value);
    // A column that is marked as both parent and child reports the parent role.
    value = int(column->isParent() ? ParentColumn : column->isChild() ? ChildColumn : PlainColumn);
    return ScriptResult::Done;
}

ScriptResult Tree::set_ColumnState(int, const CVarArrayX &args, const VariantX &value)
{
    if (args.isEmpty())
        return ScriptResult::BadArguments;
    BrowseAtom *column = findBrowseAtomWithID(columnOf(args[1]));
    if (!column)
        return ScriptResult::NoRecord;
    const int state = value.toInt();
    // Other values and a state the column already has are passed over without an error, which
    // spares a needless new start of the list.
    if ((state == ShownColumn || state == HiddenColumn) && state - ShownColumn != column->displayOrHide()) {
        column->setDisplayOrHide(state - ShownColumn);
        refreshHeaderColumn();
        browseStart(1);
    }
    return ScriptResult::Done;
}

ScriptResult Tree::get_TreeType(int, const CVarArrayX &, VariantX &value)
{
    if (!getAttrib<TreeAttrib>())
        return ScriptResult::NoRecord;
    // The cast turns a negative type into a huge number, so one comparison catches both ends, and
    // a type outside the table reads as 0.
    value = size_t(treeType()) < std::size(TreeTypes) ? TreeTypes[treeType()] : 0;
    return ScriptResult::Done;
}

ScriptResult Tree::set_TreeType(int, const CVarArrayX &, const VariantX &)
{
    // Assigning a type is accepted but changes nothing.
    return getAttrib<TreeAttrib>() ? ScriptResult::Done : ScriptResult::NoRecord;
}

// Arguments: the values joined by "$", and the number of the parent. Answers the number of the new node.
ScriptResult Tree::raw_AddNode(const CVarArrayX &args, VariantX &value)
{
    // Stays 0 when nothing is added; real numbers begin at 1.
    value = 0;
    if (treeType() != TreeAttrib::ScriptBuilt)
        return ScriptResult::Done;
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    // "a$b" gives the cells a and b. An array gives a node without cells.
    const QStringList cells = args[1].isVarArray() ? QStringList() : args[1].toStringX().split(u'$');
    const QString parentNumber = args.argCount() < 2 ? "" : args[2].toStringX();
    // Only an empty or absent number means the top of the tree. A number that is not known, 0
    // included, puts the node among the unshown ones, where it still gets a number and can take
    // children.
    TreeNode *parent =
        parentNumber.isEmpty() ? m_rootNode.get() : m_userDefineData.value(parentNumber, &m_unshownNodes);
    TreeNode *node = parent->addChildNode(std::make_unique<TreeNode>(cells));
    // Counted up before use, so the first node is 1 and 0 stays free to mean all nodes in
    // raw_RemoveNode(). Numbers of removed nodes are not given again until everything is removed.
    node->setUniqueNumber(QString::number(++m_nLastNumber));
    m_userDefineData.insert(node->uniqueNumber(), node);
    nodesChanged();
    value = m_nLastNumber;
    return ScriptResult::Done;
}

// Argument: the number of the node; 0 removes all nodes.
ScriptResult Tree::raw_RemoveNode(const CVarArrayX &args, VariantX &value)
{
    value = 0;
    if (treeType() != TreeAttrib::ScriptBuilt)
        return ScriptResult::Done;
    const QString number = args.argCount() < 1 ? "0" : args[1].toStringX();
    if (Kiss::toInt32(number) == 0) {
        // The hash and the selection hold plain pointers into the two trees, so they are emptied
        // before the nodes are destroyed.
        m_userDefineData.clear();
        m_nLastNumber = 0;
        m_pSelectedNode = nullptr;
        m_rootNode->removeAllChildNodes();
        m_unshownNodes.removeAllChildNodes();
    } else if (TreeNode *node = m_userDefineData.value(number)) {
        // The descendants go together with their node. Their numbers and a selection among them
        // must be dropped first, or they would point to destroyed nodes.
        for (const TreeNode *gone : node->withDescendants()) {
            m_userDefineData.remove(gone->uniqueNumber());
            if (gone == m_pSelectedNode)
                m_pSelectedNode = nullptr;
        }
        // Comes last, because the parent owns the node and the loop above still reads it.
        node->parent()->removeChildNode(node);
    }
    // Also reached when the number is unknown and nothing was removed. The answer is 0 in each
    // case.
    nodesChanged();
    return ScriptResult::Done;
}

// Arguments: the position or the name of the column before, width, alignment, name, data type, decimals.
ScriptResult Tree::raw_InsertColumn(const CVarArrayX &args, VariantX &value)
{
    value = 0;
    auto *attrib = getAttrib<TreeAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    const int count = args.argCount();
    // Position and width are required; the arguments after them have defaults.
    if (count < 2)
        return ScriptResult::BadArguments;
    auto column = std::make_shared<BrowseAtom>();
    column->setWidth(args[2].toInt());
    // Turns the script's constants into numbers from 0, with AlignLeft as 0. The subtraction is
    // done in 64 bits so that an extreme argument cannot overflow it.
    column->setAlignType(count < 3 ? 0 : int(qint64(args[3].toInt()) - ListConstant::AlignLeft));
    column->setBrowseVar(count < 4 ? "" : args[4].toStringX());
    column->setLabel(column->browseVar());
    column->setDataType(count < 5 ? "char" : args[5].toStringX());
    // -1 stands for no decimals given and leaves the display unset. So does a data type other than
    // float or int.
    const int decimals = count < 6 ? -1 : args[6].toInt();
    if (decimals >= 0 && (column->dataType() == u"float" || column->dataType() == u"int"))
        column->setDisplay(DisplayKind::Period + QString::number(decimals));

    const int named = columnOf(args[1]);
    // A name puts the new column behind the one it names: found at 2, it gives position 3. A
    // position is used as columnOf() answers it, and so is the negative result for an unknown
    // name.
    attrib->insertColumn(args[1].type() == VariantX::String && named >= 0 ? named + 1 : named, std::move(column));
    refreshHeaderColumn();
    return ScriptResult::Done;
}
