#include "engine/data/DBMaster.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBInfo.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/CategoryList.h"
#include "engine/widget/Information.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/archive/CArchiveX.h"

DBMaster::DBMaster() {}

DBMaster::~DBMaster() {}

void DBMaster::serialize(CArchiveX &archive)
{
    CObArray::serialize(archive);
    for (TableMaster *table : all<TableMaster>())
        table->setDBMaster(this);

    const int version = archive.getVersion("__DM");
    CObArray kinds;
    kinds.serialize(archive);
    m_poaSql.clear();
    for (int i = 0; i < kinds.getSize(); ++i) {
        m_poaSql.emplace_back();
        const auto *queries = kinds.at<CObArray>(i);
        for (int j = 0; queries && j < queries->getSize(); ++j)
            m_poaSql.back().push_back(shared(queries->at<DocQueryMgr>(j))); // null keeps the place
    }
    if (version >= 101)
        m_scriptVarMap.serialize(archive);
    if (version >= 106)
        CObArray().serialize(archive); // not used
    if (version >= 107) {
        // English names of the variables, not used
        const int count = qMin(archive.toCount(), m_scriptVarMap.getCount());
        for (int i = 0; i < count; ++i)
            archive.toStringX();
    }
}

void DBMaster::setDocument(VudirERer *document)
{
    m_objDoc = document;
}

void DBMaster::setInformation(Information *information)
{
    if (!information || information == m_information)
        return;
    if (m_information)
        m_information->releaseRef();
    m_information = information;
    m_information->addRef();
}

void DBMaster::initDocQueryMgr()
{
    for (const auto &queries : m_poaSql) {
        for (const auto &query : queries) {
            if (query)
                query->setDocument(m_objDoc);
        }
    }
}

GlobalInfo *DBMaster::globalInfo() const
{
    return appSetting() ? appSetting()->globalInfo() : nullptr;
}

// Fields

TableMaster *DBMaster::getTable(int tableIndex) const
{
    return at<TableMaster>(tableIndex);
}

int DBMaster::getTableIndex(int fieldIndex) const
{
    const int table = int(unsigned(fieldIndex) >> 16);
    return table < getSize() ? table : -1;
}

FieldMaster *DBMaster::getField(int fieldIndex) const
{
    const TableMaster *table = getTable(getTableIndex(fieldIndex));
    return table ? table->getField(fieldIndex & 0xFFFF) : nullptr;
}

QString DBMaster::getDBInfo(DBInfo::Kind kind, int fieldIndex) const
{
    const FieldMaster *field = getField(fieldIndex);
    if (!field)
        return "";
    switch (kind) {
    case DBInfo::Table:
        return getTable(getTableIndex(fieldIndex))->getTableName();
    case DBInfo::Field:
        return field->getFieldName();
    case DBInfo::Value:
        return field->getLiteral(globalInfo(), getDBKind(fieldIndex));
    case DBInfo::Prefix:
        return getPrefix(fieldIndex);
    default:
        return "";
    }
}

int DBMaster::getDBIndex(int fieldIndex) const
{
    const TableMaster *table = getTable(getTableIndex(fieldIndex));
    return table ? table->getDBIndex() : 0;
}

int DBMaster::getDBKind(int fieldIndex) const
{
    const int index = getDBIndex(fieldIndex);
    const DataSourceInfo *source = appSetting() ? appSetting()->getDataSourceInfoWithDBIndex(index) : nullptr;
    return source ? source->getDbKind() : 0;
}

QString DBMaster::getFieldValue(int fieldIndex, bool includePrefix) const
{
    const FieldMaster *field = getField(fieldIndex);
    return field ? field->getFieldValue(includePrefix, globalInfo()) : "";
}

bool DBMaster::setFieldValue(const QString &value, int fieldIndex)
{
    FieldMaster *field = getField(fieldIndex);
    if (field)
        field->setFieldValue(value, globalInfo());
    return field;
}

bool DBMaster::clearFieldValue(bool always, int fieldIndex)
{
    FieldMaster *field = getField(fieldIndex);
    if (field && (always || !field->isLoadField()))
        field->emptyValue();
    return field;
}

QString DBMaster::getPrefix(int fieldIndex) const
{
    const FieldMaster *field = getField(fieldIndex);
    return field ? field->getPrefix(globalInfo()) : "";
}

QString DBMaster::getFieldProperVar(int fieldIndex) const
{
    const FieldMaster *field = getField(fieldIndex);
    return field ? field->getFieldProperVar() : "";
}

int DBMaster::getFieldMasterPos(int fieldIndex) const
{
    const FieldMaster *field = getField(fieldIndex);
    return field ? field->realDataPos() : CAtom::Unbound;
}

QString DBMaster::getFilterWithOperator(int fieldIndex, const QString &operatorText) const
{
    const QString table = getDBInfo(DBInfo::Table, fieldIndex);
    if (table.isEmpty())
        return "";
    const QString column = getDBInfo(DBInfo::Field, fieldIndex), value = getDBInfo(DBInfo::Value, fieldIndex);
    return operatorText == QLatin1String("==") ? column + '=' + value : table + '.' + column + operatorText + value;
}

SqlKind DBMaster::getInsertMode(int tableIndex) const
{
    const TableMaster *table = getTable(tableIndex);
    return table ? table->record().mode() : SqlKind::Update;
}

void DBMaster::setInsertMode(SqlKind mode, int tableIndex)
{
    if (TableMaster *table = getTable(tableIndex))
        table->record().setMode(mode);
}

void DBMaster::setLoaded(const QString &text, int fieldIndex)
{
    if (FieldMaster *field = getField(fieldIndex))
        field->setLoaded(text);
}

bool DBMaster::isUntouched(int fieldIndex) const
{
    const FieldMaster *field = getField(fieldIndex);
    return field && field->isUntouched();
}

QString DBMaster::loadedText(int fieldIndex) const
{
    const FieldMaster *field = getField(fieldIndex);
    return field ? field->loadedText() : QString();
}

// Widgets, also those in the rows of lists.
QList<CAtom *> DBMaster::atomsOfField(int fieldIndex) const
{
    const CategoryList *categories = m_information ? m_information->getCategoryList(true) : nullptr;
    const MultiList *bound = categories ? categories->getListWithClass(classOf<Touch>()) : nullptr;
    const bool isField = fieldIndex != -1 && fieldIndex != CAtom::Unbound;
    QList<CAtom *> atoms = bound && isField ? bound->atoms() : QList<CAtom *>();
    atoms.removeIf([fieldIndex](const CAtom *atom) { return atom->getFieldIndex() != fieldIndex; });
    return atoms;
}

// Queries

DocQueryMgr *DBMaster::getSqlManager(SqlKind kind, int sqlIndex) const
{
    const auto &queries = getAtSqlKindManager(kind);
    return sqlIndex >= 0 && sqlIndex < int(queries.size()) ? queries[sqlIndex].get() : nullptr;
}

const std::vector<std::shared_ptr<DocQueryMgr>> &DBMaster::getAtSqlKindManager(SqlKind kind) const
{
    static const std::vector<std::shared_ptr<DocQueryMgr>> nothing;
    return size_t(kind) < m_poaSql.size() ? m_poaSql[size_t(kind)] : nothing;
}

// The form's transaction

CTransXMgr *DBMaster::openTransXMgr()
{
    setTransXMgr(std::make_shared<CTransXMgr>());
    m_pTransXMgr->beginTrans();
    return m_pTransXMgr.get();
}

void DBMaster::closeTranXMgr()
{
    if (!m_pTransXMgr)
        return;
    if (m_objDoc && m_objDoc->getTransXMgr() == m_pTransXMgr.get())
        m_objDoc->setTransXMgr(nullptr);
    m_pTransXMgr->endTrans();
    m_pTransXMgr = nullptr;
}

void DBMaster::setTransXMgr(std::shared_ptr<CTransXMgr> manager)
{
    if (manager == m_pTransXMgr)
        return;
    closeTranXMgr();
    m_pTransXMgr = std::move(manager);
}
