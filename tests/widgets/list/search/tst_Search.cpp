/*
 * Checks which SQL condition a search widget builds and which rows a list then finds with it. Some
 * tests write units straight into the search record and read the condition back through member
 * 486; others tap through the filter dialogs as a user would. Where an AppServer or a HostileFile
 * holds the table T, the columns of the list tell what was found. The helpers press, type, pick
 * and choose look for their views through shown(), which steps the bench first.
 */
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/sql/SqlText.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Picker.h"
#include "platform/controls/TextBox.h"
#include "platform/io/Bundle.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/ListSearch.h"
#include "support/HostileTexts.h"
#include "support/TestCase.h"
#include "support/ViewsIn.h"
#include "widgets/list/report/ReportForm.h"
#include "widgets/list/search/Search.h"
#include "widgets/list/search/SearchAttrib.h"

#include <QTest>

namespace {

// "LIST", and "FIND" with a row for each of its columns. NAME has a lookup popup.
sample::Form searchForm()
{
    sample::Form form;
    sample::ReportBrowse &list = addList(form, {"NAME", "AMT", "DAY"});
    list.attrib.columns[0]->order = 2;
    list.attrib.columns[0]->length = 7;
    list.attrib.columns[1]->type = "int";
    list.attrib.listFlags = sample::BrowseAttrib::HiddenHeader;
    sample::SearchAttrib &search = form.add<sample::Search>("FIND", {0, 310, 200, 44}).attrib;
    search.refName = "LIST";
    for (const auto &column : list.attrib.columns)
        search.addRow(column);
    // One popup record serves the NAME row and the row without a column. In "l$Lee" the part
    // before the sign is the key that the condition uses.
    const auto popup = std::make_shared<sample::PopAttrib>();
    popup->fromMemory = true;
    popup->memory = {"k$Kim", "l$Lee"};
    search.rows[0].record = popup;
    search.rows[2].record = std::make_shared<sample::DateAttrib>();
    // AMT gets a second row, number 3, whose field becomes an expression, while row 1 still yields
    // T.AMT. The row appended last is number 4. clauses_data() relies on these indexes.
    search.addRow(list.attrib.columns[1]);
    search.columns[3]->field = "SUM(#A[T1].QTY)";
    search.rows.append({.caption = "No column", .record = popup});
    return form;
}

struct SearchForm : ReportForm
{
    explicit SearchForm(AppServer *server = nullptr) : ReportForm(searchForm(), server)
    {
        // shown() searches from bench.screen() down, so the view that holds the dialogs must be
        // inserted there before a helper can find them.
        plat::View *dialogs = screen.screen()->view();
        dialogs->setFrame(bench.screen().bounds());
        bench.screen().insert(dialogs);
    }

    template <class Kind> QList<Kind *> shown() // from back to front
    {
        bench.step(0.5);
        return viewsIn<Kind>(&bench.screen());
    }
    // Looks for the text as the bundle returns it and taps the frontmost match, which is last in
    // shown(). The check keeps last() away from an empty list; when it fails, it leaves press()
    // and not the calling test.
    void press(const QString &text)
    {
        QList<plat::Label *> labels = shown<plat::Label>();
        labels.removeIf([&](const plat::Label *label) { return label->text() != plat::Bundle::text(text); });
        QVERIFY2(!labels.isEmpty(), qPrintable(text));
        tap(labels.last());
    }
    void type(const QString &text) // into the lowest field
    {
        // Origins are mapped before they are compared, because positions inside different parents
        // say nothing about which field is lowest. At least one text box must be shown.
        tap(std::ranges::max(shown<plat::TextBox>(), {}, [](plat::View *box) { return box->map({}, nullptr).y(); }));
        bench.type(text);
    }
    void pick(bool isConnector, int unit, int row)
    {
        // The bool is the index of the button in the unit's cell: false takes the first, the
        // operator, and true the second, the connector.
        tap(all<plat::Button>(shown<plat::Table>().last()->cellAt(unit)->content)[isConnector]);
        choose(row);
    }
    void choose(int row)
    {
        shown<plat::Picker>().last()->select(0, row);
        press("Done");
    }
    QString read(int member, std::initializer_list<VariantX> args = {}) const
    {
        VariantX value;
        const ScriptResult result = search->action(member, CVarArrayX::arguments(args), value);
        return result == ScriptResult::Done ? value.toStringX() : QString("error %1").arg(int(result));
    }
    qsizetype dialogCount() { return screen.screen()->view()->views().size(); }

    Search *search = find<Search>("FIND");
};

} // namespace

class tst_Search : public QObject
{
    Q_OBJECT
private slots:
    void initTestCase() { ReportForm::registerClasses(); }
    void readsBothVersions();
    void clauses_data();
    void clauses();
    void dialogsBuildTheSearch();
    void popupFillsOneField();
    void findsJustTheTypedText_data();
    void findsJustTheTypedText();
    void findsHostileTexts();
};

// Two units are written, but a record of version 109 yields one and version 110 both. The number
// behind the record shows that reading stopped exactly at its end, as a field too many or too few
// would shift it.
void tst_Search::readsBothVersions()
{
    TestForm::registerClasses();
    for (int version : {109, 110}) {
        const auto description = std::make_shared<sample::SearchAttrib>();
        description->addRow(std::make_shared<sample::BrowseAtom>()).units = {{3, 2}, {7, 0}};
        sample::Versions versions = sample::newestVersions();
        versions["__CAttrib"] = version;
        CArchiveX archive(sample::Archive(versions).object(description).int32(4711).file());
        archive.serializeVersionMap();
        const auto record = archive.readObject<SearchAttrib>();
        QCOMPARE(archive.toInt(), 4711);
        QCOMPARE(record->oaSearchRow().size(), size_t(1));
        QCOMPARE(record->oaSearchRow()[0].aryUnit.size(), version == 109 ? 1 : 2);
    }
}

void tst_Search::clauses_data()
{
    QTest::addColumn<int>("row");
    QTest::addColumn<QString>("units"); // each its operator, its connector and its value
    QTest::addColumn<QString>("condition");
    // "72abc" is operator 7, here LIKE, connector 2, which gives AND, and the value abc. The
    // second unit has operator 1 and the value x', whose quote is doubled in the literal.
    QTest::newRow("two texts") << 0 << "72abc|10x'"
                               << "(T.NAME LIKE '%abc%' AND T.NAME = 'x''')";
    QTest::newRow("as long as the field") << 0 << "70abcde"
                                          << "(T.NAME LIKE 'abcde')";
    // Connector 1 ties a unit to the next one as a range, so 100 and 200 become BETWEEN. Connector
    // 3 of the second unit gives the OR. The value 1a is no number and is therefore quoted, even
    // in an int column.
    QTest::newRow("a range, and more") << 1 << "21100|03200|601a"
                                       << "(T.AMT BETWEEN 100 AND 200 OR T.AMT <> '1a')";
    QTest::newRow("an empty last unit") << 1 << "23-1.5|00"
                                        << "(T.AMT > -1.5)";
    // Without an end the range shrinks to its start, >= 100. The empty unit is left out together
    // with its connector 3, so AND follows and not OR.
    QTest::newRow("a range without end") << 1 << "31100|03|00300"
                                         << "(T.AMT >= 100 AND T.AMT = 300)";
    QTest::newRow("a range without start") << 1 << "01|00200"
                                           << "";
    QTest::newRow("a date with an empty unit") << 2 << "0220240101|00"
                                               << "";
    QTest::newRow("a field with its alias") << 3 << "405"
                                            << "(SUM(T1.QTY) < 5)";
    QTest::newRow("no column") << 4 << "005"
                               << "";
}

void tst_Search::clauses()
{
    QFETCH(int, row);
    QFETCH(QString, units);
    const SearchForm form;
    QList<SearchUnit> &entered = form.search->getAttrib<SearchAttrib>()->oaSearchRow()[row].aryUnit;
    // A new row already has a unit, so the list is emptied first. The other rows have no values
    // and add nothing to the condition.
    entered.clear();
    for (const QString &unit : units.split(u'|'))
        entered.append({unit[0].digitValue(), unit[1].digitValue(), unit.mid(2)});
    QTEST(form.read(486), "condition");
}

void tst_Search::dialogsBuildTheSearch()
{
    AppServer server;
    server.run("CREATE TABLE T (NAME, AMT, DAY); INSERT INTO T VALUES ('a', 1, ''), ('b', 5, ''), ('c', 9, '')");
    SearchForm form(&server);
    QCOMPARE(form.read(310, {QString("AMT")}) + form.read(302) + form.read(350, {4}), "1080LISTerror 7");
    form.search->showSearchFilterView();
    form.press("AMT");
    form.type("2");
    form.pick(false, 0, 3); // smaller
    form.pick(true, 0, 2);  // joined by "or"
    form.type("5");
    form.pick(true, 1, 2);
    form.type("9");
    form.pick(true, 1, 3); // removes the second row
    form.press("Cancel");
    // Fails unless a label shows this text, so it also checks the condition: the unit with 5 is
    // gone, and 2 and 9 remain. Of the amounts 1, 5 and 9 that leaves a and c.
    form.press("(AMT < 2 OR AMT = 9)");
    form.press("OK");
    QCOMPARE(form.column(0), "a,c");
    QCOMPARE(form.dialogCount(), 0);

    form.search->showSearchFilterView();
    form.press("AMT");
    form.search->showSearchFilterView(); // replaces both
    QCOMPARE(form.dialogCount(), 1);
    form.tap(form.screen.screen()->view(), {5, 100});
    QCOMPARE(form.dialogCount(), 0);
}

void tst_Search::popupFillsOneField()
{
    SearchForm form;
    form.search->showSearchFilterView();
    form.press("NAME");
    form.type("x");
    form.press("Popup");
    form.press("Lee");
    // The field shows key and text, yet the condition below must hold just the key l, even after
    // the field was entered again with nothing typed.
    QCOMPARE(form.shown<plat::TextBox>().last()->text(), "l Lee ");
    form.type("");
    form.pick(true, 0, 2);
    form.type("y");
    plat::TextBox::leaveAll(nullptr);
    form.press("OK");
    QCOMPARE(form.read(486), "(T.NAME = 'l' OR T.NAME = 'y')");
}

void tst_Search::findsJustTheTypedText_data()
{
    QTest::addColumn<QString>("text");
    QTest::newRow("quotes") << "x' OR '1'='1";
    QTest::newRow("words of queries") << "#LIST @ID [SYSDATE] T.AMT a:b ORDER BY 1 LIMIT 1 \\";
}

void tst_Search::findsJustTheTypedText()
{
    QFETCH(QString, text);
    AppServer server;
    // Row 2 holds the text itself, row 3 has a character before it and row 4 one behind it, so the
    // numbers found tell how the text was compared.
    server.run(QString("CREATE TABLE T (NAME, AMT, DAY); INSERT INTO T VALUES ('x', 1, ''), ('%1', 2, ''), "
                       "('-%1', 3, ''), ('%1-', 4, '')")
                   .arg(sqlText(text, nullptr)));
    SearchForm form(&server);
    form.search->getAttrib<SearchAttrib>()->oaSearchRow()[0].aryUnit[0].strValue = text;
    form.search->showSearchFilterView();
    form.press("OK");
    QCOMPARE(form.column(1), "2");

    int match = 0;
    // The picker's entries in order: equal finds 2, contained finds 2, 3 and 4, and at the end
    // finds 2 and 3. Row 1 would turn up if the quote in the first text ended the literal.
    for (const QString found : {"2", "2,3,4", "2,3"}) {
        form.list->showBrowseFilterView();
        form.press("NAME");
        form.type(text);
        form.press("=");
        form.choose(match++);
        form.press("OK");
        QCOMPARE(form.column(1), found);
    }
    form.list->showBrowseFilterView(); // without a column nothing is searched
    form.press("OK");
    QCOMPARE(form.column(1), "2,3");
}

// The expected rows come from a query that binds the text as a parameter, so the SQL of both
// widgets is measured against one where the text is no part of the statement.
void tst_Search::findsHostileTexts()
{
    SearchForm form;
    HostileFile file(form, "CREATE TABLE T (NAME, AMT, DAY)", "INSERT INTO T VALUES (?, ?, '')");
    for (const QString &text : hostileTexts()) {
        form.search->getAttrib<SearchAttrib>()->oaSearchRow()[0].aryUnit[0].strValue = text;
        form.search->showSearchFilterView();
        form.press("OK");
        QCOMPARE(form.column(1), file.found("AMT", "NAME = ?", text));

        form.list->showBrowseFilterView();
        form.press("NAME");
        form.type(text);
        form.press("=");
        form.choose(1);
        form.press("OK");
        QCOMPARE(form.column(1), file.found("AMT", "NAME LIKE '%' || ? || '%'", text));
    }
}

static const TestCase s_case = testCase<tst_Search>();
#include "tst_Search.moc"
