#include "engine/script/objects/RSetMasterX.h"

#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VariantX.h"
#include "foundation/values/VxDataTable.h"

#include <QRegularExpression>

namespace {

RequestInfo requestInfo()
{
    return RequestInfo("modelUID", "modelTitle", "atomVar");
}

} // namespace

RSetMasterX::RSetMasterX() = default;

RSetMasterX::~RSetMasterX() = default;

bool RSetMasterX::openX(DataSourceInfo *dataSource, const QString &query, int pageSize, AppSetting *appSetting)
{
    if (query.isEmpty())
        return false;
    if (!dataSource) {
        VxLog::error(QStringLiteral("요청을 수행할 데이터베이스가 연결되어 있지 않습니다."));
        return false;
    }
    if (!query.startsWith(QLatin1String("SELECT"), Qt::CaseInsensitive))
        return procedureX(*dataSource, query, appSetting);
    return pageSize == SingleValue ? openScalarX(*dataSource, query, appSetting)
                                   : openCursor(*dataSource, query, appSetting);
}

bool RSetMasterX::getFieldValueX(VariantX &value, int row, int column) const
{
    if (!m_dataTable)
        return false;
    const QString cell = StringLib::trimAll(m_dataTable->getAtRowIndex(row - 1, column - 1));
    const QString type = m_dataTable->getColumnTypeAtColumnIndex(column - 1);
    if (type == QLatin1String("int"))
        value = Kiss::toInt32(cell);
    else if (type == QLatin1String("float") || type == QLatin1String("double") || type == QLatin1String("numeric"))
        value = Kiss::toDouble(cell);
    else
        value = cell;
    return true;
}

int RSetMasterX::getRowCount() const
{
    return m_dataTable ? m_dataTable->getRowCount() : 0;
}

bool RSetMasterX::openCursor(DataSourceInfo &dataSource, const QString &query, AppSetting *appSetting)
{
    m_dataTable = DbHandler(appSetting).openDataTable(query, dataSource, requestInfo());
    return true;
}

bool RSetMasterX::openScalarX(DataSourceInfo &dataSource, const QString &query, AppSetting *appSetting)
{
    const QString text = DbHandler(appSetting).openScalar(query, dataSource, requestInfo());
    m_dataTable = std::make_shared<VxDataTable>();
    m_dataTable->setColumnCount(1);
    m_dataTable->setColumnNameList({"TEXT"});
    m_dataTable->addRow(QStringList(StringLib::nonString(text)));
    return true;
}

bool RSetMasterX::procedureX(DataSourceInfo &dataSource, const QString &query, AppSetting *appSetting)
{
    enum { OwnerInFront = 1 }; // a kind of database
    static const QRegularExpression s_command("^(EXEC|EXECUTE|CALL)\\s+", QRegularExpression::CaseInsensitiveOption);
    DbHandler handler(appSetting);
    QList<ProcedureParam> none;
    QString call = query;
    if (handler.speaksJson(dataSource))
        call.remove(s_command); // a JSON service writes the command and the owner itself
    else if (dataSource.getDbKind() == OwnerInFront)
        call.prepend(dataSource.owner());
    m_dataTable = handler.procedure(call, none, dataSource, requestInfo());
    return true;
}
