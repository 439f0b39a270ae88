/*
 * Builds a form with one board over a table of posts and opens it, so that a test begins with rows
 * on the screen. A test fills a sample form, for instance through addBoard(), moves it into
 * BoardForm together with SQL statements or a server, and then works through board, call() and
 * tap(). Both constructors set the data source first and then call start(), which opens the form
 * and browses.
 */
#pragma once

#include "engine/data/database/DataSourceInfo.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/Boards.h"
#include "support/ViewsIn.h"
#include "widgets/board/BoardClasses.h"
#include "widgets/board/WebBoard.h"
#include "widgets/list/report/ReportForm.h"

// The board "BOARD", 390 wide and 500 high, with these fields of the table T.
inline sample::WebBoardAttrib &addBoard(sample::Form &form, const QStringList &fields = {"NO", "TITLE", "VIEWS"})
{
    auto &board = form.add<sample::WebBoard>("BOARD", {0, 0, 390, 500});
    for (const QString &field : fields)
        board.attrib.addColumn("T", field);
    board.listSqlIndex = form.data.addSelect("T", fields);
    return board.attrib;
}

// Makes the table T of posts, whose NO counts from 1.
inline QString postsSql(int count)
{
    return QString("CREATE TABLE T AS WITH N(I) AS (SELECT 1 UNION ALL SELECT I + 1 FROM N WHERE I < %1) "
                   "SELECT I AS NO, 'post ' || I AS TITLE, 2 AS VIEWS FROM N")
        .arg(count);
}

// An open form with that board.
class BoardForm : public TestForm
{
public:
    static void registerClasses()
    {
        ReportForm::registerClasses();
        registerBoardClasses();
    }

    // A board on a database of the device, which these statements fill.
    BoardForm(sample::Form form, const QStringList &statements) : TestForm(std::move(form))
    {
        SqliteLib file;
        // all_of stops at the first statement that fails, and qFatal ends the whole run.
        if (!file.open(path()) ||
            !std::ranges::all_of(statements, [&](const QString &sql) { return file.execute(sql); }))
            qFatal("The database of the board cannot be made");
        const auto source = std::make_shared<DataSourceInfo>("", "", "t.db", "T", "", DataSourceInfo::Sqlite, 0);
        source->setDbFullPath(path());
        appSetting->setDataSourceInfo(0, source);
        start();
    }
    BoardForm(sample::Form form, AppServer &server, AppServer::Protocol protocol) : TestForm(std::move(form))
    {
        server.serve(*appSetting, protocol);
        start();
    }

    QString path() const { return m_folder.filePath("t.db"); }
    // The values of one column from top to bottom, as in "3,2,1". Without a data table the text is
    // empty.
    QString column(int index) const
    {
        return board->dataTable() ? board->dataTable()->getColumn(index).join(u',') : "";
    }
    VariantX call(int id, const CVarArrayX &args = {})
    {
        VariantX answer;
        board->action(id, args, answer);
        bench.step();
        return answer;
    }
    template <class Kind> Kind *part() const { return viewIn<Kind>(board->getAtomView()); }
    plat::Cell *cell(int row) const { return part<ListFrame>()->table()->cellAt(row); }
    void tap(plat::View *target, QPointF at = {-1, -1}) // and waits for all that follows
    {
        bench.tap(target, at);
        for (int i = 0; i < 4; ++i)
            bench.step(0.2);
    }

    WebBoard *board = nullptr;

private:
    // Runs last in each constructor, when appSetting has its data source. The board is looked up
    // after open(), and it must be named BOARD.
    void start()
    {
        document->initDbIndexToKeyArray();
        open();
        board = find<WebBoard>("BOARD");
        board->browseStart(0);
        bench.step();
    }

    // Deleted with its files when the form is destroyed, so each form has a database of its own.
    QTemporaryDir m_folder;
};
