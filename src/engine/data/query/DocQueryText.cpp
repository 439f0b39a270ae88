// How a form's query becomes the text of a statement.

#include "engine/app/AppSetting.h"
#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/query/FieldNode.h"
#include "engine/data/query/SqlConditionExprNode.h"
#include "engine/data/query/TableNode.h"
#include "engine/data/sql/DbLib.h"
#include "engine/data/sql/SqlPieces.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/QorDoc.h"

#include <QRegularExpression>
#include <QScopeGuard>

#include <algorithm>

namespace {

const QString g_subQuery = QStringLiteral("#부질의("); // "sub-query", with the name of a query behind it

// In a second pair of parentheses only the first row of a query would count.
bool isInParentheses(QStringView before, QStringView after)
{
    static const QRegularExpression start(QStringLiteral(R"(\b(IN|EXISTS|ANY|ALL|SOME)\s*\(\s*\z)"),
                                          QRegularExpression::CaseInsensitiveOption);
    return after.trimmed().startsWith(u')') && before.toString().contains(start);
}

bool hasOr(const QString &condition)
{
    static const QRegularExpression word(QStringLiteral(R"(\bOR\b)"), QRegularExpression::CaseInsensitiveOption);
    return condition.contains(word);
}

QString textOf(const SQLNode *operand)
{
    if (!operand)
        return "";
    const auto *query = dynamic_cast<const DBMgrNode *>(operand);
    return query ? '(' + query->toQuery() + ')' : operand->getText();
}

// The comparison alone, without the AND or OR in front.
QString comparison(const SqlConditionExprNode &condition)
{
    constexpr int isNull = 11; // an operator that the conditions of inner queries don't know
    const QString first = textOf(condition.getFirstOperand());
    if (!first.isEmpty() && condition.getOperator() == isNull)
        return first + " IS NULL";
    const QString third = textOf(condition.getThirdOperand());
    // Servers have always got a second blank in front of the third operand.
    return condition.compared(first, textOf(condition.getSecondOperand()), third.isEmpty() ? third : ' ' + third);
}

QString makeConditionQuery(const SQLNode &node)
{
    const auto *condition = dynamic_cast<const SqlConditionExprNode *>(&node);
    return condition ? condition->connected(comparison(*condition)) : node.toQuery();
}

QString makeConditions(const SQLNode::NodeList &nodes)
{
    QString text;
    for (const auto &node : nodes)
        text += makeConditionQuery(*node);
    return SqlConditionExprNode::withoutConnector(text);
}

// Whether a list of columns has these already, in whatever direction it sorts by them.
bool hasColumns(const QString &list, const QString &columns)
{
    static const QRegularExpression comma(QStringLiteral(R"(\s*,\s*)"));
    const auto plain = [](QString text) { return ',' + text.trimmed().replace(comma, ",") + ','; };
    const QString wanted = plain(columns);
    return plain(list).contains(wanted) || plain(list).contains(wanted.chopped(1) + " DESC,");
}

// A condition that asks for both.
QString joined(const QString &where, const QString &condition)
{
    if (where.isEmpty() || condition.isEmpty())
        return where + condition;
    const auto whole = [](const QString &text) {
        const bool isOne = !hasOr(text) || (text.startsWith(u'(') && text.indexOf(u')') == text.size() - 1);
        return isOne ? text : '(' + text + ')';
    };
    return whole(where) + " AND " + whole(condition);
}

// NO = #V is no part of ORDER_NO = #V2.
QRegularExpression wholeCondition(const QString &condition)
{
    return QRegularExpression(R"((?<![\w.]))" + QRegularExpression::escape(condition) + R"((?![\w.@]))",
                              QRegularExpression::UseUnicodePropertiesOption);
}

// The value of an INSERT for that column: the name of its variable, between quotes when the column holds texts.
QString getInsertValueQuery(const FieldNode &field)
{
    const QString variable = field.getLinkedVariables().value(0);
    if (variable.isEmpty())
        return "NULL";
    const bool isText = QList<int>{0, 5, 14, 15}.contains(field.getDataType());
    return isText && field.getFieldKind() != FieldNode::Expression ? '\'' + variable + '\'' : variable;
}

// A column that is kept gets its own value: so the statement is one even when nothing has changed, and finds its
// record.
QString getUpdateValueQuery(const FieldNode &field, const QList<KeptColumn> &keptColumns)
{
    const QString column = field.toQuery();
    const bool isKept = std::ranges::any_of(keptColumns, [&](const KeptColumn &kept) {
        return kept.name.compare(column, Qt::CaseInsensitive) == 0 &&
               (kept.variable.isNull() || kept.variable == field.getLinkedVariables().value(0));
    });
    return column + " = " + (isKept ? column : getInsertValueQuery(field));
}

} // namespace

// One statement in the making.
struct DocQueryMgr::Build
{
    DBMaster *master;
    int operation;
    int dbKind;
    QueryRow row;
    QueryValues values;
    QString where{}; // a further condition
};

QString DocQueryMgr::toQuery(DBMaster *master, int operation, int dbKind)
{
    return toQuery(master, operation, dbKind, m_nSqlMode, {});
}

QString DocQueryMgr::toQuery(DBMaster *master, int operation, int dbKind, int sqlMode, const QueryRow &row)
{
    const bool hasNewKey = master && sqlMode == Insert && !row.realDataList;
    CAtom *newKey = hasNewKey ? master->getPrefixofAtom(*this) : nullptr;
    Build build{master, operation, dbKind, row, QueryValues(master, dbKind, row, newKey)};
    return this->build(build, sqlMode);
}

QString DocQueryMgr::toQueryWhere(DBMaster *master, int operation, int dbKind, const QString &where, const CAtom *asker)
{
    const QueryRow row{.asker = asker};
    Build build{master, operation, dbKind, row, QueryValues(master, dbKind, row), aliased(where)};
    return this->build(build, m_nSqlMode);
}

QString DocQueryMgr::build(Build &build, int sqlMode)
{
    if (m_bIsBuilding)
        return "";
    m_bIsBuilding = true;
    const auto done = qScopeGuard([this] { m_bIsBuilding = false; });
    switch (sqlMode) {
    case Select:
        return unsealed(makeSelectQuery(build));
    case Insert:
        return unsealed(makeInsertQuery(build));
    case Update:
        return unsealed(makeUpdateQuery(build));
    case Delete:
        return unsealed(makeDeleteQuery(build));
    case FreeText:
        return unsealed(makeFreeQuery(build));
    default:
        return "";
    }
}

// The kinds of statements

QString DocQueryMgr::makeSelectQuery(Build &build)
{
    const auto clause = [&](ModifyPart part, const QString &text) {
        return replaceSubQuery(build, getRealQueryPart(replaceAliasSymbol(text, isUseAliasSymbol()), part));
    };
    QString fields = clause(Fields, makeFieldClause(Select));
    QString from = clause(From, makeFromClause(Select));
    QString where = clause(Where, makeWhereClause());
    const QString groupBy = clause(GroupBy, makeListClause(GroupBy, m_arGroupByList));
    const QString having = clause(Having, m_presetClauses.value(Having, makeConditions(m_arHavingList)));
    QString orderBy = clause(OrderBy, makeListClause(OrderBy, m_arOrderByList));
    const QString unions = clause(Union, makeUnionQuery(build));
    where = joined(where, replaceSubQuery(build, build.where));
    makePrevNextExpr(build, fields, where, orderBy, from);
    where = build.values.exchange(where, true);

    const QString head = QString(m_bUnionAll ? "ALL SELECT" : "SELECT") + (m_bDistinct ? " DISTINCT" : "");
    QString sql = head + ' ' + fields;
    const auto append = [&sql](const char *word, const QString &text) {
        if (!text.isEmpty())
            sql += word + text;
    };
    append(" FROM ", from);
    append(" WHERE ", where);
    append(" GROUP BY ", groupBy);
    append(" HAVING ", having);
    append(" UNION ", unions);
    append(" ORDER BY ", orderBy);
    sql = exchangeRealTable(replaceAliasSymbol(sql, isUseAliasSymbol()));
    return build.row.realDataList ? sql : build.values.exchange(sql, false);
}

// INSERT, UPDATE and DELETE write to one table, whose columns need no alias.
QString DocQueryMgr::finished(Build &build, const QString &sql)
{
    return build.values.exchange(exchangeRealTable(replaceSubQuery(build, replaceAliasSymbol(sql, false))), false);
}

QString DocQueryMgr::makeInsertQuery(Build &build)
{
    return finished(build, "INSERT INTO " + getRealQueryPart(makeFromClause(Insert), From) + '(' +
                               getRealQueryPart(makeFieldClause(Insert), Fields) + ") VALUES (" +
                               makeValueClause(build, Insert) + ')');
}

QString DocQueryMgr::makeUpdateQuery(Build &build)
{
    return finished(build, "UPDATE " + getRealQueryPart(makeFromClause(Update), From) + " SET " +
                               makeValueClause(build, Update) + makeRowWhere(build, true));
}

QString DocQueryMgr::makeDeleteQuery(Build &build)
{
    const bool isRow = build.row.realDataList;
    return finished(build,
                    "DELETE FROM " + getRealQueryPart(makeFromClause(Delete), From) + makeRowWhere(build, isRow));
}

QString DocQueryMgr::makeFreeQuery(Build &build)
{
    // Its author names the tables: a circled letter is part of a text.
    const QString sql = replaceSubQuery(build, getRealQueryPart(m_strUserDefineSql, From));
    return build.values.exchange(exchangeRealTable(sql), false);
}

// The clauses

// Columns that belong to a further variable have no part in a statement.
std::vector<const FieldNode *> DocQueryMgr::getWrittenFields(int sqlMode) const
{
    constexpr int readOnly = 1;
    std::vector<const FieldNode *> fields;
    for (const auto &node : m_arTableList) {
        const auto *table = dynamic_cast<const TableNode *>(node.get());
        if (!table || (sqlMode == Insert && table->getTableKind() == readOnly))
            continue;
        for (const auto &field : table->getFields()) {
            if (field->getTieNodes().empty() && !field->toQuery().isEmpty())
                fields.push_back(field.get());
        }
    }
    return fields;
}

std::vector<const FieldNode *> DocQueryMgr::getSelectFields() const
{
    std::vector<const FieldNode *> fields = getWrittenFields(Select);
    if (m_bIsBrowse)
        std::ranges::stable_sort(fields, {}, &FieldNode::getFieldIndex);
    return fields;
}

QString DocQueryMgr::makeFieldClause(int sqlMode)
{
    QStringList texts;
    m_alSelectOutputAtoms.clear();
    for (const FieldNode *field : sqlMode == Select ? getSelectFields() : getWrittenFields(sqlMode)) {
        texts.append(field->toQuery());
        QString variable = field->getLinkedVariables().value(0, "");
        m_alSelectOutputAtoms.append(variable.startsWith(u'#') ? variable.remove(u'#') : variable);
    }
    return m_presetClauses.value(Fields, texts.join(", "));
}

QString DocQueryMgr::makeValueClause(const Build &build, int sqlMode) const
{
    QStringList values;
    for (const FieldNode *field : getWrittenFields(sqlMode))
        values.append(sqlMode == Insert ? getInsertValueQuery(*field)
                                        : getUpdateValueQuery(*field, build.row.keptColumns));
    return m_presetClauses.value(Values, values.join(" , "));
}

QString DocQueryMgr::makeFromClause(int sqlMode) const
{
    if (m_presetClauses.contains(From))
        return m_presetClauses[From];
    if (sqlMode == Select)
        return getSelectFromQuery();
    return m_arTableList.empty() ? "" : m_arTableList.front()->toQuery();
}

QString DocQueryMgr::makeWhereClause() const
{
    return m_presetClauses.value(Where, makeConditions(m_arWhereList));
}

// Picks the record, or a row of a list. The row's own key is left out when all rows of the record are deleted, unless
// that would delete the whole table.
QString DocQueryMgr::makeRowWhere(Build &build, bool isWhere)
{
    QString where = makeWhereClause();
    if (!build.row.isDeleteMode || where.isEmpty()) {
        for (const auto &condition : m_scrollWhereInfoList)
            where = joined(where, comparison(*condition));
    }
    where = getRealQueryPart(where, Where);
    return where.isEmpty() ? "" : " WHERE " + (isWhere ? build.values.exchange(where, true) : where);
}

QString DocQueryMgr::makeListClause(ModifyPart part, const NodeList &nodes) const
{
    QStringList texts;
    for (const auto &node : nodes)
        texts.append(node->toQuery());
    return m_presetClauses.value(part, texts.join(" , "));
}

QString DocQueryMgr::makeUnionQuery(Build &build)
{
    if (m_presetClauses.contains(Union))
        return m_presetClauses[Union];
    QStringList members;
    for (const auto &node : m_arUnionList) {
        DocQueryMgr member;
        member.open(*node);
        member.setDocument(m_pDoc);
        const bool isReference = member.getText().contains(g_subQuery);
        // SQLite takes no parentheses around a member.
        const char *head = build.dbKind == DataSourceInfo::Sqlite ? "SELECT * FROM " : "";
        const QString text =
            isReference ? head + member.getText() : sealed(member.toQuery(build.master, PresentRecord, build.dbKind));
        if (!text.isEmpty())
            members.append(text);
    }
    return members.join(" UNION ");
}

// The record before or behind the present one, by the last of the keys. The others stay as they are.
void DocQueryMgr::makePrevNextExpr(const Build &build, QString &fields, QString &where, QString &orderBy,
                                   const QString &from) const
{
    const bool isPrevious = build.operation == RecordOperation::Previous;
    if (m_prevNextKeyInfoList.empty())
        return;
    const SqlConditionExprNode &condition = *m_prevNextKeyInfoList.back();
    const QString key = replaceAliasSymbol(textOf(condition.getFirstOperand()), isUseAliasSymbol());
    const QString present = replaceAliasSymbol(comparison(condition), isUseAliasSymbol());
    if (present.isEmpty())
        return;
    const QRegularExpression whole = wholeCondition(present);
    const auto with = [&](const QString &text) {
        return where.contains(whole) ? QString(where).replace(whole, text) : joined(where, text);
    };
    if (!isPrevious && build.operation != RecordOperation::Next) {
        where = with(present);
        return;
    }

    QString wanted = QString(present).replace(u'=', isPrevious ? u'<' : u'>');
    const QString order = key + (isPrevious ? " DESC" : " ASC");
    const bool isMsSql = build.dbKind == DataSourceInfo::MsSql;
    const bool hasOrder = !orderBy.isEmpty(); // of its own, in which the first row may be another record
    if (!hasOrder)
        orderBy = order;
    else if (!isMsSql && !orderBy.contains(order)) // MS SQL refuses to sort by a column twice
        orderBy += ", " + order;
    if (isMsSql && !hasOrder)
        fields.prepend("TOP 1 ");
    else if (QList<int>{DataSourceInfo::MsSql, 1, DataSourceInfo::MySql, DataSourceInfo::Sqlite}.contains(build.dbKind))
        wanted = QStringLiteral("%1 = (SELECT %2(%1) FROM %3 WHERE %4)")
                     .arg(key, QString(isPrevious ? "MAX" : "MIN"), from, with(wanted));
    where = with(wanted);
}

// Changes by scripts and lists

void DocQueryMgr::setModifyPartSQL(int part, bool append, const QString &text)
{
    if (part < From || part > Whole)
        return;
    m_bWholeModify = m_bWholeModify || part == Whole;
    m_modifiedClauses[part == Whole ? int(From) : part] = {append, text};
}

void DocQueryMgr::initModifyQuery()
{
    m_modifiedClauses.clear();
}

QString DocQueryMgr::getRealQueryPart(const QString &clause, ModifyPart part) const
{
    const auto change = m_modifiedClauses.constFind(part);
    if (change == m_modifiedClauses.cend())
        return clause;
    const QString text = clause.section(QStringLiteral("#ORACLE_8#"), 0, 0);
    if (!change->append)
        return change->text;
    if (text.isEmpty() || change->text.isEmpty())
        return text + change->text;

    const bool isCondition = part == Where || part == Having;
    const QString connector = m_bWholeModify ? " " : " AND ";
    const bool isThere = isCondition || m_bWholeModify
                             ? (connector + text + connector).contains(connector + change->text + connector)
                             : hasColumns(text, change->text);
    if (isThere && !(isCondition && hasOr(text)))
        return text;
    if (m_bWholeModify) // the text brings its own connector
        return (isCondition ? '(' + text + ')' : text) + ' ' + change->text;
    return isCondition ? joined('(' + text + ')', change->text) : text + ", " + change->text;
}

void DocQueryMgr::setPreset(ModifyPart part, const QString &text)
{
    if (text.isEmpty())
        m_presetClauses.remove(part);
    else
        m_presetClauses[part] = text;
}

// What clauses have in common

// "#부질의(NAME)" becomes the form's query of that name.
QString DocQueryMgr::replaceSubQuery(Build &build, const QString &text)
{
    if (!build.master || !text.contains(g_subQuery))
        return text;
    QString result;
    qsizetype done = 0;
    for (qsizetype start; (start = text.indexOf(g_subQuery, done)) >= 0;) {
        const qsizetype name = start + g_subQuery.size();
        if (sqlPieces(QStringView(text).first(name), build.dbKind).last().kind != SqlPiece::Code) {
            result += text.sliced(done, name - done); // part of a text or remark, which the query could end
            done = name;
            continue;
        }
        const qsizetype end = text.indexOf(u')', name);
        if (end < 0)
            break;
        const auto &queries = build.master->getAtSqlKindManager(SqlKind::List);
        const auto query = std::ranges::find_if(queries, [&](const auto &one) {
            return one && !one->isAutoSQL() && one->isUserEdit() && one->getText() == text.sliced(name, end - name);
        });
        const QString sql = query == queries.end() ? "" : (*query)->toQuery(build.master, PresentRecord, build.dbKind);
        result += text.sliced(done, start - done);
        if (sql.isEmpty())
            result += text.sliced(start, end + 1 - start);
        else if (isInParentheses(result, QStringView(text).sliced(end + 1)))
            result += sealed(sql);
        else
            result += '(' + sealed(sql) + ')';
        done = end + 1;
    }
    return result + text.sliced(done);
}

bool DocQueryMgr::isUseAliasSymbol() const
{
    constexpr int withoutAlias = 2;
    return std::ranges::count_if(m_arTableList, [](const auto &node) {
               const auto *table = dynamic_cast<const TableNode *>(node.get());
               return table && table->getTableKind() != withoutAlias;
           }) > 1;
}

QString DocQueryMgr::replaceAliasSymbol(const QString &text, bool useAlias)
{
    QString result;
    qsizetype done = 0;
    for (const QRegularExpressionMatch &match : symbolPattern().globalMatch(text)) {
        result += text.sliced(done, match.capturedStart() - done);
        if (useAlias)
            result += getAliasIntToString(getAliasSymbolToInt(match.captured().toLower())) + '.';
        done = match.capturedEnd();
    }
    return result + text.sliced(done);
}

QString DocQueryMgr::exchangeRealTable(const QString &query) const
{
    const DataSourceInfo *source = dataSource();
    return source && DbLib::isCommonSql(query) ? DbLib::getDbmsQuery(query, *source, m_pDoc->appSetting()) : query;
}

// Pieces for the statements of others

QString DocQueryMgr::makeScrollWhereStatement(DBMaster *master)
{
    Build build{master, PresentRecord, dbKind(), {}, QueryValues(master, dbKind(), {})};
    QString where = replaceSubQuery(build, getRealQueryPart(m_presetClauses.value(Where, getWhereQuery()), Where));
    where = exchangeRealTable(replaceAliasSymbol(where, isUseAliasSymbol()));
    return unsealed(build.values.exchange(build.values.exchange(where, true), false));
}

QString DocQueryMgr::getOrderByQueryAtIndex(int column, bool isAscending) const
{
    if (!getUnions().empty()) // the fields of one query cannot order the rows of all
        return "";
    for (const auto &node : m_arTableList) {
        const auto *table = dynamic_cast<const TableNode *>(node.get());
        for (const auto &field : table ? table->getFields() : std::vector<std::shared_ptr<FieldNode>>()) {
            if (field->getFieldIndex() == column)
                return !field->getAlias().isEmpty() ? "" : field->toQuery() + (isAscending ? "" : " DESC");
        }
    }
    return "";
}
