/*
 * Small queries are written with the sample classes, read back through readNode as engine nodes,
 * and judged by the SQL text those nodes build. In the written operands a circled letter stands
 * for a table by its index: ⓐDEPT_ID belongs to table 1 and comes out as a.DEPT_ID, or as plain
 * DEPT_ID when the statement has a single table. The data-driven tests take one clause at a time,
 * while the later ones follow nodes through open, copy and NodeProperties and feed in files that
 * are cut short or altered. Tests build their own statements, so they can run in any order.
 */
#include "ReadNode.h"

#include "engine/data/query/DBMgrNode.h"
#include "engine/data/query/FieldNode.h"
#include "engine/data/query/NodeProperties.h"
#include "engine/data/query/ProcedureNode.h"
#include "engine/data/query/SqlConditionExprNode.h"
#include "engine/data/query/SubSqlTable.h"
#include "engine/data/query/TieNode.h"
#include "support/TestCase.h"

#include <QTest>

using sample::Expression;
using sample::Join;
using sample::OrderBy;
using sample::SqlCondition;
using sample::SqlField;
using sample::SqlTable;
using sample::Statement;
using sample::SubQuery;

namespace {

// The index, not the place in the statement's list, decides the letter that a table gets in the
// text: 1 gives a, 2 gives b. Columns are optional because tests of FROM and WHERE need none.
std::shared_ptr<SqlTable> table(const QString &name, int index, const QStringList &columns = {})
{
    auto table = std::make_shared<SqlTable>(name, index);
    for (const QString &column : columns)
        table->fields.push_back(std::make_shared<SqlField>(column));
    return table;
}

// Passes its arguments straight to the constructor, which takes left operand, comparison, right
// operand and, where given, the word that ties the condition to the one before it. A third
// operand, as BETWEEN needs, has to be set afterwards.
template <class... Arguments> std::shared_ptr<SqlCondition> condition(const Arguments &...arguments)
{
    return std::make_shared<SqlCondition>(arguments...);
}

// The conditions are part of the join because the text takes the joined tables from them: a join
// is not told which tables it connects.
std::shared_ptr<Join> join(Join::Kind kind, const sample::SqlNodes &conditions)
{
    auto join = std::make_shared<Join>(kind);
    join->conditions = conditions;
    return join;
}

// Employees with their departments, in their order of names
Statement staff()
{
    Statement statement("STAFF");
    statement.tables = {table("EMP", 1, {"NAME"}), table("DEPT", 2, {"DNAME"})};
    // The list holds general nodes, so the cast is needed to reach the fields. Only this column
    // has an alias, which lets one text show a column with AS and one without.
    static_cast<SqlTable &>(*statement.tables[1]).fields[0]->alias = "D";
    statement.joins = {join(Join::LeftOuter, {condition("ⓐDEPT_ID", SqlCondition::Equal, "ⓑID", SqlCondition::And)})};
    // The condition carries And although it stands first. The text must drop that word, giving
    // WHERE a.SAL > 1000 and not WHERE AND a.SAL > 1000.
    statement.where = {condition("ⓐSAL", SqlCondition::Greater, "1000", SqlCondition::And)};
    statement.orderBy = {std::make_shared<OrderBy>("ⓐNAME")};
    return statement;
}

// The spacing is part of the expectation. The joined form of the table list begins with a blank of
// its own, hence the two blanks after FROM, and leaves two before the line break.
const QString staffText = "SELECT a.NAME, b.DNAME AS D\r\n"
                          "FROM  EMP a  \r\n"
                          "LEFT OUTER JOIN DEPT b  ON a.DEPT_ID = b.ID\r\n"
                          "WHERE a.SAL > 1000\r\n"
                          "ORDER BY a.NAME";

} // namespace

// The texts of stored queries, and their reading and copying.
class tst_DBMgrNode : public QObject
{
    Q_OBJECT

private slots:
    void wholeStatement();
    void clauses();
    void from_data();
    void from();
    void fields_data();
    void fields();
    void conditions_data();
    void conditions();
    void tables_data();
    void tables();
    void subQueries();
    void procedure();
    void versionsOfFields_data();
    void versionsOfFields();
    void columnsOfLists();
    void copies();
    void sharedCopies();
    void damagedFiles();
};

void tst_DBMgrNode::wholeStatement()
{
    const auto query = readNode<DBMgrNode>(staff());
    QVERIFY(query);
    QCOMPARE(query->getText(), "STAFF");
    // The text is asked for twice, since building it must not change the node: a letter or
    // connecting word stored during the first call would show up in the second.
    QCOMPARE(query->toQuery(), staffText);
    QCOMPARE(query->toQuery(), staffText);
}

void tst_DBMgrNode::clauses()
{
    Statement statement;
    statement.tables = {table("EMP", 1, {"CITY"})};
    statement.distinct = true;
    // A condition of blanks counts as no condition, so no WHERE appears. HAVING is left out as
    // well, for as long as the statement has no GROUP BY.
    statement.where = {condition(" ", SqlCondition::Equal, "")};
    statement.having = {condition("COUNT(ⓐID)", SqlCondition::Greater, "1")};
    QCOMPARE(readNode<DBMgrNode>(statement)->toQuery(), "SELECT DISTINCT CITY\r\nFROM EMP");

    // The empty condition in front is skipped, and the And of the next one goes with it, because
    // that one is now the first to be written. The result is WHERE ID = 1.
    statement.where = {condition("", SqlCondition::Equal, ""),
                       condition("ⓐID", SqlCondition::Equal, "1", SqlCondition::And)};
    QCOMPARE(readNode<DBMgrNode>(statement)->toQuery(), "SELECT DISTINCT CITY\r\nFROM EMP\r\nWHERE ID = 1");
    statement.where.clear();

    // With a grouping in place, the HAVING set further up appears for the first time.
    statement.groupBy = {std::make_shared<Expression>("ⓐCITY"), std::make_shared<Expression>("ⓐZIP")};
    // The second entry is empty. It still leaves its comma behind but gets no DESC, so the
    // expected text ends in a comma and a blank.
    statement.orderBy = {std::make_shared<OrderBy>("ⓐCITY", false), std::make_shared<OrderBy>("", false)};
    // Members follow the HAVING part, while the statement's own ORDER BY comes after the last
    // member. The unionAll flag belongs to the member and picks the word in front of it. Letters
    // are decided per statement: the outer one has a single table and writes CITY bare, the
    // members have two and keep a and b.
    statement.unions = {std::make_shared<Statement>(staff()), std::make_shared<Statement>(staff())};
    static_cast<Statement &>(*statement.unions[1]).unionAll = true;
    QCOMPARE(readNode<DBMgrNode>(statement)->toQuery(),
             "SELECT DISTINCT CITY\r\nFROM EMP\r\nGROUP BY CITY, ZIP\r\nHAVING COUNT(ID) > 1\r\n"
             "UNION\r\n" +
                 staffText + "\r\nUNION ALL\r\n" + staffText + "\r\nORDER BY CITY DESC, ");
}

void tst_DBMgrNode::from_data()
{
    QTest::addColumn<sample::SqlNodes>("joins");
    QTest::addColumn<QString>("text");
    // The conditions differ in the tables they touch: emp ties a to b, active and either need b
    // alone, constant needs none, city and fromCity tie b to c from opposite sides. What a join
    // writes depends on which of these tables have been named before it.
    const auto emp = condition("ⓐDEPT", SqlCondition::Equal, "ⓑID");
    const auto active = condition("ⓑSTATE", SqlCondition::Equal, "'A'", SqlCondition::And);
    const auto either = condition("ⓑSTATE", SqlCondition::Equal, "'B'", SqlCondition::Or);
    const auto constant = condition("1", SqlCondition::Equal, "1", SqlCondition::And);
    const auto city = condition("ⓑCITY", SqlCondition::Equal, "ⓒID", SqlCondition::And);
    const auto fromCity = condition("ⓒID", SqlCondition::Equal, "ⓑCITY", SqlCondition::And);
    // No connecting word is given here, yet the text must supply AND when this condition continues
    // an earlier ON.
    const auto untied = condition("ⓐCITY", SqlCondition::Equal, "ⓑCITY");

    QTest::newRow("no join") << sample::SqlNodes() << "EMP a, DEPT b, CITY c";
    // CITY takes part in no condition. It must still be listed, after a comma, or its columns
    // would refer to a table that the statement lacks.
    QTest::newRow("a free table follows the joins")
        << sample::SqlNodes{join(Join::Inner, {emp})} << " EMP a  \r\nINNER JOIN DEPT b  ON a.DEPT = b.ID, CITY c";
    QTest::newRow("conditions on known tables continue")
        << sample::SqlNodes{join(Join::Inner, {emp, active, either, constant})}
        << " EMP a  \r\nINNER JOIN DEPT b  ON a.DEPT = b.ID AND b.STATE = 'A' OR b.STATE = 'B' AND 1 = 1, CITY c";
    // One join can bring in several tables. The condition emp names a and b, then city meets c for
    // the first time, so the words FULL OUTER JOIN are repeated for it. The later condition on b
    // goes to the ON that is open at that moment, which is the one of c.
    QTest::newRow("one join of three tables")
        << sample::SqlNodes{join(Join::FullOuter, {emp, city, active})}
        << " EMP a  \r\nFULL OUTER JOIN DEPT b  ON a.DEPT = b.ID \r\nFULL OUTER JOIN CITY c  ON b.CITY = c.ID"
           " AND b.STATE = 'A'";
    QTest::newRow("a second join names its new table only")
        << sample::SqlNodes{join(Join::Inner, {emp}), join(Join::LeftOuter, {city})}
        << " EMP a  \r\nINNER JOIN DEPT b  ON a.DEPT = b.ID  \r\nLEFT OUTER JOIN CITY c  ON b.CITY = c.ID";
    QTest::newRow("on whatever side it stands")
        << sample::SqlNodes{join(Join::Inner, {emp}), join(Join::LeftOuter, {fromCity})}
        << " EMP a  \r\nINNER JOIN DEPT b  ON a.DEPT = b.ID  \r\nLEFT OUTER JOIN CITY c  ON c.ID = b.CITY";
    // Here a and b are known after the first join. The two further joins therefore write no JOIN
    // words and no table, and their conditions extend the existing ON with AND.
    QTest::newRow("a join of known tables names none")
        << sample::SqlNodes{join(Join::Inner, {emp}), join(Join::Inner, {active}), join(Join::Inner, {untied})}
        << " EMP a  \r\nINNER JOIN DEPT b  ON a.DEPT = b.ID  AND b.STATE = 'A'  AND a.CITY = b.CITY, CITY c";
    // The condition 1 = 1 leads to no table, so the join vanishes together with its condition and
    // the tables are listed with commas, as if there were no join.
    QTest::newRow("a join without tables drops out")
        << sample::SqlNodes{join(Join::Inner, {constant})} << "EMP a, DEPT b, CITY c";
}

void tst_DBMgrNode::from()
{
    QFETCH(sample::SqlNodes, joins);
    QFETCH(QString, text);
    Statement statement;
    // The tables have no columns because only the table list is asked for. Their indexes 1 to 3
    // give the letters a, b and c used in the expected texts.
    statement.tables = {table("EMP", 1), table("DEPT", 2), table("CITY", 3)};
    statement.joins = joins;
    QCOMPARE(readNode<DBMgrNode>(statement)->getSelectFromQuery(), text);
}

void tst_DBMgrNode::fields_data()
{
    QTest::addColumn<SqlField>("field");
    QTest::addColumn<QString>("alone");
    QTest::addColumn<QString>("besideAnother");
    // Builds a field from the parts that the kinds use differently. Where name is empty, the text
    // serves in its place, as the row for a substring without tail shows.
    const auto field = [](int kind, const QString &text, const QString &name = {}, const QString &tail = {},
                          const QString &alias = {}) {
        SqlField field(text);
        field.kind = kind;
        field.name = name;
        field.tail = tail;
        field.alias = alias;
        return field;
    };
    QTest::newRow("column") << field(SqlField::Column, "NAME") << "NAME"
                            << "b.NAME";
    QTest::newRow("alias") << field(SqlField::Column, "NAME", "", "", "N") << "NAME AS N"
                           << "b.NAME AS N";
    // A kind that the reader does not know must not lose the column, so 77 is written like a plain
    // column.
    QTest::newRow("unknown kind") << field(77, "NAME") << "NAME"
                                  << "b.NAME";
    QTest::newRow("count") << field(SqlField::Count, "*") << "COUNT(*)"
                           << "COUNT(b.*)";
    QTest::newRow("maximum") << field(SqlField::Maximum, "AGE", "", "", "M") << "MAX(AGE) AS M"
                             << "MAX(b.AGE) AS M";
    // The name in square brackets stays as it is in this text. The tail is put behind the column
    // after a comma, so NAME with 1,3 gives (NAME,1,3), and the comma is missing when there is no
    // tail.
    QTest::newRow("substring") << field(SqlField::Substring, "", "NAME", "1,3") << "[SUBSTR] (NAME,1,3)"
                               << "[SUBSTR] (b.NAME,1,3)";
    QTest::newRow("substring without tail") << field(SqlField::Substring, "NAME") << "[SUBSTR] (NAME)"
                                            << "[SUBSTR] (b.NAME)";
    QTest::newRow("null value") << field(SqlField::IfNull, "", "AMT", "0") << "[ISNULL] (AMT,0)"
                                << "[ISNULL] (b.AMT,0)";
    // This text brings its own circled letter. It must be turned into b. once, with no second
    // prefix added in front.
    QTest::newRow("null value in the text") << field(SqlField::IfNull, "ⓑAMT,0") << "[ISNULL] (AMT,0)"
                                            << "[ISNULL] (b.AMT,0)";
    // An expression can name several tables, so prefixes come from its letters and not from the
    // table that owns the field: ⓐC becomes a.C although the field belongs to table 2. The
    // brackets keep the sum together.
    QTest::newRow("expression") << field(SqlField::Free, "ⓑA + ⓑB + ⓐC", "", "", "TOTAL") << "(A + B + C) AS TOTAL"
                                << "(b.A + b.B + a.C) AS TOTAL";
}

void tst_DBMgrNode::fields()
{
    QFETCH(SqlField, field);
    QFETCH(QString, alone);
    QFETCH(QString, besideAnother);
    const auto second = table("EMP", 2);
    second->fields = {std::make_shared<SqlField>(field)};
    Statement statement;
    // Table 2 stands alone first. The number of tables decides whether a prefix is written, so b.
    // must be missing here although the index is 2.
    statement.tables = {second};
    QCOMPARE(readNode<DBMgrNode>(statement)->getFieldQuery(), alone);
    // The second table has no columns and adds nothing to the list of fields. Its presence alone
    // brings the prefixes.
    statement.tables = {table("DEPT", 1), second};
    QCOMPARE(readNode<DBMgrNode>(statement)->getFieldQuery(), besideAnother);
}

void tst_DBMgrNode::conditions_data()
{
    QTest::addColumn<int>("comparison");
    QTest::addColumn<QStringList>("operands");
    QTest::addColumn<QString>("text");
    // The operators are given as the numbers stored in a file, so a change in their numbering
    // shows up here as a wrong text.
    QTest::newRow("equal") << 0 << QStringList{"ⓐAGE", "3"} << "AGE = 3";
    QTest::newRow("not equal") << 5 << QStringList{"ⓐAGE", "3"} << "AGE <> 3";
    QTest::newRow("between") << 6 << QStringList{"ⓐAGE", "3", "5"} << "AGE BETWEEN 3 AND 5";
    // With its last operand empty, the comparison falls away and the column remains alone, as it
    // does for the equal sign without a right side.
    QTest::newRow("between without an end") << 6 << QStringList{"ⓐAGE", "3", ""} << "AGE";
    QTest::newRow("in") << 7 << QStringList{"ⓐAGE", "3, 5"} << "AGE IN (3, 5)";
    QTest::newRow("not in") << 8 << QStringList{"ⓐAGE", "3"} << "AGE NOT IN (3)";
    QTest::newRow("starts with") << 9 << QStringList{"ⓐNAME", "KIM"} << "NAME LIKE 'KIM%'";
    QTest::newRow("contains") << 10 << QStringList{"ⓐNAME", "KIM"} << "NAME LIKE '%KIM%'";
    // The name goes into the pattern unchanged, between the percent signs. Its value is not put in
    // at this stage.
    QTest::newRow("a variable waits for its value") << 10 << QStringList{"ⓐNAME", "#KEY"} << "NAME LIKE '%#KEY%'";
    QTest::newRow("nothing to compare with") << 0 << QStringList{"ⓐAGE", ""} << "AGE";
    QTest::newRow("unknown operator") << 11 << QStringList{"ⓐAGE", "3"} << "AGE";
    QTest::newRow("nothing to compare") << 0 << QStringList{"", "3"} << "";
}

void tst_DBMgrNode::conditions()
{
    QFETCH(int, comparison);
    QFETCH(QStringList, operands);
    QFETCH(QString, text);
    // The cast lets numbers through that the enumeration may not name, such as the unknown
    // operator 11.
    const auto written = condition(operands[0], SqlCondition::Operator(comparison), operands[1], SqlCondition::Or);
    if (operands.size() > 2)
        written->operands[2] = std::make_shared<Expression>(operands[2]);
    Statement statement;
    statement.tables = {table("EMP", 1)};
    // The same condition twice shows both rules for the connecting word: the first Or is dropped,
    // the second is written. AGE = 3 thus becomes AGE = 3 OR AGE = 3, and a condition without a
    // left side leaves the whole clause empty.
    statement.where = {written, written};
    QCOMPARE(readNode<DBMgrNode>(statement)->getWhereQuery(), text.isEmpty() ? "" : text + " OR " + text);
}

void tst_DBMgrNode::tables_data()
{
    QTest::addColumn<int>("mode");
    QTest::addColumn<QString>("name");
    QTest::addColumn<QString>("alone");
    QTest::addColumn<QString>("besideAnother");
    // Index 28 lies beyond the alphabet: 1 to 26 are a to z, and 28 is the second letter again,
    // written twice as bb.
    QTest::newRow("read") << 0 << "EMP"
                          << "EMP"
                          << "EMP bb, DEPT a";
    // A statement that changes data has one target, so the second table and the letters are left
    // out.
    QTest::newRow("changed") << 2 << "EMP"
                             << "EMP"
                             << "EMP";
    QTest::newRow("procedure") << 4 << "EMP"
                               << ""
                               << "";
    // A table name that is really a piece of SQL already has its own name, X, and must not get a
    // letter behind it.
    QTest::newRow("written by the author") << 0 << "(SELECT 1) X"
                                           << "(SELECT 1) X"
                                           << "(SELECT 1) X, DEPT a";
}

void tst_DBMgrNode::tables()
{
    QFETCH(int, mode);
    QFETCH(QString, name);
    QFETCH(QString, alone);
    QFETCH(QString, besideAnother);
    Statement statement("", Statement::Mode(mode));
    statement.tables = {table(name, 28)};
    QCOMPARE(readNode<DBMgrNode>(statement)->getFromQuery(), alone);
    // DEPT has the lower index but was added last. The node keeps the order of the file, which is
    // why bb comes before a.
    statement.tables.push_back(table("DEPT", 1));
    QCOMPARE(readNode<DBMgrNode>(statement)->getFromQuery(), besideAnother);
}

void tst_DBMgrNode::subQueries()
{
    // The subquery has index 3 while the statement has two tables, so its letter is c by index,
    // not b by position.
    const auto inner = std::make_shared<SubQuery>("", 3);
    inner->statement = std::make_shared<Statement>();
    inner->statement->tables = {table("DEPT", 1, {"ID"})};
    const auto in = condition("ⓐDEPT", SqlCondition::In, "");
    // The same inner statement serves as a table and as the operand of IN. It counts its own
    // tables, finds one, and writes ID without a prefix even inside a statement that uses letters.
    in->operands[1] = inner->statement;
    Statement statement;
    statement.tables = {table("EMP", 1, {"NAME"}), inner};
    statement.where = {in};
    const QString text = "SELECT a.NAME\r\nFROM EMP a, (SELECT ID\r\nFROM DEPT) c\r\n"
                         "WHERE a.DEPT IN (SELECT ID\r\nFROM DEPT)";
    const auto query = readNode<DBMgrNode>(statement);
    QVERIFY(query);
    QCOMPARE(query->toQuery(), text);
    DBMgrNode copy;
    // Opening from another node has to carry over the nested statements too, in both places, or
    // the text of the copy would have gaps.
    copy.open(*query);
    QCOMPARE(copy.toQuery(), text);
}

void tst_DBMgrNode::procedure()
{
    sample::Procedure written("RAISE");
    written.dbIndex = 3;
    // The unused parameter stands in the middle, so a list that dropped it would fail at index 2,
    // and a count that ignored the flag would give 3 where 2 is expected.
    for (bool isUsed : {true, false, true}) {
        written.parameters.push_back(std::make_shared<sample::SqlParameter>("PERCENT"));
        written.parameters.back()->isUsed = isUsed;
        written.parameters.back()->direction = 2;
        written.parameters.back()->variables = {"#RESULT"};
    }
    const auto read = readNode<ProcedureNode>(written);
    QVERIFY(read);
    ProcedureNode copy;
    copy.open(*read);
    // The node that was read and the one opened from it go through the same checks, which
    // separates an error in reading from one in copying.
    for (const ProcedureNode *node : {read.get(), &copy}) {
        QCOMPARE(node->toQuery(), "RAISE");
        QCOMPARE(node->getDBIndex(), 3);
        QCOMPARE(node->getUsedParameterCount(), 2);
        const ParameterNode &last = *node->getParameters().at(2);
        QCOMPARE(last.getText(), "PERCENT");
        QCOMPARE(last.getParameterType(), 2);
        QCOMPARE(last.getDataType(), 8);
        QCOMPARE(last.getLinkedVariables(), QStringList("#RESULT"));
    }
}

void tst_DBMgrNode::versionsOfFields_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<QString>("key");
    QTest::addColumn<bool>("isAutoIncrease");
    QTest::addColumn<int>("ties");
    // The version of the file decides which members follow in it. A member that came later must
    // keep its default when an older file is read: version 101 yields the key K, but no automatic
    // number and no tie.
    QTest::newRow("none") << -1 << "" << false << 0;
    QTest::newRow("100") << 100 << "" << false << 0;
    QTest::newRow("101: key") << 101 << "K" << false << 0;
    QTest::newRow("102: automatic numbers") << 102 << "K" << true << 0;
    QTest::newRow("103: ties") << 103 << "K" << true << 1;
}

void tst_DBMgrNode::versionsOfFields()
{
    QFETCH(int, version);
    QFETCH(QString, key);
    QFETCH(bool, isAutoIncrease);
    QFETCH(int, ties);
    SqlField written("NAME", "INPUT");
    // 65537 is 65536 + 1, so an index cut to 16 bits would come back as 1.
    written.fieldIndex = 65537;
    written.isLoadKey = true;
    written.key = "K";
    written.autoIncrease = true;
    written.ties = {std::make_shared<sample::Tie>()};
    written.ties[0]->variable = "COUNT";
    written.ties[0]->isScriptVariable = true;

    const auto field = readNode<FieldNode>(written, {{"__Encoding", 1}, {"VK_SQLNode", version}});
    QVERIFY(field);
    // The variable of a field is returned with a # in front although it was written without one.
    // The variable of a tie, checked further down, comes back as it was written.
    QCOMPARE(field->getLinkedVariables(), QStringList("#INPUT"));
    QCOMPARE(field->getFieldIndex(), 65537);
    QVERIFY(field->isLoadKey());
    QCOMPARE(field->getFieldKey(), key);
    QCOMPARE(field->isAutoIncrease(), isAutoIncrease);
    QCOMPARE(int(field->getTieNodes().size()), ties);
    if (ties > 0) {
        QCOMPARE(field->getTieNodes()[0]->getLinkedVariable(), "COUNT");
        QVERIFY(field->getTieNodes()[0]->isScriptVariable());
    }
}

void tst_DBMgrNode::columnsOfLists()
{
    Statement statement;
    const auto second = table("DEPT", 2, {"ID", "NAME"});
    // The variable names a list and a column in it. The search goes by the part behind the dot,
    // which is how TOWN finds this field.
    second->fields.push_back(std::make_shared<SqlField>("CITY", "LIST.TOWN"));
    second->fields[0]->alias = "DEPT_ID";
    statement.tables = {table("EMP", 1, {"A", "B", "C"}), second};
    const auto query = readNode<DBMgrNode>(statement);
    // Positions count from 0 through the columns of all tables: A, B and C are 0 to 2, ID is 3,
    // NAME is 4 and CITY is 5.
    QCOMPARE(query->getMappingFieldIndex({"", "NAME", ""}), 4);
    QCOMPARE(query->getMappingFieldIndex({"", "", "DEPT_ID"}), 3);
    QCOMPARE(query->getMappingFieldIndex({"TOWN", "", ""}), 5);
    QCOMPARE(query->getMappingFieldIndex({"", "CITY", "CITY"}), -1); // a variable goes before the name
    // ID has an alias and is not found under its own name, and name in small letters does not
    // match NAME.
    QCOMPARE(query->getMappingFieldIndex({"", "ID", "name"}), -1);
}

void tst_DBMgrNode::copies()
{
    Statement statement = staff();
    statement.orderBy = {std::make_shared<OrderBy>("ⓐNAME", false)};
    // The tables change places in the file but keep their indexes, so EMP is still a. Without the
    // swap the test could not tell sorting by index from keeping the order.
    std::swap(statement.tables[0], statement.tables[1]);
    const auto query = readNode<DBMgrNode>(statement);
    DBMgrNode copy;
    copy.open(*query);
    QCOMPARE(copy.getFieldQuery(), "a.NAME, b.DNAME AS D"); // sorted by table index
    QCOMPARE(copy.getText(), "STAFF");
    QCOMPARE(copy.getOrderByQuery(), "a.NAME DESC");
    QCOMPARE(copy.getSelectFromQuery(), query->getSelectFromQuery());
}

void tst_DBMgrNode::sharedCopies()
{
    auto query = readNode<DBMgrNode>(staff());
    const auto copy = std::dynamic_pointer_cast<DBMgrNode>(query->copy());
    QVERIFY(copy);
    // Unlike open, copy hands on the very same tables. A change to one of them is therefore seen
    // by both queries.
    QVERIFY(copy->getTables() == query->getTables());
    // The copy must keep the shared tables alive. Their parent is still the first query, not the
    // copy, and they do not own it, so the link has to turn null once that query is destroyed.
    query.reset();
    QCOMPARE(copy->getText(), "STAFF");
    QCOMPARE(copy->getTables().at(1)->getText(), "DEPT");
    QVERIFY(!copy->getTables().at(1)->getParent()); // their query is gone

    const auto written = readNode<TableNode>(*table("EMP", 1, {"A", "B", "C"}));
    // The archive stores a count and one numbered entry per field, starting at 0, so the third
    // field C is found under the number 2.
    CMapX archive = NodeProperties::encode(*written);
    QCOMPARE(archive.lookup("fieldCount"), 3);
    QCOMPARE(archive.at<FieldNode>("fieldPPList_2")->getText(), "C");
    TableNode decoded;
    NodeProperties::decode(decoded, archive);
    QCOMPARE(decoded.getText(), "EMP");
    // Decoding takes over the field objects themselves and does not build new ones.
    QVERIFY(decoded.getFields() == written->getFields());
    // The numbered entries are still in the archive. Without the count they are ignored, and the
    // fields left from the first decoding must go.
    archive.remove("fieldCount");
    NodeProperties::decode(decoded, archive);
    QVERIFY(decoded.getFields().empty());
}

void tst_DBMgrNode::damagedFiles()
{
    sample::Archive writer;
    staff().write(writer);
    const QByteArray whole = writer.file();
    // No text is compared here. The test passes if reading, building the text, opening a second
    // node from the result and destroying both come to an end, whatever the bytes say.
    const auto read = [](const QByteArray &bytes) {
        CArchiveX archive(bytes);
        archive.serializeVersionMap();
        DBMgrNode query;
        query.serialize(archive);
        query.toQuery();
        DBMgrNode().open(query);
    };
    // An empty archive consists of its beginning alone, so starting at its size leaves that part
    // whole and begins with the first byte of the query.
    for (int i = sample::Archive().file().size(); i < whole.size(); ++i) {
        read(whole.left(i));
        QByteArray damaged = whole;
        // As the top byte of a 32-bit count, this value means more than two billion entries. The
        // reader must stop at the end of the data and not reserve room for what was announced.
        damaged[i] = char(0x7f); // counts, lengths and kinds
        read(damaged);
    }

    // Conditions within conditions, each as first operand of the one before
    sample::Archive nested;
    // Opens a statement by hand as far as its list of conditions, which announces one entry. The
    // loop then nests further conditions into it and never closes them.
    nested.text("").boolean(false).boolean(false).int32(0).int32(0).int32(0).int32(1);
    for (int i = 0; i < 100000; ++i)
        nested.int32(6).text("").int32(0).int32(0).boolean(true);
    // With 100000 levels, one call per level could use up the stack, in reading as well as in
    // building the text, copying or destroying.
    read(nested.file());
}

static const TestCase s_case = testCase<tst_DBMgrNode>();

#include "tst_DBMgrNode.moc"
