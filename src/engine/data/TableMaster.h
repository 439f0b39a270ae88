#pragma once

#include "engine/data/RecordState.h"
#include "foundation/containers/CObArray.h"

#include <QList>
#include <QString>

class Attrib;
class DBMaster;
class FieldMaster;
class GlobalInfo;

// One table to which a form's widgets are bound. Its elements are the fields.
class TableMaster : public CObArray
{
    STORED_CLASS(TableMaster, CObArray)
public:
    void serialize(CArchiveX &archive) override;
    void setDBMaster(DBMaster *master) { m_pDBMaster = master; }

    QString getTableName() const; // "": its fields are variables of the form alone
    int getDBIndex() const { return m_nDBIndex; }
    SqlKind getInsertMode() const { return m_record.mode(); }
    void setInsertMode(SqlKind mode) { m_record.setMode(mode); }
    RecordState &record() { return m_record; }
    const RecordState &record() const { return m_record; }

    FieldMaster *getField(int field) const; // nullptr: no such field
    int getFieldLen(int field) const;
    QString getFieldValue(int field, bool includePrefix, GlobalInfo *globalInfo) const;
    bool setFieldValue(const QString &value, int field, GlobalInfo *globalInfo); // false: no such field
    QString getFieldProperVar(int field) const;
    QString getPrefix(int field) const;
    Attrib *getAttrib(int field) const;
    QString getFilter(int field, const QString &operatorText, int dbKind) const; // "==": without the table's name
    void setRealDataPos(const QList<int> &fieldIndexes);

    void restoreKey();
    bool hasLoadedKey() const; // the form shows the record that it has loaded or saved last
    void setSent();            // what the form shows; scripts may change it before the save is over
    void setSaved();           // the database has what was sent

private:
    GlobalInfo *globalInfo() const;

    int m_nDBIndex = 0;
    QString m_strOwner;
    QString m_strDSN;
    QString m_strTable;
    DBMaster *m_pDBMaster = nullptr;
    RecordState m_record;
};
