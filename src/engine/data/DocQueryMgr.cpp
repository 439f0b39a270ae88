/*
 * Reads a stored query from an archive into the fields that the header's getters return. serialize
 * lets DBMgrNode handle its part first, then takes flags, indexes, texts, two condition lists and,
 * depending on the version, two later additions. The remaining members call notBuilt with their
 * own names and, where they have a result, return an empty value.
 */
#include "engine/data/DocQueryMgr.h"

#include "engine/data/NodeLists.h"
#include "engine/data/SqlConditionExprNode.h"
#include "foundation/CObArray.h"
#include "foundation/Kiss.h"
#include "platform/NotBuilt.h"

DocQueryMgr::DocQueryMgr() {}

DocQueryMgr::~DocQueryMgr() {}

void DocQueryMgr::serialize(CArchiveX &archive)
{
    // The base part comes first in the archive, so this call has to stay ahead of the reads below.
    DBMgrNode::serialize(archive);
    // In this case only the base part is handled, and the fields of this class keep their values.
    if (archive.isStored())
        return;
    // The reads from here on depend on their order: moving, adding or dropping one would hand
    // every later field the wrong data.
    const int version = archive.getVersion("__DQM");
    const int flags = archive.toInt();
    // Shift binds tighter than &, so this tests flags & 4, and any nonzero result becomes true.
    // With flags at 80, which is 64 + 16, m_bUserEdit and m_bAutoSql are set and the other three
    // are cleared. Bits not tested here are ignored.
    m_bAloneLoad = flags & 1 << 2;
    m_bUserEdit = flags & 1 << 4;
    m_bAutoSql = flags & 1 << 6;
    m_bOuterSql = flags & 1 << 7;
    m_bIsBrowse = flags & 1 << 8;
    m_nDbIndex = archive.toInt();
    m_nSqlIndex = archive.toInt();
    m_nWorkViewId = archive.toInt();
    m_strTieLoadString = archive.toStringX();
    m_strUserDefineSql = archive.toStringX();
    // Both lists hold the same record type and are told apart only by position: the key conditions
    // come before the scroll conditions.
    m_prevNextKeyInfoList = readRecords<SqlConditionExprNode>(archive, *this);
    m_scrollWhereInfoList = readRecords<SqlConditionExprNode>(archive, *this);
    // Version 100 has neither of the two later parts, 101 has the index list only, and 102 has
    // both. A part that is absent is not read, so its field keeps the value it had.
    if (version > 100) {
        CObArray indexes;
        indexes.serialize(archive);
        // Reading into an object that was already filled must replace the indexes, not append to
        // them.
        m_fieldIndexList.clear();
        // An invalid entry becomes -1 instead of being skipped, since an entry's position matters:
        // if the second of three is invalid, the list still has three entries, with -1 at index 1.
        for (const QVariant &index : indexes.nsArray())
            m_fieldIndexList.append(index.isValid() ? Kiss::toInt32(index, -1) : -1);
    }
    // Has to follow the index list, which every version from 102 on also contains.
    if (version >= 102)
        m_nServerUseLevel = archive.toInt();
}

void DocQueryMgr::open(const SQLNode &)
{
    notBuilt("DocQueryMgr::open");
}

int DocQueryMgr::getDBIndex() const
{
    notBuilt("DocQueryMgr::getDBIndex");
    return {};
}

ProcedureNode *DocQueryMgr::getProcNode()
{
    notBuilt("DocQueryMgr::getProcNode");
    return {};
}

QString DocQueryMgr::getProcName()
{
    notBuilt("DocQueryMgr::getProcName");
    return {};
}

QString DocQueryMgr::toQuery(DBMaster *, int, int)
{
    notBuilt("DocQueryMgr::toQuery");
    return {};
}

QString DocQueryMgr::toQuery(DBMaster *, int, int, int, const QueryRow &)
{
    notBuilt("DocQueryMgr::toQuery");
    return {};
}

QString DocQueryMgr::makeScrollWhereStatement(DBMaster *)
{
    notBuilt("DocQueryMgr::makeScrollWhereStatement");
    return {};
}

QString DocQueryMgr::getOrderByQueryAtIndex(int, bool)
{
    notBuilt("DocQueryMgr::getOrderByQueryAtIndex");
    return {};
}

void DocQueryMgr::setWhereQuery(const QString &)
{
    notBuilt("DocQueryMgr::setWhereQuery");
}

void DocQueryMgr::setGroupByQuery(const QString &)
{
    notBuilt("DocQueryMgr::setGroupByQuery");
}

void DocQueryMgr::setOrderByQuery(const QString &)
{
    notBuilt("DocQueryMgr::setOrderByQuery");
}

void DocQueryMgr::setModifyPartSQL(int, bool, const QString &)
{
    notBuilt("DocQueryMgr::setModifyPartSQL");
}

void DocQueryMgr::initModifyQuery()
{
    notBuilt("DocQueryMgr::initModifyQuery");
}

bool DocQueryMgr::findValueOfVariable(DBMaster *, const QString &, QString &, bool, const QueryRow &)
{
    notBuilt("DocQueryMgr::findValueOfVariable");
    return {};
}

void DocQueryMgr::setValueOfVariable(DBMaster *, const QString &, const QString &)
{
    notBuilt("DocQueryMgr::setValueOfVariable");
}

QString DocQueryMgr::exchangeRealValue(DBMaster *, const QString &, bool)
{
    notBuilt("DocQueryMgr::exchangeRealValue");
    return {};
}

QString DocQueryMgr::exchangeIndexWithValue(DBMaster *, const QString &, bool, const QueryRow &)
{
    notBuilt("DocQueryMgr::exchangeIndexWithValue");
    return {};
}

QList<ProcedureParam> DocQueryMgr::createParamList(DBMaster *, int)
{
    notBuilt("DocQueryMgr::createParamList");
    return {};
}

void DocQueryMgr::setOutParameter(DBMaster *, const QList<ProcedureParam> &)
{
    notBuilt("DocQueryMgr::setOutParameter");
}
