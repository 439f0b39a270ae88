#include "engine/script/objects/CDataRowServer.h"

#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"

QString CDataRowServer::toString() const
{
    return firstCell();
}

ScriptResult CDataRowServer::getPropertyWithPropertyId(int propertyId, VariantX &value)
{
    if (propertyId != 1)
        return ScriptResult::NotServed;
    value = dataTable() ? dataTable()->columnCount() : 0;
    return ScriptResult::Done;
}

ScriptResult CDataRowServer::get_Value(int, const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() != 1)
        return ScriptResult::Done;
    const bool isNumber = args[1].type() == VariantX::Integer;
    const int column = isNumber ? getRealIndex(args[1].toInt()) : columnOf(args[1]);
    if (column < dataTable()->columnCount())
        readCell(0, column, value);
    return ScriptResult::Done;
}

ScriptResult CDataRowServer::raw_ArrayFunc(int propertyId, const CVarArrayX &args, VariantX &)
{
    enum { Add = 216 };
    VxDataTable &table = *dataTable();
    if (propertyId != Add) {
        table.clear();
        return ScriptResult::Done;
    }
    const int count = args.argCount();
    if (count < 1)
        return ScriptResult::BadArguments;
    if (count == 2 && getRealIndex(args[1].toInt()) >= 0) {
        VxLog::error(QStringLiteral("데이터를 배열 중간에 추가할 수 없습니다"));
        return ScriptResult::Done;
    }
    if (table.getRowCount() == 0)
        table.addEmptyRow();
    const auto row = std::make_shared<VxDataRow>(*table.getRow(0)); // a copy: the table that the row comes from stays
    row->add(args[count].toStringX());
    table.setRowList({row});
    table.setColumnCount(table.columnCount() + 1);
    return ScriptResult::Done;
}
