#pragma once

#include <QList>
#include <QMap>
#include <QString>
#include <QVariant>

#include <functional>

class CAtom;
class RowScroll;
class VudirERer;

// What the user has typed into a new record before its key. A load by that key empties the form, and when it finds no
// record, the values belong to the new one. Changes of a record that follows it, such as that of its customer, stay too.
class TypedValues
{
public:
    TypedValues(VudirERer &document, const CAtom &key);
    void restore() const;          // after the load
    void restoreFollowing() const; // when the records that follow are here again

private:
    struct Cell
    {
        CAtom *list;
        int row;
        QString serial; // "": a new row
        QString name, text;
        QByteArray file; // in place of the text, or beside it
        QVariant notes;
    };
    void readRows(CAtom &list);
    void restoreFields() const;
    void restoreChanges() const;
    void restoreRows() const;
    static int placeOf(const Cell &cell, const RowScroll &rows); // -1: its row has gone
    QList<CAtom *> newFields() const;

    VudirERer &m_document;
    const CAtom &m_key;
    QMap<int, QString> m_fields;             // by index
    QMap<int, QString> m_changes;            // the same of stored records
    QMap<int, QString> m_keys;               // of these, by table
    QMap<const CAtom *, QString> m_unstored; // widgets without a column
    QList<Cell> m_cells;
    QMap<const CAtom *, std::function<void()>> m_files; // put back by the calls
};
