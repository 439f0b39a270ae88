/*
 * Writes queries and the trees of nodes below them. Each node writes the fields of its base first
 * and then its own, so a change in a base moves the fields of the types derived from it. Lists
 * start with their length, and a class number precedes a node only where the list or slot can hold
 * several kinds.
 */
#include "samples/writer/Sql.h"

namespace sample {

namespace {

// The number comes from the virtual code(), so a list of tables can mix plain tables (1) with
// subqueries (2).
void writeNode(Archive &archive, const SqlNode &node)
{
    archive.int32(node.code());
    node.write(archive);
}

void writeNodes(Archive &archive, const SqlNodes &nodes)
{
    archive.int32(int(nodes.size()));
    // Entries are dereferenced unchecked, so a list must not hold null; only the operands of a
    // condition may be absent.
    for (const auto &node : nodes)
        writeNode(archive, *node);
}

// Records that stand without class numbers in front.
template <class List> void writeRecords(Archive &archive, const List &records)
{
    archive.int32(int(records.size()));
    for (const auto &record : records)
        record->write(archive);
}

void writeStrings(Archive &archive, const QStringList &strings)
{
    archive.int32(int(strings.size()));
    for (const QString &string : strings)
        archive.text(string);
}

std::shared_ptr<SqlNode> operand(const QString &text)
{
    return text.isEmpty() ? nullptr : std::make_shared<Expression>(text);
}

} // namespace

// An empty text makes an absent operand. The third operand starts absent and has to be set
// afterwards where a condition needs it.
SqlCondition::SqlCondition(const QString &first, Operator nodeComparison, const QString &second,
                           Connector nodeConnector)
    : connector(nodeConnector), comparison(nodeComparison), operands{operand(first), operand(second), nullptr}
{}

void SqlCondition::write(Archive &archive) const
{
    Expression::write(archive);
    archive.int32(connector).int32(comparison);
    for (const auto &node : operands) {
        // There are three flags whatever the operator: a comparison of two operands gives true,
        // node, true, node, false.
        archive.boolean(node != nullptr);
        if (node)
            writeNode(archive, *node);
    }
}

void Join::write(Archive &archive) const
{
    Expression::write(archive);
    archive.int32(kind);
    writeNodes(archive, conditions);
}

void OrderBy::write(Archive &archive) const
{
    Expression::write(archive);
    archive.boolean(ascending);
}

void Tie::write(Archive &archive) const
{
    SqlNode::write(archive);
    archive.text(name).text(variable).int32(isScriptVariable);
}

// The column serves as both text and name. Without a variable the list stays empty, rather than
// holding a lone "#".
SqlField::SqlField(const QString &column, const QString &variable) : SqlNode(column), name(column)
{
    if (!variable.isEmpty())
        variables.append('#' + variable);
}

void SqlField::write(Archive &archive) const
{
    const int version = archive.version("VK_SQLNode");
    SqlNode::write(archive);
    archive.text(name).text(alias).text(tail);
    writeStrings(archive, variables);
    archive.int32(kind).int32(dataType).int32(fieldIndex).boolean(isLoadKey);
    // The three optional parts build on each other: version 101 adds the key, 102 also the number
    // for autoIncrease, 103 also the ties.
    if (version > 100)
        archive.text(key);
    if (version >= 102)
        archive.int32(autoIncrease);
    if (version >= 103)
        writeRecords(archive, ties);
}

void SqlTable::write(Archive &archive) const
{
    SqlNode::write(archive);
    archive.int32(dbIndex).int32(index).int32(kind).int32(tag);
    writeRecords(archive, fields);
}

void SqlParameter::write(Archive &archive) const
{
    SqlNode::write(archive);
    archive.boolean(isDbBase).boolean(isUsed).int32(length).int32(direction).int32(dataType);
    writeStrings(archive, variables);
}

void Procedure::write(Archive &archive) const
{
    SqlNode::write(archive);
    archive.int32(dbIndex);
    writeRecords(archive, parameters);
}

void Statement::write(Archive &archive) const
{
    SqlNode::write(archive);
    archive.boolean(distinct).boolean(unionAll).int32(mode);
    // This order is the order in the file. An empty list still writes its count of 0, which keeps
    // the later ones in place.
    for (const SqlNodes *list : {&tables, &joins, &where, &groupBy, &having, &orderBy, &unions, &procedures})
        writeNodes(archive, *list);
}

void SubQuery::write(Archive &archive) const
{
    SqlTable::write(archive);
    archive.boolean(statement != nullptr);
    // No class number is needed, as the type is fixed. Statements may nest through their tables,
    // but one must not contain itself, or the recursion never ends.
    if (statement)
        statement->write(archive);
}

void Query::write(Archive &archive) const
{
    const int version = archive.version("__DQM");
    statement.write(archive);
    archive.int32(flags).int32(dbIndex).int32(sqlIndex).int32(page).text(tieLoad).text(freeText);
    writeRecords(archive, navigationKeys);
    writeRecords(archive, scrollKeys);
    if (version > 100) {
        archive.int32(int(fieldIndexes.size()));
        for (int index : fieldIndexes)
            archive.objectValue(index);
    }
    if (version >= 102)
        archive.int32(0);
}

} // namespace sample
