#pragma once

#include <QString>

#include <memory>

class AppSetting;
class DataSourceInfo;
class VariantX;
class VxDataTable;

// Runs one query and keeps its result for a record-set object.
class RSetMasterX
{
public:
    static constexpr int SingleValue = -100; // page size of a query that asks for one value

    RSetMasterX();
    ~RSetMasterX();

    // A text that does not begin with SELECT calls a procedure. The answer tells only that the query was sent.
    bool openX(DataSourceInfo *dataSource, const QString &query, int pageSize, AppSetting *appSetting);
    // Row and column count from 1.
    bool getFieldValueX(VariantX &value, int row, int column) const;

    VxDataTable *getDataTable() const { return m_dataTable.get(); } // null when the query brought none
    int getRowCount() const;

private:
    bool openCursor(DataSourceInfo &dataSource, const QString &query, AppSetting *appSetting);
    bool openScalarX(DataSourceInfo &dataSource, const QString &query, AppSetting *appSetting);
    bool procedureX(DataSourceInfo &dataSource, const QString &query, AppSetting *appSetting);

    std::shared_ptr<VxDataTable> m_dataTable;
};
