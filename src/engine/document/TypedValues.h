#pragma once

#include <QList>
#include <QMap>
#include <QString>
#include <QVariant>

#include <functional>

class CAtom;
class VudirERer;

// What the user has typed into a new record before its key. A load by that key empties the form, and when it finds no
// record, the values belong to the new one.
class TypedValues
{
public:
    TypedValues(VudirERer &document, const CAtom &key);
    void restore() const; // after the load

private:
    struct Cell
    {
        CAtom *list;
        int row;
        QString name, text;
        QByteArray file; // in place of the text, or beside it
        QVariant notes;
    };
    void readRows(CAtom &list);
    void restoreFields() const;
    QList<CAtom *> newFields() const;

    VudirERer &m_document;
    const CAtom &m_key;
    QMap<int, QString> m_fields;             // by index
    QMap<const CAtom *, QString> m_unstored; // widgets without a column
    QList<Cell> m_cells;
    QMap<const CAtom *, std::function<void()>> m_files; // put back by the calls
};
