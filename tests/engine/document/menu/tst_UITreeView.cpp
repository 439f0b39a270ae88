#include "engine/document/menu/UITreeExView.h"
#include "engine/document/menu/XmlMenuItem.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

class tst_UITreeView : public QObject
{
    Q_OBJECT

private slots:
    void groupsFold();
    void depthEndsFolding();
    void newViewShowsWhatIsOpen();
    void sameGroupTwice();
    void pictureStandsForColour();
    void xmlMenu();
    void wideIconInXmlMenu();
    void xmlWithoutMenu_data();
    void xmlWithoutMenu();
    void formOfScript_data();
    void formOfScript();
};

namespace {

struct Node : ITreeNode
{
    explicit Node(const QString &title, const TreeNodeList &nodes = {}) : title(title), nodes(nodes) {}
    QString getTitle() const override { return title; }
    TreeNodeList getChildNodeList() const override { return nodes; }
    bool hasChildNode() const override { return !nodes.empty(); }
    QString title;
    TreeNodeList nodes;
};

std::shared_ptr<ITreeNode> node(const QString &title, const TreeNodeList &nodes = {})
{
    return std::make_shared<Node>(title, nodes);
}

struct Chooser : UITreeViewDelegate
{
    void actionForSelectedRow(ITreeNode &node) override { chosen << node.getTitle(); }
    void doProcessManagerForClick(const QStringList &args) override { chosen << args.join('|'); }
    QStringList chosen;
};

constexpr int rowHeight = 44;

template <class Tree> Tree *show(plat::Bench &bench, const TreeNodeList &nodes, UITreeViewDelegate *delegate)
{
    auto *tree = bench.screen().add<Tree>(QRectF(0, 47, 390, 500));
    tree->setTableRowHeight(rowHeight);
    tree->setDepth(12);
    tree->setDelegate(delegate);
    tree->setTreeNodeList(nodes);
    bench.step();
    return tree;
}

QString rows(const UITreeView &tree)
{
    QStringList titles;
    for (const auto &node : tree.treeNodeList())
        titles << node->getTitle();
    return titles.join(' ');
}

void tapRow(plat::Bench &bench, UITreeView *tree, int row)
{
    bench.tap(tree, {200, (row + 0.5) * rowHeight});
    bench.step(0.5);
}

const char *s_xml = "<Menu><MenuData><MenuGroup>"
                    "<MenuItem Key='1' Label='Sales' LV='1' HasChild='true' ClientSideOnClick=''><MenuGroup>"
                    "<MenuItem Key='2' Label='Orders' LV='2' ClientSideOnClick=\"OpenFrm('orders.QPM$1')\"/>"
                    "</MenuGroup></MenuItem>"
                    "<MenuItem Key='3' Label='Help' LV='1' ClientSideOnClick='ShowHelp()'/>"
                    "</MenuGroup><MenuGroup><MenuItem Label='another group'/></MenuGroup></MenuData></Menu>";

} // namespace

void tst_UITreeView::groupsFold()
{
    plat::Bench bench;
    Chooser chooser;
    const TreeNodeList nodes{node("a", {node("b", {node("c"), node("d")}), node("e")}), node("f")};
    UITreeView *tree = show<UITreeView>(bench, nodes, &chooser);
    tapRow(bench, tree, 0);
    tapRow(bench, tree, 1);
    QCOMPARE(rows(*tree), "a b c d e f");
    tapRow(bench, tree, 3);
    QCOMPARE(chooser.chosen, QStringList{"d"});

    tapRow(bench, tree, 0);
    QCOMPARE(rows(*tree), "a f");
    tapRow(bench, tree, 0); // the inner group was closed with it
    QCOMPARE(rows(*tree), "a b e f");
}

void tst_UITreeView::depthEndsFolding()
{
    plat::Bench bench;
    Chooser chooser;
    const TreeNodeList nodes{node("a", {node("b", {node("c")})})};
    nodes[0]->setLevel(1);
    UITreeView *tree = show<UITreeView>(bench, nodes, &chooser);
    tree->setDepth(3);
    tapRow(bench, tree, 0);
    tapRow(bench, tree, 1);
    QCOMPARE(rows(*tree), "a b");
    QCOMPARE(chooser.chosen, QStringList{"b"});
}

// A new view shows the group as it was, open. Else its first touch would remove rows that aren't its own.
void tst_UITreeView::newViewShowsWhatIsOpen()
{
    plat::Bench bench;
    const TreeNodeList nodes{node("a", {node("b")}), node("c")};
    UITreeView *tree = show<UITreeView>(bench, nodes, nullptr);
    tapRow(bench, tree, 0);
    tree->remove();
    tree = show<UITreeView>(bench, nodes, nullptr);
    QCOMPARE(rows(*tree), "a b c");
    tapRow(bench, tree, 0);
    QCOMPARE(rows(*tree), "a c");
}

// A menu file can hold one entry in two places.
void tst_UITreeView::sameGroupTwice()
{
    plat::Bench bench;
    const auto group = node("a", {node("b"), node("c")});
    UITreeView *tree = show<UITreeView>(bench, {group, group}, nullptr);
    tapRow(bench, tree, 0);
    tapRow(bench, tree, 3);
    QCOMPARE(rows(*tree), "a b c a");
}

// A bar with round corners shows the form in them.
void tst_UITreeView::pictureStandsForColour()
{
    plat::Bench bench;
    UITreeView *tree = show<UITreeView>(bench, {node("a", {node("b")}), node("c")}, nullptr);
    TreeLook look{.colorForClosedCell = Qt::red, .colorForClosedCellSub = Qt::green};
    tree->setLook(look);
    bench.step();
    QCOMPARE(bench.pixel(380, 60), QColor(Qt::red));
    look.imageForCellBack = QImage(8, 8, QImage::Format_ARGB32);
    look.imageForCellBack.fill(Qt::transparent);
    tree->setLook(look);
    bench.step();
    QCOMPARE(bench.pixel(380, 60), QColor(Qt::white));
    QCOMPARE(bench.pixel(380, 60 + rowHeight), QColor(Qt::green));
}

void tst_UITreeView::xmlMenu()
{
    plat::Bench bench;
    Chooser chooser;
    auto *tree = show<UITreeExView>(bench, XmlMenuItem::read(s_xml), &chooser);
    QCOMPARE(rows(*tree), "Sales Help");
    tapRow(bench, tree, 0);
    QCOMPARE(rows(*tree), "Sales Orders Help");
    tapRow(bench, tree, 1);
    tapRow(bench, tree, 2);
    QCOMPARE(chooser.chosen, (QStringList{"||1|Sales|0", "orders.QPM||2|Orders|0", "||3|Help|0"}));
}

void tst_UITreeView::wideIconInXmlMenu()
{
    plat::Bench bench;
    auto *tree = show<UITreeExView>(bench, XmlMenuItem::read(s_xml), nullptr);
    QImage icon(40, 20, QImage::Format_RGB32);
    icon.fill(Qt::green);
    for (int y = 0; y < icon.height(); ++y) {
        for (int x = 0; x < 4; ++x)
            icon.setPixelColor(x, y, Qt::red);
    }
    tree->setLook({.imageForClosed = icon});
    bench.step();
    const int middle = 47 + rowHeight / 2;
    QCOMPARE(bench.pixel(1, middle), QColor(Qt::red));
    QCOMPARE(bench.pixel(38, middle), QColor(Qt::green));
}

void tst_UITreeView::xmlWithoutMenu_data()
{
    QTest::addColumn<QString>("xml");
    QTest::newRow("no text") << "";
    QTest::newRow("damaged at the end") << QString(s_xml).chopped(3);
    const int depth = 1000;
    QTest::newRow("nested deeper than any menu") << "<MenuData>" + QString("<MenuGroup><MenuItem>").repeated(depth) +
                                                        QString("</MenuItem></MenuGroup>").repeated(depth) +
                                                        "</MenuData>";
    QTest::newRow("a group elsewhere") << "<Menu><MenuGroup><MenuItem Label='a'/></MenuGroup></Menu>";
}

void tst_UITreeView::xmlWithoutMenu()
{
    QFETCH(QString, xml);
    QVERIFY(XmlMenuItem::read(xml).empty());
}

void tst_UITreeView::formOfScript_data()
{
    QTest::addColumn<QString>("script");
    QTest::addColumn<QString>("form");
    QTest::newRow("up to the first $") << "OpenFrm('DB:\\a.QPG$1$2')"
                                       << "DB:\\a.QPG";
    QTest::newRow("without $") << "OpenFrm('a.QPG')"
                               << "";
    QTest::newRow("another call") << "Open('a.QPG$1')"
                                  << "";
}

void tst_UITreeView::formOfScript()
{
    QFETCH(QString, script);
    QTEST(UITreeExView::getQPGFileName(script), "form");
}

static const TestCase s_case = testCase<tst_UITreeView>();

#include "tst_UITreeView.moc"
