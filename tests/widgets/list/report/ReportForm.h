/*
 * Builds an open form with one report list for the tests of that widget. A test describes the form
 * with addList, may change the description, and hands it to ReportForm, which opens it and finds
 * the list. The classes must be registered before that. Rows come from fill or from a server, and
 * the helpers then reach the views, tap them and let time pass until the effects are there.
 */
#pragma once

#include "engine/app/AppSetting.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "samples/widgets/ReportList.h"
#include "support/AppServer.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/list/ListClasses.h"
#include "widgets/list/report/ReportBrowse.h"
#include "widgets/list/report/UIReportBrowse.h"
#include "widgets/list/report/UIReportBrowseTableCell.h"
#include "widgets/shape/ShapeClasses.h"

// The report list "LIST", 320 wide, with these fields of the table T.
inline sample::ReportBrowse &addList(sample::Form &form, const QStringList &fields)
{
    auto &list = form.add<sample::ReportBrowse>("LIST", {0, 0, 320, 300});
    for (const QString &field : fields)
        list.attrib.addColumn("T", field);
    list.listSqlIndex = form.data.addSelect("T", fields);
    return list;
}

// An open form with that list.
class ReportForm : public TestForm
{
public:
    static void registerClasses()
    {
        registerInputClasses();
        registerListClasses();
        registerShapeClasses();
    }

    explicit ReportForm(sample::Form form, AppServer *server = nullptr, AppServer::Protocol protocol = AppServer::Json)
        : TestForm(std::move(form))
    {
        // The server must be known to the settings before the form opens, and the document's table
        // of databases is built again to include it.
        if (server) {
            server->serve(*appSetting, protocol);
            document->initDbIndexToKeyArray();
        }
        open();
        screen.waits = 0; // opening ends a wait that the host has begun
        list = find<ReportBrowse>("LIST");
    }

    // Rows as one text: "a,1;b,2".
    void fill(const QString &rows)
    {
        // Row -1 appends, so a second call adds to the rows that are there. Empty fields survive
        // the split: "A,1," has three.
        for (const QString &row : rows.split(u';'))
            list->setRowData(-1, row.split(u','), true);
        list->reloadDataTable();
        bench.step();
    }
    QString column(int index) const { return list->dataTable()->getColumn(index).join(u','); }

    UIReportBrowse &view() const { return *dynamic_cast<UIReportBrowse *>(list->getAtomView()->views().back()); }
    UIReportBrowseTableCell *cell(int row) const
    {
        return static_cast<UIReportBrowseTableCell *>(view().table()->cellAt(row));
    }
    template <class Kind> static QList<Kind *> all(const plat::View *parent)
    {
        QList<Kind *> found;
        for (plat::View *inner : parent->views()) {
            if (auto *kind = dynamic_cast<Kind *>(inner))
                found.append(kind);
        }
        return found;
    }
    void tap(plat::View *target, QPointF at = {-1, -1}) // and waits for all that follows
    {
        bench.tap(target, at);
        // The time after a tap lets a click be told from a double tap, so two calls in a row are
        // two single taps.
        for (int i = 0; i < 4; ++i)
            bench.step(0.2);
    }
    // Counts on columns 100 wide and no check boxes in front: column 1 is hit at 150.
    void tapHeader(int column) { tap(view().header(), {column * 100 + 50.0, 10}); }
    void scrollToEnd()
    {
        bench.step();
        view().table()->showRow(view().table()->rowCount() - 1, plat::Table::Bottom, false);
        for (int i = 0; i < 3; ++i)
            bench.step(0.2);
    }

    ReportBrowse *list = nullptr;
};
