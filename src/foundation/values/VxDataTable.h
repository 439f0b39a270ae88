#pragma once

#include "foundation/values/VxDataRow.h"

#include <memory>
#include <optional>

class ProcedureParamInfo;
class VariantX;

// The result of a query, or any other table that widgets and scripts read. Rows, names and types are separate lists
// that need not agree; a request outside them gives a fixed answer. Tables share rows: a cell changed through one is
// changed in the other.
class VxDataTable
{
public:
    using Row = std::shared_ptr<VxDataRow>;

    void clear();

    int columnCount() const { return m_columnCount; }
    void setColumnCount(int count) { m_columnCount = count; }
    void setColumnNames(const QString &names); // separated by ";"; "" changes nothing
    void setColumnTypes(const QString &types); // separated by ";"; "" changes nothing
    const QStringList &columnNameList() const { return m_columnNameList; }
    void setColumnNameList(const QStringList &names) { m_columnNameList = names; }
    const QStringList &columnTypeList() const { return m_columnTypeList; }
    void setColumnTypeList(const QStringList &types) { m_columnTypeList = types; }
    QString getColumnNameAtColumnIndex(int column) const;         // "" outside the list
    QString getColumnTypeAtColumnIndex(int column) const;         // "char" outside the list
    int getColumnIndexOfColumnName(const QString &name) const;    // in any letter case; -1: absent
    QString getColumnTypeAtColumnName(const QString &name) const; // "char" for an unknown name

    int getRowCount() const { return int(m_rowList.size()); }
    Row getRow(int row) const; // null outside the table
    const std::vector<Row> &rowList() const { return m_rowList; }
    void setRowList(std::vector<Row> rows) { m_rowList = std::move(rows); }
    void addRow(Row row);
    void addRow(const QStringList &cells) { addRow(std::make_shared<VxDataRow>(cells)); }
    void addEmptyRow();
    void insertRow(Row row, int atIndex);
    void removeRow(int row);
    void removeAllRows() { m_rowList.clear(); }

    // A cell; null outside the table and for a missing value.
    QString getAtRowIndex(int row, int column) const;
    QString getAtRowIndexColumnName(int row, const QString &name) const;
    void setValue(const QString &value, int row, int column); // adds rows up to `row`
    // The cell with the type of its column; nothing outside the table.
    std::optional<VariantX> getVariantXAtRowIndex(int row, int column);

    QStringList getColumn(int column) const;
    void setColumn(const QStringList &cells, int colIndex);
    void insertColumn(const QStringList &cells, int colIndex); // fills up with empty columns in front

    bool addDataTable(const VxDataTable *other); // false when the other table has fewer columns
    bool copy(const VxDataTable *other);         // without procedure parameters; false for no table

    bool cursorRemain() const { return m_cursorRemain; } // the server has more rows
    void setCursorRemain(bool remain) { m_cursorRemain = remain; }
    // The output parameters of a stored procedure.
    const std::vector<std::shared_ptr<ProcedureParamInfo>> &procedureParamInfoList() const
    {
        return m_procedureParamInfoList;
    }
    void setProcedureParams(std::shared_ptr<ProcedureParamInfo> parameter);

private:
    VxDataRow &wideRow(int row, int width); // made or filled up with "" when missing

    std::vector<Row> m_rowList;
    int m_columnCount = 0;
    QStringList m_columnNameList;
    QStringList m_columnTypeList;
    std::vector<std::shared_ptr<ProcedureParamInfo>> m_procedureParamInfoList;
    bool m_cursorRemain = false;
};
