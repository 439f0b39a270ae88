#pragma once

#include "engine/script/objects/CDataServer.h"

class VxDataTable;

// The script object of a query result: a copy of a table, whose cells the script reads.
class CDataTableServer : public CDataServer
{
public:
    explicit CDataTableServer(bool oneBase);
    CDataTableServer(const VxDataTable *table, bool oneBase);
    ~CDataTableServer() override;

    bool attach(const VxDataTable *table); // keeps a copy; null keeps what is held
    QList<QStringList> dettach() const;    // the rows as texts
    CVarArrayX getStringArrayData() const; // all cells, row by row
    void removeAll();

    VxDataTable *dataTable() const { return m_dtBuffer.get(); } // null when none is held
    void setDataTable(std::unique_ptr<VxDataTable> table);

    void dropServer() override;
    bool isValidServer() override;
    ScriptResult getPropertyWithPropertyId(int propertyId, VariantX &value) override;
    ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value) override;

protected:
    // Only called with a table. The result is "" already.
    virtual ScriptResult get_Value(int propertyId, const CVarArrayX &args, VariantX &value);
    virtual ScriptResult raw_ArrayFunc(int propertyId, const CVarArrayX &args, VariantX &value);

    QString firstCell() const; // as text
    int columnOf(const VariantX &name) const;
    void readCell(int row, int column, VariantX &result) const; // leaves the result alone outside the table
    // Sets the result to a cell's text, read by the type of its column.
    static void setReturnValue(VariantX &result, const QString &value, const QString &dataType);

private:
    std::unique_ptr<VxDataTable> m_dtBuffer;
};
