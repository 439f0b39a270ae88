/*
 * Puts a form with a head record and its lines on a database, and gives the tests short calls for
 * both sides of it. The constructor turns a Design into the form's description, prepares an SQLite
 * file or an AppServer, makes the tables, opens the form and loads record 1, which is not stored
 * yet. A test can then fill that record with store, change lines with type, call or set, and save.
 * What the form holds is read with items and flags, what the database holds with stored and
 * scalar.
 */
#pragma once

#include "LinesForm.h"
#include "engine/app/AppSetting.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/database/DataSourceInfo.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/screen/Alert.h"
#include "support/AppServer.h"

#include <QTemporaryDir>

// A record with its lines, on a database that refuses the item "bad". Record 9 is somebody else's.
class DetailForm : public TestForm
{
public:
    // With File the form works on the SQLite file itself. With the other two it talks to an
    // AppServer in that format.
    enum Database { File, Json, Xml };
    struct Design
    {
        Database database = File;
        bool isExtension = false;
        bool renumbers = true;
        bool hasRowNumbers = true; // as a part of the key
        int allRows = 10;
        unsigned options = 0;
        unsigned itemFlags = 0;
        QString itemPrefix{};
        QString script{};
        int rowHeight = 50;
        QString columns{};    // further ones of the lines, such as ", DAY TEXT"
        // They run before the form is opened, so the form finds these tables from the start.
        QStringList tables{}; // statements that make and fill further tables
        // What else the form has. A widget that is handed to the function stands in the rows.
        std::function<void(sample::Form &, const std::function<void(const sample::Widget &)> &)> more{};
    };

    // The description is made in a static function because the base class needs it before any
    // member of this class exists.
    explicit DetailForm(const Design &design)
        : TestForm(design.isExtension ? description<sample::ExtensionScroll>(design)
                                      : description<sample::Scrollable>(design))
    {
        if (design.database == File) {
            const auto source =
                std::make_shared<DataSourceInfo>("D", "", "shop.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
            // The form and the test open the same file, so run and scalar see what the form has
            // saved.
            source->setDbFullPath(m_folder.filePath("shop.db"));
            appSetting->setDataSourceInfo(0, source);
            if (!file.open(m_folder.filePath("shop.db")))
                qFatal("There is no file for the lines");
        } else {
            server = std::make_unique<AppServer>();
            server->serve(*appSetting, design.database == Json ? AppServer::Json : AppServer::Xml);
        }
        run("CREATE TABLE HEAD (NO INTEGER PRIMARY KEY)");
        // A CHECK holds for NULL too, so only the text 'bad' makes a save fail. The key allows
        // each SERIAL once within a record.
        run("CREATE TABLE LINE (NO INTEGER, SERIAL INTEGER, ITEM TEXT CHECK (ITEM <> 'bad'), QTY INTEGER" +
            design.columns + ", PRIMARY KEY (NO, SERIAL))");
        // A line that no action on record 1 may touch. A test can look at it with stored(what, 9).
        run("INSERT INTO LINE (NO, SERIAL, ITEM, QTY) VALUES (9, 1, 'other', 1)");
        for (const QString &sql : design.tables)
            run(sql);
        open();
        // The number has to stand in the form before the loading, since the lines are related to
        // it.
        find<CAtom>("NO")->setContentString("1", true);
        load();
    }

    Scrollable &lines() const { return *find<Scrollable>("LINES"); }
    // The cast is not checked, so this is for scrolls whose layout is a TableLayout.
    plat::Table &table() const { return static_cast<TableLayout *>(lines().layout())->table(); }

    // With a file, a refused statement ends the whole test program, so a mistake in a test's SQL
    // does not pass unnoticed.
    void run(const QString &sql)
    {
        if (server)
            server->run(sql);
        else if (!file.execute(sql))
            qFatal("%s", qPrintable(sql));
    }
    QString scalar(const QString &sql) { return server ? server->value(sql) : file.openScalar(sql); }
    // For 7 and 12 it writes the rows (1, 7, 'a7', 1) and (1, 12, 'a12', 1), then loads them. The
    // list must not be empty, as VALUES needs a row, and HEAD must not have record 1 yet, because
    // NO is its key.
    void store(const QList<int> &serials) // record 1, with the items "a7", "a12" ...
    {
        QStringList rows;
        for (int serial : serials)
            rows << QStringLiteral("(1, %1, 'a%1', 1)").arg(serial);
        run("INSERT INTO HEAD VALUES (1)");
        run("INSERT INTO LINE (NO, SERIAL, ITEM, QTY) VALUES " + rows.join(','));
        load();
    }
    // Gives one text for all lines of a record in the order of SERIAL, such as "7a7 12a12". The
    // first argument is an SQL expression. Lines for which it is NULL are left out, as
    // group_concat skips them.
    QString stored(const QString &what = "SERIAL || ITEM", int record = 1)
    {
        return scalar(
            QStringLiteral("SELECT group_concat(X, ' ') FROM (SELECT %1 X FROM LINE WHERE NO = %2 ORDER BY SERIAL)")
                .arg(what)
                .arg(record));
    }
    void load()
    {
        document->DBIO(true, RecordOperation::Load, nullptr, nullptr);
        bench.step();
    }
    // Tells whether the saving worked: DBIO gives -1 for a failure. Time does not go on here, so a
    // test that needs the screen up to date has to step the bench.
    bool save(int operation = RecordOperation::SaveAndKeep)
    {
        return document->DBIO(false, operation, nullptr, nullptr) != -1;
    }

    void type(int row, const QString &item) { lines().setContentString(item, "ITEM", row); }
    QString call(int id, std::initializer_list<VariantX> args = {}) // its value, or "error" and the code
    {
        VariantX value;
        const ScriptResult result = lines().action(id, CVarArrayX::arguments(args), value);
        return result == ScriptResult::Done ? value.toStringX() : QStringLiteral("error %1").arg(int(result));
    }
    // Returns the result as its number, which is also what call puts behind "error".
    int set(int id, const VariantX &value, std::initializer_list<VariantX> args = {})
    {
        return int(lines().setProperty(id, CVarArrayX::arguments(args), value));
    }
    // Empty items are left out, so "a", "", "b" gives "a b", and a gap between the rows cannot be
    // seen here.
    QString items() const
    {
        QStringList texts;
        for (int row = 0; row < lines().rows().size(); ++row)
            texts << lines().getData(row, "ITEM", true);
        texts.removeAll("");
        return texts.join(' ');
    }
    // Reads column 0, which is none of the bound widgets, of at most count rows. Fewer rows give a
    // shorter text instead of an access behind the end.
    QString flags(int count) const
    {
        QStringList texts;
        for (int row = 0; row < qMin(count, lines().rows().size()); ++row)
            texts << lines().getDataAtColumn(row, 0, true);
        return texts.join(' ');
    }

    SqliteLib file;
    std::unique_ptr<AppServer> server;

private:
    template <class Scroll> static sample::Form description(const Design &design)
    {
        using Record = sample::InputScndAttrib;
        registerInputClasses();
        registerScrollClasses();
        sample::Form form("Lines");
        form.dataSources = {"SHOP"};
        auto &number = form.add<sample::Input>("NO", {10, 300, 100, 42});
        form.data.tie(number, {"HEAD", "NO", Record::Int, 3, Record::LoadField});
        auto &scroll = form.add<Scroll>("LINES", {10, 20, 370, design.rowHeight});
        scroll.attrib.renumbers = design.renumbers;
        scroll.attrib.allRows = design.allRows;
        scroll.attrib.options = design.options;
        // Without row numbers SERIAL is still tied to the scroll, but without the flag LoadField.
        form.data.tieRows(scroll, {"LINE", "SERIAL", Record::Int, 5, design.hasRowNumbers ? Record::LoadField : 0u});
        form.data.relate(scroll, number);
        auto &item = form.add<sample::Input>("ITEM", {10, 24, 150, 42});
        auto &quantity = form.add<sample::Input>("QTY", {170, 24, 50, 42});
        item.attrib.prefix = design.itemPrefix;
        form.data.tie(item, {"LINE", "ITEM", Record::Char, 20, design.itemFlags});
        form.data.tie(quantity, {"LINE", "QTY", Record::Int, 3});
        scroll.bind(item);
        scroll.bind(quantity);
        scroll.bind(form.add<sample::LabelNum>("POSITION", {230, 24, 50, 42}));
        if (design.more)
            design.more(form, [&scroll](const sample::Widget &widget) { scroll.bind(widget); });
        form.script.text = design.script;
        return form;
    }

    QTemporaryDir m_folder;
};
