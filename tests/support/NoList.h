/*
 * Answers a DataList's questions with nothing (false, zero, empty text) and ignores what it is
 * told, so a test's subclass overrides just the calls that matter to it.
 */
#pragma once

#include "engine/roles/DataList.h"

// A list without columns and rows. A test's own list fills what the test asks for.
class NoList : public DataList
{
public:
    bool browseStart(int) override { return false; }
    bool browseStartWithWhere(const QString &, bool) override { return false; }
    QString makeWhereClause(CAtom *, const QString &) override { return ""; }
    bool openDetailForm(const QString &) override { return false; }
    void showBrowseFilterView() override {}
    bool isTree() const override { return false; }
    QStringList columnTitles() const override { return {}; }

    // Null agrees with the count of 0 below. A subclass that gives out a table has to override the
    // count and the cells too, as they do not look at it.
    VxDataTable *dataTable() const override { return nullptr; }
    bool checkChartCanMake() const override { return false; }
    int getTotalCount() const override { return 0; }
    QString getCellDataAtRowIndex(int, const QString &) const override { return ""; }
    void setData(const QString &, int, const QString &) override {}
    void limitRows(int) override {}
    void reloadDataTable() override {}
    void reloadTableView() override {}
    void setIsOpenApi(bool) override {}
};
