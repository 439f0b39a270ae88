#pragma once

#include "engine/data/RecordState.h"
#include "foundation/containers/CObArray.h"

#include <QList>
#include <QString>

class DBMaster;
class FieldMaster;

// One table to which a form's widgets are bound. Its elements are the fields.
class TableMaster : public CObArray
{
    STORED_CLASS(TableMaster, CObArray)
public:
    void serialize(CArchiveX &archive) override;
    void setDBMaster(DBMaster *master) { m_pDBMaster = master; }

    QString getTableName() const; // "": its fields are variables of the form alone
    int getDBIndex() const { return m_nDBIndex; }
    RecordState &record() { return m_record; }
    const RecordState &record() const { return m_record; }

    FieldMaster *getField(int field) const;              // nullptr: no such field
    void setRealDataPos(const QList<int> &fieldIndexes); // the fields of the cells in a scroll's rows

    void restoreKey();         // the key fields show what was loaded
    bool hasLoadedKey() const; // the form shows the record that it has loaded or saved last
    void setSent();            // what the form shows; scripts may change it before the save is over
    void setSaved();           // the database has what was sent
    bool isUncertain() const;  // the record is, and nobody has changed its key since
    void setMissing();         // the database does not have the record any more

private:
    int m_nDBIndex = 0;
    QString m_strTable;
    DBMaster *m_pDBMaster = nullptr;
    RecordState m_record;
};
