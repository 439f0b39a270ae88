#pragma once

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
    QString getOwner() const { return m_strOwner; }
    int getDBIndex() const { return m_nDBIndex; }
    int getInsertMode() const { return m_nInsertMode; }
    void setInsertMode(int mode) { m_nInsertMode = mode; }

    FieldMaster *getField(int field) const; // nullptr: no such field
    int getFieldLen(int field) const;
    QString getFieldValue(int field, bool includePrefix, GlobalInfo *globalInfo) const;
    bool setFieldValue(const QString &value, int field, GlobalInfo *globalInfo); // false: no such field
    QString getFieldProperVar(int field) const;
    QString getPrefix(int field) const;
    Attrib *getAttrib(int field) const;
    QString getFilter(int field, const QString &operatorText, int dbKind) const; // "==": without the table's name
    QString getKeyFilter(int dbKind) const;                                      // picks the present record
    void setRealDataPos(const QList<int> &fieldIndexes);

    // The fields that the form has not changed since it last read or wrote them. One that is changed back has changed:
    // the database may have got the other value meanwhile. With the key all of them change.
    void setStored(int field);
    QList<int> fieldsAsStored() const;
    void forgetStored(int field) { m_storedFields.removeOne(field); }
    void forgetStored() { m_storedFields.clear(); }

    void setKnownKey();       // the record that shows is in the database
    bool hasOtherKey() const; // than the last one of which that was known
    void forgetRecord();      // it may not be there, or hold other values

    void setUnread();      // the database has not answered whether it has the record of the present key
    bool isUnread() const; // and has not been told since

private:
    GlobalInfo *globalInfo() const;

    int m_nDBIndex = 0;
    int m_nInsertMode = 0; // the kind of statement that saves the table: 0 insert, 1 update, 2 delete
    QString m_strOwner;
    QString m_strDSN;
    QString m_strTable;
    DBMaster *m_pDBMaster = nullptr;
    QString m_strStoredKey, m_strKnownKey, m_strUnreadKey;
    QList<int> m_storedFields;
};
