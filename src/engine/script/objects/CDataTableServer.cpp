#include "engine/script/objects/CDataTableServer.h"

#include "engine/script/objects/CDataRowServer.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VxDataTable.h"

CDataTableServer::CDataTableServer(bool oneBase) : CDataServer(oneBase) {}

CDataTableServer::CDataTableServer(const VxDataTable *table, bool oneBase) : CDataServer(oneBase)
{
    attach(table);
}

CDataTableServer::~CDataTableServer() = default;

bool CDataTableServer::attach(const VxDataTable *table)
{
    if (!table)
        return true;
    auto copy = std::make_unique<VxDataTable>();
    copy->copy(table);
    m_dtBuffer = std::move(copy);
    return true;
}

QList<QStringList> CDataTableServer::dettach() const
{
    QList<QStringList> rows;
    if (!m_dtBuffer)
        return rows;
    for (const VxDataTable::Row &row : m_dtBuffer->rowList())
        rows.append(row->toStringList());
    return rows;
}

CVarArrayX CDataTableServer::getStringArrayData() const
{
    CVarArrayX cells;
    for (int row = 0; m_dtBuffer && row < m_dtBuffer->getRowCount(); ++row) {
        for (int column = 0; std::optional<VariantX> cell = m_dtBuffer->getVariantXAtRowIndex(row, column); ++column)
            cells.add(std::move(*cell));
    }
    return cells;
}

void CDataTableServer::removeAll()
{
    if (m_dtBuffer)
        m_dtBuffer->clear();
}

void CDataTableServer::setDataTable(std::unique_ptr<VxDataTable> table)
{
    m_dtBuffer = std::move(table);
}

void CDataTableServer::dropServer()
{
    m_dtBuffer.reset();
}

bool CDataTableServer::isValidServer()
{
    return m_dtBuffer != nullptr;
}

ScriptResult CDataTableServer::getPropertyWithPropertyId(int propertyId, VariantX &value)
{
    if (propertyId != 1)
        return ScriptResult::NotServed;
    value = m_dtBuffer ? m_dtBuffer->getRowCount() : 0;
    return ScriptResult::Done;
}

ScriptResult CDataTableServer::actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value)
{
    switch (propertyId) {
    case 0: // value
        if (args.isEmpty())
            return ScriptResult::BadArguments;
        value = QString();
        return m_dtBuffer ? get_Value(203, args, value) : ScriptResult::Done;
    case 2: // add
        return m_dtBuffer ? raw_ArrayFunc(216, args, value) : ScriptResult::Done;
    case 4: // remove all
        return m_dtBuffer ? raw_ArrayFunc(218, args, value) : ScriptResult::Done;
    default:
        return ScriptResult::NotServed;
    }
}

// One argument: a row, or the first row's cell in the column of that name. Two: a cell, by row and column or its name.
ScriptResult CDataTableServer::get_Value(int, const CVarArrayX &args, VariantX &value)
{
    const VariantX &first = args[1];
    const VariantX &second = args[2];
    const bool isFirstNumber = first.type() == VariantX::Integer;
    const bool isSecondNumber = second.type() == VariantX::Integer;
    if (args.argCount() == 2) {
        if (isFirstNumber && isSecondNumber)
            readCell(getRealIndex(first.toInt()), getRealIndex(second.toInt()), value);
        else if (isFirstNumber)
            readCell(getRealIndex(first.toInt()), columnOf(second), value);
        else if (isSecondNumber)
            readCell(getRealIndex(second.toInt()), columnOf(first), value);
    } else if (args.argCount() == 1 && !isFirstNumber) {
        readCell(0, columnOf(first), value);
    } else if (args.argCount() == 1) {
        if (const VxDataTable::Row row = m_dtBuffer->getRow(getRealIndex(first.toInt()))) {
            VxDataTable table;
            table.setColumnCount(m_dtBuffer->columnCount());
            table.setColumnNameList(m_dtBuffer->columnNameList());
            table.setColumnTypeList(m_dtBuffer->columnTypeList());
            table.addRow(row);
            value.setValueWithCObjectX(std::make_shared<CDataRowServer>(&table, isOneBase()));
        }
    }
    return ScriptResult::Done;
}

ScriptResult CDataTableServer::raw_ArrayFunc(int, const CVarArrayX &, VariantX &)
{
    return ScriptResult::Done; // rows are neither added nor removed
}

QString CDataTableServer::firstCell() const
{
    const QString cell = m_dtBuffer ? m_dtBuffer->getAtRowIndex(0, 0) : QString();
    return cell.isNull() ? "" : cell;
}

int CDataTableServer::columnOf(const VariantX &name) const
{
    return m_dtBuffer->getColumnIndexOfColumnName(name.toStringX());
}

void CDataTableServer::readCell(int row, int column, VariantX &result) const
{
    if (row < 0 || row >= m_dtBuffer->getRowCount() || column < 0 || column >= m_dtBuffer->getRow(row)->getCount())
        return;
    setReturnValue(result, m_dtBuffer->getAtRowIndex(row, column), m_dtBuffer->getColumnTypeAtColumnIndex(column));
}

void CDataTableServer::setReturnValue(VariantX &result, const QString &value, const QString &dataType)
{
    switch (VariantX::getVariantXType(dataType)) {
    case VariantX::Integer:
        result = Kiss::toInt32(value);
        break;
    case VariantX::Double:
        result = Kiss::toDouble(value);
        break;
    case VariantX::DecimalNumber: {
        const Decimal number = Kiss::toDecimal(value);
        result = number.isNumber() ? number : Decimal(0);
        break;
    }
    default:
        result = value;
        break;
    }
}
