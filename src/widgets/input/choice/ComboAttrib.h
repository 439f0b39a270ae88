#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

#include <QHash>
#include <QSet>

// What the designer set for a combo box, and the rows that it offers. The copies in list rows share these rows.
class ComboAttrib : public InputScndAttrib
{
    STORED_CLASS(ComboAttrib, InputScndAttrib)
public:
    using Rows = QList<QStringList>; // each a value and its text

    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    bool hasQuery() const { return m_nKind == 0; } // false: the memory list counts
    int listSqlIndex() const { return m_nListSqlIndex; }
    const CStringArray &memoryList() const { return m_saMemoryList; } // "value$text", or a text that is both
    void insertMemory(const QString &item, int row);                  // -1: at the end
    void dropInserted();
    Rows memoryRows() const;

    // The query of a combo box in a list may read other cells, so in a list each statement has its own rows.
    const Rows *rows(const QString &statement) const;  // nullptr: not loaded yet
    void setRows(Rows rows, const QString &statement); // sorts them when the designer wants it
    void dropRows() { m_rows.clear(); }
    // The list around the combo box gets other rows, whose values may be newer than the loaded ones.
    void listChanges() { m_old = {m_rows.keyBegin(), m_rows.keyEnd()}; }
    bool takeOld(const QString &statement) { return m_old.remove(statement); } // once per statement after each change

private:
    int m_nKind = 0;
    int m_nListSqlIndex = -1;
    bool m_bSort = false;
    CStringArray m_saDesignedList;
    CStringArray m_saMemoryList; // with the inserted items
    QHash<QString, Rows> m_rows;
    QSet<QString> m_old; // the statements that were run before the list changed
};
