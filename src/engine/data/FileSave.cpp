#include "engine/data/FileSave.h"

#include "engine/data/DBMaster.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/document/page/OperateList.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Information.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"

FileSave::FileSave(DBMaster &master, int tableIndex, DataSourceInfo &source, AppSetting *appSetting)
    : m_master(master),
      m_nTable(tableIndex),
      m_table(*master.getTable(tableIndex)),
      m_source(source),
      m_pAppSetting(appSetting)
{}

bool FileSave::run(DocQueryMgr &query)
{
    switch (SqlKind(m_table.getInsertMode())) {
    case SqlKind::Insert:
        return insert(query);
    case SqlKind::Update:
        return update(query);
    default:
        m_table.forgetStored();
        return write(query, m_master.requestInfo(), {}) != DbService::Failed;
    }
}

// Raises the key as a server does, until no other record has it. A number that is no load field is no part of the key.
bool FileSave::insert(DocQueryMgr &query)
{
    constexpr int mostTries = 1000;
    m_table.forgetStored();
    CAtom *key = m_master.getPrefixofAtom(query);
    if (!key || !key->isLoadField() || !StringLib::isNumber(key->getContentString(false)))
        return insertOnce(query);
    for (int i = 0; i < mostTries; ++i) {
        if (count() <= 0) {
            if (insertOnce(query))
                return true;
            if (count() <= 0)
                return false;
        }
        const QString number = key->getContentString(false);
        const QString next = QString::number(number.toLongLong() + 1).rightJustified(number.size(), u'0');
        // A field of characters takes its prefix off, and would find it in a number that begins alike.
        const bool isChar = key->getAttrib<InputScndAttrib>()->getType() == InputScndAttrib::Char;
        key->setContentString(isChar ? m_master.getPrefix(key->getFieldIndex()) + next : next, true);
        if (key->hasLeft() || key->getContentString(false) != next)
            return false;
        key->onRunOperate();
    }
    return false;
}

bool FileSave::insertOnce(DocQueryMgr &query)
{
    if (write(query, m_master.requestInfo(), {}) == DbService::Failed)
        return false;
    setWritten(query);
    m_table.setInsertMode(int(SqlKind::Update)); // it stays, even if another table of the form refuses its part
    return true;
}

// Writes what the form has changed, and leaves the other columns to whoever wrote them last.
bool FileSave::update(DocQueryMgr &query)
{
    reloadOperands();
    QueryRow record;
    for (const CAtom *atom : atomsAsStored()) {
        const FieldMaster &field = *m_table.getField(DBMaster::getFieldIndex(atom->getFieldIndex()));
        record.keptColumns.append({field.getFieldName(), field.isLongField() ? QString() : '#' + atom->getProperVar()});
    }
    RequestInfo info = m_master.requestInfo();
    info.needsRow = true;
    const QString result = write(query, info, record);
    if (result == DbService::Failed)
        return false;
    if (result != DbService::NoRow) {
        setWritten(query);
        return true;
    }
    // A record that was deleted comes back as the user sees it. One that is there has failed the statement's condition.
    DocQueryMgr *insertion = m_master.getSqlManager(SqlKind::Insert, m_nTable);
    return insertion && count() == 0 && insert(*insertion);
}

// What a formula gives must suit the columns beside it, so it is worked out with what others have saved in them.
void FileSave::reloadOperands()
{
    const Information *information = m_master.getInformation();
    const OperateList *formulas = information ? information->getOperateList() : nullptr;
    MultiList operands;
    DocQueryMgr *load = nullptr;
    for (CAtom *atom : atomsAsStored()) {
        if (atom->isLoadField())
            load = m_master.getSqlManager(SqlKind::Load, atom->getSqlIndex());
        else if (formulas && formulas->getList(atom->getProperVar()))
            operands.addTail(atom);
    }
    if (!load || operands.isEmpty())
        return;
    const QString sql = load->toQuery(&m_master, DocQueryMgr::PresentRecord, m_source.getDbKind());
    const auto row = DbHandler(m_pAppSetting).openRow(sql, m_source, m_master.requestInfo()).value_or(QStringList());
    MultiList changed;
    for (CAtom *atom : operands) {
        const int field = atom->getFieldIndex();
        const qsizetype column = load->getFieldIndexList().indexOf(field);
        if (column < 0 || column >= row.size() || !load->readsAsStored(m_master, column))
            continue;
        m_master.setFieldValue(row[column], field);
        if (!m_master.isAsStored(field))
            changed.addTail(atom);
        m_master.setStored(field);
    }
    changed.forEach([](CAtom *atom) {
        atom->refresh();
        atom->loadEnding();
        if (!atom->hasLeft())
            atom->onRunOperate();
    });
}

QString FileSave::write(DocQueryMgr &query, const RequestInfo &info, const QueryRow &record)
{
    return m_master.write(query, m_source, m_pAppSetting, info, record);
}

// Long texts follow in statements of their own.
void FileSave::setWritten(const DocQueryMgr &query)
{
    for (int fieldIndex : query.getFieldIndexList()) {
        const FieldMaster *field = m_table.getField(DBMaster::getFieldIndex(fieldIndex));
        if (m_master.getTableIndex(fieldIndex) == m_nTable && field && !field->isLongField())
            m_master.setStored(fieldIndex);
    }
}

// Of the table's widgets outside lists, those whose value the form has not changed.
QList<CAtom *> FileSave::atomsAsStored() const
{
    QList<CAtom *> atoms;
    for (int field : m_table.fieldsAsStored())
        atoms += m_master.atomsOfField(m_nTable << 16 | field);
    atoms.removeIf([](const CAtom *atom) { return atom->getScrollAtom(); });
    return atoms;
}

// The records that have the form's key; -1: the table has no key.
int FileSave::count() const
{
    const QString key = m_table.getKeyFilter(m_source.getDbKind());
    if (key.isEmpty())
        return -1;
    const QString sql = QStringLiteral("SELECT COUNT(*) FROM ") + m_table.getTableName() + " WHERE " + key;
    return Kiss::toInt32(DbHandler(m_pAppSetting).openScalar(sql, m_source, m_master.requestInfo()), -1);
}
