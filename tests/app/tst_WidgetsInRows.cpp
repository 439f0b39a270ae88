/*
 * Puts one kind of widget at a time into the rows of a list and checks that a change to one row,
 * by script, touch, file or scrolling, leaves its neighbours alone. ListBench designs a form with
 * a key field and a list, opens it, fills the tables HEAD and LINE in an SQLite file or on a
 * server, and loads three lines. The tests take pictures of the rows, act on one, scroll away and
 * back or save and load, and compare with the earlier pictures or with the table. Rows can be
 * pictured, read or written only after openWithLines().
 */
#include "engine/app/AppSetting.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/RecordClasses.h"
#include "engine/widget/bases/Bindatom.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/archive/RuntimeClasses.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Scrolls.h"
#include "samples/widgets/Values.h"
#include "samples/writer/Wav.h"
#include "support/AppBench.h"
#include "support/AppServer.h"
#include "support/EveryWidget.h"
#include "support/Held.h"
#include "support/TestCase.h"
#include "support/Tone.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/view/RowLayout.h"

#include <QBuffer>
#include <QTest>

// Every class of widgets in the rows of a list.
class tst_WidgetsInRows : public QObject
{
    Q_OBJECT

private slots:
    void cellsHaveWholeRecords();
    void eachRowShowsItsValue_data() { addKindsWithField(); }
    void eachRowShowsItsValue();
    void scriptWritesOneRow_data() { addKindsWithField(); }
    void scriptWritesOneRow();
    void scriptGivesFileToOneRow_data();
    void scriptGivesFileToOneRow();
    void filesStayInTheirRows_data();
    void filesStayInTheirRows();
    // The same rows, so that both tests meet the same kinds, databases and arrangements; this one
    // passes over the file.
    void missingFileIsAskedForOnce_data() { filesStayInTheirRows_data(); }
    void missingFileIsAskedForOnce();
    void attachmentOfEachRow();
    void recordingIsSavedWithItsRow();
    void scriptChangesLookOfOneRow_data() { addKinds(); }
    void scriptChangesLookOfOneRow();
    void touchChangesOneRow_data() { addKinds(); }
    void touchChangesOneRow();
    void formClosesInOwnEvent_data() { addKinds(); }
    void formClosesInOwnEvent();
    void formClosesWhileItOpens_data() { addKinds(); }
    void formClosesWhileItOpens();
    void otherArrangements_data();
    void otherArrangements();

private:
    static void addKinds(bool withField = false);
    static void addKindsWithField() { addKinds(true); }
};

namespace {

// The values index the names in filesStayInTheirRows_data(), so the order counts.
enum Database { File, Json, Xml };
// Data functions calculate with these values: filesStayInTheirRows_data() steps from Rows (0) to
// Table (2) by adding Table, and otherArrangements_data() runs from Matrix (1) to Strip (5).
// Another order would change which arrangements are tested.
enum Arrangement { Rows, Matrix, Table, GrowingTable, WrapPanel, Strip };

// The name must be in everyWidget(), as the result of the search is dereferenced at once.
WidgetKind kindNamed(const QString &name)
{
    return *std::ranges::find(everyWidget(), name, &WidgetKind::name);
}

// Asks a fresh object of the class for its roles, so a new class needs no entry here. Descendants
// of Bindatom, tab pages and grid cells stay out.
bool standsInRows(const WidgetKind &kind)
{
    const auto object = RuntimeClasses::getRuntimeClass(kind.id)->create();
    auto *atom = dynamic_cast<CAtom *>(object.get());
    return !dynamic_cast<Bindatom *>(atom) && !atom->asTabPages() && !atom->asGridCells();
}

// Null when the widget has a record of another type. Such a widget is tied to no column.
std::shared_ptr<sample::InputScndAttrib> fieldOf(const sample::Widget &widget)
{
    return std::dynamic_pointer_cast<sample::InputScndAttrib>(widget.record());
}

// For these kinds the second value is NULL instead of another file, because they look the same
// with any file.
bool isFile(const WidgetKind &kind)
{
    return kind.name == "Audio" || kind.name == "LumoAttach";
}

// Kinds whose column takes a blob. The tests that write and compare texts pass them over.
bool holdsBytes(const WidgetKind &kind)
{
    return kind.name == "Scan" || isFile(kind);
}

// Whether the widget's value is a column of the rows' table, and can be seen.
bool showsField(const WidgetKind &kind)
{
    // These show a number of their own, files of a server, and documents of another table.
    const QStringList others = {"LabelNum", "Picture", "EBookMultiMediaAtomCore", "Signal"};
    const auto object = RuntimeClasses::getRuntimeClass(kind.id)->create();
    // LocAddr is let in by name, whether or not it is a Touch. The record must be an input record,
    // since only that can name a table and a field.
    return (dynamic_cast<Touch *>(object.get()) || kind.name == "LocAddr") && fieldOf(*sample::makeWidget(kind.id)) &&
           !others.contains(kind.name);
}

QByteArray picture(Qt::GlobalColor colour)
{
    // One colour in a lossless format: equal colours give equal pictures, and blue differs from
    // red in every pixel.
    QImage image(40, 40, QImage::Format_RGB32);
    image.fill(colour);
    QBuffer file;
    image.save(&file, "PNG");
    return file.data();
}

// Two values that the widget shows differently.
std::pair<QString, QString> valuesOf(const WidgetKind &kind)
{
    // Switches know two states, so numbers would not do for them.
    if (kind.name == "ToggleSwitch" || kind.name == "Check")
        return {"Y", "N"};
    // Year, month and day without separators: 5 January 2024 and 24 December 2023.
    if (kind.name == "Date")
        return {"20240105", "20231224"};
    if (kind.name == "EBookMultiMediaAtomCore")
        return {"", ""}; // the value names files in a form of its own
    // Digits serve as text and as number, and both values are small enough for a rating.
    return {"4", "1"};
}

// A record with three lines, of which the first and the last have the same value. A list shows them in that widget.
class ListBench : public AppBench
{
public:
    // The flags are set in the initialiser list because design() reads them. Nothing is opened
    // yet: the constructor only describes the form.
    explicit ListBench(const WidgetKind &kind, Arrangement arrangement = Rows, const QString &script = {})
        : m_form("Lines"), m_bHoldsBytes(holdsBytes(kind)), m_bIsFile(isFile(kind))
    {
        if (arrangement == Rows) {
            design(kind, m_form.add<sample::Scrollable>("LINES"));
        } else if (arrangement == Matrix) {
            auto &scroll = m_form.add<sample::MatrixScroll>("LINES");
            // Two items stand side by side in a line.
            scroll.attrib.itemsInLine = scroll.attrib.visibleItems = 2;
            design(kind, scroll);
        } else {
            auto &scroll = m_form.add<sample::ExtensionScroll>("LINES");
            // A plain Table is an extension scroll without any option; the other three
            // arrangements set one flag each.
            scroll.attrib.options = arrangement == GrowingTable ? unsigned(sample::ScrollAttrib::Grows)
                                    : arrangement == WrapPanel  ? unsigned(sample::ScrollAttrib::Wraps)
                                    : arrangement == Strip      ? unsigned(sample::ScrollAttrib::Horizontal)
                                                                : 0u;
            design(kind, scroll);
        }
        m_form.script.text = script;
    }

    // The order counts: the document must be open before its setting can be given a data source,
    // the tables must be filled before the load, and the key must stand in NO so that the load
    // finds head 1 and its lines.
    void openWithLines(Database database = File)
    {
        open(m_form);
        AppSetting &setting = *document().appSetting();
        if (database == File) {
            const auto source =
                std::make_shared<DataSourceInfo>("D", "", "shop.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
            // The document and m_file use the same file, so stored() sees what the document has
            // saved.
            source->setDbFullPath(m_folder.filePath("shop.db"));
            setting.setDataSourceInfo(0, source);
            if (!m_file.open(m_folder.filePath("shop.db")))
                qFatal("There is no file for the lines");
        } else {
            // From here on run() and stored() go to the server, because m_server is no longer
            // null.
            m_server = std::make_unique<AppServer>();
            m_server->serve(setting, database == Json ? AppServer::Json : AppServer::Xml);
        }
        run("CREATE TABLE HEAD (NO INTEGER PRIMARY KEY)");
        // V has no type, so SQLite keeps what it is given: the text '4' stays a text and x'...'
        // stays a blob. One column thus serves all kinds.
        run("CREATE TABLE LINE (NO INTEGER, SERIAL INTEGER, V, PRIMARY KEY (NO, SERIAL))");
        run("INSERT INTO HEAD VALUES (1)");
        // SERIAL counts from 1 and rows from 0: row 1 has SERIAL 2 and is the one with the other
        // value. An Input gets 4, 1, 4.
        for (int row = 0; row < 3; ++row)
            run(QString("INSERT INTO LINE VALUES (1, %1, %2)").arg(row + 1).arg(sqlValue(row == 1)));
        find("NO")->setContentString("1", true);
        load();
    }
    // Opens the form without tables or lines, for a test that closes it before it is ready.
    void begin() { AppBench::begin(m_form); }

    void load()
    {
        document().DBIO(true, RecordOperation::Load, nullptr, nullptr);
        rest();
    }
    // DBIO answers -1 when it fails. There is no rest() here, so a caller that needs one asks for
    // it.
    bool save() { return document().DBIO(false, RecordOperation::SaveAndKeep, nullptr, nullptr) != -1; }
    // The values of the column in the order of the rows, as in "4 1 4". The inner SELECT sorts
    // them before they are joined. group_concat leaves out NULL, so a row without a value shortens
    // the list instead of leaving a gap; ask for "V IS NOT NULL" to count such rows too.
    QString stored(const QString &what = "V")
    {
        const QString sql =
            QString("SELECT group_concat(X, ' ') FROM (SELECT %1 X FROM LINE ORDER BY SERIAL)").arg(what);
        return m_server ? m_server->value(sql) : m_file.openScalar(sql);
    }
    // A statement that fails in the file ends the program, since the tests after it would compare
    // the wrong lines.
    void run(const QString &sql)
    {
        if (m_server)
            m_server->run(sql);
        else if (!m_file.execute(sql))
            qFatal("%s", qPrintable(sql));
    }

    // Null when the lines are in a file.
    AppServer *server() const { return m_server.get(); }
    // The form must be open, and "LINES" must be the list that the constructor has added.
    Scrollable &list() const { return *dynamic_cast<Scrollable *>(find("LINES")); }
    CAtom &cell(int row) const { return *list().findAtom("IT", row); }
    QImage shown(int row)
    {
        plat::Screen::update(); // a web page gets its size in this row, and draws in its own time
        settle();
        return plat::Screen::picture(list().layout()->shownItem(row));
    }
    // The list shows four rows, so these fit on the screen together at the top: three loaded lines
    // and one more.
    QList<QImage> shownRows() { return {shown(0), shown(1), shown(2), shown(3)}; } // the last one is new
    // Tests go to row 30 to get rows 0 to 3 off the screen, and come back to see whether they are
    // filled again correctly.
    void scrollTo(int row)
    {
        list().layout()->showRow(row);
        rest();
    }

    // Rows count from 0 here: IT[0] is the line with SERIAL 1. The result is turned into text,
    // which does not suit files.
    QString read(int row, int id = MemberId::Value)
    {
        VariantX value;
        document().getPropertyWithObjName(QString("IT[%1]").arg(row), id, value);
        return value.toStringX();
    }
    void write(int row, const VariantX &value, int id = MemberId::Value)
    {
        document().setPropertyWithObjName(QString("IT[%1]").arg(row), id, {}, value);
        rest();
    }

private:
    // A template, because the three classes of lists share these members and are handed on to
    // functions that take them by their own type.
    template <class Scroll> void design(const WidgetKind &kind, Scroll &scroll)
    {
        using Record = sample::InputScndAttrib;
        m_form.dataSources = {"SHOP"};
        scroll.rect = {10, 20, 200, 90};
        // Enough rows that scrollTo(30) is possible although three lines are loaded.
        scroll.attrib.allRows = 40;
        scroll.attrib.visibleRows = 4;
        auto &number = m_form.add<sample::Input>("NO", {10, 600, 100, 42});
        // HEAD.NO is the key of the form, and the relation below makes the list load the lines
        // that belong to it.
        m_form.data.tie(number, {"HEAD", "NO", Record::Int, 3, Record::LoadField});
        m_form.data.tieRows(scroll, {"LINE", "SERIAL", Record::Int, 5, Record::LoadField});
        m_form.data.relate(scroll, number);

        // The widget keeps a margin of 4 on each side of the list's rect: 14 - 10 on the left, 210
        // - 206 on the right.
        const std::shared_ptr<sample::Widget> widget = kind.addTo(m_form, "IT", {14, 24, 192, 82});
        scroll.bind(*widget);
        // The values of the design differ from those of a new record.
        if (const auto radio = std::dynamic_pointer_cast<sample::RadioAttrib>(widget->record())) {
            radio->value = valuesOf(kind).first;
            radio->startsGroup = radio->notDefault = true;
        }
        // Not zero, so a cell that starts from a new record instead of the designed one looks
        // different.
        if (const auto bar = std::dynamic_pointer_cast<sample::ProgressAttrib>(widget->record()))
            bar->value = 40;
        if (const auto range = std::dynamic_pointer_cast<sample::RangeSliderAttrib>(widget->record()))
            range->startValue = 50;
        // Without a field m_values stays empty, and sqlValue() then writes an empty text into V.
        const std::shared_ptr<Record> field = fieldOf(*widget);
        if (!field)
            return;
        sample::Input column; // the tables take only what all fields have
        // The column takes the place of the widget in the form's tables, so it needs the widget's
        // name.
        column.attrib.name = "IT";
        m_form.data.tie(column, {"LINE", "V", m_bHoldsBytes ? Record::Image : Record::Char, 100});
        // The widget's own record and indexes must agree with what tie() has entered, so they are
        // copied back from the column.
        field->table = column.attrib.table;
        field->field = column.attrib.field;
        field->type = column.attrib.type;
        field->length = column.attrib.length;
        if (m_bHoldsBytes)
            field->dataFlags = Record::RequiredInRows; // a row has its file also where that is not loaded
        widget->fieldIndex = column.fieldIndex;
        widget->sqlIndex = column.sqlIndex;
        m_values = valuesOf(kind);
    }
    // The value of a line as an SQL literal. Row 1 asks for the other value: NULL for a file, a
    // red picture instead of a blue one for Scan, and the second text for the rest.
    QString sqlValue(bool isOther) const
    {
        if (m_bHoldsBytes && isOther && m_bIsFile)
            return "NULL";
        if (m_bIsFile)
            return "x'" + sample::gzip(sample::wav(0.1)).toHex() + "'"; // recordings are stored packed
        if (m_bHoldsBytes)
            return "x'" + picture(isOther ? Qt::red : Qt::blue).toHex() + "'";
        return "'" + (isOther ? m_values.second : m_values.first) + "'";
    }

    sample::Form m_form;
    bool m_bHoldsBytes;
    bool m_bIsFile; // the widget shows only that there is a value
    // Empty for a widget without a field.
    std::pair<QString, QString> m_values;
    // Declared before m_file, so it is destroyed after it: the database is closed before its
    // folder is removed.
    QTemporaryDir m_folder;
    SqliteLib m_file;
    std::unique_ptr<AppServer> m_server; // in place of the file
};

} // namespace

// With withField only the kinds remain whose value can be seen and comes from the table.
void tst_WidgetsInRows::addKinds(bool withField)
{
    QTest::addColumn<WidgetKind>("kind");
    for (const WidgetKind &kind : everyWidget()) {
        if (standsInRows(kind) && (!withField || showsField(kind)))
            QTest::newRow(qPrintable(kind.name)) << kind;
    }
}

void tst_WidgetsInRows::cellsHaveWholeRecords()
{
    const AppBench bench;
    // The names are collected, so one run tells all classes that fail and not just the first.
    QStringList incomplete;
    for (const WidgetKind &kind : everyWidget()) {
        const auto object = RuntimeClasses::getRuntimeClass(sample::makeWidget(kind.id)->record()->id)->create();
        auto &record = dynamic_cast<Attrib &>(*object);
        // An unusual value that serves as a mark: a copy that leaves out the common part of the
        // record answers with another opacity.
        record.setOpacity(37);
        if (RecordClasses::copyForCell(record)->getOpacity() != 37)
            incomplete << kind.name;
    }
    QCOMPARE(incomplete.join(' '), "");
}

void tst_WidgetsInRows::eachRowShowsItsValue()
{
    QFETCH(WidgetKind, kind);
    ListBench bench(kind);
    bench.openWithLines();
    const QList<QImage> rows = bench.shownRows();
    QCOMPARE(rows[0], rows[2]);
    QVERIFY(rows[0] != rows[1]);

    // Rows 0 to 3 leave the screen and must be filled again with their own values.
    bench.scrollTo(30);
    bench.scrollTo(0);
    QCOMPARE(bench.shownRows(), rows);
    // A second load into rows that are already shown must give the same pictures.
    bench.load();
    QCOMPARE(bench.shownRows(), rows);
    QCOMPARE(bench.faults().join('\n'), "");
}

void tst_WidgetsInRows::scriptWritesOneRow()
{
    QFETCH(WidgetKind, kind);
    // Texts are no use for these; scriptGivesFileToOneRow() writes files to two of them.
    if (holdsBytes(kind))
        return;
    ListBench bench(kind);
    bench.openWithLines();
    const auto [first, second] = valuesOf(kind);
    const QList<QImage> rows = bench.shownRows();
    QCOMPARE(bench.read(0), first);
    QCOMPARE(bench.read(1), second);
    // The lines go from first, second, first to first, first, second. So the pictures expected
    // below are those of rows 0, 0, 1 and the untouched row 3; for an Input the table then has "4
    // 4 1".
    bench.write(1, first);
    bench.write(2, second);
    QCOMPARE(bench.read(1), first);
    QCOMPARE(bench.shownRows(), (QList<QImage>{rows[0], rows[0], rows[1], rows[3]}));
    QVERIFY(bench.save());
    QCOMPARE(bench.stored(), QStringList({first, first, second}).join(' '));
    QCOMPARE(bench.faults().join('\n'), "");
}

void tst_WidgetsInRows::scriptGivesFileToOneRow_data()
{
    QTest::addColumn<WidgetKind>("kind");
    for (const WidgetKind &kind : everyWidget()) {
        if (kind.name == "Scan" || kind.name == "LumoAttach")
            QTest::newRow(qPrintable(kind.name)) << kind;
    }
}

void tst_WidgetsInRows::scriptGivesFileToOneRow()
{
    QFETCH(WidgetKind, kind);
    ListBench bench(kind);
    bench.openWithLines();
    const QImage first = bench.shown(0);
    // Taken as a variant and not with read(), which would make a text of the file.
    VariantX file;
    bench.document().getPropertyWithObjName("IT[0]", MemberId::Value, file);
    bench.write(1, file);
    QCOMPARE(bench.shown(1), first);
    QVERIFY(bench.save());
    // Hex digits have no spaces, so the split gives one piece for each row with a value. For
    // LumoAttach row 1 was NULL before and would be missing from the list had the save left it
    // out.
    QCOMPARE(bench.stored("hex(V)").split(' ')[1], bench.stored("hex(V)").split(' ')[0]);
    bench.load();
    QCOMPARE(bench.shown(1), first);
    QCOMPARE(bench.faults().join('\n'), "");
}

void tst_WidgetsInRows::filesStayInTheirRows_data()
{
    QTest::addColumn<WidgetKind>("kind");
    QTest::addColumn<Database>("database");
    QTest::addColumn<int>("arrangement");
    const char *const names[] = {"file", "JSON", "XML"};
    for (const WidgetKind &kind : everyWidget()) {
        for (const Database database : {File, Json, Xml}) {
            // The step of 2 gives arrangements 0 and 2 and then ends the loop. Kinds that hold no
            // bytes fail the condition at once and add no row.
            for (int arrangement = Rows; holdsBytes(kind) && arrangement <= Table; arrangement += Table)
                QTest::addRow("%s, %s %d", qPrintable(kind.name), names[database], arrangement)
                    << kind << database << arrangement;
        }
    }
}

// Six rows, of which the screen shows four.
void tst_WidgetsInRows::filesStayInTheirRows()
{
    constexpr int rowState = 342, changed = 1136;
    QFETCH(WidgetKind, kind);
    QFETCH(Database, database);
    QFETCH(int, arrangement);
    ListBench bench(kind, Arrangement(arrangement));
    bench.openWithLines(database);
    QVERIFY(bench.shown(0) != bench.shown(1)); // the files have come
    // Row 1 now holds a text that is no file. It must survive a save unchanged.
    bench.run("UPDATE LINE SET V = 'unreadable!' WHERE SERIAL = 2");
    // The copies get SERIAL 4 to 6, so rows 3 to 5 repeat rows 0 to 2, and row 5 has the same file
    // as row 0.
    bench.run("INSERT INTO LINE SELECT NO, SERIAL + 3, V FROM LINE");
    bench.load();
    // Length and first four bytes tell the values apart without fetching them whole: 'unreadable!'
    // gives 11 and 756E7265, joined to 11756E7265.
    const QString stored = bench.stored("length(V) || substr(hex(V), 1, 8)");
    const QImage first = bench.shown(0);
    QCOMPARE(bench.shown(2), first);
    // Marks even the rows that were not on the screen, so the save has to deal with lines whose
    // files may not have been loaded.
    for (int row = 0; row < 6; ++row)
        bench.list().setProperty(rowState, CVarArrayX::arguments({row}), changed);
    QVERIFY(bench.save());
    QCOMPARE(bench.stored("length(V) || substr(hex(V), 1, 8)"), stored);
    bench.load();
    QCOMPARE(bench.shown(0), first);
    bench.scrollTo(5);
    QCOMPARE(bench.shown(5), first);
}

void tst_WidgetsInRows::missingFileIsAskedForOnce()
{
    QFETCH(WidgetKind, kind);
    QFETCH(Database, database);
    QFETCH(int, arrangement);
    // Only a server keeps a list of the statements that it was asked.
    if (database == File)
        return;
    ListBench bench(kind, Arrangement(arrangement));
    bench.openWithLines(database);
    bench.run("UPDATE LINE SET V = NULL");
    bench.load();
    // Noted after the load, which may ask for the files. Refreshing a cell and scrolling must add
    // nothing to it, although no row has got a file.
    const QStringList asked = bench.server()->statements();
    bench.list().refreshCell(&bench.cell(1));
    bench.scrollTo(30);
    bench.scrollTo(0);
    QCOMPARE(bench.server()->statements().mid(asked.size()).join('\n'), "");
}

// Each row has the notes on its file for itself, and opens it with or without the menu.
void tst_WidgetsInRows::attachmentOfEachRow()
{
    constexpr int path = 724, size = 804;
    ListBench bench(kindNamed("LumoAttach"));
    bench.openWithLines();
    bench.write(0, QString("a.txt"), MemberId::FileName);
    bench.write(0, QString("from/a.txt"), path);
    bench.write(0, 7, size);
    bench.write(0, true, MemberId::ReadOnly);
    // Joined with spaces, so a row without notes gives two empty texts and a zero: "  0".
    const auto notes = [&](int row) {
        return QStringList({bench.read(row, MemberId::FileName), bench.read(row, path), bench.read(row, size)})
            .join(' ');
    };
    QCOMPARE(notes(1), "  0");
    bench.scrollTo(30);
    bench.scrollTo(0);
    QCOMPARE(notes(0), "a.txt from/a.txt 7");
    QCOMPARE(notes(1), "  0");
    // Row 2 was not made read-only and offers the menu; row 0 was, and must open its file without
    // one.
    bench.tap(bench.cell(2).getOwnView());
    QVERIFY(plat::shownAlert() && plat::shownAlert()->sheet); // the menu
    plat::answer(2);
    bench.rest();
    bench.tap(bench.cell(0).getOwnView());
    QVERIFY(!plat::shownAlert() || !plat::shownAlert()->sheet);
    // Loading replaces the rows, and the notes written by the script go with them.
    bench.load();
    QCOMPARE(notes(0), "  0");
}

void tst_WidgetsInRows::recordingIsSavedWithItsRow()
{
    ListBench bench(kindNamed("Audio"));
    // The device records from this file, so it must exist before the tap.
    writeTone(plat::Device::folder() + "/microphone.wav", 3);
    bench.openWithLines();
    bench.tap(bench.cell(1).getOwnView());
    bench.step(1);
    QVERIFY(bench.save()); // during the recording
    // Row 1 had NULL at first, which would give "1 0 1". The unfinished recording must already
    // count as a value.
    QCOMPARE(bench.stored("V IS NOT NULL"), "1 1 1");
}

void tst_WidgetsInRows::scriptChangesLookOfOneRow()
{
    QFETCH(WidgetKind, kind);
    if (kind.name.endsWith("Clock"))
        return; // a clock looks different each second
    ListBench bench(kind);
    bench.openWithLines();
    const QList<QImage> rows = bench.shownRows();
    bench.write(1, true, MemberId::Hidden);
    bench.write(1, false, MemberId::Hidden);
    QCOMPARE(bench.shownRows(), rows); // a record of its own has lost nothing
    for (const int id : {MemberId::TextColour, MemberId::BackColour, MemberId::BorderColour})
        bench.write(1, int(qRgb(200, 0, 0)), id);
    // Much narrower than the 192 of the design, which the other rows must keep.
    bench.write(1, 60, MemberId::Width);
    QCOMPARE(bench.shown(0), rows[0]);
    QCOMPARE(bench.shown(2), rows[2]);
    // The changed row is compared with itself after scrolling, so the test needs no idea of how a
    // kind shows its colours.
    const QImage narrow = bench.shown(1);
    bench.scrollTo(30);
    bench.scrollTo(0);
    QCOMPARE(bench.shownRows(), (QList<QImage>{rows[0], narrow, rows[2], rows[3]}));
    QCOMPARE(bench.faults().join('\n'), "");
}

void tst_WidgetsInRows::touchChangesOneRow()
{
    QFETCH(WidgetKind, kind);
    if (kind.name.endsWith("Clock"))
        return;
    const bool isSlider = kind.name.endsWith("Slider");
    ListBench bench(kind);
    bench.openWithLines();
    const QList<QImage> rows = bench.shownRows();
    // A widget without a view of its own is not touched, but its rows are still compared and the
    // form closed.
    if (plat::View *view = bench.cell(1).getOwnView()) {
        if (isSlider)
            bench.drag(view, {30, 0});
        else
            bench.tap(view);
    }
    bench.rest();
    if (QStringList{"Audio", "InAppBillingAtom", "KakaoPayAtom", "MapView", "SNSLogin"}.contains(kind.name))
        QCOMPARE(bench.list().getSelectedIndex(), 1); // handlers read the other columns from the selected row
    plat::Screen::cancel();
    // Answering one alert may bring up another, so this goes on until none is left.
    while (plat::shownAlert())
        plat::answer(0);
    for (const int row : {0, 2, 3})
        QCOMPARE(bench.shown(row), rows[row]);
    if (const QStringList changing = {"Check", "RangeSlider", "RatingBar", "ToggleSwitch"};
        changing.contains(kind.name)) {
        const QImage changed = bench.shown(1);
        QVERIFY(changed != rows[1]);
        bench.scrollTo(30);
        bench.scrollTo(0);
        QCOMPARE(bench.shownRows(), (QList<QImage>{rows[0], changed, rows[2], rows[3]}));
        // The table must change exactly when the value belongs to a column. A kind without one
        // changes on the screen but leaves V as it was.
        const QString before = bench.stored();
        QVERIFY(bench.save());
        QCOMPARE(bench.stored() != before, showsField(kind));
    }
    bench.close();
    QVERIFY(!bench.isOpen());
}

void tst_WidgetsInRows::formClosesInOwnEvent()
{
    QFETCH(WidgetKind, kind);
    // The form's method is called from the widget's own handler, so the widget may go while its
    // event is still running.
    ListBench bench(kind, Rows, "on IT.53() { form.233(); } on IT.98() { form.233(); }");
    bench.openWithLines();
    if (plat::View *view = bench.cell(1).getOwnView())
        bench.tap(view);
    bench.rest();
    // Also for kinds whose tap raised neither event, which leaves the form open until here.
    bench.close();
    QVERIFY(!bench.isOpen());
}

void tst_WidgetsInRows::formClosesWhileItOpens()
{
    QFETCH(WidgetKind, kind);
    ListBench bench(kind);
    // The bench is made outside the function, so only what opening and closing leave behind is
    // reported.
    const QStringList left = leftBehind([&bench] {
        bench.begin();
        bench.step();
        bench.close();
    });
    QCOMPARE(left.join('\n'), "");
    QCOMPARE(bench.faults().join('\n'), "");
}

void tst_WidgetsInRows::otherArrangements_data()
{
    QTest::addColumn<WidgetKind>("kind");
    QTest::addColumn<int>("arrangement");
    const QStringList kinds = {"Input", "Check", "Slider", "RatingBar", "ToggleSwitch", "QRCodeAtom", "Scan"};
    for (const WidgetKind &kind : everyWidget()) {
        // Five arrangements for each of the named kinds; Rows is left to the other tests.
        for (int arrangement = Matrix; kinds.contains(kind.name) && arrangement <= Strip; ++arrangement)
            QTest::addRow("%s %d", qPrintable(kind.name), arrangement) << kind << arrangement;
    }
}

void tst_WidgetsInRows::otherArrangements()
{
    QFETCH(WidgetKind, kind);
    QFETCH(int, arrangement);
    ListBench bench(kind, Arrangement(arrangement));
    bench.openWithLines();
    const QImage first = bench.shown(0);
    QVERIFY(bench.shown(1) != first);
    bench.scrollTo(2); // the row may stand beside the screen
    QCOMPARE(bench.shown(2), first);
    if (!holdsBytes(kind)) { // a new row: some arrangements show none without a value
        // Row 3 follows the three loaded lines. With the first value it must look like row 0.
        bench.write(3, valuesOf(kind).first);
        bench.scrollTo(3);
        QCOMPARE(bench.shown(3), first);
    }
    bench.close();
    QVERIFY(!bench.isOpen());
    QCOMPARE(bench.faults().join('\n'), "");
}

static const TestCase s_case = testCase<tst_WidgetsInRows>();
#include "tst_WidgetsInRows.moc"
