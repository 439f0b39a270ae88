#pragma once

#include "engine/roles/RowFiles.h"
#include "foundation/graphics/VxRectangle.h"

#include <QMap>
#include <QSet>
#include <QStringList>

#include <memory>
#include <optional>
#include <vector>

class Attrib;

// What has happened to a row, and its serial number: "N#3".
struct RowFlag
{
    enum Letter : char {
        New = 'N',
        Prepared = 'P', // new, and a script has set properties of its cells
        Inserted = 'I', // new, with input
        Unchanged = 'U',
        Changed = 'C',
        Deleted = 'D',
    };

    QString text() const { return QLatin1Char(letter) + ('#' + serial); }
    bool isLoaded() const { return letter == Unchanged || letter == Changed; }

    Letter letter = New;
    QString serial;
};

// What the database has of a row.
struct StoredRow
{
    RowFlag flag;
    QStringList values;
};

// What few cells have beside their text.
struct CellExtras : CellFile
{
    std::shared_ptr<Attrib> record;    // of this cell, once a script has changed it; else the column's holds
    std::optional<VxRectangle> rect;   // the widget's place on the page; none: as designed
    std::optional<double> askedHeight; // the height of line that an input needs for its text
};

// A row with all that belongs to it. Columns count from 1.
struct ScrollRow
{
    QString text(int column) const { return column < 1 ? "" : values.value(column - 1, ""); }
    const CellExtras &extrasAt(int column) const; // empty ones where the cell has none
    bool isEmpty() const;
    bool hasValue(int column) const; // a text or a picture
    bool isNew() const { return real.letter == RowFlag::New || real.letter == RowFlag::Prepared; } // without input
    bool isUnused() const { return values.isEmpty() && !real.isLoaded(); } // new, and never written

    void setFlag(const RowFlag &flag) { shown = real = flag; }
    void setLetter(RowFlag::Letter letter) { shown.letter = real.letter = letter; }
    // The letters after a write. A computed value alone makes no new row worth saving.
    void changeFlag(bool hasValue, bool isSaved, bool isComputed);
    void markPrepared();
    void dropRecords(); // the cells use the records of their columns again

    qint64 id = 0;      // never used again in the same scroll
    RowFlag shown;      // as scripts see it: a deletion numbers the rows behind it anew, and calls them changed
    RowFlag real;       // as the database knows the row. Saves and conditions go by this flag
    QStringList values; // none until the first write
    QStringList stored; // the values in the database, to find the row by its former key. None: a new row
    QMap<int, CellExtras> extras;
    QSet<QString> checked;            // the names of check boxes without values
    std::optional<double> inputWidth; // how far the text reaches in an input that fits its text
};

// The rows of a scroll, and those that wait to be deleted in the database. It knows no views.
class RowBuffer
{
public:
    int size() const { return int(m_rows.size()); }
    // nullptr: there is none. Rows move in memory when others come or go: keep the id while events run.
    ScrollRow *at(int row) { return row >= 0 && row < size() ? &m_rows[size_t(row)] : nullptr; }
    const ScrollRow *at(int row) const { return const_cast<RowBuffer *>(this)->at(row); }
    qint64 idAt(int row) const { return at(row) ? at(row)->id : 0; }
    int find(qint64 id) const; // -1: the row has gone
    std::vector<ScrollRow> &deletedRows() { return m_deleted; }

    int storedCount() const; // how many rows the database has, with those that wait to be deleted
    int getLastSerialNumber() const;
    int checkScrollFlag() const; // how many rows there are up to the last one that is not new; -1: none

    // A new row with that serial. Its real serial is one that no other row has.
    ScrollRow &insert(int row, qint64 serial);
    void setLoaded(int row, const QString &serial);
    // When a new row has the real serial of a stored one, all new rows go on behind the stored ones. `unseen`: the
    // database has further rows up to that serial.
    void separateSerials(qint64 unseen = 0);
    // A row that the database has goes to the deleted rows. `isWritten`: it has a new one, too.
    void remove(int row, bool isWritten = false);
    // After a save without an answer the database has rows with these serials. When each save renumbers the list, they
    // may have moved, but stand in their order.
    void findAgain(const QStringList &serials, bool isRenumbered);
    // Renumbers after a removal at `first`. With `movesSerials` the database has to follow.
    void renumber(int first, int builtContent, bool movesSerials);
    // What an extension scroll shows after a removal, and after an insertion in front of `first`
    void renumberAll(int first, int builtContent);
    void renumberEmptyRows(int first);
    void truncate(int count);
    void dropUnusedRows(int kept);    // only rows at the end, behind the first `kept` ones
    std::vector<ScrollRow> takeAll(); // also forgets the deleted rows

private:
    QSet<qint64> storedSerials() const;

    std::vector<ScrollRow> m_rows;
    std::vector<ScrollRow> m_deleted;
    qint64 m_nLastId = 0;
    qint64 m_nLargestSerial = 0; // among the real serials
};
