/*
 * Ties widgets to table columns and writes the tables with their queries. tieRecord() sorts the
 * records by table and numbers the widgets, while add() and addSelect() collect queries made by
 * hand. write() derives an insert, update, delete and load query for each table and puts the
 * collected ones behind them. The flags of the records are read only then, not when the widget is
 * tied.
 */
#include "samples/writer/DataBinding.h"

#include <algorithm>

namespace sample {

namespace {

constexpr int sqlIndexBase = 10000;

// A text stands between quotes, so that "007" stays a text.
QString valueOf(const InputScndAttrib &record)
{
    const bool isNumber = record.type == InputScndAttrib::Int || record.type == InputScndAttrib::Float ||
                          record.type == InputScndAttrib::Double;
    // With the name AGE, an Int gives #AGE and a Char gives '#AGE'. Dates and images take the
    // quotes too.
    return isNumber ? '#' + record.name : "'#" + record.name + "'";
}

int dataTypeOf(const InputScndAttrib &record)
{
    switch (record.type) {
    case InputScndAttrib::Int:
        return SqlField::Integer;
    case InputScndAttrib::Float:
    case InputScndAttrib::Double:
        return SqlField::Double;
    }
    return SqlField::Unset;
}

} // namespace

void DataBinding::tieRecord(Widget &widget, const Column &column)
{
    // Table 0 stands for the variables without a column: readers take its fields for unbound.
    if (m_tables.empty()) {
        m_tables.push_back(std::make_shared<Table>());
        m_tables.front()->name = "PROPERVAR_TABLE";
    }
    // The database counts as well as the name, so equal table names in two databases stay two
    // tables.
    const auto known = std::find_if(m_tables.begin(), m_tables.end(), [&](const auto &table) {
        return table->name == column.table && table->dbIndex == dbIndex;
    });
    // Taken before the push_back below, which invalidates the iterator. For a new table it equals
    // the old size, the very place that the table is about to get.
    const int tableIndex = int(known - m_tables.begin());
    if (known == m_tables.end()) {
        m_tables.push_back(std::make_shared<Table>());
        m_tables.back()->name = column.table;
        m_tables.back()->dbIndex = dbIndex;
    }
    Table &table = *m_tables[tableIndex];
    auto field = std::make_shared<Field>();
    field->column = column;
    // The cast is unchecked: the widget's record must be an InputScndAttrib or derived from it.
    field->record = std::static_pointer_cast<InputScndAttrib>(widget.record());
    // Table in the upper half, field in the lower: the second field of table 2 gets 2 << 16 | 1 =
    // 131073, and its widget the SQL index 10002. The field is appended only afterwards, so the
    // size is still its own index.
    widget.fieldIndex = tableIndex << 16 | int(table.fields.size());
    widget.sqlIndex = sqlIndexBase + tableIndex;
    table.fields.push_back(field);
}

int DataBinding::add(const std::shared_ptr<Query> &query)
{
    // Counts from 0, which keeps clear of the numbers from sqlIndexBase up for as many as 10,000
    // queries.
    query->sqlIndex = int(m_userQueries.size());
    m_userQueries.push_back(query);
    return query->sqlIndex;
}

int DataBinding::add(const QString &name, const QString &sql)
{
    auto query = std::make_shared<Query>(name, Statement::FreeText);
    query->flags = Query::UserEdit;
    query->dbIndex = dbIndex;
    query->freeText = sql;
    return add(query);
}

int DataBinding::addSelect(const QString &table, const QStringList &columns)
{
    const auto node = std::make_shared<SqlTable>(table);
    node->dbIndex = dbIndex;
    for (const QString &column : columns)
        node->fields.push_back(std::make_shared<SqlField>(column));
    auto query = std::make_shared<Query>(table);
    query->dbIndex = dbIndex;
    query->statement.tables.push_back(node);
    return add(query);
}

void DataBinding::Table::write(Archive &archive) const
{
    constexpr int insertMode = 0;
    archive.objects(fields).int32(dbIndex).int32(insertMode).text("").text("").text(name);
}

std::shared_ptr<Query> DataBinding::Table::query(Kind kind, int number) const
{
    // Indexed by Kind, so the order must follow that enumeration.
    static constexpr Statement::Mode modes[] = {Statement::Insert, Statement::Update, Statement::Delete,
                                                Statement::Select};
    auto query = std::make_shared<Query>(QString(), modes[kind]);
    query->flags = Query::Automatic;
    query->dbIndex = dbIndex;
    query->sqlIndex = number;
    auto table = std::make_shared<SqlTable>(name);
    table->dbIndex = dbIndex;
    query->statement.tables = {table};

    for (size_t i = 0; i < fields.size(); ++i) {
        const InputScndAttrib &record = *fields[i]->record;
        const bool isKey = record.dataFlags & InputScndAttrib::LoadField;
        const bool isWritten = !(record.dataFlags & InputScndAttrib::NotSaved);
        // In a table with rows, a load key tells the rows apart, unless its name starts with
        // RelationPrefix; then it limits the query like the key of a table without rows.
        const bool isRowKey = hasRows && isKey && !record.name.startsWith(RelationPrefix);
        const auto equals = [&record](SqlCondition::Connector connector) {
            return std::make_shared<SqlCondition>("ⓐ" + record.field, SqlCondition::Equal, valueOf(record), connector);
        };
        // A row key goes to the scroll keys for update and delete. For a load it adds no
        // condition, so it doesn't narrow the rows.
        if (isRowKey && (kind == Update || kind == Delete)) {
            query->scrollKeys.push_back(equals(SqlCondition::None));
        } else if (isKey && !isRowKey && (kind == Load || (isWritten && kind != Insert))) {
            // The first condition has no connector and later ones have And. A key that isn't saved
            // still limits a load, but neither an update nor a delete.
            const auto condition = equals(query->statement.where.empty() ? SqlCondition::None : SqlCondition::And);
            query->statement.where.push_back(condition);
            if (kind == Load && !hasRows)
                query->navigationKeys.push_back(condition);
        }
        // Comes after the conditions because a delete needs its keys but lists no columns. Fields
        // that aren't saved appear in the load query only.
        if (kind == Delete || (kind != Load && !isWritten))
            continue;
        auto field = std::make_shared<SqlField>(record.field, record.name);
        field->dataType = dataTypeOf(record);
        // Counts all fields of the table, skipped ones too, to match the index from tieRecord():
        // if the second field of table 2 isn't saved, its insert lists 131072 and then 131074.
        field->fieldIndex = number << 16 | int(i);
        field->isLoadKey = isKey;
        field->autoIncrease = record.dataFlags & InputScndAttrib::AutoIncrease;
        table->fields.push_back(field);
        query->fieldIndexes.append(field->fieldIndex);
    }
    if (hasRows && kind == Load) {
        // Replaces the index of the first field, which also sets the order of the rows. A table
        // with rows therefore needs at least one field.
        query->fieldIndexes[0] = INT_MAX; // marks the serial
        query->statement.orderBy = {std::make_shared<OrderBy>("ⓐ" + fields[0]->record->field)};
    }
    return query;
}

void DataBinding::write(Archive &archive, const QMap<QString, int> &scriptVariables) const
{
    const int version = archive.version("__DM");
    archive.objects(m_tables);

    std::vector<ObjectPtr> kinds;
    // One list for each kind, with the query of table i at place i, table 0 included.
    for (Kind kind : {Insert, Update, Delete, Load}) {
        auto queries = std::make_shared<ObjectList>();
        for (size_t i = 0; i < m_tables.size(); ++i) {
            const std::shared_ptr<Query> query = m_tables[i]->query(kind, int(i));
            if (kind != Load && !listsWrittenFields)
                query->fieldIndexes.clear();
            queries->elements.push_back(query);
        }
        kinds.push_back(queries);
    }
    kinds.push_back(std::make_shared<ObjectList>(std::vector<ObjectPtr>(m_userQueries.begin(), m_userQueries.end())));
    archive.objects(kinds);

    if (version >= 101) {
        archive.int32(int(scriptVariables.size()));
        for (auto variable = scriptVariables.begin(); variable != scriptVariables.end(); ++variable)
            archive.value(variable.key()).value(variable.value());
    }
    if (version >= 106)
        archive.int32(0);
    if (version >= 107) {
        // An English name for each variable, which readers drop.
        archive.int32(int(scriptVariables.size()));
        // Runs through the same map as above, so the names come in the same order, here without
        // type bytes.
        for (auto variable = scriptVariables.begin(); variable != scriptVariables.end(); ++variable)
            archive.text(variable.key());
    }
}

} // namespace sample
