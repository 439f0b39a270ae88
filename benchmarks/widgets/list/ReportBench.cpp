/*
 * Times lists and trees with many rows, most of them against plain counterparts: SQLite,
 * QTableView and std::stable_sort. Report fills a SQLite file in a temporary folder, registers it
 * as data source 0 and opens a report form on it; search() then loads the rows. The scroll
 * measurements share scrollRatio(), which needs a list whose rows are already loaded. Adding rows
 * by script and folding a tree are timed in milliseconds alone.
 */
#include "Row.h"

#include "engine/data/database/DataSourceInfo.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Clock.h"
#include "samples/widgets/DataGrid.h"
#include "samples/widgets/TreeList.h"
#include "widgets/list/report/ReportForm.h"
#include "widgets/list/tree/Tree.h"

#include <QApplication>
#include <QScrollBar>
#include <QTableView>

#include <sqlite3.h>

// A report list, or a grid, with 100,000 rows of eight columns from the device's own database.
namespace {

class Report : public ReportForm
{
public:
    // form() is static because it runs for the base class, before m_folder exists; the database
    // can be made only in the body.
    explicit Report(bool hasSubtotals = false) : ReportForm(form(hasSubtotals))
    {
        SqliteLib file;
        // Row I = 100 holds A = 1, B = 700 and C = 'K91879'. A groups the rows by hundreds into
        // 1,001 values, 0 to 1000; C is scrambled but has no duplicates, as 100003 is a prime
        // above the row count.
        if (!file.open(path()) ||
            !file.execute("CREATE TABLE T AS WITH N(I) AS (SELECT 1 UNION ALL SELECT I + 1 FROM N WHERE I < 100000) "
                          "SELECT I / 100 AS A, I * 7 AS B, 'K' || (I * 7919 % 100003) AS C, '2024-05-15' AS D, "
                          "'서울특별시 종로구' AS E, 'a longer text of row ' || I AS F, I % 2 AS G, 'Y' AS H FROM N"))
            qFatal("The database for the measurement cannot be made");
        const auto source = std::make_shared<DataSourceInfo>("", "", "t.db", "T", "", DataSourceInfo::Sqlite, 0);
        source->setDbFullPath(path());
        appSetting->setDataSourceInfo(0, source);
        document->initDbIndexToKeyArray();
        plat::Screen::open();
        // The windows take the size of the bench screen and handle their events here, so that the
        // resizing is done before a measurement begins.
        for (QWidget *window : QApplication::topLevelWidgets())
            window->resize(bench.screen().bounds().size().toSize());
        QApplication::processEvents();
    }
    void search()
    {
        list->browseStart(0);
        plat::Clock::step(0);
    }
    // Reads the whole table into strings as the baseline of a search. sqlite3_column_text()
    // returns null for NULL, which a std::string cannot be made from; table T has no NULL in it.
    void readPlainly() const
    {
        std::vector<std::string> cells;
        sqlite3 *db = nullptr;
        sqlite3_stmt *statement = nullptr;
        sqlite3_open(path().toUtf8(), &db);
        sqlite3_prepare_v2(db, "SELECT * FROM T", -1, &statement, nullptr);
        while (sqlite3_step(statement) == SQLITE_ROW)
            for (int i = 0; i < sqlite3_column_count(statement); ++i)
                cells.emplace_back(reinterpret_cast<const char *>(sqlite3_column_text(statement, i)));
        sqlite3_finalize(statement);
        sqlite3_close(db);
    }

private:
    static sample::Form form(bool hasSubtotals)
    {
        registerClasses();
        sample::Form form;
        sample::ReportBrowse &list = addList(form, {"A", "B", "C", "D", "E", "F", "G", "H"});
        list.rect.setSize({390, 700});
        list.attrib.rowLines = true;
        list.attrib.columns[1]->type = "int";
        list.attrib.columns[1]->flags = sample::BrowseAtom::Summed;
        if (hasSubtotals)
            list.attrib.sums = {"Subtotal@T.A", "Total@TOTAL"};
        return form;
    }
    QString path() const { return m_folder.filePath("t.db"); }

    QTemporaryDir m_folder;
};

class Model : public QAbstractTableModel
{
public:
    // Keeps only a reference, so the table must outlive the model.
    explicit Model(const VxDataTable &table) : m_table(table) {}
    int rowCount(const QModelIndex &) const override { return m_table.getRowCount(); }
    int columnCount(const QModelIndex &) const override { return m_table.columnCount(); }
    QVariant data(const QModelIndex &index, int role) const override
    {
        // The view also asks for fonts, colours and alignment; an empty QVariant leaves those at
        // their defaults.
        return role == Qt::DisplayRole ? m_table.getAtRowIndex(index.row(), index.column()) : QVariant();
    }

private:
    const VxDataTable &m_table;
};

double searchRatio(bool hasSubtotals)
{
    Report report(hasSubtotals);
    return compare([&] { report.search(); }, [&] { report.readPlainly(); });
}

double scrollRatio(const Browse &list)
{
    constexpr int step = 130;
    // The code relies on the list's last view being its ListFrame.
    const auto &view = *dynamic_cast<ListFrame *>(list.getAtomView()->views().back());
    Model model(*list.dataTable());
    QTableView other;
    other.setModel(&model);
    // Scrolling per item, a step of 130 would skip 130 rows instead of 130 pixels.
    other.setVerticalScrollMode(QAbstractItemView::ScrollPerPixel);
    other.resize(view.bounds().size().toSize());
    other.show();
    QApplication::processEvents();
    plat::Table &rows = *view.table();
    return compare(
        [&] {
            rows.setOffset(rows.offset() + QPointF(0, step));
            plat::Clock::step(0);
        },
        [&] {
            other.verticalScrollBar()->setValue(other.verticalScrollBar()->value() + step);
            // repaint() paints at once, where update() would leave the work to a later event
            // outside the measured call.
            other.viewport()->repaint();
        });
}

double reportScrollRatio()
{
    Report report;
    report.search();
    return scrollRatio(*report.list);
}

double gridScrollRatio()
{
    Report report;
    report.search();
    sample::DBGridEx design;
    design.rect = {0, 0, 390, 700};
    for (const auto &column : report.list->getColumnList())
        design.attrib.addColumn("T", column->field(), column->dataType());
    Browse *grid = report.add<Browse>(design);
    // The grid gets its own copy of the loaded table, taken while the list is still there; the
    // list is removed only afterwards.
    grid->setDataTable(std::make_shared<VxDataTable>(*report.list->dataTable()));
    grid->reloadDataTable();
    report.list->removeControl();
    plat::Clock::step(0);
    return scrollRatio(*grid);
}

double sortRatio()
{
    Report report;
    QStringList texts;
    // The third callable prepares both sides: it loads the rows unsorted and copies column 2 from
    // them, so the list and std::stable_sort start from the same order. Until it has run, texts is
    // empty.
    return compare(
        [&] {
            report.list->onHeaderTap(2);
            plat::Clock::step(0);
        },
        [&] {
            std::stable_sort(texts.begin(), texts.end(), [](const QString &first, const QString &second) {
                return CStringArray::sortByCaseInsensitiveForcedOrdering(first, second) < 0;
            });
        },
        [&] {
            report.list->findBrowseAtomWithID(2)->setSortOrder(BrowseAtom::Unsorted); // else the new rows come sorted
            report.search();
            texts = report.list->dataTable()->getColumn(2);
        });
}

double addedRows()
{
    constexpr int insertRow = 49;
    Report report;
    VariantX cells, answer;
    // The new row is passed as one argument, an array of eight strings, one per column A to H.
    CVarArrayX &array = cells.makeVarArray();
    for (int i = 0; i < 8; ++i)
        array.add(QString::number(i));
    return milliseconds([&] {
        // Starting from an empty list gives 10,000 rows at the end, however often this runs.
        report.list->clear();
        for (int row = 0; row < 10000; ++row)
            report.list->action(insertRow, CVarArrayX::arguments({cells}), answer);
        plat::Clock::step(0);
    });
}

double openedNode()
{
    constexpr int addNode = 472;
    Report report;
    report.list->removeControl();
    sample::Tree design;
    design.rect = {0, 0, 390, 700};
    design.attrib.type = sample::TreeAttrib::ScriptBuilt;
    design.attrib.addColumn("T", "A");
    Tree *tree = report.add<Tree>(design);
    VariantX answer;
    // The first call passes an empty parent, the 10,000 that follow pass "1", so they become
    // children of one node.
    for (int node = 0; node <= 10000; ++node)
        tree->action(addNode, CVarArrayX::arguments({QString::number(node), QString(node == 0 ? "" : "1")}), answer);
    const auto fold = [tree] {
        tree->expandButtonTapped(0);
        plat::Clock::step(0);
    };
    // Two taps bring the node back to where it was, so the work covers both directions and can be
    // repeated.
    return milliseconds([&] {
        fold();
        fold();
    });
}

// Functions listed without the unit "x" return milliseconds. searchRatio() takes an argument, so a
// lambda wraps it.
const Row s_rows[] = {
    {"A report list shows 100,000 rows, against plain SQLite", 2, [] { return searchRatio(false); }, "x"},
    {"A report list shows them with subtotals", 3, [] { return searchRatio(true); }, "x"},
    {"A frame of a scrolled report list, against QTableView", 1.5, reportScrollRatio, "x"},
    {"A frame of a scrolled grid, against QTableView", 1.5, gridScrollRatio, "x"},
    {"A tap on a report list's header, against std::stable_sort", 2, sortRatio, "x"},
    {"A script adds 10,000 rows to a report list", 200, addedRows},
    {"A tree node with 10,000 children opens and closes", 100, openedNode},
};

} // namespace
