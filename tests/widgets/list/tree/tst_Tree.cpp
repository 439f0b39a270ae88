/*
 * Checks how a tree widget loads, folds and shows its nodes and how the list beside it follows the
 * tapped one. addTree() describes the form, and TreeForm runs it and turns the shown nodes into
 * one string that the tests compare. The nodes come from a table T, where a parent column or the
 * levels inside the key place them, or from script calls. Unless the form starts the tree itself,
 * a test has to call browseStart() or load the root item before it can fold anything.
 */
#include "engine/data/sql/SqlText.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/TreeList.h"
#include "support/HostileTexts.h"
#include "support/TestCase.h"
#include "widgets/list/report/ReportForm.h"
#include "widgets/list/tree/Tree.h"
#include "widgets/list/tree/TreeAttrib.h"
#include "widgets/list/tree/UITree.h"

#include <QTest>

namespace {

enum Member { AddNode = 472, RemoveNode = 473, InsertColumn = 380, ColumnState = 422 };

// "TREE" with the columns K, P and N of the table T. The list "LIST" follows its key.
sample::Tree &addTree(sample::Form &form, int type, const QString &levels = "")
{
    addList(form, {"K", "N"});
    auto &tree = form.add<sample::Tree>("TREE", {0, 310, 320, 300});
    tree.listSqlIndex = form.data.addSelect("T", {"K", "P", "N"});
    tree.attrib.type = type;
    tree.attrib.refName = "LIST.K@연결검색";
    // The display of the key column has two uses: with LevelKey it lists the widths of the levels
    // and the fill, as in "2,2,2$0", and otherwise it is a display format such as "$USER:a=Sales".
    sample::BrowseAtom &key = tree.attrib.addColumn("T", "K");
    key.flags = sample::BrowseAtom::Child | sample::BrowseAtom::LoadField;
    key.display = levels;
    sample::BrowseAtom &parent = tree.attrib.addColumn("T", "P");
    parent.flags = sample::BrowseAtom::Parent;
    parent.hidden = true;
    tree.attrib.addColumn("T", "N", "int").display = "$PERIOD:0";
    return tree;
}

struct TreeForm : ReportForm
{
    using ReportForm::ReportForm;

    UITree &view() const { return *dynamic_cast<UITree *>(tree->getAtomView()->views().back()); }
    plat::Table &rows() const { return *view().table(); }
    // Each level below the first puts one > before the key, so "a|>b" is b inside an open a. The
    // key is the raw value of column 0, not the text that the cell shows.
    QString keys() const
    {
        QStringList shown;
        for (const TreeNode *node : tree->shownNodes())
            shown.append(QString(node->level() - 1, u'>') + node->dataRow().value(0));
        return shown.join(u'|');
    }
    void fold(int row)
    {
        // The first button in a cell opens or closes its node. The row must be on screen, since
        // its cell is what gets tapped.
        bench.step(1);
        tap(all<plat::Button>(rows().cellAt(row)->content).first());
    }
    int call(int member, std::initializer_list<VariantX> args) const
    {
        VariantX answer;
        tree->action(member, CVarArrayX::arguments(args), answer);
        return answer.toInt();
    }

    Tree *tree = find<Tree>("TREE");
};

} // namespace

class tst_Tree : public QObject
{
    Q_OBJECT
private slots:
    void initTestCase() { ReportForm::registerClasses(); }
    void readsEveryVersion();
    void levelKeys_data();
    void levelKeys();
    void foldsAndLeadsItsList();
    void displayFormatLeavesKeysAlone();
    void hostileKeysHaveTheirOwnChildren();
    void rootItemLoadsTheTopLevel();
    void keysWithoutFillHaveLevels();
    void failuresLoseNothing();
    void scriptBuildsIt();
    void deepTreeNeedsNoStack();
};

// The root title exists in records above version 100, so the oldest one must yield an empty title.
// The number behind the record has to follow in every version, which shows that no field was
// skipped or read twice.
void tst_Tree::readsEveryVersion()
{
    TestForm::registerClasses();
    for (int version : {100, 101, 107, 111, 115, 116, 138, 139}) {
        const auto description = std::make_shared<sample::TreeAttrib>();
        description->rootTitle = "All";
        sample::Versions versions = sample::newestVersions();
        versions["__CAttrib"] = version;
        CArchiveX archive(sample::Archive(versions).object(description).int32(4711).file());
        archive.serializeVersionMap();
        QCOMPARE(archive.readObject<TreeAttrib>()->rootItemTitle(), version > 100 ? "All" : "");
        QCOMPARE(archive.toInt(), 4711);
    }
}

void tst_Tree::levelKeys_data()
{
    QTest::addColumn<QString>("levels");
    QTest::addColumn<QString>("key");
    QTest::addColumn<QString>("root");
    QTest::addColumn<QString>("children");
    QTest::addColumn<QString>("prefix");
    const QString all = "(K LIKE '%%')";
    // The widths 2,2,2 make keys of six characters. Under "01" the next level becomes two
    // wildcards and the last one stays blank, which gives '01__  '. The second part keeps the node
    // from being its own child.
    QTest::newRow("blanks") << "$L:2,2,2$없음"
                            << "01" << all << "K LIKE '01__  ' AND K NOT LIKE '01    '"
                            << "01";
    // All three levels are used, so no wildcard is left and the two parts exclude each other: such
    // a key has no children. The blank inside the first level is no fill.
    QTest::newRow("last level") << "2,2,2"
                                << "0 0203" << all << "K LIKE '0 0203' AND K NOT LIKE '0 0203'"
                                << "0 0203";
    QTest::newRow("no key") << "2,2,2"
                            << "" << all << "K LIKE '%%' AND K NOT LIKE '  '"
                            << "";
    // The last level of 011000 is all fill and is dropped, but the 0 in "10" belongs to its level
    // and stays, so the prefix is 0110. Top keys are those that end in four fill characters.
    QTest::newRow("fill inside a level") << "2,2,2$0"
                                         << "011000"
                                         << "(K LIKE '%%0000')"
                                         << "K LIKE '0110__' AND K NOT LIKE '011000'"
                                         << "0110";
    QTest::newRow("one level") << "2$*"
                               << "a'"
                               << ""
                               << "K LIKE 'a''' AND K NOT LIKE 'a'''"
                               << "a'";
}

void tst_Tree::levelKeys()
{
    QFETCH(QString, levels);
    QFETCH(QString, key);
    sample::Form design;
    addTree(design, sample::TreeAttrib::LevelKey, levels);
    const TreeForm form(std::move(design));
    const TreeConditions conditions(*form.tree->getAttrib<TreeAttrib>());
    QTEST(unsealed(conditions.ofRoot(nullptr)), "root");
    QTEST(unsealed(conditions.ofChildren(key, nullptr).value()), "children");
    QTEST(conditions.withoutFill(key, 0), "prefix");
    // With 2 as the second argument the same call keeps the trailing zeros, even where 0 is the
    // fill.
    QCOMPARE(conditions.withoutFill("ab0000", 2), "ab0000");
}

void tst_Tree::foldsAndLeadsItsList()
{
    const QString odd = "O'N #TREE @ID [SYSDATE] ORDER BY 1:2";
    AppServer server;
    // The odd key is also the parent of the leaf, so it passes through the query for its children
    // and through the condition of the list.
    server.run(QString("CREATE TABLE T (K, P, N); INSERT INTO T VALUES ('a', NULL, 1), ('z', NULL, 2), "
                       "('%1', 'a', 3000), ('leaf', '%1', 4)")
                   .arg(sqlText(odd, nullptr)));
    sample::Form design;
    addTree(design, sample::TreeAttrib::ParentAndChild).attrib.listFlags = sample::BrowseAttrib::StartsWithForm;
    design.script.text = R"(var told = ""; on TREE.53(row) { told = told & "tap" & row; }
                            on TREE.50(row) { told = told & "long" & row; })";
    TreeForm form(std::move(design), &server);
    QCOMPARE(form.keys(), "a|z");
    QCOMPARE(form.column(1), "1");

    form.fold(0);
    form.fold(1);
    QCOMPARE(form.keys(), "a|>" + odd + "|>>leaf|z");
    const QList<plat::Label *> labels = ReportForm::all<plat::Label>(form.rows().cellAt(1)->content);
    // Two labels for three columns, because P is hidden. The format of N turns 3000 into 3,000,
    // while the list below still reports the raw number.
    QCOMPARE(labels.size(), 2);
    QCOMPARE(labels[1]->text(), "3,000");
    const QList<plat::Label *> titles = ReportForm::all<plat::Label>(form.view().header());
    QCOMPARE(titles.size(), 2);
    QCOMPARE(labels[1]->frame().left(), titles[1]->frame().left());
    form.tap(form.rows().cellAt(1));
    QCOMPARE(form.column(1), "3000");
    QCOMPARE(form.tree->getColumnContentString("K", true), odd);
    form.bench.hold(form.rows().cellAt(3));
    form.bench.step(0.5);
    QCOMPARE(form.value("told"), "tap1long3");
    QCOMPARE(form.screen.waits, 0);

    // Closing a node keeps its loaded children, so opening it again sends no statement. The nodes
    // below come back closed, which is why the leaf is missing from the keys.
    const qsizetype queries = server.statements().size();
    form.fold(0);
    QCOMPARE(form.rows().visibleRows().size(), 2);
    form.fold(0);
    QCOMPARE(form.keys(), "a|>" + odd + "|z");
    QCOMPARE(server.statements().size(), queries);
    form.fold(2); // a node without children is asked each time
    form.fold(2);
    QCOMPARE(server.statements().size(), queries + 2);

    form.tree->setProperty(ColumnState, CVarArrayX::arguments({QString("P")}), 1200);
    QCOMPARE(form.keys(), "a|z");
}

// The cell shows Stock, but loading the children of a, the keys and the search in the list all
// have to use the raw values a and b.
void tst_Tree::displayFormatLeavesKeysAlone()
{
    AppServer server;
    server.run("CREATE TABLE T (K, P, N); INSERT INTO T VALUES ('a', NULL, 1), ('b', 'a', 2)");
    sample::Form design;
    addTree(design, sample::TreeAttrib::ParentAndChild, "$USER:a=Sales,b=Stock");
    TreeForm form(std::move(design), &server);
    form.tree->browseStart(0);
    form.fold(0);
    QCOMPARE(form.keys(), "a|>b");
    QCOMPARE(ReportForm::all<plat::Label>(form.rows().cellAt(1)->content).first()->text(), "Stock");
    form.tap(form.rows().cellAt(1));
    QCOMPARE(form.column(1), "2");
}

void tst_Tree::hostileKeysHaveTheirOwnChildren()
{
    sample::Form design;
    addTree(design, sample::TreeAttrib::ParentAndChild);
    TreeForm form(std::move(design));
    HostileFile file(form, "CREATE TABLE T (K, P, N)", "INSERT INTO T VALUES (?, NULL, ?)");
    // Gives each text one child, whose key is built from the number of its parent: the text in row
    // 0 has the number 1 and the child "below 1".
    QVERIFY(file.run("INSERT INTO T SELECT 'below ' || N, K, 0 FROM T"));
    form.tree->browseStart(0);
    int row = 0;
    for (const QString &text : hostileTexts()) {
        // Folding taps the cell, so the row is scrolled into view first. Each node is closed again
        // at the end of the loop; otherwise its child would shift the rows and the index would no
        // longer match the texts.
        form.rows().showRow(row, plat::Table::Top, false);
        form.fold(row);
        const auto nodes = form.tree->shownNodes();
        QCOMPARE(nodes.size(), hostileTexts().size() + 1);
        QCOMPARE(nodes[row]->dataRow().value(0), text);
        QCOMPARE(nodes[row + 1]->dataRow().value(0), QString("below %1").arg(row + 1));
        form.tap(form.rows().cellAt(row)); // the list follows
        QCOMPARE(form.column(1), file.found("N", "K LIKE ? || '%'", text));
        form.fold(row++);
    }
}

void tst_Tree::rootItemLoadsTheTopLevel()
{
    AppServer server;
    server.run("CREATE TABLE T (K, P, N); INSERT INTO T VALUES ('1**', '', 1), ('12*', '', 2), ('2**', '', 3)");
    sample::Form design;
    addTree(design, sample::TreeAttrib::LevelKey, "1,1,1$*").attrib.rootTitle = "All";
    TreeForm form(std::move(design), &server);
    form.tree->clearContent(true, false);
    // Row 0 is the root item itself; opening it loads 1** and 2**, which then stand one level
    // deeper. Tapping 1** searches the list by the key without its fill, so everything that starts
    // with 1 is found, the rows 1 and 2.
    form.fold(0);
    form.fold(1);
    QCOMPARE(form.keys(), "All|>1**|>>12*|>2**");
    form.tap(form.rows().cellAt(1));
    QCOMPARE(form.column(1), "1,2");

    form.tree->setProperty(ColumnState, CVarArrayX::arguments({QString("K")}), 1201);
    form.bench.step();
    QCOMPARE(ReportForm::all<plat::Label>(form.rows().cellAt(0)->content).first()->text(), "All");
}

void tst_Tree::keysWithoutFillHaveLevels()
{
    AppServer server;
    server.run("CREATE TABLE T (K, P, N); INSERT INTO T VALUES ('0102', '', 1), ('02', '', 2), ('01', '', 3), "
               "('010203', '', 4), ('0301', '', 5)");
    sample::Form design;
    addTree(design, sample::TreeAttrib::LevelKey, "2,2,2");
    TreeForm form(std::move(design), &server);
    // Without a fill the condition for the top level matches every key, so the tree has to sort
    // them out itself. 0102 and 010203 belong below 01 and are held back, while 0301 stays on top
    // because there is no 03. The order is that of the rows.
    form.tree->browseStart(0);
    QCOMPARE(form.keys(), "02|01|0301");
    form.fold(1);
    form.fold(2);
    QCOMPARE(form.keys(), "02|01|>0102|>>010203|0301");
}

void tst_Tree::failuresLoseNothing()
{
    AppServer server;
    server.run("CREATE TABLE T (K, P, N); INSERT INTO T VALUES ('a', NULL, 1), ('b', 'a', 2)");
    sample::Form design;
    addTree(design, sample::TreeAttrib::ParentAndChild);
    TreeForm form(std::move(design), &server, AppServer::Xml);
    form.tree->browseStart(0);
    // A failed reload must leave the old nodes in place. A failed load of children must not mark
    // the node as open or empty either, so the second fold asks again and gets b.
    server.failNext("busy");
    form.tree->browseStart(0);
    plat::answer(0); // the message of the server
    QCOMPARE(form.keys(), "a");
    server.failNext("busy");
    form.fold(0);
    plat::answer(0);
    form.fold(0);
    QCOMPARE(form.keys(), "a|>b");
}

void tst_Tree::scriptBuildsIt()
{
    sample::Form design;
    addTree(design, sample::TreeAttrib::ScriptBuilt);
    // Removes all nodes while the tap on one of them is still being handled, so the tree must not
    // use that node after the script returns.
    design.script.text = "on TREE.53(row) { TREE.53(0); }";
    TreeForm form(std::move(design));
    const auto add = [&](const QString &values, const QString &parent) { return form.call(AddNode, {values, parent}); };
    // The values are separated by $, so "a$$1" leaves P empty. The answer is the number of the new
    // node, and later calls name it as the parent.
    QCOMPARE(add("a$$1", ""), 1);
    QCOMPARE(add("b", "1"), 2);
    QCOMPARE(add("c", ""), 3);
    form.fold(0);
    QCOMPARE(form.keys(), "a|>b|c");
    form.call(RemoveNode, {1});
    // Removing node 1 took its child 2 along, so this node has no parent to stand under: it uses
    // up a number but isn't shown. Numbering starts again at 1 once all nodes are removed.
    QCOMPARE(add("lost", "2"), 4); // numbers don't repeat
    QCOMPARE(form.keys(), "c");
    form.bench.step();
    form.tap(form.rows().cellAt(0)); // the handler removes all nodes
    QCOMPARE(form.keys(), "");
    QCOMPARE(add("d", ""), 1);

    // The new column goes behind the one named first, so X follows P. An unknown name puts Y at
    // the end. The last argument, 2, ends up in the display format of X.
    form.call(InsertColumn, {QString("P"), 50, 1145, QString("X"), QString("float"), 2});
    form.call(InsertColumn, {QString("none"), 50, 1143, QString("Y")});
    QCOMPARE(form.tree->columnTitles().join(""), "KPXNY");
    QCOMPARE(form.tree->findBrowseAtomWithID(2)->display(), "$PERIOD:2");
    QCOMPARE(form.call(421, {QString("P")}), 1177);
}

// One call per level would exhaust the stack at this depth, so listing, closing and destroying the
// nodes all have to work without recursion. Each parent owns its child, and the chain is destroyed
// with root when the test ends.
void tst_Tree::deepTreeNeedsNoStack()
{
    TreeNode root;
    TreeNode *node = &root;
    for (int level = 0; level < 100000; ++level) {
        node->setOpenedStatus(true);
        node = node->addChildNode(std::make_unique<TreeNode>());
    }
    QCOMPARE(root.getOpenedChildNodesList().size(), 100000u);
    root.closeNode();
    QVERIFY(!node->parent()->isOpenedStatus());
}

static const TestCase s_case = testCase<tst_Tree>();
#include "tst_Tree.moc"
