/*
 * Taps through a sliding menu and a cover flow menu and checks which forms are opened and what a
 * script hears. MenuForm writes the same kind of menu in two formats, an XML text and an archive,
 * before it starts the widget, and its opener collects the names of the opened forms.
 */
#include "../WebForm.h"
#include "samples/widgets/WebMedia.h"
#include "samples/writer/Menu.h"
#include "support/TestCase.h"
#include "support/TestOpener.h"
#include "widgets/web/WebClasses.h"

#include <QTest>

class tst_WebMenus : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerWebClasses(); }
    void slideMenu_data();
    void slideMenu();
    void coverWithoutEntryOpensNothing();
};

namespace {

// Both groups carry the key 1 on purpose, and only the entry named Leaf names a form; the "$" at
// its end doesn't belong to the name that is opened.
const char kXml[] = R"xml(<MenuData><MenuGroup>
    <MenuItem Key="1" Label="Group" LV="1" HasChild="true"><MenuGroup>
        <MenuItem Key="2" Label="Leaf" LV="2" ClientSideOnClick="OpenFrm('leaf.QPM$')"/></MenuGroup></MenuItem>
    <MenuItem Key="1" Label="Twin" LV="1" HasChild="true"><MenuGroup>
        <MenuItem Key="3" Label="Other" LV="2" ClientSideOnClick="alert()"/></MenuGroup></MenuItem>
    </MenuGroup></MenuData>)xml";

struct MenuForm : WebForm
{
    explicit MenuForm(sample::Form form) : WebForm(std::move(form)), menu(find<CAtom>("MENU"))
    {
        sample::Menu archived;
        archived.root.items = {{.title = "Group",
                                .form = "group.QPM",
                                .items = {{.title = "Leaf", .form = "in.QPM"}, {.title = "Heading"}}}};
        putInApp("m.QMU", archived.file());
        putInApp("m.QMX", kXml);
        // The files are in place before the widget starts to run.
        menu->setRunmode();
        bench.step();
    }

    CAtom *menu;
    TestOpener opener;
};

} // namespace

void tst_WebMenus::slideMenu_data()
{
    QTest::addColumn<QString>("path");
    QTest::addColumn<int>("version");
    QTest::addColumn<QList<int>>("taps");
    QTest::addColumn<QStringList>("opened");
    QTest::addColumn<QString>("heard");
    // Each row tells the script its file, label and key. The group has no file, so its part begins
    // with a comma.
    QTest::newRow("XML tells of groups too")
        << "m.QMX" << 101 << QList{0, 1} << QStringList("leaf.QPM") << ",Group,1;leaf.QPM,Leaf,2;";
    // Tapping Group opens Twin as well, which gives Group, Leaf, Twin, Other. Row 3 is then Other
    // and row 2 Twin, which folds both again, so that Twin is found at row 1.
    QTest::newRow("groups of one key fold together")
        << "m.QMX" << 100 << QList{0, 3, 2, 1} << QStringList() << ",Group,1;,Other,3;,Twin,1;,Twin,1;";
    // Group only unfolds although it has a form, Leaf opens its own, and Heading has none. The
    // script hears nothing of all this.
    QTest::newRow("an archived menu only opens") << "m.QMU" << 99 << QList{0, 1, 2} << QStringList("in.QPM") << "";
    QTest::newRow("no file, no rows") << "none.QMU" << 101 << QList{0} << QStringList() << "";
}

void tst_WebMenus::slideMenu()
{
    QFETCH(QString, path);
    QFETCH(int, version);
    QFETCH(QList<int>, taps);
    sample::Form described("Test");
    described.versions["__WebMenu"] = version;
    auto &attrib = described.add<sample::WebSlideMenu>("MENU", {0, 0, 400, 400}).attrib;
    attrib.menuPath = path;
    attrib.parameters = {std::make_shared<sample::MenuParameter>()};
    described.script.text =
        R"(var heard = ""; on MENU.53(file, label, key) { heard = heard & file & "," & label & "," & key & ";"; })";
    MenuForm form(std::move(described));
    for (const int row : taps) {
        // This is the middle of the row, for example 2.5 heights down for row 2, counted in the
        // list as the earlier taps have left it.
        form.bench.tap(form.menu->getAtomView(), {100, (row + 0.5) * attrib.itemHeight});
        form.bench.step(1);
    }
    QTEST(form.opener.models, "opened");
    QTEST(form.value("heard"), "heard");
}

void tst_WebMenus::coverWithoutEntryOpensNothing()
{
    sample::Form described("Test");
    described.versions["__WebMenu"] = 101;
    auto &attrib = described.add<sample::WebCoverFlowMenu>("MENU", {0, 0, 400, 400}).attrib;
    // The form opened below is named only in the archive, so the entries come from m.QMU although
    // the path names the XML file.
    attrib.menuPath = "m.QMX";
    // The menu has a single entry at its top, so the second cover belongs to none; its bytes
    // aren't a picture either.
    attrib.covers = {std::make_shared<sample::MenuCover>(WebForm::picture()),
                     std::make_shared<sample::MenuCover>("no picture")};
    MenuForm form(std::move(described));
    form.bench.tap(form.menu->getAtomView());
    QCOMPARE(form.opener.models, QStringList("group.QPM"));
    // A quick pull to the left brings up the second cover, and the two seconds let it come to rest
    // before the tap.
    form.bench.drag(form.menu->getAtomView(), {-180, 0}, 0.1);
    form.bench.step(2);
    form.bench.tap(form.menu->getAtomView());
    QCOMPARE(form.opener.models, QStringList("group.QPM"));
}

static const TestCase s_case = testCase<tst_WebMenus>();
#include "tst_WebMenus.moc"
