/*
 * Every method here reports its name to notBuilt() and neither reads nor changes the table.
 * Methods with a result return a value-initialized one: a null text, 0, false, an empty list or an
 * optional without a value. VariantX calls copy() when it takes over a table, so that path leads
 * here too.
 */
#include "foundation/VxDataTable.h"

#include "foundation/VariantX.h"
#include "platform/NotBuilt.h"

void VxDataTable::clear()
{
    notBuilt("VxDataTable::clear");
}

void VxDataTable::setColumnNames(const QString &)
{
    notBuilt("VxDataTable::setColumnNames");
}

void VxDataTable::setColumnTypes(const QString &)
{
    notBuilt("VxDataTable::setColumnTypes");
}

QString VxDataTable::getColumnNameAtColumnIndex(int) const
{
    notBuilt("VxDataTable::getColumnNameAtColumnIndex");
    return {};
}

QString VxDataTable::getColumnTypeAtColumnIndex(int) const
{
    notBuilt("VxDataTable::getColumnTypeAtColumnIndex");
    return {};
}

// The braces make the index 0 for every name, the same number that a first column has.
int VxDataTable::getColumnIndexOfColumnName(const QString &) const
{
    notBuilt("VxDataTable::getColumnIndexOfColumnName");
    return {};
}

QString VxDataTable::getColumnTypeAtColumnName(const QString &) const
{
    notBuilt("VxDataTable::getColumnTypeAtColumnName");
    return {};
}

VxDataTable::Row VxDataTable::getRow(int) const
{
    notBuilt("VxDataTable::getRow");
    return {};
}

void VxDataTable::addRow(Row)
{
    notBuilt("VxDataTable::addRow");
}

void VxDataTable::addEmptyRow()
{
    notBuilt("VxDataTable::addEmptyRow");
}

void VxDataTable::insertRow(Row, int)
{
    notBuilt("VxDataTable::insertRow");
}

void VxDataTable::removeRow(int)
{
    notBuilt("VxDataTable::removeRow");
}

QString VxDataTable::getAtRowIndex(int, int) const
{
    notBuilt("VxDataTable::getAtRowIndex");
    return {};
}

QString VxDataTable::getAtRowIndexColumnName(int, const QString &) const
{
    notBuilt("VxDataTable::getAtRowIndexColumnName");
    return {};
}

// The text and both indexes are ignored, and no cell changes.
void VxDataTable::setValue(const QString &, int, int)
{
    notBuilt("VxDataTable::setValue");
}

// Returning this type by value needs the full definition of VariantX, hence the include above. The
// result is an optional without a value, not a VariantX that is Empty.
std::optional<VariantX> VxDataTable::getVariantXAtRowIndex(int, int)
{
    notBuilt("VxDataTable::getVariantXAtRowIndex");
    return {};
}

QStringList VxDataTable::getColumn(int) const
{
    notBuilt("VxDataTable::getColumn");
    return {};
}

void VxDataTable::setColumn(const QStringList &, int)
{
    notBuilt("VxDataTable::setColumn");
}

void VxDataTable::insertColumn(const QStringList &, int)
{
    notBuilt("VxDataTable::insertColumn");
}

bool VxDataTable::addDataTable(const VxDataTable *)
{
    notBuilt("VxDataTable::addDataTable");
    return {};
}

// Returns false for null and for a table alike. VariantX::setValueWithDatatable() does not look at
// this result.
bool VxDataTable::copy(const VxDataTable *)
{
    notBuilt("VxDataTable::copy");
    return {};
}

// The pointer is taken by value, so this call's share of the object ends when it returns.
void VxDataTable::setProcedureParams(std::shared_ptr<ProcedureParamInfo>)
{
    notBuilt("VxDataTable::setProcedureParams");
}

void VxDataTable::insertColumnInsertColIndex(const QStringList &, int)
{
    notBuilt("VxDataTable::insertColumnInsertColIndex");
}
